import { Vector3 } from 'three';
import type { Crab } from '../state';

/** x to the right, y up, and the sea towards -z. The lanes fan out from the castle. */
export const CASTLE = new Vector3(0, 0, 4.6);
const ANGLES = [14, 41.5, -41.5, -14].map((degrees) => (degrees * Math.PI) / 180);
/** Half a lane's width, in radians. */
export const HALF_LANE = (12.6 * Math.PI) / 180;
/** From the castle's middle: where crabs of each step stand, from 0 at the wall. */
const STEP_AT = [3.75, 4.5, 5.84, 7.18, 8.5];
/** The borders between steps, and the lanes' two ends. */
export const BANDS = [1.9, 3.8, 5.17, 6.51, 7.84, 9.35];
export const SURF = 12.8;
export const AWAY = 15.5;
export const SIGN_AT = 9.95;
export const SHORE_Z = -6.6;

export const angleOf = (lane: number): number => ANGLES[lane] ?? 0;

/** `along` the lane from the castle's middle, and `aside` of its axis. */
export function lanePoint(lane: number, along: number, aside = 0, out = new Vector3()): Vector3 {
  const angle = angleOf(lane);
  return out.set(
    CASTLE.x + along * Math.sin(angle) + aside * Math.cos(angle),
    0,
    CASTLE.z - along * Math.cos(angle) + aside * Math.sin(angle),
  );
}

export const stepAt = (step: number): number => STEP_AT[Math.min(4, Math.max(0, step))] ?? 0;

/** Where sand pies show behind the castle. */
const BAGS_AT = 3.3;

/** Two side by side, and one on top of them. */
export const bagAt = (lane: number, bag: number): Vector3 =>
  bag < 2 ? lanePoint(lane, BAGS_AT, bag ? 0.34 : -0.34) : lanePoint(lane, BAGS_AT, 0).setY(0.42);

interface Place {
  at: Vector3;
  size: number;
}

const ABREAST = 0.95;
const SMALLEST = 0.58;

/** Room for all crabs of one lane and step: in rows, the first of them nearest the castle, and smaller in a crowd. */
export function crowd(crabs: readonly Pick<Crab, 'lane' | 'step'>[]): Place[] {
  const [first] = crabs;
  if (!first) return [];
  const along = stepAt(first.step);
  const width = 2 * along * Math.tan(HALF_LANE) * 0.92;
  const perRow = Math.min(crabs.length, Math.max(1, Math.floor(width / ABREAST)));
  const rows = Math.ceil(crabs.length / perRow);
  const size = Math.min(1, Math.max(SMALLEST, Math.min(width / perRow / 1.3, rows > 1 ? 1 / (0.4 + 0.3 * rows) : 1)));
  return crabs.map((_, place) => {
    const row = Math.floor(place / perRow);
    const inRow = Math.min(perRow, crabs.length - row * perRow);
    const gap = Math.min(1.4, width / inRow);
    const aside = ((place % perRow) - (inRow - 1) / 2) * gap + (row % 2 ? 0.18 : 0);
    return { at: lanePoint(first.lane, along + (row - (rows - 1) / 2) * 0.75 * size, aside), size };
  });
}
