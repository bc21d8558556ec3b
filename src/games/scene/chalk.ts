/*
 * Paints a slate and wears down chalk on a 2D canvas. `slate` covers everything with its colour
 * and faint smudges from a fixed seed, so equal sizes give equal smudges. `wear` erases from
 * whatever the pen has drawn so far, the ground included.
 */
import { randomIn, seededRandom } from './easing';
import { type Pen, withStops } from './painting';

export const CHALK = '#f4f2ea';

/** An empty slate, with what was wiped off it. */
export function slate(pen: Pen, width: number, height: number, color: string): void {
  const random = seededRandom(5);
  pen.fillStyle = color;
  pen.fillRect(0, 0, width, height);
  for (let smudge = 0; smudge < 26; smudge++) {
    const [x, y] = [width * random(), height * random()];
    pen.fillStyle = withStops(pen.createRadialGradient(x, y, 0, x, y, 80 + 180 * random()), [
      [0, 'rgba(200, 210, 200, 0.07)'],
      [1, 'rgba(200, 210, 200, 0)'],
    ]);
    pen.fillRect(0, 0, width, height);
  }
}

/** Chalk doesn't reach the bottom of the slate's grain. */
export function wear(pen: Pen, width: number, height: number, specks: number): void {
  // Only the alpha counts in this mode: 0.2 takes away a fifth of what is there.
  pen.globalCompositeOperation = 'destination-out';
  for (let speck = 0; speck < specks; speck++) {
    pen.fillStyle = `rgba(0, 0, 0, ${randomIn(0.2, 0.6)})`;
    pen.fillRect(randomIn(0, width), randomIn(0, height), randomIn(1, 3.5), randomIn(1, 3));
  }
  pen.globalCompositeOperation = 'source-over';
}
