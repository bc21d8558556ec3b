import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import game from './game';
import { QUARTERS } from './logic';
import type { QuizState } from './state';

beforeEach(async () => {
  vi.useFakeTimers();
  await game.loading();
});
afterEach(() => void vi.useRealTimers());

async function open(online = false) {
  const keep = memoryStore();
  keep.setJson(game.kept.key, ['gen-e-01']);
  const { runner, launch, throwDarts } = bench(game, { keep, online: () => online });
  runner.stage.goFlat();
  launch(['Ann', 'Ben'], { timer: 'off' });
  await vi.advanceTimersByTimeAsync(5000);
  const state = () => runner.state.value as QuizState;
  const miss = () => throwDarts(`S${QUARTERS[(state().q.correct + 1) % 4]?.heart}`);
  return { runner, keep, state, miss };
}

it('goes on to the next question by itself, and not while the rules are being read', async () => {
  const { runner, state, miss } = await open();
  miss();
  await vi.advanceTimersByTimeAsync(4000);
  expect(state().phase).toBe('done');
  runner.display.helpOpen.value = true;
  await vi.advanceTimersByTimeAsync(20_000);
  expect(state().phase).toBe('done');
  runner.display.helpOpen.value = false;
  await vi.advanceTimersByTimeAsync(600);
  expect(state()).toMatchObject({ phase: 'play', visitId: 2, side: 1 });
});

it('shows a verdict only after its drum roll', async () => {
  const { runner, state, miss } = await open();
  const shown = () => Object.values(runner.view.value?.marks ?? {});
  miss();
  await vi.advanceTimersByTimeAsync(500);
  expect([state().q.right, shown()]).toEqual([false, ['locked']]);
  expect(JSON.stringify(runner.hud(state(), runner.view.value as never).aim)).toContain('LOCKED IN');
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown().sort()).toEqual(['reveal', 'wrong']);
});

it.each([false, true])('remembers what has been asked on this device (online: %s)', async (online) => {
  const { keep, state, miss } = await open(online);
  expect(state().used).toHaveLength(online ? 1 : 2);
  miss();
  // Online, where nothing is held against a question, the draw may fall on the same one.
  expect(keep.getJson(game.kept.key)).toEqual([...new Set(['gen-e-01', state().q.id])]);
});
