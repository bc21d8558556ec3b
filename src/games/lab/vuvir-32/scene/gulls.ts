import { type BufferGeometry, DoubleSide, Group, Mesh, MeshLambertMaterial, PlaneGeometry, Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { range } from '../../../../common/numbers';
import { approach, wrapAngle } from '../../../scene/easing';
import { loft, painted } from '../../../scene/loft';

const WHITE = '#fdf6ee';
const GREY = '#aab4c6';
const CIRCLES = [
  { x: -2, y: 8, z: -22, reach: 6, speed: 0.18 },
  { x: 3, y: 10, z: -25, reach: 9, speed: 0.23 },
  { x: 8, y: 12, z: -28, reach: 12, speed: 0.28 },
];
/** On a wheelhouse's roof, in the boat's frame. */
const PERCH = new Vector3(0, 1.66, 0.36);
const SIZE = 1.5;
const LANDED = 0.3;

const body = (): BufferGeometry =>
  loft([
    [0, 0.04, -0.42, 0.03, 0.015, '#2c3140'],
    [0, 0.03, -0.28, 0.08, 0.05, WHITE],
    [0, 0, -0.05, 0.13, 0.12, WHITE],
    [0, 0.03, 0.14, 0.11, 0.11, WHITE],
    [0, 0.14, 0.24, 0.075, 0.08, WHITE],
    [0, 0.16, 0.31, 0.05, 0.05, WHITE],
    [0, 0.14, 0.35, 0.022, 0.02, '#ffab2e'],
    [0, 0.12, 0.43, 0.008, 0.01, '#ff8a1f'],
  ]);

function wing(side: number): BufferGeometry {
  const inner = new PlaneGeometry(0.45, 0.24).rotateX(-Math.PI / 2).translate(0.225, 0, 0);
  const tip = new PlaneGeometry(0.42, 0.16)
    .rotateX(-Math.PI / 2)
    .rotateY(0.35)
    .translate(0.62, 0, -0.08);
  return mergeGeometries([painted(inner, GREY), painted(tip, '#555f74')]).scale(side, 1, 1);
}

class Gull extends Group {
  /** The boat that it has taken for its own. */
  host: Group | null = null;
  readonly #wings: readonly Mesh[];
  readonly #aim = new Vector3();
  #yaw = 0;

  constructor(private readonly index: number) {
    super();
    const feathers = new MeshLambertMaterial({ vertexColors: true, side: DoubleSide, emissive: '#3a2a30' });
    this.#wings = [1, -1].map((side) => {
      const mesh = new Mesh(wing(side), feathers);
      mesh.position.set(0.08 * side, 0.07, 0);
      return mesh;
    });
    this.add(new Mesh(body(), feathers), ...this.#wings);
    this.scale.setScalar(SIZE);
    this.position.set(0, 10, -24);
  }

  update(t: number, dt: number): void {
    const { x, y, z, reach, speed } = CIRCLES[this.index] ?? { x: 0, y: 9, z: -24, reach: 8, speed: 0.2 };
    const angle = speed * t + 2.1 * this.index;
    const aim = this.#aim;
    let yaw = -angle;
    if (this.host) {
      this.host.localToWorld(aim.copy(PERCH));
      yaw = 0.3 * Math.sin(0.9 * t);
    } else aim.set(x + reach * Math.cos(angle), y + 0.6 * Math.sin(2 * angle), z + 0.5 * reach * Math.sin(angle));
    const landed = !!this.host && this.position.distanceTo(aim) < LANDED;
    this.position.lerp(aim, 1 - Math.exp(-(this.host ? 3 : 2) * dt));
    this.#yaw += wrapAngle(yaw - this.#yaw) * (1 - Math.exp(-4 * dt));
    // Perched, it laughs.
    const laugh = landed ? Math.max(0, Math.sin(1.4 * t)) * Math.abs(Math.sin(16 * t)) : 0;
    this.rotation.set(-0.35 * laugh, this.#yaw, landed ? 0 : 0.15 * Math.sin(7 * t + this.index));
    const beat = landed ? -1.2 : 0.15 + 0.6 * Math.sin((this.host ? 16 : 6) * t + 2 * this.index);
    for (const [side, mesh] of this.#wings.entries()) {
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
