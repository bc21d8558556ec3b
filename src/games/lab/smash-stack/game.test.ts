/*
 * Plays whole games through the kit's bench and checks what players get to see: banners, HUD
 * figures, scene calls, results and advice. The open helper starts a game on fake timers and
 * returns a play function that throws darts, lets the show run out and hands back the banners.
 * Tests that look at figures in the middle of a show call throwDarts instead and move the clock
 * themselves. With one or two players and no height option, the tower starts level at four bricks
 * a column.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { memoryStore } from '../../../common/storage';
import { bench, notingScene } from '../kit/test-bench';
import game from './game';
import { aim } from './hud';
import type { StackScene } from './scene';
import type { StackState } from './state';
import { ORDER } from './tower';
import type { StackView } from './view';

// The show of a dart waits on timers, so with real ones these tests would last as long as the show
// does.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A started game in 2D, or on a scene that notes its calls. */
async function open(names: string[], options = {}, withScene = false) {
  const keep = memoryStore();
  const table = bench<StackState, StackScene, StackView>(game, { keep });
  const { runner, banners } = table;
  const lengths = { hit: 2500, ricochet: 2480, topple: 4000, cleared: 6000, miss: 800, rubble: 1300, celebrate: 5000 };
  // The opening takes what setTower returns as milliseconds; 2240 stays below its cap of 2600.
  const silent = { lobby: 0, play: 0, setPlayer: 0, setTower: 2240 };
  const { scene, calls } = notingScene<StackScene>({ ...silent, ...lengths });
  if (withScene) runner.stage.load(() => scene);
  else runner.stage.goFlat();
  // Gold is off unless a test asks for it, since the options are spread last. Gold under random
  // columns would change the points expected below.
  table.launch(names, { gold: 0, ...options });
  await vi.runAllTimersAsync();
  const play = async (labels: string) => {
    // Both arrays are emptied in place, because the bench and the scene go on pushing to these
    // same arrays. The copy returned below therefore survives the next play.
    banners.length = calls.length = 0;
    table.throwDarts(labels);
    await vi.runAllTimersAsync();
    return [...banners];
  };
  // The HUD gets the called state and the moving view, which may differ while a show is running.
  const hud = () => runner.hud(runner.ctx.called, runner.view.value as StackView);
  return { ...table, play, hud, calls, keep };
}

/** Every treble round the board, which leaves nothing standing. */
const ALL_DOWN = ORDER.map((number) => `T${number}`).join(' ');

it('takes the reading that scores most, in the rubble too', async () => {
  const { runner, throwDarts } = await open(['Ann', 'Bob']);
  const best = (readings: string) => runner.best(darts(readings));
  throwDarts('T20');
  // Column 20 is empty by now, so T20 would bounce to column 1 for 5 points, while S1 chips a
  // brick for 10.
  expect(best('T20 S1')).toBe(1);
  // That makes 21 darts in all. The last one, T5, clears the tower in Ann's visit, so Bob still
  // gets his visit at the rubble.
  throwDarts(ALL_DOWN);
  expect([runner.state.value?.phase, best('S5 T5')]).toEqual(['rubble', 1]);
});

it('says what each dart did', async () => {
  const { play } = await open(['Ann', 'Bob']);
  expect(await play('S20')).toEqual(['CHIP / +10']);
  // The chip left three bricks: 30 for them, 30 for the emptied column and 20 for each of the two
  // pushed neighbours make 100.
  expect(await play('T20')).toEqual(['DEMOLITION! / +100']);
  expect(await play('S20')).toEqual(['RICOCHET / +5 · 20 → 1', 'Bob to throw / Round 1']);
  expect(await play('MISS')).toEqual(['MISS']);
  const expert = await open(['Ann'], { ricochet: 'off' });
  await expert.play('T20');
  expect(await expert.play('S20')).toEqual(['EMPTY / Ricochet is off']);
});

it('names the gold that falls with the last brick', async () => {
  const { play } = await open(['Ann'], { gold: ORDER.length });
  await play(ALL_DOWN.replace(/ T5$/, ''));
  // Column 5 lost a brick when 20 fell and another when 12 fell, so two are left: 20 for them, 30
  // for emptying it, 100 for the gold and 50 for the last brick make 200.
  expect(await play('T5')).toEqual([
    'GOLD BRICK! / +100',
    'LAST BRICK / +200 · gold! · tower cleared',
    'TOWER CLEARED / 20 darts',
  ]);
});

it('lets figures follow the bricks, and then names the next aim', async () => {
  const { throwDarts, hud } = await open(['Ann', 'Bob']);
  const figures = () => [hud().who?.sub, hud().pills?.[0]?.v, hud().tiles?.[0]?.v];
  throwDarts('T20');
  expect(figures()).toEqual(['ROUND 1 · DART 1 OF 3', 0, 80]);
  await vi.advanceTimersByTimeAsync(200);
  // The four bricks of column 20 are off by now. The two pushed from its neighbours, the score and
  // the dart number follow later in the show.
  expect(figures()).toEqual(['ROUND 1 · DART 1 OF 3', 0, 76]);
  await vi.runAllTimersAsync();
  expect(figures()).toEqual(['ROUND 1 · DART 2 OF 3', 110, 74]);
});

it('shows who throws early nothing of the last visit', async () => {
  const { play, throwDarts, hud } = await open(['Ann', 'Bob']);
  await play('T20 MISS');
  expect(hud().tiles?.[1]).toEqual({ k: 'This visit', v: 110 });
  // The MISS closes Ann's visit, so the S20 is already Bob's although no timer has run in between.
  throwDarts('MISS S20');
  expect([hud().who?.name, hud().tiles?.[1]?.v]).toEqual(['Bob to throw', 0]);
});

it('sends the scene a dart, its chain and the last brick together, and puts it back by an undo', async () => {
  const { play, calls, runner } = await open(['Ann', 'Bob'], {}, true);
  await play('T20');
  expect(calls).toEqual([
    'hit 20 [[20,4]] "treble"',
    'topple [{"from":[20],"off":[[5,1],[1,1]]}]',
    'setPlayer "#ff4b3e"',
  ]);
  calls.length = 0;
  runner.undo();
  // An undo sends no hit or topple: the scene gets the full tower in one call.
  expect(calls).toEqual(['play', `setTower ${JSON.stringify(ORDER.map(() => 4))} [] false`, 'setPlayer "#ff4b3e"']);
});

it('ranks a solo game by its darts, and keeps it on the board of towers alike', async () => {
  const { play, runner, keep } = await open(['Ann']);
  const banners = await play(ALL_DOWN);
  const { darts = 0, score = 0 } = runner.state.value?.players[0] ?? {};
  expect(banners.at(-1)).toBe(`TOWER CLEARED / ${darts} darts`);
  const { results, solo } = runner.display.outcome.value ?? {};
  // A solo result counts darts where a shared game counts points.
  expect(results?.finish).toEqual([{ seat: 0, placed: 1, score: darts }]);
  expect([solo?.league, solo?.rows]).toEqual([
    '4-HIGH LEVEL',
    [{ place: 1, name: 'Ann', note: `${score} pts`, value: `${darts} darts`, now: true }],
  ]);
  expect(keep.getJson('plix-lab-smash-stack-solo')).toMatchObject([{ name: 'Ann', darts, height: 4, sky: 'level' }]);
});

it('prefers a chain to a gold brick, and a gold brick to general advice', async () => {
  const { runner } = await open(['Ann', 'Bob']);
  const state = runner.state.value as StackState;
  const h = (low: readonly number[]) => ORDER.map((number) => (low.includes(number) ? 1 : 4));
  // The chain comes first although there is gold under 3.
  expect(aim({ ...state, h: h([5, 20]), golds: [3] }).text).toBe('Columns 20 and 5 are on 1: chip 20 to start a chain');
  // 5 and 18 are not neighbours, so no chain offers itself, and gold under one brick goes before
  // gold under four.
  expect(aim({ ...state, h: h([5, 18]), golds: [3, 18] }).text).toBe(
    'Gold brick under 18 (1 high): a treble flattens it',
  );
  expect(aim(state).text).toMatch(/^Treble flattens a column/);
});
