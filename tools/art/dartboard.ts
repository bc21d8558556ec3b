// Draws public/img/dartboard.svg, one unit to the millimetre: `npx tsx tools/art/dartboard.ts`.
import { mkdirSync, writeFileSync } from 'node:fs';
import { angleOf, BED_RADIANS, type Bed, BOARD_ORDER, bedsOf, pointAt, REGULATION_MM } from '../../src/common/board';

/**
 * The picture's 451 width and height are twice this radius, written out by hand in the template,
 * so a new radius needs those numbers changed too.
 */
const RIM_MM = 225.5;
const NUMBERS_MM = 195;
const NUMBER_RING_MM = 219;
/**
 * The strokes in DIGIT_PATHS are drawn in a box of this width and height from its top left corner,
 * and the index there is the digit itself.
 */
const DIGIT = { width: 12, height: 22, gap: 5.5 };

/** Bent from wire, as on a real number ring; a picture shown as an image could not load a typeface anyway. */
const DIGIT_PATHS = [
  'M0 6a6 6 0 0 1 12 0v10a6 6 0 0 1-12 0z',
  'M2.5 4 7.5 0v22',
  'M.3 5.5a5.7 5.7 0 1 1 9.9 4L0 22h12',
  'M.8 0h10.4L5 8.6a6.7 6.7 0 1 1-5 11',
  'M9.5 22V0L0 15.5h13',
  'M11 0H2L1 10.2a6.6 6.6 0 1 1-1 9.3',
  'M8.5 0 .8 13a6 6 0 1 0 10.4 6A6 6 0 0 0 .8 13',
  'M0 0h12L4 22',
  'M6 10a5 5 0 1 1 .01 0 6 6 0 1 1-.01 0',
  'M3.5 22 11.2 9A6 6 0 1 0 .8 3a6 6 0 0 0 10.4 6',
];

/**
 * The outer bull has multiplier 1 as well, so segment 25 is excluded first; without that test it
 * would come out black or cream instead of green or red.
 */
function colourOf({ segment, multiplier, dark }: Bed): string {
  if (segment !== 25 && multiplier === 1) return dark ? '#191a19' : '#eadcb9';
  return dark ? '#d8323a' : '#14935a';
}

/**
 * SVG's y runs downward while pointAt's is taken as upward, hence the sign change.
 */
function place(radius: number, angle: number): string {
  const { x, y } = pointAt(radius, angle);
  return `${x.toFixed(2)} ${(-y).toFixed(2)}`;
}

function numeral(segment: number): string {
  const digits = [...String(segment)].map(Number);
  const step = DIGIT.width + DIGIT.gap;
  // Centres the digits on the origin. For 20 the step is 17.5, so left is -(35 - 5.5) / 2 = -14.75
  // and the digits start at -14.75 and 2.75.
  const left = -(digits.length * step - DIGIT.gap) / 2;
  const strokes = digits.map(
    (digit, i) => `<path transform="translate(${left + i * step} ${-DIGIT.height / 2})" d="${DIGIT_PATHS[digit]}"/>`,
  );
  // The group is moved but not turned, so numbers stay upright all the way round.
  return `<g transform="translate(${place(NUMBERS_MM, angleOf(segment))})">${strokes.join('')}</g>`;
}

const beds = bedsOf().map((bed) => `<path fill="${colourOf(bed)}" d="${bed.path}"/>`);
/**
 * Each value in REGULATION_MM becomes a wire circle, so anything but a radius added there would be
 * drawn as well.
 */
const rings = Object.values(REGULATION_MM).map((radius) => `<circle r="${radius}"/>`);
const spokes = BOARD_ORDER.map((segment) => {
  // Half a bed past the middle of a segment is its edge, which is where the wire runs.
  const angle = angleOf(segment) + BED_RADIANS / 2;
  return `M${place(REGULATION_MM.outerBull, angle)}L${place(REGULATION_MM.double + 8, angle)}`;
});

const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="451" height="451" viewBox="0 0 451 451">
<defs>
<radialGradient id="lamp" cx=".42" cy=".3" r=".75">
<stop stop-color="#fff3d0" stop-opacity=".13"/><stop offset=".55" stop-opacity="0"/><stop offset="1" stop-opacity=".34"/>
</radialGradient>
<linearGradient id="steel" x2=".4" y2="1"><stop stop-color="#c9ccc6"/><stop offset="1" stop-color="#3b403c"/></linearGradient>
<g id="wires" fill="none">${rings.join('')}<path d="${spokes.join('')}"/></g>
</defs>
<g transform="translate(${RIM_MM} ${RIM_MM})">
<circle r="${RIM_MM}" fill="#131413"/>
${beds.join('\n')}
<use href="#wires" x=".5" y=".9" stroke="#000" stroke-opacity=".4" stroke-width="1.2"/>
<use href="#wires" stroke="#b9bdb7" stroke-width=".9"/>
<circle r="${RIM_MM}" fill="url(#lamp)"/>
<circle r="${NUMBER_RING_MM}" fill="none" stroke="url(#steel)" stroke-width="1.8"/>
<g fill="none" stroke="#f5f2e9" stroke-width="2.7" stroke-linecap="round" stroke-linejoin="round">
${BOARD_ORDER.map(numeral).join('\n')}
</g>
</g>
</svg>
`;

const folder = new URL('../../public/img/', import.meta.url);
mkdirSync(folder, { recursive: true });
writeFileSync(new URL('dartboard.svg', folder), picture);
