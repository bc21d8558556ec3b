/*
 * Plays the moments of the scene on time that the tests move by hand, and checks the sounds that
 * it reports. One scene serves all the tests: its callbacks write to the shared heard list, and a
 * setup and restore before each test put the robots back and empty that list.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createRozoVi3D, type RozoViScene } from './scene';

vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

const CALLS = [
  'onZip',
  'onClunk',
  'onHum',
  'onClick',
  'onMiss',
  'onRozoVi',
  'onFizzle',
  'onPowerDown',
  'onAlarm',
] as const;
const AT_REST = { charge: 20, locked: false, flat: false };
const ROUND = { start: 5, target: 40, thrower: 0, sides: [AT_REST, AT_REST] };

let scene: RozoViScene;
beforeAll(async () => {
  setStage();
  // The dials callback is named by itself, because cutting its name as below would give
  // 'dialsset', not the 'dials' that the tests expect.
  scene = await createRozoVi3D(mount, {
    base: 'src/games/lab/rozo-vi/rozo-vi-assets/',
    manual: true,
    onDialsSet: note('dials'),
    ...Object.fromEntries(
      [...CALLS, 'onSteam', 'onCelebrate'].map((name) => [name, note(name.slice(2).toLowerCase())]),
    ),
  });
});
afterAll(() => scene.dispose());

/** Two robots on 20, the first at the throw. */
beforeEach(() => {
  scene.setup(['#33b4ff', '#ffb21a']);
  scene.restore(ROUND);
  heard.length = 0;
});

type Play = () => number;
const MOMENTS: readonly (readonly [name: string, play: Play, ms: number, sounds: string[]])[] = [
  ['a single that adds', () => scene.charge(0, 'up', 38), 950, ['zip 0 up']],
  ['a single that takes away', () => scene.charge(0, 'drain', 1), 950, ['zip 0 drain']],
  ['a double', () => scene.charge(1, 'double', 40), 1240, ['clunk 1 1', 'clunk 1 2']],
  ['a treble', () => scene.charge(0, 'treble', 60), 1560, ['clunk 0 1', 'clunk 0 2', 'clunk 0 3']],
  ['a pull', () => scene.charge(0, 'magnet', 40), 1150, ['hum 0', 'click 0']],
  ['a miss', () => scene.charge(0, 'miss', 20), 500, ['miss 0']],
  ['a lock', () => scene.rozoVi(0), 2600, ['rozovi 0']],
  ['a near miss', () => scene.soClose(0), 1800, ['fizzle 0']],
  ['a flat battery', () => scene.flatBattery(0), 1800, ['powerdown 0']],
  ['an overload', () => scene.overload(0), 2200, ['alarm 0', 'steam 0']],
  ['the next round', () => scene.targetSet(3, 99), 1600, ['dials 3']],
  ['the winners', () => scene.celebrate([1]), 3000, ['celebrate 1']],
];

it.each(MOMENTS)('shows %s within the time that it says', (_, play, ms, sounds) => {
  expect(play()).toBe(ms);
  scene.advance(ms / 1000);
  expect(heard).toEqual(sounds);
});

it.each(MOMENTS)('drops %s when its step is taken back', (_, play) => {
  play();
  // Some moments, such as a miss, report a sound at once. Dropping it leaves the check to what was
  // still waiting, and four seconds outlast the longest moment, 3000 ms.
  heard.length = 0;
  scene.restore(ROUND);
  scene.advance(4);
  expect(heard).toEqual([]);
});

it('charges a locked robot no more', () => {
  scene.rozoVi(0);
  // The lock falls 0.15 s into rozoVi, so time has to pass before a charge is refused with 0.
  scene.advance(1);
  expect(scene.charge(0, 'up', 60)).toBe(0);
  expect(scene.charge(1, 'up', 38)).toBe(950);
});

it('sets the dials before the first dart of a round, however late that is shown', () => {
  scene.targetSet(3, 99);
  scene.charge(0, 'up', 23);
  expect(heard).toEqual(['dials 3']);
  // The dials were due at 0.75 s and the dart brought them forward; running past that time shows
  // that they are not set twice.
  scene.advance(2);
  expect(heard).toEqual(['dials 3', 'zip 0 up']);
});
