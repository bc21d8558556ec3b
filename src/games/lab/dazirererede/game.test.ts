import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { bench, notingScene } from '../kit/test-bench';
import game from './game';
import type { GateScene } from './scene';
import type { GateState } from './state';
import type { GateView } from './view';

const LEVEL = 'MISS MISS MISS MISS MISS MISS';
const MOMENT_MS = 1000;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A started game, in 2D or on a scene that notes its calls. */
async function open(options: object, withScene = false) {
  const table = bench<GateState, GateScene, GateView>(game);
  const { runner, banners } = table;
  const names = ['play', 'set', 'setTrack', 'setTurn', 'push', 'slip', 'finalHeave', 'sudden', 'smash', 'celebrate'];
  const { scene, calls } = notingScene<GateScene>(Object.fromEntries(names.map((name) => [name, MOMENT_MS])));
  if (withScene) runner.stage.load(() => scene);
  else runner.stage.goFlat();
  table.launch(['Ann', 'Bob'], { sweet: 'off', final: 0, track: 10, ...options });
  await vi.runAllTimersAsync();
  banners.length = 0;
  const hud = () => runner.hud(runner.ctx.called, runner.view.value as GateView);
  return { ...table, calls, hud };
}

it('moves all figures push by push, while the rules have long finished', async () => {
  const { throwDarts, hud, banners, sounds, heard, runner } = await open({});
  throwDarts('T1 D1 T1');
  const told = new Set();
  while (!runner.ctx.idle) {
    const { readout, pills, tiles } = hud();
    told.add([readout?.v, pills?.[0]?.v, tiles?.[0]?.v].join(' | '));
    await vi.advanceTimersByTimeAsync(20);
  }
  expect([...told]).toEqual([
    '0 | 0 | · · ·',
    '+3 | 3 | +3 · ·',
    '+5 | 5 | +3 +2 ·',
    '+8 | 8 | +3 +2 +3',
    '+10 | 10 | +3 +2 +3',
    // The gate is down, and the visit's pushes are history.
    '+10 | 10 | ',
  ]);
  await vi.runAllTimersAsync();
  expect(banners.slice(2)).toEqual([
    'HEAVE +3 / T1',
    'AT THE GATE / BLUE gate under attack',
    'CLEAN HEAVE / Bonus +2',
    'GATE SMASHED / BLUE gate down',
    'RED WINS / Gate smashed',
  ]);
  expect(sounds.join(' ')).toBe('boom thud boom bell drum sunk boom victory');
  expect(heard('plix:say').map(({ text }) => text)).toEqual(['At the gate!', 'RED wins!']);
});

it('shows a Sudden Heave a dart a visit, and its winners in the loser’s gate', async () => {
  const { throwDarts, hud, heard, runner } = await open({ rounds: 1 });
  throwDarts(LEVEL);
  await vi.runAllTimersAsync();
  expect([hud().tiles, hud().who?.sub]).toEqual([[], 'RED · SUDDEN HEAVE · ONE DART']);
  throwDarts('S1 D1');
  await vi.runAllTimersAsync();
  expect([heard('plix:visit-end').length, hud().readout?.v]).toEqual([4, '-10']);
  expect(runner.display.outcome.value?.results).toMatchObject({ title: 'BLUE WINS', sub: 'Won the Sudden Heave' });
});

it('calls nobody to throw once the losers’ last dart has decided the game', async () => {
  const { throwDarts, hud } = await open({ rounds: 1 });
  throwDarts(`${LEVEL} D1 S1`);
  await vi.runAllTimersAsync();
  expect(hud()).toMatchObject({
    who: { name: 'RED WINS' },
    aim: undefined,
    readout: { k: 'RAM · 0 TO GATE', v: '+10' },
  });
});

it('never celebrates a smash that was undone half-way, and puts the scene back', async () => {
  const { throwDarts, runner, calls, sounds } = await open({ rounds: 1, final: 1 }, true);
  calls.length = sounds.length = 0;
  throwDarts('S1 BULL');
  await vi.advanceTimersByTimeAsync(1.75 * MOMENT_MS);
  runner.undo();
  await vi.runAllTimersAsync();
  expect(calls).toEqual([
    'push 0 2 {"amount":2,"sweet":false}',
    'push 0 10 {"amount":10,"sweet":false}',
    'smash 0',
    'setTrack 10',
    'set {"pos":2,"turn":0,"final":true,"sudden":false}',
  ]);
  expect([sounds, runner.view.value]).toMatchObject([[], { pos: 2, won: null }]);
});

it('has the computer aim at the Sweet Spot’s treble, else at the bull', async () => {
  const { throwDarts, runner } = await open({ rounds: 1, sweet: 'on' });
  expect(runner.turn()).toEqual({ seat: 0, aim: { segment: runner.state.value?.centre, multiplier: 3 } });
  throwDarts(LEVEL);
  expect(runner.turn()?.aim).toEqual({ segment: 25, multiplier: 2 });
});
