/*
 * Shows a team's remaining flags on the castle and topples them one at a time. All poles share one
 * geometry and one material, whose vertex shader makes the cloth wave. Call show first: it picks
 * the poles in use and their order. After that fall and fallAll only change the target upT, and
 * update eases each flag towards it.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  SphereGeometry,
  type Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { approach } from '../../../scene/easing';
import { painted } from '../../../scene/loft';

/** On the keep, the four towers and the gatehouse's turrets, in the castle's frame. */
const POLES = [
  [0, 1.95, -0.1],
  [-1.28, 1.12, -0.95],
  [1.28, 1.12, -0.95],
  [-1.28, 0.98, 0.95],
  [1.28, 0.98, 0.95],
  [-0.42, 0.84, 1.06],
  [0.42, 0.84, 1.06],
] as const;
/** Which of them are in use: the last one falls first. */
const ORDERS: Record<number, readonly number[]> = { 3: [0, 2, 1], 5: [0, 2, 1, 4, 3], 7: [0, 2, 1, 4, 3, 6, 5] };
const CLOTH = { width: 0.98, height: 0.6, pole: 1.36 };

function pennant(): BufferGeometry {
  const { width, height, pole } = CLOTH;
  // Shifted so that the cloth starts at the pole, with x running from 0 to the full width.
  const cloth = new PlaneGeometry(width, height, 8, 2).translate(width / 2, 0, 0);
  const corners = cloth.getAttribute('position');
  for (let i = 0; i < corners.count; i++) {
    const u = corners.getX(i) / width;
    // Narrows the cloth to 45 percent at its tip, from 0.6 to 0.27, then lifts it until its upper
    // edge is 0.04 below the top of the pole. The foot stays at y = 0, so a flag topples about its
    // base.
    corners.setY(i, corners.getY(i) * (1 - 0.55 * u) + pole - height / 2 - 0.04);
  }
  const stick = new CylinderGeometry(0.028, 0.036, pole, 7).translate(0, pole / 2, 0);
  const knob = new SphereGeometry(0.06, 8, 6).translate(0, pole + 0.03, 0);
  return mergeGeometries([painted(cloth, '#ff2436'), painted(stick, '#fff3dc'), painted(knob, '#ffd23a')]);
}

interface Flag {
  mesh: Mesh;
  /** 1 flies, 0 has fallen. */
  up: number;
  upT: number;
  used: boolean;
}

/** The team's flags. One that falls topples over, and stays where it lies. */
export class Flags extends Group {
  /**
   * The very object the shader reads, so one write in update moves all the cloths.
   */
  readonly #time = { value: 0 };
  readonly #flags: readonly Flag[];
  #order: readonly number[] = [];

  constructor() {
    super();
    const shape = pennant();
    const cloth = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#3a0a0a' });
    cloth.onBeforeCompile = (shader) => {
      shader.uniforms.time = this.#time;
      // The displacement must follow the begin_vertex chunk, which declares transformed. Up to x =
      // 0.06 it is zero, keeping pole and knob stiff, and it grows towards the tip. The world x in
      // the phase keeps flags at different x from waving in step.
      shader.vertexShader = `uniform float time;\n${shader.vertexShader}`.replace(
        '#include <begin_vertex>',
        `#include <begin_vertex>
        float flown = max(0.0, position.x - 0.06);
        transformed.z += sin(7.0 * position.x - 9.0 * time + 3.0 * modelMatrix[3][0]) * 0.13 * flown;`,
      );
    };
    this.#flags = POLES.map(([x, y, z]) => {
      const mesh = new Mesh(shape, cloth);
      mesh.position.set(x, y, z);
      mesh.castShadow = true;
      return { mesh, up: 1, upT: 1, used: true };
    });
    this.add(...this.#flags.map(({ mesh }) => mesh));
  }

  show(count: number, flying: number): void {
    // A count without an order of its own gets the one for five flags.
    this.#order = ORDERS[count] ?? ORDERS[5] ?? [];
    for (const [index, flag] of this.#flags.entries()) {
      const place = this.#order.indexOf(index);
      flag.used = flag.mesh.visible = place >= 0;
      // Sets both values, so nothing is animated. With count 3 and flying 2 the order is 0, 2, 1:
      // flags 0 and 2 stand and flag 1 lies.
      flag.up = flag.upT = place < flying ? 1 : 0;
    }
  }

  /** Where it stood. */
  fall(out: Vector3): Vector3 {
    // Searches from the back of the order for a flag not yet told to fall. If none is left, the
    // first pole serves as the place.
    const index = this.#order.findLast((place) => this.#flags[place]?.upT);
    const flag = this.#flags[index ?? 0];
    if (!flag) return out;
    flag.upT = 0;
    return flag.mesh.getWorldPosition(out);
  }

  fallAll(): void {
    for (const flag of this.#flags) flag.upT = 0;
  }

  update(dt: number, t: number): void {
    this.#time.value = t;
    for (let index = 0; index < this.#flags.length; index++) {
      const flag = this.#flags[index];
      if (!flag?.used) continue;
      flag.up = approach(flag.up, flag.upT, 4.5, dt);
      const down = 1 - flag.up;
      const side = index % 2 ? 1 : -1;
      // Odd and even flags fall to opposite sides, by 1.9 radians, which is past the horizontal,
      // while shrinking to 0.65.
      flag.mesh.rotation.set(0.5 * down, 0.12 * side, 1.9 * side * down + 0.03 * Math.sin(2 * t + index));
      flag.mesh.scale.setScalar(1 - 0.35 * down);
    }
  }
}
