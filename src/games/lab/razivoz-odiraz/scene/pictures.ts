// What is photographed for the menus and for the 2D view.
import type { Object3D } from 'three';
import { COURSE_NAMES, STATIONS } from '../banquet';
import type { KitchenScene } from '../scene';
import type { CourseKey } from '../state';
import { CRATE } from '../stock';
import type { Ingredient } from './larder';
import { HOB } from './layout';

const COURSES = Object.keys(COURSE_NAMES);
const PEOPLE: readonly string[] = [...STATIONS, 'mayor'];

/**
 * The set drops the repeats in CRATE, whose nine places hold four kinds.
 */
export const STILLS: readonly string[] = ['room', ...PEOPLE, ...new Set(CRATE), ...COURSES];

/**
 * Brings the scene to a known state, aims the camera and returns the objects the picture is of. It
 * returns undefined where the scene as a whole is the picture, and an empty list where the person
 * isn't in the cast.
 */
export function pose(scene: KitchenScene, name: string): Object3D[] | undefined {
  const { company, larder } = scene.cast;
  // The room picture hides the company, so each pose starts by showing them again; otherwise the
  // next picture would lack them.
  for (const one of company) one.visible = true;
  scene.lobby();
  scene.advance(0.6);
  if (name === 'room') {
    for (const one of company) one.visible = false;
    return undefined;
  }
  if (PEOPLE.includes(name)) return posePerson(scene, name);
  // Room and people are already dealt with, so a name that passes this test is food the larder
  // knows.
  if (!STILLS.includes(name)) return poseBanquet(scene, name);
  const thing = larder.take(name as Ingredient | CourseKey);
  // Far above the kitchen, so that nothing of it stands behind the food; the camera goes up to the
  // same height.
  thing.position.set(0, 20, 0);
  thing.rotation.y = 0.5;
  scene.camera.from(0, 20.75, 1.5).towards(0, 20.1, 0, 30);
  scene.camera.snap();
  return [thing];
}

function posePerson({ camera, cast }: KitchenScene, name: string): Object3D[] {
  const chef = cast.chefs.get(name);
  const person = chef ?? cast.mayor;
  if (!person) return [];
  const { x, y, z } = person.position;
  const [height, far] = chef ? [1.72, 3.2] : [1.5, 4.6];
  camera.from(x, y + height + 0.1, z + far).towards(x, y + height, z);
  camera.snap();
  return chef ? [chef, chef.tool] : [person];
}

/** At full steam. */
function poseBanquet(scene: KitchenScene, kind: string): Object3D[] | undefined {
  const { camera, cast } = scene;
  if (kind === 'logo') {
    const cook = cast.chefs.get('cook');
    camera.from(HOB.x, 1.9, 3).towards(HOB.x, 1.62, 0, 40);
    camera.snap();
    return cook ? [cook, cook.tool] : [];
  }
  scene.chop(3, 9);
  scene.serve(11, 'clean', 3);
  scene.advance(0.72);
  // The flare starts with just 0.14 left to advance, so it is caught early, while chopping and
  // serving have had 0.86 to unfold.
  cast.flare();
  scene.advance(0.14);
  // The card's lower third is for the game's name.
  if (kind === 'card') camera.from(0.95, 2.1, 5.8).towards(0.95, 1.32, -1);
  else camera.from(0.95, 2.2, 6.2).towards(0.95, 1.62, -1);
  camera.snap();
  return undefined;
}
