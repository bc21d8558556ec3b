/*
 * Plays whole games through the test bench in the flat view and checks banners, sounds and the
 * view at given moments. Fake timers make each wait exact, so the numbers advanced here depend on
 * the times in the event handlers: 400 ms for the reveal, 750 for a leap and 340 for a hop. Each
 * test starts from `open`, which fixes the question, as the game would otherwise choose it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench } from '../kit/test-bench';
import game from './game';
import { makeQ } from './logic';
import type { GoatsState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Opened on 6 × 7 = 42. */
async function open(changes: Partial<GoatsState> = {}, options = {}) {
  const { runner, launch, throwDarts, sounds } = bench(game);
  runner.stage.goFlat();
  launch(['Player 1', 'Owls'], { rounds: 2, classSize: 12, ...options });
  // Lets the opening banners and waits run out, so that nothing of them falls into the test.
  await vi.runAllTimersAsync();
  const begun = runner.state.value as GoatsState;
  // A question that has been asked is no longer in the pool.
  const pool = begun.pool.filter(([table, factor]) => table !== 7 || factor !== 6);
  const state = { ...begun, pool, q: makeQ(7, 6, 'mul'), ...changes };
  // Both states are replaced, and the view is then built from the same one; otherwise screen and
  // game would disagree about the question.
  runner.state.value = runner.called.value = state;
  runner.ctx.setView(game.view(state));
  // Forgets the sounds of the opening, so that a test sees only those of its own darts.
  sounds.length = 0;
  const hud = () => runner.hud(runner.ctx.called, runner.ctx.view as never);
  return { runner, throwDarts, sounds, hud };
}

it('asks the next question when the answer has been read, and moves the figures when the goat has climbed', async () => {
  const { runner, throwDarts, hud } = await open();
  throwDarts('T6');
  const next = (runner.state.value as GoatsState).q?.text;
  // The reveal ends at 400 ms and the leap at 1150, so after 1000 the answer is shown but the
  // ledges are not counted yet.
  await vi.advanceTimersByTimeAsync(1000);
  expect([hud().readout?.v, runner.ctx.view?.solved?.fact]).toEqual([0, '6 × 7 = 42']);
  // At 1300 ms the goat has landed, but the reading time lasts until 1600, so the next question
  // must not show yet.
  await vi.advanceTimersByTimeAsync(300);
  expect([hud().readout?.v, runner.ctx.view?.stand]).toEqual([3, [3, 0]]);
  expect(runner.display.banner.value).toMatchObject({ title: 'GOT IT! 6 × 7 = 42', sub: '+3 ledges · T6' });
  expect(hud().aim?.text).not.toContain(next);
  await vi.advanceTimersByTimeAsync(800);
  expect([hud().aim?.text.includes(`${next}`), runner.ctx.view?.solved]).toEqual([true, null]);
});

it('ends with the winner’s figure beside the winner, whoever threw last', async () => {
  const { runner, throwDarts, hud } = await open();
  throwDarts('T6');
  // Only misses follow, so the first team's 3 ledges decide the game although the second team
  // throws last.
  while (runner.running) {
    throwDarts('MISS');
    await vi.runAllTimersAsync();
  }
  expect([(runner.state.value as GoatsState).team, hud().readout?.v]).toEqual([1, 3]);
});

it.each([
  ['S10', 'SO CLOSE', '6 × 7 = 42 · +2 · S10', ['pop', 'pop']],
  ['S20', 'RIGHT SIDE', '6 × 7 = 42 · +1 · S20', ['tick', 'ping']],
  ['BULL', 'BULLSEYE', '6 × 7 = 42 · +2', ['tick', 'tick', 'ping']],
  ['S11', '6 × 7 = 42', 'No climb this time', ['oops']],
])('shows %s as %s', async (shot, title, sub, sounded) => {
  const { runner, throwDarts, sounds } = await open();
  throwDarts(shot);
  // Two hops end at 400 + 2 × 340 = 1080 ms, so all sounds are in by now while the banner is still
  // up.
  await vi.advanceTimersByTimeAsync(1400);
  expect(runner.display.banner.value).toMatchObject({ title, sub });
  expect(sounds).toEqual(sounded);
});

it('leaves nothing of a dart that is undone on its way', async () => {
  const { runner, throwDarts } = await open();
  throwDarts('S10');
  // The first hop shows at 400 ms and the second at 740, so the dart is undone with the goat
  // halfway.
  await vi.advanceTimersByTimeAsync(600);
  expect(runner.ctx.view?.stand).toEqual([1, 0]);
  runner.undo();
  await vi.runAllTimersAsync();
  expect(runner.ctx.view).toMatchObject({ stand: [0, 0], totals: [0, 0], solved: null, stir: null });
  expect(runner.display.banner.value).toBeNull();
});

it('keeps a goat on the summit while its ledges go on counting', async () => {
  const { runner, throwDarts } = await open({ ledges: [19, 0] });
  // The hit makes 19 + 3 = 22 ledges, two more than the goat can climb.
  throwDarts('S6');
  await vi.runAllTimersAsync();
  expect(runner.ctx.view).toMatchObject({ totals: [22, 0], stand: [20, 0], flag: 0 });
});

it('tells who was first at the top, and who shares the win', async () => {
  const { runner, throwDarts } = await open();
  // Two teams with three darts in each of two rounds make 12 throws, which end the game level at
  // 0.
  throwDarts(Array(12).fill('MISS').join(' '));
  const state = runner.state.value as GoatsState;
  expect(game.results(state)).toMatchObject({
    title: 'RED & OWLS SHARE THE TOP',
    sub: 'Nobody reached the summit: most ledges after 2 rounds',
    rows: [{ rank: 1, first: true, sub: '0 Got it · 0 Rope bonuses · 6 climbers' }, { rank: 1 }],
  });
  // Results are worked out from the state alone, so changed copies of it stand for other endings.
  expect(game.results({ ...state, summitOrder: [1], winners: [1] })).toMatchObject({
    title: 'OWLS WIN',
    sub: 'Owls reached the summit first · round 2 of 2',
  });
  expect(game.results({ ...state, winners: [0] }).title).toBe('RED WINS');
});
