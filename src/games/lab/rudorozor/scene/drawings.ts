/*
 * Paints the flat pictures of the game with a 2D canvas pen: signs, answer marks, the face of a
 * stone and the parchment of past guesses. Nothing is remembered between calls, so a picture
 * depends on the arguments alone. `scrollText` divides the parchment into cells and hands each
 * filled one to `guessRow`, which ends its row with `mark`; `stoneFace` builds on `sign`. `sign`
 * and `mark` restore the pen they were given, while the others leave their styles behind in it.
 */
import { heavyText, type Pen, withStops } from '../../../scene/painting';
import { GLYPH_LINE, GLYPHS, type GlyphKey } from '../glyphs';
import { runeColor, runeOf } from '../runes';
import type { Answered } from '../state';
import type { Dial } from '../view';

const INK = '#17102a';
const EDGE = 'rgba(20, 10, 40, 0.92)';
const FADED = '#8d87a0';

/** A sign `size` in radius; with an `edge`, outlined by so many pixels. */
export function sign(pen: Pen, key: GlyphKey, x: number, y: number, size: number, color: string, edge = 0): void {
  const { fill, line } = GLYPHS[key];
  const unit = size / 100;
  pen.save();
  pen.translate(x, y);
  pen.scale(unit, unit);
  pen.lineCap = pen.lineJoin = 'round';
  // Place 0 is the filled shape and place 1 the line; a glyph may lack either, and the empty place
  // is skipped below.
  const shapes = [fill && new Path2D(fill), line && new Path2D(line)] as const;
  // Both outlines go down before any colour, or the edge of the second shape would cover the fill
  // of the first.
  if (edge) {
    pen.strokeStyle = EDGE;
    for (const [stroked, shape] of shapes.entries()) {
      // Half of a stroke falls inside the shape, hence the doubling, and the pen is scaled, hence
      // the division. A size of 25 with an edge of 5 gives 10 / 0.25 = 40 units, which is 10
      // pixels, 5 of them outside. The line shape adds its own width, or the colour would cover
      // part of its edge.
      pen.lineWidth = (2 * edge) / unit + (stroked ? GLYPH_LINE : 0);
      if (shape) pen.stroke(shape);
    }
  }
  pen.fillStyle = pen.strokeStyle = color;
  pen.lineWidth = GLYPH_LINE;
  if (shapes[0]) pen.fill(shapes[0], 'evenodd');
  if (shapes[1]) pen.stroke(shapes[1]);
  pen.restore();
}

function diamond(pen: Pen, x: number, y: number, size: number): void {
  pen.beginPath();
  pen.moveTo(x, y - size);
  pen.lineTo(x + 0.78 * size, y);
  pen.lineTo(x, y + size);
  pen.lineTo(x - 0.78 * size, y);
  pen.closePath();
}

/** One mark of an answer: gold for a glow, violet for a flicker, else an empty socket. */
export function mark(pen: Pen, x: number, y: number, size: number, kind: 'glow' | 'flicker' | 'none'): void {
  pen.save();
  pen.lineWidth = 0.16 * size;
  if (kind === 'none') {
    diamond(pen, x, y, size / 2);
    pen.fillStyle = 'rgba(40, 24, 60, 0.32)';
    pen.fill();
  } else {
    const glows = kind === 'glow';
    diamond(pen, x, y, size);
    pen.fillStyle = glows ? '#ffcf40' : '#5b3f8f';
    pen.fill();
    pen.strokeStyle = glows ? '#8a5a00' : '#2d1d55';
    pen.stroke();
    pen.fillStyle = glows ? 'rgba(255, 255, 255, 0.85)' : '#c9a6ff';
    pen.beginPath();
    // The glint is a triangle that `fill` closes by itself: a small facet at the upper left for a
    // glow, nearly the whole lower half for a flicker.
    pen.moveTo(x + (glows ? 0 : 0.68 * size), y - (glows ? 0.62 * size : 0));
    pen.lineTo(x - 0.42 * size * (glows ? 1 : 1.6), y);
    pen.lineTo(x, y + (glows ? -0.05 : 0.88) * size);
    pen.fill();
  }
  pen.restore();
}

/** What stands on one of the three stones. */
export function stoneFace(pen: Pen, width: number, { num, rune, mark: said, solved }: Dial): void {
  const middle = width / 2;
  const color = said === 'dark' && !solved ? FADED : '#fff';
  // A miss hides number and rune behind a bar, but a solved position overrules the mark and shows
  // them.
  if (said === 'miss' && !solved) {
    pen.lineWidth = 20;
    pen.lineCap = 'round';
    pen.strokeStyle = 'rgba(30, 18, 50, 0.75)';
    pen.beginPath();
    pen.moveTo(middle - 44, middle);
    pen.lineTo(middle + 44, middle);
    pen.stroke();
  } else if (num !== null) {
    heavyText(pen, String(num), middle, 118, num > 9 ? 136 : 156, color);
    if (rune) sign(pen, rune, middle, 220, 25, color, 5);
  } else if (rune) sign(pen, rune, middle, middle, 82, color, 8);
  else heavyText(pen, '?', middle, 136, 150, 'rgba(40, 26, 70, 0.5)', false);
  if (solved) sign(pen, 'star', middle, 30, 25, '#ffd84a', 6);
}

/**
 * `top` and `foot` are pixels kept free; the others bound the cells in a column and the columns,
 * so at most 20 guesses are painted.
 */
const ROWS = { top: 108, foot: 14, least: 5, most: 10, columns: 2 };

function guessRow(pen: Pen, row: Answered, left: number, middle: number, size: number, narrow: boolean): void {
  const step = 2 * size + (narrow ? 5 : 8);
  const first = left + size + 8;
  for (const [pos, num] of row.nums.entries()) {
    const rune = runeOf(num);
    const x = first + pos * step;
    pen.beginPath();
    // An angle of 7 is more than a full turn (about 6.28), so the circle closes.
    pen.arc(x, middle, size, 0, 7);
    pen.lineWidth = Math.max(3, 0.14 * size);
    pen.strokeStyle = rune ? '#2a1a44' : 'rgba(70, 45, 20, 0.5)';
    pen.setLineDash(rune ? [] : [6, 6]);
    pen.fillStyle = runeColor(rune);
    if (rune) pen.fill();
    pen.stroke();
    // The dashes must go before `mark` strokes its diamonds with the same pen.
    pen.setLineDash([]);
    if (num !== null) heavyText(pen, String(num), x, middle + 2, Math.round((num > 9 ? 1.2 : 1.45) * size), INK, false);
  }
  const tall = (narrow ? 0.8 : 0.62) * size;
  for (let gem = 0; gem < row.nums.length; gem++) {
    // Glows come first, then flickers, then sockets: with one of each among three numbers the row
    // reads glow, flicker, none.
    const kind = gem < row.glows ? 'glow' : gem < row.glows + row.flickers ? 'flicker' : 'none';
    // The marks start where a fourth circle would have its left edge, plus a gap, so this spacing
    // counts on three numbers in a row.
    mark(pen, first + 3 * step - size + (narrow ? 20 : 34) + 1.8 * tall * gem, middle, tall, kind);
  }
}

interface ScrollText {
  title: string;
  color: string;
  rows: readonly Answered[];
  /** The newest row is lit. */
  lit: boolean;
}

/** The guesses at one chest, on parchment. */
export function scrollText(pen: Pen, width: number, height: number, { title, color, rows, lit }: ScrollText): void {
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, width, 0), [
    [0, '#d9c591'],
    [0.12, '#f3e6bd'],
    [0.88, '#f3e6bd'],
    [1, '#d2bb84'],
  ]);
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = 'rgba(120, 80, 30, 0.07)';
  // Fixed multiples instead of chance: a repaint at the same size gives the same grain.
  for (let streak = 0; streak < 60; streak++) {
    pen.fillRect((97 * streak) % width, (211 * streak) % height, 30 + ((13 * streak) % 60), 2);
  }
  pen.fillStyle = color;
  pen.fillRect(24, 22, width - 48, 70);
  pen.fillStyle = 'rgba(20, 10, 40, 0.18)';
  pen.fillRect(24, 84, width - 48, 8);
  // Titles of 18 characters or more shrink to fit: 20 characters give 820 / 20 = 41.
  heavyText(pen, title, width / 2, 59, Math.min(46, 820 / title.length), '#1c1230', false);

  const shown = rows.slice(-ROWS.most * ROWS.columns);
  const hidden = rows.length - shown.length;
  const columns = shown.length > ROWS.most ? ROWS.columns : 1;
  // Three guesses still get five cells, so the writing keeps its size and empty lines are ruled;
  // seven get seven; eleven go into two columns of ten.
  const cells = columns > 1 ? ROWS.most : Math.max(ROWS.least, shown.length);
  const cell = { width: (width - 40) / columns, height: (height - ROWS.top - ROWS.foot) / cells };
  const size = Math.min(0.44 * cell.height, columns > 1 ? 24 : 62);
  for (let index = 0; index < cells * columns; index++) {
    // Columns fill from top to bottom: with ten cells, index 13 is the fourth cell of the second
    // column.
    const left = 20 + Math.floor(index / cells) * cell.width;
    const top = ROWS.top + (index % cells) * cell.height;
    pen.fillStyle = 'rgba(90, 60, 25, 0.25)';
    pen.fillRect(left + 8, top + cell.height - 2, cell.width - 16, 2);
    const row = shown[index];
    if (!row) continue;
    if (lit && index === shown.length - 1) {
      pen.fillStyle = 'rgba(255, 205, 70, 0.4)';
      pen.fillRect(left + 4, top + 3, cell.width - 8, cell.height - 7);
    }
    guessRow(pen, row, left, top + cell.height / 2, size, columns > 1);
  }
  if (hidden) heavyText(pen, `+${hidden} earlier`, width / 2, 100, 20, 'rgba(70, 45, 20, 0.7)', false);
}
