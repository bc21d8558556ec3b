import { Vector3 } from 'three';
import type { Point } from '../../../../common/board';
import { heading } from '../../../scene/easing';

/** Metres. The wall with the board is at z = 0, and the room comes towards us. */
export const BOARD = { x: 0, y: 1.73, z: 0.16, radius: 0.47 };
export const BOARD_EDGE_MM = 225.5;
/** A millimetre of a real board on this one. */
export const MM = BOARD.radius / BOARD_EDGE_MM;

export const SLATE = { x: -1.56, y: 1.68, z: 0.052, width: 1.24, height: 0.84 };
export const HONOURS = { x: 2.52, y: 1.72, z: 0.056, width: 0.78, height: 0.98 };
export const SIGN = { x: 1.5, y: 2.47, z: 0.062, width: 0.86, height: 0.4 };
export const PINT_HOME = new Vector3(1.86, 1.25, 0.13);
export const LANTERNS = [new Vector3(-2.35, 2.42, 1.2), new Vector3(2.3, 2.42, 1.2)] as const;

export const HOME = { at: new Vector3(1.2, 0, 0.62), yaw: heading(-0.45, 1) };
export const THROWS_FROM = new Vector3(0.62, 0, 2.8);
/** Where those who only watch stand. */
export const WATCHING = [
  { at: new Vector3(-2.2, 0, 0.95), yaw: heading(0.75, 1) },
  { at: new Vector3(2.62, 0, 1.35), yaw: heading(-0.9, 0.7) },
  { at: new Vector3(-2.3, 0, 2.1), yaw: heading(1, 0.35) },
] as const;

/** Out of the way of the honours board. */
export const ASIDE = new Vector3(3, 0, 2.6);

/** A point of the board, in mm from its centre, in the room. */
export const onBoard = ({ x, y }: Point): Vector3 => new Vector3(BOARD.x + x * MM, BOARD.y + y * MM, BOARD.z + 0.003);
