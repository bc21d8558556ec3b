/*
 * Plays whole matches through the frame's test bench, with fake timers in place of real waiting.
 * The tests throw darts by column, move the clock to just before and just after a pause ends, and
 * compare the rule state with the picture, banners and events. Two of them pass a seed, which
 * makes a match online: there the rules step on at once and the picture lags behind.
 */
import { signal } from '@preact/signals';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BOARD_ORDER } from '../../../common/board';
import { mulberry32, shuffled } from '../../../common/random';
import type { LaunchOptions } from '../../../contract/launch';
import { bench } from '../frame/test-bench';
import { createGame } from './game';
import { PAGE } from './page';

/**
 * Starts a match by itself unless the options say otherwise. `at` looks the column's number up at
 * the moment of the throw, so it still hits the right column after a shuffle. `win` stacks two
 * trebles, four counters, in column 0; it needs that column empty and two darts left in the visit.
 */
function match(options: LaunchOptions, seed = 0) {
  const properties = { wsUrl: '', showTestBoard: true, sound: true, columnNumbers: 'shuffle', oneDropPerTurn: false };
  const { game } = createGame(signal(properties));
  const run = bench(PAGE, game, { options: { autostart: true, ...options }, seed });
  vi.advanceTimersByTime(60);
  const at = (bed: string, column: number) => run.throwDarts(`${bed}${run.state().nums[column]}`);
  const win = () => {
    at('T', 0);
    at('T', 0);
  };
  return { ...run, at, win };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each([
  [1, [0, 1]],
  [2, [1, 2]],
  ['3', [2, 3]],
])('first to %s, with each game won by its starter, ends %j', (bestOf, scores) => {
  // Starters alternate, so with Bob first and two wins needed the games go Bob, Ann, Bob, which
  // gives 1 to 2.
  const { frame, state, heard, win } = match({ bestOf, firstPick: '1' });
  while (state().phase === 'play') {
    win();
    // One millisecond short of the pause after a win: nobody is on turn and no record has gone out
    // yet.
    vi.advanceTimersByTime(3799);
    expect([frame.turn(), heard('plix:record')]).toEqual([null, []]);
    vi.advanceTimersByTime(1);
  }
  const players = [
    { name: 'Ann', placed: 2, score: scores[0] },
    { name: 'Bob', placed: 1, score: scores[1] },
  ];
  expect(heard('plix:record')).toMatchObject([{ record: { game_key: 'connect', players } }]);
  // A rematch goes to the other starter, here Ann, whatever `firstPick` says.
  frame.start();
  expect(state()).toMatchObject({ turn: 0, wins: [0, 0], game: 1, winner: null });
});

// Seats in these events count from 1: eight misses are three for the first player, three for the
// second and two for the first again.
it('loses no dart to quick fingers', () => {
  const { heard, throwDarts } = match({ firstPick: '0' });
  throwDarts('M M M M M M M M');
  expect(heard('plix:dart').map((dart) => 'seat' in dart && dart.seat)).toEqual([1, 1, 1, 2, 2, 2, 1, 1]);
});

it('holds darts back for the coin flip, and shows each visit for a second more, while the next player is named', () => {
  const { frame, state, banners, throwDarts } = match({});
  const first = state().turn;
  // An undo during the flip changes nothing; the turn stays closed and the banner stays up.
  frame.undo();
  expect([frame.turn(), banners]).toEqual([null, ['COIN FLIP… | Who throws first?']]);
  vi.advanceTimersByTime(1100);
  expect(banners.at(-1)).toBe(`${first ? 'BOB' : 'ANN'} WINS THE FLIP | Throws first`);
  throwDarts('M M M');
  vi.advanceTimersByTime(999);
  // The turn hint already names the next player while the screen still shows the old visit, up to
  // the full 1000 ms.
  expect([frame.turn(), frame.screen.value.turn]).toMatchObject([{ seat: 1 - first, showing: true }, first]);
  vi.advanceTimersByTime(1);
  expect([frame.turn()?.showing, frame.screen.value.turn]).toEqual([undefined, 1 - first]);
});

it('undoes the winning dart from the next game, back to the old numbers and score', () => {
  // The undo has to cross a game boundary: the second treble wins, the timers open game 2 with new
  // numbers, and one undo must land after the first treble.
  const { frame, state, at } = match({ firstPick: 0 });
  at('T', 0);
  const before = state();
  at('T', 0);
  vi.runAllTimers();
  expect(state()).toMatchObject({ game: 2, wins: [1, 0], turn: 1 });
  frame.undo();
  expect(state()).toEqual(before);
});

it('falls back on its defaults for options that name no length and no seat', () => {
  const { state, banners } = match({ bestOf: 'many', firstPick: 2 });
  expect([state().bestOf, banners]).toEqual([2, ['COIN FLIP… | Who throws first?']]);
});

it('online, draws from the shared seed in order: page, flip, match, bull, pop, next game', () => {
  // The seed is mixed with the same salt as the page's stream, so this copy gives the same draws.
  // Each draw below must come in the order the game makes it, even inside an object literal, where
  // `turn` is drawn before `nums`.
  const random = mulberry32(77 ^ 0x2545f491);
  const numbers = () => shuffled(BOARD_ORDER, random).slice(0, 7);
  const { state, at, win, throwDarts } = match({}, 77);
  // Throws away the numbers drawn for the board behind the setup screen.
  numbers();
  expect(state()).toMatchObject({ turn: random() < 0.5 ? 0 : 1, nums: numbers() });
  throwDarts('25');
  expect(state().nums).toEqual(numbers());
  // Neither of these two draws a random number: the single never pops, and the double finds no
  // rival counter to pop. The next double, by the other player, has columns 5 and 6 to choose
  // from, so a draw under 0.5 empties column 5.
  at('S', 5);
  at('D', 6);
  at('D', 1);
  expect(state().grid.map(({ length }) => length)).toEqual([0, 1, 0, 0, 0, ...(random() < 0.5 ? [0, 1] : [1, 0])]);
  win();
  expect(state()).toMatchObject({ game: 2, nums: numbers() });
});

it('online, no rule waits: only the picture and the banner do, until the next dart', () => {
  const { frame, state, heard, banners, win, throwDarts } = match({ firstPick: 0 }, 77);
  win();
  expect([frame.turn()?.seat, frame.screen.value.winLine?.length]).toEqual([1, 4]);
  vi.advanceTimersByTime(2599);
  expect(banners.at(-1)).toBe(`${PAGE.title.toUpperCase()}! | Ann takes game 1`);
  vi.advanceTimersByTime(1);
  expect([banners.at(-1), frame.screen.value]).toEqual(['GAME 2 | Bob throws first', state()]);
  win();
  // A dart thrown during the lag brings the picture up to date with the rules at once.
  throwDarts('M');
  expect(frame.screen.value).toBe(state());
  win();
  expect(heard('plix:record')).toHaveLength(1);
  expect(frame.turn()).toEqual({ seat: 0, aim: { segment: 25, multiplier: 2 }, showing: true });
  // With the match over, a dart starts the rematch, and the start passes to seat 1.
  throwDarts('25');
  expect(state()).toMatchObject({ phase: 'play', turn: 1 });
});
