// What is photographed for the menus.
import { Ball, holeAt } from '../course';
import type { GolfScene } from '.';

/** One ball lies by the pin, and another player is about to do better. */
export function pose(scene: GolfScene, kind: string): undefined {
  const { camera } = scene;
  const { course } = scene.cast;
  course.hole = holeAt(1);
  course.teeing = false;
  course.players = 2;
  const { pin } = course.hole;
  course.ballAt = { x: pin.x - 0.9, z: pin.z + 4.4 };
  const resting = new Ball(0, { lands: pin, rests: { x: pin.x + 1.5, z: pin.z + 1.2 }, end: 'lies' });
  resting.step(9);
  course.balls = [resting];
  scene.update(0);
  camera.from(pin.x + 1.6, 2.3, pin.z + 12).towards(pin.x + 0.6, kind === 'card' ? 0.5 : 1.5, pin.z);
  camera.snap();
}
