/*
 * Tests the rules without any display, by playing strings of darts and comparing the state that
 * comes out. A robot is squeezed into a short text and the last step's events into a list of
 * kinds, so that a table row can hold a whole case. The strings build on one another: several
 * constants end in the middle of a visit, and the darts added after them count on that.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { kinds, rules, the } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { DarodOdezLogic } from './logic';
import { golds, SLOT_OF, score } from './robot';
import type { OdezState } from './state';

const { game, play } = rules(DarodOdezLogic);

/** A visit by the first of two players, or several, with nothing thrown between them. */
const alone = (steps: string, opts?: GameOptions) => play(game(opts), steps.replaceAll(' / ', ' next '));

/**
 * Writes each slot as number and shine, or a dot when empty: T1 alone gives "1g . . . .". The
 * shine is an index into '-psg', so 1 is p, 2 is s and 3 is g.
 */
const robot = ({ players }: OdezState, seat = 0): string =>
  (players[seat]?.slots ?? []).map((part) => (part ? `${part.style}${'-psg'[part.shine]}` : '.')).join(' ');
it('gives every number to one slot', () => {
  // Sorted by value, since the default sort compares as text and would put 10 before 2.
  expect([...SLOT_OF.keys()].sort((a, b) => a - b)).toEqual(range(1, 20));
});

const HEAD_TO_CHEST = 'S5 S4 S15 / S19';
/**
 * The closing MISS ends the visit and leaves one bolt in the box. That is why one more MISS at a
 * price of two buys a spare, and why a BULL instead still shows one bolt.
 */
const WHOLE = `${HEAD_TO_CHEST} S11 MISS`;
/**
 * Stops one dart short of a full visit, so the next dart also brings the visit event.
 */
const GOLDEN = 'T5 T4 T15 / T19 T11';

// Each row gives the steps, the options, the first player's slots, the bolts left and the events
// of the last dart only.
it.each([
  ['T1', {}, '1g . . . .', 0, 'dart fit'],
  ['S1 S20', {}, '20p . . . .', 1, 'dart swap bolt'],
  ['S1 S20', { swap: 'off' }, '1p . . . .', 1, 'dart bolt'],
  ['D1 T20', {}, '20g . . . .', 0, 'dart swap shine'],
  ['D1 T20', { swap: 'off' }, '1g . . . .', 0, 'dart shine'],
  ['T1 D1', {}, '1g . . . .', 1, 'dart bolt'],
  ['MISS MISS', { bolts: 2 }, '5p . . . .', 0, 'dart bolt spare fit'],
  [`${WHOLE} / MISS`, { bolts: 2 }, '5s 4p 15p 19p 11p', 0, 'dart bolt spare shine'],
  ['25', {}, '5s . . . .', 0, 'dart spanner fit'],
  ['S1 25 25', {}, '1p 4s 15s . .', 0, 'dart spanner fit visit'],
  [`${WHOLE} / 25 25`, {}, '5s 4s 15p 19p 11p', 1, 'dart spanner shine'],
  ['BULL', {}, '5g . . . .', 0, 'dart spanner fit jetpack'],
  ['BULL BULL', {}, '5g 4g . . .', 0, 'dart spanner fit'],
  [`${WHOLE} / BULL`, {}, '5g 4p 15p 19p 11p', 1, 'dart spanner shine jetpack'],
  [`${GOLDEN} 25`, {}, '5g 4g 15g 19g 11g', 0, 'dart nothing visit'],
  [`${GOLDEN} BULL`, {}, '5g 4g 15g 19g 11g', 0, 'dart nothing jetpack visit'],
  // The box is full, with nothing left to buy.
  [`${GOLDEN} MISS / S5 MISS`, { bolts: 2 }, '5g 4g 15g 19g 11g', 2, 'dart'],
  [`${HEAD_TO_CHEST} MISS MISS`, { bolts: 2 }, '5p 4p 15p 19p 11p', 0, 'dart bolt spare fit alive visit'],
])('%s with %j builds %s', (steps, opts, slots, bolts, events) => {
  // "/" passes over the second player.
  const state = alone(steps, opts);
  expect([robot(state), state.players[0]?.bolts, kinds(state)]).toEqual([slots, bolts, events]);
});

it('counts the points in the order in which they come', () => {
  const last = alone('T5 T4 T15 / T19 T11');
  // Five gold parts make 15, coming alive adds 3 and the jetpack 2, each event carrying the sum so
  // far.
  expect([the(last, 'fit')?.score, the(last, 'alive')?.score]).toEqual([15, 18]);
  expect(the(play(last, 'BULL'), 'jetpack')?.score).toBe(20);
  expect(the(alone('MISS'), 'dart')?.slot).toBeNull();
  // A miss has slot null and the bull -1, so the two can be told apart.
  expect(the(play(last, '25'), 'dart')?.slot).toBe(-1);
});

it('takes a number that is on no board for a miss', () => {
  const state = DarodOdezLogic.reduce(game(), { type: 'dart', dart: { segment: 21, multiplier: 3 } });
  expect([the(state, 'dart')?.label, state.players[0]?.bolts]).toEqual(['MISS', 1]);
});

const BUILT = 'S5 S4 S15';
// The first three columns are followed by the dart in the spark event. In the first row the fifth
// part comes with dart 3 against dart 2 of the same round, so seat 1 has it alone. In the second
// both need two darts and share it.
it.each([
  // The second player's fifth part came a dart sooner.
  [`${BUILT} ${BUILT} MISS S19 S11 S19 S11 MISS`, {}, [1], 2],
  [`${BUILT} ${BUILT} S19 S11 MISS S19 S11 MISS`, {}, [0, 1], 2],
  [`${BUILT} ${BUILT} S19 S11 MISS S19 S11 MISS`, { spark: 'off' }, [], undefined],
] as [string, GameOptions, number[], number?][])('%s with %j gives First Spark to %j', (steps, opts, seats, dart) => {
  const state = play(game(opts), steps);
  expect([state.sparkSeats, state.sparkSettled, the(state, 'spark')?.dart]).toEqual([seats, true, dart]);
  // Five plain parts and 3 for being alive make 8; First Spark adds 2.
  expect(state.players.map(score)).toEqual([0, 1].map((seat) => 8 + (seats.includes(seat) ? 2 : 0)));
});

it('never gives First Spark in a later round', () => {
  // The three nexts end the first player's visit, pass the second player's in round 2 and pass the
  // first player's in round 3.
  const late = play(game(), `${BUILT} ${BUILT} S19 S11 next next next S19 S11 MISS`);
  expect([late.sparkSeats, late.players[1]?.done, late.players[1]?.first]).toEqual([[0], { round: 3, dart: 2 }, false]);
});

/** Rounds in which one after another throws what is given and the rest of the game is passed over. */
function finished(steps: string, seats = 2): OdezState {
  // First Spark is off here, so its points cannot upset a comparison. Four rounds for two players
  // make the eight visits that the test below expects as vid.
  let state = play(game({ rounds: 4, spark: 'off' }, seats), steps);
  while (!state.over) state = play(state, 'next');
  return state;
}

// Each row is level on what the rows before it decide by. In the second, both have four points, 2
// + 2 against 3 + 1, and the one gold part wins.
it.each([
  ['more points', 'next S5', [1], [1, 0]],
  ['more gold', 'D5 D4 next T5 S4', [1], [1, 0]],
  ['level in all', 'S5 next S4', [0, 1], [0, 1]],
  // Eight points each; the first robot alive was the second player's.
  ['alive first', 'S5 S4 S15 S5 S4 S15 S19 next S19 S11 next S11', [1], [1, 0]],
])('%s wins', (_, steps, winners, ranking) => {
  const state = finished(steps);
  expect(state).toMatchObject({ winners, ranking, winner: winners[0], shared: winners.length > 1, vid: 8 });
  expect(kinds(state)).toBe('skip roundEnd parade win');
  // The very same object comes back, so a dart after the end changes nothing.
  expect(play(state, 'S20')).toBe(state);
});

it('can be played to the most points there are', () => {
  const best = finished('T5 T4 T15 next T19 T11 BULL');
  expect([best.players[0] && score(best.players[0]), best.players[0] && golds(best.players[0])]).toEqual([20, 5]);
});

it('takes whatever options and players it is given', () => {
  // Numbers may come as text. Values that are not on offer fall back, 5 rounds to 6 and 9 bolts to
  // 3, and the number of players is held between 2 and 6.
  expect(game({ rounds: '8', bolts: '4', swap: false })).toMatchObject({ rounds: 8, boltsAt: 4, swapOn: false });
  expect(game({ rounds: 5, bolts: 9, spark: 'maybe' })).toMatchObject({ rounds: 6, boltsAt: 3, sparkOn: true });
  expect([game({}, 1).players[1]?.name, game({}, 8).players.length]).toEqual(['Player 2', 6]);
  expect(game({}, 2, 0)).toEqual(game({}, 2, 1));
});
