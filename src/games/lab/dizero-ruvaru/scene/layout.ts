// The stage, in its units: x to the right, y up, z towards the audience. The boards are at y = 0.
import type { Size } from '../state';

export const GOLD = '#ffc94a';
export const CREAM = '#fff3d6';
export const INK = '#3a0d10';
export const WOOD = '#8a5228';
export const HAZE = '#2a0e08';
/** Everybody stands on this line. */
export const LINE_Z = 0.95;
/** In front of the circles, where performers run. */
export const LANE_Z = 2.05;
/** Out of the picture, where they enter and where they leave to. */
export const WINGS = { enter: 6.2, leave: 7 };
/** A performer's size on a circle of size 1. */
export const ON_CIRCLE = 1.36;

interface Layout {
  labels: readonly string[];
  xs: readonly number[];
  scale: number;
}

/** Two digits stand twice, for the two tries. */
export const LAYOUTS: Record<Size, Layout> = {
  2: { labels: ['TENS', 'ONES', 'TENS', 'ONES'], xs: [-2.05, -0.85, 0.85, 2.05], scale: 0.84 },
  3: { labels: ['HUNDREDS', 'TENS', 'ONES'], xs: [-1.75, 0, 1.75], scale: 1 },
  4: { labels: ['THOUSANDS', 'HUNDREDS', 'TENS', 'ONES'], xs: [-1.95, -0.65, 0.65, 1.95], scale: 0.84 },
};

export const CARD_AT = { x: 0, y: 3.5, z: -0.35 };
export const CAST_AT = { x: -3.5, y: 0, z: -0.2, yaw: 0.46 };
export const DIRECTOR_AT = { x: 3.3, y: 0, z: 0.35, yaw: -0.42 };
/** In front of the performers, whose digits they leave in view. */
export const CANNON_X = 2.95;
export const CANNON_Z = 3;
