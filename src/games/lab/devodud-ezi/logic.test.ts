/*
 * Checks the rules without any scene: what a dart is worth, how visits, rounds and bonuses add up,
 * and how a game ends. Games are played from short step strings, with the craving held at 20 so
 * that the sums can be foretold. The events looked at are those of the last step, since each
 * accepted step starts a new list.
 */
import { expect, it } from 'vitest';
import { parse } from '../../show/parse';
import { kinds, rules, the } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { lit, worth } from './craving';
import { DevodudEziLogic } from './logic';
import type { FeastState } from './state';

/** He always craves 20. */
const { game, play } = rules(DevodudEziLogic, (state) => ({ ...state, craving: 20 }));

// Around 20 lie 5 and 1, and beyond them 12 and 18. A single is worth 3 on the craving, 2 next
// door and 1 one further, and a double adds one, a treble two. In the narrow zone 18 is already a
// crumb.
it.each([
  ['T20', 'wide', 'yum', 5],
  ['D1', 'wide', 'nearly', 3],
  ['S18', 'wide', 'nearly', 1],
  ['T12', 'wide', 'nearly', 3],
  ['S18', 'narrow', 'crumb', 0],
  ['T4', 'wide', 'crumb', 0],
  ['25', 'narrow', 'jelly', 2],
  ['BULL', 'wide', 'cherry', 4],
  ['MISS', 'wide', 'miss', 0],
] as const)('takes %s, %s, for a %s of %i', (label, zone, kind, yums) => {
  const dart = parse(label);
  expect(dart && worth(dart, 20, zone)).toMatchObject({ kind, yums });
});

it('lights the craving and its neighbours', () => {
  expect(lit(20, 'wide')).toEqual([[20], [5, 1], [12, 18]]);
  expect(lit(5, 'narrow')).toEqual([[5], [12, 20]]);
  expect(lit(0, 'wide')).toEqual([]);
});

// The third row of sums: 3 + 2 + 2 for the darts and 2 for a full tum make 9, while a crumb or a
// miss among the food spoils that bonus. Crumbs outlast the round: three from the first visit and
// one from the next make the four that a burp takes by default. A skipped visit earns no bonus,
// though both its darts were eaten.
it.each([
  // darts, options, yums, crumbs, the events of the last
  ['S20 D20', {}, 7, 0, 'dart'],
  ['S20 S5 25', {}, 9, 0, 'dart bonus visit'],
  ['MISS MISS MISS', {}, 1, 0, 'dart bonus visit'],
  ['S20 S5 S3', {}, 5, 1, 'dart visit'],
  ['S20 S5 MISS', {}, 5, 0, 'dart visit'],
  ['S3 S3 S3', { burp: 3 }, 2, 0, 'dart burp visit'],
  ['S3 S3 S3', {}, 0, 3, 'dart visit'],
  ['S3 S3 S3 next next S3', {}, 2, 0, 'dart burp'],
  ['S20 S5 next', {}, 5, 0, 'skip visit'],
] as [string, GameOptions, number, number, string][])('%s with %j', (steps, opts, yums, crumbs, events) => {
  // Nobody gets a spoon for the round, which would come on top.
  const state = play(game({ ...opts, spoon: 'off' }), steps);
  expect([state.players[0]?.yums, state.players[0]?.crumbs]).toEqual([yums, crumbs]);
  expect(kinds(state)).toBe(events);
});

it('tells of a burping crumb before the burp empties them', () => {
  const state = play(game({ burp: 3 }), 'S3 S3 S3');
  expect(the(state, 'dart')).toMatchObject({ crumbs: 3, burp: true, total: 0 });
  expect(the(state, 'burp')).toMatchObject({ yums: 2, total: 2 });
});

// The first two ate 3 yums each and get a spoon with 1 yum more, which makes 4; the third stays at
// 2. A round in which nobody ate gives no spoon. The next round is opened by seat 1.
it.each([
  ['S20 next S20 next S5 next', [0, 1], [4, 4, 2]],
  ['next next next', undefined, [0, 0, 0]],
])('gives a golden spoon to each of the best of a round: %s', (steps, seats, yums) => {
  const state = play(game({}, 3), steps);
  expect(the(state, 'spoon')?.seats).toEqual(seats);
  expect(state.players.map((player) => player.yums)).toEqual(yums);
  expect(state).toMatchObject({ round: 2, cur: 1, first: 1 });
});

/** Rounds in which everybody passes, after these steps. */
function finished(steps: string, { seats = 2, ...opts }: GameOptions & { seats?: number } = {}): FeastState {
  let state = play(game({ rounds: 4, ...opts }, seats), steps);
  // Stops at a feed-off too, where passing is refused and the loop would never end.
  while (state.phase === 'play') state = play(state, 'next');
  return state;
}

it.each([
  ['more yums', 'next S20', {}, [1, 0]],
  ['more exact hits', 'D5 next S20', { spoon: 'off' }, [1, 0]],
  // Four yums and one exact hit each, but one spoon against two for the other.
  ['more spoons', 'S20 S5 next S20 next S3 next S5 next next next', {}, [0, 1]],
])('%s wins', (_, steps, opts, ranking) => {
  expect(finished(steps, opts)).toMatchObject({ over: true, winners: [ranking[0]], ranking, shared: false });
});

// Nobody has eaten, so four seats are level in everything and go into the feed-off.
it('settles level players by one dart each, the closest to a new craving', () => {
  const off = finished('next', { seats: 4 });
  expect(kinds(off)).toBe('skip roundEnd end off offVisit');
  // The very same object comes back, which shows that the pass was refused.
  expect(DevodudEziLogic.reduce(off, { type: 'next' })).toBe(off);

  const second = play(off, 'T20 S5 BULL S3');
  expect(kinds(second)).toBe('offDart offResult off offVisit');
  // 3 lies opposite 20, ten places away, and a bull counts as a full hit. So seats 0 and 2 tie at
  // 0 and throw again, with 1 and 3 ranked behind them by distance.
  expect(the(second, 'offResult')).toMatchObject({ dists: [0, 1, 0, 10], best: 0, still: [0, 2] });
  expect(the(second, 'off')).toMatchObject({ ids: [0, 2], n: 2, again: true });
  expect(play(second, 'S18 S1')).toMatchObject({ winners: [2], ranking: [2, 0, 1, 3], shared: false });
  // The two misses tie and bring on the third and last round. There both are equally close again,
  // so the win is shared.
  expect(play(second, 'MISS MISS S5 25')).toMatchObject({ winners: [0, 2], ranking: [0, 2, 1, 3], shared: true });
  expect(second.players.map(({ yums }) => yums)).toEqual([0, 0, 0, 0]);
});

it('never craves a number twice, and keeps to the numbers that were chosen while they last', () => {
  for (const cravings of ['low', 'high', 'random']) {
    // Three seats with three misses each use up the three rounds of the feed-off. With the eight
    // rounds before them that makes eleven cravings.
    const over = play(
      finished('next', { cravings, rounds: 8, seats: 3 }),
      'MISS MISS MISS MISS MISS MISS MISS MISS MISS',
    );
    expect(over).toMatchObject({ over: true, shared: true });
    expect(new Set(over.used).size).toBe(8 + 3);
    // Low has ten numbers, 1 to 10, so the eleventh craving must come from outside them. High
    // works the same way from 11 to 20.
    if (cravings === 'low') expect(Math.max(...over.used.slice(0, 10))).toBe(10);
    if (cravings === 'high') expect(Math.min(...over.used.slice(0, 10))).toBe(11);
  }
});

it('takes whatever options and darts it is given', () => {
  expect(game({ rounds: '8', burp: 5, zone: 'narrow', spoon: false })).toMatchObject({
    rounds: 8,
    burpAt: 5,
    zone: 'narrow',
    spoonOn: false,
  });
  // The name constructor exists on every plain object, so it would slip through a careless lookup
  // among the choices.
  expect(game({ rounds: 1e9, burp: null, zone: 3, cravings: 'constructor' })).toMatchObject({
    rounds: 6,
    burpAt: 4,
    zone: 'wide',
    cravings: 'random',
  });
  expect([game({}, 1).players.length, game({}, 9).players.length]).toEqual([2, 6]);
  // There is no 21 on the board, so the dart is taken as a miss.
  const odd = DevodudEziLogic.reduce(game(), { type: 'dart', dart: { segment: 21, multiplier: 3 } });
  expect(the(odd, 'dart')).toMatchObject({ label: 'MISS', kind: 'miss' });
});
