import { Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import type { Station } from '../state';

// The worktop runs along x, with its middle at z = 0. The camera looks from +z, through the kitchen into the hall.

export const STATION_X: Record<Station, number> = { chop: -1.95, cook: 0.14, serve: 1.8 };
/** Where a chef waits, and works. */
export const CHEF_Z = { back: -1.0, front: -0.7 };
export const TOP_Y = 0.94;

export const BOARD = new Vector3(-1.95, TOP_Y + 0.06, 0.0);
export const HOB = new Vector3(0.14, TOP_Y + 0.08, 0.06);
export const POTS: readonly Vector3[] = [new Vector3(-0.41, 1.6, -1.5), new Vector3(0.76, 1.6, -1.5)];

/** Four at the bottom of the crate, three on them, and two on top. */
export const CRATE_SLOTS: readonly Vector3[] = [4, 3, 2].flatMap((count, layer) =>
  range(0, count - 1).map(
    (place) =>
      new Vector3(
        -0.84 + 0.225 * (place - (count - 1) / 2),
        TOP_Y + 0.13 + 0.14 * layer,
        0.08 + (place % 2 ? 0.07 : -0.06) - 0.03 * layer,
      ),
  ),
);

export const SHELF_SLOTS: readonly Vector3[] = [0.2, -0.2].flatMap((z) =>
  [1.2, 1.76, 2.32].map((x) => new Vector3(x + (z < 0 ? 0.08 : 0), TOP_Y + 0.05, z)),
);

/** The den's mouth, under the worktop's left end. */
export const DEN = new Vector3(-2.58, 0.16, 0.12);

/** The hall lies a step higher. */
const HALL_Y = 0.3;
export const SILL = new Vector3(4.4, 0.86, -1.95);
export const HATCH_X = 4.02;
export const MAYOR = new Vector3(4.15, HALL_Y + 0.1, -4.6);
const TABLES_Z = -3.5;
const TABLES_X: readonly (readonly number[])[] = [[4.15], [3.5, 4.8], [3.02, 4.15, 5.28], [2.94, 3.78, 4.62, 5.46]];

export const tablesAt = (count: number): Vector3[] =>
  (TABLES_X[count - 1] ?? TABLES_X[2] ?? []).map(
    (x, place) => new Vector3(x, HALL_Y, TABLES_Z - (place % 2 ? 0.3 : 0)),
  );
