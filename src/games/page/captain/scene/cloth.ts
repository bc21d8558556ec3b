// One picture for all that a fleet is made of, in its side's colours.
import { range } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { type Painting, type Pen, tex } from '../../../scene/painting';
import { GOLD, SIDES } from '../look';
import type { Seat } from '../state';

const PX = 1024;

/** Left, top, right and bottom, as shares of the picture. */
export type Patch = readonly [left: number, top: number, right: number, bottom: number];

/**
 * Colour cells lie four to a row in the bottom right quarter, 64 pixels wide. The patch takes just
 * the middle, about 20 to 44 pixels in, so that smoothing does not mix in a neighbour. Index 5 has
 * its cell at 0.8125 both ways and its patch from 0.8325 to 0.855.
 */
const swatch = (index: number): Patch => {
  const [x, y] = [0.75 + 0.0625 * (index % 4), 0.75 + 0.0625 * Math.floor(index / 4)];
  return [x + 0.02, y + 0.02, x + 0.0425, y + 0.0425];
};

/**
 * These shares must agree with where shipPicture paints: the hull down to 256 pixels, the cloth
 * down to 768, the rest below.
 */
export const PATCHES = {
  hull: [0, 0, 1, 0.25],
  flag: [0, 0.25, 0.5, 0.75],
  sail: [0.5, 0.25, 1, 0.75],
  deck: [0, 0.75, 0.5, 1],
  stern: [0.5, 0.75, 0.75, 1],
  wood: swatch(0),
  dark: swatch(1),
  gold: swatch(2),
  lamp: swatch(3),
  side: swatch(4),
  skin: swatch(5),
  bone: swatch(6),
  iron: swatch(7),
} satisfies Record<string, Patch>;

/**
 * In the order of the swatch indexes above: GOLD is third here, as gold is swatch(2).
 */
const SWATCHES = ['#8a5a30', '#3a2416', GOLD, '#fff3b0', '', '#e3a27a', '#fff4dc', '#2b2f38'];

function planks(pen: Pen, width: number, height: number, rows: number, dark: string, light: string): void {
  // Seeded with the number of rows, so both fleets get the same pattern of planks.
  const random = seededRandom(rows);
  const deep = height / rows;
  for (const row of range(0, rows - 1)) {
    // Each row starts up to 160 pixels left of the edge, so the joints do not line up there.
    // Planks are 110 to 240 long.
    for (let x = -random() * 160; x < width; ) {
      const long = 110 + 130 * random();
      pen.fillStyle = light;
      pen.fillRect(x, row * deep, long, deep);
      pen.fillStyle = `rgba(20, 8, 0, ${0.3 * random()})`;
      pen.fillRect(x, row * deep, long, deep);
      pen.fillStyle = dark;
      pen.fillRect(x, row * deep, 3, deep);
      x += long;
    }
    pen.fillStyle = dark;
    pen.fillRect(0, row * deep, width, 3);
  }
}

/**
 * Drawn in units of the given size around its centre. The bones come first, so that the head
 * covers their crossing, and the saved pen is restored so the caller's scale is unaffected.
 */
function skull(pen: Pen, x: number, y: number, size: number): void {
  pen.save();
  pen.translate(x, y);
  pen.scale(size, size);
  pen.strokeStyle = pen.fillStyle = '#fff4dc';
  pen.lineWidth = 0.17;
  pen.lineCap = 'round';
  for (const way of [-1, 1]) {
    pen.beginPath();
    pen.moveTo(-0.95 * way, 0.35);
    pen.lineTo(0.95 * way, 1.1);
    pen.stroke();
  }
  pen.beginPath();
  pen.ellipse(0, -0.1, 0.66, 0.62, 0, 0, 2 * Math.PI);
  pen.fill();
  pen.fillRect(-0.34, 0.3, 0.68, 0.42);
  pen.fillStyle = '#1a1216';
  for (const way of [-1, 1]) {
    pen.beginPath();
    pen.ellipse(0.27 * way, -0.02, 0.19, 0.21, 0, 0, 2 * Math.PI);
    pen.fill();
    // Two dark gaps, from 0.10 to 0.16 on either side of the middle, leave the teeth between them.
    pen.fillRect(0.13 * way - 0.03, 0.5, 0.06, 0.22);
  }
  pen.beginPath();
  pen.moveTo(0, 0.16);
  pen.lineTo(-0.09, 0.34);
  pen.lineTo(0.09, 0.34);
  pen.fill();
  pen.restore();
}

/**
 * Paints one square of cloth, 512 pixels wide, always from a quarter of the way down. x chooses
 * the left half for the flag or the right half for the sail.
 */
function canvas(pen: Pen, x: number, colour: string, dark: string, emblem: boolean): void {
  const [top, size] = [0.25 * PX, 0.5 * PX];
  const cloth = pen.createLinearGradient(0, top, 0, top + size);
  cloth.addColorStop(0, colour);
  cloth.addColorStop(0.55, colour);
  cloth.addColorStop(1, dark);
  pen.fillStyle = cloth;
  pen.fillRect(x, top, size, size);
  pen.fillStyle = 'rgba(255, 240, 210, 0.14)';
  // Fifths 0, 2 and 4 are lightened, which makes five stripes.
  for (const seam of [0, 2, 4]) pen.fillRect(x + (seam * size) / 5, top, size / 5, size);
  pen.fillStyle = 'rgba(0, 0, 0, 0.22)';
  for (const reef of [0.33, 0.66]) pen.fillRect(x, top + reef * size, size, 5);
  pen.fillStyle = '#f3e3bd';
  pen.fillRect(x, top, size, 16);
  pen.fillRect(x, top + size - 22, size, 22);
  // Set a little above the middle, because the drawing reaches 1.1 units down but only 0.72 up.
  if (emblem) skull(pen, x + size / 2, top + 0.46 * size, 0.27 * size);
}

export function shipPicture(seat: Seat): Painting {
  const { colour, dark } = SIDES[seat];
  return tex(PX, PX, (pen) => {
    planks(pen, PX, 0.25 * PX, 9, '#3b2212', '#8d5a31');
    pen.fillStyle = '#2b1a10';
    pen.fillRect(0, 172, PX, 84);
    pen.fillStyle = colour;
    pen.fillRect(0, 44, PX, 62);
    pen.fillStyle = GOLD;
    // The top rail is 17 pixels high. The two thinner ones edge the coloured band from 44 to 106
    // and are painted after it to cover its borders.
    for (const y of [0, 38, 106]) pen.fillRect(0, y, PX, y ? 7 : 17);
    // Nine ports from x = 92 to 828, each a dark square of 36 with 5 pixels of gold around it,
    // inside the coloured band.
    for (const port of range(0, 8)) {
      const x = 92 + 92 * port;
      pen.fillStyle = GOLD;
      pen.fillRect(x - 5, 52, 46, 46);
      pen.fillStyle = '#160c08';
      pen.fillRect(x, 57, 36, 36);
    }
    canvas(pen, 0, colour, dark, true);
    canvas(pen, 0.5 * PX, colour, dark, false);
    pen.save();
    pen.translate(0, 0.75 * PX);
    planks(pen, 0.5 * PX, 0.25 * PX, 10, '#6e4a2a', '#c69660');
    // Adds to the first shift, so the stern starts at 512, 768. Both must be undone before the
    // swatches, which use coordinates of the whole picture.
    pen.translate(0.5 * PX, 0);
    planks(pen, 0.25 * PX, 0.25 * PX, 8, '#3b2212', '#7b4c29');
    // Two rows of four windows, the upper one paler. The last pane ends at 18 + 174 + 46 = 238,
    // inside the stern's 256 pixels.
    for (const [row, y] of [40, 120].entries()) {
      for (const pane of range(0, 3)) {
        pen.fillStyle = GOLD;
        pen.fillRect(18 + 58 * pane, y, 46, 60);
        pen.fillStyle = row ? '#ffb347' : '#ffe08a';
        pen.fillRect(24 + 58 * pane, y + 6, 34, 48);
      }
    }
    pen.restore();
    for (const [index, ink] of SWATCHES.entries()) {
      pen.fillStyle = ink || colour;
      pen.fillRect((0.75 + 0.0625 * (index % 4)) * PX, (0.75 + 0.0625 * Math.floor(index / 4)) * PX, 64, 64);
    }
  });
}
