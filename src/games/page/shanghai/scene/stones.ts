/*
 * Draws the board's stones as instances that share a few shapes, with their numbers cut from one
 * large picture. The constructor places them on the path; later `sink` records a depth and has
 * `#place` rewrite that one stone's matrices, and `level` brings back up those that are down.
 * Body, number and ring sink together, while the rim stays. `jade` and `gold` are open to callers,
 * and a change to one shows on the stones made of it.
 */
import {
  CircleGeometry,
  CylinderGeometry,
  InstancedBufferAttribute,
  InstancedMesh,
  LatheGeometry,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  TorusGeometry,
  Vector2,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { type Pen, tex } from '../../../scene/painting';
import { TEMPLE } from '../state';
import { stoneAt } from './path';

const ATLAS_PX = 2048;
const CELLS = 10;
const LAST_SIZE = 1.35;
const FACES = 24;

export const numberFont = (px: number): string => `800 ${px}px "Sora Variable", "Arial Black", Arial, sans-serif`;

function paintNumbers(pen: Pen): void {
  const cell = ATLAS_PX / CELLS;
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  // Stone 37 goes to column 6 and row 3, both counted from 0, so its centre is at 6.5 and 3.5
  // cells of 204.8 pixels.
  for (const stone of range(1, TEMPLE)) {
    const x = (((stone - 1) % CELLS) + 0.5) * cell;
    const y = (Math.floor((stone - 1) / CELLS) + 0.5) * cell;
    // The number before left its shadow on, which would blur this ring.
    pen.shadowBlur = 0;
    pen.strokeStyle = 'rgba(244, 236, 216, 0.35)';
    pen.lineWidth = 5;
    pen.beginPath();
    // 7 is more than a full turn, so the circle closes.
    pen.arc(x, y, 0.46 * cell, 0, 7);
    pen.stroke();
    pen.shadowBlur = 9;
    pen.shadowColor = 'rgba(0, 0, 0, 0.6)';
    pen.fillStyle = stone === TEMPLE ? '#3a2a05' : '#fffaea';
    // The last number has more digits and needs a smaller size to fit its ring.
    pen.font = numberFont(stone === TEMPLE ? 88 : 134);
    pen.fillText(String(stone), x, y + 8);
  }
}

/** Worn smooth: a rounded edge catches the light. */
const PROFILE = [
  [1.42, -0.37],
  [1.41, -0.12],
  [1.34, 0.06],
  [1.2, 0.13],
  [0, 0.13],
].map(([radius, y]) => new Vector2(radius, y));

/** A hundred jade stones and their numbers, in five draw calls. */
export class Stones extends Object3D {
  readonly jade = new MeshStandardMaterial({
    color: '#00a56a',
    roughness: 0.28,
    metalness: 0.05,
    emissive: '#00402a',
    emissiveIntensity: 0.25,
  });
  readonly gold = new MeshStandardMaterial({
    color: '#d4a017',
    roughness: 0.25,
    metalness: 0.8,
    emissive: '#5a4204',
    emissiveIntensity: 0.3,
  });
  /**
   * Index 0 is stone 1, here as in `#sunk` and the instances.
   */
  readonly #places = range(1, TEMPLE).map((stone) => stoneAt(stone));
  /**
   * Scratch, overwritten by each `#place`; `setMatrixAt` copies its values out.
   */
  readonly #matrix = new Matrix4();
  readonly #at = new Vector3();
  readonly #sunk = new Float32Array(TEMPLE);
  readonly #bodies: InstancedMesh;
  readonly #last: InstancedMesh;
  readonly #tops: InstancedMesh;
  readonly #rings: InstancedMesh;

  constructor() {
    super();
    const body = new LatheGeometry(PROFILE, FACES);
    const rim = new CylinderGeometry(1.5, 1.62, 0.18, FACES, 1).translate(0, -0.4, 0);
    const ring = new TorusGeometry(1.26, 0.075, 6, FACES).rotateX(Math.PI / 2).translate(0, 0.12, 0);
    const top = new CircleGeometry(1.15, FACES).rotateX(-Math.PI / 2).translate(0, 0.145, 0);
    const edge = new MeshStandardMaterial({ color: '#006b45', roughness: 0.45 });
    const gilt = new MeshStandardMaterial({ color: '#e8b923', roughness: 0.3, metalness: 0.9 });
    const rims = new InstancedMesh(rim, edge, TEMPLE);
    this.#bodies = new InstancedMesh(body, this.jade, TEMPLE - 1);
    this.#last = new InstancedMesh(body, this.gold, 1);
    this.#rings = new InstancedMesh(ring, gilt, TEMPLE / CELLS);
    // One pair for each instance, so that a single material can show a different number on each
    // top.
    top.setAttribute(
      'cell',
      new InstancedBufferAttribute(new Float32Array(this.#places.flatMap((_, i) => cellOf(i))), 2),
    );
    this.#tops = new InstancedMesh(top, numbered(), TEMPLE);
    for (const [index, at] of this.#places.entries()) {
      this.#place(index);
      // Set once here, so a rim stays where it is when its stone sinks.
      rims.setMatrixAt(index, this.#matrix.makeScale(sizeOf(index), 1, sizeOf(index)).setPosition(at));
    }
    this.#bodies.castShadow = this.#last.castShadow = true;
    for (const mesh of [rims, this.#bodies, this.#last]) mesh.receiveShadow = true;
    this.add(rims, this.#bodies, this.#last, this.#rings, this.#tops);
  }

  /** Sinks a stone under a landing. */
  sink(stone: number, depth: number): void {
    // Stone 0 has no mesh, and its index would be -1.
    if (stone < 1) return;
    this.#sunk[stone - 1] = depth;
    this.#place(stone - 1);
  }

  /** All at rest. */
  level(): void {
    for (const [index, depth] of this.#sunk.entries()) if (depth) this.sink(index + 1, 0);
  }

  #place(index: number): void {
    // A copy, or the resting place itself would sink further with each call.
    const at = this.#at.copy(this.#places[index] as Vector3);
    at.y -= this.#sunk[index] ?? 0;
    const matrix = this.#matrix.makeScale(sizeOf(index), 1, sizeOf(index)).setPosition(at);
    const last = index === TEMPLE - 1;
    const body = last ? this.#last : this.#bodies;
    // The last stone is alone in its mesh, hence slot 0, while its number keeps the common index.
    body.setMatrixAt(last ? 0 : index, matrix);
    this.#tops.setMatrixAt(index, matrix);
    body.instanceMatrix.needsUpdate = this.#tops.instanceMatrix.needsUpdate = true;
    // Each tenth stone has a ring: index 29, which is stone 30, uses ring 2.
    if ((index + 1) % CELLS) return;
    this.#rings.setMatrixAt(Math.floor(index / CELLS), matrix);
    this.#rings.instanceMatrix.needsUpdate = true;
  }
}

const sizeOf = (index: number): number => (index === TEMPLE - 1 ? LAST_SIZE : 1);

/** Each number's corner in the picture of all hundred. */
const cellOf = (index: number): [number, number] => [index % CELLS, CELLS - 1 - Math.floor(index / CELLS)];

function numbered(): MeshBasicMaterial {
  const map = tex(ATLAS_PX, ATLAS_PX, paintNumbers);
  // Just too dark to shine over their edges.
  const paint = new MeshBasicMaterial({ map, color: '#dcdcdc', transparent: true, depthWrite: false });
  // The circle's uv spans the whole picture, so it is moved by the cell and divided by ten. Stone
  // 1 has cell (0, 9): v counts from the bottom, so 0.9 to 1 is the top row.
  paint.onBeforeCompile = (shader) => {
    shader.vertexShader = `attribute vec2 cell;\n${shader.vertexShader}`.replace(
      '#include <uv_vertex>',
      `#include <uv_vertex>\nvMapUv = (vMapUv + cell) / ${CELLS}.0;`,
    );
  };
  return paint;
}
