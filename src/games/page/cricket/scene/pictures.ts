// What is photographed for the menus.
import type { Object3D } from 'three';
import type { TargetCamera } from '../../../scene/camera';
import type { Poster } from '../../../scene/lab-scene';
import type { Players } from './players';

interface Cast {
  camera: TargetCamera;
  players: Players;
  ball: Object3D;
}

/** The batter, just after a great shot, with the ball on its way. */
export function poseShot(kind: Poster, { camera, players, ball }: Cast): Object3D[] {
  ball.position.set(0.72, kind === 'card' ? 1.2 : 1.5, -1.7);
  ball.scale.setScalar(1);
  if (kind === 'card') camera.from(0.7, 0.8, -4.5).towards(-0.1, 0.62, -1, 42);
  else camera.from(0.8, 0.75, -4.3).towards(0, 1.02, -1, 40);
  camera.snap();
  return [players.striker.character.root, players.strikersBat, ball];
}
