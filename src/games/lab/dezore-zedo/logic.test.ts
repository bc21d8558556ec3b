/*
 * Checks the rules by playing games through the reducer: a warm-up, a look at the cards, then
 * rounds of darts and votes. Small helpers chain these phases, taking a state and returning a
 * later one, so a test can begin wherever it needs to. Roles and leak numbers come from the seed,
 * so many tests overwrite the hidden part of a cloned state to get known Fizzlers. Refused actions
 * are checked by identity, since the reducer hands back the very state it was given.
 */
import { describe, expect, it } from 'vitest';

import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { parse } from '../../show/parse';
import { rules } from '../kit/test-rules';
import { canUndo, DezoreZedoLogic, ROUNDS, resolveFirst, resolveRe, validate } from './logic';
import type { Choice, ShipState } from './state';
import { finalReveal, JOB_LINE, NO_JOB, privateView, publicView } from './views';

const { game, play: thrown } = rules(DezoreZedoLogic);
const begun = (seats: number, opts = {}, seed = 7): ShipState => game(opts, seats, seed);

const step = (state: ShipState, action: { type: string; [field: string]: unknown }) =>
  DezoreZedoLogic.reduce(state, action) as ShipState;

/** Everybody who is up throws this each time. */
function thrownByAll(state: ShipState, label = 'S1'): ShipState {
  let now = state;
  // One label is thrown per pass, until the last seat's last dart moves the game on to the deal,
  // the vote or the end.
  do now = thrown(now, label);
  while (now.phase === 'throw' && now.round === state.round);
  return now;
}

/**
 * The last of these looks is what opens round 1, so the result is already in the throw phase.
 */
const looked = (state: ShipState) => range(0, state.n - 1).reduce((now, id) => step(now, { type: 'peek', id }), state);

/** The warm-up over, the cards looked at, and round 1 open, with these Fizzlers and leak numbers. */
function aboard(seats: number, leaks: Record<number, number> = { 0: 20 }, opts = {}): ShipState {
  const state = LabCommon.clone(looked(thrownByAll(begun(seats, opts))));
  const fizz = range(0, seats - 1).map((seat) => seat in leaks);
  // Jobs are indexed by round, with slot 0 for the warm-up, so five nulls leave no ballast job in
  // any round. nFizz and need keep the values of the normal setup; a test about catches has to set
  // them when its Fizzlers differ.
  Object.assign(state.hidden, { fizz, leakNum: leaks, jobs: [null, null, null, null, null] });
  return state;
}

const voted = (state: ShipState, choices: Choice[]) =>
  (state.vote?.voters ?? []).reduce((now, voter, index) => {
    // Choices go by place in the voter list, not by seat, which matters in a re-vote where the
    // level seats have no ballot. A missing choice, or one for the voter's own seat, becomes a
    // vote for nobody, because the rules refuse a vote for oneself.
    const choice = choices[index] ?? 'nobody';
    return step(now, { type: 'vote', voter, choice: choice === voter ? 'nobody' : choice });
  }, state);

it.each([
  [4, 3, 360, 1, 2],
  [5, 3, 460, 1, 2],
  [6, 2, 380, 1, 2],
  [7, 2, 450, 2, 3],
  [8, 2, 520, 2, 3],
])('%i players throw %i darts for %i puffs, with %i Fizzlers and %i catches to win', (n, dpv, target, nFizz, need) => {
  expect(begun(n)).toMatchObject({ dpv, target, nFizz, need, dartsLeft: dpv });
  const dealt = thrownByAll(begun(n));
  expect(dealt.hidden.fizz.filter(Boolean)).toHaveLength(nFizz);
  expect(new Set(Object.values(dealt.hidden.leakNum)).size).toBe(nFizz);
  // Number-like keys come out in ascending order, so this also pins the final reveal to listing
  // Fizzlers by seat.
  expect(Object.keys(dealt.hidden.leakNum).map(Number)).toEqual(finalReveal(dealt).fizzlers.map(({ id }) => id));
});

it('refuses two Fizzlers among five, and games of three or nine', () => {
  const refused = (seats: number, opts = {}) => validate({ players: Array(seats).fill({}), opts });
  expect(refused(5, { fizzlers: 2 })).toBe('Two Fizzlers need at least 6 players');
  expect([refused(3), refused(9)]).toEqual(Array(2).fill('Dezore Zedo needs 4 to 8 players'));
  expect(begun(6, { fizzlers: 2 })).toMatchObject({ nFizz: 2, need: 3 });
});

describe('what a round does to the balloon', () => {
  it.each([
    // Three darts a seat; seats 0 and 1 leak on 20 and 19.
    ['one leak, however often its number is hit', 'S20 D20 T20 S1 S1 S1', { leaks: 1, patched: 0 }],
    ['two leaks and one patch', 'S20 BULL S1 S19 S1 S1', { leaks: 2, patched: 1 }],
    ['no patch by the outer bull', 'S20 25 S1 S1 S1 S1', { leaks: 1, patched: 0 }],
    ['nothing to patch', 'BULL BULL S19 S20 S1 S1', { leaks: 0, patched: 0 }],
    ['the ballast job', 'S18 S18 S18 S1 S18 S5', { leaks: 0, bonus: 20 }],
  ])('%s', (_, darts, expected) => {
    const state = aboard(4, { 0: 20, 1: 19 });
    state.hidden.jobs[1] = 1;
    state.puffs = 100;
    state.target = 9999;
    // The six darts are the turns of seats 0 and 1. Seats 2 and 3 then throw 18s, which are
    // neither a leak number nor a job number here.
    const over = thrownByAll(thrown(state, darts), 'S18');
    const tally = over.log[0]?.tally;
    expect(tally).toMatchObject(expected);
    const { before = 0, leaks = 0, patched = 0, bonus = 0, total } = tally ?? {};
    // With two leaks and one patch, the balloon stands at 300 before the tally: 100 at the start,
    // 92 from the six darts and 108 from the 18s. It loses 40 for the one open leak. Seat 1 also
    // hit a 1, so the ballast adds 20, for 280.
    expect([total, over.puffs]).toEqual(Array(2).fill(before - 40 * (leaks - patched) + bonus));
  });

  it('never falls below empty, whatever the bonus', () => {
    const state = aboard(4, { 0: 20 }, { leak: 50 });
    state.puffs = 0;
    state.hidden.jobs[1] = 1;
    const over = thrownByAll(thrown(state, 'S20 M M S1'), 'M');
    // The bonus goes on before the total is held at zero: 21 - 50 + 20 is -9, so the total is 0.
    // Adding it after the floor would give 20.
    expect(over.log[0]?.tally).toMatchObject({ before: 21, afterLeak: 0, afterPatch: 0, total: 0, bonus: 20 });
  });

  it('leaks only after the warm-up, whose puffs count for the target at the first tally', () => {
    const dealt = thrownByAll(begun(4), 'T20');
    // Twelve darts of 60 make 720, double the target of 360, yet the game goes on: the target is
    // only compared at a tally.
    expect(dealt).toMatchObject({ phase: 'deal', puffs: 720, hidden: { curLeaks: [] } });
    const over = thrownByAll(looked(dealt), 'M');
    expect(over).toMatchObject({ over: true, winner: 'crew', how: 'dodizez' });
    expect(over.events.map(({ t }) => t)).toEqual(['pump', 'turn', 'tally', 'win']);
  });
});

// In turn: level leaders, nobody level with the leader, a leader with a single vote, and a clear
// leader.
it.each([
  [{ 0: 2, 1: 2, 2: 0 }, 1, { out: null, tie: [0, 1] }],
  [{ 0: 2, 1: 1 }, 2, { out: null, tie: null }],
  [{ 0: 1, 1: 0 }, 0, { out: null, tie: null }],
  [{ 0: 1, 3: 3 }, 2, { out: 3, tie: null }],
])('a first vote of %j with %i for nobody', (counts, nobody, result) => {
  expect(resolveFirst(counts, nobody)).toEqual(result);
});

// Unlike in the first vote, a single ballot is enough here if no other seat is level with it.
it.each([
  [{ 1: 1, 2: 0 }, 1],
  [{ 1: 1, 2: 1 }, null],
  [{ 1: 0, 2: 0 }, null],
])('a second vote of %j', (counts, out) => expect(resolveRe(counts).out).toBe(out));

it('votes again between the level ones, and sends one to the deckchair for a round', () => {
  const state = thrownByAll(aboard(5));
  // Seats 0 and 1 get two votes each and nobody gets one, so these two go to a re-vote without a
  // ballot of their own.
  const level = voted(state, [1, 0, 0, 1, 'nobody']);
  expect(level).toMatchObject({ phase: 'revote', round: 1, vote: { voters: [2, 3, 4], choices: [0, 1], re: true } });
  // Nobody is not an answer in a re-vote.
  expect(step(level, { type: 'vote', voter: 2, choice: 'nobody' })).toBe(level);
  const round = voted(level, [1, 1, 0]);
  expect(round).toMatchObject({ round: 2, sitOut: 1, order: [0, 2, 3, 4], cur: 0, phase: 'throw' });
  const next = thrownByAll(round);
  // The seat in the deckchair still votes, but has thrown nothing this round and can't be voted
  // for.
  expect(next.vote).toMatchObject({ voters: [0, 1, 2, 3, 4], choices: [0, 2, 3, 4] });
  expect(step(next, { type: 'vote', voter: 0, choice: 1 })).toBe(next);
});

/**
 * Everybody misses, so no round can win on puffs or leak; then all vote for the given seat, which
 * itself votes for nobody.
 */
const votedOut = (state: ShipState, seats: (number | null)[]) =>
  seats.reduce((now: ShipState, seat) => voted(thrownByAll(now, 'M'), Array(8).fill(seat ?? 'nobody')), state);

// A seat voted out sits out the next round and can't be chosen in it, so catching the same Fizzler
// twice needs a round in between. The last-round case shows that a final catch beats the clock.
it.each([
  ['one Fizzler, twice', { 0: 20 }, [0, null, 0], 'catches'],
  ['one Fizzler, in the last round', { 0: 20 }, [0, null, null, 0], 'catches'],
  ['one Fizzler, once', { 0: 20 }, [0, 1, 2, 3], 'time'],
  ['both Fizzlers', { 0: 20, 1: 19 }, [0, 1, 0], 'catches'],
  ['two catches of two Fizzlers', { 0: 20, 1: 19 }, [0, null, 1, null], 'time'],
])('votes out %s', (_, leaks, outs, how) => {
  const state = aboard(8, leaks);
  const nFizz = Object.keys(leaks).length;
  // Eight players would normally have two Fizzlers and need three catches, so both figures are
  // fitted to the case.
  Object.assign(state, { nFizz, need: nFizz + 1 });
  const over = votedOut(state, outs);
  expect(over).toMatchObject({ over: true, how, round: outs.length });
  expect(step(over, { type: 'dart', dart: parse('S1') })).toBe(over);
});

it('lets a game take back this round’s darts alone, and the warm-up’s last until a card is seen', () => {
  const start = begun(4);
  const dealt = thrownByAll(start);
  const round = looked(dealt);
  const voting = thrownByAll(round);
  const seen = step(dealt, { type: 'peek', id: 2 });
  // In turn: no dart yet, a card already seen, a round without darts, and a vote under way.
  expect([start, seen, round, voting].map(canUndo)).toEqual([false, false, false, false]);
  expect([thrown(start, 'S1'), dealt, thrown(round, 'S1')].map(canUndo)).toEqual([true, true, true]);
  // Quite different warm-up darts still lead to the same cards, as the deal draws on the seed
  // alone.
  expect(thrownByAll(begun(4), 'T20').hidden).toEqual(dealt.hidden);
});

it('refuses ballots and looks that are not open', () => {
  const dealt = step(thrownByAll(begun(4)), { type: 'peek', id: 1 });
  // Seat 1 has looked already, 4 and -1 are no seats, and the string shows that ids are not
  // converted.
  for (const id of [1, 4, -1, '2', undefined]) expect(step(dealt, { type: 'peek', id })).toBe(dealt);
  const voting = step(thrownByAll(aboard(4)), { type: 'voteTimeout', voter: 0 });
  // In turn: a voter whose time ran out, a vote for oneself, an unknown choice, a choice given as
  // text, and an unknown voter.
  for (const [voter, choice] of [
    [0, 1],
    [1, 1],
    [1, 9],
    [1, '2'],
    [9, 1],
  ]) {
    expect(step(voting, { type: 'vote', voter, choice })).toBe(voting);
  }
  expect(thrown(voting, 'S1')).toBe(voting);
});

describe('secrets', () => {
  /** Two games alike but for who is who, as long as nothing has leaked. */
  const games = [aboard(8, { 0: 20, 5: 19 }), aboard(8, { 3: 12, 6: 11 })] as const;

  it('shows and tells the same of two games that differ in their roles alone, until the end', () => {
    let [one, other] = games;
    other.hidden.jobs = [null, 1, 2, 2, 1];
    const both = (act: (state: ShipState) => ShipState) => {
      [one, other] = [act(one), act(other)];
      // Events are compared even on the last step, but the public view only while the game runs,
      // because afterwards it reveals the roles.
      expect([other.over, other.events]).toEqual([one.over, one.events]);
      if (!one.over) expect(publicView(other)).toEqual(publicView(one));
    };
    for (const round of range(1, ROUNDS)) {
      // A 7 is no leak number and no job number, so the differing roles leave no trace. The puffs
      // end at 450, short of the 520 that would finish the game early.
      while (one.phase === 'throw') both((state) => thrown(state, 'S7'));
      while (one.phase === 'vote' && one.round === round) {
        const voter = one.vote?.voters.find((seat) => !(seat in (one.vote?.cast ?? {}))) ?? 0;
        // Seat 4 is crew in both games, so sending it out in round 2 counts as a catch in neither.
        both((state) => step(state, { type: 'vote', voter, choice: round === 2 && voter !== 4 ? 4 : 'nobody' }));
      }
    }
    expect([one.over, publicView(one).reveal?.fizzlers]).toEqual([
      true,
      [
        { id: 0, leak: 20 },
        { id: 5, leak: 19 },
      ],
    ]);
  });

  it('gives every seat four lines, of which only its own Fizzler tells', () => {
    const [state] = games;
    state.hidden.jobs = [null, 1, 2, 2, 0];
    expect(privateView(state, 0)).toEqual(['You are a FIZZLER', 'Your leak number: 20', 'Partner: P6', NO_JOB]);
    expect(privateView(state, 1)).toEqual(['You are CREW', 'Your number: -', 'Partner: -', JOB_LINE]);
    // With 2 as the last argument the job line moves from seat 1 to seat 2, in step with the
    // second round's job.
    expect([privateView(state, 1, 2)?.[3], privateView(state, 2, 2)?.[3]]).toEqual([NO_JOB, JOB_LINE]);
    expect(privateView(begun(8), 0)).toBeNull();
  });

  it('tells at the end who had a sharp eye, and hides whom the last vote sent out', () => {
    const over = votedOut(aboard(4, { 0: 20 }), [null, null, null, 0]);
    // The public event and log keep quiet about the last vote, while the final reveal names seat
    // 0.
    expect(over.events.find(({ t }) => t === 'voteResult')).toMatchObject({ out: null, last: true });
    expect(publicView(over).log.at(-1)?.out).toBeNull();
    const { rounds, sharpestEye, smoothest, votesFor } = finalReveal(over);
    expect(rounds.at(-1)?.out).toBe(0);
    expect([sharpestEye, smoothest, votesFor]).toEqual([[1, 2, 3], [0], [3, 0, 0, 0]]);
  });
});
