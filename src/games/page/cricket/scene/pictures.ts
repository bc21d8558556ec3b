// What is photographed for the menus.
import type { CricketScene } from '.';

/** The batter, just after a great shot, with the ball on its way. */
export function pose(scene: CricketScene, kind: string): undefined {
  const { camera } = scene;
  const { ball, puffs, shadow } = scene.cast;
  scene.bat(0);
  scene.deliver({ count: 1, wickets: 0, runs: 60 }, 0);
  for (let step = 0; step < 62; step++) scene.update(1 / 30);
  puffs.visible = shadow.visible = false;
  ball.position.set(0.72, kind === 'card' ? 1.2 : 1.5, -1.7);
  ball.scale.setScalar(1);
  if (kind === 'card') camera.from(0.7, 0.8, -4.5).towards(-0.1, 0.62, -1, 42);
  else camera.from(0.8, 0.75, -4.3).towards(0, 1.02, -1, 40);
  camera.snap();
}
