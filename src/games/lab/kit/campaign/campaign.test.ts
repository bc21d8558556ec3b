/*
 * Covers a five-step Campaign from group names through to the list of wins. The rows feed it what
 * a device might have stored, including missing, broken and overlong data, and check which steps
 * open, which one is played and what is kept. The campaign itself holds no progress, so one
 * instance serves nearly all the tests.
 */
import { expect, it } from 'vitest';
import { range } from '../../../../common/numbers';
import { Campaign, groupKey, type Outcome } from './campaign';

type Game = Outcome & { score: number; players: { name: string }[] };

const open = (best?: number) =>
  new Campaign<Game, 'score'>({
    key: 'steps',
    option: 'step',
    steps: [1, 2, 3, 4, 5],
    flags: 'won',
    nobody: 'team',
    outcome: (game) => game,
    wins: {
      key: 'teams',
      figures: ['score'],
      compare: (a, b) => b.score - a.score,
      ...(best && { best }),
    },
  });
const campaign = open();
const players = [{ name: 'Ann' }, { name: 'Bob' }];
const game = (step: number, won = true, stars = 1, score = 100): Game => ({
  group: 'ann',
  step,
  won,
  stars,
  score,
  players,
});
/**
 * One character for each step, so "x-x" stands for won, not won, won.
 */
const flags = (text: string) => ({ ann: { won: [...text].map((flag) => flag === 'x') } });

it.each([
  [['Player 2', ' player 1'], 'player 1 · player 2'],
  [['PLAYER 1 ', 'Player 2', 'player 1'], 'player 1 · player 1 · player 2'],
  [['', ' ', undefined], 'team'],
])('names the group %j', (names, key) => {
  expect(groupKey(names, 'team')).toBe(key);
});

// With "x-x" the first gap is at place 1, so steps 1 and 2 are open; step 3 is locked and gives
// way to 2. Flags beyond the fifth step are dropped.
it.each([
  [undefined, 'next', 1, 1],
  ['broken', 5, 1, 1],
  [flags('xx'), 'next', 3, 3],
  [flags('xx'), '2', 3, 2],
  [flags('xx'), 5, 3, 3],
  [flags('x-x'), 3, 2, 2],
  [flags('xxxxxxx'), 'next', 5, 5],
])('with %j, "%s" of %i open steps is step %i', (stored, wanted, count, step) => {
  expect(campaign.unlocked(stored, 'ann')).toEqual(range(1, count));
  expect(campaign.pick(stored, 'ann', wanted)).toBe(step);
});

it.each([
  [false, 5, 2],
  [true, 5, 5],
  [true, 'next', 1],
])('opens a game (online: %j) that asks for %s at step %i, as both devices of a match must', (online, step, played) => {
  const players = [{ name: ' ANN', color: '', cpu: null }];
  const config = { players, opts: { step }, seed: 1, rematch: null };
  // The stored win opens step 2, so offline a wish for 5 falls back to 2.
  const kept = online ? undefined : [flags('x'), []];
  expect(campaign.prepare(config, { kept, online }).opts).toEqual({ step: played, group: 'ann' });
});

it('keeps the most stars of a step and every other group, and changes nothing after a loss', () => {
  // A group called "constructor" must be treated as stored data, not as an object's built-in
  // property.
  const others = { bob: { won: [true] }, constructor: { won: [true] } };
  const stored = campaign.record(campaign.record(others, game(1, true, 3)), game(1, true, 2));
  expect(stored).toEqual({ ...others, ann: { won: [true, false, false, false, false], stars: [3, 0, 0, 0, 0] } });
  expect(campaign.record(stored, game(2, false, 0))).toEqual(stored);
});

it('tells what a game has opened, and which of the wins it is', () => {
  const { after } = campaign.kept;
  const before = [flags('x'), [{ group: 'bob', names: 'Bob', score: 500, ts: 1 }, { names: 'broken' }]];
  const won = game(2);
  // The broken win has no figures and is dropped. This game's win is found by its time, which is
  // not among those kept before.
  expect(campaign.news(won, { before, now: after(before, won) })).toMatchObject({
    unlocked: 3,
    wins: [{ names: 'Bob' }, { names: 'Ann, Bob', group: 'ann', score: 100 }],
    own: { names: 'Ann, Bob' },
  });
  const again = game(1);
  expect(campaign.news(again, { before, now: after(before, again) }).unlocked).toBeUndefined();
  const lost = game(2, false);
  expect(campaign.news(lost, { before, now: after(before, lost) })).toMatchObject({ own: undefined, wins: [{}] });
});

it.each([
  [undefined, 300, 'oldest hidden', 5],
  [3, 3, 'worst', 3],
] as const)('with %j to keep, a full list of %i gives up its %s win', (best, most, _, gone) => {
  // Without a limit, the new 999 and times 1 to 4 are the five shown, so time 5 is the oldest that
  // may go.
  const { after } = open(best).kept;
  // Each is worse than the one before it.
  const full = range(1, most).map((ts) => ({ group: '', names: '', score: 900 - ts, ts }));
  const [, wins] = after([{}, full], game(1, true, 1, 999)) as [unknown, { ts: number }[]];
  expect(wins).toHaveLength(most);
  expect(wins.map(({ ts }) => ts)).not.toContain(gone);
});
