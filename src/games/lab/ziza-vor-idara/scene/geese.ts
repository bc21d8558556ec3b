/*
 * Shows the geese in two forms: one `Runner` that moves freely, and a few `Sitters` that peep out
 * of bushes. The runner's place, scale and heading are set from outside, and its `update` only
 * adds the flapping, hopping and pitching. A sitter is lent to a bush by `seat`, rises or sinks
 * towards `bound` in `update`, and can be lent again once it is down. `seat`, `sink` and `leave`
 * also keep the bush's `taken` in step.
 */
import { Group, type Object3D, type Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { approach, heading } from '../../../scene/easing';
import { blobShadow } from '../../../scene/painting';
import { fit } from '../../../scene/shapes';
import type { Bush } from './bushes';
import { CAMERA, GOOSE_HEIGHT } from './layout';

/** The model looks along +z, a heading of 0 along +x. */
const MODEL_YAW = Math.PI / 2;
/**
 * The chase scales the runner to and from this size, so it matches the sitter it changes places
 * with.
 */
export const SEATED_SIZE = 0.84;

/** The goose on the loose. */
export class Runner extends Group {
  /**
   * Strengths that others set and `update` lets fade: after a second about 41% of `flap` is left,
   * but only 4% of `honk`.
   */
  flap = 0;
  honk = 0;
  running = false;
  /** A heading, as the gardener's. */
  yaw = 0;
  readonly body: Group;
  readonly #shadow = blobShadow(1.5, 1.5);
  #phase = 0;

  constructor(model: Object3D) {
    super();
    this.body = new Group().add(fit(model, GOOSE_HEIGHT, { along: 'y' }));
    this.add(this.body, this.#shadow);
    this.visible = false;
  }

  face(at: Vector3): void {
    this.yaw = heading(at.x - this.position.x, at.z - this.position.z);
  }

  update(dt: number, t: number): void {
    if (!this.visible) return;
    this.#phase += dt * (this.running ? 15 : 4);
    this.honk *= Math.exp(-3.2 * dt);
    this.flap *= Math.exp(-0.9 * dt);
    const beat = this.flap * Math.sin(34 * t);
    const { rotation, scale, position } = this.body;
    this.rotation.y = this.yaw + MODEL_YAW;
    scale.set(1 + 0.14 * beat + 0.05 * this.flap, 1 - 0.06 * Math.abs(beat), 1);
    // The absolute sine makes two hops of each cycle, nearly five a second.
    position.y = this.running ? 0.16 * Math.abs(Math.sin(this.#phase)) : 0;
    const pitch = 0.42 * this.honk + (this.running ? 0.2 : 0);
    rotation.set(pitch, 0, this.running ? 0.17 * Math.sin(this.#phase) : 0.05 * beat);
    // Takes back the runner's own height, so the shadow stays near the ground while she jumps.
    this.#shadow.position.y = -this.position.y;
  }
}

interface Sitter {
  goose: Group;
  bush: Bush | undefined;
  /**
   * `up` is how far it is out, from 0 to 1, and `bound` is where it is heading, 0 or 1.
   */
  up: number;
  bound: number;
}

/** Those who look out of their bushes, over the numbers that everybody knows of. */
export class Sitters extends Group {
  readonly #all: Sitter[];

  constructor(model: Object3D, count = 5) {
    super();
    this.#all = range(1, count).map(() => {
      const goose = new Group().add(fit(model, SEATED_SIZE * GOOSE_HEIGHT, { along: 'y' }));
      this.add(goose);
      return { goose, bush: undefined, up: 0, bound: 0 };
    });
  }

  seat(bush: Bush, up = 0): void {
    const own = this.#all.find((one) => one.bush === bush);
    // The goose already in this bush comes first, and keeps its height. Otherwise one without a
    // bush, or one that has sunk below 0.03. If all are busy, nothing happens and `taken` stays as
    // it was.
    const free = own ?? this.#all.find((one) => !one.bush || (!one.bound && one.up < 0.03));
    if (!free) return;
    Object.assign(free, { bush, up: Math.max(up, own?.up ?? 0), bound: 1 });
    bush.taken = true;
  }

  /** Back down: one of them, or all. */
  sink(bush?: Bush): void {
    for (const one of this.#all) {
      if (!one.bush || (bush && one.bush !== bush)) continue;
      // The goose keeps its bush so that it can be seen going down, though the bush counts as free
      // at once.
      one.bound = 0;
      one.bush.taken = false;
    }
  }

  /** Gone at once. */
  leave(bush?: Bush): void {
    for (const one of this.#all) {
      if (!one.bush || (bush && one.bush !== bush)) continue;
      one.bush.taken = false;
      Object.assign(one, { bush: undefined, up: 0, bound: 0 });
    }
  }

  update(dt: number, t: number): void {
    for (let index = 0; index < this.#all.length; index++) {
      const one = this.#all[index] as Sitter;
      const { goose, bush } = one;
      one.up = approach(one.up, one.bound, one.bound ? 5 : 4, dt);
      goose.visible = !!bush && one.up > 0.02;
      if (!bush || !goose.visible) continue;
      const seed = 2.3 * index;
      // From 2 below the ground when down to 0.3 above it when fully up.
      goose.position.set(bush.at.x, -2 + 2.3 * one.up + 0.02 * Math.sin(2 * t + seed), bush.at.z + 0.05);
      const camera = heading(CAMERA.x - bush.at.x, CAMERA.z - bush.at.z) + MODEL_YAW;
      // The eighth power makes a nod short and rare: half the sine gives only 0.004 of it. Without
      // the `max` the negative half would nod as well.
      const nod = 0.35 * Math.max(0, Math.sin(1.3 * t + 3 * seed)) ** 8;
      goose.rotation.set(nod, camera + 0.35 * Math.sin(0.9 * t + seed), 0);
    }
  }
}
