// The square from above: the board as it hangs, 20 at the far side. The camera stands at +z.
import { Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { LabCommon } from '../../../show/common';

export const PLACES = LabCommon.ORDER.length;
const RING = 7.6;
/** Where a Lamplighter stands to reach a lamp: beside it, inside the ring. */
export const REACH = 6.7;
export const BESIDE = BED_RADIANS / 2;
export const HEAD_Y = 2.1;
/** Behind the last house. */
export const FAR_Z = -17;

export const BARON_HOME = new Vector3(-0.7, 0, 1.5);
export const BARON_REACH = 2.1;
/** Turns on the ring and distances from the middle: at the front between the lamps, on both sides of the Baron. */
const HOMES = [
  [0.425, 6],
  [0.575, 6],
  [0.375, 6],
  [0.625, 6],
] as const;
const HOMES_FOR: readonly (readonly number[])[] = [[], [0], [0, 1], [0, 1, 2], [2, 0, 1, 3]];

/** Numbers stand beside their lamps, where the camera sees both. The left half mirrors the right. */
const PLATES = [
  [1.25, 1],
  [0.35, 1],
  [-0.1, 1],
  [1.1, -1.2],
  [2.85, -0.9],
  [1.7, 0],
  [1.3, 0.55],
  [0.7, 1.1],
  [0.3, 1],
  [0.15, 1],
  [0, 1],
] as const;

export const positionOf = (number: number): number => LabCommon.idx(number);
export const numberAt = (position: number): number => LabCommon.ORDER[position] ?? 0;
export const angleAt = (position: number): number => position * BED_RADIANS;

export const ringPoint = (angle: number, radius: number, out = new Vector3()): Vector3 =>
  out.set(radius * Math.sin(angle), 0, -radius * Math.cos(angle));

export const FEET: readonly Vector3[] = Array.from({ length: PLACES }, (_, position) =>
  ringPoint(angleAt(position), RING),
);

/** On the ground. */
export function plateAt(position: number): Vector3 {
  const mirrored = position > PLACES / 2;
  const [x, z] = PLATES[mirrored ? PLACES - position : position] ?? [0, 1];
  const foot = FEET[position] ?? new Vector3();
  return new Vector3(foot.x + (mirrored ? -x : x), 0, foot.z + z);
}

/** The angle and radius where a Lamplighter waits. */
export function homeOf(index: number, count: number): { angle: number; radius: number } {
  const [turn, radius] = HOMES[HOMES_FOR[count]?.[index] ?? 0] ?? HOMES[0];
  return { angle: 2 * Math.PI * turn, radius };
}
