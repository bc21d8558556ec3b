import { clamp } from '../../../../common/numbers';
import type { TargetCamera } from '../../../scene/camera';
import { lerp } from '../../../scene/easing';
import { pushWay, RAM_TRAVEL } from './layout';
import type { Show } from './show';

/** Half the view's height on the bridge, and so its half width in a room of that shape. */
const PLAY = { fov: 18.4, halfHeight: 5.2, lookY: 2.35 };
/** On a phone the view ends at the deck: the page's own strip then covers the board below it. */
const TIGHT = { headroom: 0.46, shape: 3, fov: 13.8, halfHeight: 3.9, lookY: 3.15 };
/** As wide as the ram with everybody behind it. */
export const NARROWEST = 1.22;
/** To just beyond a gate's door. */
const GATE_REACH = 12;
const MOST_FOLLOWED = 0.62;
const CLOSE = { fov: 22.2, tightFov: 16.6, tightLift: 0.5 };

/** The share of its way that the camera goes with the ram: none where both gates are in sight. */
function followed({ shape }: TargetCamera, tight: number): number {
  const halfWidth = lerp(PLAY.halfHeight, TIGHT.halfHeight, tight) * Math.max(NARROWEST, shape);
  return clamp((GATE_REACH - halfWidth) / RAM_TRAVEL, 0, MOST_FOLLOWED);
}

export function aimCamera(camera: TargetCamera, { mode, t, hush, winner, smashed, run }: Show): void {
  const way = pushWay(winner ?? 0);
  const tight = clamp(Math.max((TIGHT.headroom - camera.headroom) / 0.08, (camera.shape - TIGHT.shape) / 0.8), 0, 1);
  const nearby = followed(camera, tight);
  const closeFov = lerp(CLOSE.fov, CLOSE.tightFov, tight);
  const lift = CLOSE.tightLift * tight;
  if (mode === 'lobby') {
    const drift = Math.sin(0.16 * t);
    camera.from(2.2 * drift, 9.3, 32).towards(0.3 * drift + nearby * run.x, 1.75, 0);
  } else if (mode === 'play') {
    const x = run.x * Math.max(nearby, 0.5 * hush);
    camera
      .from(0.6 * x, 9.2 - 1.6 * hush, 32 - 3 * hush)
      .towards(x, lerp(PLAY.lookY, TIGHT.lookY, tight), 0, lerp(PLAY.fov, TIGHT.fov, tight));
  } else if (mode === 'smash') {
    camera.from(2.6 * way, 7, 24.5).towards((6 + 1.8 * nearby) * way, 2.6 + lift, 0, closeFov);
  } else if (smashed) {
    camera.from(2 * way, 7.8, 27).towards((4.8 + 3 * nearby) * way, 2.9 + lift, 0, closeFov);
  } else {
    camera.from(0.5 * run.x, 7.2, 24.5).towards(0.75 * run.x, 2.5 + lift, 0, closeFov);
  }
}
