/*
 * Keeps three gulls on slow ellipses above the harbour and lets them settle on a boat's roof. Each
 * update picks an aim, either a point on the gull's own circle or the perch on its host, and eases
 * position, heading and wings towards it. `visit` and `leave` change only the host; the flight
 * there and back follows from the next updates.
 */
import { Group, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { approach, wrapAngle } from '../../../scene/easing';
import { SeaGull } from '../../../scene/sea-gull';

const CIRCLES = [
  { x: -2, y: 8, z: -22, reach: 6, speed: 0.18 },
  { x: 3, y: 10, z: -25, reach: 9, speed: 0.23 },
  { x: 8, y: 12, z: -28, reach: 12, speed: 0.28 },
];
/** On a wheelhouse's roof, in the boat's frame. */
const PERCH = new Vector3(0, 1.66, 0.36);
const SIZE = 1.5;
const LANDED = 0.3;

class Gull extends SeaGull {
  /** The boat that it has taken for its own. */
  host: Group | null = null;
  readonly #aim = new Vector3();
  #yaw = 0;

  constructor(private readonly index: number) {
    super();
    this.scale.setScalar(SIZE);
    this.position.set(0, 10, -24);
  }

  update(t: number, dt: number): void {
    const { x, y, z, reach, speed } = CIRCLES[this.index] ?? { x: 0, y: 9, z: -24, reach: 8, speed: 0.2 };
    const angle = speed * t + 2.1 * this.index;
    const aim = this.#aim;
    // Turning +z by -angle gives (-sin, 0, cos), which is the way round the circle.
    let yaw = -angle;
    if (this.host) {
      this.host.localToWorld(aim.copy(PERCH));
      yaw = 0.3 * Math.sin(0.9 * t);
    } else aim.set(x + reach * Math.cos(angle), y + 0.6 * Math.sin(2 * angle), z + 0.5 * reach * Math.sin(angle));
    const landed = !!this.host && this.position.distanceTo(aim) < LANDED;
    // The exponential share makes the easing independent of the frame rate: at rate 3, a step of
    // 0.1 s covers about 26% of the way.
    this.position.lerp(aim, 1 - Math.exp(-(this.host ? 3 : 2) * dt));
    // The circling yaw falls without end, so the bare difference to a perch yaw near 0 could be
    // many whole turns.
    this.#yaw += wrapAngle(yaw - this.#yaw) * (1 - Math.exp(-4 * dt));
    // Perched, it laughs.
    const laugh = landed ? Math.max(0, Math.sin(1.4 * t)) * Math.abs(Math.sin(16 * t)) : 0;
    this.rotation.set(-0.35 * laugh, this.#yaw, landed ? 0 : 0.15 * Math.sin(7 * t + this.index));
    const beat = landed ? -1.2 : 0.15 + 0.6 * Math.sin((this.host ? 16 : 6) * t + 2 * this.index);
    for (const [side, mesh] of this.wings.entries()) {
      mesh.rotation.z = approach(mesh.rotation.z, side ? -beat : beat, 18, dt);
      mesh.scale.x = approach(mesh.scale.x, landed ? 0.4 : 1, 9, dt);
    }
  }
}

/** They circle over the harbour, and one of them sits down on a boat that nobody has tied up. */
export class Gulls extends Group {
  readonly #gulls = range(0, CIRCLES.length - 1).map((index) => new Gull(index));

  constructor() {
    super();
    this.add(...this.#gulls);
  }

  visit(boat: Group): void {
    // With all of them taken, the first gives up its boat, unless this boat has a gull already.
    const free = this.#gulls.find(({ host }) => !host) ?? this.#gulls[0];
    if (free && !this.#gulls.some(({ host }) => host === boat)) free.host = boat;
  }

  leave(boat?: Group): void {
    for (const gull of this.#gulls) if (!boat || gull.host === boat) gull.host = null;
  }

  update(t: number, dt: number): void {
    for (const gull of this.#gulls) gull.update(t, dt);
  }
}
