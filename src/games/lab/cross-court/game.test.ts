/*
 * Plays Cross Court through the kit's bench and checks what is shown: banners, HUD, score, court
 * and results. `open` starts a game on fake timers, in 2D or on a scene that notes its calls. Its
 * `play` lets every dart be shown in full before the next, while `throwDarts` alone lets no time
 * pass. Tests use the latter to catch the moment when the state is already ahead of the view.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench, notingScene } from '../kit/test-bench';
import game from './game';
import type { CourtScene } from './scene';
import type { CourtState } from './state';
import type { CourtView } from './view';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A started game in 2D, or on a scene that notes its calls. */
async function open(names: string[], options = {}, withScene = false) {
  const table = bench<CourtState, CourtScene, CourtView>(game);
  const { runner, banners } = table;
  // Each of these scene methods reports 1000 ms. `enter` gets 2900, above the longest wait that
  // its handler allows, so that the cap has an effect.
  const moments = ['lobby', 'play', 'ready', 'serve', 'fault', 'return', 'waste', 'miss', 'point'];
  const seconds = [...moments, 'breakdown', 'celebrate', 'await'].map((name) => [name, 1000]);
  const { scene, calls } = notingScene<CourtScene>({ ...Object.fromEntries(seconds), enter: 2900 });
  // The display is settled before the launch, so the opening is already shown on it.
  if (withScene) runner.stage.load(() => scene);
  else runner.stage.goFlat();
  table.launch(names, options);
  await vi.runAllTimersAsync();
  const play = async (labels: string) => {
    // Emptied in place, because the bench writes to these same arrays and the tests hold on to
    // them. The copy returned below outlasts the next call.
    banners.length = calls.length = 0;
    for (const label of labels.split(' ')) {
      table.throwDarts(label);
      await vi.runAllTimersAsync();
    }
    return [...banners];
  };
  const hud = () => runner.hud(runner.ctx.called, runner.view.value as CourtView);
  return { ...table, play, hud, calls };
}

// The ball goes to the number opposite the one hit: S3 sends it to 20, and T5 sends it on to 17.
// As a treble it leaves only 3 numbers instead of 5.
it.each([
  ['S3', []],
  ['25', ['DOWN THE MIDDLE / Ball on 20']],
  ['BULL', ['ACE! / Ann', 'POINT ANN / Ann 1 · 0 Bob']],
  ['MISS', ['FAULT / Second serve', 'SECOND SERVE / Ann']],
  ['MISS MISS', ['FAULT / Second serve', 'SECOND SERVE / Ann', 'DOUBLE FAULT / Ann', 'POINT BOB / Ann 0 · 1 Bob']],
  ['S3 T5', ['SMASH / 3 wide on 17']],
  ['S3 25', ['DOWN THE MIDDLE / 5 wide on 20']],
  ['S3 BULL', ['WINNER! / Bob hits the bullseye', 'POINT BOB / Ann 0 · 1 Bob']],
])('a duel tells of %s', async (darts, banners) => {
  expect(await (await open(['Ann', 'Bob'])).play(darts)).toEqual(banners);
});

it('shows the old ball and score until the new ones have landed, and then says who is up', async () => {
  const { throwDarts, runner, hud } = await open(['Ann', 'Bob']);
  throwDarts('S3');
  // No timer has run yet, so the serve is counted but not shown.
  expect([hud().who?.name, runner.view.value?.ball]).toEqual(['Ann to serve', null]);
  await vi.runAllTimersAsync();
  expect(hud()).toMatchObject({ who: { name: 'Bob to return' }, readout: { v: 20 } });
  // 7 lies outside 12, 5, 20, 1, 18, so Bob misses and the point is Ann's.
  throwDarts('S7');
  const scores = () => runner.view.value?.pts;
  expect(scores()).toEqual([0, 0]);
  await vi.runAllTimersAsync();
  expect(scores()).toEqual([1, 0]);
});

it('counts every dart, however quickly the next one comes', async () => {
  const { throwDarts, runner, heard } = await open(['Ann', 'Bob']);
  // All three darts come with no time between them. S5 is in the zone around 20 and S2 in the one
  // around 17, so the rally reaches shot 3, with one visit per dart.
  throwDarts('S3 S5 S2');
  expect([runner.state.value?.shot, heard('plix:visit-end').length]).toEqual([3, 3]);
});

it('puts the ball back before its receiver by an undo', async () => {
  const { play, runner, calls } = await open(['Ann', 'Bob'], {}, true);
  await play('S3 S6');
  calls.length = 0;
  runner.undo();
  // 6 is outside the zone, so the second dart gave Ann a point. Its undo has to bring back both
  // the score and the ball on 20, before side 1.
  expect(calls.at(-1)).toBe('await 1 {"width":5,"labels":[12,5,20,1,18],"aim":0}');
  expect(runner.view.value).toMatchObject({ ball: { T: 20 }, pts: [0, 0] });
});

it('tells what the next shot is worth, as it will come', async () => {
  const duel = await open(['Ann', 'Bob'], { wide: 'all', long: 5 }, true);
  await duel.play('S3 S20 S3 S20');
  // Shot 5 is next, and long. A single drops from 5 to 3 and a line shot from 3 to 1, which the
  // wide option lifts back to 3.
  expect(duel.hud().who?.sub).toBe('One dart · single = 3 wide back, double/treble = 3 · long rally');
  const solo = await open(['Ann'], {}, true);
  await solo.play('S3');
  expect(solo.hud()).toMatchObject({
    who: { sub: 'One dart · a double or treble beats Vudur' },
    tiles: [{ v: '2' }, { k: 'Vudur Normal', v: 'Breaks in 3' }],
  });
});

// Three aces reach the target of 3. Six misses are three double faults, which give Vudur its 3
// points and a score of -3.
it.each([
  ['BULL BULL BULL', 'VUDUR BEATEN', ['Ann', 'Vudur (Normal)'], 1, { name: 'Ann v Vudur Normal', win: true, score: 3 }],
  ['MISS MISS MISS MISS MISS MISS', 'VUDUR WINS', ['Vudur (Normal)', 'Ann'], 2, { win: false, score: -3 }],
])('ends a solo game after %s', async (darts, kicker, names, placed, board) => {
  const { play, runner } = await open(['Ann'], { target: 3 });
  await play(darts);
  const { results } = runner.display.outcome.value ?? {};
  expect(results).toMatchObject({ kicker, finish: [{ seat: 0, placed }], board: [board] });
  expect(results?.rows?.map(({ name }) => name)).toEqual(names);
});

it('calls the queue on court by name', async () => {
  const { play, runner } = await open(['Ann', 'Bob', 'Cat'], { holder: 2 });
  const banners = await play('MISS MISS MISS MISS');
  // Bob and then Cat serve double faults, so Ann has her two in a row and leaves. Bob takes her
  // side, and Cat stays on the other.
  expect(banners.slice(-2)).toEqual(['ANN STEPS OFF / 2 in a row · back of the queue', 'NEW CHALLENGER / Bob']);
  expect(runner.view.value?.court).toEqual([1, 2]);
});

it('names whoever holds the court on show, until the next one walks on', async () => {
  const { throwDarts, runner } = await open(['Ann', 'Bob', 'Cat']);
  throwDarts('BULL');
  expect([runner.state.value?.holder, runner.view.value?.holder]).toEqual([1, 0]);
  await vi.runAllTimersAsync();
  expect(runner.view.value?.holder).toBe(1);
});

it('keeps a long queue moving', async () => {
  const shownMs = async (names: string[]) => {
    const { play } = await open(names, { holder: 2 }, true);
    const from = Date.now();
    await play('BULL BULL MISS MISS');
    return Date.now() - from;
  };
  const [four, five] = [await shownMs(['A', 'B', 'C', 'D']), await shownMs(['A', 'B', 'C', 'D', 'E'])];
  // Points last 1500 ms in both games. Each entrance is 1500 or 1600 ms shorter with five players,
  // so it takes at least four of them to save over 5000.
  expect(four - five).toBeGreaterThan(5000);
});

it('has computers go for a winner in a long rally, which good ones would never end', async () => {
  const { play, runner } = await open(['Ann', 'Bob'], { long: 5 });
  const aim = () => runner.state.value && game.cpu(runner.state.value).aim;
  await play('S3 S20 S3');
  // Shot 4 is next, one short of the long rally, so the computer still plays the single. At shot 5
  // it goes for the bullseye.
  expect(aim()).toEqual({ segment: 20, multiplier: 1 });
  await play('S20');
  expect(aim()).toEqual({ segment: 25, multiplier: 2 });
});
