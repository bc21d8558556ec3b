/*
 * Plays darts into fake game pages to check that two devices draw the same random numbers, that
 * the peer's input is kept from this device's seats, and that undo waits for the match. Each page
 * has its own seeded generator and takes the place of the game window, so the page made last is
 * the one that gets the dart.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { mulberry32 } from '../common/random';
import { gameTurn, gameWindow } from '../host/frame';
import { gameSend } from '../host/gate';
import { type OnlineMatch, onlineMatch } from '../host/online';
import { running } from '../host/session';
import { onlPlayDart, PageUndo, playForPeer } from './game-page';

vi.mock('../host/frame', () => ({ gameWindow: vi.fn(), gameTurn: vi.fn(), postToGame: vi.fn() }));
vi.mock('../host/gate');

const DART = { segment: 20, multiplier: 3 };

/** A game that draws `draws` random numbers for each dart. */
function page(draws: number, seed: number) {
  // Looks up random anew for each draw, since the function is swapped only while the dart is
  // played.
  const seen: number[] = [];
  const game = {
    Math: { random: mulberry32(seed) },
    onDart: () => {
      for (let draw = 0; draw < draws; draw++) seen.push(game.Math.random());
    },
    plixUndo: vi.fn(),
  };
  vi.mocked(gameWindow).mockReturnValue(game as unknown as Window);
  return { game, seen };
}

beforeEach(() => {
  vi.mocked(gameSend).mockClear();
  const roster = [
    { name: 'Ann', dev: 'host' as const },
    { name: 'Bob', dev: 'guest' as const },
  ];
  running.value = { key: 'x01', title: '501', roster, options: {} };
  onlineMatch.value = { role: 'host', live: true } as Partial<OnlineMatch> as OnlineMatch;
});

test('the other device draws what the thrower’s did, and both streams stand at the same place after it', () => {
  const ann = page(3, 1);
  const tape = onlPlayDart(DART);
  // Ann's dart took numbers 1 to 3, so this is her fourth.
  const next = ann.game.Math.random();
  // This device has drawn one more before, as for a show of its own.
  const bob = page(3, 1);
  // Bob's own stream would now give numbers 2 to 4; only the tape gives him Ann's 1 to 3.
  bob.game.Math.random();
  expect(onlPlayDart(DART, tape)).toEqual([]);
  expect(bob.seen).toEqual(ann.seen);
  // Without the extra draw, a dart from the tape still uses up three numbers of the page's own
  // stream, so the fourth matches Ann's.
  const cy = page(3, 1);
  onlPlayDart(DART, tape);
  expect(cy.game.Math.random()).toBe(next);
});

// Seat 0 is the host's, which is this device, and seat 1 the guest's. With no turn the seat is -1,
// which has no player in the roster, so the input passes.
test.each([
  ['their seat', 1, { seat: 1 }],
  ['nobody in particular', 1, null],
  ['a seat of this device', 0, { seat: 0 }],
])('with %s up, the peer’s dart counts %s times', (_, times, turn) => {
  vi.mocked(gameTurn).mockReturnValue(turn);
  playForPeer({ type: 'dart', dart: DART }, []);
  expect(gameSend).toHaveBeenCalledTimes(times);
});

test('the page’s own undo runs only once the match says so, also when the page has wrapped the hook', () => {
  const { game } = page(0, 1);
  const own = game.plixUndo;
  const asked = vi.fn();
  const undo = new PageUndo(asked);
  undo.take();
  const hook = game.plixUndo;
  game.plixUndo = vi.fn(() => hook());
  game.plixUndo();
  expect([asked.mock.calls.length, own.mock.calls.length]).toEqual([1, 0]);
  // The page's wrapper is now the hook that take() finds, so it becomes the undo to call. A step
  // runs the wrapper, which calls the first hook; as a step is under way, that one runs the page's
  // own undo and doesn't ask again.
  undo.take();
  expect(undo.step()).toBe(true);
  expect([asked.mock.calls.length, own.mock.calls.length]).toEqual([1, 1]);
});
