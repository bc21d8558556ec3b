/*
 * Tests when `Updater` downloads, queues and switches bundles, against a fake facility that writes
 * down the calls it gets. `app` also hands out a mutable `world` that the updater's port reads at
 * each call, so a test can change the app's state midway. Timers and the clock are faked, so
 * minutes pass at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MINUTE_MS } from '../common/calendar';
import type { Manifest } from '../native/live-update';
import { siteFile } from './site-file';
import { Updater } from './updater';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

const NEWER = { version: '2', url: 'bundle.zip', checksum: 'right' };

function app(manifest: Partial<Manifest> = NEWER, ask?: () => Promise<unknown>) {
  const world = { manifest, inGame: false, addingPlayers: false, handsElsewhere: false };
  const calls: string[] = [];
  const updater = new Updater({
    facility: {
      async download({ version, checksum }) {
        calls.push(`download ${version}`);
        if (checksum !== 'right') throw new Error('checksum');
        return { id: `b${version}`, version };
      },
      queueForNextStart: async ({ id }) => void calls.push(`queue ${id}`),
      switchTo: async ({ id }) => void calls.push(`switch ${id}`),
    },
    runningVersion: '1',
    manifest: ask ?? (async () => world.manifest),
    inGame: () => world.inGame,
    addingPlayers: () => world.addingPlayers,
    handsElsewhere: () => world.handsElsewhere,
    log() {},
  });
  return { updater, world, calls };
}

test.each([
  ['a newer bundle', NEWER, ['download 2', 'queue b2', 'switch b2']],
  ['the running version', { ...NEWER, version: '1' }, []],
  ['no checksum', { ...NEWER, checksum: undefined }, []],
  ['a wrong checksum', { ...NEWER, checksum: 'wrong' }, ['download 2', 'download 2']],
])('a manifest with %s, seen twice', async (_, manifest, expected) => {
  const { updater, calls } = app(manifest);
  // The second call returns at once because the first is still checking, and the third finds the
  // version already pending. After a wrong checksum nothing is pending, so the third call
  // downloads again: two downloads, not three.
  await Promise.all([updater.check(), updater.check()]);
  await updater.check();
  vi.advanceTimersByTime(3 * MINUTE_MS);
  updater.applyIfIdle();
  expect(calls).toEqual(expected);
});

test('the newest bundle is switched in only when nobody is using the app', async () => {
  const { updater, world, calls } = app();
  await updater.check();
  world.manifest = { ...NEWER, version: '3' };
  await updater.check();
  // Each call starts from a fresh state and a fresh touch. `calls` keeps growing, though, so the
  // case that does switch must come last.
  const switches = (state: Partial<typeof world>, quietMs: number) => {
    Object.assign(world, { inGame: false, addingPlayers: false, handsElsewhere: false }, state);
    updater.touched();
    vi.advanceTimersByTime(quietMs);
    updater.applyIfIdle();
    return calls.includes('switch b3');
  };
  expect(switches({ inGame: true }, 9 * MINUTE_MS)).toBe(false);
  expect(switches({ addingPlayers: true }, 9 * MINUTE_MS)).toBe(false);
  // Exactly 15 minutes is too short, as is exactly 2 minutes below: the quiet time must exceed the
  // limit, which one more millisecond does.
  expect(switches({ handsElsewhere: true }, 15 * MINUTE_MS)).toBe(false);
  expect(switches({}, 2 * MINUTE_MS)).toBe(false);
  expect(switches({}, 2 * MINUTE_MS + 1)).toBe(true);
});

// The command tries 61 times, 3 s apart, so it gives up after 183 s. A game that ends after 1
// minute is still waited for; one that ends after 4 is not.
test.each([
  [1, ['switch b2']],
  [4, []],
])('a venue’s command, with a game that runs %s min more', async (minutes, expected) => {
  const { updater, world, calls } = app();
  // `addingPlayers` stays true to the end, which shows that it doesn't hold up the command.
  Object.assign(world, { inGame: true, addingPlayers: true });
  void updater.updateNow();
  await vi.advanceTimersByTimeAsync(minutes * MINUTE_MS);
  expect(calls).toEqual(['download 2', 'queue b2']);
  world.inGame = false;
  await vi.runAllTimersAsync();
  expect(calls.slice(2)).toEqual(expected);
});

test('a request that is never answered holds up no later check', async () => {
  vi.stubGlobal('PLIX_SITE', 'https://site.test');
  // Like a real fetch, it rejects when its signal is aborted, and otherwise stays open.
  const never = (_: string, { signal }: RequestInit) =>
    new Promise((_, reject) => signal?.addEventListener('abort', () => reject(new Error('aborted'))));
  vi.stubGlobal('fetch', vi.fn().mockImplementationOnce(never).mockResolvedValue(Response.json(NEWER)));
  const { updater, calls } = app(NEWER, () => siteFile('/manifest.json'));
  void updater.check();
  // The request has to be aborted within this minute. Otherwise the first check would still be
  // running, and the next would return without a download.
  await vi.advanceTimersByTimeAsync(MINUTE_MS);
  await updater.check();
  expect(calls).toEqual(['download 2', 'queue b2']);
  vi.unstubAllGlobals();
});
