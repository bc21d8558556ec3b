/*
 * Checks the robot scene without drawing, on a clock that the tests move by hand. Each moment is
 * played from the same position, and the calls it makes are compared with a line of notes; two
 * more tests cover the turntable and an interrupted jetpack.
 */
import { Box3 } from 'three';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Moments, mount, note, setStage, testMoments } from '../../scene/test-stage';
import { createOdezScene, type OdezScene, type Standing } from './scene';

// Vitest lifts this above the imports, so the factory has to import its helper itself.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const standing = (bolts = 0): Standing => ({
  slots: [{ style: 5, shine: 1 }, null, { style: 3, shine: 2 }, null, null],
  jetpack: false,
  done: null,
  bolts,
});

async function open(bolts = 0): Promise<OdezScene> {
  const calls = { onClank: note('clank'), onAlive: note('alive'), onSpare: note('spare'), onGold: note('gold') };
  const scene = await createOdezScene(mount, { manual: true, ...calls });
  scene.setup(['Ann', 'Ben'].map((name) => ({ name, color: '#33b4ff' })));
  scene.restore([standing(bolts), standing()], 0);
  return scene;
}

const lands = () => note('lands')();
/**
 * Name, move and the notes expected from it, in order.
 */
const MOMENTS: Moments<OdezScene> = [
  ['a new head', (scene) => scene.fit(0, 1, { style: 6, shine: 3 }, lands), 'clank lands'],
  ['other legs', (scene) => scene.swap(0, 2, { style: 17, shine: 2 }, lands), 'clank lands'],
  ['gold', (scene) => scene.shine(0, 0, 3, lands), 'gold lands'],
  ['a bolt', (scene) => scene.bolt(3, lands), 'lands'],
  ['a spare part', (scene) => scene.sparePart(0, 3, lands), 'spare rattle spare ding lands'],
  ['the spanner', (scene) => scene.spanner(0, 0, 'spanner', lands), 'lands'],
  ['lightning', (scene) => scene.spanner(0, 0, 'bullseye', lands), 'lands'],
  ['the jetpack', (scene) => scene.jetpack(0, lands), 'lands'],
  ['life', (scene) => scene.alive(0, lands), 'alive hum alive eyes lands'],
];

// Two bolts lie on the tray, so that the spare part has something to spend.
testMoments(
  MOMENTS,
  () => open(2),
  (scene) => scene.restore([standing(2), standing()], 0),
);

it('calls nobody twice to the turntable', async () => {
  const scene = await open();
  // Seat 0 already stands there after open, so its first call takes no time.
  expect([scene.setThrower(0, 0), scene.setThrower(1, 0) > 0, scene.setThrower(0, 0) > 0]).toEqual([0, true, true]);
});

it('clamps a jetpack on where it belongs after one that was undone in the air', async () => {
  const scene = await open();
  const top = () => {
    scene.jetpack(0, lands);
    // Well past the flight, which ends after 2.4 seconds.
    scene.advance(4);
    return new Box3().setFromObject(scene.sights.robot ?? scene.world).max.y;
  };
  const first = top();
  scene.jetpack(0, lands);
  // Breaks off a tenth of the way through the clamping, with the pack still high above the back.
  scene.advance(0.04);
  scene.restore([standing(), standing()], 0);
  expect(top()).toBeCloseTo(first, 1);
});
