// World units, y up, the sea at 0. The camera looks from +z, so the 20 lies at the far side.
import { Vector3 } from 'three';
import { BOARD_ORDER, type Point } from '../../../../common/board';
import { lerp } from '../../../scene/easing';
import { centreOf } from '../berth';
import { parseCell } from '../fleet';
import type { BySide, Cell, Side } from '../state';

export const BUOY_RADIUS = 6.3;
export const DECK_Y = 1.05;
/** Where a tower stands: beside the sea, or in a narrow room behind its corner. */
const TOWER = { wide: { x: 8.5, z: -1.4 }, narrow: { x: 7.4, z: -5.6 } };
export const HAZE = '#a9dcf0';

export type Mode = 'lobby' | 'play' | 'duel' | 'final';

/** The way along x from the middle to a side's tower. */
export const wayTo = (side: Side): number => (side === 'red' ? -1 : 1);

export const SIDE_COLOR: BySide<string> = { red: '#e5332a', blue: '#2c6cf2' };

/** The towers' places on the water, from a wide room's (0) to a narrow one's (1). */
export function placeTowers(towers: BySide<Vector3>, narrow: number): void {
  const x = lerp(TOWER.wide.x, TOWER.narrow.x, narrow);
  const z = lerp(TOWER.wide.z, TOWER.narrow.z, narrow);
  towers.red.set(-x, 0, z);
  towers.blue.set(x, 0, z);
}

export const inWorld = ({ x, y }: Point, height = 0): Vector3 => new Vector3(x, height, -y);

export const cellPoint = (cell: Cell, height = 0): Vector3 => inWorld(centreOf(cell), height);

/** 0 to 39: the inner cells by board position, then the outer ones. */
export function cellIndex(cell: Cell): number {
  const { zone, number } = parseCell(cell);
  return BOARD_ORDER.indexOf(number) + (zone === 'O' ? BOARD_ORDER.length : 0);
}
