/*
 * Keeps the state of each street lamp and turns it into light, glass, pools on the ground and
 * number plates. `set` changes a lamp's state at once, and `update`, called for each frame, eases
 * the visible levels towards it. From these levels it feeds the instanced glass and pools as well
 * as `LampLights`, and adds up `sum`. Plates are not redone in each frame, but only when a lamp is
 * set or the fog crosses its threshold. The index into `FEET` is the lamp's position throughout.
 */
import {
  AdditiveBlending,
  Color,
  CylinderGeometry,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  Vector3,
} from 'three';
import { approach, lerp, smoothStep } from '../../../scene/easing';
import { NumberDiscs } from '../../../scene/number-discs';
import { softDisc, tex } from '../../../scene/painting';
import { Copies, fit } from '../../../scene/shapes';
import { burns } from '../logic';
import { DARK, type Lamp, SHIELD, WEB } from '../state';
import { LampLights } from './lamp-lights';
import { FEET, HEAD_Y, PLACES, plateAt } from './layout';

const HEIGHT = 2.7;
/** The far ones are larger, so that all of them can be read. */
const PLATE = { near: 1.25, far: 1.75 };
const PLATES: Record<Lamp | 'fog', Color> = {
  0: new Color('#46529f'),
  1: new Color('#ffc53d'),
  2: new Color('#9ff0ff'),
  3: new Color('#8c8fa8'),
  fog: new Color('#7d83a8'),
};
const COLD = new Color('#2d3a74');
const WARM = new Color('#ffe0a0');
const POOL = new Color('#ff9f3a');
/** Lamps fade as the day comes. */
const BY_DAY = 0.82;

interface Levels {
  /**
   * The target; the four numbers below trail behind it and are moved on by `update`.
   */
  lamp: Lamp;
  glow: number;
  shield: number;
  web: number;
  pop: number;
}

/** The twenty street lamps, clockwise from 20 at the far side. */
export class Lamps extends Group {
  readonly heads: readonly Vector3[] = FEET.map(({ x, z }) => new Vector3(x, HEAD_Y, z));
  readonly #levels: Levels[] = FEET.map(() => ({ lamp: DARK, glow: 0, shield: 0, web: 0, pop: 0 }));
  readonly #glass: InstancedMesh;
  readonly #pools: InstancedMesh;
  readonly #lights: LampLights;
  readonly #plates = new NumberDiscs();
  /**
   * `#label` writes the height into these vectors but leaves x and z alone, so labelling again
   * gives the same place and size.
   */
  readonly #plateAt = FEET.map((_, position) => plateAt(position));
  readonly #colour = new Color();
  /** All of their light together, for the square. */
  sum = 0;
  #fogged = false;

  constructor(post: Object3D | undefined) {
    super();
    if (post) {
      const posts = new Copies(fit(post, HEIGHT, { along: 'y' }), PLACES);
      posts.standAt(FEET);
      this.add(posts);
    }
    const lantern = new CylinderGeometry(0.26, 0.14, 0.44, 4).rotateY(Math.PI / 4);
    this.#glass = new InstancedMesh(lantern, new MeshBasicMaterial({ toneMapped: false }), PLACES);
    const map = tex(128, 128, (pen) => softDisc(pen, 64, 64, 64, '255, 255, 255'));
    const light = { map, blending: AdditiveBlending, transparent: true, depthWrite: false };
    this.#pools = new InstancedMesh(
      new PlaneGeometry(7, 7).rotateX(-Math.PI / 2),
      new MeshBasicMaterial(light),
      PLACES,
    );
    for (const [position, { x, z }] of FEET.entries()) {
      this.#glass.setMatrixAt(position, new Matrix4().makeTranslation(x, HEAD_Y, z));
      // Slightly above the ground, so that the two surfaces do not flicker through each other, and
      // drawn in towards the middle: a foot at z = -8 gets its pool at -7.51.
      this.#pools.setMatrixAt(position, new Matrix4().makeTranslation(0.97 * x, 0.05, 0.97 * z + 0.25));
      // The first call creates the colour buffer that `update` refills. The pools' cold tint is
      // just a start value.
      for (const mesh of [this.#glass, this.#pools]) mesh.setColorAt(position, COLD);
      this.#label(position);
    }
    this.#pools.renderOrder = 1;
    this.#lights = new LampLights(this.heads);
    this.add(this.#glass, this.#pools, this.#lights, this.#plates);
  }

  /** Nobody aims at them any more. */
  hideNumbers(hidden: boolean): void {
    this.#plates.visible = !hidden;
  }

  /**
   * Counts states and not glow, so a lamp counts as soon as it is set, while its light is still
   * rising.
   */
  get lit(): number {
    let count = 0;
    for (let position = 0; position < PLACES; position++) if (burns(this.stateOf(position))) count++;
    return count;
  }

  stateOf(position: number): Lamp {
    return this.#levels[position]?.lamp ?? DARK;
  }

  /** `pop` flashes it. */
  set(position: number, lamp: Lamp, pop = 0): void {
    const levels = this.#levels[position];
    if (!levels) return;
    levels.lamp = lamp;
    // The larger one wins, so that a later call without `pop` does not cut a running flash short.
    levels.pop = Math.max(levels.pop, pop);
    this.#label(position);
  }

  #label(position: number): void {
    const at = this.#plateAt[position];
    if (!at) return;
    // A plate at z = -8 gets the far size of 1.75, one at z = 8 the near size of 1.25.
    const size = lerp(PLATE.far, PLATE.near, smoothStep(0.5 + at.z / 16));
    // Half its height up, so that the ground cuts off none.
    this.#plates.place(position, at.setY(size / 2), size, PLATES[this.#fogged ? 'fog' : this.stateOf(position)]);
  }

  /** `clear` is 0 in thick fog, when nobody can tell one lamp from another. `day` is 1 in full dawn. */
  update(t: number, dt: number, clear: number, day: number): void {
    // Plates switch at half fog, all to one colour, while the light fades gradually with `clear`.
    const fogged = clear < 0.5;
    if (fogged !== this.#fogged) {
      this.#fogged = fogged;
      for (let position = 0; position < PLACES; position++) this.#label(position);
    }
    // Full up to a `day` of 0.45, then falling to 0.18 at 0.95.
    const bright = 1 - BY_DAY * smoothStep((day - 0.45) / 0.5);
    this.sum = 0;
    for (let position = 0; position < PLACES; position++) {
      const levels = this.#levels[position];
      if (!levels) continue;
      const { lamp } = levels;
      const burning = burns(lamp);
      levels.glow = approach(levels.glow, burning ? 1 : 0, burning ? 9 : 7, dt);
      levels.shield = approach(levels.shield, lamp === SHIELD ? 1 : 0, 10, dt);
      levels.web = approach(levels.web, lamp === WEB ? 1 : 0, 9, dt);
      levels.pop = approach(levels.pop, 0, 4, dt);
      const seed = 1.7 * position;
      // Swings between 0.86 and 1. The seed shifts the waves, so that neighbours do not flicker in
      // step.
      const flicker = 0.93 + 0.04 * Math.sin(11 * t + 3 * seed) + 0.03 * Math.sin(23 * t + seed);
      const glow = levels.glow * flicker * bright * clear;
      this.sum += glow;
      this.#lights.show(position, glow, levels.shield * clear, levels.web * clear, levels.pop);
      // At `clear` 0 the glass is 0.3 whatever the lamp's state, so that its colour betrays
      // nothing. In clear air a burning lamp in full flash is capped at 1.3, which overshoots
      // `WARM`. Daylight does not dim it, as `bright` is left out.
      const glass = lerp(Math.min(1.3, levels.glow * flicker + 0.5 * levels.pop), 0.3, 1 - clear);
      this.#glass.setColorAt(position, this.#colour.lerpColors(COLD, WARM, glass));
      // The pools are blended additively, so a colour scaled to black leaves the ground as it is.
      this.#pools.setColorAt(position, this.#colour.copy(POOL).multiplyScalar(0.6 * glow * (1 + 0.5 * levels.pop)));
    }
    for (const { instanceColor } of [this.#glass, this.#pools]) if (instanceColor) instanceColor.needsUpdate = true;
  }
}
