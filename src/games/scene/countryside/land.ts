/*
 * Builds the distant parts of a landscape with few draw calls: hills and rocks are each one mesh,
 * and clouds are instances of a single puff. Shapes start as plain icosahedra, are made lumpy,
 * coloured from foot to top, then scaled and moved into place. Hills and rocks stay as built,
 * while clouds drift only when `step` is called.
 */
import {
  type BufferGeometry,
  type ColorRepresentation,
  IcosahedronGeometry,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshLambertMaterial,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Random } from '../../../common/random';
import { lerp } from '../easing';
import { lumpy, painted } from '../loft';
import { merged } from '../shapes';

interface Hill {
  x: number;
  z: number;
  width: number;
  height: number;
  /** At the foot and at the top. */
  colours: readonly [ColorRepresentation, ColorRepresentation];
}

/** Rolling hills in one piece, facets and all. */
export function hills(list: readonly Hill[]): Mesh<BufferGeometry, MeshLambertMaterial> {
  // `height` scales a radius and `width` a diameter. Before the lumps, a width of 12 and a height
  // of 3 give a hill 12 across, 8 deep and 3 above the ground, with its lower half hidden. The
  // index seeds the lumps, so reordering the list changes the shapes.
  const shapes = list.map(({ x, z, width, height, colours: [foot, top] }, index) =>
    painted(lumpy(new IcosahedronGeometry(1, 4), 0.05, index), foot, top)
      .scale(width / 2, height, width / 3)
      .translate(x, 0, z),
  );
  return new Mesh(mergeGeometries(shapes), new MeshLambertMaterial({ vertexColors: true, flatShading: true }));
}

/** Grey rocks, half in the ground, in one piece. */
export const rocks = (list: readonly (readonly [x: number, z: number, size: number])[]): Mesh =>
  merged(
    list.map(([x, z, size], index) =>
      painted(lumpy(new IcosahedronGeometry(0.5, 1), 0.12, index), '#837f8b', '#c6bdb4')
        .scale(1.4 * size, size, size)
        .translate(x, 0.25 * size, z),
    ),
    new MeshLambertMaterial({ vertexColors: true, flatShading: true }),
  );

interface Span {
  /** They come back on the other side of this. */
  halfWidth: number;
  low: number;
  high: number;
  near: number;
  far: number;
}

/** Clouds that drift to the right. */
export class Clouds extends InstancedMesh<BufferGeometry, MeshLambertMaterial> {
  readonly #drifts: { at: Vector3; size: number; speed: number }[];
  readonly #matrix = new Matrix4();

  constructor(
    count: number,
    private readonly span: Span,
    random: Random,
  ) {
    // Each row is an offset in x, y and z and a size. The lumps overlap to make one puff.
    const lumps = [
      [0, 0, 0, 1],
      [1.05, -0.12, 0.1, 0.72],
      [-1.1, -0.1, -0.1, 0.8],
      [0.45, 0.42, -0.2, 0.7],
      [-1.85, -0.25, 0.1, 0.45],
      [1.75, -0.28, 0, 0.42],
    ].map(([x = 0, y = 0, z = 0, size = 1], lump) =>
      lumpy(new IcosahedronGeometry(1, 2), 0.08, lump)
        .scale(size, size * 0.72, size)
        .translate(x, y, z),
    );
    const material = new MeshLambertMaterial({ vertexColors: true, flatShading: true, fog: false });
    // Some light of its own keeps the undersides from going dark.
    material.emissive.set('#c4d2e0').multiplyScalar(0.62);
    super(painted(mergeGeometries(lumps), '#dfe9f2', '#ffffff'), material, count);
    // three would cull by a bounding sphere that it doesn't renew as the instances move, and
    // clouds could vanish in full view.
    this.frustumCulled = false;
    // Each cloud starts in its own equal strip, so chance can't bunch them all together: of 4 with
    // a `halfWidth` of 40, the second starts between -20 and 0.
    this.#drifts = Array.from({ length: count }, (_, index) => ({
      at: new Vector3(
        lerp(-span.halfWidth, span.halfWidth, (index + random()) / count),
        lerp(span.low, span.high, random()),
        lerp(span.near, span.far, random()),
      ),
      size: lerp(1.6, 4.2, random()),
      speed: lerp(0.25, 0.7, random()),
    }));
    // Writes the first matrices, so that the clouds are in place before any time has passed.
    this.step(0);
  }

  step(dt: number): void {
    const { halfWidth } = this.span;
    for (let index = 0; index < this.#drifts.length; index++) {
      const drift = this.#drifts[index];
      if (!drift) continue;
      const { at, size, speed } = drift;
      at.x += speed * dt;
      // Taking off the full width keeps the overshoot: with a `halfWidth` of 40, 40.3 becomes
      // -39.7. It wraps once per step, so a step must be shorter than a whole crossing.
      if (at.x > halfWidth) at.x -= 2 * halfWidth;
      this.setMatrixAt(index, this.#matrix.makeScale(size, size, size).setPosition(at));
    }
    this.instanceMatrix.needsUpdate = true;
  }
}
