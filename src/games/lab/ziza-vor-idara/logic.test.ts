/*
 * Plays the rules without any screen: `play` feeds a line of steps, darts or words such as bank
 * and next, to the reducer, and the tests read the state that comes out. Many run on an orchard
 * planted by hand round 20, so that the expected sums can be worked out, while the dealing test
 * uses a seeded source. `events` hold only what the last step caused, so the expected kinds start
 * at that step.
 */
import { expect, it } from 'vitest';
import { LabCommon } from '../../show/common';
import { kinds, rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import {
  APPLES,
  autoRounds,
  deal,
  patchOf,
  revealOrder,
  view,
  withOrchard,
  withScores,
  ZizaVorIdaraLogic,
} from './logic';

const { game, play } = rules(ZizaVorIdaraLogic);

/** The goose behind 5, 20 and 1; bush 6 is golden, 18 and 12 are next to her. */
const orchard = (opts?: GameOptions, seats?: number) =>
  withOrchard(game(opts, seats), 20, { 6: 5, 18: 2, 12: 3, 19: 4 });

it('deals every apple outside the patch, and never the same centre twice', () => {
  for (const size of [3, 5] as const) {
    const source = LabCommon.rng(7);
    // Each centre is passed back in for the next deal, as the game does from round to round. The
    // `null` at first rules nothing out.
    let centre: number | null = null;
    for (let round = 0; round < 200; round++) {
      const dealt = deal(source, size, centre);
      expect(dealt.centre).not.toBe(centre);
      expect(dealt.patch).toEqual(patchOf(dealt.centre, size));
      // Sorting as text is enough here because the counts are single digits.
      expect(Object.values(dealt.apples).sort()).toEqual(APPLES[size]);
      expect(dealt.patch.some((number) => Object.hasOwn(dealt.apples, number))).toBe(false);
      centre = dealt.centre;
    }
  }
  expect([patchOf(5, 3), revealOrder(20, 5)]).toEqual([
    [12, 5, 20],
    [20, 1, 5, 18, 12],
  ]);
});

// T19 picks the 4 apples on 19 and D19 adds one windfall, 4 + 1 = 5. Two bullseyes give 5 + 5 =
// 10.
it.each([
  // A treble picks no more than a single; what has been picked still drops a windfall.
  ['T19 D19', 5, 'windfall'],
  ['S6', 5, 'pick'],
  ['25', 2, 'bull'],
  ['BULL BULL', 10, 'bull'],
  ['MISS', 0, 'miss'],
])('%s leaves %i apples in the basket', (steps, basket, last) => {
  const state = play(orchard(), steps);
  expect([state.basket, kinds(state)]).toEqual([basket, last]);
});

// S6 S19 MISS is 5 + 4 + 0 and 2 for the full basket, 11; three misses still earn the 2. With the
// bonus off, S6 S19 S19 is 5 + 4 + 1 = 10. In Wellies half of 5 is rounded up to 3, and an empty
// basket still makes a bank event, with 0.
it.each([
  [{}, 'S6 S19 MISS', 11, 'miss full bank visit'],
  [{}, 'MISS MISS MISS', 2, 'miss full bank visit'],
  [{ full: 'off' }, 'S6 S19 S19', 10, 'windfall bank visit'],
  [{}, 'S6 S19 bank', 9, 'bank visit'],
  [{}, 'bank', 0, 'bank visit'],
  [{}, 'S6 T20', 0, 'goosed visit'],
  [{ wellies: 1 }, 'S6 T20', 3, 'goosed bank visit'],
  [{ wellies: 'all' }, 'S5', 0, 'goosed bank visit'],
])('%j: %s brings %i home', (opts, steps, bank, events) => {
  const state = play(orchard(opts), steps);
  expect([state.players[0]?.bank, kinds(state), state.cur, state.basket]).toEqual([bank, events, 1, 0]);
});

it('shows the patch clockwise, so that nobody can tell its middle', () => {
  // From the centre 20 the outer bulls go on to 1 and then 5. The bullseye shows both at once but
  // reports them as 5, 1, the clockwise order of the patch.
  const one = play(orchard(), '25');
  expect(one.revealed).toEqual([20]);
  expect(play(one, '25').revealed).toEqual([20, 1]);
  expect(play(one, 'BULL').events[0]).toMatchObject({ reveal: [5, 1], apples: 5 });
  expect(play(one, 'BULL 25').events[0]).toMatchObject({ reveal: [], apples: 2 });
  expect(play(one, 'S20').events[0]).toMatchObject({ t: 'goosed', wasShowing: true, lost: 2 });
});

it('hangs a feather on the two bushes beside the patch', () => {
  // 18 lies next to 1 and 12 next to 5, the two ends of the patch. 6 touches neither, so it gets
  // no feather.
  expect(play(orchard(), 'S18 S6 S12').feathers).toEqual([18, 12]);
});

it('lets the leader throw first, level players as before', () => {
  // Only seat 1 picks, 2 apples on 18, and moves to the front. Seats 0, 2 and 3 are level on 0 and
  // keep their order.
  const second = play(orchard({}, 4), 'bank S18 bank bank bank');
  expect(second).toMatchObject({ round: 2, order: [1, 0, 2, 3], cur: 1, picked: {}, revealed: [] });
  expect(play(orchard({ leader: 'off' }, 4), 'bank S18 bank bank bank').order).toEqual([0, 1, 2, 3]);
});

it('ranks by apples, then by who was goosed less', () => {
  // Seats 0 and 1 are level on 4, but seat 0 was goosed once and comes last. No play-off follows,
  // since only first place is played for.
  const last = withScores(game({ rounds: 1 }, 3), [4, 4, 9], [1, 0, 0]);
  const over = play(last, 'bank bank bank');
  expect(over).toMatchObject({ winner: 2, ranking: [2, 1, 0], playoff: null, over: true });
  expect(play(over, 'S6')).toBe(over);
});

it('plays off what is level, on fresh orchards, until one has picked most', () => {
  const level = play(withScores(game({ rounds: 1 }, 3), [4, 0, 4]), 'bank bank bank');
  expect(kinds(level)).toBe('bank end playoff poVisit');
  expect([level.playoff?.ids, level.orchard.centre === level.prevCentre]).toEqual([[0, 2], false]);
  // `toBe` asks for the very same object: an action that is not taken gives the state back
  // uncopied.
  expect(play(level, 'bank')).toBe(level);

  // Seat 0 misses and seat 2 is passed over, 0 against 0, so both play off again.
  const again = play(level, 'MISS next');
  expect(again.events[0]).toMatchObject({ label: '—', skipped: true });
  expect(again).toMatchObject({ phase: 'playoff', cur: 0, playoff: { ids: [0, 2], vals: [], rounds: 2 } });

  // Seat 0 gets 3 from bush 6 and seat 2 gets 5 from the bullseye. None of it reaches `bank` or
  // `picks`, which a play-off leaves alone.
  const won = play(withOrchard(again, 20, { 6: 3 }), 'S6 BULL');
  expect(won).toMatchObject({ winner: 2, ranking: [2, 0, 1], playoff: { order: [2, 0] } });
  expect(won.players.map(({ bank, picks }) => [bank, picks])).toEqual([
    [4, 0],
    [0, 0],
    [4, 0],
  ]);
  // Both throw at the same orchard, so the second S6 is only a windfall, 1 against 3.
  expect(play(withOrchard(again, 20, { 6: 3 }), 'S6 S6').winner).toBe(0);
});

it('shows no apple that nobody has picked', () => {
  const seen = view(play(orchard(), 'S6'));
  expect(seen.picked).toEqual({ 6: 5 });
  for (const secret of ['orchard', 'prevCentre', 'seed', 'events']) expect(seen).not.toHaveProperty(secret);
});

it('takes whatever options and players it is given', () => {
  expect([2, 5, 8, 9].map(autoRounds)).toEqual([7, 4, 3, 3]);
  expect([game({ rounds: 20 }).rounds, game({ rounds: -1 }, 5).rounds, game({}, 9).players.length]).toEqual([12, 4, 8]);
  expect(game({}, 1).players[1]?.name).toBe('Player 2');
  // Seed 0 is replaced by 1, so the two games are the same.
  expect(game({}, 2, 0)).toEqual(game({}, 2, 1));
});
