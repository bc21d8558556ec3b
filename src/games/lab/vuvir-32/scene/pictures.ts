// What is photographed for the menus.
import { type Object3D, Vector3 } from 'three';
import type { HarbourScene } from '../scene';
import { GOLD_POSTS } from './layout';

/**
 * Each is [x, y, color]; all of them burst at the same depth, z = -26.
 */
const FIREWORKS = [
  [-6.5, 7.4, '#ffd05a'],
  [0, 9.4, '#ff86b8'],
  [11, 8.4, '#7cc8ff'],
] as const;

/** One is home, and the next steams in under the fireworks. */
export function pose(scene: HarbourScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  scene.restore(87, 1, [{ result: 'gold', berth: 32, pts: 5 }, { left: 44 }, { left: 72 }], GOLD_POSTS);
  const { boats, effects, master } = scene.cast;
  const [winner, subject] = boats;
  // Either boat may be undefined, hence the optional calls.
  winner?.skipper.cheer();
  subject?.steam(9);
  // Nine seconds are more than the 2.5 that pass before the last picture.
  master.cheer(9);
  scene.advance(2);
  // The logo needs the second boat alone, so it is done before any firework goes up.
  if (kind === 'logo') {
    camera.from(3.4, 2.4, -3.6).towards(0, 0.8, -8.6, 34);
    camera.snap();
    return subject ? [subject] : [];
  }
  for (const [x, y, color] of FIREWORKS) effects.firework(new Vector3(x, y, -26), color, '#fff0cf', 90);
  // Gives the bursts half a second to develop.
  scene.advance(0.5);
  if (kind === 'card') camera.from(0, 4.1, 5.9).towards(0, -0.1, -5);
  else camera.from(0, 5.2, 6.9).towards(0, 0.9, -10);
  camera.snap();
  return undefined;
}
