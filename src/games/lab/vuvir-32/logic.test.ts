/*
 * Plays the harbour game through its reducer and checks the berths, the events and the end of a
 * game. The reducer empties the event list at each step, so the events seen after a string of
 * steps belong to the last one alone. `from` swaps in a known score, which frees the cases from
 * the shuffled deck. The cases on a sudden death start from a game that ended level.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { classify, lightsFor, litBerths, route } from './berths';
import { cpuAim, leaveRate, roundsFor, standings, Vuvir32Logic } from './logic';
import type { HarbourState } from './state';
import { record, worstTides } from './stats';

const { game: sail, play } = rules(Vuvir32Logic);
const game = (opts: GameOptions = {}, seats = 1, seed = 1) => sail(opts, seats, seed);

/** As if this score were left. */
const from = (state: HarbourState, rem: number): HarbourState => ({ ...state, tide: rem, rem });

const codes = (rem: number) => lightsFor(rem, 'both').map(({ code }) => code);
const shots = (rem: number, darts: number) => route(rem, darts, 'both')?.map(LabCommon.label);

// From 52, S20 and D10 leave 32, while S12, D6 and T4 leave 40. 82 is lit by T14, which leaves 40,
// and by the bull, which leaves 32. 81 would need a dart of 41 or 49, and there is none.
it('lights every single dart that leaves Gold', () => {
  expect(codes(52)).toEqual(['S20', 'S12', 'D10', 'D6', 'T4']);
  expect([codes(100), litBerths(52, 'both'), litBerths(52, '40')]).toEqual([['T20'], [32, 40], [40]]);
  expect([codes(81), codes(101), codes(82)]).toEqual([[], [], ['T14', 'BULL']]);
});

it('finds the shortest way to Gold, never through it or below 2', () => {
  expect([shots(52, 3), shots(120, 2), shots(101, 2), shots(81, 2)]).toEqual([
    ['S20'],
    ['S20', 'T20'],
    ['S19', 'T14'],
    ['S20', 'T7'],
  ]);
  // One dart cannot take 101 down to 40 or 32. From 32 or 20 a scoring dart leads away from Gold,
  // so there is no route, even though 32 is a Gold berth itself.
  expect([shots(101, 1), shots(32, 3), shots(20, 3)]).toEqual([undefined, undefined, undefined]);
});

it.each([
  [32, 'gold', 'silver'],
  [40, 'gold', 'gold'],
  [24, 'silver', 'silver'],
  [38, 'bronze', 'bronze'],
  [2, 'bronze', 'bronze'],
  [50, 'bronze', 'bronze'],
  [42, 'open', 'open'],
  [3, 'open', 'open'],
  [99, 'open', 'open'],
  [1, 'aground', 'aground'],
  [-7, 'aground', 'aground'],
] as const)('a berth of %i is %s, and %s for those who want 40 alone', (rem, both, only40) => {
  expect([classify(rem, 'both'), classify(rem, '40')]).toEqual([both, only40]);
});

describe('a visit', () => {
  const harbour = { diff: 'harbour' };
  // With one seat, the end of a visit ends the round too, hence `round visit lights` after
  // `berth`. A favourite of 32 makes 40 mere silver: S20 from 60 lets the visit go on, and two
  // misses end it there for 3 points. The row with null has no berth event to look at.
  it.each([
    [harbour, 52, 'S20', 'dart berth round visit lights', { result: 'gold', berth: 32, pts: 5, darts: 1, why: 'gold' }],
    [{ ...harbour, fav: 32 }, 60, 'S20', 'dart lights', null],
    [{ ...harbour, fav: 32 }, 60, 'S20 MISS MISS', 'dart berth round visit lights', { result: 'silver', pts: 3 }],
    [harbour, 60, 'T20', 'dart berth round visit lights', { result: 'aground', berth: 0, pts: 0, why: 'aground' }],
    [harbour, 53, 'T20', 'dart berth round visit lights', { result: 'aground', berth: -7 }],
    [harbour, 61, 'T20', 'dart berth round visit lights', { result: 'aground', berth: 1 }],
    [harbour, 62, 'S12 anchor', 'anchor berth round visit lights', { result: 'bronze', berth: 50, why: 'anchor' }],
    [harbour, 62, 'next', 'anchor berth round visit lights', { result: 'open', berth: 62, darts: 0 }],
    [{ diff: 'opensea' }, 120, 'S20 S1', 'dart berth round visit lights', { result: 'open', berth: 99, why: 'darts' }],
  ])('%o from %i: %s', (opts, rem, steps, events, berth) => {
    const state = play(from(game(opts), rem), steps);
    expect(kinds(state)).toBe(events);
    if (berth) expect(state.events.find(({ t }) => t === 'berth')).toMatchObject(berth);
  });
});

it('hides the lights with the sum once a dart is thrown', () => {
  const hidden = game({ diff: 'harbour', sum: 'off' });
  // A harbour Tide is at least 52, so S1 cannot end the visit and the step closes with a `lights`
  // event.
  expect([hidden, play(hidden, 'S1')].map(({ events }) => events.at(-1))).toMatchObject([
    { t: 'lights', shown: true },
    { t: 'lights', shown: false },
  ]);
});

it('deals each Tide once a deck, the same from the same seed, and none twice in a row', () => {
  const dealt = (seed: number) => {
    const tides: number[] = [];
    // Harbour runs from 52 to 72, so a deck holds 21 Tides and 60 rounds reach into a third one.
    // The check for repeats thus covers two seams between decks.
    for (let state = game({ diff: 'harbour', rounds: 60 }, 1, seed); !state.over; state = play(state, 'anchor')) {
      tides.push(state.tide);
    }
    return tides;
  };
  expect(dealt(1).slice(0, 3)).toEqual([59, 66, 58]);
  // `init` turns seed 0 into 1.
  expect(dealt(0)).toEqual(dealt(1));
  for (const seed of range(1, 60)) {
    const tides = dealt(seed);
    expect(new Set(tides.slice(0, 21)).size).toBe(21);
    expect(tides.some((tide, place) => tide === tides[place + 1])).toBe(false);
  }
});

it('gives everybody the same Tide, and another seat the first visit of each round', () => {
  let state = game({ rounds: 4 }, 3);
  const visits = range(1, 12).map(() => {
    const { cur, tide } = state;
    state = play(state, 'anchor');
    return { cur, tide };
  });
  // The first seat moves on by one a round: 012, 120, 201, then 012 again.
  expect(visits.map(({ cur }) => cur).join('')).toBe('012120201012');
  expect(new Set(visits.slice(0, 3).map(({ tide }) => tide)).size).toBe(1);
  expect(range(1, 5).map((players) => roundsFor({ rounds: 'auto' }, players))).toEqual([12, 10, 7, 5, 5]);
});

describe('the end', () => {
  const level = { pts: 6, gold: 1, darts: 5 };
  /** Two players before the last visit, which leaves open water after one dart. */
  const last = (...figures: Partial<typeof level>[]) => {
    // The figures go in after the first seat has anchored. The second then anchors without a dart,
    // so its dart count stays as given.
    const state = play(game({ rounds: 1 }, 2), 'anchor');
    const players = state.players.map((player, seat) => ({ ...player, ...level, ...figures[seat] }));
    return play({ ...state, players }, 'anchor');
  };

  it.each([
    [{ pts: 7 }, {}, 0, 'points'],
    [{}, { gold: 2 }, 1, 'golds'],
    [{ darts: 4 }, {}, 0, 'darts'],
  ])('%o against %o', (one, other, winner, how) => {
    const state = last(one, other);
    expect([state.winner, state.how, standings(state)[0], kinds(state)]).toEqual([
      winner,
      how,
      winner,
      'anchor berth over',
    ]);
    expect(Vuvir32Logic.reduce(state, { type: 'next' })).toBe(state);
  });

  it('is a sudden death among those who are level, which counts for nothing else', () => {
    const first = last();
    expect([kinds(first), first.sudden?.ids]).toEqual(['anchor berth sudden visit lights', [0, 1]]);
    const again = play(first, 'anchor anchor');
    expect(again.events.find(({ t }) => t === 'sudden')).toMatchObject({ n: 2, seats: [0, 1] });
    // `from` sets the Tide as well as the score, so the second seat also starts from 60 once the
    // first has anchored, and S20 leaves it at 40.
    const won = play(play(from(again, 60), 'anchor'), 'S20');
    expect([won.winner, won.how, won.players]).toEqual([1, 'sudden', first.players]);
  });

  it.each([
    ['the nearer to Gold', 'anchor', 'S15 anchor', 1],
    ['afloat before aground', 'T20', 'anchor', 1],
    ['the fewer darts', 'S5 S5 anchor', 'S10 anchor', 1],
    ['nobody yet, level on all', 'S5 anchor', 'S5 anchor', null],
    ['nobody yet, both at Gold', 'S20', 'S10 S10', null],
  ])('takes from the third round on %s', (_, first, second, winner) => {
    // Four anchors use up the two rounds that go by the berth alone, so distance and darts count
    // from here. S15 from 60 leaves 45, which is 5 from Gold, against 20 for the seat that stayed
    // at 60.
    const third = play(last(), 'anchor anchor anchor anchor');
    expect(play(play(from(third, 60), first), second).winner).toBe(winner);
  });
});

it('aims the computer at Gold, or at the best berth that is left', () => {
  const aim = (rem: number, opts: GameOptions, thrown = '') =>
    LabCommon.label(cpuAim({ ...game(opts), rem, visit: thrown.split(' ').filter(Boolean) }));
  // After S1 S1 one dart is left, and neither 101 nor 63 has a way to Gold with it. The aim falls
  // back on plain scoring: T20 above 100, S20 otherwise.
  expect([aim(120, { diff: 'opensea' }), aim(101, {}, 'S1 S1'), aim(63, {}, 'S1 S1')]).toEqual(['S20', 'T20', 'S20']);
  expect([aim(21, {}, 'S1'), aim(24, {}, 'S1')]).toEqual(['S13', 'S16']);
});

it('tells how a game went, and on which Tides', () => {
  const state = play(play(from(game({ diff: 'harbour', rounds: 2 }), 60), 'S2 S18'), 'anchor');
  const [player] = state.players;
  if (!player) throw new Error('nobody plays');
  expect(leaveRate(player)).toBe(50);
  expect(state.events.at(-1)).toMatchObject({ t: 'over', stamps: 1 });
  // S2 leaves 58 and S18 leaves 40. Both 60 and 58 had a lit dart and one of the two throws hit,
  // hence the lit rate of 50.
  expect(record(state, player)).toMatchObject({ points: 5, avg: 2.5, gold: 1, open: 1, dartsPerGold: 2, litRate: 50 });
  const log = [75, 75, 80, 80, 90].map((tide, place) => ({ tide, pts: [0, 1, 5, 5, 0][place] ?? 0 }));
  // 90 is left out, having been tried once.
  expect(worstTides(log)).toEqual([
    { tide: 75, tries: 2, avg: 0.5 },
    { tide: 80, tries: 2, avg: 5 },
  ]);
});
