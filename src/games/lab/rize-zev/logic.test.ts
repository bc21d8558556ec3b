/*
 * Drives the rules with short strings of darts and compares the events, seats, lives and scores
 * that come out. Each word is resolved against the part called at that moment, so a test can throw
 * "hit" without knowing what the seed drew. Where the kind of target matters, the first part is
 * overwritten with a known one before play. Events are compared as a string of their kinds, and
 * they belong to the last dart alone, because every accepted dart starts with an empty list.
 */
import { expect, it } from 'vitest';
import { shotLabel } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { parse } from '../../show/parse';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { aimFor, current, judge, livesFor, pct, RizeZevLogic, score, standings, targetOf } from './logic';
import { makePatient } from './patients';
import type { Part, Surgeon, WardState } from './state';

const { game: shift, play: playWords } = rules(RizeZevLogic);
/**
 * A fixed seed and no rematch unless given, so that two plain calls start from the same patient.
 */
const game = (opts: GameOptions = {}, seats = 1, rematch: unknown = null, seed = 7) =>
  shift(opts, seats, seed, { rematch });

/**
 * Throws instead of returning null, so a string with more darts than the game has room for fails
 * at the surplus word.
 */
const called = (state: WardState): Part => {
  const part = current(state);
  if (!part) throw new Error('No part is called');
  return part;
};

/** "hit" and "edge" are thrown at whatever is called; anything else is a shot label. */
function play(state: WardState, darts: string): WardState {
  // The state is threaded through, so a "hit" after a "hit" aims at the next part and not at the
  // first one again.
  return darts.split(' ').reduce((now, dart) => {
    const { n, kind } = called(now);
    // A lone single of the called number buzzes a double, a treble or the bullseye. For the 25 it
    // would lift the part, so a miss is thrown instead.
    const edge = kind === 'OB' ? 'MISS' : shotLabel({ segment: n, multiplier: 1 });
    return playWords(now, dart === 'hit' ? shotLabel(targetOf(called(now))) : dart === 'edge' ? edge : dart);
  }, state);
}

/**
 * One hit for each part, which presumes that none is out yet. After the eighth, the state has
 * moved on to the next patient or the game is over.
 */
const save = (state: WardState): WardState => play(state, state.parts.map(() => 'hit').join(' '));
/** As if this part were called, for ever so many visits. */
const calling = (state: WardState, part: Partial<Part>): WardState => ({
  ...state,
  parts: state.parts.map((one, at) => (at ? one : { ...one, ...part })),
});
/**
 * With double 16 called, S16 buzzes under either rule and D16 is worth 10 points, whatever the
 * seed drew.
 */
const DOUBLE: Partial<Part> = { kind: 'D', n: 16, pts: 10 };

// The two verdicts differ only where a single lands on a wrong number: S5 at D16 is a miss for
// steady hands and a buzz for shaky ones. Doubles and trebles off the target never buzz.
it.each([
  [DOUBLE, 'D16', 'hit hit'],
  [DOUBLE, 'S16', 'buzz buzz'],
  [DOUBLE, 'S5', 'miss buzz'],
  [DOUBLE, '25', 'miss buzz'],
  [DOUBLE, 'T16', 'miss miss'],
  [DOUBLE, 'D5', 'miss miss'],
  [DOUBLE, 'MISS', 'miss miss'],
  [{ kind: 'T', n: 20 }, 'T20', 'hit hit'],
  [{ kind: 'T', n: 20 }, 'D20', 'miss miss'],
  [{ kind: 'S', n: 7 }, 'T7', 'hit hit'],
  [{ kind: 'S', n: 7 }, 'S20', 'miss buzz'],
  [{ kind: 'S', n: 7 }, '25', 'miss buzz'],
  [{ kind: 'S', n: 7 }, 'D20', 'miss miss'],
  [{ kind: 'OB', n: 25 }, '25', 'hit hit'],
  [{ kind: 'OB', n: 25 }, 'BULL', 'hit hit'],
  [{ kind: 'OB', n: 25 }, 'S20', 'miss buzz'],
  [{ kind: 'B', n: 25 }, 'BULL', 'hit hit'],
  [{ kind: 'B', n: 25 }, '25', 'buzz buzz'],
  [{ kind: 'B', n: 25 }, 'S20', 'miss buzz'],
  [{ kind: 'B', n: 25 }, 'T20', 'miss miss'],
] as const)('%j and %s: %s, steady and with shaky hands', (part, dart, verdicts) => {
  const of = (rule: 'steady' | 'shaky') => judge({ ...called(game()), ...part }, parse(dart), rule);
  expect(`${of('steady')} ${of('shaky')}`).toBe(verdicts);
});

// The last column is how many random numbers one patient uses up. It is 34 for all mixed patients,
// whether they have two trebles or three, because whole lists are shuffled before they are cut.
it.each([
  ['party', 1, 'mixed', 'DDDDTTOBB', 34],
  ['solo', 1, 'mixed', 'DDDDTTOBB', 34],
  ['solo', 2, 'mixed', 'DDDTTTOBB', 34],
  ['practice', 3, 'mixed', 'DDDDTTOBB', 34],
  ['solo', 4, 'simple', 'SSSSSDTOB', 37],
] as const)('makes the parts of a %s patient %i with %s targets', (mode, no, targets, made, draws) => {
  const source = LabCommon.rng(3);
  const parts = makePatient(source, no, mode, targets);
  const order = ['S', 'D', 'T', 'OB', 'B'];
  // The parts come shuffled, so the kinds are sorted before they are compared. Four doubles, two
  // trebles, a 25 and a bullseye read DDDDTTOBB.
  const sorted = parts.map(({ kind }) => kind).sort((a, b) => order.indexOf(a) - order.indexOf(b));
  expect(sorted.join('')).toBe(made);
  expect(parts.at(-1)).toMatchObject(
    targets === 'simple' ? { tag: '25/50', any: true, pts: 30 } : { tag: 'BULL', pts: 50 },
  );
  expect(new Set(parts.map(({ id }) => id)).size).toBe(8);
  const beds = parts.filter(({ n }) => n < 25).map(({ n }) => n);
  // No number is called twice for one patient. The bulls are left out above, as a mixed patient
  // has two parts on 25.
  expect(new Set(beds).size).toBe(beds.length);
  // Both devices of an online match must draw alike.
  const counted = LabCommon.rng(3);
  // Advances a second generator from the same seed by the expected number of draws. Equal seeds
  // afterwards show that makePatient took exactly that many.
  for (let draw = 0; draw < draws; draw++) counted.f();
  expect(source.seed()).toBe(counted.seed());
});

// Seed 0 is replaced by 1 at the start, so these two games must be equal in full, while seed 2
// gives other parts.
it('starts with the same patient from the same seed, and from 0 as from 1', () => {
  expect(game({}, 2, null, 0)).toEqual(game({}, 2, null, 1));
  expect(game({}, 2, null, 2).parts).not.toEqual(game({}, 2, null, 1).parts);
  expect(kinds(game())).toBe('patient call');
});

// A hit ends the visit at once, a miss or a buzz only as its third dart. In the fifth row the
// third dart buzzes with lives to spare, so the buzz comes first and the pass after it.
it.each([
  ['hit', 'extract turn call', 1],
  ['MISS', 'miss', 0],
  ['MISS MISS', 'miss', 0],
  ['MISS MISS MISS', 'miss pass turn call', 1],
  ['MISS MISS edge', 'buzz pass turn call', 1],
  ['edge', 'buzz', 0],
])('after %s tells of %s', (darts, told, up) => {
  const state = play(calling(game({}, 2), DOUBLE), darts);
  expect([kinds(state), state.cur]).toEqual([told, up]);
});

// With one life each, seat 0 scores 10, then buzzes out. Six misses take seats 1 and 2 through a
// visit each and come back to seat 1, past seat 0. When both have buzzed out as well, seat 0 wins
// on its 10 points.
it('takes who has lost the last life off the ward, with the points kept', () => {
  let state = calling(game({ level: 'custom', custom: 1 }, 3), DOUBLE);
  state = play(state, 'hit');
  // Puts the lifted part back as double 16 and gives the turn back to seat 0, so that the player
  // with points is the one who goes out.
  state = play(calling({ ...state, cur: 0 }, { ...DOUBLE, out: false }), 'MISS MISS edge');
  expect([kinds(state), state.cur, score(state, 0)]).toEqual(['buzz out turn call', 1, 10]);
  state = play(state, 'MISS MISS MISS MISS MISS MISS');
  expect(state.cur).toBe(1);
  state = play(play(state, 'edge'), 'edge');
  expect([kinds(state), state.how, state.winner]).toEqual(['buzz out second over', 'second', 0]);
  // Once the game is over, a dart must return the very same object, not an equal copy.
  expect(RizeZevLogic.reduce(state, { type: 'dart', dart: { segment: 1, multiplier: 1 } })).toBe(state);
});

// The two scores add up to 160, the worth of the eight parts, since a party adds no bonus for the
// patient.
it('ends a party with its one patient, and aims at the bull from then on', () => {
  const state = save(game({}, 2));
  expect([kinds(state), state.how, state.saved, score(state, 0) + score(state, 1)]).toEqual([
    'extract saved over',
    'saved',
    1,
    4 * 10 + 2 * 20 + 30 + 50,
  ]);
  expect(aimFor(state)).toEqual({ segment: 25, multiplier: 2 });
});

// From 1 life, the first patient gives back 2 and makes 3. The second gives back 1 and makes 4,
// the most at club level. The third gives back none, so 1 stays 1.
it('gives lives back after the first two patients of a solo game, and 100 points for each', () => {
  const hurt = (state: WardState, lives: number): WardState => ({
    ...state,
    players: state.players.map((player) => ({ ...player, lives })),
  });
  let state = save(hurt(game({ mode: 'solo' }), 1));
  expect([kinds(state), state.players[0]?.lives]).toEqual(['extract saved lifeback patient turn call', 3]);
  state = save(state);
  expect(state.players[0]?.lives).toBe(4);
  state = save(hurt(state, 1));
  expect([kinds(state), state.players[0]?.lives, state.saved]).toEqual(['extract saved patient turn call', 1, 3]);
  expect(score(state, 0) - (state.players[0] as Surgeon).points).toBe(300);
});

it('ends practice after its third patient, always under the steady rule', () => {
  const state = game({ mode: 'practice', rule: 'shaky' });
  expect(state.rule).toBe('steady');
  expect(save(save(save(state)))).toMatchObject({ how: 'saved', saved: 3, patientNo: 3 });
});

// The extra two lives come on top of the limit, so custom 9 with a handicap gives 11. Custom 0
// counts as not set and gives 3. An unknown level gives 4, even one that is named like a property
// every object has.
it.each([
  [{}, [4, 4, 4]],
  [{ level: 'junior', hc: 'p12' }, [8, 8, 6]],
  [{ level: 'pro', hc: 'last' }, [2, 2, 4]],
  [{ level: 'custom', custom: 9, hc: 'p1' }, [11, 9, 9]],
  [{ level: 'custom', custom: 0 }, [3, 3, 3]],
  [{ level: 'constructor' }, [4, 4, 4]],
])('%j starts with %j lives', (opts, lives) => {
  expect(range(0, 2).map((seat) => livesFor(opts, seat, 3))).toEqual(lives);
  if ('hc' in opts && opts.hc === 'last') expect(livesFor(opts, 0, 1)).toBe(2);
});

// Seat 2 leads on score. Seats 1 and 3 are level on 10 points and 3 lives and fall back to seat
// order, and seat 0 comes last with 1 life.
it('ranks by score, then lives, then seat', () => {
  const state = game({}, 4);
  const figures = [
    [10, 1],
    [10, 3],
    [20, 1],
    [10, 3],
  ];
  const players = state.players.map((player, seat) => ({
    ...player,
    points: figures[seat]?.[0] ?? 0,
    lives: figures[seat]?.[1] ?? 0,
  }));
  expect(standings({ ...state, players })).toEqual([2, 1, 3, 0]);
});

// First seat 3 of three wraps round to 0. One hit in eight darts is 12.5 per cent, shown as 13,
// and kinds that were never called stay null rather than 0.
it('starts a rematch one seat further on, and counts the hits by kind', () => {
  expect([game({}, 3, { first: 3 }).cur, game({}, 3, { first: 1 }).cur]).toEqual([0, 1]);
  const thrown = play(calling(game({ level: 'junior' }), DOUBLE), 'MISS MISS MISS MISS MISS MISS MISS hit');
  expect(pct(thrown.players[0] as Surgeon)).toMatchObject({ D: 13, T: null, B: null, all: 13, darts: 8, hit: 1 });
});
