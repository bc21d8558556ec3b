// World units, y up. The camera looks along -z; Red's gate is on the left.
import type { Team } from '../state';

export const GATE_X = 9.6;
export const RAM_LENGTH = 5.2;
/** How far the ram's centre travels either way: there its head is just short of a gatehouse's centre line. */
export const RAM_TRAVEL = GATE_X - 0.32 - RAM_LENGTH / 2;
export const BRIDGE_HALF_DEPTH = 3.49;
/** The top of the stone walkways on either side of the deck. */
export const WALKWAY_Y = 0.276;
/** Below this the gorge shows nothing but mist. */
export const MIST_FLOOR_Y = -22;

export const HAZE = '#f4b8a2';
export const GOLD = '#f2c14e';
export const CREAM = '#fff1d6';

export type Mode = 'lobby' | 'play' | 'smash' | 'final';

/** The way along x that a team pushes; its own gate lies the other way. */
export const pushWay = (team: Team): number => (team ? -1 : 1);
