/*
 * Builds a numbered lamp post for each fixed berth and a sign over each bronze bollard, and
 * animates their light. `light` decides which posts are lit, and `update` turns that state, the
 * flare and the flicker into opacities, sizes and intensity on each frame. A bronze sign is hidden
 * while its berth is null; `slotFor` only chooses a slot, and it is `show` that fills it. `putOut`
 * clears both kinds.
 */
import {
  CylinderGeometry,
  Group,
  Mesh,
  MeshLambertMaterial,
  type Object3D,
  PointLight,
  type Sprite,
  Vector3,
} from 'three';
import { clamp } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { glow, lightPool } from '../../../scene/glow';
import { heavyText, Painting, plate } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import { BASIN, BOLLARDS, DECK_Y, GOLD_POSTS, POSTS, quayPoint } from './layout';
import { ironBollard } from './quay';

const GOLD = { color: '#ffc04a', rim: '#e2ac3a', height: 3.1, glow: 1, pool: 2.2 };
const SILVER = { color: '#dfe9ff', rim: '#c9d2da', height: 2.5, glow: 0.8, pool: 1.6 };
const BRONZE_RIM = '#b0703f';
/** The lantern hangs from an arm: as shares of the post's height, and a little nearer, or it would hide its own light. */
const LAMP = { out: 0.139, up: 0.84, front: 0.3 };
/**
 * Divides the wanted height to give the model's scale: a gold post gets 3.1 / 2.89, about 1.07.
 */
const MODEL_HEIGHT = 2.89;
const FLICKER_S = 0.55;
const POP_S = 0.5;
/** The resting light of a gold post, which is never quite out. */
const EMBER = 0.25;

const numberPlate = (number: number, rim: string, height: number) => {
  const map = new Painting(256, 160).paint((pen) => {
    pen.fillStyle = rim;
    // The pale field is painted over this, so that 13 pixels of it remain as a border.
    pen.fillRect(0, 0, 256, 160);
    pen.fillStyle = '#fff3da';
    pen.fillRect(13, 13, 230, 134);
    heavyText(pen, String(number), 128, 86, 124, '#2a1a1c', false);
  });
  return plate(map, height);
};

/** A berth's lamp post. Lit, it says that one dart can leave its number. */
class LampPost extends Group {
  /** How far it is lit: at 1 it beckons. */
  lit = 0;
  /**
   * A passing burst on top of `lit`, which brightens and widens the light and dies away in
   * `update`.
   */
  flare = 0;
  #flickerS = 0;
  readonly #gold: boolean;
  readonly #glow: Sprite;
  readonly #halo: Sprite;
  readonly #pool: ReturnType<typeof lightPool>;
  readonly #light: PointLight | undefined;

  constructor(
    readonly berth: number,
    model: Object3D | undefined,
    light: boolean,
  ) {
    super();
    this.#gold = GOLD_POSTS.includes(berth);
    const kind = this.#gold ? GOLD : SILVER;
    const { height, color } = kind;
    const { post = 0, mooring = 0 } = POSTS.get(berth) ?? {};
    // The lantern hangs towards the middle of the quay, but 24's would hide the 16 behind it.
    const side = berth === 40 || berth === 24 ? -1 : 1;
    // Each post needs a clone, as an object can have only one parent. Without a model a plain pole
    // does, raised by half its height so that its foot is at 0.
    const iron = model
      ? shadowed(model.clone())
      : new Mesh(new CylinderGeometry(0.06, 0.09, height, 10).translate(0, height / 2, 0), new MeshLambertMaterial());
    if (model) iron.scale.multiplyScalar(height / MODEL_HEIGHT);
    // A negative scale mirrors the model, so that its arm is on the side where the glow is put
    // below.
    iron.scale.x *= side;
    this.position.copy(quayPoint(post, BASIN.radius + (this.#gold ? 0.45 : 0.62), DECK_Y + 0.1));
    // Turns the front, +z, towards the point x = 0, z = 9.
    this.rotation.y = Math.atan2(-this.position.x, 9 - this.position.z);
    // Far numbers are drawn larger, so that they can be read.
    const far = clamp(1 + (this.position.distanceTo(quayPoint(0, 18.8)) - 9) / 14, 1, 2);
    const board = numberPlate(berth, kind.rim, height * (this.#gold ? 0.22 : 0.3 * far));
    board.position.set(0, height * (this.#gold ? 0.34 : 0.5), 0.12);
    this.#glow = glow(color, 1);
    this.#halo = glow(color, 1, 0);
    for (const lamp of [this.#glow, this.#halo])
      lamp.position.set(side * LAMP.out * height, LAMP.up * height, LAMP.front);
    this.#pool = lightPool(color, kind.pool, 0.3);
    // A gold post's pool lies 6 degrees nearer the middle than its mooring: at 20 instead of 26.
    const onWater = quayPoint(this.#gold ? mooring - 6 * Math.sign(mooring) : mooring, BASIN.radius - 1.2, 0.04);
    // This is a place in the quay's frame, so the pool must not become a child of the turned post.
    // `Lamps` adds it beside the posts.
    this.#pool.position.copy(onWater);
    this.add(iron, board, this.#glow, this.#halo);
    // Only a gold post gets a real point light, and only when `light` is false.
    if (!this.#gold || light) return;
    this.#light = new PointLight(color, 0, 9, 1.6);
    this.#light.position.copy(this.#glow.position);
    this.add(this.#light);
  }

  get pool(): Object3D {
    return this.#pool;
  }

  /** Where its light burns, in the world. */
  get lantern(): Vector3 {
    return this.#glow.getWorldPosition(new Vector3());
  }

  get color(): string {
    return (this.#gold ? GOLD : SILVER).color;
  }

  /** Whether it has come on just now. */
  set(on: boolean): boolean {
    // An ember of 0.25 still counts as out, so a gold post can come on too. A post that is lit
    // already doesn't flicker again.
    const comesOn = on && this.lit < 1;
    if (comesOn) this.#flickerS = FLICKER_S;
    this.lit = on ? 1 : this.#gold ? EMBER : 0;
    return comesOn;
  }

  update(t: number, dt: number, party: boolean): void {
    const kind = this.#gold ? GOLD : SILVER;
    this.flare = approach(this.flare, 0, 2.2, dt);
    this.#flickerS = Math.max(0, this.#flickerS - dt);
    // The sine has a period of about 0.105 s, so the light dips to 0.15 some five times in the
    // 0.55 s.
    const power = this.#flickerS > 0 && Math.sin(60 * this.#flickerS) <= 0 ? 0.15 : 1;
    const on = this.lit >= 1 ? 1 : 0;
    const pulse = 1 + 0.08 * Math.sin(4 * t) * on;
    // Runs from 0 to 1 in about 1.1 s and starts again; meanwhile the halo of a lit post spreads
    // and fades, like a ring sent out.
    const wave = (0.9 * t) % 1;
    const bright = (0.4 + 0.6 * this.lit) * power;
    this.#glow.material.opacity = clamp(0.35 * bright + 0.2 * on + 0.3 * this.flare, 0, 1);
    this.#glow.scale.setScalar(kind.glow * (0.7 + 0.4 * this.lit + 0.6 * on) * pulse + 0.6 * this.flare);
    // At a party the ring is left out, and only a flare shows the halo.
    this.#halo.material.opacity = (party ? 0 : on * power * (0.45 - 0.4 * wave)) + 0.25 * this.flare;
    this.#halo.scale.setScalar(kind.glow * (1 + 1.8 * wave) + 0.8 * this.flare);
    this.#pool.material.opacity = clamp(0.12 + 0.2 * this.lit * power + 0.25 * on * power + 0.4 * this.flare, 0, 1);
    // Lit and steady this is 3.5, as an ember 0.375, and after `putOut` 0.
    if (this.#light) this.#light.intensity = (1.5 * this.lit + 2 * on + 4 * this.flare) * power;
  }
}

/** A bollard that takes whatever number is left there. */
class BronzeBerth extends Group {
  berth: number | null = null;
  readonly #painting = new Painting(192, 120);
  readonly #sign = plate(this.#painting, 0.86);
  #popS = 0;

  constructor(readonly angle: number) {
    super();
    this.position.copy(quayPoint(angle, BASIN.radius + 0.45, DECK_Y));
    const pole = new Mesh(new CylinderGeometry(0.04, 0.04, 1.2, 8), new MeshLambertMaterial({ color: '#343c4a' }));
    pole.position.y = 1.3;
    this.#sign.position.set(0, 2.1, 0.06);
    this.add(pole, this.#sign);
    this.rotation.y = Math.atan2(-this.position.x, 9 - this.position.z);
    this.show(null);
  }

  show(berth: number | null, pops = false): void {
    this.berth = berth;
    this.visible = berth !== null;
    // Any call without `pops` also cuts short a swelling that is under way.
    this.#popS = pops ? POP_S : 0;
    if (berth === null) return;
    this.#painting.show(String(berth), (pen) => {
      pen.fillStyle = BRONZE_RIM;
      pen.fillRect(0, 0, 192, 120);
      pen.fillStyle = '#fff3da';
      pen.fillRect(10, 10, 172, 100);
      heavyText(pen, String(berth), 96, 65, 90, '#2a1a1c', false);
    });
  }

  update(dt: number): void {
    this.#popS = Math.max(0, this.#popS - dt);
    // Half a sine wave: normal size at the start, 1.4 times after 0.25 s, and back to exactly 1 at
    // the end.
    this.scale.setScalar(1 + 0.4 * Math.sin((Math.PI * this.#popS) / POP_S));
  }
}

/** Every berth that a boat can be tied up at. */
export class Lamps extends Group {
  readonly posts: ReadonlyMap<number, LampPost>;
  readonly bronze = BOLLARDS.map((angle) => new BronzeBerth(angle));

  constructor(model: Object3D | undefined, light: boolean) {
    super();
    this.posts = new Map([...POSTS.keys()].map((berth) => [berth, new LampPost(berth, model, light)]));
    const posts = [...this.posts.values()];
    this.add(...posts, ...posts.map(({ pool }) => pool), ...this.bronze);
    // The bollards are kept apart from the signs, so that they stay in sight when a berth is
    // empty.
    const iron = BOLLARDS.map((angle) =>
      ironBollard(quayPoint(angle, BASIN.radius + 0.45, DECK_Y + 0.1), 1.5, '#a9683a'),
    );
    this.add(merged(iron, new MeshLambertMaterial({ vertexColors: true })));
  }

  /** Whether any has come on just now. */
  light(berths: readonly number[]): boolean {
    // `filter` visits every post, and it must, because `set` does the switching. `some` would stop
    // at the first that comes on and leave the rest as they were.
    return [...this.posts.values()].filter((post) => post.set(berths.includes(post.berth))).length > 0;
  }

  /** The place that shows this number already, or else a free one, or else the last. */
  slotFor(berth: number): number {
    const same = this.bronze.findIndex((slot) => slot.berth === berth);
    const free = this.bronze.findIndex((slot) => slot.berth === null);
    return same >= 0 ? same : free >= 0 ? free : this.bronze.length - 1;
  }

  putOut(): void {
    for (const slot of this.bronze) slot.show(null);
    // This takes gold posts below their ember as well; the next call of `light` brings it back.
    for (const post of this.posts.values()) post.flare = post.lit = 0;
  }

  update(t: number, dt: number, party: boolean): void {
    for (const post of this.posts.values()) post.update(t, dt, party);
    for (const slot of this.bronze) slot.update(dt);
  }
}
