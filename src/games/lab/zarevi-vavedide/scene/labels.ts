/*
 * Paints a rounded label on a canvas: two thick strokes for rim and fill, then the text, and on
 * request a small cut gem before it.
 */
import { fittedText, type Pen, trace } from '../../../scene/painting';

/** A pill with a dark rim, which a player's name or a count fills. */
export function pill(
  pen: Pen,
  width: number,
  height: number,
  fill: string,
  text: string,
  ink: string,
  gem = false,
): void {
  // Round caps add half the thickness at both ends, so a line of height - 4 stops 2 pixels short
  // of the edges, and the fill at height - 20 leaves a rim of 8.
  const line = (color: string, thick: number) => {
    const half = height / 2;
    pen.lineCap = 'round';
    pen.lineWidth = thick;
    pen.strokeStyle = color;
    trace(pen, [half, half, width - half, half]);
    pen.stroke();
  };
  line('#1a1030', height - 4);
  line(fill, height - 20);
  const room = width - height * 0.55 - (gem ? height * 0.7 : 0);
  const middle = width / 2 + (gem ? height * 0.3 : 0);
  fittedText(pen, text, middle, height * 0.54, { px: 0.58 * height, width: room, fill: ink, outline: false });
  if (!gem) return;
  const [x, y, size] = [height * 0.62, height * 0.5, height * 0.25];
  trace(pen, [
    x - size,
    y - 0.2 * size,
    x - 0.55 * size,
    y - 0.8 * size,
    x + 0.55 * size,
    y - 0.8 * size,
    x + size,
    y - 0.2 * size,
    x,
    y + size,
  ]);
  pen.fillStyle = '#ff3fa4';
  pen.fill();
  trace(pen, [x - size, y - 0.2 * size, x + size, y - 0.2 * size, x, y + size]);
  pen.fillStyle = '#ff8fcb';
  pen.fill();
}
