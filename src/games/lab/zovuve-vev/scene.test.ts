// The real scene on its real models. Only the drawing is stood in for.
import type { Vector3 } from 'three';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createDevudoRod } from './scene';
import { Boat } from './scene/boat';
import { fillHeight, PIER_HEAD, TOWER } from './scene/layout';

// Vitest lifts this above the imports, so the factory fetches its helper with an import of its
// own.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

// `void` keeps the hook from returning anything, as Vitest would run a returned function as a
// teardown.
beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const GOALS = { bronze: 48, silver: 72, gold: 96 };

async function open() {
  const scene = await createDevudoRod(mount, {
    base: 'src/games/lab/zovuve-vev/zovuve-vev-assets/',
    manual: true,
    onBeam: note('beam'),
    onStormBull: note('bull'),
    onBoatSail: note('sail'),
    onBoatHome: note('home'),
  });
  scene.setGoals(GOALS);
  scene.setTeams(['#f00', '#00f']);
  scene.play();
  return scene;
}

it('fills the tower up to a medal’s ring exactly when its goal is reached', () => {
  const { bronze, silver, gold } = TOWER.rings;
  const heights = [0, 48, 60, 72, 96, 150].map((total) => fillHeight(total, GOALS));
  // 60 lies halfway from 48 to 72 and so fills halfway between those rings; 150 stays at the gold
  // ring.
  expect(heights).toEqual([TOWER.foot, bronze, (bronze + silver) / 2, silver, gold, gold]);
});

it.each([3, 6, 9])('lands a beam of %i light once, with its last spark', async (light) => {
  const scene = await open();
  const lands = vi.fn();
  const ms = scene.beam(light, light, lands);
  // A beam sends one spark more than `light / 3`, and each extra one lands 0.12 s later: 0.97 s
  // for 3 light, 1.21 s for 9.
  const lastS = 0.85 + 0.12 * (light / 3);
  scene.advance(lastS - 0.1);
  expect(lands).not.toHaveBeenCalled();
  scene.advance(0.2);
  expect([lands.mock.calls.length, heard]).toEqual([1, ['beam']]);
  // Runs on through the whole moment, to catch a second landing.
  scene.advance(ms / 1000);
  expect(lands).toHaveBeenCalledTimes(1);
});

it('lands every light, however many are in the air', async () => {
  const scene = await open();
  const lands = vi.fn();
  for (let dart = 0; dart < 8; dart++) scene.beam(9, 9, lands);
  scene.advance(2);
  expect(lands).toHaveBeenCalledTimes(8);
});

it('brings each boat home once', async () => {
  const scene = await open();
  const lands = vi.fn();
  // The second call finds the boat already sailing, so it answers 0 and starts nothing.
  expect([scene.boatHome(3, lands), scene.boatHome(3)]).toEqual([4100, 0]);
  scene.advance(4.1);
  expect(scene.boatHome(3)).toBe(0);
  expect([heard, lands.mock.calls.length]).toEqual([['sail 3', 'home 3'], 1]);
});

it('leaves nothing of an undone moment', async () => {
  const scene = await open();
  scene.stormBull(10, note('landed'));
  scene.boatHome(1, note('landed'));
  scene.setState({ total: 0, boats: 0, medal: null });
  // Setting out has already noted a `sail`; what counts is what is heard after the undo.
  heard.length = 0;
  scene.advance(5);
  expect(heard).toEqual([]);
  expect(scene.boatHome(1)).toBe(4100);
});

it('moors the boats without touching one another or the pier', async () => {
  await open();
  const boats = [0, 1, 2, 3, 4].map((index) => new Boat(index, undefined));
  // Measured flat on the water, so bobbing and hopping don't count.
  const apart = (a: Vector3, b: Vector3) => Math.hypot(a.x - b.x, a.z - b.z);
  let [toBoat, toPier] = [Infinity, Infinity];
  for (const boat of boats) {
    boat.sail();
    // Boats sail one at a time in steps of 0.05 s, until `update` tells of the arrival. Only boats
    // with a lower index are compared, as those are moored by then.
    while (!boat.update(0, 0.05, 0)) {
      toPier = Math.min(toPier, apart(boat.position, PIER_HEAD));
      for (const moored of boats.slice(0, boat.index)) toBoat = Math.min(toBoat, apart(boat.position, moored.position));
    }
  }
  expect(toBoat).toBeGreaterThan(1.5);
  expect(toPier).toBeGreaterThan(2.1);
});
