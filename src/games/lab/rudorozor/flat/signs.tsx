/*
 * The small inline drawings that the flat view shares: rune glyphs, and the gems of an answer.
 * Their look comes partly from classes and from `--n`, a gem's place in the row.
 */
import { classes } from '../../../../ui/classes';
import { GLYPH_LINE, GLYPHS, type GlyphKey } from '../glyphs';

/** In the colour of the text about it. */
export function Glyph({ of }: { of: GlyphKey }) {
  // A glyph may have a filled shape, a line or both. The even-odd rule lets inner outlines cut
  // holes.
  const { fill, line } = GLYPHS[of];
  return (
    <svg class="ru-glyph" viewBox="-104 -104 208 208" aria-hidden="true">
      {fill && <path d={fill} fill="currentColor" fill-rule="evenodd" />}
      {line && <path d={line} fill="none" stroke="currentColor" stroke-width={GLYPH_LINE} stroke-linecap="round" />}
    </svg>
  );
}

export type Gem = 'glow' | 'flicker' | 'none';

/** One mark of a chest's answer. */
export const GemMark = ({ kind, nth = 0 }: { kind: Gem; nth?: number }) => (
  <svg class={classes('ru-gem', kind)} viewBox="-10 -12 20 24" aria-hidden="true" style={{ '--n': nth }}>
    <path class="body" d="M0 -11L8.6 0L0 11L-8.6 0Z" />
    <path class="light" d={kind === 'flicker' ? 'M8.6 0L0 11L-8.6 0Z' : 'M0 -6.8L-4.6 0L0 -0.5Z'} />
  </svg>
);
