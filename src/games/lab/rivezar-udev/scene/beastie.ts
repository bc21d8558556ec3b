/*
 * Turns the toad's current act into a moving body. Each frame `update` fades the short-lived
 * values, steps a damped spring for the height, clears the shared `shape`, lets the act write its
 * pose into it, and only then places the groups, face and costume. Starting an act just sets its
 * name and restarts its clock; the landing moment fires the stored callback. An attack ends
 * itself, while sitting and deflating hold until another act begins or `reset` is called.
 */
import { Group, type Object3D, type Texture, Vector3, Vector4 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, lerp, randomIn, wrapAngle } from '../../../scene/easing';
import { firstMesh, shadowed } from '../../../scene/shapes';
import { type Attack, BELCH, belch, DEFLATED_S, deflate, FLOP, flop, rest, type Shape, SIT, sit } from './acts';
import { Costume } from './costumes';
import { Face } from './face';
import { Jelly } from './jelly';

/** The Trail's colours; the first is the toad's own. */
const SKINS = [null, '#e4ecff', '#ffce3a', '#7d9ec4', '#ff9a3c'] as const;
/**
 * The spring pulls the height share back to 1; `least` and `most` bound it however hard the blows.
 */
const SQUASH = { stiffness: 120, damping: 5.5, least: 0.4, most: 1.6 };
/**
 * Share of the remaining turn made per second: at 60 frames a second, about 0.12 of the gap each
 * frame.
 */
const YAW_PER_S = 7;
const FIRST_BLINK_S = 3;

type Act = 'none' | 'flop' | 'belch' | 'deflate' | 'sit';

/** A ton of jelly with a grin. */
export class Beastie extends Group {
  readonly jelly = new Jelly();
  readonly face: Face;
  readonly shape: Shape = rest({} as Shape);
  /** Of the body at rest. */
  readonly size = new Vector3(9, 5.4, 7);
  act: Act = 'none';
  /** Seconds since the act began. */
  actS = 0;
  stunned = false;
  cross = false;
  happy = false;
  /** Added to the height's spring: below 0 it is squashed. */
  bounce = 0;
  /** Leans back from a blow. */
  lean = 0;
  readonly skin: Object3D;
  /** Its body's own space, for what sits on its skin. */
  readonly body = new Group();
  readonly #tilt = new Group();
  readonly #costume = new Costume();
  #squash = 1;
  #attack: Attack = { belch: false, reach: 0, tip: 0 };
  /**
   * True when no landing is due, which keeps `#lands` from being called.
   */
  #landed = true;
  #lands: () => void = () => {};
  #blinkS = FIRST_BLINK_S;

  constructor(model: Object3D, shine: Texture) {
    super();
    this.add(this.#tilt.add(this.body));
    const copy = shadowed(model.clone());
    const mesh = firstMesh(copy);
    // The mesh's node holds its size and its place.
    const frame = new Vector4(mesh.position.x, mesh.position.y, mesh.position.z, mesh.scale.x);
    mesh.material = this.jelly.materialOf(mesh.material.map, frame, shine);
    mesh.frustumCulled = false;
    this.body.add(copy);
    this.skin = mesh;
    mesh.geometry.computeBoundingBox();
    // One axis of the scale serves for all three, so the model must be scaled evenly. The jelly's
    // height is taken from this on the next line.
    mesh.geometry.boundingBox?.getSize(this.size).multiplyScalar(mesh.scale.x);
    this.jelly.height.value = this.size.y;
    this.face = new Face(this.jelly);
    this.body.add(this.face, this.#costume);
  }

  become(beastie: number): void {
    this.jelly.dye(SKINS[beastie] ?? null);
    this.#costume.wear(beastie);
  }

  /** At home, calm and whole. */
  reset(): void {
    // The position is left alone here: with no act, the next `update` rests the shape and puts it
    // back at the origin, while the yaw turns home bit by bit.
    this.act = 'none';
    this.stunned = this.cross = this.happy = false;
    this.#landed = true;
    this.#squash = 1;
    this.#blinkS = FIRST_BLINK_S;
    this.bounce = this.lean = this.jelly.rage.value = this.jelly.flash.value = 0;
  }

  begin(act: Act): void {
    this.act = act;
    this.actS = 0;
    // Acts without a landing start as landed. So if a deflate cuts into a flop before it comes
    // down, the flop's callback is dropped.
    this.#landed = act !== 'flop' && act !== 'belch' && act !== 'sit';
  }

  /** `lands` is called once, as it comes down or lets go. */
  strike(attack: Attack, lands: () => void): void {
    this.#attack = attack;
    this.#lands = lands;
    this.begin(attack.belch ? 'belch' : 'flop');
  }

  sitDown(lands: () => void): void {
    this.#lands = lands;
    this.begin('sit');
  }

  hit(crit: boolean): void {
    // Quick blows add up in the spring's speed, while flash and lean are set afresh and so do not
    // pile up.
    this.bounce -= crit ? 2.7 : 1.7;
    this.jelly.flash.value = crit ? 0.12 : 0.07;
    this.lean = crit ? 0.2 : 0.1;
  }

  /** Lies flat for a moment. */
  splat(squash = 0.55): void {
    // Sets the height outright and stops the spring, so it recovers from a standstill.
    this.#squash = squash;
    this.bounce = 0;
  }

  get top(): number {
    return this.position.y + this.size.y * this.body.scale.y;
  }

  update(t: number, dt: number): void {
    const { jelly, shape } = this;
    this.actS += dt;
    jelly.rage.value = approach(jelly.rage.value, Number(this.cross), 2.5, dt);
    jelly.flash.value *= Math.exp(-7 * dt);
    this.lean *= Math.exp(-4 * dt);
    const pace = this.stunned ? 0.45 : 1 + 1.3 * jelly.rage.value;
    // The pace is summed into the jelly's own time. Multiplying `t` by it instead would make the
    // wobble jump whenever the pace changed.
    jelly.time.value += 3.1 * pace * dt;
    const quiver = 0.02 + 0.02 * jelly.rage.value + Math.min(0.05, 0.012 * Math.abs(this.bounce));
    jelly.amplitude.value = quiver * (this.happy ? 1.6 : 1);
    this.#spring(dt);
    // The acts write just the fields they move, so without this a pose would linger from the frame
    // before.
    rest(shape);
    this.#play(t, dt);
    this.#place(dt);
    this.face.update(t, dt, this);
    this.#costume.update(jelly);
  }

  #spring(dt: number): void {
    // Speed first, then height from the new speed. The exponential damping can't flip the speed's
    // sign, even on a long frame.
    this.bounce = (this.bounce + (1 - this.#squash) * SQUASH.stiffness * dt) * Math.exp(-SQUASH.damping * dt);
    this.#squash = clamp(this.#squash + this.bounce * dt, SQUASH.least, SQUASH.most);
    this.#blinkS -= dt;
    if (this.#blinkS > 0) return;
    this.#blinkS = randomIn(2.5, 5.5);
    this.face.blink();
    if (this.act === 'none') this.bounce -= 0.9;
  }

  #play(t: number, dt: number): void {
    const { shape, act, actS } = this;
    if (act === 'flop') this.#attackOf(FLOP, flop);
    else if (act === 'belch') this.#attackOf(BELCH, belch);
    else if (act === 'deflate') {
      deflate(shape, actS);
      // Its hops repeat with `(2.3 * a) % 1`, as in `deflate`. A phase below `2.3 * dt` means this
      // frame is the first after a wrap, so each touch of the ground squashes it once.
      const hopping = actS > DEFLATED_S;
      if (!hopping) this.bounce += Math.sin(30 * actS) * 30 * dt * (1 - actS / DEFLATED_S);
      else if ((2.3 * actS) % 1 < 2.3 * dt) this.bounce -= 2.2;
    } else if (act === 'sit') {
      sit(shape, actS);
      if (actS >= SIT.landsS) this.#land(0.5);
    } else if (this.stunned) {
      shape.roll = 0.13 * Math.sin(1.9 * t);
      shape.tip = 0.05 * Math.cos(1.5 * t);
    }
  }

  #attackOf({ landsS, endS }: typeof BELCH | typeof FLOP, move: typeof flop): void {
    move(this.shape, this.actS, this.#attack);
    // Comes before the end check, so a long frame that skips past both moments still lands the
    // attack.
    if (this.actS >= landsS) this.#land(this.act === 'flop' ? 0.55 : undefined);
    // Reads the clock again on purpose: if the callback began another act, it stands at 0 and the
    // new act is not ended here.
    if (this.actS < endS) return;
    this.act = 'none';
    rest(this.shape);
    this.bounce -= 2.2;
  }

  #land(squash: number | undefined): void {
    if (this.#landed) return;
    // Set before the callback, which may start another act with a landing of its own.
    this.#landed = true;
    if (squash === undefined) this.bounce -= 4;
    else this.splat(squash);
    this.#lands();
  }

  #place(dt: number): void {
    const { shape, size, body } = this;
    const { x, y, z, tip, roll, yaw, puff } = shape;
    const breath = Math.sin(0.7 * this.jelly.time.value) * (0.022 + 0.02 * this.jelly.rage.value);
    const high = this.#squash * shape.stretch + breath;
    // Keeps the volume: at a height of 0.64 the width is 1.25, and 1.25 * 1.25 * 0.64 = 1. The
    // floor of 0.3 caps the width at about 1.83.
    const wide = 1 / Math.sqrt(Math.max(0.3, high));
    const whole = shape.size * puff;
    this.position.set(x, y, z);
    // The share stops at 1, so a long frame ends on the wanted yaw and not past it.
    this.rotation.y += wrapAngle(yaw - this.rotation.y) * Math.min(1, YAW_PER_S * dt);
    this.#tilt.rotation.set(tip - 0.5 * this.lean, 0, roll);
    // It tips over its front edge, not through the ground.
    this.#tilt.position.y = tip > 0.01 ? Math.sin(tip) * lerp(0, 0.32 * size.z, shape.size) : 0;
    body.scale.set(whole * wide, whole * high, whole * wide);
  }
}
