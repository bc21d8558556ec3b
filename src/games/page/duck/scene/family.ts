/*
 * Draws the ducklings as instances of one merged shape and places them by formula. Each call of
 * swim works out every position from the running time, so only the dive has a state of its own:
 * dive sets its clock to zero, and swim carries it on to its end.
 */
import { InstancedMesh, MeshLambertMaterial, Object3D, SphereGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { loft, painted } from '../../../scene/loft';

const DUCKLINGS = 5;
const ROUND = { x: 1, z: -1.2, reachX: 8.5, reachZ: 2.4, perS: 0.11, apart: 0.19 };
const DIVE_S = 1.6;

function duckling() {
  const body = loft([
    [0, 0.24, -0.52, 0.03, 0.03, '#e8b93c'],
    [0, 0.14, -0.3, 0.2, 0.18, '#f2c94e'],
    [0, 0.1, 0.05, 0.25, 0.22, '#f7d667'],
    [0, 0.2, 0.28, 0.16, 0.18, '#f7d667'],
    [0, 0.42, 0.36, 0.18, 0.18, '#ffe07a'],
    [0, 0.5, 0.46, 0.17, 0.17, '#ffe07a'],
    [0, 0.46, 0.6, 0.07, 0.05, '#f2913a'],
    [0, 0.44, 0.72, 0.05, 0.02, '#f2913a'],
  ]);
  const eyes = [-1, 1].map((side) =>
    painted(new SphereGeometry(0.035, 6, 5).translate(side * 0.14, 0.54, 0.53), '#14120f'),
  );
  return mergeGeometries([body, ...eyes].map((shape) => shape.toNonIndexed().deleteAttribute('uv')));
}

/** Ducklings that swim round the pond in a row behind the first, and dive at a shot. */
export class Family extends InstancedMesh {
  readonly #spot = new Object3D();
  /**
   * Starts at its end, where the sine below is zero, so they begin afloat.
   */
  #divedS = DIVE_S;

  constructor() {
    super(duckling(), new MeshLambertMaterial({ vertexColors: true }), DUCKLINGS);
    // The row moves through its instance matrices and the bounds aren't renewed here, so culling
    // by old bounds could hide it while in view.
    this.frustumCulled = false;
  }

  dive(): void {
    this.#divedS = 0;
  }

  swim(dt: number, t: number): void {
    this.#divedS = Math.min(DIVE_S, this.#divedS + dt);
    // Goes from 0 to 1 and back: deepest after 0.8 s, 1.1 below the surface.
    const under = Math.sin((Math.PI * this.#divedS) / DIVE_S);
    for (let place = 0; place < DUCKLINGS; place++) {
      // Each follows 0.19 radians behind the one before, about 1.7 s at this pace.
      const angle = ROUND.perS * t - ROUND.apart * place;
      const { position, rotation, scale } = this.#spot;
      position.set(
        ROUND.x + ROUND.reachX * Math.cos(angle),
        0.03 * Math.sin(4 * t + place) - 1.1 * under,
        ROUND.z - ROUND.reachZ * Math.sin(angle),
      );
      // The heading comes from the derivative of the position along the ellipse, with x before z
      // because the shape looks along z.
      rotation.set(0.9 * under, Math.atan2(-ROUND.reachX * Math.sin(angle), -ROUND.reachZ * Math.cos(angle)), 0);
      scale.setScalar(place ? 1.15 : 1.6);
      this.#spot.updateMatrix();
      this.setMatrixAt(place, this.#spot.matrix);
    }
    // Without this the new matrices would not reach the graphics card.
    this.instanceMatrix.needsUpdate = true;
  }
}
