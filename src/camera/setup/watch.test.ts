/*
 * Feeds watched with readings at made-up times, to check when a missing board becomes a lost one
 * and what ends that.
 */
import { expect, test } from 'vitest';
import { setup } from '../guide';
import { UNWATCHED, type Watch, watched } from './watch';

const READY = setup({ ready: true, n: 6 });
const SEEN = { ...setup({ n: 3 }), found: true };
const GONE = setup({ n: 2 });

/** One reading every 200 ms. */
const after = (watch: Watch, reading: typeof READY, forMs: number, fromMs: number): Watch => {
  for (let ms = 0; ms <= forMs; ms += 200) watch = watched(watch, reading, fromMs + ms);
  return watch;
};

test('a board that was never found isn’t lost', () => {
  expect(after(UNWATCHED, GONE, 5000, 0).lost).toBe(false);
});

test('a board is lost after 2 s, and only a camera that is ready again has it back', () => {
  const ready = watched(UNWATCHED, READY, 0);
  // Missing from 200 to 2200 makes exactly 2000 ms, and the limit has to be exceeded.
  const missing = after(ready, GONE, 2000, 200);
  expect(missing.lost).toBe(false);
  // The sighting at 2300 clears missingMs, so the count starts afresh at 2400.
  expect(after(watched(missing, SEEN, 2300), GONE, 2000, 2400).lost).toBe(false);
  const lost = after(missing, GONE, 200, 2400);
  expect(lost.lost).toBe(true);
  expect(after(lost, SEEN, 5000, 3000).lost).toBe(true);
  expect(watched(lost, READY, 9000).lost).toBe(false);
});
