/*
 * Pins the computer's pauses around the 2500 ms limit, with the x01 draw fixed at 900.
 */
import { expect, test } from 'vitest';
import { pauseMs } from './pace';

test.each([
  ['clock', 2501, 1300],
  ['clock', 2500, 800],
  ['x01', 2500, 900],
  ['x01', 400, 500],
  ['x01', 1000, 0],
])('in %s, %d ms after its last dart, the computer waits %d ms', (key, since, pause) => {
  expect(pauseMs(key, since, 900)).toBe(pause);
});
