// The pier's measures, in units of which a gull is one to two tall. The railing runs along x at z = 0, the sea is behind it.
import { clamp } from '../../../../common/numbers';
import type { Appetite } from '../state';

export const BACKDROP = 'backdrop.webp';
export const SKY = '#54b9f2';
export const GOLD = '#ffc21a';
export const RED = '#e0262f';
export const BLUE = '#1f6fd1';
export const NAVY = '#1f3a5f';
export const INK = '#10243a';
export const BUNTING = [RED, '#ffffff', BLUE, GOLD, '#22b573'] as const;

/** The top of the handrail, on which the gulls stand. */
export const RAIL_Y = 1.06;
/** Where full gulls sit, on the deck before the railing. */
export const CHAIRS_Z = 1.15;
export const TALL: Record<Appetite, number> = { chick: 0.78, gull: 1, big: 1.14 };
/** The resting view. Its look point lies on z = 0. */
export const VIEW = { fov: 30, y: 2.62, z: 9.7, lookY: 2.16 };
/** The narrowest room that the view fills. A narrower one is higher, and the board grows into its sky. */
export const NARROWEST = 1.62;
export const LARGEST_BOARD = 1.95;
/** The upper edge of what the camera sees on z = 0. */
const TOP_Y = 4.68;

/** How a row of so many gulls stands. */
export function rowOf(count: number) {
  const gap = Math.min(3, 7.4 / count);
  const height = Math.min(count === 2 ? 2 : 1.75, 0.92 * gap);
  const ring = Math.min(0.6 * height, 0.47 * gap);
  // The board takes the room over them.
  const middle = count % 2 ? RAIL_Y + 1.16 * height : RAIL_Y + 0.62 * height;
  const board = clamp((TOP_Y - middle) / 2 - 0.12, 0.66, count > 4 ? 1.05 : 0.84);
  return { gap, height, ring, board, boardY: TOP_Y - board - 0.14 };
}
