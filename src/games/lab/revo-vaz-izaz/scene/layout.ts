// The stall's measures, in units of which the baker is some 2.2 tall. The counter runs along x, and looks towards +z.
import { Vector3 } from 'three';
import { COLOURS } from '../logic';

export const TEAM_COLORS: readonly string[] = COLOURS;
export const PINK = '#ff86b4';
export const RED = '#d8383e';
export const CREAM = '#fdf1d8';
export const MINT = '#86d6b2';
export const INK = '#4a2618';
export const CHOCOLATE = '#6b3b22';
export const GOLD = '#ffe27a';
export const WOOD = '#c99a66';
export const BUNTING = [PINK, RED, CREAM, MINT] as const;

/** The middle of the cake box's foot, on the counter. */
export const BOX_AT = new Vector3(-0.12, 0.93, 0.04);
export const COUNTER = { left: -3.465, right: 0.835, top: 0.93, depth: 1.12 };
/** On a step, to look over the counter. */
export const BAKER_AT = new Vector3(-1.8, 0.2, -0.64);
export const BAKER_HEIGHT = 2.2;
/** The front customer's place first. */
export const QUEUE = [new Vector3(1.62, 0, 0.72), new Vector3(2.5, 0, -0.12), new Vector3(3.3, 0, -0.95)] as const;
/** On the awning's edge. */
export const BOARD_AT = new Vector3(0.05, 2.74, 1.02);
export const BOARD = { width: 2.45, height: 0.957 };
/** An upright picture has its queue before the counter. */
export const UPRIGHT_QUEUE = new Vector3(-1.15, 0, 0.75);
export const SKY = '#bfe4f4';
