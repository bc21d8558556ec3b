/*
 * Animates the chest that takes banked gems and the golden egg that hops into it. Both keep their
 * own clock, fed by the `dt` of `update`, and share the place given by CHEST. On the chest, `pop`
 * and `countUp` only set up state that `update` then plays out: a squash of the box and a tag that
 * counts, holds and fades. The egg is hidden until `rise`, and its `update` tells the caller when
 * it has arrived.
 */
import {
  BoxGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  SphereGeometry,
  type Sprite,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { lerp, sineBump, smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { card, Painting } from '../../../scene/painting';
import { placed, shadowed } from '../../../scene/shapes';
import { pill } from './labels';
import { CHEST } from './layout';

const LID_OPEN = 1.05;
const FADES_S = 0.34;
const { max, min, PI } = Math;

/** Where banked gems go, with a tag that counts them in. */
export class Chest extends Group {
  readonly mouth = CHEST.clone().setY(0.8);
  readonly #box = new Group();
  readonly #band = new MeshStandardMaterial({ roughness: 0.4, metalness: 0.2 });
  readonly #map = new Painting(320, 150);
  readonly #tag: Sprite = card(this.#map, 0.9, true);
  #pop = 0;
  #count: { to: number; s: number; overS: number; holdS: number } | null = null;

  constructor() {
    super();
    const wood = new MeshStandardMaterial({ color: '#8a4f24', roughness: 0.8 });
    const gold = new MeshStandardMaterial({ color: '#ffc93c', emissive: '#a86a00', roughness: 0.4 });
    const lid = new Group().add(
      placed(
        new Mesh(new CylinderGeometry(0.375, 0.375, 1.15, 16, 1, false, 0, PI).rotateZ(PI / 2), wood),
        0,
        0,
        0.375,
      ),
      placed(
        new Mesh(new CylinderGeometry(0.39, 0.39, 0.2, 16, 1, false, 0, PI).rotateZ(PI / 2), this.#band),
        0,
        0,
        0.375,
      ),
    );
    // The group's origin is the hinge at the upper back edge. Its parts sit 0.375 further forward,
    // so turning the group swings the lid open and does not spin it about its middle.
    lid.position.set(0, 0.6, -0.375);
    lid.rotation.x = -LID_OPEN;
    this.#box.add(
      placed(new Mesh(new BoxGeometry(1.15, 0.6, 0.75), wood), 0, 0.3, 0),
      placed(new Mesh(new BoxGeometry(1.2, 0.14, 0.8), this.#band), 0, 0.32, 0),
      placed(new Mesh(new BoxGeometry(0.18, 0.2, 0.06), this.#band), 0, 0.42, 0.42),
      placed(new Mesh(new BoxGeometry(1, 0.1, 0.6), gold), 0, 0.6, 0),
      lid,
    );
    shadowed(this.#box);
    this.#box.position.copy(CHEST);
    this.#box.rotation.y = -0.25;
    this.#tag.visible = false;
    this.add(this.#box, this.#tag);
  }

  /**
   * The strap, the lid's strip and the clasp share this material, so one change recolours them
   * together.
   */
  belongsTo(color: string): void {
    this.#band.color.set(color);
  }

  /**
   * Hides the box alone; the tag comes and goes with the count.
   */
  show(shows: boolean): void {
    this.#box.visible = shows;
  }

  pop(): void {
    this.#pop = 1;
  }

  /**
   * Replaces a count that is still running. The tag appears with the next `update`.
   */
  countUp(to: number, overS: number, holdS: number): void {
    this.#count = { to, s: 0, overS, holdS };
  }

  settle(): void {
    this.#count = null;
    this.#tag.visible = false;
    this.#pop = 0;
  }

  update(dt: number): void {
    this.#pop = max(0, this.#pop - 5 * dt);
    // Wider and flatter at once: a fresh pop gives 1.1 across and 0.86 in height, and it is back
    // to 1 after 0.2 seconds.
    this.#box.scale.set(1 + 0.1 * this.#pop, 1 - 0.14 * this.#pop, 1 + 0.1 * this.#pop);
    if (!this.#count) return;
    const { to, overS, holdS } = this.#count;
    const s = (this.#count.s += dt);
    // Negative while it counts and holds. With `overS` 1 and `holdS` 0.5, at 1.6 seconds it is 0.1
    // and the opacity 0.7.
    const gone = s - overS - holdS;
    this.#tag.visible = gone < FADES_S;
    // Later updates stop early from here on. The rest of this one still runs, on the values copied
    // above.
    if (!this.#tag.visible) this.#count = null;
    const text = `+${Math.round(to * clamp(s / overS, 0, 1))}`;
    this.#map.show(text, (pen, width, height) => pill(pen, width, height, '#ffd400', text, '#3a1c08', true));
    // Starts 1.375 times as large and shrinks to its normal size within a quarter of a second.
    const size = 0.95 * (1 + 1.5 * max(0, 0.25 - s));
    this.#tag.material.opacity = clamp(1 - 3 * gone, 0, 1);
    this.#tag.position.set(CHEST.x + 0.3, 2 + min(0.35, 0.6 * s), CHEST.z);
    this.#tag.scale.set((size * 320) / 150, size, 1);
  }
}

/**
 * Seconds since `rise`: up until 0.9, then across to the chest until 1.75.
 */
const EGG = { upS: 0.9, overS: 1.75 };

/** Rises from the hoard, and hops into the chest. */
export class GoldenEgg extends Group {
  readonly #from = new Vector3(1.1, 1.08, 1.4);
  readonly #to = CHEST.clone().setY(0.9);
  #s = 0;

  constructor() {
    super();
    const gold = { color: '#ffd24a', metalness: 0.3, roughness: 0.25, emissive: '#ff9a00', emissiveIntensity: 0.6 };
    const shell = new Mesh(new SphereGeometry(0.46, 22, 16), new MeshStandardMaterial(gold));
    shell.scale.y = 1.3;
    this.add(shadowed(shell), glow('#ffc040', 3.4, 0.7));
    this.visible = false;
  }

  /**
   * Starts from the beginning, even if the egg is already on its way.
   */
  rise(): void {
    this.#s = 0;
    this.visible = true;
  }

  /** Whether it is still on its way. */
  update(dt: number, t: number): boolean {
    if (!this.visible) return false;
    const s = (this.#s += dt);
    // Below 0 until the egg is up, at 0.3 seconds about -0.7, so this counts on `smoothStep`
    // answering 0 there.
    const over = smoothStep((s - EGG.upS) / (EGG.overS - EGG.upS));
    this.position.lerpVectors(this.#from, this.#to, over);
    // Has to follow `lerpVectors`, which overwrites y. At 0.9 seconds the lift is complete: 1.08 +
    // 2.6 = 3.68. It then fades out on the way across, with a hop on top.
    this.position.y += lerp(2.6 * smoothStep(s / EGG.upS), 0, over) + 1.2 * sineBump(over);
    // Swells to full size in 0.4 seconds, then shrinks to 0.45 of it as it nears the chest.
    this.scale.setScalar(smoothStep(s / 0.4) * (1 - 0.55 * over));
    this.rotation.y = 3 * t;
    this.visible = s < EGG.overS;
    return this.visible;
  }
}
