/*
 * Runs the call queue on a fake player and checks the clip name filter, the clip cache and the
 * folder of recordings. The fake sleeps instead of making sound, so fake timers decide when a clip
 * ends. The queue starts playing inside add, before the clock moves, so it is certain which clips
 * still wait at the next add.
 */
import { readdirSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CALLS } from '../../../tools/announcer/calls';
import { range } from '../../common/numbers';
import { sleep } from '../../common/time';
import { clipCache } from './clip-cache';
import { CallQueue, clipNames } from './queue';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Each clip lasts a second; "missing" fails and "endless" outlasts everything. */
function announcer() {
  const played: string[] = [];
  const preload = vi.fn();
  const queue = new CallQueue({
    preload,
    async play(name) {
      if (name === 'missing') throw new Error(name);
      played.push(name);
      await sleep(name === 'endless' ? 7500 : 1000);
    },
  });
  return { queue, played, preload };
}

// The first clip leaves the waiting list at once, so "a b c" has two waiting when "new" arrives
// and keeps them, while "a b c d" has three, above the limit of two, and loses them.
test.each([
  ['a b c', 'a b c new'],
  ['a b c d', 'a new'],
  ['missing a', 'a new'],
])('"%s" and then a new call sound as "%s"', async (first, heard) => {
  const { queue, played } = announcer();
  queue.add(first.split(' '));
  queue.add(['new']);
  await vi.runAllTimersAsync();
  expect(played).toEqual(heard.split(' '));
  expect(queue.busy).toBe(false);
});

test('the next clip is readied meanwhile and starts after 7 s at the latest, only once', async () => {
  const { queue, played, preload } = announcer();
  queue.add(['endless', 'a', 'b']);
  expect(preload).toHaveBeenCalledExactlyOnceWith('a');
  await vi.advanceTimersByTimeAsync(6999);
  expect(played).toEqual(['endless']);
  // The clock now stands at 7899 ms: "a" began at 7000 and lasts until 8000, so the late end of
  // "endless" at 7500 must not have started "b".
  await vi.advanceTimersByTimeAsync(900);
  expect(played).toEqual(['endless', 'a']);
});

test('only plain names can become addresses', () => {
  expect(clipNames(['Bust', '../x', 'a_b', '', 7, 'score-060'])).toEqual(['score-060']);
  expect(clipNames('bust')).toEqual(['bust']);
  expect(clipNames(undefined)).toEqual([]);
});

test('the 41st clip pushes out the first, however lately it played; a failed one is tried again', async () => {
  const fetched: string[] = [];
  const load = clipCache(async (name) => {
    fetched.push(name);
    if (name === 'missing') throw new Error(name);
  });
  // Loading 41 drops 1 although 1 was asked for just before, so 2 still comes from the cache and
  // the last 1 is fetched again.
  for (const name of [...range(1, 40), 'missing', 'missing', 1, 41, 2, 1]) await load(String(name)).catch(() => {});
  expect(fetched.slice(40)).toEqual(['missing', 'missing', '41', '1']);
});

test('the pack holds a file for each of the 366 calls, and nothing else', () => {
  const files = readdirSync('public/audio/announcer');
  expect(files).toHaveLength(366);
  expect(new Set(files)).toEqual(new Set(CALLS.map(({ name }) => `${name}.mp3`)));
});
