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
/** The worktop's free edge, where the dog walks. */
export const EDGE_Z = 0.42;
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

/** The den, under the choppers' end of the worktop. */
export const DEN = new Vector3(-2.12, 0.16, 0.12);

/** The hall lies a step higher. */
const HALL_Y = 0.3;
export const SILL = new Vector3(4.1, 0.86, -1.95);
export const HATCH_X = 4.02;
export const MAYOR = new Vector3(4.5, HALL_Y + 0.1, -4.6);
const TABLES_Z = -3.5;
const TABLES_X: readonly (readonly number[])[] = [[4.4], [3.7, 5.1], [3.2, 4.4, 5.6], [3.1, 4.03, 4.96, 5.89]];

export const tablesAt = (count: number): Vector3[] =>
  (TABLES_X[count - 1] ?? TABLES_X[2] ?? []).map(
    (x, place) => new Vector3(x, HALL_Y, TABLES_Z - (place % 2 ? 0.3 : 0)),
  );
