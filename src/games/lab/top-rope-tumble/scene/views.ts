import { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import type { TargetCamera } from '../../../scene/camera';
import { lerp } from '../../../scene/easing';
import { RING } from './layout';
import type { Mood } from './show';

/** Where the camera's eye is drawn for a while. */
export interface Focus {
  at: Vector3;
  weight: number;
  until: number;
  back: number;
}

/** In rooms from this shape on, the wrestlers count more than their ring. */
const SQUAT = { from: 1.9, to: 2.5, nearer: 0.3, higher: 0.55 };

const UPRIGHT_FOV = 46;

const position = new Vector3();
const look = new Vector3();
const away = new Vector3();

/** `outside` tells whether anybody stands beside the ring, where an upright picture would cut them off. */
export function aimCamera(
  camera: TargetCamera,
  t: number,
  { mode }: Mood,
  focus: Focus | undefined,
  outside: boolean,
): void {
  if (mode === 'win') {
    const angle = Math.PI / 4 + 0.5 + 0.08 * Math.sin(0.25 * t);
    camera.from(7.4 * Math.sin(angle), RING.matY + 3.9, 0.2 + 7.4 * Math.cos(angle)).towards(0, RING.matY + 1.45, 0.2);
    return;
  }
  const lobby = mode === 'lobby';
  const angle = Math.PI / 4 + (lobby ? 0.42 * Math.sin(0.16 * t) : 0.04 * Math.sin(0.11 * t));
  const squat = lobby ? 0 : clamp((camera.shape - SQUAT.from) / (SQUAT.to - SQUAT.from), 0, 1);
  const distance = lobby ? 10.8 : 10.1 * (1 - SQUAT.nearer * squat);
  position.set(
    distance * Math.sin(angle),
    (lobby ? 7 : 7.4 - 1.9 * squat) + 0.08 * Math.sin(0.21 * t),
    distance * Math.cos(angle),
  );
  // The lobby shows between a logo and the screen's edge: heads first.
  look.set(0, RING.matY + (lobby ? 1.6 : 0.75 + SQUAT.higher * squat), 0);
  if (focus && t <= focus.until) {
    const { at, weight, back } = focus;
    const [lookShare, moveShare] = [0.45 * weight, 0.18 * weight];
    look.set(
      lerp(look.x, at.x, lookShare),
      lerp(look.y, Math.max(0.6 * RING.matY, at.y) + 1.1, lookShare),
      lerp(look.z, at.z, lookShare),
    );
    position.set(
      lerp(position.x, at.x, moveShare),
      lerp(position.y, RING.matY, moveShare),
      lerp(position.z, at.z, moveShare),
    );
    if (back) position.addScaledVector(away.subVectors(position, look).normalize(), back);
  }
  camera
    .from(position.x, position.y, position.z)
    .towards(look.x, look.y, look.z, outside && camera.upright ? UPRIGHT_FOV : undefined);
}
