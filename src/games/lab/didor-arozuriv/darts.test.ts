/*
 * Checks how shot labels are read, where the darts they name come to lie, and which darts stand
 * for a visit's total. Places are proved by a round trip through `hitAt`, totals by exact darts or
 * by their sum.
 */
import { describe, expect, it } from 'vitest';
import { hitAt } from '../../../common/board';
import { range } from '../../../common/numbers';
import { parseSeg, segPoint, splitVisit, worth } from './darts';

it.each([
  [' bull ', 'bull', 25, 50],
  [50, 'bull', 25, 50],
  ['S25', 'outer', 25, 25],
  ['T20', 'treble', 20, 60],
  ['I7', 'inner', 7, 7],
  [7, 'single', 7, 7],
  ['M16', 'miss', 16, 0],
  ['S21', 'miss', 0, 0],
  ['X5', 'miss', 0, 0],
  ['', 'miss', 0, 0],
  [{ n: 20, m: 3 }, 'treble', 20, 60],
  [{ n: 7, m: 0 }, 'miss', 7, 0],
  [{ n: 50 }, 'bull', 25, 50],
  [{ n: 25 }, 'outer', 25, 25],
])('reads %j as %s', (code, ring, n, score) => expect(parseSeg(code)).toMatchObject({ ring, n, score }));

it('puts every dart into its own bed', () => {
  for (const code of ['T20', 'D3', 'S11', 'I6', 'BULL', '25', 'M8', 'MISS']) {
    // The landing point is random, so one try would prove little.
    for (const _ of range(1, 60)) {
      const { p, ...point } = segPoint(code);
      const { segment, multiplier } = hitAt(point);
      expect(segment * multiplier).toBe(p.score);
    }
  }
  // Scatter 0 is the middle of the treble ring, 103 mm out, and for the 20 all of it is height.
  expect(segPoint('T20', 0).y).toBeCloseTo(103);
});

describe('a visit of the house', () => {
  it.each([
    [2, 'D1'],
    [3, 'S1 D1'],
    [50, 'BULL'],
    [60, 'S20 D20'],
    [100, 'T20 D20'],
    [121, 'T14 T13 D20'],
    [160, 'T20 T20 D20'],
    [170, 'T20 T20 BULL'],
  ])('checks out %i by %s', (total, darts) => expect(splitVisit(total, { checkout: true }).join(' ')).toBe(darts));

  // Other visits come back shuffled, so only fixed or identical darts can be compared as text.
  it.each([
    [0, 32, 'M16 M16 M16'],
    [0, 50, 'MISS MISS MISS'],
    [16, 16, 'S16 M8 M8'],
    [60, 441, 'S20 S20 S20'],
  ])('scores %i and leaves %i by %s', (total, left, darts) =>
    expect(splitVisit(total, { left }).join(' ')).toBe(darts),
  );

  // With 200 left there is no double to aim at, so the totals go through the general split.
  it('always adds up', () => {
    for (const total of range(0, 140)) {
      const darts = splitVisit(total, { left: 200 });
      expect([darts.length, worth(darts)]).toEqual([3, total]);
    }
  });
});
