// World units, y up. The camera looks along -z; the walkway's top is at 0.
import type { BySide, Side } from '../state';

export const DECK_Y = -0.7;
export const DOOR = { z: -4.2, height: 4.25 };
/** The hatch in the door. Its depth lies behind the hatch's leaves' front and inside its collar. */
export const HATCH = { y: DECK_Y + 0.535 * DOOR.height, z: DOOR.z + 0.46, radius: 0.33 * DOOR.height };

export const OFF_STAGE_X = 4.6;
/** How far forward somebody stands: in the duel, to throw, and while the other throws. */
export const LINE_Z = { duel: 0.05, throwing: 0.42, waiting: -0.12 };

/** Yaws: the camera's way, and each side's half towards the other. */
export const FORWARD = -Math.PI / 2;
export const FACING: BySide<number> = [-0.6, -2.54];

export const way = (side: Side): number => (side ? 1 : -1);
export const placeX = (side: Side): number => 1.38 * way(side);

export const GOLD = '#ffc531';
export const WHITE = '#f2f6ff';
export const BLUE = '#9fd0ff';
export const RED = '#ff2a1a';
