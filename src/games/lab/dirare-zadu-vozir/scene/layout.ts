import { Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import type { Letter, Quarter } from '../state';

/** About a metre a unit; the board's answers lie round the chalkboard as they do on the dartboard. */
export const LANTERNS = [
  { x: 2.22, y: 5.22, z: -0.7 },
  { x: 3.86, y: 4.2, z: -0.55 },
  { x: 2.22, y: 0.5, z: -0.3, stands: true },
  { x: 0.58, y: 4.2, z: -0.55 },
] as const satisfies { x: number; y: number; z: number; stands?: true }[];
export const BOARD = { x: 2.22, y: 2.95, z: -1.05, width: 2.35, height: 1.46 };
export const ZAVUD = { x: -1.8, z: -0.35, yaw: 0.18, size: 1.85 };
export const PODIUM = { x: -1.8, z: 0.55, yaw: 0.12, height: 1.3, size: 1.2 };
export const TABLE = { x: 0.15, y: 0.92, z: 0.95 };
export const BEAM = { x: 0.5, y: 5.62, z: -0.65 };
export const HEARTH = new Vector3(-4.3, 0.9, -2.6);
/** Where the lifelines' points rise. */
export const OVER_BOARD = new Vector3(BOARD.x, BOARD.y - 0.4, 0);

export const GREEN = '#43e36a';
export const GOLD = '#ffc94a';
export const RED = '#ff4a36';

/** A letter in either case, or a quarter; whatever else is A. */
export function quarterOf(letter: Letter | number): Quarter {
  const index = typeof letter === 'number' ? letter : 'ABCD'.indexOf(`${letter}`.toUpperCase());
  return clamp(Math.floor(index) || 0, 0, 3) as Quarter;
}
