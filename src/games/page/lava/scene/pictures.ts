// What is photographed for the menus.
import type { TargetCamera } from '../../../scene/camera';
import type { Poster } from '../../../scene/lab-scene';
import { type LavaMap, PERMANENT, type Seat } from '../state';

const burns = (owner: Seat, left = PERMANENT) => ({ owner, left });

/** Late in a close game. */
export const POSED: LavaMap = {
  20: burns(0),
  1: burns(0),
  13: burns(0, 2),
  5: burns(0, 3),
  16: burns(1),
  7: burns(1),
  2: burns(1, 2),
  15: burns(1),
  9: burns(0, 2),
  3: burns(1, 3),
};

export function aimPoster(kind: Poster, camera: TargetCamera): void {
  camera.shake = 0;
  if (kind === 'card') camera.from(-2.4, 2.2, 11.6).towards(0, 2.7, 0);
  else camera.from(-2.6, 2.1, 11.6).towards(0, 3.5, 0);
  camera.snap();
}
