import { Group, Mesh, MeshStandardMaterial, type Object3D, type Sprite, Vector3 } from 'three';
import { approach, heading } from '../../../scene/easing';
import { card, type Painting, tex } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import type { PoseVariant } from '../../../scene/rig/poser';
import { placed } from '../../../scene/shapes';
import { LEGS, type Part } from '../robot';
import { SLOT_COLORS } from '../view';
import { ANKLE, BODY_HEIGHT, CHEST, SPINE_Y, SPREAD } from './body';
import type { Fitted, Wardrobe } from './wardrobe';

const { abs, max, sin, PI } = Math;

/** The rig builds its people 1.74 high. */
const SCALE = BODY_HEIGHT / 1.74;
const CHEST_SLOT = 3;
const [WHISK, JUKEBOX, TOASTER, WASHER] = [10, 7, 8, 19];
/** How far each kind of legs lifts the body. */
const LIFT: Readonly<Record<number, number>> = { 15: 0.3, 2: 0.03, 17: 0.11, 3: 0.46 };
const SQUASH_PER_S = 3.2;
const PACK_Y = CHEST.y - SPINE_Y + 0.14;
const aside = new Vector3();

const OUTLINES: readonly ((pen: CanvasRenderingContext2D) => void)[] = [
  (pen) => pen.arc(64, 64, 50, 0, 2 * PI),
  (pen) => pen.roundRect(38, 12, 52, 104, 26),
  (pen) => {
    pen.ellipse(34, 64, 26, 18, 0, 0, 2 * PI);
    pen.moveTo(120, 64);
    pen.ellipse(94, 64, 26, 18, 0, 0, 2 * PI);
  },
  (pen) => pen.roundRect(20, 16, 88, 96, 18),
  (pen) => pen.roundRect(38, 12, 52, 104, 26),
];

/** A dashed outline in the slot's colour stands for the part that is missing. */
const outlines: (Painting | undefined)[] = [];
function outline(slot: number): Painting {
  return (outlines[slot] ??= tex(128, 128, (pen) => {
    pen.setLineDash([17, 11]);
    pen.lineCap = 'round';
    for (const [width, color] of [
      [13, 'rgba(10, 22, 26, 0.7)'],
      [7, SLOT_COLORS[slot] ?? '#fff'],
    ] as const) {
      pen.beginPath();
      OUTLINES[slot]?.(pen);
      pen.lineWidth = width;
      pen.strokeStyle = color;
      pen.stroke();
    }
  }));
}

const floating: PoseVariant = (pose, { seed }, t) => {
  for (const arm of pose.arms) arm.set(1.3 + 0.12 * sin(9 * t + seed + arm.side), 0.2, 0.3);
  for (const [side, leg] of pose.legs.entries()) {
    leg.thigh = 0.25 + 0.18 * sin(6 * t + 2 * side);
    leg.shin = -0.5;
  }
};

const FACING_US = heading(0, 1);

/** Where a part's middle is, seen from its joint, by slot. */
const MIDDLES = [0.27, -0.18, 0.06, 0, -0.18];
const OUTLINE_SIZES = [0.62, 0.48, 0.66, 0.46, 0.48];

/** One player's robot. Its sizes are those of `body.ts`; `size` is that of the whole in the world. */
export class Robot {
  readonly actor: Actor;
  /** What fills each slot: one thing, or one for each foot. */
  readonly slots: (readonly Fitted[] | null)[] = [null, null, null, null, null];
  place: 'shelf' | 'table' | 'floor' = 'shelf';
  readonly home = new Vector3();
  size = 1;
  awake = false;
  /** A wobble that dies away. */
  squash = 0;
  /** How high over its own legs, by a jump or a jetpack. */
  hover = 0;
  floats = false;
  flame = 0;
  readonly #mounts: readonly (readonly Object3D[])[];
  readonly #outlines: readonly Sprite[];
  readonly #jet: ReturnType<Wardrobe['jetpack']>;
  #lift = 0;
  #casts = false;

  constructor(
    readonly seat: number,
    readonly color: string,
    private readonly wardrobe: Wardrobe,
  ) {
    const character = buildRigCharacter(wardrobe.body, 0);
    character.ring.visible = false;
    const paint = new MeshStandardMaterial({
      vertexColors: true,
      color,
      envMap: wardrobe.mirror,
      envMapIntensity: 0.5,
      roughness: 0.4,
      metalness: 0.05,
    });
    character.mesh.material = paint;
    this.actor = new Actor(character, 1, (pose, who, t) => {
      if (this.floats) floating(pose, who, t);
    });
    const mount = (name: string, x: number, y: number, z: number, tilt = 0) => {
      const group = placed(new Group(), x, y, z);
      group.rotation.z = tilt;
      character.bones.get(name)?.add(group);
      return group;
    };
    // In the body's own sizes, on the ground whatever the legs do.
    const ground = new Group();
    ground.scale.setScalar(1 / SCALE);
    const disc = new Mesh(wardrobe.stand, paint);
    disc.receiveShadow = true;
    this.actor.add(ground.add(disc));
    this.#mounts = [
      [mount('neck', 0, 0.045, 0)],
      [mount('RightHand', 0, 0, 0, -SPREAD)],
      [mount('LeftFoot', 0, -ANKLE, 0), mount('RightFoot', 0, -ANKLE, 0)],
      [mount('Spine', 0, CHEST.y - SPINE_Y, CHEST.z)],
      [mount('LeftHand', 0, 0, 0, SPREAD)],
    ];
    this.#outlines = this.#mounts.map(([first = ground], slot) => {
      const sprite = card(outline(slot), OUTLINE_SIZES[slot] ?? 0);
      sprite.position.set(0, MIDDLES[slot] ?? 0, slot === CHEST_SLOT ? 0.08 : 0);
      if (slot === LEGS) sprite.position.z = 0.25;
      (slot === LEGS ? ground : first).add(sprite);
      return sprite;
    });
    this.#jet = wardrobe.jetpack();
    character.bones.get('Spine')?.add(placed(this.#jet.pack, 0, PACK_Y, CHEST.back - 0.06));
    this.actor.settle(FACING_US);
  }

  set jetpack(on: boolean) {
    this.#jet.pack.visible = on;
  }

  /** How far over its place the jetpack is, before it is clamped on. */
  set packAbove(height: number) {
    this.#jet.pack.position.y = PACK_Y + height;
  }

  /** Takes it out of the world with what is its own; the parts are the wardrobe's. */
  leave(): void {
    const { mesh } = this.actor.character;
    this.actor.removeFromParent();
    mesh.skeleton.dispose();
    for (const paint of [mesh.material].flat()) paint.dispose();
  }

  /** Fills a slot, or empties it. */
  fit(slot: number, part: Part | null): void {
    for (const { group } of this.slots[slot] ?? []) group.removeFromParent();
    const mounts = this.#mounts[slot] ?? [];
    this.slots[slot] = part && mounts.map(() => this.wardrobe.make(part, this.color, this.awake));
    for (const [side, { group }] of (this.slots[slot] ?? []).entries()) {
      for (const mesh of group.children) mesh.castShadow = this.#casts && mesh.receiveShadow;
      if (slot === LEGS) group.position.y = -(LIFT[part?.style ?? 0] ?? 0);
      mounts[side]?.add(group);
    }
    this.showOutline(slot, !part);
  }

  showOutline(slot: number, on: boolean): void {
    const sprite = this.#outlines[slot];
    if (sprite) sprite.visible = on;
  }

  wake(on: boolean): void {
    this.awake = on;
    for (const head of this.slots[0] ?? []) this.wardrobe.look(head, on);
  }

  /** The middle of a slot in the world, filled or empty. */
  spot(slot: number, out: Vector3): Vector3 {
    const [one, other] = this.#mounts[slot] ?? [];
    if (!one) return out.copy(this.actor.position);
    one.updateWorldMatrix(true, false);
    out.set(0, MIDDLES[slot] ?? 0, 0).applyMatrix4(one.matrixWorld);
    if (other) out.lerp(other.getWorldPosition(aside), 0.5);
    return out;
  }

  /** Stands there at once. */
  stand(at: Vector3, size: number): void {
    this.actor.stand(at, FACING_US).act('idle');
    this.actor.rotation.y = 0;
    this.size = size;
    this.squash = 0;
    this.land();
    this.settle();
  }

  /** Down from a flight, with its jetpack on. */
  land(): void {
    Object.assign(this, { hover: 0, flame: 0, floats: false, packAbove: 0 });
  }

  /** On its legs at once. */
  settle(): void {
    this.#lift = this.#liftT;
  }

  /** Each shadow costs a second drawing, and nobody sees those on the shelf. */
  set casts(on: boolean) {
    this.#casts = on;
    this.actor.character.mesh.castShadow = on;
    this.actor.traverse((part) => {
      if (part.receiveShadow) part.castShadow = on;
    });
  }

  face(): void {
    this.actor.character.yawT = FACING_US;
  }

  get #liftT(): number {
    return LIFT[this.slots[LEGS]?.[0]?.style ?? 0] ?? 0;
  }

  update(dt: number, t: number): void {
    const { actor } = this;
    this.#lift = approach(this.#lift, this.#liftT, 10, dt);
    this.squash = Math.max(0, this.squash - SQUASH_PER_S * dt);
    actor.update(dt, t);
    const wobble = 0.11 * this.squash * sin(2.5 * PI * this.squash);
    const size = SCALE * this.size;
    actor.scale.set(size * (1 + 0.6 * wobble), size * (1 - wobble), size * (1 + 0.6 * wobble));
    actor.character.root.position.y += (this.#lift + this.hover) / SCALE;
    this.#animateParts(t);
    const { flames } = this.#jet;
    flames.scale.y = 0.001 + 1.4 * this.flame * (0.85 + 0.1 * sin(31 * t) + 0.08 * sin(17 * t));
    flames.visible = this.flame > 0.02;
    for (let slot = 0; slot < this.#outlines.length; slot++) {
      const sprite = this.#outlines[slot];
      if (!sprite?.visible) continue;
      const size = OUTLINE_SIZES[slot] ?? 0;
      const swell = 0.07 * sin(5 * t + slot);
      sprite.scale.set(size * (1 + swell), size * (1 - swell), 1);
      sprite.material.rotation = 0.06 * sin(3.3 * t + 2 * slot);
    }
  }

  #animateParts(t: number): void {
    const { seed } = this.actor.character;
    for (const fitted of this.slots) {
      const part = fitted?.[0];
      if (!part?.moving) continue;
      const { style, moving } = part;
      if (style === WHISK) moving.rotation.y = (this.awake ? 14 : 3) * t;
      else if (style === JUKEBOX) moving.scale.y = 0.6 + 0.4 * abs(sin((this.awake ? 7 : 2) * t + seed));
      else if (style === TOASTER) moving.position.y = this.awake ? 0.09 * max(0, sin(2.3 * t + seed)) : 0;
      else if (style === WASHER) moving.rotation.z = (this.awake ? 5 : 0.6) * t;
      else moving.position.x = 0.05 * sin(1.6 * t + seed);
    }
  }
}
