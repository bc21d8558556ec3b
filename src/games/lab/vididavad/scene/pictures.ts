// What is photographed for the menus and for the 2D view.
import { type Object3D, Vector3 } from 'three';
import { PUFFS } from '../../../scene/sea/effects';
import { TYPES } from '../fleet';
import { SIDES } from '../logic';
import type { SeaScene } from '../scene';
import type { Cell, ShipType, Side } from '../state';

/** How the 2D view's admirals stand. */
const ACTS = ['idle', 'point', 'cheer', 'slump', 'salute'] as const;

export const STILLS: readonly string[] = SIDES.flatMap((side) =>
  [...ACTS, ...TYPES, 'plane'].map((name) => `${side}_${name}`),
);

export function pose(scene: SeaScene, name: string): Object3D[] | undefined {
  const { lagoon, plane } = scene.cast;
  scene.lobby();
  lagoon.vessels.parade = null;
  lagoon.vessels.hideAll();
  plane.stop();
  if (name === 'card' || name === 'hero') return poseBattle(scene, name);
  const subject = name === 'logo' ? poseLogo(scene) : poseStill(scene, name);
  return subject ? [subject] : [];
}

/** Aims at one thing and answers it: ships and planes from above, their bows to the right; admirals from the front. */
function poseStill(scene: SeaScene, name: string): Object3D | undefined {
  const { camera } = scene;
  const { lagoon, admirals, plane } = scene.cast;
  const [side = 'red', what = ''] = name.split('_') as [Side, string];
  const act = ACTS.find((each) => each === what);
  if (act) {
    const admiral = admirals[side];
    admiral.act(act);
    scene.advance(act === 'cheer' ? 0.62 : 0.4);
    const { x, z } = admiral.position;
    camera.from(x * 0.86, 3.6, z + 22).towards(x, 2.75, z, 12);
    camera.snap();
    return admiral;
  }
  camera.from(0, 24, 0.2).towards(0, 0, 0, 20);
  camera.snap();
  const berth = { x: 0, y: 0, heading: Math.PI / 2, length: 7 };
  return what === 'plane' ? plane.pose(side) : lagoon.vessels.moor(side, what as ShipType, berth);
}

function poseLogo({ camera, cast }: SeaScene): Object3D | undefined {
  camera.from(-6, 4.2, 20).towards(-2.6, 0.9, 2.5, 22);
  camera.snap();
  return cast.lagoon.vessels.moor('red', 'flagship', { x: -2.5, y: -3, heading: 1.3, length: 6 });
}

/** A battle at close quarters, the red flagship having the better of it. */
function poseBattle(scene: SeaScene, kind: 'card' | 'hero'): undefined {
  const { camera } = scene;
  const { lagoon, admirals, plane, effects } = scene.cast;
  const { vessels, marks } = lagoon;
  const hero = kind === 'hero';
  // A setup screen shows only the middle of the hero, so the flagship is there.
  const x = hero ? -0.7 : -2.5;
  const rival = new Vector3(x + 6, 0, hero ? -0.4 : 0.9);
  vessels.moor('red', 'flagship', { x, y: -3, heading: 1.3, length: 6 });
  vessels.moor('blue', 'battleship', { x: rival.x, y: -rival.z, heading: -1.9, length: 4.6 });
  vessels.moor('blue', 'destroyer', { x: x + 3.4, y: 3.5, heading: -1.4, length: 3.4 });
  scene.advance(1.2);
  const burning: Cell = hero ? 'O6' : 'O10';
  marks.put(burning, 'hit', false);
  marks.cover([burning], false);
  admirals.red.act('point');
  admirals.blue.act('slump');
  effects.splash(new Vector3(x + 4.1, 0, 4.1), 1);
  effects.splash(new Vector3(x + 8.2, 0, 2.2), 0.9);
  effects.boom(rival.add(new Vector3(0.4, 0.7, 0)), 1.3);
  for (const gun of [0, 1]) {
    const muzzle = new Vector3(x + 3 - 0.5 * gun, 1.05 + 0.2 * gun, 2.2);
    effects.puff({ ...PUFFS.fireball, size: 0.62, spread: 0.1 }, 3, muzzle);
    effects.puff({ ...PUFFS.muzzle, speed: 1.4 }, 5, muzzle);
  }
  scene.advance(0.22);
  if (hero) camera.from(-0.4, 5, 15.5).towards(0, 1.7, 0, 38);
  else camera.from(0, 4.4, 14.8).towards(0, -0.5, 0, 37);
  camera.snap();
  // Numbers and weather follow the camera.
  scene.update(0);
  plane.pose('red').fromAbove(new Vector3(hero ? -1 : 0.5, hero ? 5 : 4, -2));
}
