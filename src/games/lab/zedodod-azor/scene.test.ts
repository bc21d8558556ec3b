// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { rowInfo } from './road';
import { createRoad } from './scene';
import { xOf } from './scene/layout';
import type { Row } from './state';

// Vitest lifts this call above the imports, so the scene gets the wrapped `three` as well,
// although it is imported further up.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

/** A train comes to row 3 with every fourth step. */
const rowAt = (row: number): Row =>
  row === 3 ? { row, type: 'rail', dir: 1, level: 1, period: 4, phase: 0 } : rowInfo(7, row, 'roads');

/**
 * Time stands in the tests' hands: moves return milliseconds, and `advance` takes seconds, hence
 * the division by 1000 wherever a move is played to its end.
 */
async function open(players = 2) {
  const scene = await createRoad(mount, {
    base: 'src/games/lab/zedodod-azor/zedodod-azor-assets/',
    manual: true,
    onHop: (_, hop) => heard.push(`hop ${hop}`),
    onLeap: note('leap'),
    onBoing: note('boing'),
    onSplash: note('splash'),
    onShield: note('shield'),
    onBubble: note('bubble'),
    onPop: note('pop'),
    onLights: note('lights'),
    onTrain: note('train'),
    onFinish: note('finish'),
    onCelebrate: note('celebrate'),
  });
  const hogs = Array.from({ length: players }, () => ({ name: 'Ann', color: '#f00', shield: 0 }));
  scene.play({ hogs, rowAt, finishRow: 20, glow: true });
  // Emptied in place, because the callbacks push to this same array.
  heard.length = 0;
  return scene;
}

it('waits for a train, and warns of it one step before', async () => {
  const scene = await open();
  // Row 3 is filled when the clock divides by 4, so step 4 takes the longer 780 ms. Step 3 looks
  // one clock ahead and sounds the lights.
  expect([1, 2, 3, 4, 5].map((clock) => scene.step(clock))).toEqual([460, 460, 460, 780, 460]);
  expect(heard).toEqual(['lights', 'train']);
});

it('counts hops in the air, and calls back once for each moment', async () => {
  const scene = await open();
  scene.advance(scene.hop(0, [3, 2], 3) / 1000);
  scene.advance(scene.boing(0, [2, 2], 'bump') / 1000);
  expect(heard).toEqual(['leap', 'hop 1', 'hop 2', 'hop 3', 'boing']);
  heard.length = 0;
  // The first call raises the count from 0 to 1 and shows it; the second finds nothing gained and
  // returns 0.
  expect([scene.shield(0, 1), scene.shield(0, 1)]).toEqual([600, 0]);
  scene.advance(scene.bubble(0, [4, 2]) / 1000);
  scene.advance(scene.finish(0) / 1000);
  scene.celebrate([0, 1], 0);
  expect(heard).toEqual(['shield', 'bubble', 'pop', 'finish', 'celebrate']);
});

it('lets nobody stand between the winner and the camera', async () => {
  const scene = await open(3);
  // Seat 0 ends on row 2, behind the winner's row 4, and is hidden. Seat 2 shares row 4 and stays
  // in view.
  for (const [seat, row] of [2, 4, 4].entries()) scene.advance(scene.hop(seat, [row, 2], 1) / 1000);
  scene.celebrate([1], 0);
  expect(scene.cast.hogs.map(({ visible }) => visible)).toEqual([false, true, true]);
  scene.restore([], 0);
  expect(scene.cast.hogs.every(({ visible }) => visible)).toBe(true);
});

it('goes back to a position without a sound, whatever was under way', async () => {
  const scene = await open(1);
  scene.hop(0, [3, 2], 3);
  scene.advance(0.3);
  heard.length = 0;
  // The cast lets the test give just the fields that `restore` reads here.
  const hog = { row: 4, col: 1, t: 2, shield: 1 } as Parameters<typeof scene.restore>[0][number];
  scene.restore([hog], 0);
  const { z } = scene.camera.position;
  scene.advance(3);
  expect(heard).toEqual([]);
  expect(scene.camera.position.z).toBeCloseTo(z);
  expect(scene.step(4)).toBe(780);
});

it('cuts a moment short for the next, and ends where that one leads', async () => {
  const scene = await open();
  scene.hop(1, [2, 4], 2);
  scene.advance(0.2);
  // The first hop is cut at 0.2 s, before its flight has counted anything. The new one takes 170 +
  // 400 + 280 = 850 ms, and a seat that does not exist gives 0.
  expect([scene.hop(1, [3, 4], 1), scene.hop(9, [3, 4], 1)]).toEqual([850, 0]);
  scene.advance(2);
  expect(heard.filter((name) => name.startsWith('hop'))).toEqual(['hop 1']);
});

it('a log carries its rider at its own speed, and one cut short leaves it on the square', async () => {
  const scene = await open(1);
  // With all eight places filled there is a log under the rider at whatever clock.
  const river = (row: number): Row =>
    row === 1 ? { row, type: 'river', dir: 1, level: 1, pattern: [0, 1, 2, 3, 4, 5, 6, 7], offset: 0 } : rowAt(row);
  scene.play({ hogs: [{ name: 'Ann', color: '#f00', shield: 0 }], rowAt: river, finishRow: 20, glow: false });
  const { hog } = scene.sights;
  const x = () => hog?.position.x;
  scene.hop(0, [1, 2], 1);
  scene.advance(0.3);
  scene.step(4);
  scene.carry(0, [1, 3]);
  // The hop was still in the air, yet `carry` starts from the square it was bound for.
  expect(x()).toBeCloseTo(xOf(2));
  scene.advance(0.47);
  expect(x()).toBeCloseTo(xOf(3));
});
