// What is photographed for the menus.
import type { Object3D } from 'three';
import type { VivizazScene } from '../scene';
import { FORWARD } from './layout';

/** One wears the crown, the other is on his way out. */
export function pose(scene: VivizazScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const alone = kind === 'logo';
  scene.setDuel({ mode: 'title', scores: [0, 0], thrower: 1, decompression: !alone, headStart: 0 });
  const { sides, crown, hatch, scores } = scene.cast;
  const [man, loser] = sides;
  scores.on = false;
  hatch.open = hatch.rush = !alone;
  man?.put(-1.2, 0.35, alone ? FORWARD : -1.2, 'fold');
  loser?.put(0.9, -1, FORWARD, 'tumble');
  scene.advance(1.5);
  crown.halo.visible = !alone;
  // He looks back at us.
  loser?.position.set(1.25, 0.8, -2.2);
  loser?.rotation.set(-0.35, -0.3, 0.85);
  if (kind === 'card') camera.from(-0.5, 1.5, 3.6).towards(-0.15, 1.02, -1, 34);
  else if (kind === 'hero') camera.from(0.2, 1.3, 4.6).towards(0, 1.2, -1, 36);
  else camera.from(-1.4, 1.6, 4).towards(-1.2, 1.2, 0, 26);
  camera.snap();
  return alone && man ? [man, crown] : undefined;
}
