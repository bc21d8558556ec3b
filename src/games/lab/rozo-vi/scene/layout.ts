import { Vector3 } from 'three';
import type { SideIndex } from '../state';

export const COIL_BLUE = '#3cc8ff';
export const LIME = '#9dff3c';
export const NEON = '#ff8a1a';
export const ALARM = '#ff2a1a';

export const MOST_SIDES = 4;
export const PAD = { radius: 0.81, top: 0.26 };
/** How far a thrower's pad comes forward. */
export const SLIDE = 0.81;
const SPACING = [0, 0, 2, 1.92, 1.82];
const ALONE_X = -0.55;

/** Where a side stands when so many play. */
export function padX(side: SideIndex, count: number): number {
  return count === 1 ? ALONE_X : (side - (count - 1) / 2) * (SPACING[count] ?? 0);
}

/** The outer two of four stand a little back. */
export const padZ = (side: SideIndex, count: number): number => (count === 4 && side % 3 === 0 ? -0.15 : 0);

/** Between two robots, or beside the only one. */
export const coilX = (count: number): number => (count === 1 ? 0.95 : count === 3 ? 0.96 : 0);

export const COIL_Z = -2.13;
export const BALL = { radius: 0.43, y: 2.42 };
export const SIGN = { at: new Vector3(0, 4.05, -4.55), width: 3.6, height: 1.58 };
export const CHALK_AT = new Vector3(3.05, 3.7, -4.4);

/** By the number of sides. */
export const VIEWS = [
  { distance: 5.3, height: 1.6, look: 1.45 },
  { distance: 5.3, height: 1.6, look: 1.45 },
  { distance: 5.6, height: 1.62, look: 1.48 },
  { distance: 6.3, height: 1.64, look: 1.45 },
  { distance: 7, height: 1.66, look: 1.45 },
] as const;
