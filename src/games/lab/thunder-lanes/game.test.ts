/*
 * Plays whole games through the test bench and checks what a player would see and hear of:
 * banners, head-up figures, scene calls, results and stored scores. `open` starts a game in 2D or
 * over a scene that only notes its calls, and its `play` throws darts and runs every timer, so
 * each expectation sees a finished show. Timers are fake, which lets one test stop in the middle
 * of a ball.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { darts } from '../../../../tests/kit/darts';
import { memoryStore } from '../../../common/storage';
import { bench, notingScene } from '../kit/test-bench';
import game from './game';
import type { LanesScene } from './scene';
import type { LanesState } from './state';
import type { LanesView } from './view';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A started game in 2D, or on a scene that notes its calls. */
async function open(names: string[], options = {}, withScene = false) {
  const keep = memoryStore();
  const table = bench<LanesState, LanesScene, LanesView>(game, { keep });
  const { runner, banners } = table;
  // The milliseconds that the scene methods answer with. A roll of 3000 and a result of 5500 leave
  // 2500 for the celebration.
  const lengths = { newFrame: 1900, roll: 3000, frameResult: 5500, turkey: 3400, rollOff: 1400, celebrate: 5000 };
  const silent = { play: 0, setColor: 0, setPinNumbers: 0, restore: 0 };
  const { scene, calls } = notingScene<LanesScene>({ ...silent, ...lengths });
  if (withScene) runner.stage.load(() => scene);
  else runner.stage.goFlat();
  table.launch(names, options);
  await vi.runAllTimersAsync();
  const play = async (labels: string) => {
    // Emptied in place, because the bench and the scene go on writing to these same arrays. That
    // is also why `play` returns a copy, which the next call cannot clear.
    banners.length = calls.length = 0;
    table.throwDarts(labels);
    await vi.runAllTimersAsync();
    return [...banners];
  };
  // Built from the state that has been called and the view as it is now, so it can be read halfway
  // through a step.
  const hud = () => runner.hud(runner.ctx.called, runner.view.value as LanesView);
  return { ...table, play, hud, calls, keep };
}

it('takes the reading that fells most pins', async () => {
  const { runner, throwDarts } = await open(['Ann']);
  const best = (readings: string) => runner.best(darts(readings));
  // `best` answers an index. D1 takes all ten pins, against one each for S7 and D7.
  expect(best('S7 D7 D1')).toBe(2);
  throwDarts('S1');
  // Only standing pins count: S1 has already taken the front three, so S5 now fells more than
  // another S1.
  expect(best('S20 S1 S5')).toBe(2);
});

it('says what each dart did, and what the frame came to', async () => {
  // The option covers Bob's seat alone: Ann's miss goes into the gutter, while his tips over the
  // front pin.
  const { play } = await open(['Ann', 'Bob'], { bumpers: 2 });
  expect(await play('25')).toEqual(['4 PINS / 25 · the pocket']);
  expect(await play('MISS')).toEqual(['GUTTER BALL']);
  expect(await play('S1')).toEqual([
    'LUCKY BOUNCE / Pin 4 tips over',
    '5 POINTS / Frame 1 · total 5',
    'Bob / Frame 1 of 10',
  ]);
  expect(await play('MISS')).toEqual(['BUMPER SAVE / Pin 1 tips over']);
  expect(await play('S1')).toEqual(['2 PINS / S1']);
  // The saved miss took one pin and S1 two, so the treble clears the other seven with the third
  // dart, for 15 points.
  expect(await play('T20')).toEqual(['SWEEP / +15 · total 15', 'Ann / Frame 2 of 10']);
});

it('has a frame’s result tell of its last ball’s luck over the scene, where it would cover that', async () => {
  const { play } = await open(['Ann', 'Bob'], { bumpers: 2 }, true);
  expect(await play('S1')).toEqual(['3 PINS / S1']);
  // The frame goes on after this ball, so its luck has a banner of its own even over the scene.
  expect(await play('S1')).toEqual(['LUCKY BOUNCE / Pin 4 tips over']);
  expect(await play('S1')).toEqual(['5 POINTS / Lucky bounce · total 5', 'Bob / Frame 1 of 10']);
  // D2 takes 2, 4, 5, 7, 8 and 9, and D3 takes 3, 6 and 10. Pin 1 is left for the bumper to tip.
  await play('D2 D3');
  expect(await play('MISS')).toEqual(['SWEEP / Bumper save · +15 · total 15', 'Ann / Frame 2 of 10']);
});

it('moves the score with the show, and then calls the next bowler', async () => {
  const { throwDarts, hud } = await open(['Ann', 'Bob']);
  const figures = () => [hud().who?.name, hud().pills?.[0]?.v, hud().readout?.v];
  throwDarts('T20');
  expect(figures()).toEqual(['Ann to throw', 0, 0]);
  // The pins change after 600 ms and the result comes at 1000, so at 700 all ten are down while
  // the score is still 0.
  await vi.advanceTimersByTimeAsync(700);
  expect(figures()).toEqual(['Ann to throw', 0, 10]);
  await vi.runAllTimersAsync();
  expect(figures()).toEqual(['Bob to throw', 30, 0]);
});

it('tells the scene of a strike while its ball is on the way', async () => {
  const { play, calls, runner } = await open(['Ann', 'Bob'], {}, true);
  // `frameResult` must follow `roll` directly. If it came after the wait, the pins would have
  // landed before they knew of the strike.
  await play('D1');
  expect(calls).toEqual([
    'roll 1 [1,2,3,4,5,6,7,8,9,10] false',
    'frameResult "strike"',
    'setColor "#3d7cff"',
    'newFrame',
  ]);
  calls.length = 0;
  runner.undo();
  expect(calls).toHaveLength(2);
  expect(calls[0]).toMatch(/^restore .*"dark":false/);
});

it('counts a turkey at every third strike, and a perfect game by its own frames', async () => {
  const { play, runner, keep } = await open(['Ann'], { frames: 6 });
  // One banner for each strike, as a solo game announces no new frames.
  expect(await play('T20 T20')).toHaveLength(2);
  expect(await play('T20')).toContain('TURKEY! / Three strikes in a row');
  await play('T20 T20');
  // Six strikes at 30 points each make 180. The bonus is off, so the turkey's banner shows no
  // points.
  expect(await play('T20')).toEqual([
    'STRIKE! / +30 · total 180',
    'TURKEY! / 6 strikes in a row',
    'PERFECT GAME / Ann · every frame a strike',
    'PERFECT 180 / 6 frames',
  ]);
  const { results, solo } = runner.display.outcome.value ?? {};
  expect([results?.title, solo?.league, solo?.rows]).toEqual([
    'PERFECT GAME!',
    '6 FRAMES',
    [{ place: 1, name: 'Ann', note: '6 X', value: 180, now: true }],
  ]);
  expect(keep.getJson('plix-lab-thunder-lanes-solo')).toMatchObject([
    { name: 'Ann', score: 180, frames: 6, strikes: 6 },
  ]);
});

it.each([
  ['S7 S8 MISS 25 T20', 'By 18 points.'],
  ['S7 S8 T20 T20 S7 S8 T20 MISS MISS MISS', 'Level on points, won on strikes.'],
  ['T20 T20 S7 25', 'Won the roll-off.'],
])('%s is won: %s', async (shots, verdict) => {
  // Five shots or fewer fit one frame each. The longer list needs two, where both end on 30 points
  // but only Bob has a strike.
  const { play, runner } = await open(['Ann', 'Bob'], { frames: shots.split(' ').length > 5 ? 2 : 1 });
  await play(shots);
  expect(runner.display.outcome.value?.results.sub).toBe(verdict);
});
