/*
 * Shows a player's van and drives it along a given path. A drive stores the points with their
 * running lengths; update follows them frame by frame, then sets height, tilt and bounce from the
 * place reached, so a path needs only x and z. The direction of travel is kept as a target that
 * the shown yaw catches up with. A new drive replaces the one under way, and stand drops it.
 */
import { BoxGeometry, Group, Mesh, MeshLambertMaterial, type Object3D, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { smoothStep, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { fit, shadowed } from '../../../scene/shapes';
import { angleAt, groundY, ROAD } from './layout';

const LENGTH = 1.5;
const TURNS_PER_S = 9;
const AXLE = 0.45;

interface Drive {
  points: readonly Vector3[];
  /** The length of the way up to each point. */
  lengths: readonly number[];
  seconds: number;
  delayS: number;
  backwards: boolean;
  /** How far it swings out towards the middle of the island, to pass another. */
  swerve: number;
  /** Which way it looks at the end; as it came, unless told. */
  endYaw: number | undefined;
}

const ahead = new Vector3();

/** A player's post van. Yaw 0 looks towards us. */
export class Van extends Group {
  /** In the yard of the sorting office, not on the road. */
  parked = true;
  /** Its place in the queue. */
  rank = 0;
  moving = false;
  readonly #body = new Group();
  #yaw = Math.PI;
  #yawT = Math.PI;
  #drive: Drive | undefined;
  #elapsedS = 0;

  constructor(
    readonly seat: number,
    readonly color: string,
    model: Object3D | undefined,
  ) {
    super();
    const van = model?.clone();
    if (van) {
      new Tint(color, 0.12).applyTo(van);
      const fitted = fit(van, LENGTH * 0.55);
      this.#body.add(fitted);
    } else {
      const box = new BoxGeometry(0.7, 0.7, LENGTH).translate(0, 0.5, 0);
      this.#body.add(shadowed(new Mesh(box, new MeshLambertMaterial({ color }))));
    }
    this.add(this.#body);
  }

  get angle(): number {
    return angleAt(this.position);
  }

  stand(at: Vector3, yaw: number): void {
    this.#drive = undefined;
    this.moving = false;
    this.position.copy(at);
    this.#yaw = this.#yawT = yaw;
    this.update(0, 0);
  }

  drive(way: readonly Vector3[], seconds: number, more: Partial<Omit<Drive, 'points' | 'lengths' | 'seconds'>> = {}) {
    // The way starts where the van is now, so a drive given in the middle of another goes on
    // without a jump.
    const points = [this.position.clone(), ...way];
    let length = 0;
    const lengths = points.map((point, at) => {
      const before = points[at - 1];
      length += before ? Math.hypot(point.x - before.x, point.z - before.z) : 0;
      return length;
    });
    this.#elapsedS = 0;
    this.#drive = { points, lengths, seconds, delayS: 0, backwards: false, swerve: 0, endYaw: undefined, ...more };
  }

  #follow(drive: Drive, dt: number): void {
    const { points, lengths, seconds, delayS, backwards, swerve, endYaw } = drive;
    this.#elapsedS += dt;
    const time = clamp((this.#elapsedS - delayS) / seconds, 0, 1);
    this.moving = time > 0 && time < 1;
    if (!time) return;
    const at = smoothStep(time) * (lengths.at(-1) ?? 0);
    // The first point not yet passed ends the current stretch. With lengths 0, 2 and 5 and 3
    // covered, that is index 2, a third of the way on from point 1. With 0 covered the search
    // finds index 0, which has no point before it, so 1 is the least.
    const next = Math.max(
      1,
      lengths.findIndex((length) => length >= at),
    );
    const [from, to] = [points[next - 1], points[next]];
    if (from && to) {
      const [start = 0, end = 0] = [lengths[next - 1], lengths[next]];
      this.position.lerpVectors(from, to, end > start ? (at - start) / (end - start) : 1);
      if (Math.hypot(to.x - from.x, to.z - from.z) > 0.01) {
        this.#yawT = Math.atan2(to.x - from.x, to.z - from.z) + (backwards ? Math.PI : 0);
      }
      const out = Math.hypot(this.position.x, this.position.z);
      // Pulls the van inwards by the full swerve at half time and by nothing at either end: 0.75
      // takes it from 6.1 to 5.35. Closer to the centre than 4.5 it keeps its line.
      if (swerve && out > 4.5) this.position.multiplyScalar(1 - (swerve * Math.sin(Math.PI * time)) / out);
    }
    if (time < 1) return;
    if (endYaw !== undefined) this.#yawT = endYaw;
    this.#drive = undefined;
  }

  update(t: number, dt: number): void {
    if (this.#drive) this.#follow(this.#drive, dt);
    // Closes a share of the remaining turn, the shorter way round; the cap of 1 keeps a long frame
    // from overshooting.
    this.#yaw += wrapAngle(this.#yawT - this.#yaw) * Math.min(1, TURNS_PER_S * dt);
    const { x, z } = this.position;
    this.position.y = groundY(x, z);
    ahead.set(Math.sin(this.#yaw), 0, Math.cos(this.#yaw)).multiplyScalar(AXLE);
    const slope = groundY(x + ahead.x, z + ahead.z) - groundY(x - ahead.x, z - ahead.z);
    // Yaw has to be the outer turn, so that the tilt goes about the van's own cross axis. Higher
    // ground ahead gives a negative angle, which lifts the nose.
    this.rotation.set(-Math.atan2(slope, 2 * AXLE), this.#yaw, 0, 'YXZ');
    const bumps = this.moving ? 1 : 0.12;
    this.#body.position.y = 0.035 * bumps * Math.abs(Math.sin(17 * t + this.seat));
    this.#body.rotation.z = 0.04 * bumps * Math.sin(11 * t + this.seat);
  }

  /** Away from the middle, on the side of the villages. */
  door(out: Vector3): Vector3 {
    return out.copy(this.position).multiplyScalar((ROAD.outer + 0.12) / ROAD.middle);
  }
}
