import { type Object3D, Vector3 } from 'three';
import { clamp, range } from '../../../../common/numbers';
import { heading } from '../../../scene/easing';
import { Copies, fit } from '../../../scene/shapes';
import { RING } from './layout';

/** A place beside the ring, with a ladder of its own. */
export interface Slot {
  index: number;
  /** Out of the ring across this side. */
  out: Vector3;
  /** Where the ladder stands, and where its wrestler does. */
  ladderAt: Vector3;
  stand: Vector3;
  taken: boolean;
  /** On a side away from the camera, where a thrown wrestler hides nobody. */
  far: boolean;
}

const MOST_SLOTS = 12;
/** For one, two or three ladders a side: how far each is from its corner. */
const OFFSETS = [[1], [0.8, 2.05], [0.68, 1.55, 2.42]];
const NEAR_SIDE_COST = 2.2;
const POP_PER_S = 3;
const TREADS = [0.36, 0.57, 0.77];

/** Two opposite corners, each with the sides that run from it. */
const CORNERS = [
  {
    x: -RING.half,
    z: RING.half,
    sides: [
      { out: [0, 1], along: [1, 0] },
      { out: [-1, 0], along: [0, -1] },
    ],
  },
  {
    x: RING.half,
    z: -RING.half,
    sides: [
      { out: [1, 0], along: [0, 1] },
      { out: [0, -1], along: [-1, 0] },
    ],
  },
] as const;

/** The ladders round the ring, for as many as may be thrown out. */
export class Ringside {
  readonly ladders: Copies | undefined;
  slots: Slot[] = [];
  #height = 0;
  #depth = 0;
  /** How far each ladder has popped up, 0 to 1; null while it is away. */
  readonly #shown: (number | null)[] = range(1, MOST_SLOTS).map(() => null);
  readonly #model: { height: number; width: number; depth: number };
  #size = 1;

  constructor(model: Object3D | undefined) {
    const height = 0.92 * RING.matY;
    const fitted = model && fit(model, height, { along: 'y' });
    this.#model = { height, width: fitted?.size.x ?? 0.8, depth: fitted?.size.z ?? 0.85 };
    if (fitted) this.ladders = new Copies(fitted, MOST_SLOTS);
    if (this.ladders) this.ladders.frustumCulled = false;
    this.setUp(2);
  }

  setUp(wrestlers: number): void {
    const perSide = clamp(Math.ceil((wrestlers - 1) / 4), 1, 3);
    const room = (perSide === 3 ? 0.86 : 1.2) - 0.06;
    this.#size = Math.min(1, room / this.#model.width);
    this.#height = this.#model.height * this.#size;
    this.#depth = this.#model.depth * this.#size;
    this.slots = (OFFSETS[perSide - 1] ?? []).flatMap((offset) =>
      CORNERS.flatMap(({ x, z, sides }) =>
        sides.map(({ out: [outX, outZ], along: [alongX, alongZ] }) => {
          const out = new Vector3(outX, 0, outZ);
          const base = new Vector3(x + alongX * offset, 0, z + alongZ * offset);
          const ladderAt = base.clone().addScaledVector(out, this.#depth / 2 + 0.02);
          const stand = base.clone().addScaledVector(out, this.#depth + 0.38);
          stand.x -= 0.2 * alongX;
          stand.z -= 0.2 * alongZ;
          return { index: 0, out, ladderAt, stand, taken: false, far: outX < 0 || outZ < 0 };
        }),
      ),
    );
    for (const [index, slot] of this.slots.entries()) slot.index = index;
    this.#shown.fill(null);
    this.#draw();
  }

  /** Takes the free slot nearest to a point. There is one for everybody but the last one standing. */
  take(near: Vector3): Slot | undefined {
    const cost = ({ stand, far }: Slot) => Math.hypot(stand.x - near.x, stand.z - near.z) + (far ? 0 : NEAR_SIDE_COST);
    const [best] = this.slots.filter(({ taken }) => !taken).sort((a, b) => cost(a) - cost(b));
    if (best) best.taken = true;
    return best;
  }

  show(slot: Slot, on: boolean): void {
    this.#shown[slot.index] = on ? 0 : null;
    this.#draw();
  }

  /** Where somebody stands who has climbed this share of the ladder. */
  tread(slot: Slot, share: number): Vector3 {
    const step = share > 2 / 3 ? 2 : share > 1 / 3 ? 1 : 0;
    return slot.ladderAt
      .clone()
      .addScaledVector(slot.out, 0.12 * this.#depth)
      .setY((TREADS[step] ?? 0) * this.#height);
  }

  /** From the ladder's top over the apron's edge to a point inside the ropes. */
  wayIn(slot: Slot): { top: Vector3; edge: Vector3; inside: Vector3 } {
    const edge = slot.ladderAt
      .clone()
      .addScaledVector(slot.out, 0.05 - this.#depth / 2)
      .setY(RING.matY);
    return { top: this.tread(slot, 1), edge, inside: edge.clone().addScaledVector(slot.out, -0.9) };
  }

  update(dt: number): void {
    let popping = false;
    for (let index = 0; index < this.#shown.length; index++) {
      const shown = this.#shown[index];
      if (shown === null || shown === undefined || shown === 1) continue;
      this.#shown[index] = Math.min(1, shown + POP_PER_S * dt);
      popping = true;
    }
    if (popping) this.#draw();
  }

  #draw(): void {
    const { ladders } = this;
    if (!ladders) return;
    let count = 0;
    for (const { index, ladderAt, out } of this.slots) {
      const shown = this.#shown[index];
      if (shown === null || shown === undefined) continue;
      const grown = (1 - (1 - shown) ** 3) * (1 + 0.15 * Math.sin(Math.PI * shown));
      ladders.place(count++, ladderAt, { yaw: Math.atan2(out.x, out.z), size: Math.max(0.01, grown) * this.#size });
    }
    ladders.count = count;
    ladders.visible = count > 0;
  }
}

/** Facing the ring from a slot. */
export const ringYaw = ({ out }: Slot): number => heading(-out.x, -out.z);
