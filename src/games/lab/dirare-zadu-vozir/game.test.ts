/*
 * Plays the quiz on the kit's test bench with faked timers, and checks mainly when things happen,
 * not how points are counted. Each test starts through open, which launches a match for two and
 * lets its opening pass, then throws darts and moves the clock on. The expectations often set the
 * runner's state, which changes with the dart, against the view, which follows later.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '../../../common/storage';
import { bench } from '../kit/test-bench';
import game from './game';
import { QUARTERS } from './logic';
import type { Quarter, QuizState } from './state';

beforeEach(async () => {
  vi.useFakeTimers();
  await game.loading();
});
afterEach(() => void vi.useRealTimers());

/**
 * The store begins with one question already asked, which the last test counts on. The target of
 * miss is worked out at the moment of the throw: with C correct it is (2 + 1) % 4 = 3, the heart
 * of D, a wrong answer that ends the visit.
 */
async function open(online = false) {
  const keep = memoryStore();
  keep.setJson(game.kept.key, ['gen-e-01']);
  const { runner, launch, throwDarts } = bench(game, { keep, online: () => online });
  runner.stage.goFlat();
  launch(['Ann', 'Ben'], { timer: 'off' });
  await vi.advanceTimersByTimeAsync(5000);
  const state = () => runner.state.value as QuizState;
  const miss = () => throwDarts(`S${QUARTERS[(state().q.correct + 1) % 4]?.heart}`);
  return { runner, keep, state, miss, throwDarts };
}

it('goes on to the next question by itself, and not during a break', async () => {
  const { runner, state, miss } = await open();
  miss();
  await vi.advanceTimersByTimeAsync(4000);
  expect([state().phase, runner.turn()?.pause]).toEqual(['done', true]);
  // While the break lasts, even 20 seconds bring no new question; once it is over, 600 ms are
  // enough.
  const paused = vi.spyOn(runner.around, 'paused').mockReturnValue(true);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(state().phase).toBe('done');
  paused.mockReturnValue(false);
  await vi.advanceTimersByTimeAsync(600);
  expect(state()).toMatchObject({ phase: 'play', visitId: 2, side: 1 });
});

it('takes no answer before the question can be read', async () => {
  const { runner, miss } = await open();
  miss();
  // Waiting stops at the first step without a pause, and after 100 steps (10 seconds) at the
  // latest, so a pause that stays can't hang the test.
  for (let waits = 0; runner.turn()?.pause && waits < 100; waits++) await vi.advanceTimersByTimeAsync(100);
  expect(runner.view.value?.q).toMatchObject({ id: runner.state.value?.q.id, lock: null });
});

it('asks for no dart in the pause, and ends with the winner’s points, whoever threw last', async () => {
  const { runner, state, miss, throwDarts } = await open();
  const hud = () => runner.hud(runner.ctx.called, runner.ctx.view as never);
  const right = state().q.correct;
  throwDarts(`S${QUARTERS[right]?.heart} MISS MISS`);
  const places = new Set<number>();
  while (runner.running) {
    if (state().phase !== 'done') miss();
    await vi.advanceTimersByTimeAsync(1500);
    // The set holds each distinct number of darts asked for in a pause, so [0] in the result means
    // that no pause wanted one.
    if (runner.ctx.called?.phase === 'done') places.add(game.dartsPerVisit(runner.ctx.called));
  }
  await vi.advanceTimersByTimeAsync(10_000);
  const [ann, ben] = state().sides.map(({ score }) => score);
  expect([[...places], ben, hud().readout?.v]).toEqual([[0], 0, ann]);
});

it('takes an answer from the other device in the pause as one to the next question, also for an undo', async () => {
  const { runner, state, miss } = await open(true);
  miss();
  await vi.advanceTimersByTimeAsync(4000);
  const asked = () => [runner.called.value?.phase, runner.called.value?.visitId];
  expect(asked()).toEqual(['done', 1]);
  miss();
  // A single dart both opens visit 2 and answers its question. The undo takes back the answer but
  // stays in visit 2.
  expect([state().side, state().q.darts, ...asked()]).toEqual([1, 1, 'play', 2]);
  runner.undo();
  expect([state().phase, state().visitId]).toEqual(['play', 2]);
});

it('shows a verdict only after its drum roll', async () => {
  const { runner, state, miss } = await open();
  const shown = () => Object.values(runner.view.value?.marks ?? {});
  miss();
  await vi.advanceTimersByTimeAsync(500);
  // The state has its verdict as soon as the dart lands, while the view still shows a mere lock.
  expect([state().q.right, shown()]).toEqual([false, ['locked']]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown().sort()).toEqual(['reveal', 'wrong']);
});

it('adds the points as it tells what they are for', async () => {
  const { runner, state, throwDarts } = await open();
  const shown = () => [runner.view.value?.pts, runner.view.value?.scores];
  throwDarts(`S${QUARTERS[state().q.correct].heart}`);
  await vi.advanceTimersByTimeAsync(500);
  expect(shown()).toEqual([0, [0, 0]]);
  await vi.advanceTimersByTimeAsync(450);
  expect([runner.display.banner.value?.title, ...shown()]).toEqual(['SPOT ON', 10, [10, 0]]);
});

it('lets a computer throw at no answer that a lifeline has struck out', async () => {
  const { state } = await open();
  const { correct } = state().q;
  for (const gone of [1, 2, 3]) {
    // Each wrong answer is left standing in turn while the other two are struck out. The twelve
    // visit numbers vary both what the computer knows and which wrong answer it would take.
    const removed = [1, 2, 3].filter((step) => step !== gone).map((step) => ((correct + step) % 4) as Quarter);
    for (const visitId of Array(12).keys()) {
      const { aim } = game.cpu({ ...state(), visitId, q: { ...state().q, removed } }) ?? {};
      expect(removed.map((answer) => QUARTERS[answer].heart)).not.toContain(aim?.segment);
    }
  }
});

it.each([false, true])('remembers what has been asked on this device (online: %s)', async (online) => {
  const { keep, state, miss } = await open(online);
  // Offline the stored question counts along with the first one drawn; online only the drawn one
  // does.
  expect(state().used).toHaveLength(online ? 1 : 2);
  miss();
  // Online, where nothing is held against a question, the draw may fall on the same one.
  expect(keep.getJson(game.kept.key)).toEqual([...new Set(['gen-e-01', state().q.id])]);
});
