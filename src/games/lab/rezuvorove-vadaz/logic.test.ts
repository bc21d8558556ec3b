/*
 * Checks the rules without any view. Short texts set up the crabs, `play` throws darts written as
 * on a scoreboard, and the tests compare the crabs left with the events produced. Three misses are
 * the usual way to end a visit and make the crabs march without hurting them. Since a march can
 * bring new crabs, tests that follow one look at the start of the list only.
 */
import { expect, it } from 'vitest';
import { range, sum } from '../../../common/numbers';
import { rules, the } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { aimOf } from './aim';
import { budgetFor, phaseOf, visitsFor } from './coast';
import { awards, RezuvoroveVadazLogic, scoreFor, starsFor } from './logic';
import type { BeachState, Crab, Kind } from './state';

const lab = rules(RezuvoroveVadazLogic);
const { play } = lab;
/**
 * Options, players and seed all have defaults, so a test names just what it is about.
 */
const game = (opts: GameOptions = {}, players = 4, seed = 5): BeachState => lab.game(opts, players, seed);

/** Crabs as "A1K": lane, step and Nipper, Hermit or King. */
const crabs = (text: string): Crab[] =>
  text.split(' ').flatMap((crab, index) => {
    // The leading space puts N, H and K at 1, 2 and 3, which are the kinds and also their full
    // toughness. Ids start at 100 in the order written, so "A1N B1N" gives 100 and 101.
    const kind = (' NHK'.indexOf(crab[2] ?? '') || 1) as Kind;
    return crab
      ? [{ id: 100 + index, lane: 'ABCD'.indexOf(crab[0] ?? ''), step: Number(crab[1]), kind, hp: kind }]
      : [];
  });
/**
 * The changes are spread last, so they win over both the game's own fields and the crabs.
 */
const at = (text: string, changes: Partial<BeachState> = {}, opts: GameOptions = {}): BeachState => ({
  ...game(opts),
  crabs: crabs(text),
  ...changes,
});
/** As the crabs above, with the toughness left. */
const left = ({ crabs: all }: BeachState) => all.map(({ lane, step, hp }) => `${'ABCD'[lane]}${step}:${hp}`).join(' ');
/**
 * A full visit, after which the crabs march.
 */
const MISSED = 'MISS MISS MISS';

// Damage starts at the nearest crab and the rest is carried on. T20 takes 1 from the Nipper at the
// wall and 2 from the Hermit behind it, and leaves lane B alone. A 25 deals 2 across the lanes: 1
// removes A's Nipper and 1 is left for D's Hermit.
it.each([
  ['A2K', 'S20', 'A2:2', { hits: [{ damage: 1, hp: 2 }], nipped: 0 }],
  ['A3H A1N B1N', 'T20', 'B1:1', { hits: [{ step: 1 }, { step: 3 }], nipped: 2 }],
  ['D1H A1N', '25', 'D1:1', { bull: true, lane: null, nipped: 1 }],
  ['', '25', '', { hits: [], nipped: 0 }],
])('on %j a %s leaves %j', (before, shot, after, event) => {
  const state = play(at(before), shot);
  expect(left(state)).toBe(after);
  expect(the(state, 'strike')).toMatchObject(event);
});

// The hits are listed by step, not by lane: 1, then 2, then 3. Three crabs losing 1 each give 3
// damage.
it('takes one off every crab with a bullseye', () => {
  const state = play(at('A3H A1N C2K'), 'BULL');
  expect(left(state)).toBe('A3:1 C2:2');
  expect(the(state, 'wave')).toMatchObject({ nipped: 1, hits: [{ lane: 0, step: 1 }, { lane: 2 }, { step: 3 }] });
  expect(state.players[0]).toMatchObject({ dmg: 3, saves: 1 });
});

it.each([
  [1, 2],
  [4, 3],
])('on beach %i a clear lane holds %i sandbags', (beach, most) => {
  // The crab in lane B stays out of the way, so that lane A is clear.
  let state = at('B4N', {}, { beach });
  // Setting `dart` back to 0 keeps the visit from ending, so no march disturbs the count.
  for (const _ of range(1, most)) state = { ...play(state, 'S20'), dart: 0 };
  const full = play(state, 'S20');
  expect(full.sandbags).toEqual([most, 0, 0, 0]);
  expect(the(full, 'full')).toMatchObject({ count: most });
  // The dart at the full lane earns no sandbag.
  expect(full.players[0]?.bags).toBe(most);
});

// Lane A goes before D although D's crab comes first in the list. The Nipper, 101, uses up the
// sandbag; the King, 102, and then 100 cost a flag each, so 5 becomes 3.
it('lets crabs at the wall take a sandbag first, then flags, lane by lane', () => {
  const state = play(at('D1N A1N A1K B2N', { sandbags: [1, 0, 0, 0] }), MISSED);
  expect(the(state, 'march')).toMatchObject({
    arrivals: [
      { id: 101, result: 'sandbag' },
      { id: 102, result: 'flag' },
      { id: 100, result: 'flag' },
    ],
    bucket: false,
    flags: 3,
  });
  expect(state).toMatchObject({ sandbags: [0, 0, 0, 0], flags: 3, cur: 1, vi: 1 });
  expect(left(state)).toMatch(/^B1:1 /);
});

// With one flag left, two arrivals would lose the game. The bucket removes both and undoes the
// march for the others: C goes from 2 to 1 and back to 2, and D from 4 to 3 and back.
it('saves the last flag with the bucket, once, and washes everybody back', () => {
  const state = play(at('A1N B1N C2N D4N', { flags: 1 }), MISSED);
  expect(the(state, 'march')).toMatchObject({ arrivals: [{ result: 'bucket' }, { result: 'bucket' }], flags: 1 });
  expect(left(state)).toMatch(/^C2:1 D4:1 /);
  // The bucket is spent, so the first arrival takes the last flag and the game ends before the
  // second is counted.
  const lost = play({ ...state, crabs: crabs('A1N B1N') }, MISSED);
  expect(lost).toMatchObject({ over: true, won: false, flags: 0, stars: 0, heldOut: 1, cur: -1 });
  expect(the(lost, 'march')?.arrivals).toHaveLength(1);
  // A finished game ignores darts and returns the very same object.
  expect(play(lost, 'T20')).toBe(lost);
});

// A `vi` of 3 makes this the fourth visit. The crab marches from 3 to 2 before it is lifted, and
// across forty seeds it reaches each lane but its own.
it('carries the nearest crab to another lane after every fourth visit at Gull Point', () => {
  const lanes = new Set<number>();
  for (const seed of range(1, 40)) {
    const state = play({ ...at('B3N C4N', { vi: 3 }, { beach: 2 }), seed }, MISSED);
    const event = the(state, 'gull');
    expect(event).toMatchObject({ id: 100, from: 1, step: 2 });
    lanes.add(event?.to ?? -1);
  }
  expect([...lanes].sort()).toEqual([0, 2, 3]);
  // No gull comes for an empty beach, nor after the third visit.
  expect(the(play(at('', { vi: 3 }, { beach: 2 }), MISSED), 'gull')).toBeUndefined();
  expect(the(play(at('B3N', { vi: 2 }, { beach: 2 }), MISSED), 'gull')).toBeUndefined();
});

// The opening crabs add up to 4 on each beach, and the next ones to 2, or 3 at Spring Tide.
it('spends every budget to the last point, and gives a chosen tide the same crabs again', () => {
  // The remainder takes the seeds through all five beaches, twelve times each.
  for (const [beach, seed] of range(1, 60).map((seed) => [1 + (seed % 5), seed] as const)) {
    const opening = game({ beach }, 3, seed);
    expect(sum(opening.crabs.map(({ kind }) => kind))).toBe(4);
    const event = the(play(opening, MISSED), 'spawn');
    expect(sum(event?.crabs.map(({ kind }) => kind) ?? [])).toBe(beach === 5 ? 3 : 2);
    for (const { kind, step } of opening.crabs) expect(step).toBe(beach === 3 && kind === 2 ? 3 : 4);
  }
  // The same `crabSeed`, as a number or as text, outweighs the different seeds of the games.
  expect(game({ crabSeed: 2 }, 4, 1).crabs).toEqual(game({ crabSeed: '2' }, 4, 99).crabs);
});

it('has budgets, tides and as many visits for everybody', () => {
  const budgets = (difficulty: 'easy' | 'hard', beach: number) =>
    [1, 2, 3].map((phase) => budgetFor(phase, difficulty, beach));
  // Easy gives phase + 1 - 1, so 1, 2, 3. Hard at Spring Tide gives phase + 1 + 1 + 1, so 4, 5, 6.
  expect([budgets('easy', 1), budgets('hard', 5)]).toEqual([
    [1, 2, 3],
    [4, 5, 6],
  ]);
  // With 20 visits, visit 6 gives 3 × 6 / 20 = 0.9, rounded up to 1, and visit 7 gives 1.05 and so
  // 2. The third tide starts at visit 14, with 2.1.
  expect(
    range(1, 20)
      .map((visit) => phaseOf(visit, 20))
      .join(''),
  ).toBe('11111122222223333333');
  // No remainder means that each player has the same number of visits.
  for (const players of range(2, 8)) {
    expect([visitsFor(players, false) % players, visitsFor(players, true) % players]).toEqual([0, 0]);
  }
});

// With 19 visits done, these misses finish the twentieth and last.
it('wins with a flag left after the last visit', () => {
  const state = play(at('', { vi: 19, flags: 3, removed: 7 }), MISSED);
  expect(the(state, 'end')).toEqual({ t: 'end', won: true, stars: 2, flags: 3, score: 320, heldOut: 20, V: 20 });
  expect([0, 1, 2, 3, 4, 7].map(starsFor)).toEqual([0, 1, 2, 2, 3, 3]);
  expect(scoreFor(7, 3, 1)).toBe(220);
});

// The Pier has 3 flags whatever is asked for, and values that aren't on offer fall back to the
// defaults, such as 4 flags to 5.
it.each([
  [
    { beach: 4, flags: 7 },
    { flags: 3, flagsMax: 3, bucketMax: 1 },
  ],
  [{ beach: 5 }, { flags: 5, bucketMax: 2 }],
  [{ beach: 5, bucket: 'off' }, { bucketMax: 0 }],
  [
    { beach: 'x', flags: 4, difficulty: 'odd' },
    { beach: 1, flags: 5, difficulty: 'normal' },
  ],
])('opens %j as %j', (opts, state) => expect(game(opts)).toMatchObject(state));

// After one dart, passing equals two misses. It puts one event of its own in front, which is cut
// off before comparing.
it('passes a visit on as so many misses', () => {
  const started = play(at('A1N'), 'S20');
  const passed = RezuvoroveVadazLogic.reduce(started, { type: 'next' });
  expect({ ...passed, events: passed.events.slice(1) }).toEqual(play(started, 'MISS MISS'));
});

// The only damage is the 1 by seat 1. Nobody built a sandbag, so that award has no seats.
it('shares an award between equals, and gives none for nothing', () => {
  const [catcher, brick] = awards(play(at('A4K', { cur: 1 }), 'S20 MISS'));
  expect([catcher, brick]).toMatchObject([{ seats: [1], value: 1 }, { seats: [] }]);
});

// Lane B's crab is a step nearer, so a treble goes there. On the clear beach C and D are both
// without sandbags, and C comes first.
it('has computers defend the nearest lane, or the one with the fewest sandbags', () => {
  expect(aimOf(at('A3N B2K'))).toEqual({ segment: 6, multiplier: 3 });
  expect(aimOf(at('', { sandbags: [1, 1, 0, 0] }))).toEqual({ segment: 7, multiplier: 1 });
});
