/*
 * Puts a BoardHealth through dropped links, deaf links and long silences, and reads the banner it
 * shows. `watch` builds a fake board and its surroundings, whose flags a test flips to make things
 * go wrong or right again. A timer ticks the health check every WATCH_MS, and `after` moves the
 * fake clock on before it reads the banner. Time adds up within a test, so each step starts from
 * the state the last one left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { BoardHealth, WATCH_MS } from './health';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

function watch() {
  const board = {
    connected: true,
    answering: true,
    lastMsgAt: Date.now(),
    reconnect: vi.fn(),
    startGame: vi.fn(),
    waitConnected: async () => board.connected,
  };
  const around = { idle: false, practice: false, moved: false, toast: vi.fn() };
  const health = new BoardHealth(board, {
    watching: () => !around.idle,
    mayPause: () => around.practice,
    // Finding the board also links it: the flag is set and returned in one go.
    search: async () => (board.connected = around.moved),
    log() {},
    toast: around.toast,
  });
  setInterval(() => {
    // Runs before the tick, so an answering board is always fresh when it is checked. With
    // `answering` off the link stays connected while its last message grows old.
    if (board.connected && board.answering) board.lastMsgAt = Date.now();
    health.tick();
  }, WATCH_MS);
  health.gameReset(true);
  /** The banner so many seconds later. */
  const after = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    return health.banner.value?.kind ?? null;
  };
  return { board, around, health, after };
}

test('a dropped link: quiet at first, then re-linked every 6 s, lost after 30 s, and back with a toast', () => {
  const { board, around, health, after } = watch();
  board.connected = false;
  // The checks fall 4, 6, 32 and 34 s after the drop, and one re-link every 6 s makes five by
  // then.
  expect([after(4), after(2), after(26), after(2)]).toEqual([null, 'reconnecting', 'reconnecting', 'lost']);
  expect(board.reconnect).toHaveBeenCalledTimes(5);
  // Three tapped darts would normally count as silence. Tapped during an outage they must not, or
  // the banner would stay once the board is back.
  for (let tapped = 0; tapped < 3; tapped++) health.handDart();
  board.connected = true;
  expect(after(2)).toBeNull();
  expect(around.toast).toHaveBeenCalledExactlyOnceWith('Board back ✓');
  board.connected = false;
  expect(after(2), 'the next outage starts anew').toBeNull();
});

test('a deaf link is reclaimed, and called contended after four tries without a dart', () => {
  const { board, after } = watch();
  board.answering = false;
  // Read 8, 10, 26 and 28 s after the last message.
  expect([after(8), after(2), after(16), after(2)]).toEqual([null, 'reclaiming', 'reclaiming', 'contended']);
  board.answering = true;
  expect(after(2)).toBeNull();
});

test('re-links of a board that was off are not held against another app', () => {
  const { board, after } = watch();
  board.connected = false;
  after(40);
  // The board is back but deaf. Were the re-links made while it was off counted as tries, the
  // banner 12 s later would say contended.
  Object.assign(board, { connected: true, answering: false, lastMsgAt: Date.now() });
  expect([after(2), after(10)]).toEqual([null, 'reclaiming']);
});

test('the app’s own stall is not held against the link', () => {
  const { board, health, after } = watch();
  after(2);
  // Moves the clock without running the timers, as if the app had been frozen. The last message is
  // suddenly 12 s old, an age at which a deaf link is reclaimed in the test above.
  vi.setSystemTime(Date.now() + 12_000);
  health.tick();
  expect(after(2)).toBeNull();
  expect(board.reconnect).not.toHaveBeenCalled();
});

test('two minutes without a dart are silence, except in Practice and before a game has started', () => {
  const { around, health, after } = watch();
  expect([after(120), after(2)]).toEqual([null, 'silent']);
  health.boardDart();
  expect(after(100)).toBeNull();
  around.practice = true;
  expect(after(200)).toBeNull();
  around.practice = false;
  // The last dart is 400 s old by now, but the 200 s spent in Practice have started the count
  // afresh.
  expect(after(100), 'a long pause on the results is not held against the next leg').toBeNull();
  health.gameReset(false);
  expect(after(200)).toBeNull();
});

test('three tapped darts are silence too, and dismissing it lasts five minutes', () => {
  const { health, after } = watch();
  health.handDart();
  health.boardDart();
  health.handDart();
  health.handDart();
  // Three darts have been tapped, but the board's own dart came after the first, so the count
  // stands at two.
  expect(after(2)).toBeNull();
  health.handDart();
  expect(after(2)).toBe('silent');
  health.dismiss('silent');
  // 298 and 2 s make the five minutes, after which the banner returns by itself.
  expect([after(298), after(2)]).toEqual([null, 'silent']);
});

test('while idle nothing is shown or re-linked, but an outage keeps its age into the next game', () => {
  const { board, around, health, after } = watch();
  board.connected = false;
  after(2);
  around.idle = true;
  expect(after(60)).toBeNull();
  expect(board.reconnect).not.toHaveBeenCalled();
  around.idle = false;
  health.gameReset(false);
  // The outage is 64 s old, past the 30 s for lost, so the quiet and reconnecting stages are
  // skipped.
  expect(after(2)).toBe('lost');
});

test('an outage that ended between games does not make the next one look old', () => {
  const { board, around, after } = watch();
  board.connected = false;
  after(2);
  around.idle = true;
  // The recovery falls in the idle time and has to be noticed there, or the next drop would pass
  // for an outage of 64 s.
  board.connected = true;
  after(60);
  around.idle = false;
  board.connected = false;
  expect(after(2)).toBeNull();
});

test.each([true, false])('Reconnect looks for a board that is not where it was; found: %s', async (moved) => {
  const { board, around, health } = watch();
  Object.assign(around, { moved });
  board.connected = false;
  // No fake time passes here, and `waitConnected` reports the flag as it stands, so the search
  // alone can bring the board back.
  await health.reconnect();
  expect(around.toast.mock.calls).toEqual(moved ? [['Board back ✓']] : []);
});
