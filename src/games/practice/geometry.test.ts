/*
 * Checks the path from raw board readings to words: calibrating the angle, placing darts, grouping
 * them and naming a miss. The darts come from `logOf`, given either as x and y in mm or as labels,
 * and labelled ones stand for darts without a measured point.
 */
import { expect, test } from 'vitest';
import { hitAt } from '../../common/board';
import { calibrate, direction, grouping, pointOf } from './geometry';
import { hitsAim } from './target';
import { logOf, type Thrown } from './test-darts';

const ROUND_THE_BOARD: Thrown[] = [
  [0, 103],
  [135, 0],
  [0, -60],
];

test('three darts teach any angle convention; bulls and darts near them teach nothing', () => {
  // Mirroring each angle forces the fit to find a sign of -1, and `pointOf` must then still bring
  // the darts back to 20, 6 and 3.
  const darts = logOf(ROUND_THE_BOARD).darts.map((dart) => ({ ...dart, th: 1 - (dart.th ?? 0) }));
  const fit = calibrate(darts);
  expect(fit?.sign).toBe(-1);
  expect(darts.map((dart) => hitAt(pointOf(dart, fit) ?? { x: 0, y: 0 }).segment)).toEqual([20, 6, 3]);
  // Only the first two of these four can teach, one short of the three that `calibrate` asks for.
  expect(
    calibrate(
      logOf([
        [0, 103],
        [135, 0],
        [0, 19],
        [3, 3],
      ]).darts,
    ),
  ).toBeNull();
});

test('the grouping is of the newest 30 exact darts, from five', () => {
  const fit = calibrate(logOf(ROUND_THE_BOARD).darts);
  // Alternating points around (0, 100), each 3 mm off sideways and 4 mm in height, give deviations
  // of 3 and 4 and so 5 overall.
  const pairs = (count: number) => Array.from({ length: count }, (_, n): Thrown => (n % 2 ? [3, 104] : [-3, 96]));
  expect(grouping(logOf([...pairs(4), 'T20']).darts, fit)).toBeNull();
  expect(grouping(logOf(pairs(5)).darts, fit)?.n).toBe(5);
  const near = (value: number) => expect.closeTo(value, 0);
  // The dart at y -160 is the oldest of 31 measured ones and must drop out; the unmeasured S3 must
  // not use up a place.
  expect(grouping(logOf([[0, -160], ...pairs(30), 'S3']).darts, fit)).toEqual({
    n: 30,
    cx: near(0),
    cy: near(100),
    sd: near(5),
    sdx: near(3),
    sdy: near(4),
  });
});

test.each([
  [3, 2, 'dead on'],
  [-10, 10, '14 mm high-left'],
  [0, -12, '12 mm low'],
  [20, 5, '21 mm right'],
])('(%i, %i) reads %s', (dx, dy, words) => expect(direction({ dx, dy })).toBe(words));

test.each([
  ['20', 3],
  ['T20', 1],
  ['BULL', 2],
  ['free', 0],
])('%s is hit %i times', (key, hits) => {
  expect(logOf(['S20', 'D20', 'T20', 'T1', '25', 'BULL']).darts.filter(hitsAim(key))).toHaveLength(hits);
});
