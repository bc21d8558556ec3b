// x to the bowler's right, y up, z towards the camera. One unit is the height of a pin.
import { Vector3 } from 'three';
import { ROWS } from '../pins';

export const PINK = '#ff3fd0';
export const CYAN = '#2fd8ff';
export const PURPLE = '#8a3cff';
export const YELLOW = '#ffd23f';

export const LANE = { half: 1.42, foulZ: -0.8, endZ: -7.38, backZ: -7.93 };
export const LANE_LENGTH = LANE.foulZ - LANE.endZ;
export const GUTTER = { radius: 0.26, x: 1.68, outerX: 1.94, deep: -0.16 };
export const KICKBACK = { x: 1.82, frontZ: -4.3 };
export const PIN_BELLY = 0.17;
export const BALL_RADIUS = 0.21;
export const HEAD_Z = -4.9;
const GAP = { x: 0.8, z: 0.62 };

export interface Spot {
  at: Vector3;
  /** Counted from the front. */
  row: number;
}

/** In pin order. */
export const SPOTS: readonly Spot[] = ROWS.flatMap((pins, row) =>
  pins.map((_, place) => ({ at: new Vector3((place - row / 2) * GAP.x, 0, HEAD_Z - row * GAP.z), row })),
);

/** A step behind the foul line, for the swing to end at it. */
export const BOWLER_AT = { x: -1.5, z: -0.25 };

/** The ground under a point: the lane, a gutter, or the pit behind the pins. */
export function floorAt(x: number, z: number): number {
  if (z < LANE.endZ) return -2;
  const aside = Math.abs(x);
  return aside > LANE.half && aside < GUTTER.outerX ? GUTTER.deep : 0;
}
