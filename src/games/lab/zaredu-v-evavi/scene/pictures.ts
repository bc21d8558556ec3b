// What is photographed for the menus.
import type { Object3D } from 'three';
import type { TugScene } from '../scene';

/** Until the last of them is in the air. */
const FLYING_S = 3.05;
const COLORS = { smalls: ['#ff4b3e', '#3ddc84', '#c77dff'], talls: ['#3d7cff', '#ff7a1a'] };

/** The Talls go into the custard. */
export function pose(scene: TugScene, kind: string): Object3D[] | undefined {
  const { camera } = scene;
  const team = (colors: readonly string[]) => colors.map((color) => ({ color }));
  scene.play({ smalls: team(COLORS.smalls), talls: team(COLORS.talls) });
  scene.advance(0.5);
  scene.celebrate(0);
  const { teams, pegs, pool } = scene.cast;
  pegs.visible = false;
  scene.advance(kind === 'hero' ? FLYING_S : 7);
  if (kind === 'logo') return [pool, ...teams[1]];
  if (kind === 'hero') camera.from(-0.2, 2.9, 15.5).towards(-0.2, 1.2, 0);
  else camera.from(-0.95, 1.5, 13.2).towards(-0.95, 0.62, 0);
  camera.snap();
  return undefined;
}
