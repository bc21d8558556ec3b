// Sheets of 1280 × 720 that set a game's name over a photograph of its scene.
import { readFileSync } from 'node:fs';
import { range } from '../../src/common/numbers';
import type { LabEntry } from '../../src/contract/lab';

const TYPEFACE = 'node_modules/@fontsource/archivo-black/files/archivo-black-latin-400-normal.woff2';
const NAME_WIDTH_PX = 1120;
const TALLEST_LETTERS_PX = 190;
/** The typeface's mean capital, as a share of its size. */
const LETTER_WIDTH = 0.72;
const RELIEF_PX = 14;

type Named = Pick<LabEntry, 'title' | 'accent' | 'ink'>;

const inline = (type: string, bytes: Buffer): string => `data:${type};base64,${bytes.toString('base64')}`;

/** Raised, outlined letters in the game's accent, standing on `baseline`. */
function lettering({ title, accent, ink }: Named, baseline: number): string {
  const size = Math.min(TALLEST_LETTERS_PX, NAME_WIDTH_PX / (LETTER_WIDTH * title.length));
  const name = title.toUpperCase().replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  const layer = (down: number, paint: string) => `<use href="#name" y="${down}" ${paint}/>`;
  const relief = (paint: string) => range(0, RELIEF_PX).map((down) => layer(down, paint));
  return `<defs>
      <text id="name" x="640" y="${baseline}" text-anchor="middle" font-family="Title" font-size="${size}"
        textLength="${size * LETTER_WIDTH * title.length}" lengthAdjust="spacingAndGlyphs">${name}</text>
      <linearGradient id="face" x2="0" y2="1">
        <stop offset="0.25" stop-color="#fffbe8"/><stop offset="0.5" stop-color="#ffd36b"/>
        <stop offset="0.85" stop-color="${accent}"/>
      </linearGradient>
    </defs>
    <g stroke-linejoin="round">
      ${relief(`stroke="${ink}" stroke-width="24"`).join('')}
      ${relief(`style="fill: color-mix(in srgb, ${accent} 50%, ${ink})"`).join('')}
      ${layer(-2, 'fill="#fff"')}${layer(0, 'fill="url(#face)"')}
    </g>`;
}

const sheet = (drawing: string): string => `<style>
    @font-face { font-family: Title; src: url(${inline('font/woff2', readFileSync(TYPEFACE))}) }
    body { margin: 0 }
  </style>
  <svg viewBox="0 0 1280 720" style="display: block">${drawing}</svg>`;

/** The name stays clear of the head and the foot, which the menus print on. */
export const cardSheet = (game: Named, photograph: Buffer): string =>
  sheet(`<image href="${inline('image/png', photograph)}" width="1280" height="720"/>${lettering(game, 556)}`);

export const logoSheet = (game: Named, emblem: Buffer): string =>
  sheet(`<image href="${inline('image/png', emblem)}" x="340" y="240" width="600" height="200"
    preserveAspectRatio="xMidYMax"/>${lettering(game, 496)}`);
