/*
 * Plays games on a test bench in the flat view, with timers moved on by hand, and checks banners,
 * view, results and stored runs. `open` starts a game, `lose` throws until it is over or a
 * condition holds, and `shown` lets the show catch up. Throwing and showing are separate: the
 * state changes with the dart, while banners and stored runs are looked at after the timers have
 * run.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import game from './game';
import { readRuns } from './kept';
import { results } from './results';
import type { AzorState } from './state';

const RUNS = 'zedodod-azor-leaderboard';

// The shows wait in milliseconds, so the clock has to be a fake one before a page is opened.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Moves on at least one timer before it looks, also when the runner is idle at first.
 */
async function shown({ runner }: ReturnType<typeof open>) {
  do await vi.advanceTimersToNextTimerAsync();
  while (!runner.ctx.idle);
}

/**
 * A `keep` among the changes replaces the store made here for the game, but `runs` goes on reading
 * the one made here. Tests that bring a store must read that one themselves.
 */
function open(names: string[], options = {}, changes = {}) {
  const keep = memoryStore();
  const page = bench(game, { keep, ...changes });
  page.runner.stage.goFlat();
  page.launch(names, options);
  return { ...page, state: () => page.state() as AzorState, runs: () => readRuns(keep.getJson(RUNS)) };
}

/** Throws at the first bed that costs a hat. */
function lose({ runner, state }: ReturnType<typeof open>, until = () => false): void {
  while (runner.running && !until()) {
    // Taken before the throw, to compare with. Each candidate is tried on `reduce` alone, whose
    // result is thrown away, so the trial does not touch the running game.
    const { players, cur } = state();
    // Straight on, left and right, each one and two rows ahead. If none of the six costs a hat, a
    // single 20 is thrown and the search starts again from the new square.
    const bad = ['S20', 'S11', 'S6', 'D20', 'D11', 'D6'].find((shot) => {
      const multiplier = shot[0] === 'D' ? 2 : 1;
      const dart = { segment: Number(shot.slice(1)), multiplier };
      return game.logic.reduce(state(), { type: 'dart', dart }).players[cur]?.bumps !== players[cur]?.bumps;
    });
    runner.intake.take(bad ?? 'S20');
  }
}

it('tells how far somebody got before the next one is called', async () => {
  const page = open(['Ann', 'Ben'], { mode: 'endless' });
  lose(page, () => !!page.state().players[0]?.out);
  const { runner } = page;
  // The called state trails the real one until the show gets there. Looking earlier would find the
  // display still with Ann.
  while (runner.called.value !== runner.state.value) await vi.advanceTimersToNextTimerAsync();
  expect(page.now().hud).toMatchObject({ who: { name: 'Ben to throw' }, pills: [{ v: 'BEST 0' }, { v: 0 }] });
});

it('keeps each run on the Road of the Day once, also when its end is undone', async () => {
  const page = open(['Ann', 'Ben'], { mode: 'endless' });
  lose(page);
  await shown(page);
  expect(page.runs().map(({ name, day }) => [name, day])).toEqual([
    ['Ann', 20261226],
    ['Ben', 20261226],
  ]);
  // Undo takes back the end of the game, and `lose` then plays to an end again. Storing without a
  // check for the same run would leave more than two.
  page.runner.undo();
  lose(page);
  await shown(page);
  expect(page.runs()).toHaveLength(2);
  const sheet = results(page.state(), { now: page.runs() });
  expect([sheet.kicker, sheet.sub]).toEqual([
    'ROAD OF THE DAY',
    expect.stringMatching(/^Today’s place: #[12] at this venue$/),
  ]);
});

// The list is full at 300 and two runs come in, so two old ones must go. The oldest is also the
// best, with row 90, and must not be among them: 1 + 297 + 2 is 300 again.
it('keeps the best run ever in a full list, and every run of this game at its end', async () => {
  const run = { name: 'Old', row: 1, darts: 9, ts: 0, day: 20250101 };
  const keep = memoryStore();
  keep.setJson(
    RUNS,
    range(1, 300).map((ts) => ({ ...run, ts, row: ts === 1 ? 90 : 1 })),
  );
  const page = open(['Ann', 'Ben'], { mode: 'endless' }, { keep });
  lose(page);
  await shown(page);
  expect(readRuns(keep.getJson(RUNS)).map(({ name, row }) => name + row)).toEqual([
    'Old90',
    ...Array(297).fill('Old1'),
    'Ann0',
    'Ben0',
  ]);
});

it.each([
  ['day', 'Today’s best', 14],
  ['random', 'Your best', 0],
])('beside the hats of a run on the road "%s" stands "%s"', (road, k, v) => {
  const keep = memoryStore();
  keep.setJson(RUNS, [{ name: 'Old', row: 14, darts: 9, ts: 1, day: 20261226 }]);
  const page = open(['Ann'], { mode: 'endless', road }, { keep });
  expect(page.now().hud.pills?.[1]).toMatchObject({ k, v });
});

it.each([
  ['a random road', { mode: 'endless', road: 'random' }, {}],
  ['a road without rivers', { mode: 'endless', hazards: 'rails' }, {}],
  ['an online match, whose two days may differ', { mode: 'endless' }, { online: () => true }],
])('keeps no run on %s', async (_, options, changes) => {
  const page = open(['Ann'], options, changes);
  lose(page);
  await shown(page);
  expect([page.runs(), results(page.state(), { now: [] }).kicker]).toEqual([[], 'ENDLESS']);
});

it('shows the road of whoever is called up, from the banner of a new round on', async () => {
  const { runner, state } = open(['Ann', 'Ben']);
  // Two visits of three darts make a round. Ann, at seat 0, throws single 20s and Ben misses, with
  // ten seconds before each dart for the show to finish.
  for (let dart = 0; dart < 6; dart++) {
    await vi.advanceTimersByTimeAsync(10_000);
    runner.intake.take(state().cur ? 'MISS' : 'S20');
  }
  while (!runner.display.banner.value?.title.startsWith('ROUND')) await vi.advanceTimersByTimeAsync(50);
  // Ann's clock is at 3 as each of her three darts moved her traffic on by one. Ben's darts do not
  // count for it.
  expect([runner.called.value?.cur, runner.view.value?.seat, runner.view.value?.clock]).toEqual([0, 0, 3]);
});

it('does not call a lone player who ran out of rounds a winner', async () => {
  const page = open(['Ann'], { cap: 6 });
  while (page.runner.running) page.runner.intake.take('MISS');
  await shown(page);
  const { title, kicker, rows, board } = results(page.state(), { now: [] });
  expect([title, kicker, rows?.[0]?.first, board?.[0]?.win]).toEqual(['ROW 0 OF 20', 'OUT OF ROUNDS', false, false]);
});

it('tells what decided between two who got across with as many darts', () => {
  const { state } = open(['Ann', 'Ben']);
  // The index serves as the number of bumps: 0 for Ann and 1 for Ben. All else that is set here is
  // equal, so only the bumps can decide.
  const players = state().players.map((hog, bumps) => ({ ...hog, row: 20, finished: true, finishDarts: 9, bumps }));
  const sheet = results({ ...state(), players, winners: [0], how: 'finish' }, { now: [] });
  expect(sheet.sub).toBe('Fewest darts to get across · fewest bumps');
});

it('tells of the last round before it, and of the hats left with the bump', async () => {
  const race = open(['Ann', 'Ben'], { cap: 2 });
  const visit = async ({ runner, settle }: typeof race) => {
    for (let dart = 0; dart < 3; dart++) runner.intake.take('MISS');
    return settle();
  };
  // With a cap of 2, Ann's visit is followed by Ben's, which ends round 1 and calls the last
  // round. The third visit falls within that round and must not call it again.
  await visit(race);
  expect(await visit(race)).toContain('LAST ROUND! / Furthest hedgehog wins');
  await visit(race);
  expect(await visit(race)).not.toContain('LAST ROUND! / Furthest hedgehog wins');

  const run = open(['Ann', 'Ben'], { mode: 'endless' });
  // Empties the list in place, so that only banners from here on are searched.
  run.banners.length = 0;
  lose(run);
  await shown(run);
  expect(run.banners.join()).toMatch(/to the grass · 2 hats left/);
  expect(run.banners.join()).toMatch(/to the grass · 1 hat left/);
});
