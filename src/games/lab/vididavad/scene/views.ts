import type { Vector3 } from 'three';
import type { TargetCamera } from '../../../scene/camera';
import { lerp } from '../../../scene/easing';
import type { Side } from '../state';
import { type Mode, TOWER, wayTo } from './layout';

/** What the camera looks at, apart from the mode. */
export interface Attention {
  mode: Mode;
  t: number;
  winner: Side | null;
  /** The tower of a side in its last stand. */
  closeUp: Side | null;
  /** A sinking ship, and how far the camera has turned to it, 0 to 1. */
  focus: Vector3;
  focused: number;
}

export function aimCamera(camera: TargetCamera, { mode, t, winner, closeUp, focus, focused }: Attention): void {
  if (mode === 'lobby') {
    const swing = 0.22 * Math.sin(0.09 * t);
    camera.from(15.5 * Math.sin(swing), 6.2, 15.5 * Math.cos(swing)).towards(0, 0.4, -0.8, 35);
  } else if (mode === 'final') {
    const way = wayTo(winner ?? 'red');
    camera.from(1.6 * way + 0.5 * Math.sin(0.25 * t), 6.4, 15.2).towards(2.3 * way, 1.9, -0.8, 33);
  } else if (mode === 'duel') {
    camera.from(0, 5.6, 15.5).towards(0, 2.3, 0, 37);
  } else if (closeUp) {
    const [x, way] = [wayTo(closeUp) * TOWER.x, -wayTo(closeUp)];
    camera.from(x + 4.2 * way, 3.6, TOWER.z + 6.2).towards(x + 0.6 * way, 2.35, TOWER.z, 36);
  } else {
    const [look, move] = [0.22 * focused, 0.15 * focused];
    camera
      .from(lerp(0, 0.5 * focus.x, move), lerp(12.4, 10.9, move), lerp(14.6, 12.6 + 0.3 * focus.z, move))
      .towards(lerp(0, focus.x, look), lerp(-0.6, 0, look), lerp(0.2, focus.z, look), 30 - 1.5 * focused);
  }
}
