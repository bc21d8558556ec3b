/*
 * Draws all the bushes as copies of one model and keeps a small record for each, holding its
 * colour, its movement and what hangs over it. Callers take a record from `of` or `all` and pass
 * it to the methods, which mostly change numbers. The picture follows in `update`, which has to
 * run each frame. There badges and feathers move all the time, while a bush is placed anew only if
 * it shakes, pops or `#stale` is set. A change of look must therefore set `#stale`, or the old
 * colour stays on screen.
 */
import { Group, type Object3D, type Sprite, Vector3 } from 'three';
import { hashNoise } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { card, heavyText, type Painting, tex, withStops } from '../../../scene/painting';
import { Copies, fit } from '../../../scene/shapes';
import { LabCommon } from '../../../show/common';
import { GOLDEN } from '../logic';
import { APPLE_RED } from './effects';
import { angleOf, BUSHES, polar } from './layout';

/** What hangs in a bush: apples, green leaves in their place, or gold. */
const DYE = { full: APPLE_RED, picked: '#3f8a2c', gold: '#ffb91a' };
const BADGE = { size: 0.86, y: BUSHES.height + 0.5 };
/** A bush looks smaller once it has been picked. */
const PICKED_SIZE = 0.92;

export interface Bush {
  readonly number: number;
  readonly angle: number;
  readonly at: Vector3;
  look: keyof typeof DYE;
  shake: number;
  /**
   * Swings per second while it shakes.
   */
  hz: number;
  /**
   * Extra size as a share: 0.2 draws the bush a fifth larger, and it fades by itself in `update`.
   */
  pop: number;
  badge?: Sprite;
  feather?: Sprite;
  /** How far badge and feather have come out. */
  shown: number;
  risen: number;
  /** A goose sits in it. */
  taken: boolean;
}

const badgePicture = (apples: number): Painting =>
  tex(160, 160, (pen) => {
    const golden = apples >= GOLDEN;
    pen.fillStyle = withStops(pen.createLinearGradient(0, 30, 0, 150), [
      [0, golden ? '#ffe680' : '#ff5a48'],
      [1, golden ? '#e09200' : '#b0120e'],
    ]);
    pen.strokeStyle = '#fff';
    pen.lineWidth = 10;
    pen.beginPath();
    pen.ellipse(62, 90, 46, 52, 0, 0, 7);
    pen.ellipse(98, 90, 46, 52, 0, 0, 7);
    // Stroke before fill: the fill then covers the inner half of the line and the seams between
    // the two lobes, leaving 5 pixels of white outside.
    pen.stroke();
    pen.fill();
    pen.fillStyle = '#5fae38';
    pen.beginPath();
    pen.ellipse(100, 26, 24, 11, -0.5, 0, 7);
    pen.fill();
    heavyText(pen, String(apples), 80, 96, 88);
  });

const featherPicture = (): Painting =>
  tex(96, 224, (pen) => {
    pen.fillStyle = '#fff';
    pen.strokeStyle = '#8a9cab';
    pen.lineWidth = 5;
    pen.beginPath();
    pen.moveTo(48, 214);
    pen.bezierCurveTo(-10, 130, 10, 40, 62, 8);
    pen.bezierCurveTo(100, 70, 84, 150, 48, 190);
    pen.closePath();
    pen.fill();
    pen.stroke();
    pen.beginPath();
    pen.moveTo(48, 218);
    pen.quadraticCurveTo(44, 110, 62, 24);
    pen.stroke();
  });

export class Bushes extends Group {
  readonly all: readonly Bush[];
  readonly width: number;
  readonly #copies: Copies;
  /**
   * One painting for each number of apples, kept through `strip` and `reset`, so a repeated score
   * paints nothing new.
   */
  readonly #badges = new Map<number, Painting>();
  readonly #feather = featherPicture();
  readonly #place = new Vector3();
  /**
   * Starts true so that the first `update` places every copy.
   */
  #stale = true;

  constructor(model: Object3D) {
    super();
    const one = fit(model, BUSHES.height, { along: 'y' });
    new Tint(APPLE_RED, 0.12).applyTo(one);
    this.width = Math.max(one.size.x, one.size.z);
    this.#copies = new Copies(one, LabCommon.ORDER.length).colored(APPLE_RED);
    this.#copies.frustumCulled = false;
    this.add(this.#copies);
    // The position in this array is also the copy's index in `#copies`, so the two must keep the
    // same order.
    this.all = LabCommon.ORDER.map((number) => {
      const angle = angleOf(number);
      const rest = { look: 'full' as const, shake: 0, hz: 2, pop: 0, shown: 0, risen: 0, taken: false };
      return { number, angle, at: polar(angle, BUSHES.radius), ...rest };
    });
  }

  of(number: number): Bush | undefined {
    return this.all[LabCommon.idx(number)];
  }

  /**
   * The stronger shake wins, but the newest `hz` always counts: 0.6 at 2.5 Hz on a bush still
   * shaking at 1 leaves the strength at 1 and changes the pace.
   */
  rustle(bush: Bush, amount: number, hz = 2.2): void {
    bush.shake = Math.max(bush.shake, amount);
    bush.hz = hz;
  }

  pick(bush: Bush, apples: number, atOnce = false): void {
    bush.look = apples >= GOLDEN ? 'gold' : 'picked';
    const map = this.#badges.get(apples) ?? badgePicture(apples);
    this.#badges.set(apples, map);
    bush.badge?.removeFromParent();
    bush.badge = card(map, BADGE.size, true);
    // From 0 the badge takes a quarter of a second to come out, as `update` adds 4 per second.
    bush.shown = atOnce ? 1 : 0;
    this.add(bush.badge);
    this.#stale = true;
  }

  hangFeather(bush: Bush, atOnce = false): void {
    // A second call changes nothing, so a feather already rising doesn't start again.
    if (bush.feather) return;
    bush.feather = card(this.#feather, 1.1, true);
    bush.risen = atOnce ? 1 : 0;
    this.add(bush.feather);
  }

  /** Full of apples again, and nothing over it. */
  refill(bush: Bush): void {
    bush.look = 'full';
    this.strip(bush);
    this.#stale = true;
  }

  /**
   * Leaves `look` alone, so a picked bush stays picked. Only `refill` brings the apples back.
   */
  strip(bush: Bush): void {
    bush.badge?.removeFromParent();
    bush.feather?.removeFromParent();
    bush.badge = bush.feather = undefined;
    bush.taken = false;
  }

  reset(): void {
    for (const bush of this.all) {
      this.refill(bush);
      bush.shake = bush.pop = 0;
    }
  }

  update(dt: number, t: number): void {
    for (let index = 0; index < this.all.length; index++) {
      const bush = this.all[index] as Bush;
      const { badge, feather, at } = bush;
      if (badge) {
        bush.shown = Math.min(1, bush.shown + 4 * dt);
        // The sine gives a swelling start: at `shown` 0.5 the factor is already 0.85, and it
        // passes 1 slightly before settling there. The 0.001 keeps the scale from being zero.
        badge.scale.setScalar(BADGE.size * (bush.shown + 0.35 * Math.sin(Math.PI * bush.shown)) + 0.001);
        badge.position.set(at.x, BADGE.y + 0.04 * Math.sin(2 * t + index), at.z + 0.2);
      }
      if (feather) {
        bush.risen = Math.min(1, bush.risen + 1.2 * dt);
        feather.position.set(at.x + 0.62, 0.8 + 1.2 * bush.risen + 0.08 * Math.sin(1.6 * t + index), at.z + 0.1);
        feather.material.rotation = 0.3 * Math.sin(1.3 * t + index) - 0.3;
      }
      if (bush.shake || bush.pop || this.#stale) this.#draw(bush, index, t);
      // Decay alone would never reach zero, and the bush would be placed anew forever. Below 0.004
      // it is cut off, which for a shake of 1 comes after about 1.7 seconds.
      bush.shake = bush.shake < 0.004 ? 0 : bush.shake * Math.exp(-3.2 * dt);
      bush.pop = bush.pop < 0.004 ? 0 : bush.pop * Math.exp(-6 * dt);
    }
    // Cleared only after the loop, so that one change reaches every bush.
    this.#stale = false;
  }

  #draw({ at, look, shake, hz, pop }: Bush, index: number, t: number): void {
    const sway = shake * Math.sin(2 * Math.PI * hz * t);
    // Five sizes in turn, by index: 0.94, 1.00, 1.06, 0.97, 1.03. Neighbours differ, yet a bush
    // keeps its size from frame to frame.
    const usual = (0.94 + ((7 * index) % 5) * 0.03) * (look === 'full' ? 1 : PICKED_SIZE);
    this.#place.set(at.x + 0.13 * sway, 0, at.z);
    const size = usual * (1 + pop) * (1 + 0.06 * sway);
    this.#copies.place(index, this.#place, { yaw: 6.28 * hashNoise(index) + 0.22 * sway, size, color: DYE[look] });
  }
}
