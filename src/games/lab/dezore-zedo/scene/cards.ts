/*
 * Draws the cards that kids hold up, and the one for nobody, on a canvas of 512 by 288 pixels. The
 * card's kind selects the drawing, and the other fields of that variant supply its content. The
 * shapes are shared by small helpers that leave their pen settings behind, and some drawing relies
 * on that: paintCard sets round line ends for all of them, and the envelope's flap uses the stroke
 * its box has set. Later shapes cover earlier ones, so the order of calls is the order of layers.
 */
import { fittedText, heavyText, type Pen } from '../../../scene/painting';
import type { ReviewRow } from '../state';

/** What a kid may hold up. Only the last kind tells a role, and only the end shows it. */
export type Card =
  | { kind: 'phone' | 'ballot'; ticked: boolean }
  | { kind: 'pick' | 'out' }
  | { kind: 'count'; votes: number }
  /** Votes for nobody; null once nobody has won. */
  | { kind: 'nobody'; votes: number | null }
  | { kind: 'review'; row: ReviewRow; name: string; color: string }
  | { kind: 'role'; leak: number | null };

export const CARD_PX = { width: 512, height: 288 };
const MIDDLE = CARD_PX.width / 2;
const INK = '#2c2118';

/**
 * Leaves fill, stroke colour and line width set on the pen for whatever is drawn next.
 */
function box(pen: Pen, x: number, y: number, width: number, height: number, corner: number, fill: string, line = 10) {
  pen.fillStyle = fill;
  pen.strokeStyle = INK;
  pen.lineWidth = line;
  pen.beginPath();
  pen.roundRect(x, y, width, height, corner);
  pen.fill();
  // A canvas ignores a line width of 0 and keeps the previous one, so without this check a box
  // meant to have no outline would get one of the old width.
  if (line) pen.stroke();
}

/**
 * Centred on the card. At the full width of 500 it spans 6 to 506, and half of the 10 pixel
 * outline takes it to 1 and 511, just inside the canvas.
 */
const panel = (pen: Pen, fill: string, width = 500): void => box(pen, MIDDLE - width / 2, 10, width, 268, 30, fill);

/**
 * A green disc with a tick, or an orange one with a question mark. All parts scale with r.
 */
function badge(pen: Pen, x: number, y: number, r: number, ok: boolean): void {
  pen.fillStyle = ok ? '#35b34a' : '#ffab1a';
  pen.strokeStyle = INK;
  pen.lineWidth = 7;
  pen.beginPath();
  pen.arc(x, y, r, 0, 2 * Math.PI);
  pen.fill();
  pen.stroke();
  if (!ok) {
    heavyText(pen, '?', x, y + 0.08 * r, Math.round(1.5 * r), INK, false);
    return;
  }
  pen.strokeStyle = '#fff';
  pen.lineWidth = 0.3 * r;
  pen.beginPath();
  pen.moveTo(x - 0.5 * r, y + 0.02 * r);
  pen.lineTo(x - 0.12 * r, y + 0.4 * r);
  pen.lineTo(x + 0.55 * r, y - 0.38 * r);
  pen.stroke();
}

function envelope(pen: Pen, x: number, y: number, width: number, height: number): void {
  box(pen, x, y, width, height, width * 0.08, '#fff8e6', width * 0.045);
  // Colour and width of this stroke are those box has just set, so the flap matches the outline.
  pen.beginPath();
  pen.moveTo(x + 8, y + 8);
  pen.lineTo(x + width / 2, y + height * 0.55);
  pen.lineTo(x + width - 8, y + 8);
  pen.stroke();
}

function review(pen: Pen, { darts, total, usual, ok }: ReviewRow, name: string, color: string): void {
  panel(pen, '#fff6df');
  box(pen, 11, 15, 490, 56, 22, color, 0);
  fittedText(pen, name.toUpperCase(), MIDDLE, 44, { px: 40, width: 432 });
  // Three darts get the full 150 each and start at x 31; four are squeezed to 113. The lower bound
  // of 1 avoids a division by zero when there are no darts.
  const cell = Math.min(150, 452 / Math.max(1, darts.length));
  for (const [index, label] of darts.entries()) {
    const x = MIDDLE + (index - darts.length / 2) * cell;
    box(pen, x + 6, 82, cell - 12, 66, 16, INK, 0);
    fittedText(pen, label, x + cell / 2, 117, { px: 48, width: cell - 30, fill: '#ffd84a', outline: false });
  }
  heavyText(pen, String(total), 108, 214, 88, INK, false);
  heavyText(pen, 'USUAL', 262, 188, 32, '#7a6a55', false);
  heavyText(pen, String(usual), 262, 230, 46, INK, false);
  badge(pen, 430, 212, 50, ok);
}

export function paintCard(pen: Pen, card: Card): void {
  // Set once here for the ticks and flaps below, whose helpers don't set it themselves.
  pen.lineJoin = pen.lineCap = 'round';
  switch (card.kind) {
    case 'review':
      review(pen, card.row, card.name, card.color);
      break;
    case 'phone':
      box(pen, MIDDLE - 62, 26, 124, 224, 24, INK, 0);
      // The screen turns from blue to green once ticked. The card holds nothing but that flag, so
      // it can't show what was chosen.
      box(pen, MIDDLE - 50, 48, 100, 168, 8, card.ticked ? '#bfeecb' : '#8fd8ff', 0);
      if (card.ticked) badge(pen, MIDDLE + 84, 76, 52, true);
      else heavyText(pen, '?', MIDDLE, 136, 110, INK, false);
      break;
    case 'ballot':
      envelope(pen, MIDDLE - 110, 60, 220, 164);
      if (card.ticked) badge(pen, MIDDLE + 84, 76, 52, true);
      else heavyText(pen, '?', MIDDLE, 190, 80, INK, false);
      break;
    case 'pick':
      badge(pen, MIDDLE, 150, 92, false);
      break;
    case 'count':
      panel(pen, '#fff6df', 280);
      envelope(pen, MIDDLE - 116, 108, 100, 74);
      heavyText(pen, String(card.votes), MIDDLE + 62, 150, 120, INK, false);
      break;
    case 'nobody':
      // Yellow with SITS OUT once nobody has won, pale with the running count before that.
      panel(pen, card.votes === null ? '#ffd84a' : '#fff6df', 380);
      fittedText(pen, 'NOBODY', MIDDLE, 82, { px: 76, width: 330, fill: INK, outline: false });
      if (card.votes === null) heavyText(pen, 'SITS OUT', MIDDLE, 192, 50, INK, false);
      else heavyText(pen, String(card.votes), MIDDLE, 194, 116, INK, false);
      break;
    case 'out':
      panel(pen, '#ffd84a');
      fittedText(pen, 'SITS OUT', MIDDLE, 108, { px: 92, width: 442, fill: INK, outline: false });
      heavyText(pen, 'ONE ROUND', MIDDLE, 204, 46, INK, false);
      break;
    case 'role':
      // A null leak stands for an ordinary crew member. This branch leaves the switch early, so
      // the red panel below is drawn only for a numbered leak.
      if (card.leak === null) {
        box(pen, MIDDLE - 150, 78, 300, 140, 30, '#19b8a8');
        fittedText(pen, 'CREW', MIDDLE, 150, { px: 100, width: 240 });
        break;
      }
      panel(pen, '#e8473c');
      fittedText(pen, 'FIZZLER', MIDDLE, 104, { px: 110, width: 442 });
      box(pen, MIDDLE - 150, 172, 300, 84, 22, INK, 0);
      heavyText(pen, `LEAK ${card.leak}`, MIDDLE, 216, 52, '#ffd84a', false);
  }
}
