/*
 * Measures the mountain model so that things can be placed on its face. The constructor sorts the
 * rock's corners into half-unit cells by x and y and keeps the foremost z of each; frontAt then
 * looks a point up in that map without touching the mesh again.
 */
import { Mesh, type Object3D, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';

/** The mountain as the workshop has built it. */
export const TOP = 10;
const HALF_WIDTH = { foot: 10.9, lostPerUnit: 0.2 };
const CELL = 0.5;
const FAR_CELLS = 3;
/** Corners further back are the rock's far side. */
const BACK = -2.5;

/**
 * The rock narrows evenly: 21.8 wide at the foot, 17.8 at the summit.
 */
export const widthAt = (y: number): number => 2 * (HALF_WIDTH.foot - HALF_WIDTH.lostPerUnit * y);

const cellOf = (value: number): number => Math.round(value / CELL);

/** How far forward the rock stands, read once from its corners. */
export class Face {
  readonly #front = new Map<string, number>();

  constructor(mountain: Object3D) {
    const corner = new Vector3();
    // The corners are read in world space, so the matrices must be up to date first.
    mountain.updateMatrixWorld(true);
    mountain.traverse((part) => {
      if (!(part instanceof Mesh)) return;
      const corners = part.geometry.getAttribute('position');
      for (let index = 0; index < corners.count; index++) {
        corner.fromBufferAttribute(corners, index).applyMatrix4(part.matrixWorld);
        const cell = `${cellOf(corner.x)} ${cellOf(corner.y)}`;
        // Corners behind BACK are stored as BACK, which frontAt treats like an empty cell.
        this.#front.set(cell, Math.max(this.#front.get(cell) ?? BACK, corner.z));
      }
    });
  }

  frontAt(x: number, y: number): number {
    const [column, row] = [cellOf(x), cellOf(clamp(y, 0, TOP))];
    // Searches the point's own cell first, then squares up to 3 cells out, and takes the foremost
    // corner of the first square that has one. Where none is found, the answer is BACK.
    for (let reach = 0; reach <= FAR_CELLS; reach++) {
      let front = BACK;
      for (let across = -reach; across <= reach; across++) {
        for (let up = -reach; up <= reach; up++) {
          front = Math.max(front, this.#front.get(`${column + across} ${row + up}`) ?? BACK);
        }
      }
      if (front > BACK) return front;
    }
    return BACK;
  }
}
