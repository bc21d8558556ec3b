/*
 * Shows the ball machine as a fitted model inside a body group, and animates it from a few numbers
 * that decay. Methods such as `fire` and `swallow` only set those numbers; `update` turns them
 * into the body's scale, position and rotation. The outer group keeps the place and heading on the
 * court, so `update` can overwrite the body's transform outright. Once it has broken down, a
 * further step runs after the normal pose and replaces part of it.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { approach, happens } from '../../../scene/easing';
import { blobShadow } from '../../../scene/painting';
import type { PartyEffects } from '../../../scene/party';
import { type Fitted, fit } from '../../../scene/shapes';
import { TO_CAMERA, VUDUR_AT, VUDUR_MOUTH } from './layout';

const HIGH = 2;
const SHUDDERS_S = 1.5;
const SMOKE = {
  color: '#8a8f8a',
  speed: 0.5,
  lifeS: 1.7,
  size: 0.55,
  growth: 1.8,
  up: 2.2,
  gravity: -0.7,
  opacity: 0.5,
};
const SPITS = { color: '#ffe14a', speed: 4, lifeS: 0.5, size: 0.3, gravity: -6, drag: 1 };
const chimney = new Vector3(VUDUR_AT.x, 1.9, 0);

/** The ball machine. It swallows what it reaches, and spits it back. */
export class Vudur extends Group {
  readonly #body = new Group();
  readonly #awake: Object3D | undefined;
  readonly #dizzy: Object3D | undefined;
  /** -1 is stretched tall, 1 is squashed flat. */
  squash = 0;
  recoil = 0;
  /** Seconds since it broke down, or none. */
  #brokenS: number | null = null;
  /** Seconds left of its joy. */
  #hopsS = 0;

  constructor(
    model: Object3D | undefined,
    light: boolean,
    private readonly effects: PartyEffects,
  ) {
    super();
    this.position.copy(VUDUR_AT);
    this.rotation.y = TO_CAMERA.vudur - Math.PI / 2;
    if (model) {
      const fitted: Fitted = fit(model, HIGH, { along: 'y' });
      this.#awake = fitted.getObjectByName('awake');
      this.#dizzy = fitted.getObjectByName('dizzy');
      this.add(this.#body.add(fitted));
    }
    if (light) this.add(blobShadow(2.4, 2.4));
    this.mend();
  }

  get broken(): boolean {
    return this.#brokenS !== null;
  }

  mend(): void {
    this.#brokenS = null;
    this.#hopsS = this.squash = this.recoil = 0;
    this.#wake(true);
  }

  windUp(): void {
    this.squash = -1;
  }

  fire(): void {
    this.squash = 0.6;
    this.recoil = 1;
  }

  swallow(): void {
    this.squash = 1;
  }

  hop(seconds: number): void {
    this.#hopsS = seconds;
  }

  /**
   * A time of 0 already counts as broken, because `broken` tests for null and not for a falsy
   * value.
   */
  breakDown(): void {
    this.#brokenS = 0;
    this.#wake(false);
  }

  /**
   * While it is hidden its clocks stand still, so a breakdown or a hop goes on from where it
   * stopped.
   */
  update(dt: number, t: number): void {
    if (!this.visible) return;
    this.recoil *= Math.exp(-7 * dt);
    // A wind-up is negative and holds until another method overwrites it; only a squash above 0
    // relaxes by itself. Once broken, both signs relax, so it does not stay stretched.
    if (this.squash > 0 || this.broken) this.squash = approach(this.squash, 0, 7, dt);
    this.#hopsS = Math.max(0, this.#hopsS - dt);
    const body = this.#body;
    const hops = this.#hopsS > 0 ? Math.abs(Math.sin(9 * t)) : 0;
    const lean = -0.14 * this.recoil + 0.02 * Math.sin(1.8 * t);
    body.scale.set(1 + 0.07 * this.squash, 1 - 0.1 * this.squash, 1 + 0.07 * this.squash);
    body.position.set(0, 0.3 * hops, -0.35 * this.recoil);
    body.rotation.set(lean, 0, 0.12 * hops * Math.sin(4.5 * t));
    if (this.#brokenS !== null) this.#smoulder(dt, t, (this.#brokenS += dt));
  }

  #smoulder(dt: number, t: number, since: number): void {
    const body = this.#body;
    const shudder = Math.max(0, 1 - since / SHUDDERS_S);
    // The shaking gives way to a lasting tilt. At 0.75 s `shudder` is 0.5, so z is 0.065 plus or
    // minus up to 0.045; from 1.5 s on it rests at 0.13.
    body.rotation.z = 0.13 * (1 - shudder) + 0.09 * shudder * Math.sin(47 * t);
    body.rotation.x = 0.1 * (1 - shudder);
    body.position.x = 0.05 * shudder * Math.sin(61 * t);
    if (happens(since < 2 ? 16 : 3, dt)) this.effects.puffs.puff(chimney, 1, SMOKE);
    if (since < 0.3 && happens(30, dt)) this.effects.sparks.emit(VUDUR_MOUTH, 2, SPITS);
  }

  #wake(awake: boolean): void {
    if (this.#awake) this.#awake.visible = awake;
    if (this.#dizzy) this.#dizzy.visible = !awake;
  }
}
