// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import type { BeachScene } from '../scene';
import type { Kind } from '../state';
import { CASTLE } from './layout';

/**
 * The order matters: pose() takes a name's index plus 1 as the crab's kind, so 'nipper' gives 1
 * and 'king' 3, while an unlisted name gives 0 and goes on to the other cases.
 */
const CRABS = ['nipper', 'hermit', 'king'];
export const STILLS: readonly string[] = ['beach', ...CRABS, 'pie', 'pail', 'castle', 'gull'];

/** Who storms the castle: kind, x, z and size. */
const STORM: readonly (readonly [Kind, number, number, number])[] = [
  [3, 3.7, 2.4, 1.3],
  [1, -2.7, 4.4, 1],
  [2, 5.3, 4.9, 1],
  [1, 2.9, 6.3, 0.95],
  [1, -3.9, 1.4, 1],
  [2, -1.9, 0.4, 1],
  [1, 5.6, 0.6, 1],
  [1, 0.6, -1.8, 1],
  [3, -5, -4.4, 1],
  [1, 3.2, -3.8, 1],
  [2, 7.8, -3.2, 1],
];

/**
 * Sets up the scene for one picture and returns the objects it is about, or undefined for the
 * whole beach and the storm. A name that no case knows, such as 'card', ends in the storm.
 */
export function pose(scene: BeachScene, name: string): Object3D[] | undefined {
  const { camera, cast } = scene;
  scene.beach({ crabs: [], sandbags: [], flags: 5, flagsMax: 5, phase: 1, over: false, won: false });
  const kind = (CRABS.indexOf(name) + 1) as Kind | 0;
  if (kind) return poseCrab(scene, kind, 31.5, 30.62 * (kind === 3 ? 1.006 : 1), 4.4);
  if (name === 'logo') return poseCrab(scene, 3, 31.2, 30.7, 4.6);
  const beach = name === 'beach';
  // Assigned both ways, so that a picture after 'beach' gets these back.
  for (const thing of [cast.ground.fan, cast.signs, cast.castle, cast.shore]) thing.visible = !beach;
  if (beach) {
    camera.from(0, 14, 20).towards(0, 0.2, 1.6, 36);
    camera.snap();
    return undefined;
  }
  if (name === 'castle') {
    for (const flag of cast.flags.children) flag.visible = false;
    cast.spread.visible = false;
    camera.from(0, 2.6, CASTLE.z + 9).towards(0, 1.1, CASTLE.z, 30);
    camera.snap();
    return [cast.keep];
  }
  const thing = { pie: cast.bag, pail: cast.pail, gull: cast.gull }[name];
  if (thing) {
    // Posed at a height of 30, far above the beach, with the camera up there too.
    thing.visible = true;
    thing.position.set(0, 30, 0);
    thing.rotation.set(name === 'gull' ? 0.25 : 0, name === 'gull' ? -0.5 : 0.2, 0);
    camera.from(0, 30.9, 2.6).towards(0, name === 'gull' ? 30 : 30.35, 0, 40);
    camera.snap();
    return [thing];
  }
  poseStorm(scene, name === 'card' ? 0.75 : 1.6);
  return undefined;
}

/** One crab, seen from a height and from so far away. */
function poseCrab(scene: BeachScene, kind: Kind, fromY: number, lookY: number, away: number): Object3D[] {
  // The order counts: the figure is put in the herd, set free and placed by hand, and then
  // update(0) runs the scene with no time passing before the camera is set.
  const { herd } = scene.cast;
  const figure = herd.put({ id: 1, lane: 0, step: 2, kind, hp: kind });
  figure.free = true;
  figure.position.set(0, 30, 0);
  figure.rotation.y = 0;
  herd.pipsShown = false;
  scene.update(0);
  scene.camera.from(0, fromY, away).towards(0, lookY, 0, 36);
  scene.camera.snap();
  return [herd];
}

/** The crabs are at the wall. */
function poseStorm(scene: BeachScene, lookY: number): void {
  const { herd, signs } = scene.cast;
  signs.visible = herd.pipsShown = false;
  // The index serves as id, so the figures' ids differ. Lane and step are the same for the whole
  // crowd, since the places come from the table.
  for (const [id, [kind, x, z, size]] of STORM.entries()) {
    const figure = herd.put({ id, lane: 0, step: 1, kind, hp: kind });
    Object.assign(figure, { free: true, size, sizeT: size });
    figure.position.set(x, 0, z);
  }
  scene.advance(0.8);
  scene.camera.from(-1.6, 2.7, 13).towards(0.75, lookY, 1, 34);
  scene.camera.snap();
}
