/*
 * Plays the scene on a clock that the tests move by hand, and checks what it reports. The `note`
 * callbacks write their lines into `heard`, so sounds and landings are compared in the order they
 * came. Each test opens a scene, starts a moment and advances, often by the length that the moment
 * answered.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { heard, mount, note, setStage } from '../../scene/test-stage';
import { createBaron } from './scene';

// Vitest lifts this call above the imports, so the factory has to fetch the test stage itself.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));
beforeEach(() => void setStage());

const HEROES = ['Ann', 'Bob', 'Cy', 'Dee', 'Eve'].map((name) => ({ name, color: '#ffffff' }));

/**
 * Ten lamps burn and eleven are needed, so a single new one puts the town ahead. The short advance
 * lets a frame pass with ten before a test begins.
 */
async function open(heroes = 4, light = false) {
  const base = 'src/games/lab/duduz-avuredev/duduz-avuredev-assets/';
  const scene = await createBaron(mount, { base, light, manual: true, onSound: note('sound') });
  scene.play(HEROES.slice(0, heroes), 'Sam', 11);
  // Numbers 1 to 10 burn.
  scene.setLamps(Array.from({ length: 20 }, (_, place) => (place < 10 ? 1 : 0)));
  scene.advance(0.1);
  return scene;
}

it('lights a lamp when somebody has got there, and tells that the town is ahead', async () => {
  const scene = await open();
  const ms = scene.light(20, 0, true, note('lit'));
  expect(ms).toBeGreaterThan(1000);
  // The length holds 350 ms after the landing. Stopping 450 ms before the end is thus 100 ms too
  // early to hear anything, and 400 ms more is enough.
  scene.advance(ms / 1000 - 0.45);
  expect(heard).toEqual([]);
  scene.advance(0.4);
  expect(heard).toEqual(['sound light', 'sound shield', 'lit', 'sound ahead']);
});

// One hero does all four alone, and four take one lamp each. Five in the light look share two
// figures, which take two lamps each.
it.each([
  [1, false],
  [4, false],
  [5, true],
])('has a bull’s four lamps lit by a crew of %i (light look: %j)', async (heroes, light) => {
  const scene = await open(heroes, light);
  const ends = [11, 14, 16, 19].map((number, helper) => scene.light(number, heroes - 1, false, note('lit'), helper));
  expect(new Set(ends).size > 1).toBe(true);
  scene.advance(Math.max(...ends) / 1000);
  expect(heard.filter((line) => line === 'lit')).toHaveLength(4);
});

// Lamp 18 is dark already: its blow makes no sound, but its step is still told.
it('blows at one lamp after another', async () => {
  const scene = await open();
  const ms = scene.gust(
    [
      [1, 'snuff'],
      [18, 'none'],
      [4, 'crack'],
    ],
    note('step'),
  );
  scene.advance(ms / 1000);
  expect(heard.filter((line) => !line.includes('puff'))).toEqual([
    'sound snuff',
    'step 0',
    'step 1',
    'sound crack',
    'step 2',
  ]);
});

it('lets nothing of an undone moment come after', async () => {
  const scene = await open();
  scene.gust([[1, 'snuff']]);
  scene.light(20, 1, false);
  scene.dawnDash();
  scene.celebrate('heroes');
  scene.advance(0.5);
  heard.length = 0;
  // The moths' sound is due a second after `celebrate`, and only half of it has passed. It would
  // be heard below if `play` did not clear the clock.
  scene.play(HEROES, 'Sam', 9);
  scene.setLamps([1, 1]);
  scene.advance(8);
  expect(heard).toEqual([]);
});

it.each([
  ['heroes', ['sound dawn', 'sound moths']],
  ['baron', ['sound cackle', 'sound trip']],
] as const)('ends the night of the %s', async (winner, sounds) => {
  const scene = await open();
  scene.celebrate(winner);
  scene.advance(8);
  expect(heard).toEqual(sounds);
});
