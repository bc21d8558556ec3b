import { Vector3 } from 'three';
import { range } from '../../../../common/numbers';

/** The shelf's own measures: its models are made to them. */
export const SHELF = { column: 1.5, row: 1.3, firstY: 1.35, columns: 5, rows: 4 };
export const WALL = {
  half: (SHELF.columns * SHELF.column) / 2,
  top: SHELF.firstY + SHELF.rows * SHELF.row,
  middleY: SHELF.firstY + (SHELF.rows * SHELF.row) / 2,
};
export const TOWER = { x: 6.05, z: 0.7, turn: 0.24, firstY: 1.6, step: 0.49 };
export const STAND = new Vector3(-3.35, 1, 3.1);
export const PHONE = new Vector3(2.75, 1, 3.3);
export const BANKER = new Vector3(3.85, 0, 2.7);
export const OFFER = new Vector3(0, 0, 6);
/** Where the money board comes for an offer, on both sides of it. */
export const BESIDE = { x: 4.5, z: 5.6, size: 0.6 };

const BOX_Z = -0.5;

/** Where box n has its place, at n − 1: 1 at the top left, 20 at the bottom right. */
export const SLOTS: readonly Vector3[] = range(0, SHELF.columns * SHELF.rows - 1).map((index) => {
  const column = index % SHELF.columns;
  const row = Math.floor(index / SHELF.columns);
  const x = (column - (SHELF.columns - 1) / 2) * SHELF.column;
  return new Vector3(x, SHELF.firstY + (SHELF.rows - 1 - row) * SHELF.row, BOX_Z);
});

/** The last two, side by side before the audience. */
export const DUEL = { mine: new Vector3(-1.75, 2.3, 4.6), other: new Vector3(1.75, 2.3, 4.6) };

/**
 * Too small a picture for the sign and the money board to be read in it: the page shows its own, by the same rule, and
 * the camera comes closer.
 */
export const COMPACT = matchMedia('(max-height: 500px), (max-aspect-ratio: 1/1)');
