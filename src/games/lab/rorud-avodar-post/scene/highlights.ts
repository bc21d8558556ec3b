/*
 * Draws the light on the ground that guides play: a glowing wedge of fields, a spot under a van, a
 * ring about the stop and a row of arrows. Callers change the state through small methods, and
 * update() turns it into opacity and scale from timers that run down. Arrow places are worked out
 * once when a direction is given, then their matrices are rewritten each frame until the time is
 * up.
 */
import {
  AdditiveBlending,
  DoubleSide,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  Quaternion,
  RingGeometry,
  Shape,
  ShapeGeometry,
  Vector3,
} from 'three';
import { BED_RADIANS } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { approach, sineBump, wrapAngle } from '../../../scene/easing';
import type { Stop } from '../state';
import { FIELDS, groundY, HILL, LAND, polar, ROAD, stopAngle, VILLAGES } from './layout';

const CAPACITY = 22;
const ARROW_S = 2.4;
const POP_S = 0.5;
/** About the sorting office. */
const YARD = new Vector3(0, HILL.height + 0.03, 0.05);
const UP = new Vector3(0, 1, 0);

const flatRing = (inner: number, outer: number, from = 0, sweep = 2 * Math.PI, opacity = 1) => {
  const light = { color: '#ffe04a', transparent: true, depthWrite: false, side: DoubleSide, opacity };
  // The ring is built upright and tipped onto the ground, so an angle of a quarter turn comes to
  // point along negative z.
  const shape = new RingGeometry(inner, outer, 48, 1, from, sweep).rotateX(-Math.PI / 2);
  const mesh = new Mesh(shape, new MeshBasicMaterial(light));
  mesh.renderOrder = 3;
  return mesh;
};

const turn = new Quaternion();
const scale = new Vector3();
const matrix = new Matrix4();

/** What lights up on the ground: the stop's fields, the thrower's van, and arrows that tell the way. */
export class Highlights extends Group {
  /** The stop's fields are lit. */
  lit = false;
  /**
   * The wedge is centred on that quarter turn, so it faces negative z until aimed. It starts with
   * no opacity.
   */
  readonly #wedge = flatRing(FIELDS.inner, LAND.edge, Math.PI / 2 - BED_RADIANS / 2, BED_RADIANS, 0);
  readonly #spot = flatRing(0.86, 1.08);
  readonly #ring = flatRing(1.3, 1.55);
  #stop: Stop | null = null;
  #popS = 0;
  readonly #arrows: InstancedMesh;
  readonly #places: { at: Vector3; yaw: number }[] = [];
  #glow = 0;
  #arrowsS = 0;

  constructor() {
    super();
    this.#wedge.material.blending = AdditiveBlending;
    this.#wedge.position.y = 0.03;
    const caret = new Shape().moveTo(0, 0.36).lineTo(0.36, -0.1).lineTo(0.36, -0.36).lineTo(0, 0.04);
    caret.lineTo(-0.36, -0.36).lineTo(-0.36, -0.1).closePath();
    // Without the depth test, and with a late render order, the arrows show through whatever
    // stands in front of them.
    const paint = new MeshBasicMaterial({ color: '#ff7a10', side: DoubleSide, toneMapped: false, depthTest: false });
    this.#arrows = new InstancedMesh(new ShapeGeometry(caret).rotateX(-Math.PI / 2), paint, CAPACITY);
    this.#arrows.frustumCulled = false;
    this.#arrows.count = 0;
    this.#arrows.renderOrder = 11;
    this.add(this.#wedge, this.#spot, this.#ring, this.#arrows);
  }

  /** Turns the fields that light up to this village. */
  aim(village: number): void {
    this.#wedge.rotation.y = -stopAngle(village);
  }

  /** Once, and fading. */
  flash(): void {
    // Starting above the opacity cap of 1.2 holds full strength for about 0.44 seconds. The whole
    // flash is gone after about 1.1 seconds.
    this.#glow = 2;
  }

  calm(): void {
    this.lit = false;
    // The arrow count must be cleared here, since update() leaves the arrows alone once their time
    // is zero.
    this.#glow = this.#arrowsS = this.#arrows.count = 0;
  }

  /** Under the van of whoever throws; nowhere without one. */
  spot(at: Vector3 | undefined, color?: string): void {
    this.#spot.visible = !!at;
    if (!at) return;
    // The position is copied before it is lifted, so the caller's vector stays as it was.
    this.#spot.position.copy(at).y += 0.04;
    if (color) this.#spot.material.color.set(color);
  }

  /** A ring lies about what is to be thrown at; nowhere without a stop. */
  mark(stop: Stop | null): void {
    this.#ring.visible = stop !== null;
    // Marking the same stop again does not restart the pop. Hiding keeps the last stop, so showing
    // it again needs no new placing.
    if (stop === this.#stop || stop === null) return;
    this.#stop = stop;
    this.#popS = POP_S;
    if (stop === 'depot') this.#ring.position.copy(YARD);
    else polar(stopAngle(stop), VILLAGES, 0.04, this.#ring.position);
  }

  /** From the village hit to the stop, the shorter way. */
  point(from: number, to: number): void {
    const [start, end] = [stopAngle(from), stopAngle(to)];
    const sweep = wrapAngle(end - start);
    this.#places.length = 0;
    // For villages opposite each other neither way round is shorter, so the arrows go straight
    // across the middle and follow the height of the ground.
    if (Math.abs(Math.abs(sweep) - Math.PI) < 0.01) {
      const [a, b] = [polar(start, ROAD.middle), polar(end, ROAD.middle)];
      for (const step of range(1, 11)) {
        const at = a.clone().lerp(b, step / 12);
        this.#places.push({ at: at.setY(groundY(at.x, at.z) + 0.12), yaw: -end });
      }
    } else {
      // One arrow for about 0.13 radians of road, so a quarter turn gets 12. The upper limit keeps
      // the row within the instance buffer.
      const count = Math.min(CAPACITY, Math.max(2, Math.round(Math.abs(sweep) / 0.13)));
      for (const step of range(1, count)) {
        // Half a step back puts an arrow in the middle of its slice, clear of both ends.
        const angle = start + (sweep * (step - 0.5)) / count;
        // The added quarter turn lays the arrow along the road, and the sign of the sweep picks
        // the direction of travel.
        this.#places.push({ at: polar(angle, ROAD.middle, 0.06), yaw: -angle - (Math.sign(sweep) * Math.PI) / 2 });
      }
    }
    this.#arrowsS = ARROW_S;
  }

  update(t: number, dt: number): void {
    this.#glow = this.lit ? approach(this.#glow, 1, 5, dt) : Math.max(0, this.#glow - 1.8 * dt);
    this.#wedge.visible = this.#glow > 0.01;
    this.#wedge.material.opacity = Math.min(1.2, this.#glow) * (0.42 + 0.14 * Math.sin(4 * t));
    this.#spot.scale.setScalar(1 + 0.05 * Math.sin(5 * t));
    this.#popS = Math.max(0, this.#popS - dt);
    const size = this.#stop === 'depot' ? 1.45 : 1;
    // A newly marked ring starts half as large again and shrinks to its normal size in half a
    // second.
    this.#ring.scale.setScalar(size * (1 + 0.03 * Math.sin(4 * t) + this.#popS / POP_S / 2));
    if (this.#arrowsS > 0) this.#moveArrows(dt);
  }

  /** A ripple runs towards the stop. */
  #moveArrows(dt: number): void {
    this.#arrowsS = Math.max(0, this.#arrowsS - dt);
    const age = ARROW_S - this.#arrowsS;
    // The call in which the time runs out sets the count to zero, which is the last thing needed
    // to hide them.
    this.#arrows.count = this.#arrowsS > 0 ? this.#places.length : 0;
    for (const [index, { at, yaw }] of this.#places.entries()) {
      // Arrows appear in order, 0.05 seconds apart, and grow to size in a sixth of a second. The
      // arrow at index 10 starts at 0.5 seconds.
      const come = Math.min(1, Math.max(0, 6 * (age - 0.05 * index)));
      const wave = sineBump((age * 1.6 - 0.09 * index) % 1);
      // The factor of 4 shrinks them all over the last quarter second. The floor keeps the scale
      // from reaching zero, which would give a matrix without an inverse.
      scale.setScalar(Math.max(0.001, come * Math.min(1, 4 * this.#arrowsS) * (0.85 + 0.45 * wave)));
      this.#arrows.setMatrixAt(index, matrix.compose(at, turn.setFromAxisAngle(UP, yaw), scale));
    }
    this.#arrows.instanceMatrix.needsUpdate = true;
  }
}
