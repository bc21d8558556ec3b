/*
 * Checks the rules by running short scripts of shots through `init` and `reduce`, with no screen
 * and no clock. `play` folds the steps over the state, and `kinds` and `event` read the events it
 * ends with. `reduce` starts a new list for each step it accepts, so those are the events of the
 * last one only. Targets come from the seed, and "lock" lands on whatever Target is drawn, so a
 * script needn't know it.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import type { GameOptions } from '../kit/types';
import { cpuAim, optsOf, RozoViLogic, SOLO_MAX, standings, stars } from './logic';
import type { RozoViState } from './state';

/**
 * The default seed makes the Targets the same in each run.
 */
function game(seats: number, opts: GameOptions = {}, seed = 1): RozoViState {
  const players = range(1, seats).map((n) => ({ name: `P${n}`, color: '', cpu: null }));
  return RozoViLogic.init({ players, opts, seed, rematch: null });
}

/** Shot labels; "next" ends the visit, and "lock" is a dart that lands on the Target. */
const play = (state: RozoViState, steps: string): RozoViState =>
  steps.split(' ').reduce((now, step) => {
    if (step === 'next') return RozoViLogic.reduce(now, { type: 'next' });
    // Half of the Target isn't always whole, a bull's pull always reaches.
    const near = step === 'lock' ? charged(now, now.target - 1) : now;
    // `parse` may give null where the action wants undefined, hence the `??`.
    return RozoViLogic.reduce(near, { type: 'dart', dart: parse(step === 'lock' ? '25' : step) ?? undefined });
  }, state);

/** As if the side at the throw had this Charge. */
const charged = (state: RozoViState, charge: number): RozoViState => ({
  ...state,
  sides: state.sides.map((side, index) => (index === state.curSide ? { ...side, charge } : side)),
});

const kinds = ({ events }: RozoViState) => events.map(({ t }) => t).join(' ');
const event = <T extends string>({ events }: RozoViState, t: T) => events.find((each) => each.t === t);

it('seats five and more in pairs, and deals them rounds by their robots', () => {
  // One or two sides play three rounds and more sides two. Eight seats make four pairs, so they
  // get two as well.
  expect([1, 2, 3, 8].map((seats) => game(seats).rounds)).toEqual([3, 3, 2, 2]);
  expect(game(5).sides.map(({ name }) => name)).toEqual(['P1 & P2', 'P3 & P4', 'P5']);
});

it('reads the launch options, whatever they are', () => {
  expect(optsOf({}, 1)).toEqual({
    rounds: 3,
    diff: 'mixed',
    tiers: [1, 2, 3],
    visits: 3,
    bull: true,
    start: 'random',
    hint: false,
  });
  expect(optsOf({ rounds: 4, diff: '2', visits: 4, bull: 'off', start: 'zero', hint: 'on' }, 1)).toEqual({
    rounds: 4,
    diff: '2',
    tiers: [2, 2, 2, 2],
    visits: 4,
    bull: false,
    start: 'zero',
    hint: true,
  });
  // 99 is cut to the most allowed, 4. "x" and "y" aren't numbers, so the usual ones stand in: tier
  // 1 for each round, and 3 visits.
  expect(optsOf({ rounds: 99, diff: 'x', visits: 'y' }, 4)).toMatchObject({
    rounds: 4,
    tiers: [1, 1, 1, 1],
    visits: 3,
  });
});

it('draws each Target from its tier, the same from the same seed', () => {
  // Nine passes use up three rounds of three visits, which starts the fourth round and so puts all
  // four into the history.
  const targets = (seed: number) => play(game(1, { rounds: 4 }, seed), Array(9).fill('next').join(' ')).history;
  // `init` turns a seed of 0 into 1, so these two games must agree.
  expect(targets(0)).toEqual(targets(1));
  for (const seed of range(1, 200)) {
    const [one, two, three, four] = targets(seed).map(({ start, target }) => ({ start, target }));
    expect([one, two, three, four].every((round) => round && round.start >= 1 && round.start <= 9)).toBe(true);
    expect(one?.target).toBeGreaterThanOrEqual(20);
    expect(one?.target).toBeLessThanOrEqual(60);
    expect(two?.target).toBeGreaterThanOrEqual(61);
    expect(two?.target).toBeLessThanOrEqual(150);
    // Mixed tiers rise by one a round and stop at the third, so rounds three and four share a
    // range.
    for (const late of [three, four]) {
      expect(late?.target).toBeGreaterThanOrEqual(151);
      expect(late?.target).toBeLessThanOrEqual(400);
    }
  }
  expect(game(1, { start: 'zero' })).toMatchObject({ start: 0, sides: [{ charge: 0 }] });
});

describe('a visit', () => {
  it.each([
    ['S1', 'dart', null],
    ['S1 S5 MISS', 'dart end visit', { reason: 'darts', darts: 3, soClose: false }],
    ['next', 'end visit', { reason: 'next', darts: 0 }],
    ['S1 next', 'end visit', { reason: 'next', darts: 1 }],
    ['MISS lock', 'dart lock end visit', { reason: 'lock', darts: 2, gap: 0, soClose: false }],
  ])('of %s', (steps, events, end) => {
    const state = play(game(2), steps);
    // A visit that has ended shows in two ways: the other side is up, and `vid` has gone from 1 to
    // 2.
    expect([kinds(state), state.curSide, state.vid]).toEqual([events, end ? 1 : 0, end ? 2 : 1]);
    if (end) expect(event(state, 'end')).toMatchObject(end);
  });

  it('is so close up to 3 away', () => {
    const from = game(2);
    // The Charge is put above the Target to show that overshooting counts as near too.
    const gaps = [1, 3, 4].map((gap) => play(charged(from, from.target + gap), 'next'));
    expect(gaps.map((state) => event(state, 'end'))).toMatchObject([
      { gap: 1, soClose: true },
      { gap: 3, soClose: true },
      { gap: 4, soClose: false },
    ]);
  });
});

it('skips a robot that has locked, and ends the round when all have', () => {
  // Side 0 passes, side 1 locks and side 2 passes, which brings the second visit back to side 0.
  const oneLocked = play(game(3), 'next lock next');
  expect(oneLocked.curSide).toBe(0);
  // Side 1 has locked, so side 2 follows side 0 directly.
  expect(play(oneLocked, 'next').curSide).toBe(2);
  // The last open side locks with a visit still to spare, and the round ends in that same step.
  // All three needed one dart, so all three are the fastest.
  const state = play(oneLocked, 'lock lock');
  expect(kinds(state)).toBe('dart lock end roundEnd round visit');
  expect(event(state, 'roundEnd')).toMatchObject({ fastest: [0, 1, 2], fastDarts: 1 });
  // The second player opens the second round.
  expect([state.round, state.curSide, state.order]).toEqual([2, 1, [1, 2, 0]]);
});

it('gives the lock with the fewest darts of the round 2 more', () => {
  // Both sides lock with their second dart, and a tie gives the bonus to both: 10 + 2 = 12.
  const state = play(game(2, { visits: 2 }), 'MISS lock MISS lock');
  expect(event(state, 'roundEnd')).toMatchObject({
    fastDarts: 2,
    res: [
      { total: 12, lockDarts: 2, fast: true },
      { total: 12, lockDarts: 2, fast: true },
    ],
  });
  // Here the first side needs three darts and the second two, so only the second gets the 2 more.
  const slower = play(game(2, { visits: 2 }), 'MISS MISS lock MISS lock');
  expect(slower.sides.map(({ pts }) => pts)).toEqual([10, 12]);
});

it('lets a pair take turns, also in the next round', () => {
  let state = game(5);
  const seats: number[] = [];
  while (!state.over && state.phase === 'play') {
    seats.push(state.cur);
    state = play(state, 'next');
  }
  // Round one runs 024, 134, 024. Round two is opened by the second pair, and since seat 2 threw
  // last for it, seat 3 starts: the turn within a pair isn't reset between rounds.
  expect(seats.join('')).toBe('024134024341240341');
});

it('gives a perfect player alone three stars', () => {
  // Each lock is also the fastest, as there is no rival: three rounds of 10 + 2 make 36.
  const state = play(game(1), 'lock lock lock');
  expect([kinds(state), state.sides[0]?.pts, state.how]).toEqual(['dart lock end roundEnd over', SOLO_MAX, 'points']);
  expect(event(state, 'over')).toMatchObject({ winners: [0], stars: 3 });
  // The values lie on and just below the limits: 8, 18 and 28 each earn a star more, while 7 and
  // 17 don't yet.
  expect([7, 8, 17, 18, 28].map(stars)).toEqual([0, 1, 1, 2, 3]);
  // A finished game gives back the very same object, not an equal copy.
  expect(RozoViLogic.reduce(state, { type: 'next' })).toBe(state);
});

describe('the end', () => {
  /** Before the last visit of two players, who have left the same gaps so far. */
  const last = (...figures: object[]) => {
    const state = play(game(2, { rounds: 1, visits: 1 }), 'next');
    // Both sides stand at the start Charge, so the last round adds the same to each and only the
    // figures laid over them can decide.
    const sides = state.sides.map((side, index) => ({ ...side, ...figures[index] }));
    return play({ ...state, sides }, 'next');
  };

  // Points go before exact hits, and those before the gaps. In the last row the first side has the
  // greater sum of gaps, so the second wins.
  it.each([
    [{ pts: 4 }, { rozoVis: 1 }, 0, 'points'],
    [{}, { rozoVis: 1 }, 1, 'rozovis'],
    [{ gapSum: 1 }, {}, 1, 'gaps'],
  ])('%o against %o', (one, other, winner, how) => {
    const state = last(one, other);
    expect([state.winner, state.how, standings(state)[0], kinds(state)]).toEqual([
      winner,
      how,
      winner,
      'end roundEnd over',
    ]);
  });

  it('is a shoot-off among sides that are level, until one is ahead', () => {
    const first = last();
    expect([kinds(first), first.shoot?.sides, first.phase]).toEqual(['end roundEnd shoot visit', [0, 1], 'shoot']);
    expect(RozoViLogic.reduce(first, { type: 'next' })).toBe(first);
    expect(cpuAim(first)).toEqual({ segment: 20, multiplier: 3 });
    // Two misses are level again, which starts a second shoot-off with the same sides.
    const again = play(first, 'MISS MISS');
    expect([kinds(again), again.shoot?.n]).toEqual(['shootDart shootEnd shoot visit', 2]);
    // The bullseye is 50 and treble 17 is 51, so the second side wins by one.
    const won = play(again, 'BULL T17');
    expect([kinds(won), won.winners, won.how]).toEqual(['shootDart shootEnd over', [1], 'shoot']);
    expect(standings(won)).toEqual([1, 0]);
  });
});
