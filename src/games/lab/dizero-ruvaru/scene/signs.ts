// What is painted on the show card, the cast board, the number line and the circles' plates.
import { at } from '../../../../common/lists';
import { clamp, mean } from '../../../../common/numbers';
import { seededRandom } from '../../../scene/easing';
import { fittedText, heavyText, type Pen, trace, withStops } from '../../../scene/painting';
import type { Kind } from '../state';
import { KIND_WORD } from '../view';
import { CREAM, GOLD, INK } from './layout';
import type { ShownCard, ShownEntry } from './moments';

const BROWN = '#8a2a1e';
const RED = '#d93a2c';

export type CardFace = ShownCard | { kind: 'title' } | { kind: 'winner'; name: string; color: string; value: number };

/** A team's row on a board or a line. */
export type Row = ShownEntry & { name: string; color: string };

/**
 * Starts a new path and returns the pen, so that callers chain fill() or stroke(). The path
 * outlives a fill: a later pen.stroke() edges the same shape, as long as nothing begins another
 * path in between.
 */
function rounded(pen: Pen, x: number, y: number, width: number, height: number, radius: number): Pen {
  pen.beginPath();
  pen.roundRect(x, y, width, height, radius);
  return pen;
}

/**
 * Fills at once and leaves the circle as the current path, so that a chained stroke() draws its
 * rim in the stroke style the caller set beforehand. The caller's fill style is overwritten.
 */
function disc(pen: Pen, x: number, y: number, radius: number, fill: string): Pen {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 2 * Math.PI);
  pen.fillStyle = fill;
  pen.fill();
  return pen;
}

/**
 * Walks ten corners, 36 degrees apart, clockwise from the top: even ones at the full radius, odd
 * ones at 0.45 of it, which makes five points.
 */
function star(pen: Pen, x: number, y: number, radius: number): void {
  pen.beginPath();
  for (let corner = 0; corner < 10; corner++) {
    const reach = corner % 2 ? 0.45 * radius : radius;
    const angle = (corner * Math.PI) / 5;
    pen.lineTo(x + reach * Math.sin(angle), y - reach * Math.cos(angle));
  }
  pen.closePath();
  pen.fillStyle = GOLD;
  pen.strokeStyle = '#8a5a10';
  pen.lineWidth = 6;
  pen.fill();
  pen.stroke();
}

/** Large painted letters with a dark edge. */
function big(pen: Pen, text: string, y: number, px: number, fill = RED): void {
  fittedText(pen, text, 512, y, { px, width: 840, fill });
}

function arrow(pen: Pen, x: number, up: boolean, fill: string): void {
  trace(pen, up ? [x, 372, x - 50, 452, x + 50, 452] : [x, 458, x - 50, 378, x + 50, 378]);
  pen.fillStyle = fill;
  pen.fill();
}

const KIND_COLORS: Record<Kind, string> = { closest: RED, biggest: '#1e8a3a', smallest: '#2a62c9' };

/** On 1024 x 560. */
export function drawCard(pen: Pen, card: CardFace): void {
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, 560), [
    [0, '#fff6e2'],
    [1, '#f3dfb4'],
  ]);
  pen.fillRect(0, 0, 1024, 560);
  pen.strokeStyle = '#b8862c';
  pen.lineWidth = 16;
  rounded(pen, 20, 20, 984, 520, 26).stroke();
  pen.strokeStyle = RED;
  pen.lineWidth = 5;
  rounded(pen, 40, 40, 944, 480, 18).stroke();
  pen.strokeStyle = '#a8761c';
  pen.lineWidth = 3;
  for (let bulb = 0; bulb < 18; bulb++) {
    // The rows at 30 and 530 run midway between the two frames, from x = 60 to 60 + 904 = 964.
    for (const y of [30, 530]) disc(pen, 60 + (904 * bulb) / 17, y, 9, '#fff3c0').stroke();
  }
  const header = (text: string, fill = BROWN) =>
    fittedText(pen, text, 512, 112, { px: 76, width: 850, fill, outline: false });

  if (card.kind === 'title') {
    header("TONIGHT'S SHOW");
    big(pen, 'DIZERO,', 250, 150);
    big(pen, 'RUVARU!', 400, 150, '#e9a21c');
  } else if (card.kind === 'winner') {
    header('STARS OF THE SHOW', '#b8862c');
    big(pen, card.name, 290, 150, card.color);
    star(pen, 150, 440, 48);
    star(pen, 874, 440, 48);
    fittedText(pen, String(card.value), 512, 440, { px: 104, width: 400, fill: '#5a1a10', outline: false });
  } else {
    const { kind, round, target } = card;
    const fill = KIND_COLORS[kind];
    header(`ROUND ${round} · ${kind === 'closest' ? 'CLOSEST TO' : 'MAKE THE'}`);
    if (kind === 'closest') {
      // The target fills the space that the other two kinds give to their word and arrows, so this
      // kind ends here.
      big(pen, String(target), 335, 310);
      return;
    }
    big(pen, KIND_WORD[kind], 290, 180, fill);
    fittedText(pen, 'NUMBER', 512, 436, { px: 92, width: 470, fill: BROWN, outline: false });
    for (const x of [190, 834]) arrow(pen, x, kind === 'biggest', fill);
  }
}

/** On 448 x 690. The row of the team that has just thrown stands out. */
export function drawCast(pen: Pen, rows: readonly Row[], fresh?: number): void {
  // The fixed seed is there to repeat the same specks and tilts at every repaint. Both come from
  // one sequence, six draws a speck and then one a row, so changing the speck loop also changes
  // how the rows lean.
  const random = seededRandom(5);
  pen.fillStyle = '#b98a55';
  pen.fillRect(0, 0, 448, 690);
  for (let speck = 0; speck < 900; speck++) {
    pen.fillStyle = `rgba(${random() < 0.5 ? '90, 55, 25' : '230, 190, 130'}, ${0.15 + 0.2 * random()})`;
    pen.fillRect(448 * random(), 690 * random(), 2 + 3 * random(), 2 + 3 * random());
  }
  pen.strokeStyle = '#6a3a18';
  pen.lineWidth = 32;
  pen.strokeRect(0, 0, 448, 690);
  pen.fillStyle = RED;
  rounded(pen, 40, 22, 368, 76, 14).fill();
  fittedText(pen, 'CAST LIST', 224, 62, { px: 56, width: 330, fill: CREAM, outline: false });
  if (!rows.length) {
    for (const [line, text] of ['TEAM', 'NUMBERS', 'GO UP', 'HERE'].entries()) {
      fittedText(pen, text, 224, 260 + 76 * line, { px: 66, width: 348, fill: '#6a4522', outline: false });
    }
    return;
  }
  // Rows share 562 pixels, each with a gap of 6. Up to four rows stay at the cap of 118; six get
  // 562 / 6 - 6, about 87.7, and the last ends at 672, just inside the frame's inner edge at 674.
  const height = Math.min(118, 562 / Math.max(rows.length, 4) - 6);
  for (const [index, { team, name, color, value, rank }] of rows.entries()) {
    const middle = 116 + index * (height + 6) + height / 2;
    // Without the matching restore, the shifts and tilts would add up from row to row.
    pen.save();
    pen.translate(224, middle);
    pen.rotate((random() - 0.5) * 0.04);
    pen.fillStyle = 'rgba(40, 20, 5, 0.35)';
    rounded(pen, -198, 6 - height / 2, 408, height, 12).fill();
    pen.fillStyle = team === fresh ? '#fff3a8' : '#fdf3df';
    rounded(pen, -204, -height / 2, 408, height, 12).fill();
    if (team === fresh) {
      pen.strokeStyle = '#ffb000';
      pen.lineWidth = 8;
      pen.stroke();
    }
    const badge = 0.36 * height;
    disc(pen, badge - 186, 0, badge, color);
    heavyText(pen, String(rank), badge - 186, 2, 1.2 * badge, '#fff');
    // The text begins 14 beyond the badge and ends at 178 whatever the height. At 118 the badge's
    // radius is 42.5, which leaves a width of 265, from -87 to 178.
    const width = 350 - 2 * badge;
    const x = 2 * badge - 172 + width / 2;
    fittedText(pen, name, x, -0.33 * height, { px: 0.25 * height, width, fill: INK, outline: false });
    fittedText(pen, String(value), x, 0.14 * height, { px: 0.78 * height, width, fill: '#3a2210', outline: false });
    pen.restore();
  }
}

const STEPS = [1, 2, 5, 10, 20, 25, 50, 100, 200, 250, 500];
/**
 * Limits span / step, not the ticks drawn: 10 to 70 gets step 10 and, with one more at each end,
 * nine ticks from 0 to 80.
 */
const MOST_TICKS = 6;

/** A number line that has room for all its values, with a tick beyond each end. */
export function scaleFor(values: readonly number[]): { low: number; high: number; step: number } {
  // Math.min of nothing is Infinity, so an empty list counts as 0, which gives a line from 0 to 2.
  const [least, most] = values.length ? [Math.min(...values), Math.max(...values)] : [0, 0];
  // At least 8, so that equal or close values are not blown up: 47 and 52 are 5 apart, 8 / 2 = 4
  // picks step 2, and the line runs from 46 to 54.
  const span = Math.max(8, most - least);
  const step = STEPS.find((one) => span / one <= MOST_TICKS) ?? 1000;
  // Strictly below the least value, even when that falls on a tick; the high end mirrors this. A
  // negative low is then cut to 0, so a value of 0 stands on the first tick.
  const low = (Math.ceil(least / step) - 1) * step;
  const high = (Math.floor(most / step) + 1) * step;
  return { low: Math.max(0, low), high, step };
}

/**
 * The limits left and right are for the labels' centres, and apart is their width plus a gap of
 * 16. Six labels need 5 × 300 = 1500 of the 1716 between the limits; seven would need 1800.
 */
const LABEL = { y: 136, width: 284, height: 132, apart: 300, left: 166, right: 1882 };

/** Where the pins' labels stand, side by side in the order of their pins, and as near to them as there is room. */
export function labelsFor(xs: readonly number[]): number[] {
  const { apart, left, right } = LABEL;
  // The centre of a group's first label, with the whole group centred on the mean of its pins and
  // then kept inside the limits.
  const startOf = (pins: readonly number[]) => {
    const rest = apart * (pins.length - 1);
    return clamp(mean(pins.map((pin) => at(xs, pin))) - rest / 2, left, right - rest);
  };
  const groups: number[][] = [];
  for (const pin of [...xs.keys()].sort((a, b) => at(xs, a) - at(xs, b))) {
    let group = [pin];
    // Merging moves the group's start, which may now overlap the group before, so the check
    // repeats. With pins at 500, 600 and 1500, the second would need 800, so the first two merge
    // around 550 with labels at 400 and 700; the third keeps 1500.
    for (let last = groups.at(-1); last && startOf(last) + apart * last.length > startOf(group); last = groups.at(-1)) {
      group = [...last, ...group];
      groups.pop();
    }
    groups.push(group);
  }
  const labels: number[] = [];
  // Each label is stored under its pin's index in xs, not by its place from the left, so drawLine
  // can look it up by entry.
  for (const group of groups) for (const [place, pin] of group.entries()) labels[pin] = startOf(group) + apart * place;
  return labels;
}

/** On 2048 x 620, with the first `shown` of its pins. */
export function drawLine(pen: Pen, entries: readonly Row[], target: number | null, shown: number): void {
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, 620), [
    [0, '#fff6e2'],
    [1, '#f0d9a8'],
  ]);
  pen.strokeStyle = '#b8862c';
  pen.lineWidth = 14;
  rounded(pen, 8, 8, 2032, 604, 44).fill();
  pen.stroke();
  const values = entries.map(({ value }) => value);
  // All entries and the target set the scale, shown or not, so the line and the labels stand still
  // while pins are added.
  const { low, high, step } = scaleFor(target === null ? values : [...values, target]);
  // The low end lands at 150 and the high end at 1898. For values from 0 up, scaleFor keeps high
  // above low, so the division holds.
  const xOf = (value: number) => 150 + ((value - low) / (high - low)) * 1748;

  pen.strokeStyle = pen.fillStyle = '#4a2a14';
  pen.lineWidth = 14;
  trace(pen, [100, 410, 1948, 410]);
  pen.stroke();
  trace(pen, [60, 410, 104, 380, 104, 440]);
  pen.fill();
  trace(pen, [1988, 410, 1944, 380, 1944, 440]);
  pen.fill();
  for (let tick = low; tick <= high; tick += step) {
    pen.strokeStyle = '#4a2a14';
    pen.lineWidth = 8;
    trace(pen, [xOf(tick), 382, xOf(tick), 438]);
    pen.stroke();
    heavyText(pen, String(tick), xOf(tick), 482, 60, '#6a4020', false);
  }
  if (target !== null) {
    // Painted before the pins, so a number that hits the target shows its pin on top of the star.
    star(pen, xOf(target), 410, 52);
    pen.fillStyle = GOLD;
    rounded(pen, xOf(target) - 190, 522, 380, 70, 18).fill();
    fittedText(pen, `TARGET ${target}`, xOf(target), 560, { px: 56, width: 350, fill: '#5a3008', outline: false });
  }
  const labels = labelsFor(values.map(xOf));
  const { y, width, height } = LABEL;
  for (const [index, { value, color, rank }] of entries.slice(0, shown).entries()) {
    const [pin, x] = [xOf(value), at(labels, index)];
    pen.strokeStyle = color;
    pen.lineWidth = 10;
    trace(pen, [x, y + height / 2, pin, 404]);
    pen.stroke();
    pen.strokeStyle = '#fff';
    pen.lineWidth = 5;
    disc(pen, pin, 410, 20, color).stroke();
    pen.lineWidth = 7;
    pen.fillStyle = color;
    rounded(pen, x - width / 2, y - height / 2, width, height, 24).fill();
    pen.stroke();
    disc(pen, x - 109, y, 26, 'rgba(0, 0, 0, 0.35)');
    heavyText(pen, String(rank), x - 109, y + 2, 40, '#fff', false);
    fittedText(pen, String(value), x + 38, y + 5, { px: 104, width: 186 });
  }
}

/** On 512 x 128, with the team's colour at both ends. */
export function drawPlate(pen: Pen, label: string, color: string): void {
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, 128), [
    [0, '#ffe08a'],
    [0.5, '#e0a83c'],
    [1, '#b37a1c'],
  ]);
  pen.strokeStyle = '#7a4a0c';
  pen.lineWidth = 6;
  rounded(pen, 6, 6, 500, 116, 26).fill();
  pen.stroke();
  // A gold team gets dark brown, as its own colour would hardly show on the gold plate.
  for (const x of [27, 485]) disc(pen, x, 64, 12, color === GOLD ? '#7a4a0c' : color);
  fittedText(pen, label, 256, 67, { px: 84, width: 428, fill: '#4a2a08', outline: false });
}
