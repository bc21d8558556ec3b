/*
 * Pins the routes that `checkout` and `find` choose, comparing joined labels, so another equally
 * valid route fails too. A null answer becomes undefined through the optional call, which is how
 * the rows without a route match.
 */
import { describe, expect, it } from 'vitest';
import { CHART, checkout, dartOf, FINISH, find, SHOTS } from './checkout';
import { points } from './dart';
import { range, sum } from './numbers';

describe('checkout', () => {
  // The rows for 50 reach both sources: with two darts the charted S10 D20 fits, while with one it
  // is too long and the search answers BULL.
  it.each([
    [170, 3, 'T20 T20 BULL'],
    [135, 3, '25 T20 BULL'],
    [110, 2, 'T20 BULL'],
    [66, 2, 'T10 D18'],
    [50, 1, 'BULL'],
    [50, 2, 'S10 D20'],
    [47, 3, 'S15 D16'],
    [40, 3, 'D20'],
    [39, 3, 'S7 D16'],
    [33, 2, 'S1 D16'],
    [13, 3, 'S5 D4'],
    [7, 3, 'S3 D2'],
    [3, 3, 'S1 D1'],
    [170, 2, undefined],
    [120, 2, undefined],
    [99, 2, undefined],
    [41, 1, undefined],
    [40, 0, undefined],
  ])('double out, %i with %i darts: %s', (rem, darts, route) => {
    expect(checkout(rem, darts, true)?.join(' ')).toBe(route);
  });

  // Cost decides here: 61 goes T18 S7 (0.49 + 0.065) before T20 S1 (0.35 + 0.3), as singles up to
  // 4 cost more.
  it.each([
    [60, 1, 'T20'],
    [25, 3, '25'],
    [40, 3, 'D20'],
    [61, 3, 'T18 S7'],
    [81, 2, 'T14 T13'],
    [161, 3, 'T19 BULL T18'],
    [171, 3, undefined],
  ])('straight out, %i with %i darts: %s', (rem, darts, route) => {
    expect(checkout(rem, darts, false)?.join(' ')).toBe(route);
  });

  it('finishes every number that three darts can, on a double', () => {
    const unfinished = range(0, 171).filter((rem) => {
      const darts = checkout(rem, 3, true)?.map(dartOf) ?? [];
      return darts.at(-1)?.multiplier !== 2 || sum(darts.map(points)) !== rem;
    });
    // Totals of 0 and 171 lie just outside the accepted range; 1 is below the lowest double.
    expect(unfinished).toEqual([0, 1, 159, 162, 163, 165, 166, 168, 169, 171]);
    expect(CHART.size).toBe(123);
  });

  it.each([100, 33])('answers %i with a list that the caller may change', (rem) => {
    checkout(rem, 3, true)?.pop();
    expect(checkout(rem, 3, true)).toHaveLength(2);
  });
});

it.each([
  [20, 1, SHOTS, 'D10'],
  [3, 1, SHOTS, 'T1'],
  [85, 2, SHOTS, 'T20 25'],
  [85, 2, FINISH, 'T19 D14'],
  [23, 1, SHOTS, undefined],
])('find makes %i with %i darts in the order of the shot list', (total, darts, lastSet, route) => {
  expect(find(total, darts, lastSet)?.join(' ')).toBe(route);
});
