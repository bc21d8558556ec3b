// The cave's measures. Its floor is a board, seen from the throw line: 20 lies at the back, 3 in front.
import { Vector3 } from 'three';
import { angleOf, BED_RADIANS, pointAt } from '../../../../common/board';

export const SECTOR = BED_RADIANS;
export const HEAP = { radius: 2.55, height: 0.78 };
/** The tail curls round the heap on the first circle, and reaches out to the second. */
export const TAIL = { radius: 2.82, reach: 4.4, rootAngle: Math.PI / 2 };
export const RING = { inner: 3.15, outer: 6.2, numbers: 5.36 };
export const GEMS_RADIUS = 3.55;
/** Where the treasure hunter stands on a plank, and the way round all of them. */
export const STAND_RADIUS = 4.35;
export const WALK_RADIUS = 6.5;
export const DRAGON_HEIGHT = 4.8;
/** In the corners that the round floor leaves free. */
export const HOME = new Vector3(-4.3, 0, 5.9);
export const CHEST = new Vector3(-2.5, 0, 7);
export const SIGN = new Vector3(3.9, 0, 6.3);
export const GEM_COLORS = ['#ff3fa4', '#35e06a', '#3aa0ff', '#ffcf3a', '#b86bff'] as const;
export const GLITTER = ['#ffd76a', '#ff7ad0', '#7ad0ff', '#ffffff', '#9dff8a'] as const;

/** Angles go clockwise from the back of the cave. */
export function spot(radius: number, angle: number, y = 0): Vector3 {
  const { x, y: back } = pointAt(radius, angle);
  return new Vector3(x, y, -back);
}

export const standOn = (number: number): Vector3 => spot(STAND_RADIUS, angleOf(number));
export const angleAt = ({ x, z }: Vector3): number => Math.atan2(x, -z);
/** The dome of gold. */
export const heapY = (radius: number): number => HEAP.height * Math.sqrt(Math.max(0, 1 - (radius / HEAP.radius) ** 2));
