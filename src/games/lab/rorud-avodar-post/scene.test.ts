// The real scene on its real models. Only the drawing is stood in for.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createRorudAvodar, type PostScene } from './scene';
import { Flags } from './scene/deliveries';
import { polar, stopAngle, VILLAGES } from './scene/layout';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

// The void keeps the result of setStage away from Vitest, which would run a returned function as
// clean-up.
beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const CALLS = ['Drive', 'Parcel', 'Flag', 'Knock', 'Puff', 'Splash', 'Stamp', 'Goose', 'Flourish', 'Bell', 'Cheer'];

/**
 * Opens the scene with all its callbacks writing to heard and drives to village 20. Emptying heard
 * while checking it means that a test sees only what it sets off itself. With several players seat
 * 1 is first in line.
 */
async function open(players = 2): Promise<PostScene> {
  const calls = Object.fromEntries(CALLS.map((name) => [`on${name}`, note(name)]));
  const base = 'src/games/lab/rorud-avodar-post/rorud-avodar-post-assets/';
  const scene = await createRorudAvodar(mount, { base, manual: true, ...calls });
  scene.setPlayers(players);
  // Moments answer in milliseconds, while advance takes seconds.
  scene.advance(scene.gotoStop(20, players > 1 ? [1, 0] : [0]) / 1000);
  expect(heard.splice(0)).toEqual(['Drive']);
  return scene;
}

// Each row ends with the callbacks expected, in their order, joined by commas.
it.each<[string, (scene: PostScene) => number, string]>([
  ['a first-class delivery', (scene) => scene.deliver(1, 0), 'Parcel first,Flag'],
  ['a delivery', (scene) => scene.deliver(1, 2), 'Parcel delivered,Flag'],
  ['extra post', (scene) => scene.extraPost(1), 'Parcel extra'],
  ['the house next door', (scene) => scene.nextDoor(5), 'Knock'],
  ['a wrong village', (scene) => scene.wrong(3, true), 'Puff'],
  ['a miss', (scene) => scene.wrong(0, true), 'Splash'],
  ['a bull', (scene) => scene.wrong(25, false), 'Puff'],
  ['a parcel that comes back', (scene) => scene.returnToSender(1), 'Stamp,Goose'],
])('shows %s within its time', async (_, show, told) => {
  const scene = await open();
  const ms = show(scene);
  expect(ms).toBeGreaterThan(0);
  // The answered length is a promise to the caller, so everything must have been heard by then.
  // The tenth of a second allows for rounding to frames.
  scene.advance(ms / 1000 + 0.1);
  expect(heard.join()).toBe(told);
});

it('draws back for a dart far from the stop', async () => {
  const scene = await open();
  const shown = () => {
    scene.camera.updateMatrixWorld();
    // After projection the picture reaches from -1 to 1 both ways, so a point with both values
    // inside is in view.
    const { x, y } = polar(stopAngle(3), VILLAGES).project(scene.camera);
    return Math.max(Math.abs(x), Math.abs(y)) < 1;
  };
  scene.advance(2);
  expect(shown()).toBe(false);
  scene.wrong(3, true);
  // The wide view lasts 1.8 seconds. Half of that gives the camera time to draw back, and the 4
  // seconds further down let it return.
  scene.advance(0.9);
  expect(shown()).toBe(true);
  scene.advance(4);
  expect(shown()).toBe(false);
});

it('plays the sorting office, and nothing of a village there', async () => {
  const scene = await open(4);
  scene.advance(scene.gotoStop('depot', [0, 1, 2, 3]) / 1000);
  // These moments need a numbered stop, so at the sorting office they answer 0 and set nothing
  // off.
  expect([scene.deliver(0, 0), scene.extraPost(0), scene.returnToSender(0)]).toEqual([0, 0, 0]);
  scene.advance(scene.depot(0, 2) / 1000);
  // The bullseye rings at 0, 0.45, 0.9 and 1.35 seconds, well within its 2.4.
  expect(heard.filter((line) => line === 'Bell')).toHaveLength(4);
});

it('has wind in the flags halfway round, until the next stop', async () => {
  const scene = await open();
  // The scene keeps its flags private, so the test finds them among the children of the world.
  const flags = scene.world.children.find((piece) => piece instanceof Flags);
  scene.advance(scene.halfway() / 1000);
  expect(flags?.wind).toBeGreaterThan(1);
  scene.gotoStop(12, [0, 1]);
  expect(flags?.wind).toBe(1);
});

it('drops all that an undone dart had under way', async () => {
  const scene = await open();
  const standing = { stop: 7, order: [0, 1], pos: 1, way: -1, flags: [[20, 1]], played: [20], lit: true } as const;
  // Positions are spread into new arrays, because the vectors themselves go on changing.
  const geese = () => scene.cast.geese.map(({ position, angry }) => [...position, angry]);
  scene.restore(standing);
  const calm = geese();
  for (const show of [
    () => scene.deliver(1, 0),
    () => scene.returnToSender(1),
    () => scene.gotoStop(12, [0, 1]),
    () => scene.setThrower(0),
    () => scene.halfway(),
    () => scene.celebrate(0),
  ]) {
    scene.restore(standing);
    show();
    // Restoring right after the moment began must cancel its timers. A callback or a goose that
    // moves in the 5 seconds after this would come from one that survived.
    scene.restore(standing);
    heard.length = 0;
    scene.advance(5);
    expect(heard).toEqual([]);
    expect(geese()).toEqual(calm);
  }
});
