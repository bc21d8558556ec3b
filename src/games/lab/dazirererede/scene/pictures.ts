// What is photographed for the menus.
import type { Object3D } from 'three';
import type { GateScene } from '../scene';

/** The ram on its way. */
export function pose(scene: GateScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const { ram, track } = scene.cast;
  scene.set({ pos: -3, turn: 0 });
  scene.advance(2);
  scene.push(0, 3);
  scene.advance(0.45);
  // At a card's size the figures and posts are only clutter.
  track.visible = ram.standard.visible = kind !== 'card';
  const { x } = scene.run;
  if (kind === 'card') camera.from(x + 1, 2.6, 11.5).towards(x - 0.4, 1, 0, 36);
  else if (kind === 'hero') camera.from(-1.5, 7, 24).towards(0.2, 2.9, 0, 31);
  else camera.from(x, 1.6, 30).towards(x, 1.3, 0, 16);
  camera.snap();
  return kind === 'logo' ? [ram.model] : undefined;
}
