/*
 * Runs the whole game on the kit's bench, from darts through the telling of events to HUD and
 * scene calls. Fake timers let the pauses pass at once and make moments between them testable. The
 * last test loads a scene that notes its calls and returns fixed lengths.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { bench, notingScene, opened } from '../kit/test-bench';
import type { KitScene } from '../kit/types';
import game from './game';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// On the sausage S5 feeds 5 + 15 = 20 chips, more than the 12 of S12, so the second reading wins
// although its number is lower.
it('takes the reading that feeds most chips, sausage and all', async () => {
  const { runner, now } = await opened(game);
  runner.state.value = { ...now().state, sausage: 5 };
  expect(runner.best(darts('S12 S5'))).toBe(1);
});

it('calls the next gull up to an empty visit, also while double helpings are told', async () => {
  const { throwDarts, settle, now, runner } = await opened(game);
  throwDarts('MISS MISS MISS');
  await settle();
  throwDarts('S20 S20');
  await settle();
  expect(now().hud.tiles?.[1]).toMatchObject({ k: 'This visit' });
  // Two S20 make 40; it is more if the sausage happens to lie on 20.
  expect(now().hud.tiles?.[1]?.v).toBeGreaterThanOrEqual(40);
  throwDarts('S20');
  // Small steps stop soon after the call for the next gull, while the banner is still up; running
  // all timers would go past it.
  while (runner.called.value !== runner.state.value) await vi.advanceTimersByTimeAsync(50);
  await vi.advanceTimersByTimeAsync(50);
  expect(runner.display.banner.value?.title).toBe('DOUBLE HELPINGS');
  expect([now().hud.who?.name, now().hud.tiles?.[1]?.v]).toEqual(['Name 1 to throw', 0]);
});

it('crowns a gull that the last dart has filled once it has sunk into its deckchair', async () => {
  const { runner, launch, throwDarts } = bench(game, { hostSeed: () => 5 });
  const lengths = { play: 0, setTask: 0, feed: 1350, miss: 2200, full: 3300, celebrate: 2600 };
  const { scene, calls } = notingScene<KitScene>(lengths);
  runner.stage.load(() => scene as never);
  launch(2, { length: 'quick', helpings: 'off' });
  throwDarts('MISS MISS MISS T20 S1');
  await vi.runAllTimersAsync();
  throwDarts('T20');
  while (!calls.includes('full 1')) await vi.advanceTimersByTimeAsync(50);
  // About 100 ms before the 3300 of `full` are over there must be no crown yet; 200 ms later there
  // must be one.
  await vi.advanceTimersByTimeAsync(lengths.full - 100);
  expect(calls).not.toContain('celebrate 1');
  await vi.advanceTimersByTimeAsync(200);
  expect(calls).toContain('celebrate 1');
});
