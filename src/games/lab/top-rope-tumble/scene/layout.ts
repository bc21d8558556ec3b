// World units, y up. The ring stands on the origin; the camera looks in over the corner between +x and +z.
import { Vector3 } from 'three';
import { heading } from '../../../scene/easing';

/** Of the ring's model, which was built to these. */
export const RING = {
  half: 3.2,
  matY: 1.3,
  /** From the centre: the ropes on each side. */
  ropeAt: 2.86,
  ropeTopY: 2.62,
  /** On both axes: a corner post's middle. */
  postAt: 2.95,
  postTopY: 3,
} as const;
/** Wrestlers keep so far inside the ropes. */
export const INNER = 2.75;
export const FLOOR_MAT = RING.half + 2.5;
export const HALL_RADIUS = 13.5;
export const WRESTLER_SIZE = 1.45;
export const CENTRE = new Vector3(0, RING.matY, 0);
export const UP = new Vector3(0, 1, 0);

/** On the floor: towards the camera, and to the right as it sees it. */
export const TO_CAMERA = new Vector3(Math.SQRT1_2, 0, Math.SQRT1_2);
export const TO_RIGHT = new Vector3(Math.SQRT1_2, 0, -Math.SQRT1_2);

export const COLORS = [
  ...['#ff3d9a', '#ffc21a', '#2fa8ff', '#3ddc5a', '#ff7a1a', '#a45cff'],
  ...['#ff3b3b', '#19e0d0', '#f4f4f4', '#b6ff3a', '#3a5cff', '#ff9ed2'],
];

export const floorAt = (x: number, z: number): number =>
  (Math.max(Math.abs(x), Math.abs(z)) < 3.15 ? RING.matY : 0) + 0.02;

/** The yaw that looks at the camera from here. */
export const cameraYaw = ({ x, z }: Vector3): number => heading(9 * TO_CAMERA.x - x, 9 * TO_CAMERA.z - z);

/** The way from one point to another over the floor, or the fallback for two that coincide. */
export function wayTo(from: Vector3, to: Vector3, fallback = TO_RIGHT): Vector3 {
  const way = new Vector3().subVectors(to, from).setY(0);
  return way.length() < 0.01 ? way.copy(fallback) : way.normalize();
}

/** Where so many wrestlers stand in the ring: an ellipse, and inside it those for whom that has no room. */
export function ringSpots(count: number): Vector3[] {
  const outer = Math.min(count, 7);
  const reach = [0, 0, 1.25, 1.4, 1.55, 1.7, 1.85, 2][outer] ?? 0;
  const inner = count - outer;
  const onFloor = (right: number, near: number) =>
    new Vector3(0, RING.matY, 0).addScaledVector(TO_RIGHT, right).addScaledVector(TO_CAMERA, near);
  const round = (many: number, from: number, across: number, deep: number) =>
    Array.from({ length: many }, (_, index) => {
      const angle = from + (index * 2 * Math.PI) / many;
      return onFloor(across * Math.cos(angle), deep * Math.sin(angle));
    });
  // Turned a little, so that nobody stands right behind another.
  const start = -Math.PI / 2 + (Math.PI / outer) * (outer % 2 ? 2 : 1.45);
  return [
    ...round(outer, start, 1.05 * reach, 0.9 * reach),
    ...round(inner, Math.PI / 2 + Math.PI / Math.max(1, inner), inner > 1 ? 0.85 : 0, inner > 1 ? 0.85 : 0),
  ];
}
