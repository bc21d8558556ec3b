/*
 * Plays whole rounds on a test bench with fake time and checks what the HUD tells, what is kept
 * and what a scene is given on restoring. Darts are thrown as text, and time must then be let run
 * before the screen has caught up with the rules. A store can be handed on from one table to the
 * next, to see what a later game finds there.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { memoryStore } from '../../../common/storage';
import { sessionsOf } from '../kit/sessions';
import { bench } from '../kit/test-bench';
import game from './game';
import { mapOf } from './kept';

// Must be in place before a table is opened, or its waits would run in real time.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function opened(options = {}, names = ['Ann'], keep = memoryStore()) {
  const table = bench(game, { hostSeed: () => 1, keep });
  const { runner, launch, now } = table;
  runner.stage.goFlat();
  launch(names, options);
  return {
    ...table,
    hud: () => now().hud,
    keep,
    stored: () => keep.getJson('plix-rorud-avodar-post'),
    // The async form lets promises go on between timers, which the event handlers need, as they
    // await one pause after another.
    settle: () => vi.advanceTimersByTimeAsync(30_000),
  };
}

it('tells what was found when the parcel is there, and then the way', async () => {
  const { hud, throwDarts, settle } = opened();
  await settle();
  // The score moves with each dart, while the found tile stays at 0/0 until the visit is over.
  const told = () => [hud().aim?.k, hud().aim?.text, hud().tiles?.[1]?.v, hud().readout?.v];
  expect(told()).toEqual(['FIND', '1 · Onewick', '0/0', '0']);
  throwDarts('S20');
  await settle();
  expect(told()).toEqual(['DIRECTIONS', 'You hit 20. Onewick is 1 door clockwise.', '0/0', '1']);
  throwDarts('S1');
  await settle();
  expect(told()).toEqual(['DELIVERED', 'Hit 1 again for extra post', '0/0', '4']);
  throwDarts('MISS');
  await settle();
  expect(told()).toEqual(['FIND', '2 · Twobury', '1/1', '4']);
});

it('goes on in the next game where this one ended, and keeps an ending once', async () => {
  const { runner, stored, throwDarts, settle, keep } = opened({ stops: 5 });
  // Two bulls at 6 make 12 of the 47 points, which leaves 7 for each of the five villages. With a
  // third bull in place of the miss it is 53, and only that ending may remain in the store.
  throwDarts([...range(1, 5).map((n) => `S${n} S${n} S${n}`), 'BULL BULL MISS'].join(' '));
  await settle();
  expect(runner.display.outcome.value?.results.title).toBe('ANN: 47 POINTS');
  runner.undo();
  throwDarts('BULL');
  await settle();
  expect(sessionsOf(stored(), 'Ann').map(({ score }) => score)).toEqual([53]);
  expect(mapOf(stored(), 'Ann')).toEqual(Object.fromEntries(range(1, 5).map((n) => [n, [1, 1]])));
  runner.rematch();
  expect(runner.state.value?.stops).toEqual([6, 7, 8, 9, 10]);
  // Two of one name share what is known of it.
  const { runner: two, throwDarts: both, settle: later } = opened({ stops: 1 }, ['Ann', 'Ann'], keep);
  // Village 6 is visited by both and found by one, hence [2, 1]. Their two sessions join the one
  // from the first game.
  both('S6 MISS MISS MISS MISS MISS BULL MISS MISS MISS MISS MISS');
  await later();
  expect(two.state.value?.over).toBe(true);
  expect(mapOf(stored(), 'Ann')[6]).toEqual([2, 1]);
  expect(sessionsOf(stored(), 'Ann')).toHaveLength(3);
});

it('keeps the flag of a delivery when a later dart of its visit is taken back', async () => {
  const { throwDarts, settle, runner, now, ctx } = opened();
  throwDarts('S1 S20');
  await settle();
  runner.undo();
  const restore = vi.fn();
  // After the undo the visit is still open, so the state has no flag yet and this one must come
  // from the delivery in the visit.
  game.restore({ ...ctx, scene: { restore } as never }, now().state);
  expect(restore).toHaveBeenCalledWith(expect.objectContaining({ flags: [[1, 0]] }));
});
