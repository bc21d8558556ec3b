// What is photographed for the menus and for the 2D view.
import { Group, Mesh, MeshBasicMaterial, type Object3D, SphereGeometry } from 'three';
import { placed } from '../../../scene/shapes';
import type { FeastScene } from '../scene';
import { MONSTER } from './layout';

/**
 * Names in this list get a single subject from poseFace or poseFood. A name outside it goes to
 * poseMeal, where whatever is neither 'logo' nor 'card' gets the last camera setting there.
 */
export const STILLS: readonly string[] = ['hungry', 'gape', 'munch', 'sad', 'burp', 'cheer', 'cake', 'sweet'];

/** The faces' common frame, from his waist up, so that one can follow another. */
const hint = new MeshBasicMaterial({ transparent: true, opacity: 0.03 });
const frame = new Group().add(
  ...[-2.3, 2.3].map((x) => placed(new Mesh(new SphereGeometry(0.02), hint), x, 4.35, MONSTER.z)),
);

export function pose(scene: FeastScene, name: string): Object3D[] | undefined {
  // Runs before the posing, since the helpers below move the cast and the camera directly.
  scene.setup(['#ff4b3e']);
  if (!STILLS.includes(name)) return poseMeal(scene, name);
  return name === 'cake' || name === 'sweet' ? poseFood(scene, name) : poseFace(scene, name);
}

function poseMeal(scene: FeastScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { monster, cakes, place, watch, spark } = scene.cast;
  // Mouth wide open by the time that the picture is taken.
  monster.act('catch', 9, 0.75);
  if (kind === 'logo') {
    // For a lead of 0.75 the catch act holds its mouth fully open from 0.6 to 0.75. Both 0.65 here
    // and 0.5 + 0.12 = 0.62 below fall inside that.
    scene.advance(0.65);
    camera.from(0, 2.5, 9).towards(0, 2.1, 0, 30);
    camera.snap();
    return [monster];
  }
  const [cake] = cakes;
  if (!cake) return undefined;
  cake.visible = cake.cherry.visible = true;
  cake.position.set(1.15, 2.35, 1.1);
  cake.rotation.set(0.35, 0.5, -0.5);
  cake.scale.setScalar(1.15);
  watch(cake.position);
  // At once, because 60 pieces at 70 a second would need 0.86 s to pile up, longer than the
  // picture waits.
  place.crumbs(4, true);
  scene.advance(0.5);
  spark(cake.position);
  // The spark starts late, so that it is only 0.12 old in the picture.
  scene.advance(0.12);
  if (kind === 'card') camera.from(0.3, 2.5, 7.8).towards(0.1, 1.5, 0, 33);
  else camera.from(0.3, 2.5, 7).towards(0.15, 2, 0, 32);
  camera.snap();
  return undefined;
}

function poseFood(scene: FeastScene, name: 'cake' | 'sweet'): Object3D[] {
  const { cakes, jelly } = scene.cast;
  const food = name === 'cake' ? cakes[0] : jelly;
  if (!food) return [];
  food.visible = true;
  food.position.set(0, 0, 0);
  for (const { cherry } of cakes) cherry.visible = false;
  scene.camera.from(0, 0.8, 3).towards(0, 0.05, 0, 24);
  scene.camera.snap();
  return [food];
}

/** Duradaz alone, in the middle of what he does. */
function poseFace(scene: FeastScene, face: string): Object3D[] {
  const { monster } = scene.cast;
  scene.advance(0.2);
  if (face === 'gape') monster.act('catch', 9, 0.55);
  else if (face === 'munch') monster.act('catch', 9, 0);
  else if (face === 'sad') monster.act('sad', 9, 0);
  else if (face === 'burp') monster.act('burp', 9);
  else if (face === 'cheer') monster.act('cheer', 9);
  // Each time falls where the act's main share is at 1, such as 1.25 within the burp's 0.82 to
  // 1.5. 'hungry' starts no act and takes the 0.2.
  scene.advance({ gape: 0.5, munch: 0.42, sad: 0.6, burp: 1.25, cheer: 0.9 }[face] ?? 0.2);
  scene.camera.from(0, 2.9, 9).towards(0, 2.55, MONSTER.z, 21);
  scene.camera.snap();
  return [monster, frame];
}
