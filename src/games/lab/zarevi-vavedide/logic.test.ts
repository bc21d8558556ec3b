/*
 * Checks the rules as pure steps from state to state, without a screen or a clock. The helpers
 * play a string of darts and stops in order, and the tests read the resulting state and the events
 * of the last step. With the tail held on 20, the creaky numbers and gems of each line can be
 * worked out by hand; the tests on random tails and on options call reduce or the bare starting
 * state instead.
 */
import { expect, it } from 'vitest';
import { kinds, rules, the } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { ranking, ZareviVavedideLogic } from './logic';
import type { CaveState } from './state';
import { zone, zoneNow } from './zone';

/** The tail always lies on 20. */
const { game, play } = rules(ZareviVavedideLogic, (state) => ({ ...state, creaky: 20 }));

// The numbers run clockwise along the board with the tail in the middle. The bull has no
// neighbours and a size of 0 covers nothing, so both give an empty list.
it.each([
  [20, 1, [20]],
  [20, 3, [5, 20, 1]],
  [20, 5, [12, 5, 20, 1, 18]],
  [5, 7, [14, 9, 12, 5, 20, 1, 18]],
  [25, 3, []],
  [20, 0, []],
])('round %i, %i numbers creak: %j', (creaky, size, numbers) => {
  expect(zone(creaky, size)).toEqual(numbers);
});

// Gems are the dart's place in the visit times its multiplier: S3 S3 T7 is 1 + 2 + 9 = 12. After
// S1 in growth 113 the second zone is still [20], so T1 is safe and adds 6. In 25 S1 S18 the
// lullaby gives 2 and shrinks the zone, so 1 and 18 are safe for 2 and 3 more. The little tiptoer,
// woken with 5 in the sack, keeps 3.
it.each([
  // darts, options, sack, bank, the last dart's kind and gems, the events
  ['S3', {}, 1, 0, 'grab', 1, 'dart'],
  ['S3 D3', {}, 5, 0, 'grab', 4, 'dart'],
  ['S1 S5', {}, 0, 0, 'wake', 0, 'dart visit'],
  ['T1', { growth: '357' }, 0, 0, 'wake', 0, 'dart visit'],
  ['S1 T1', { growth: '113' }, 7, 0, 'grab', 6, 'dart'],
  ['S3 S3 S12', {}, 0, 0, 'wake', 0, 'dart visit'],
  ['S3 S3 T7', {}, 0, 12, 'grab', 9, 'dart bank visit'],
  ['MISS MISS MISS', {}, 0, 0, 'miss', 0, 'dart bank visit'],
  ['25 S1 S18', {}, 0, 7, 'grab', 3, 'dart bank visit'],
  ['MISS MISS 25', {}, 0, 6, 'lullaby', 6, 'dart bank visit'],
  ['S3 BULL', { egg: 15 }, 1, 15, 'egg', 15, 'dart'],
  ['S3 D3 S20', { little: 'all' }, 0, 3, 'wake', 0, 'dart visit'],
] as [string, GameOptions, number, number, string, number, string][])(
  '%s with %j',
  (steps, opts, sack, bank, kind, gems, events) => {
    const state = play(game(opts), steps);
    expect([state.sack, state.players[0]?.bank, kinds(state)]).toEqual([sack, bank, events]);
    expect(the(state, 'dart')).toMatchObject({ kind, gems });
  },
);

// next is the zone for the coming dart and after the one beyond it. After the second dart nothing
// lies beyond, so after is null; a lullaby leaves both at [20]; a wake ends the visit and clears
// both.
it('tells what creaks next', () => {
  const first = play(game(), 'S3');
  expect(the(first, 'dart')).toMatchObject({ k: 1, zone: [20], next: [5, 20, 1], after: [12, 5, 20, 1, 18] });
  expect(the(play(first, 'S3'), 'dart')).toMatchObject({ next: [12, 5, 20, 1, 18], after: null });
  expect(the(play(game(), '25'), 'dart')).toMatchObject({ next: [20], after: [20] });
  expect(the(play(game(), 'S20'), 'dart')).toMatchObject({ next: null, after: null, badge: true });
  expect(the(play(game({ little: 1 }), 'S3 D3 S20'), 'dart')).toMatchObject({ keep: 3, lost: 2 });
});

// stop and next do the same. The bank event comes even with no gems, and the go counts as a
// tiptoe.
it('banks an empty sack too', () => {
  for (const step of ['stop', 'next']) {
    const state = play(game(), step);
    expect(state.events.slice(0, 2)).toEqual([
      { t: 'stop', seat: 0, darts: 0 },
      { t: 'bank', seat: 0, gems: 0, auto: false, darts: 0, bank: 0 },
    ]);
    expect([state.cur, state.players[0]?.tiptoes]).toEqual([1, 1]);
  }
});

it('swaps the third brave badge at once', () => {
  // Seat 1 stops each time, so all three wakes are seat 0's, one in each round.
  const third = play(game(), 'S20 stop S20 stop S20');
  expect(kinds(third)).toBe('dart badges visit');
  // The dart's event still tells of 3 badges and no bank; the swap for 3 gems follows in an event
  // of its own.
  expect(the(third, 'dart')).toMatchObject({ badges: 3, bank: 0 });
  expect(third.players[0]).toMatchObject({ badges: 0, bank: 3, swaps: 1, wakes: 3 });
  expect(play(game({ badges: 'off' }), 'S20 stop S20 stop S20').players[0]).toMatchObject({ badges: 0, bank: 0 });
});

/** Rounds in which everybody tiptoes away at once, after these steps. */
function finished(steps: string, seats = 2): CaveState {
  let state = play(game({ rounds: 4, badges: 'off' }, seats), steps);
  // Ends as soon as play is over, which may be in a tiptoe-off and not at a winner.
  while (state.phase === 'play') state = play(state, 'stop');
  return state;
}

// In the second line both bank one gem, but seat 1's S20 woke him, so seat 0 wins without a
// tiptoe-off.
it.each([
  ['more gems', 'stop S3 stop', [1], [1, 0]],
  ['fewer wakes', 'S3 stop S20 stop S3 stop', [0], [0, 1]],
])('%s wins', (_, steps, winners, ranking) => {
  const state = finished(steps);
  expect(state).toMatchObject({ over: true, winners, ranking, shared: false });
  expect(kinds(state)).toBe('stop bank end win');
});

it('settles level players by one dart each, three times at most', () => {
  const off = finished('stop', 3);
  expect(kinds(off)).toBe('stop bank end off offVisit');
  expect(zoneNow(off)).toHaveLength(5);
  // A refused action gives back the very same object, not an equal copy.
  expect(ZareviVavedideLogic.reduce(off, { type: 'stop' })).toBe(off);

  // The bullseye is worth a treble; a creaky number nothing.
  const second = play(off, 'T3 T18 BULL');
  expect(the(second, 'off')).toMatchObject({ ids: [0, 2], n: 2, again: true, value: 3 });
  expect(play(second, 'S3 25')).toMatchObject({ winners: [2], ranking: [2, 0, 1], shared: false });
  // Seats 0 and 2 are level at 0 in the second round and at 1 in the third, so they share the win.
  expect(play(second, 'MISS S20 S3 S3')).toMatchObject({ winners: [0, 2], ranking: [0, 2, 1], shared: true });
});

it('ranks by gems, then by wakes, then by the tiptoe-off', () => {
  // Seats 0, 1 and 3 bank one gem each and seat 2 none. The given order puts 1 before 0; seat 3,
  // level but not in it, comes after them.
  const state = finished('S3 stop S3 stop S20 S3 stop', 4);
  expect(ranking({ ...state, off: { ids: [], vals: [], rounds: 1, order: [1, 0] } }).order).toEqual([1, 0, 3, 2]);
});

it('never lands the tail twice running on one number', () => {
  let state = game({}, 6, 99);
  // A dart action without a dart scores nothing, so everyone stays level through all the
  // tiptoe-off rounds.
  while (!state.over) state = ZareviVavedideLogic.reduce(state, { type: state.phase === 'off' ? 'dart' : 'stop' });
  // Six players get five rounds, a tail for each of the 30 visits, and one more for each of three
  // tiptoe-off rounds.
  expect(state.creakyLog).toHaveLength(5 * 6 + 3);
  for (const [at, number] of state.creakyLog.entries()) expect(number).not.toBe(state.creakyLog[at + 1]);
  expect(new Set(state.creakyLog).size).toBeGreaterThan(12);
});

it('takes whatever options and darts it is given', () => {
  expect(game({ rounds: '8', growth: 357, egg: '5', badges: false })).toMatchObject({
    rounds: 8,
    growth: 357,
    egg: 5,
    badgesOn: false,
  });
  // Values that are not on offer fall back to the defaults, even a name such as 'constructor' that
  // any object would answer to.
  expect(game({ rounds: 1e9, growth: 'constructor', egg: 99 })).toMatchObject({ rounds: 6, growth: 135, egg: 10 });
  // Five players get a shorter game by default than four, and a lone player is given a second
  // seat.
  expect([game({}, 5).rounds, game({}, 4).rounds, game({}, 1).players.length]).toEqual([5, 6, 2]);
  expect(game({ little: 2 }, 3).players.map(({ little }) => little)).toEqual([true, true, false]);
  // A seed of 0 is taken as 1.
  expect(game({}, 2, 0)).toEqual(game({}, 2, 1));
  const odd = ZareviVavedideLogic.reduce(game(), { type: 'dart', dart: { segment: 21, multiplier: 3 } });
  expect(the(odd, 'dart')).toMatchObject({ label: 'MISS', kind: 'miss' });
});
