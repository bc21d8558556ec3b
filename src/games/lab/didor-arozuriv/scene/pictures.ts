// What is photographed for the menus and for the 2D view.
import { type Object3D, Vector3 } from 'three';
import { heading } from '../../../scene/easing';
import { FACES } from '../house';
import type { ChampionScene } from '../scene';
import type { ChampionView } from '../view';
import { HOME } from './layout';

/**
 * Typing the record by mood makes a new mood a compile error until it has an act here. STILLS
 * takes its names from these same keys.
 */
const ACTS: Readonly<Record<ChampionView['mood'], string>> = {
  wait: 'fold',
  throw: 'throw',
  glad: 'glass',
  slump: 'slump',
};

/**
 * Names have the form that pose takes apart again: one hyphen, with the face before it and the
 * mood after it. A hyphen inside a face's name would break that.
 */
export const STILLS: readonly string[] = [
  'room',
  ...FACES.flatMap((face) => Object.keys(ACTS).map((mood) => `${face}-${mood}`)),
];

/**
 * Returns the objects a picture singles out, or undefined when it is of the scene as a whole.
 */
export function pose(scene: ChampionScene, name: string): Object3D[] | undefined {
  scene.cast.slate.visible = name !== 'room';
  if (name === 'room') return poseRoom(scene);
  const [face = '', mood] = name.split('-');
  // A name without a hyphen, such as 'logo' or 'card', leaves mood undefined and so goes to
  // posePub.
  return mood
    ? poseAlone(scene, FACES.indexOf(face as (typeof FACES)[number]), mood as ChampionView['mood'])
    : posePub(scene, name);
}

function poseRoom(scene: ChampionScene): undefined {
  scene.setHouse(0);
  scene.play();
  for (const patron of scene.cast.people) if (patron) patron.visible = false;
  // Until the last chalk dust has settled.
  scene.advance(1);
  scene.camera.from(1.4, 1.7, 4.9).towards(-3.3, 1.5, 1.9, 40);
  scene.camera.snap();
}

function poseAlone(scene: ChampionScene, house: number, mood: ChampionView['mood']): Object3D[] {
  scene.setHouse(house);
  scene.play();
  const { people, pint } = scene.cast;
  const patron = people[house];
  if (!patron) return [];
  const { x, z } = HOME.at;
  patron.take({ at: HOME.at, yaw: heading(-0.25, 1) }, ACTS[mood]);
  patron.dartsLeft = 1;
  scene.advance(1.5);
  scene.camera.from(x, 1.1, z + 5).towards(x, 0.9, z, 24);
  scene.camera.snap();
  // The pint is an object of its own in the cast, so the glad picture has to list it beside the
  // patron.
  return mood === 'glad' ? [patron, pint] : [patron];
}

/** All the regulars round the board, with a maximum in it. */
function posePub(scene: ChampionScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { people, throwAt, shower } = scene.cast;
  scene.setHouse(4);
  scene.play();
  for (const dart of [0, 1, 2]) throwAt(dart, 'T20');
  // Taken by position, so the names rely on the order of the cast. The fifth, vozu, is the one at
  // index 4 that setHouse chose above.
  const [vod, zuz, vezovo, ruri, vozu] = people;
  if (kind === 'logo') {
    vozu?.take({ at: HOME.at, yaw: heading(-0.25, 1) }, 'fold');
    scene.advance(1);
    camera.from(HOME.at.x, 1.5, HOME.at.z + 3).towards(HOME.at.x, 1.4, HOME.at.z, 24);
    camera.snap();
    // The logo leaves here with one patron, before the others are placed and the shower starts.
    return vozu ? [vozu] : [];
  }
  vozu?.take({ at: new Vector3(1.05, 0, 1.35), yaw: heading(-0.3, 1) }, 'fold');
  vod?.take({ at: new Vector3(-0.92, 0, 1.35), yaw: heading(0.35, 1) }, 'idle');
  zuz?.take({ at: new Vector3(-1.55, 0, 0.8), yaw: heading(0.5, 1) }, 'idle');
  ruri?.take({ at: new Vector3(1.85, 0, 0.75), yaw: heading(-0.5, 1) }, 'clap');
  vezovo?.take({ at: new Vector3(-2.5, 0, 0.9), yaw: heading(0.7, 1) }, 'pump');
  // poseRoom may have hidden everybody for an earlier picture.
  for (const patron of people) if (patron) patron.visible = true;
  for (const patron of [vod, zuz]) if (patron) patron.character.party = true;
  shower();
  scene.advance(1.1);
  // Any other name without a hyphen gets the second view, which aims higher: 1.52 instead of 1.18.
  if (kind === 'card') camera.from(0.05, 1.6, 4.3).towards(0.05, 1.18, 0, 37);
  else camera.from(0.05, 1.65, 4.2).towards(0.05, 1.52, 0, 37);
  camera.snap();
  return undefined;
}
