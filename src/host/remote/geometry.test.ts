/*
 * Pins down which box the ring picks, using bare boxes without a DOM. Items are all 10 px square,
 * so centres lie as far apart as corners.
 */
import { expect, test } from 'vitest';
import { firstPick, nearest } from './geometry';

const at = (left: number, top: number) => ({ box: { left, top, width: 10, height: 10 } });
const from = at(0, 0).box;

test('the ring prefers straight ahead to nearer but aside, and never a step of 2 px', () => {
  const [level, aside, ahead, near] = [at(2, 0), at(40, 30), at(100, 0), at(20, 5)];
  expect(nearest(from, 'right', [level, aside, ahead])).toBe(ahead);
  // Costs 20 + 5 * 2.2 = 31 against 100.
  expect(nearest(from, 'right', [level, aside, ahead, near])).toBe(near);
  expect(nearest(from, 'down', [ahead, aside, near])).toBe(near);
  expect(nearest(from, 'left', [level, aside, ahead])).toBeUndefined();
});

test('left and right stay level as long as they can, and never go mostly up or down', () => {
  const [key, level, above, farAside] = [at(200, 0), at(600, 4), at(230, 40), at(204, 110)];
  // 110 px aside is over three times the 4 px ahead.
  expect(nearest(key.box, 'right', [farAside])).toBeUndefined();
  expect(nearest(key.box, 'right', [farAside, above])).toBe(above);
  // Costs 408.8 against 118 for `above`, but level boxes are tried first.
  expect(nearest(key.box, 'right', [farAside, above, level])).toBe(level);
  expect(nearest(key.box, 'down', [farAside])).toBe(farAside);
});

test('down reaches a button far aside in a row that the ring stands over, and not past that row', () => {
  const row = { left: 0, top: 40, width: 500, height: 30 };
  const [inRow, below] = [{ ...at(400, 50), row }, at(0, 90)];
  // Meeting the row makes it 50 + 400 * 0.05 = 70, under 90; without a row it would be 930.
  expect(nearest(from, 'down', [below, inRow])).toBe(inRow);
  expect(nearest(from, 'down', [below, at(400, 50)])).toBe(below);
});

test('the first pick weighs top twice as much as left, and a tie goes to the earlier', () => {
  const [right, below, equal] = [at(500, 10), at(0, 100), at(200, 0)];
  // Both cost 200.
  expect(firstPick([right, below, equal])).toBe(below);
  // The minimum of no costs is infinite.
  expect(firstPick([])).toBeUndefined();
});
