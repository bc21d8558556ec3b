/*
 * Moves one tinted model along curved flights or round a fixed ellipse. `fly` and `circle` only
 * record what to do; `update` must then run every frame to place the plane, turn it and decide
 * whether it shows. A flight takes precedence over circling and is cleared at its end, so the
 * plane vanishes on the next frame unless it was told to circle meanwhile. Without a model the
 * same motion and callbacks still run.
 */
import { Group, type Object3D, QuadraticBezierCurve3, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { Tint } from '../../../scene/materials';
import { type Effects, PUFFS } from '../../../scene/sea/effects';
import { fit } from '../../../scene/shapes';
import type { Side } from '../state';
import { SIDE_COLOR } from './layout';

const LENGTH = 2.3;

interface Flight {
  path: QuadraticBezierCurve3;
  seconds: number;
  elapsedS: number;
  bank: number;
  /** The share of the flight after which it drops what it carries. */
  dropsAt: number;
  drop: ((from: Vector3) => void) | null;
}

const ahead = new Vector3();

/** The one seaplane: it circles over the lobby, spots lanes and bombs ships. */
export class Plane extends Group {
  #circling = false;
  readonly #bank = new Group();
  readonly #tint = new Tint(SIDE_COLOR.red, 0.12);
  readonly #propeller: Object3D | undefined;
  #flight: Flight | null = null;

  constructor(
    model: Object3D | undefined,
    private readonly effects: Effects,
  ) {
    super();
    this.add(this.#bank);
    this.visible = false;
    if (!model) return;
    const fitted = fit(model, 1);
    // Scales the model by its length: with a size of 0.5 high and 1 long, the scale is 2.3 and the
    // next line lowers it by 0.575, half the scaled height.
    fitted.scale.setScalar(LENGTH / fitted.size.z);
    fitted.position.y = (-0.5 * LENGTH * fitted.size.y) / fitted.size.z;
    this.#tint.applyTo(fitted);
    this.#propeller = fitted.getObjectByName('propeller');
    this.#bank.add(fitted);
  }

  get exists(): boolean {
    return this.#bank.children.length > 0;
  }

  fly(side: Side, from: Vector3, over: Vector3, to: Vector3, flight: Omit<Flight, 'path' | 'elapsedS'>): void {
    // A quadratic curve passes its middle at a quarter of each end plus half the control point, so
    // this control point makes it go exactly through `over`. With heights 5, 3 and 5 the control
    // height is 1, and 1.25 + 0.5 + 1.25 = 3.
    const middle = over.clone().multiplyScalar(2).addScaledVector(from, -0.5).addScaledVector(to, -0.5);
    this.#tint.color.set(SIDE_COLOR[side]);
    this.#flight = { ...flight, path: new QuadraticBezierCurve3(from, middle, to), elapsedS: 0 };
    this.#circling = false;
  }

  /** In the middle of the sea, its nose to the right. */
  pose(side: Side): this {
    this.#tint.color.set(SIDE_COLOR[side]);
    this.position.set(0, 1, 0);
    this.rotation.set(0, Math.PI / 2, 0);
    this.#bank.rotation.z = 0;
    this.visible = true;
    return this;
  }

  /** Banking over the battle, for a picture. */
  fromAbove(at: Vector3): void {
    this.position.copy(at);
    this.rotation.set(0.12, 0.95, 0);
    this.#bank.rotation.z = -0.45;
  }

  /** Round the sea, until it is sent on a flight or stopped. */
  circle(side: Side): void {
    this.#tint.color.set(SIDE_COLOR[side]);
    this.#circling = true;
  }

  stop(): void {
    this.#flight = null;
    this.#circling = this.visible = false;
  }

  update(t: number, dt: number): void {
    this.visible = this.#circling || this.#flight !== null;
    if (this.#propeller) this.#propeller.rotation.z = 23 * t;
    if (this.#flight) this.#follow(this.#flight, dt);
    else if (this.#circling) {
      const angle = 0.35 * t;
      this.position.set(7.5 * Math.cos(angle), 4.6 + 0.4 * Math.sin(0.7 * t), 5.5 * Math.sin(angle) - 1);
      this.lookAt(ahead.set(-7.5 * Math.sin(angle), 0, 5.5 * Math.cos(angle)).add(this.position));
      this.#bank.rotation.z = -0.35;
    }
    if (this.visible) this.effects.mayPuff(PUFFS.contrail, 24, dt, this.position);
  }

  #follow(flight: Flight, dt: number): void {
    flight.elapsedS += dt;
    const share = clamp(flight.elapsedS / flight.seconds, 0, 1);
    flight.path.getPoint(share, this.position);
    // Near the end the nose keeps its last direction, as the point to look at would lie beyond the
    // curve.
    if (share < 0.99) this.lookAt(flight.path.getPoint(share + 0.01, ahead));
    this.#bank.rotation.z = flight.bank * Math.sin(share * Math.PI);
    if (flight.drop && share >= flight.dropsAt) {
      const { drop } = flight;
      // Cleared before the call, so that later frames cannot drop again; the callback gets a clone
      // because `position` moves on.
      flight.drop = null;
      drop(this.position.clone());
    }
    if (share === 1) this.#flight = null;
  }
}
