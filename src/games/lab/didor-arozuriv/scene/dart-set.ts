/*
 * Moves a dart from a hand to the board and lets it quiver there. throwAt() fixes the landing
 * point and both orientations in advance, update() carries the dart between them and reports the
 * landing once, and take() hides it again.
 */
import { Group, MeshLambertMaterial, Quaternion, Vector3 } from 'three';
import { dartModel } from '../../../scene/dart';
import { lerp, randomAround, randomIn } from '../../../scene/easing';
import { alongArc } from '../../../scene/flights';
import { shadowed } from '../../../scene/shapes';
import { type ParsedSeg, segPoint } from '../darts';
import { onBoard } from './layout';

/** The shared model is far larger, and has its origin behind its point. */
const SIZE = 0.46;
const POINT_Z = 0.2;
const SCATTER = 0.8;
const AHEAD = new Vector3(0, 0, 1);
/**
 * Scratch values shared by all darts. facing() normalizes its direction in place, so nothing here
 * may be relied on after the next use.
 */
const way = new Vector3();
const sway = new Quaternion();

/** Turns +z along a direction. */
const facing = (out: Quaternion, direction: Vector3): Quaternion =>
  out.setFromUnitVectors(AHEAD, direction.normalize());

export class BoardDart extends Group {
  state: 'off' | 'fly' | 'in' = 'off';
  seg: ParsedSeg | null = null;
  readonly #paint = new MeshLambertMaterial({ side: 2, emissiveIntensity: 0.35 });
  readonly #from = new Vector3();
  readonly #to = new Vector3();
  readonly #flying = new Quaternion();
  readonly #landed = new Quaternion();
  #seconds = 0;
  #elapsed = 0;
  #wobble = 0;

  constructor() {
    super();
    const model = shadowed(dartModel(this.#paint));
    model.position.z = -POINT_Z;
    this.scale.setScalar(SIZE);
    this.add(model);
    this.visible = false;
  }

  /**
   * The dart's own vector, not a copy: the next throwAt() overwrites it.
   */
  get target(): Vector3 {
    return this.#to;
  }

  dye(color: string): this {
    this.#paint.color.set(color);
    this.#paint.emissive.set(color);
    return this;
  }

  take(): void {
    this.state = 'off';
    this.visible = false;
  }

  /** `aside` is 1 for who throws from the right. Without seconds it is in the board at once. */
  throwAt(code: string, from: Vector3, seconds: number, aside = 0): void {
    const { p, ...point } = segPoint(code, SCATTER);
    this.seg = p;
    this.#from.copy(from);
    this.#to.copy(onBoard(point));
    this.#seconds = seconds;
    this.#elapsed = this.#wobble = 0;
    facing(this.#flying, way.subVectors(this.#to, from));
    // The point faces the wall and dips slightly, leaving the tail raised.
    facing(this.#landed, way.set(-0.16 * aside + randomAround(0.13), -randomIn(0.1, 0.24), -1));
    // Multiplying on the right rolls the dart about its own axis without changing where it points.
    this.#landed.multiply(sway.setFromAxisAngle(AHEAD, randomIn(0, 6)));
    this.state = 'fly';
    this.visible = true;
    this.position.copy(from);
    // Landing here avoids a division by zero in update(), which then neither reports this dart nor
    // wobbles it.
    if (!seconds) this.#land();
  }

  /** Whether it has just landed. */
  update(dt: number, t: number): boolean {
    if (this.state === 'fly') {
      this.#elapsed += dt;
      const share = Math.min(1, this.#elapsed / this.#seconds);
      alongArc(this.position, this.#from, this.#to, 0.1, share);
      // The cube holds back the turn: halfway through the flight only an eighth of it is done.
      this.quaternion.slerpQuaternions(this.#flying, this.#landed, share ** 3);
      if (share < 1) return false;
      this.#land();
      this.#wobble = 1;
      return true;
    }
    if (this.#wobble > 0.01) {
      // The exponential makes the decay independent of frame rate; about half is left after a dt
      // total of 0.1.
      this.#wobble = lerp(this.#wobble, 0, 1 - Math.exp(-7 * dt));
      way.set(0.09 * Math.sin(55 * t) * this.#wobble, 0.05 * Math.cos(47 * t) * this.#wobble, 1);
      this.quaternion.copy(this.#landed).multiply(facing(sway, way));
    }
    return false;
  }

  #land(): void {
    this.state = 'in';
    this.position.copy(this.#to);
    this.quaternion.copy(this.#landed);
  }
}
