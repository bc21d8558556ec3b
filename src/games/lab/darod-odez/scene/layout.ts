import { Vector3 } from 'three';

/** The top of the workbench, and of the turntable on it. */
export const BENCH_TOP = 0.08;
export const TABLE_TOP = 0.5;
export const SHELF = { top: 1.62, z: -2.3, size: 0.62, width: 6.8 };
export const TABLE = new Vector3(0, TABLE_TOP, 0);
/** Where knocked-off parts ride away. They come down at its near end, which is in every picture. */
export const BELT = { x: 2.95, near: 1.82, y: 0.79, z: 0.35, length: 2.6, width: 0.62 };
export const MAGNET_HOME = new Vector3(0, 3.3, 0.1);

/** Where the robots stand on the shelf, from the left: the middle stays free for the one on the turntable. */
export function shelfX(seat: number, seats: number): number {
  const left = Math.ceil(seats / 2);
  const [place, count, side] = seat < left ? [seat, left, -1] : [seats - 1 - seat, seats - left, 1];
  const row = [[1.9], [2.75, 1.05], [2.8, 1.9, 1]][count - 1] ?? [];
  return side * (row[place] ?? 0);
}

/** The nut's place in the tray on the turntable's rim. */
export function nutSpot(nut: number): Vector3 {
  const angle = Math.PI / 2 - 0.36 - 0.24 * nut;
  return new Vector3(0.98 * Math.cos(angle), BENCH_TOP + 0.41, 0.98 * Math.sin(angle));
}
