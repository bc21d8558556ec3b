import type { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import type { TargetCamera } from '../../../scene/camera';
import { lerp } from '../../../scene/easing';
import type { BySide, Side } from '../state';
import { type Mode, wayTo } from './layout';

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
  towers: BySide<Vector3>;
}

/** The room's shapes between which the towers move, from beside the sea to behind it. */
const WIDE = 1.9;
const NARROW = 1.3;

/** 0 in a wide room, 1 in one that is hardly wider than high. */
export const narrowness = ({ shape }: TargetCamera): number => clamp((WIDE - shape) / (WIDE - NARROW), 0, 1);

export function aimCamera(camera: TargetCamera, { mode, t, winner, closeUp, focus, focused, towers }: Attention): void {
  const narrow = narrowness(camera);
  if (mode === 'lobby') {
    const swing = 0.22 * Math.sin(0.09 * t);
    camera.from(15.5 * Math.sin(swing), 6.2, 15.5 * Math.cos(swing)).towards(0, 0.4, -0.8, 35);
  } else if (mode === 'final') {
    const way = wayTo(winner ?? 'red');
    // Both towers and the whole parade, a little from the winner's side.
    camera
      .from(0.8 * way + 0.4 * Math.sin(0.25 * t), lerp(6.2, 8.2, narrow), 16)
      .towards(0.3 * way, lerp(1.8, 1, narrow), -1, camera.upright ? 31 : lerp(31, 25.5, narrow));
  } else if (mode === 'duel') {
    camera.from(0, 5.6, 15.5).towards(0, 2.3, 0, camera.upright ? 32 : lerp(37, 24.5, narrow));
  } else if (closeUp) {
    const { x, z } = towers[closeUp];
    const way = -wayTo(closeUp);
    camera.from(x + 4.2 * way, 3.6, z + 6.2).towards(x + 0.6 * way, 2.35, z, lerp(36, 26, narrow));
  } else {
    // A narrow room has no width to spare: there the camera stays, and keeps every number.
    const pull = focused * (1 - narrow);
    const [look, move] = [0.22 * pull, 0.15 * pull];
    // The narrower the room, the more from above: the sea then fills its height too.
    const [height, back] = [lerp(12.4, 15.8, narrow), lerp(14.6, 12.4, narrow)];
    const fov = camera.upright ? 31.5 : lerp(30, 24.2, narrow);
    // An upright screen has room for the thrower's own sea below this one.
    const lookZ = camera.upright ? 1 : lerp(0.2, -0.6, narrow);
    camera
      .from(0.5 * move * focus.x, height - 1.5 * move, back + move * (0.3 * focus.z - 2))
      .towards(look * focus.x, lerp(lerp(-0.6, 0, narrow), 0, look), lerp(lookZ, focus.z, look), fov - 1.5 * pull);
  }
}
