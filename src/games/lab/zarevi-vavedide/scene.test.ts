/*
 * Plays the cave scene without drawing and checks what is heard, and in which order. Each moment
 * starts from the same standing, with its callbacks noted by name in a shared list. Two further
 * tests check the geometry of zones and walking routes, which needs no scene.
 */
import { Vector3 } from 'three';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { heard, type Moments, mount, note, setStage, testMoments } from '../../scene/test-stage';
import { type CaveScene, createCave } from './scene';
import { HOME, standOn, WALK_RADIUS } from './scene/layout';
import { spanOf } from './scene/planks';
import { route } from './scene/sneaker';

// Vitest lifts this call above the imports, so the scene modules already get the altered three
// when they load.
vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));

beforeEach(() => void setStage());
afterEach(() => void vi.restoreAllMocks());

const STANDING = { seat: 0, sack: 3, zone: [20], next: [], sign: ['ROUND', '1 / 6'] } as const;

async function open(): Promise<CaveScene> {
  const names = ['onTail', 'onClink', 'onBank', 'onCreak', 'onWake', 'onSneeze', 'onEgg'] as const;
  // onTail is noted as "tail", onSneeze as "sneeze"; these are the words in the expected strings
  // below.
  const calls = Object.fromEntries(names.map((name) => [name, note(name.slice(2).toLowerCase())]));
  const scene = await createCave(mount, {
    base: 'src/games/lab/zarevi-vavedide/zarevi-vavedide-assets/',
    manual: true,
    ...calls,
  });
  scene.setup(['Ann', 'Ben'].map((name) => ({ name, color: '#33b4ff' })));
  scene.restore(STANDING);
  // Emptied only after setting up, so that nothing noted on the way here counts towards a test.
  heard.length = 0;
  return scene;
}

/**
 * Where this word stands in an expected string fixes when the game may go on: with two gems it
 * comes between the clinks, at the first gem and not the last.
 */
const lands = note('lands');
const MOMENTS: Moments<CaveScene> = [
  ['a new visit', (scene) => scene.visit(1, [3], [17, 3, 19], lands), 'tail lands'],
  ['two gems from the far side', (scene) => scene.grab(20, 2, 5, lands), 'clink lands clink'],
  ['a bull', (scene) => scene.grab(25, 2, 5, lands), 'clink lands clink'],
  ['banking', (scene) => scene.bank(5, lands), 'bank lands'],
  ['an empty sack', (scene) => scene.bank(0, lands), 'bank lands'],
  ['the sneeze', (scene) => scene.creak(20, 1, lands), 'creak wake sneeze lands'],
  ['a golden egg', (scene) => scene.egg(10, lands), 'egg lands'],
];

testMoments(MOMENTS, open, (scene) => scene.restore(STANDING));

it('widens the zone without moving the tail', async () => {
  const scene = await open();
  scene.widen([5, 20, 1], []);
  scene.advance(3);
  expect(heard).toEqual([]);
});

// The first five are neighbours with 20 in the middle, so the centre is 0; 6 alone lies a quarter
// turn on.
it.each([
  [[12, 5, 20, 1, 18], 0, 5],
  [[6], Math.PI / 2, 1],
])('finds the middle of %j', (numbers, centre, width) => {
  expect(spanOf(numbers)).toEqual({ centre: expect.closeTo(centre), width });
});

it('walks round the dragon, and straight over to a neighbour', () => {
  const way = route(HOME, standOn(20));
  expect(way.at(-1)).toEqual(standOn(20));
  for (const { x, z } of way.slice(0, -1)) expect(Math.hypot(x, z)).toBeCloseTo(WALK_RADIUS);
  expect(route(standOn(3), standOn(19))).toEqual([standOn(19)]);
  expect(route(HOME, new Vector3().copy(HOME))).toEqual([]);
});
