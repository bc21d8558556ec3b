/*
 * Pins down what a dart does to the Charge, what a gap is worth and which dart is the best aim,
 * with darts written as labels.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { parse } from '../../show/parse';
import { apply, bestAim, isMinus, isPlus, pointsFor } from './charge';

const dart = (label: string) => LabCommon.norm(parse(label));

it('splits the board down the middle', () => {
  // A number in both halves, or in neither, would give two equal answers and stay in the list.
  expect(range(1, 20).filter((number) => isPlus(number) === isMinus(number))).toEqual([]);
  expect([20, 17].map(isPlus)).toEqual([true, true]);
  expect([3, 5].map(isMinus)).toEqual([true, true]);
});

// The first column is both the test's title and the expected op; the last lists just the further
// fields that matter. From 180 the pull stops at 50, while from 80 the last 20 land exactly on
// 100.
it.each([
  ['37 x 3 = 111', 37, 'T1', { kind: 'treble' }],
  ['12 x 2 = 24', 12, 'D19', { kind: 'double' }],
  ['400 x 3 = 999', 400, 'T20', { raw: 1200, overload: true }],
  ['333 x 3 = 999', 333, 'T20', { overload: false }],
  ['0 x 3 = 0', 0, 'T20', { flat: false }],
  ['7 + 20 = 27', 7, 'S20', { kind: 'up' }],
  ['7 − 5 = 2', 7, 'S5', { kind: 'drain', flat: false }],
  ['3 − 19 = 0', 3, 'S19', { raw: -16, flat: true }],
  ['12 (miss)', 12, 'MISS', { kind: 'miss', after: 12 }],
  ['20 + 25 (pull) = 45', 20, '25', { kind: 'magnet' }],
  ['80 + 20 (pull) = 100', 80, '25', { after: 100 }],
  ['40 + 50 (pull) = 90', 40, 'BULL', { after: 90 }],
  ['180 − 50 (pull) = 130', 180, 'BULL', { after: 130 }],
])('%s, on the way to 100', (op, charge, label, more) => {
  expect(apply(charge, 100, dart(label), true)).toMatchObject({ op, before: charge, ...more });
});

it('adds the bulls without their help', () => {
  expect(apply(130, 100, dart('25'), false)).toMatchObject({ kind: 'up', op: '130 + 25 = 155' });
  expect(apply(130, 100, dart('BULL'), false).after).toBe(180);
});

it('gives points by the gap, on either side of the Target', () => {
  // Tries both sides of each limit: 0, 3, 10 and 25 still earn their band's points, one more does
  // not.
  expect([0, 1, 3, 4, 10, 11, 25, 26].map(pointsFor)).toEqual([10, 6, 6, 4, 4, 2, 2, 0]);
  expect([pointsFor(-3), pointsFor(-26)]).toEqual([6, 0]);
});

it.each([
  [12, 36, true, 'T20'],
  [25, 50, true, 'D20'],
  [40, 47, true, '25'],
  [40, 47, false, 'S6'],
  [0, 37, false, '25'],
  [60, 47, false, 'S14'],
])('aims from %i at %i', (charge, target, help, label) => {
  // Equal gaps go to the earlier aim: from 60 at 47, both S14 and S12 end 1 away, and 14 comes
  // first round the board.
  expect(LabCommon.label(bestAim(charge, target, help))).toBe(label);
});
