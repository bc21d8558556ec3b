/*
 * Checks the trainer's rules without signals or storage: routes, the draw, the reading of thrown
 * darts and the tally's text.
 */
import { expect, test } from 'vitest';
import { range } from '../../../common/numbers';
import { mulberry32 } from '../../../common/random';
import { dartFor } from '../test-darts';
import { type Attempt, drawAttempt, progressText, readTally, shortestRoute, tallyText, throwAt } from './trainer';

// 101 goes as 51 + 50, with the bull as the closing double. 169 has no finish in three darts, so
// its route is empty.
test.each([
  [41, 'T13 D1'],
  [61, 'T19 D2'],
  [101, 'T17 BULL'],
  [99, 'T20 T11 D3'],
  [120, 'T20 T18 D3'],
  [169, ''],
])('%i goes by "%s"', (rem, route) => expect(shortestRoute(rem, 3).join(' ')).toBe(route));

test('a draw needs exactly the darts it is given', () => {
  // The fixed seed makes the 3000 draws the same on each run.
  const random = mulberry32(1);
  const draws = range(1, 3000).map(() => drawAttempt(random));
  const never = (darts: number, targets: number[]) =>
    targets.filter((rem) => !draws.some(({ cat, target }) => cat === darts && target === rem));
  expect(never(1, [2, 3, 40, 42, 50])).toEqual([3, 42]);
  // 40 and 50 are left out because one dart finishes them, 99 because it takes three.
  expect(never(2, range(40, 110))).toEqual([40, 50, 99, 102, 103, 105, 106, 108, 109]);
  expect(never(3, range(100, 170))).toEqual([100, 101, 104, 107, 110, 159, 162, 163, 165, 166, 168, 169]);
});

test.each<[number, Attempt['cat'], string, string]>([
  [72, 2, 'MISS', 'Dart 2 of 2'],
  [72, 2, 'T20', 'Dart 2 of 2  ·  12 left'],
  [72, 2, 'T20 D6', '✓ CHECKOUT!'],
  [72, 2, 'T20 S12', '✗ missed · 72'],
  [102, 3, 'T20 T20', '✗ missed · 102'],
  [121, 3, 'T20 T20', '✗ missed · 121'],
  [50, 1, 'BULL', '✓ CHECKOUT!'],
  [50, 1, '25', '✗ missed · 50'],
])('%i in %i darts, after %s: %s', (target, cat, labels, text) => {
  const attempt: Attempt = { target, cat, route: [], used: 0, rem: target, outcome: null };
  // The darts are fed through `throwAt` in turn. From 102 two T20 overshoot, and from 121 they
  // leave 1, which no double can finish: both miss with a dart in hand.
  expect(progressText(labels.split(' ').map(dartFor).reduce(throwAt, attempt))).toBe(text);
});

test('the tally reads what it can', () => {
  expect(tallyText(readTally({ 1: { a: 10, h: 3 }, 2: { a: 4, h: 1 }, 3: { a: 'x' } }))).toBe(
    'SESSION 4/14  ·  29%   ·   1D 30%  2D 25%  3D –',
  );
  expect(tallyText(readTally('oops'))).toBe('SESSION 0/0   ·   1D –  2D –  3D –');
});
