import { Vector3 } from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { wrapAngle } from '../../../scene/easing';

/** The tower's axis is the vertical through the origin; the camera looks at it from +z. */
export const BRICK = { inner: 0.95, outer: 1.7, course: 0.55, tall: 0.538, most: 8 };
export const PLINTH = { top: 0.74, radius: 2.73, ledge: 0.84 * 2.73 };
/** From the brick's origin, on the tower's axis at its underside. */
export const BRICK_CENTRE = new Vector3(0, BRICK.course / 2, (BRICK.inner + BRICK.outer) / 2);
export const FOREMAN_AT = new Vector3(-3.6, 0, 1.9);
export const FLAG_AT = new Vector3(-3.75, 0, -1.5);

export const outward = (angle: number, radius: number, y: number, out = new Vector3()): Vector3 =>
  out.set(radius * Math.sin(angle), y, radius * Math.cos(angle));

/** How far round the ring it is from one column to another, clockwise before anticlockwise. */
export const apart = (from: number, to: number): number => wrapAngle((to - from) * BED_RADIANS);
