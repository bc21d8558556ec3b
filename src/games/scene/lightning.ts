/*
 * Draws short-lived bolts and steady beams as flat ribbons in one mesh whose buffers are sized
 * once for the full capacity. `strike` only fills a slot; `step` must run every frame to age the
 * bolts, give them new kinks and rewrite the vertices of those still alive. Each bolt takes two
 * ribbons, a wide coloured one and a narrow, whiter one. The live ribbons are packed at the front,
 * and the draw range leaves out the rest.
 */
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  Color,
  type ColorRepresentation,
  DoubleSide,
  DynamicDrawUsage,
  Mesh,
  MeshBasicMaterial,
  Vector3,
} from 'three';
import { range } from '../../common/numbers';
import { randomAround, randomIn } from './easing';

interface BoltLook {
  seconds?: number;
  width?: number;
  /** How far it strays from the straight way; 0 makes a steady beam. */
  strays?: number;
  color?: ColorRepresentation;
}

class Bolt {
  from = new Vector3();
  to = new Vector3();
  readonly color = new Color();
  /** Sideways and in depth, for each joint. */
  readonly strays = new Float32Array(2 * JOINTS);
  seconds = 1;
  leftS = 0;
  width = 0;
  reach = 0;
  reshapeS = 0;
}

const JOINTS = 13;
/** Edge, middle, edge: only the middle is lit, so that the light fades to both sides. */
const ACROSS = 3;
const POINTS = JOINTS * ACROSS;
const RESHAPES_S = 0.05;
const FADES_S = 0.15;
const LAYERS = [
  { width: 1.5, light: 0.8, white: 0 },
  { width: 0.45, light: 1.6, white: 0.75 },
] as const;
const WHITE = new Color('#eaf8ff');

const way = new Vector3();
const at = new Vector3();
const lit = new Color();

/** Bolts between points that may move, all drawn in one call. The one with the least left gives way to a new one. */
export class Lightning extends Mesh<BufferGeometry, MeshBasicMaterial> {
  readonly #bolts: Bolt[];
  readonly #places: BufferAttribute;
  readonly #colors: BufferAttribute;

  constructor(capacity = 10) {
    const shape = new BufferGeometry();
    const light = { vertexColors: true, blending: AdditiveBlending, transparent: true, depthWrite: false, fog: false };
    super(shape, new MeshBasicMaterial({ ...light, side: DoubleSide, toneMapped: false }));
    const floats = 3 * POINTS * LAYERS.length * capacity;
    this.#places = new BufferAttribute(new Float32Array(floats), 3).setUsage(DynamicDrawUsage);
    this.#colors = new BufferAttribute(new Float32Array(floats), 3).setUsage(DynamicDrawUsage);
    shape.setAttribute('position', this.#places).setAttribute('color', this.#colors);
    const ribbons = range(0, LAYERS.length * capacity - 1);
    // Points 0 to 2 lie across one joint and 3 to 5 across the next. Four triangles join them,
    // which is the 12 indices per section that `step` counts with.
    const strip = (first: number) => [0, 1, 3, 1, 4, 3, 1, 2, 4, 2, 5, 4].map((corner) => first + corner);
    shape.setIndex(
      ribbons.flatMap((ribbon) => range(0, JOINTS - 2).flatMap((joint) => strip(ribbon * POINTS + joint * ACROSS))),
    );
    this.#bolts = range(1, capacity).map(() => new Bolt());
    this.frustumCulled = false;
    this.renderOrder = 12;
    this.visible = false;
  }

  /** Both ends are read every frame. */
  strike(from: Vector3, to: Vector3, look: BoltLook = {}): void {
    const { seconds = 0.35, width = 0.07, strays = 0.22, color = '#3cc8ff' } = look;
    let bolt = this.#bolts[0] as Bolt;
    // Finished bolts have nothing left, so they are taken before any that still shows.
    for (const other of this.#bolts) if (other.leftS < bolt.leftS) bolt = other;
    bolt.color.set(color);
    // The vectors are kept, not copied, so the bolt follows them; a scratch vector that is reused
    // would drag it along. A `reshapeS` of 0 makes the next `step` shape it before its first
    // drawing.
    Object.assign(bolt, { from, to, seconds, leftS: seconds, width, reach: strays, reshapeS: 0 });
  }

  sweepUp(): void {
    // The mesh itself disappears at the next `step`.
    for (const bolt of this.#bolts) bolt.leftS = 0;
  }

  step(dt: number): void {
    let shown = 0;
    for (const bolt of this.#bolts) {
      if (bolt.leftS <= 0) continue;
      bolt.leftS -= dt;
      if ((bolt.reshapeS -= dt) <= 0) this.#reshape(bolt);
      for (const layer of LAYERS) this.#draw(bolt, layer, POINTS * shown++);
    }
    this.visible = shown > 0;
    // Three live bolts make 6 ribbons of 12 sections, so 864 indices.
    this.geometry.setDrawRange(0, shown * (JOINTS - 1) * 12);
    this.#places.needsUpdate = this.#colors.needsUpdate = this.visible;
  }

  #reshape(bolt: Bolt): void {
    bolt.reshapeS = RESHAPES_S;
    let [aside, deep] = [0, 0];
    for (let joint = 0; joint < JOINTS; joint++) {
      // Carrying over 0.3 of the last offset ties neighbouring joints loosely together.
      aside = 0.3 * aside + randomAround(1);
      deep = 0.3 * deep + randomAround(1);
      // Zero at both ends and 1 at the middle joint, so the bolt stays fixed to its two points.
      const held = Math.sin((Math.PI * joint) / (JOINTS - 1));
      bolt.strays[2 * joint] = aside * held;
      bolt.strays[2 * joint + 1] = 0.5 * deep * held;
    }
  }

  #draw(bolt: Bolt, { width, light, white }: (typeof LAYERS)[number], first: number): void {
    const { from, to, strays, reach, leftS, seconds } = bolt;
    way.subVectors(to, from);
    // The `|| 1` avoids a division by zero when both ends share the same x and y.
    const flat = Math.hypot(way.x, way.y) || 1;
    // At right angles to the bolt within the xy plane, which is where the ribbon gets its width.
    const [x, y] = [-way.y / flat, way.x / flat];
    // Bolts shorter than 2 units stray less: one of 1 unit gets half the reach.
    const sway = reach * Math.min(1, way.length() / 2);
    const flicker = reach ? randomIn(0.55, 1) : 0.9;
    // Fades over the last 0.15 s, or over the whole life if that is shorter. `leftS` may have just
    // dropped below 0, hence the lower bound.
    const fade = Math.max(0, Math.min(1, leftS / Math.min(FADES_S, seconds)));
    lit.lerpColors(bolt.color, WHITE, white).multiplyScalar(light * fade * flicker);
    for (let joint = 0; joint < JOINTS; joint++) {
      const share = joint / (JOINTS - 1);
      const aside = (strays[2 * joint] ?? 0) * sway;
      at.copy(from).addScaledVector(way, share);
      at.z += (strays[2 * joint + 1] ?? 0) * sway;
      // A straying bolt narrows to 60% at its ends, while a beam keeps its full width.
      const half = width * bolt.width * (reach ? 0.6 + 0.4 * Math.sin(Math.PI * share) : 1);
      for (let edge = 0; edge < ACROSS; edge++) {
        const point = first + joint * ACROSS + edge;
        const off = aside + (edge - 1) * half;
        this.#places.setXYZ(point, at.x + x * off, at.y + y * off, at.z);
        // Black adds nothing in additive blending, so the edges vanish without any alpha.
        const share = edge === 1 ? 1 : 0;
        this.#colors.setXYZ(point, lit.r * share, lit.g * share, lit.b * share);
      }
    }
  }
}
