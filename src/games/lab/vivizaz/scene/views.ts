/*
 * Turns a shot's name and age into a camera position and a point to look at, as offsets from one
 * base view. A shot without a branch, such as `duel`, keeps zero offsets.
 */
import type { TargetCamera } from '../../../scene/camera';

export type Shot = 'duel' | 'lobby' | 'airlock' | 'crown' | 'fame' | 'closing';

const FROM = { x: 0, y: 1.42, z: 4.75 };
const LOOK = { x: 0, y: 1.16, z: -0.6 };

/** Each shot is the duel's, moved a little. `t` is the time since it began. */
export function aimCamera(camera: TargetCamera, shot: Shot, t: number): void {
  let [x, up, back, lookX, lookUp, lookAway] = [0, 0, 0, 0, 0, 0];
  if (shot === 'lobby') {
    // The two sines differ in pace, so the sideways drift and the distance, 5 to 5.5, do not move
    // in step.
    const drift = Math.sin(0.25 * t);
    [x, up, back, lookX] = [0.6 * drift, 0.1, 0.5 - 0.25 * Math.sin(0.17 * t), 0.15 * drift];
  } else if (shot === 'airlock') [up, back, lookUp, lookAway] = [0.12, 0.55, 0.22, 1];
  else if (shot === 'crown') [up, back, lookUp] = [0.05, -0.25, 0.12];
  else if (shot === 'fame') [up, back, lookUp, lookAway] = [0.12, 0.4, 0.3, 1];
  else if (shot === 'closing') [up, back, lookUp] = [0.1, 0.1, 0.15];
  // `lookAway` is subtracted because the camera looks along -z: 1 moves the aim from -0.6 to -1.6.
  camera.from(FROM.x + x, FROM.y + up, FROM.z + back).towards(LOOK.x + lookX, LOOK.y + lookUp, LOOK.z - lookAway);
}
