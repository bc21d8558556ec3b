/*
 * Draws the five runes and the star as SVG path data around a shared origin. A sign can be a
 * filled shape, open strokes or both, as the sun is a disc with eight rays.
 */
import type { RuneKey } from './runes';

export type GlyphKey = RuneKey | 'star';

interface Glyph {
  /** Path data within 100 of the origin, y down. Holes follow from the even-odd rule. */
  fill?: string;
  line?: string;
}

export const GLYPH_LINE = 16;

/**
 * The Record type makes a missing key a compile error, so a new rune needs a drawing here.
 */
export const GLYPHS: Record<GlyphKey, Glyph> = {
  sun: {
    fill: 'M-42 0A42 42 0 1 1 42 0A42 42 0 1 1 -42 0Z',
    line: 'M62 0H95M44 44L67 67M0 62V95M-44 44L-67 67M-62 0H-95M-44 -44L-67 -67M0 -62V-95M44 -44L67 -67',
  },
  wave: {
    line:
      'M-90 -50C-64 -27 -44 -27 -18 -50S28 -73 54 -50S74 -33 90 -33M-90 0C-64 23 -44 23 -18 0S28 -23 54 0S74 17 90 17' +
      'M-90 50C-64 73 -44 73 -18 50S28 27 54 50S74 67 90 67',
  },
  leaf: { fill: 'M-54 -78Q60 -53 54 78Q-72 37 -54 -78ZM-38 -47L-30 -52L44 55L35 61Z' },
  flame: {
    fill:
      'M0 -98C20 -30 82 -5 62 50C45 98 -45 98 -62 50C-80 5 -30 -10 -30 -42C-10 -30 0 -60 0 -98Z' +
      'M-20 48A20 30 0 1 0 20 48A20 30 0 1 0 -20 48Z',
  },
  moon: { fill: 'M76 44A88 88 0 1 1 17 -86A72 72 0 1 0 76 44Z' },
  star: { fill: 'M0 -100L25 -34L95 -31L40 13L59 81L0 42L-59 81L-40 13L-95 -31L-25 -34Z' },
};
