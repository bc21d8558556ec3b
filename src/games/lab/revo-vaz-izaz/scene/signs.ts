// What is painted on the menu board and on the order card.
import { BED_RADIANS, BOARD_ORDER } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { fittedText, heavyText, type Pen } from '../../../scene/painting';
import { wording } from '../logic';
import { CHOCOLATE, GOLD, INK, PINK, RED } from './layout';
import type { OrderCard } from './moments';

const CHALK = '#f7f3ea';
/** While nobody plays. */
export const SAMPLE: OrderCard = { key: '', k: 3, d: 4, n: 20, u: 5, as: 'fraction', bar: true };

/** The chalk board as it stands now. */
export interface Menu {
  /**
   * An 'order' without an order to show is drawn as the title.
   */
  mode: 'title' | 'order' | 'win';
  order: OrderCard | null;
  total: number;
  /**
   * Until then a question mark stands in place of the one-part number.
   */
  revealed: boolean;
  /** The answer is up. */
  served: boolean;
  winner: { name: string; color: string };
}

/**
 * Leaves the path on the pen, so that the caller can fill it, stroke it, or do both in turn.
 */
function rounded(pen: Pen, x: number, y: number, width: number, height: number, radius: number): Pen {
  pen.beginPath();
  pen.roundRect(x, y, width, height, radius);
  return pen;
}

/**
 * The row is centred on x, and y is its middle line.
 */
interface Amount {
  x: number;
  y: number;
  size: number;
  /** The most that it may take. */
  width: number;
  fill: string;
  answer?: string | undefined;
}

/** "3/4 of 20" about a point, the fraction's figures one over the other; with its answer in a colour of its own. */
function drawAmount(pen: Pen, order: OrderCard, amount: Amount): void {
  const { k, d, n, as } = order;
  const { x, y, size, width: room, fill, answer } = amount;
  const font = (px: number) => `${px}px "Archivo Black", "Arial Black", Arial, sans-serif`;
  // Measuring changes the pen's font, which is why the font is set again before anything is drawn.
  const width = (text: string, px: number) => {
    pen.font = font(px);
    return pen.measureText(text).width;
  };
  const small = Math.round(0.7 * size);
  const stacked = as === 'fraction';
  const head = stacked
    ? Math.max(width(String(k), small), width(String(d), small)) + 0.14 * size
    : width(wording(k, d, as), size);
  const of = ` of ${n}`;
  const total = head + width(of, size) + (answer ? width(answer, size) : 0);
  // Nothing has been drawn yet, so a row that is too wide simply starts again smaller. At size 90,
  // a row of 750 in a room of 600 comes back at 71.28 and is about 594 wide. The factor 0.99
  // leaves a margin for the rounded size of the figures, so that the second try fits.
  if (total > room) {
    drawAmount(pen, order, { ...amount, size: (0.99 * size * room) / total });
    return;
  }
  const left = x - total / 2;
  pen.textBaseline = 'middle';
  pen.fillStyle = fill;
  pen.textAlign = 'center';
  if (stacked) {
    pen.font = font(small);
    pen.fillText(String(k), left + head / 2, y - 0.4 * size);
    pen.fillText(String(d), left + head / 2, y + 0.47 * size);
    // The fraction's line, a little shorter than the space kept for the figures.
    pen.fillRect(left + 0.04 * size, y - 0.035 * size, head - 0.08 * size, 0.075 * size);
  }
  pen.font = font(size);
  pen.textAlign = 'left';
  if (!stacked) pen.fillText(wording(k, d, as), left, y + 0.04 * size);
  pen.fillText(of, left + head, y + 0.04 * size);
  if (!answer) return;
  // Measured at the full size, so the font is still right for the answer that follows.
  const after = left + head + width(of, size);
  pen.fillStyle = GOLD;
  pen.fillText(answer, after, y + 0.04 * size);
}

function drawBar(pen: Pen, { order, total, revealed }: Menu & { order: OrderCard }): void {
  const { k, d, u, n } = order;
  const [left, top, width, height] = [40, 176, 590, 112];
  // The whole width stands for n. For 3/4 of 20 a part is 147.5 wide and the goal lies 442.5 from
  // the left; ten buns fill 295, and fifteen reach the goal exactly.
  const part = width / d;
  pen.fillStyle = 'rgba(159, 240, 200, 0.34)';
  pen.fillRect(left, top, k * part, height);
  pen.fillStyle = 'rgba(255, 120, 178, 0.95)';
  // Limited to the full width, so that a total above n does not run out of the bar.
  pen.fillRect(left, top + 6, width * Math.min(1, total / n), height - 12);
  for (const place of range(0, d - 1)) {
    // The text before has changed the pen.
    pen.strokeStyle = CHALK;
    pen.lineWidth = 6;
    pen.strokeRect(left + place * part, top, part, height);
    heavyText(
      pen,
      revealed ? String(u) : '?',
      left + (place + 0.5) * part,
      top + 58,
      Math.min(60, 0.64 * part),
      CHALK,
      false,
    );
  }
  const goal = left + k * part;
  pen.strokeStyle = pen.fillStyle = GOLD;
  pen.lineWidth = 8;
  pen.setLineDash([14, 10]);
  pen.beginPath();
  pen.moveTo(goal, top - 14);
  pen.lineTo(goal, top + height + 16);
  pen.stroke();
  pen.beginPath();
  pen.moveTo(goal - 18, top - 38);
  pen.lineTo(goal + 18, top - 38);
  pen.lineTo(goal, top - 14);
  pen.fill();
  // The dashes would otherwise stay on the pen for whatever is stroked next.
  pen.setLineDash([]);
  fittedText(pen, `1 part = ${revealed ? u : '?'}`, 178, 350, { px: 56, width: 280, fill: CHALK, outline: false });
  fittedText(pen, `in the box: ${total}`, 486, 350, { px: 56, width: 310, fill: '#ff9cc4', outline: false });
}

/** The one-part number stands out, once a dart has shown it. */
function drawTarget(pen: Pen, part: number | null): void {
  const radius = 176;
  // Saved and restored around the shift of origin, so the caller's drawing is not moved.
  pen.save();
  pen.translate(834, 200);
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  for (const [place, number] of BOARD_ORDER.entries()) {
    // The quarter turn back puts the first bed at the top, and the others follow clockwise.
    const middle = place * BED_RADIANS - Math.PI / 2;
    const lit = number === part;
    pen.beginPath();
    pen.moveTo(0, 0);
    pen.arc(0, 0, radius, middle - BED_RADIANS / 2, middle + BED_RADIANS / 2);
    pen.fillStyle = lit ? '#ff7fb4' : place % 2 ? 'rgba(255,255,255,.07)' : 'rgba(255,255,255,.2)';
    pen.fill();
  }
  pen.strokeStyle = 'rgba(247,243,234,.6)';
  pen.lineWidth = 3;
  for (const ring of [1, 0.92, 0.6, 0.5, 0.14]) {
    pen.beginPath();
    pen.arc(0, 0, ring * radius, 0, 2 * Math.PI);
    pen.stroke();
  }
  // With null no bed is lit and no number is written.
  if (part) heavyText(pen, String(part), 0, 6, 170, GOLD);
  pen.restore();
}

/** On 1024 x 400. */
export function drawMenu(pen: Pen, menu: Menu): void {
  const slate = pen.createLinearGradient(0, 0, 1024, 400);
  slate.addColorStop(0, '#34473d');
  slate.addColorStop(1, '#24362d');
  pen.fillStyle = slate;
  // Covers the whole board, so nothing of the picture before shows through.
  pen.fillRect(0, 0, 1024, 400);
  const { mode, order, served, revealed, winner } = menu;
  if (mode === 'win') {
    fittedText(pen, 'STALL OF THE DAY', 512, 112, { px: 98, width: 960, fill: GOLD });
    pen.fillStyle = winner.color;
    rounded(pen, 60, 196, 904, 156, 34).fill();
    pen.strokeStyle = CHALK;
    pen.lineWidth = 8;
    // Strokes the path that rounded() left, around the filled plate.
    pen.stroke();
    fittedText(pen, winner.name.toUpperCase(), 512, 280, { px: 110, width: 850 });
  } else if (mode === 'order' && order) {
    // Serving brings the bar out even for an order that came without one. The amount then moves up
    // and shrinks to make room for it.
    const bar = order.bar || served;
    // k parts of u each: 3 * 5 gives " = 15".
    const answer = served ? ` = ${order.k * order.u}` : undefined;
    drawAmount(pen, order, { x: 336, y: bar ? 86 : 196, size: bar ? 90 : 124, width: 600, fill: CHALK, answer });
    if (bar) drawBar(pen, { ...menu, order });
    drawTarget(pen, revealed ? order.u : null);
  } else {
    heavyText(pen, 'REVO', 251, 150, 112, PINK);
    heavyText(pen, 'IZAZ', 799, 150, 112, PINK);
    pen.fillStyle = '#fbf3e3';
    rounded(pen, 450, 100, 176, 100, 14).fill();
    heavyText(pen, 'VAZ', 538, 152, 66, RED, false);
    fittedText(pen, 'find one part, then take lots of it', 512, 312, {
      px: 50,
      width: 920,
      fill: CHALK,
      outline: false,
    });
  }
}

/** On 512 x 360, in the team's colour. */
export function drawCard(pen: Pen, order: OrderCard | null, header: string, color: string): void {
  pen.fillStyle = color;
  rounded(pen, 4, 4, 504, 352, 32).fill();
  pen.fillStyle = '#fffaf0';
  // Leaves a strip of the team's colour above it for the header.
  rounded(pen, 18, 88, 476, 254, 20).fill();
  fittedText(pen, header.toUpperCase(), 256, 50, { px: 54, width: 460 });
  if (!order) {
    fittedText(pen, 'ORDER, PLEASE!', 256, 214, { px: 70, width: 440, fill: INK, outline: false });
    return;
  }
  const { k, d, bar } = order;
  drawAmount(pen, order, { x: 256, y: bar ? 176 : 214, size: 110, width: 440, fill: INK });
  if (!bar) return;
  // The bar is 400 wide and begins at 56, which centres it on 512. It shows the fraction that is
  // asked for, and not how full the box is.
  const part = 400 / d;
  pen.strokeStyle = INK;
  pen.lineWidth = 5;
  for (const place of range(0, d - 1)) {
    pen.fillStyle = place < k ? PINK : '#fff';
    pen.fillRect(56 + place * part, 268, part, 50);
    pen.strokeRect(56 + place * part, 268, part, 50);
  }
}

/** What stands on a tray, on 256 x 108. */
export function drawLabel(pen: Pen, label: string): void {
  // For a star, plate and sign share one pink; other labels get a red rim and brown text.
  pen.fillStyle = label === '★' ? '#ff4f8b' : RED;
  rounded(pen, 4, 4, 248, 100, 30).fill();
  pen.fillStyle = '#fffaf0';
  rounded(pen, 13, 13, 230, 82, 22).fill();
  heavyText(pen, label, 128, 58, 84, label === '★' ? '#ff4f8b' : CHOCOLATE, false);
}
