// The meadow's measures, in units of which a square is two wide and deep. The road runs away from the camera, along -z.
import { COLS, filled } from '../road';
import type { Row } from '../state';

export const CELL = 2;
export const HOG_HEIGHT = 1.75;
export const SKY = '#8fd0f5';
export const GRASS_Y = 0.16;
export const WATER_Y = -0.14;
/** Where a log lies, and where whoever rides it stands. */
export const LOG = { length: 1.96, sunk: 0.2, top: 0.26 };
/** The `renderOrder` of the arrows on the ground. Traffic comes just before, all else after. */
export const ARROWS_DRAWN = -1;
const SURFACE = { verge: GRASS_Y, road: 0.01, rail: 0.05 };

export const xOf = (col: number): number => (col - (COLS - 1) / 2) * CELL;
export const zOf = (row: number): number => -row * CELL;

/** How high the ground is on a square, or the log that floats there. */
export function groundY(row: Row, col: number, clock: number): number {
  if (row.type !== 'river') return SURFACE[row.type];
  return filled(row, col, clock) ? LOG.top : WATER_Y;
}
