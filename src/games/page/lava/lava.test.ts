/*
 * Plays matches as strings of darts through the frame's test bench and compares lava, lives, heard
 * events and banners with what the rules demand. The computer's aim and the clamping of settings
 * are checked on the bare functions. Time is fake, so delayed banners appear when a test moves the
 * clock on. Players are seats 0 and 1, and the third dart of a visit passes the turn.
 */
import { signal } from '@preact/signals';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BOARD_ORDER } from '../../../common/board';
import type { LaunchOptions } from '../../../contract/launch';
import { bench } from '../frame/test-bench';
import { createGame } from './game';
import { aim, countText, houseOf } from './logic';
import { PAGE } from './page';
import { announceSuddenDeath } from './show';
import { type House, type LavaMap, PERMANENT, type State } from './state';

const USUAL = { lives: 3, singleRounds: 2 };

/**
 * The darts are thrown before it returns, so a test starts from the position they lead to.
 */
function match(darts = '', house: Partial<House> = {}, options: LaunchOptions = {}, seed = 0) {
  const properties = { wsUrl: '', showTestBoard: true, sound: true, heatHaze: true, ...USUAL, ...house };
  const run = bench(PAGE, createGame(signal(properties)).game, {
    options: { autostart: true, ...options },
    seed,
  });
  announceSuddenDeath(run.frame);
  vi.advanceTimersByTime(60);
  if (darts) run.throwDarts(darts);
  return run;
}

/** "20:0x2 5:1x∞": number, owner and count. */
const written = (lava: LavaMap) =>
  Object.entries(lava)
    .map(([number, { owner, left }]) => `${number}:${owner}x${countText(left)}`)
    .join(' ');

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// Integer keys come out in rising order, whatever the order of the throws, hence 1, 5, 20 for S20
// D5 T1. Cooling is counted at the turn change: S20 starts at 2, drops to 1 when the turn returns
// to seat 0 after six darts, and is gone after twelve.
it.each([
  ['a claim by each bed', 'S20 D5 T1', '1:0x∞ 5:0x3 20:0x2', [3, 3]],
  ['cooling after the visits of who must avoid it', 'S20 M M M M M', '20:0x1', [3, 3]],
  ['no cooling after its owner’s', 'S20 M M M M M M M M', '20:0x1', [3, 3]],
  ['cold after the second of them', 'S20 M M M M M M M M M M M', '', [3, 3]],
  ['its own lava keeps the longer time', 'D20 S20', '20:0x3', [3, 3]],
  ['its own lava by a treble', 'S20 T20', '20:0x∞', [3, 3]],
  ['burns that leave the lava', 'S20 M M D20 T20', '20:0x2', [3, 1]],
  ['an eruption', 'T20 D5 25', '', [3, 3]],
  ['sudden death for lava of both', 'S20 M M S20 S20 S5 S5 S5', '5:1x∞ 20:0x∞', [1, 1]],
  ['claims after an eruption in sudden death', 'S20 M M S20 S20 S5 S5 S5 BULL S7 M M', '7:1x∞', [1, 1]],
])('%s', (_, darts, lava, lives) => {
  const { state } = match(darts);
  expect([written(state().lava), state().lives]).toEqual([lava, lives]);
});

// Seat 1 burns three times on the 20 that seat 0 lit, from 3 lives to 0. The last burn is also the
// third dart, yet no visit end follows; a later bull changes nothing, and the rematch is begun by
// seat 1.
it('ends at the last life, within the visit and without its end', () => {
  const { frame, state, heard, throwDarts } = match('S20 M M S20 S20 S20');
  expect(state()).toMatchObject({ phase: 'over', winner: 0, darts: [{}, {}, { label: 'S20', note: '−1 LIFE' }] });
  expect(heard('plix:record')).toMatchObject([
    {
      record: {
        players: [
          { name: 'Ann', placed: 1, score: 3 },
          { name: 'Bob', placed: 2, score: 0 },
        ],
      },
    },
  ]);
  throwDarts('BULL');
  expect(state().phase).toBe('over');
  frame.start();
  expect(state()).toMatchObject({ phase: 'play', turn: 1, first: 1, lives: [3, 3], lava: {} });
});

// Zero lives are raised to one by houseOf, and the burn that takes seat 1's last life ends the
// match before sudden death is looked at.
it('with one life each, the first burn ends it', () => {
  const { state } = match('S20 M M S20', { lives: 0 });
  expect(state()).toMatchObject({ phase: 'over', lives: [1, 0], suddenDeath: false });
});

it('counts a round when the turn is back with who threw first', () => {
  const { frame, state, throwDarts } = match('M M M', {}, { first: '1' });
  expect(state()).toMatchObject({ turn: 0, round: 1, darts: [] });
  // The state has already passed to seat 0 while the screen still shows seat 1 with its three
  // darts.
  expect(frame.screen.value).toMatchObject({ turn: 1, darts: [{}, {}, {}] });
  throwDarts('M M M');
  expect(state()).toMatchObject({ turn: 1, round: 2 });
});

it('takes END VISIT back without telling of a dart, then the dart', () => {
  const { frame, state, heard } = match('S20');
  const before = state();
  frame.endVisit();
  expect([state().turn, heard('plix:visit-end').length]).toEqual([1, 1]);
  frame.undo();
  expect([state(), heard('plix:undo')]).toEqual([before, []]);
  frame.undo();
  expect([written(state().lava), heard('plix:undo').length]).toEqual(['', 1]);
});

it.each([
  ['is told after the burn', 'M', 'SUDDEN DEATH | All lava is permanent now'],
  ['is not told once the game is over', 'S5', 'LAVA! | Ann loses a life · 1 left'],
])('sudden death %s', (_, dart, banner) => {
  // Both seats have burned twice here, so each has one life left, and seat 0 still has one dart of
  // its visit to throw.
  const { banners, throwDarts } = match('S20 M M S20 S20 S5 S5 S5');
  throwDarts(dart);
  vi.advanceTimersByTime(1500);
  expect(banners.at(-1)).toBe(banner);
});

it('an undone burn starts no sudden death', () => {
  const { frame, state, banners } = match('S20 M M S20 S20 S5 S5 S5');
  frame.undo();
  vi.advanceTimersByTime(1500);
  expect([state().suddenDeath, banners.at(-1)]).toEqual([false, 'LAVA! | Ann loses a life · 1 left']);
});

it('online, a bull starts the rematch and nothing else does', () => {
  const { state, throwDarts } = match('S20 M M S20 S20 S20 M', {}, {}, 7);
  expect(state().phase).toBe('over');
  throwDarts('25');
  expect(state()).toMatchObject({ phase: 'play', turn: 1 });
});

// A hostile 20 costs its neighbours 5 and 1 two points, so 18 is the first with 0. With 20 its own
// and 1 hostile, 20 scores -3 and 18 scores -2, which leaves 4.
it.each([
  [{}, 20, 3],
  [{ 20: 1 }, 18, 3],
  [{ 20: 0 }, 1, 3],
  [{ 20: 0, 1: 1 }, 4, 3],
  [Object.fromEntries(BOARD_ORDER.map((number) => [number, 1])), 25, 2],
])('with lava %j the first player’s computer aims at %i', (owners, segment, multiplier) => {
  const lava = Object.fromEntries(Object.entries(owners).map(([number, owner]) => [number, { owner, left: 2 }]));
  expect(aim({ turn: 0, lava } as unknown as State)).toEqual({ seat: 0, aim: { segment, multiplier } });
});

it.each([
  [20, 20],
  [21, 17],
])('in round %i the computer aims at %i, with three of its own side by side for ever', (round, segment) => {
  // Up to round 20 the own 20 costs one point and beats 17, which has hostile lava on both sides
  // (-4). From round 21 lava that is its own for ever is left out, and 17 remains.
  const own = [5, 20, 1].map((number) => [number, { owner: 0, left: PERMANENT }]);
  const others = BOARD_ORDER.filter((number) => ![5, 20, 1, 17].includes(number));
  const lava = Object.fromEntries([...others.map((number) => [number, { owner: 1, left: 2 }]), ...own]);
  expect(aim({ turn: 0, round, lava } as unknown as State).aim).toMatchObject({ segment });
});

it.each([
  [20, 20],
  [21, 1],
])('in round %i the computer aims at %i, when only the 18 burns it', (round, segment) => {
  // Late on, 1 and 4 both gain 2 points for lying beside the 18, and 1 comes first in board order.
  const lava = { 18: { owner: 1, left: 2 } };
  expect(aim({ turn: 0, round, lava } as unknown as State).aim).toMatchObject({ segment });
});

it.each([
  [
    { lives: 12, singleRounds: 0 },
    { lives: 9, singleRounds: 1 },
  ],
  [
    { lives: 0, singleRounds: 98 },
    { lives: 1, singleRounds: 98 },
  ],
])('plays %j as %j', (given, house) => expect(houseOf(given)).toEqual(house));
