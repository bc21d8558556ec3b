/*
 * Plays whole stretches of the game in the 2D view and checks what players see: banners, HUD
 * texts, ticked tables and saved results. `open` launches a game with a fixed table seed,
 * `throwDarts` adds darts, and `settle` lets the events play out and returns their banners. Fake
 * timers drive the pace, so a check made before settling sees the view still behind the state.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import game from './game';
import { aimOf } from './task';

// Wrapped in `void` so that the hook returns nothing; Vitest would treat a returned function as a
// cleanup.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** A banquet in the 2D view, with the heat on 20 1 18 4 13. */
async function open(options = {}, keep = memoryStore(), names = ['Ann', 'Bob', 'Cy', 'Dee']) {
  const table = bench(game, { keep });
  const { runner, banners, settle, now } = table;
  // Must come before the launch, so that the opening is already played without a scene.
  runner.stage.goFlat();
  table.launch(names, { pick: 'auto', tableSeed: 1, ...options });
  const opening = [...banners, ...(await settle())];
  const state = () => now().state;
  /** Plays perfectly to the end. */
  const winIt = async () => {
    // Throws at whatever `aimOf` suggests for the current state, without waiting for the
    // animations; only the end is settled.
    while (!state().over) runner.intake.take(aimOf(state()));
    return settle();
  };
  return { ...table, opening, state, winIt };
}

it('names the booking and every change of thrower, but not the first', async () => {
  const { opening, throwDarts, settle } = await open();
  expect(opening).toEqual(['VILLAGE HALL SUPPER / The plain rules. · 5 rounds']);
  throwDarts('T20 T20 T20');
  expect(await settle()).toEqual([
    'CHOP CHOP / +3 · T20 · 3/9',
    'CHOP CHOP / +3 · T20 · 6/9',
    'CHOP CHOP / +3 · T20 · 9/9',
    'Bob to cook / COOK · ROUND 1 OF 5',
  ]);
  throwDarts('T20');
  expect(await settle()).toEqual(['SIZZLE / +3 portions · T20 · 3/6 cooked']);
});

it('shows stocks with their events, and then what to aim at', async () => {
  const { throwDarts, now, settle } = await open();
  throwDarts('T20 T20 T20');
  const stocks = (crate: string) => ({ tiles: [{ v: '1/5' }, { v: crate }, { v: '0/6' }] });
  // The darts are in but nothing has landed, so the crate still reads 0/9.
  expect(now().hud).toMatchObject(stocks('0/9'));
  await settle();
  expect(now().hud).toMatchObject({
    who: { name: 'Bob to cook', sub: 'Soup · Village Hall Supper' },
    aim: { k: 'COOK · HEAT A', text: 'Heat quarter 20, 1, 18, 4, 13 or a bull. Treble cooks 3' },
    pills: [{ v: 'CHOP' }, { v: 'COOK', on: true }, { v: 'SERVE' }, { v: 'SERVE' }],
    ...stocks('9/9'),
  });
});

it('ticks the tables that a bullseye serves in their own course, also where the next dart is early', async () => {
  const { throwDarts, runner, state, now, settle } = await open();
  while (!state().courses[0]?.served.length) runner.intake.take(aimOf(state()));
  await settle();
  // The miss is thrown while the bullseye is still being shown.
  throwDarts('BULL MISS');
  const ticks = new Set<string>();
  // Samples the view every 100 ms for three seconds. The set drops repeats and keeps first-seen
  // order, so it lists the stages that the ticks went through.
  for (let ms = 0; ms < 3000; ms += 100) {
    const { served } = now().view;
    ticks.add(served.map((tables) => tables.length).join(' '));
    await vi.advanceTimersByTimeAsync(100);
  }
  // The bullseye's two tables are ticked one after the other, and both in the first course.
  expect([...ticks]).toEqual(['1 0 0', '2 0 0', '3 0 0']);
});

it('opens the next booking to the group that has won, once, however often the last dart is thrown', async () => {
  const keep = memoryStore();
  const { winIt, runner, settle, state } = await open({}, keep);
  expect(await winIt()).toContain(`DIREVUZ SERVED / ★★★ · team score ${state().score}`);
  // Takes back the winning dart, which is then thrown again: the win is reached twice.
  runner.undo();
  expect(state().over).toBe(false);
  runner.intake.take(aimOf(state()));
  await settle();
  expect(keep.getJson('razivoz-odiraz-circuit')).toEqual({
    'ann · bob · cy · dee': { won: [true, false, false, false, false], stars: [3, 0, 0, 0, 0] },
  });
  // Matching an array also checks its length, so a second entry for the repeated win would fail.
  expect(keep.getJson('razivoz-odiraz-teams')).toMatchObject([{ names: 'Ann, Bob, Cy, Dee', booking: 1, dropped: 0 }]);
  runner.rematch();
  expect(state().booking).toBe(2);
  // Other names make another group with no wins yet, so asking for booking 5 gives booking 1.
  expect((await open({ booking: 5 }, keep, ['Ann', 'Bob'])).state().booking).toBe(1);
});
