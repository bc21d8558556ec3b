// What is photographed for the menus and for the 2D view.
import { type Object3D, Vector3 } from 'three';
import type { TargetCamera } from '../../../scene/camera';
import { type Effects, PUFFS } from '../../../scene/sea/effects';
import { TYPES } from '../fleet';
import { SIDES } from '../logic';
import type { BySide, Cell, ShipType, Side } from '../state';
import type { Admiral } from './admiral';
import type { Lagoon } from './lagoon';
import type { Plane } from './plane';

interface Cast {
  camera: TargetCamera;
  lagoon: Lagoon;
  admirals: BySide<Admiral>;
  plane: Plane;
  effects: Effects;
  advance(seconds: number): void;
}

/** How the 2D view's admirals stand. */
const ACTS = ['idle', 'point', 'cheer', 'slump', 'salute'] as const;

export const STILLS: readonly string[] = SIDES.flatMap((side) =>
  [...ACTS, ...TYPES, 'plane'].map((name) => `${side}_${name}`),
);

/** Aims at one thing and answers it: ships and planes from above, their bows to the right; admirals from the front. */
export function poseStill(name: string, { camera, lagoon, admirals, plane, advance }: Cast): Object3D | undefined {
  const [side = 'red', what = ''] = name.split('_') as [Side, string];
  const act = ACTS.find((each) => each === what);
  lagoon.vessels.hideAll();
  if (act) {
    const admiral = admirals[side];
    admiral.act(act);
    advance(act === 'cheer' ? 0.62 : 0.4);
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

export function poseLogo({ camera, lagoon }: Cast): Object3D | undefined {
  lagoon.vessels.hideAll();
  camera.from(-6, 4.2, 20).towards(-2.6, 0.9, 2.5, 22);
  camera.snap();
  return lagoon.vessels.moor('red', 'flagship', { x: -2.5, y: -3, heading: 1.3, length: 6 });
}

/** A battle at close quarters, the red flagship having the better of it. */
export function poseBattle(kind: 'card' | 'hero', cast: Cast): void {
  const { camera, lagoon, admirals, plane, effects, advance } = cast;
  const { vessels, marks } = lagoon;
  const hero = kind === 'hero';
  // A setup screen shows only the middle of the hero, so the flagship is there.
  const x = hero ? -0.7 : -2.5;
  const rival = new Vector3(x + 6, 0, hero ? -0.4 : 0.9);
  vessels.hideAll();
  vessels.moor('red', 'flagship', { x, y: -3, heading: 1.3, length: 6 });
  vessels.moor('blue', 'battleship', { x: rival.x, y: -rival.z, heading: -1.9, length: 4.6 });
  vessels.moor('blue', 'destroyer', { x: x + 3.4, y: 3.5, heading: -1.4, length: 3.4 });
  advance(1.2);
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
  advance(0.22);
  plane.pose('red').fromAbove(new Vector3(hero ? -1 : 0.5, hero ? 5 : 4, -2));
  if (hero) camera.from(-0.4, 5, 15.5).towards(0, 1.7, 0, 38);
  else camera.from(0, 4.4, 14.8).towards(0, -0.5, 0, 37);
  camera.snap();
}
