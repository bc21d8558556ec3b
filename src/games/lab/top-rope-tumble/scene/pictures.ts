// What is photographed for the menus.
import type { Object3D } from 'three';
import type { TopRopeScene } from '../scene';
import { COLORS, RING, TO_CAMERA, TO_RIGHT } from './layout';

const BLOW = { stamina: [], out: [], lands() {} };

export function pose(scene: TopRopeScene, kind: string): Object3D[] | undefined {
  const { cast, effects } = scene.troupe;
  scene.lobby(COLORS.slice(0, kind === 'logo' ? 5 : 6));
  // Once they have struck the lobby's poses, they keep still for a while.
  scene.advance(0.01);
  effects.sweepUp();
  for (const wrestler of cast.all) wrestler.act('ready');
  if (kind === 'logo') return poseChampion(scene);
  poseSplash(scene, kind === 'card');
  return undefined;
}

/** The winner among the beaten, in one row. */
function poseChampion(scene: TopRopeScene): Object3D[] {
  const { all, belt } = scene.troupe.cast;
  for (const [index, wrestler] of all.entries()) {
    const at = TO_RIGHT.clone()
      .multiplyScalar([0, -1.35, 1.35, -2.6, 2.6][index] ?? 0)
      .setY(RING.matY);
    wrestler
      .stand(at.addScaledVector(TO_CAMERA, -0.3 * index))
      .faceCamera()
      .settle();
    wrestler.act(index ? 'flex' : 'six');
  }
  if (all[0]) belt.putOn(all[0]);
  scene.advance(1);
  scene.camera.from(7, RING.matY + 1.6, 7).towards(0, RING.matY + 1.35, 0, 36);
  scene.camera.snap();
  for (const { character } of all) character.ring.visible = false;
  return all;
}

/** One in the air over five who have seen it coming. */
function poseSplash(scene: TopRopeScene, card: boolean): void {
  const { camera } = scene;
  scene.advance(1);
  scene.bodySplash(0, [2, 3, 4], BLOW);
  for (const wrestler of scene.troupe.cast.all.slice(1)) wrestler.character.flailT = 9;
  scene.advance(card ? 1.93 : 2);
  if (card) camera.from(1, RING.matY + 1.3, 7.4).towards(0.3, RING.matY + 1.45, 0, 45);
  else camera.from(3.2, RING.matY + 2.1, 8.2).towards(0, RING.matY + 1.75, 0, 42);
  camera.snap();
}
