/*
 * Checks board positions, typed visit totals and the seeded random stream against fixed results.
 * Board angles run clockwise from the middle of the 20, so its edges lie 9 degrees to either side.
 */
import { expect, test } from 'vitest';
import { hitAt, pointAt } from './board';
import { shotLabel, typeDigit } from './dart';
import { mulberry32 } from './random';

test.each([
  [6.35, 0, 'BULL'],
  [15.9, 0, '25'],
  [103, 8.9, 'T20'],
  [103, 9.1, 'T1'],
  [103, -9.1, 'T5'],
  [130, 180, 'S3'],
  [166, 270, 'D11'],
  [170.1, 90, 'MISS'],
])('%d mm out at %d° is %s', (mm, degrees, label) => {
  expect(shotLabel(hitAt(pointAt(mm, (degrees * Math.PI) / 180)))).toBe(label);
});

test.each([
  ['181', '18'],
  ['1005', '100'],
  ['007', '7'],
  ['00', '0'],
])('keying %s leaves the total %s', (keys, total) => {
  // Keys arrive one by one: "181" grows to 18, then refuses the last 1.
  expect([...keys].reduce(typeDigit, '')).toBe(total);
});

test('the seeded stream is mulberry32, which other devices rely on', () => {
  const random = mulberry32(1);
  expect([random(), random()]).toEqual([0.6270739405881613, 0.002735721180215478]);
});
