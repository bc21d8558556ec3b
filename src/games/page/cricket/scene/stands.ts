/*
 * Builds a circle of stands with two flags each, and makes the crowd jump on springs. The
 * constructor fixes each stand's place and its masts, cheer gives every spring a random delay, and
 * step turns the flags and moves the springs frame by frame. Flags wave on every step, but the
 * springs rest once a step has run with no hype, until the next cheer.
 */
import {
  Color,
  CylinderGeometry,
  DoubleSide,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  Quaternion,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { randomIn } from '../../../scene/easing';
import { Copies, type Fitted } from '../../../scene/shapes';
import { PITCH_CENTRE_Z } from '../film';

const RADIUS = 49;
const FLAGS = ['#ffd400', '#33b4ff', '#ffffff', '#ff5a4a'];
const UP = new Vector3(0, 1, 0);
const ONE = new Vector3(1, 1, 1);
/** A longer step would make the springs swing ever higher. */
const STEADY_S = 0.05;

/** A place round the ground: angle 0 is beyond the bowler, a half turn behind the keeper. */
export const around = (angle: number, radius: number, y = 0): Vector3 =>
  new Vector3(Math.sin(angle) * radius, y, PITCH_CENTRE_Z - Math.cos(angle) * radius);

/** A model's front looks along +z. */
export const toCentre = ({ x, z }: Vector3): number => Math.atan2(-x, PITCH_CENTRE_Z - z);

/** Stands full of people who jump at a cheer, under their flags. */
export class Stands extends Group {
  readonly #people: Copies;
  /**
   * The plane is shifted by half its width so that it turns about its edge, at the pole. Room for
   * 32 flags means at most 16 angles.
   */
  readonly #flags = new InstancedMesh(
    new PlaneGeometry(1.7, 1.05).translate(0.85, 0, 0),
    new MeshLambertMaterial({ side: DoubleSide, emissive: '#444444' }),
    32,
  );
  readonly #springs: { at: Vector3; yaw: number; up: number; speed: number; kickInS: number }[];
  readonly #masts: { at: Vector3; yaw: number }[];
  readonly #matrix = new Matrix4();
  readonly #turn = new Quaternion();
  #settled = false;

  constructor(fitted: Fitted, angles: readonly number[]) {
    super();
    this.#people = new Copies(fitted, angles.length);
    this.#people.castShadow = false;
    this.#people.frustumCulled = this.#flags.frustumCulled = false;
    this.#springs = angles.map((angle) => {
      const at = around(angle, RADIUS);
      return { at, yaw: toCentre(at), up: 0, speed: 0, kickInS: 0 };
    });
    // The offset is in the stand's own frame, so it is turned by the yaw before the stand's place
    // is added.
    this.#masts = this.#springs.flatMap(({ at, yaw }) =>
      [-1, 1].map((side) => ({
        at: new Vector3(side * 0.42 * fitted.size.x, fitted.size.y + 2, -1.2).applyAxisAngle(UP, yaw).add(at),
        yaw,
      })),
    );
    // A pole runs from 2.05 below the flag's centre to 0.55 above it: its foot sinks 0.05 into the
    // stand's height, and its tip just clears the flag.
    const poles = this.#masts.map(({ at }) =>
      new CylinderGeometry(0.05, 0.05, 2.6, 5).translate(at.x, at.y - 0.75, at.z),
    );
    for (const index of this.#masts.keys()) this.#flags.setColorAt(index, new Color(FLAGS[index % FLAGS.length]));
    this.#flags.count = this.#masts.length;
    this.add(
      this.#people,
      this.#flags,
      new Mesh(mergeGeometries(poles), new MeshLambertMaterial({ color: '#e8e2d2' })),
    );
  }

  cheer(): void {
    for (const spring of this.#springs) spring.kickInS = randomIn(0.001, 0.35);
    this.#settled = false;
  }

  step(real: number, t: number, hype: number): void {
    const dt = Math.min(real, STEADY_S);
    for (let index = 0; index < this.#masts.length; index++) {
      const mast = this.#masts[index];
      if (!mast) continue;
      // The 1.7 per index keeps neighbours out of step. Hype 0 sways by 0.35 radians, hype 1 by
      // 0.85 and faster.
      const sway = Math.sin(t * (2.2 + 5 * hype) + 1.7 * index) * (0.35 + 0.5 * hype);
      this.#turn.setFromAxisAngle(UP, mast.yaw + sway);
      this.#flags.setMatrixAt(index, this.#matrix.compose(mast.at, this.#turn, ONE));
    }
    this.#flags.instanceMatrix.needsUpdate = true;
    if (this.#settled) return;
    // Set before the loop, so the first step without hype still places everybody. A cheer
    // therefore plays out only while hype stays above 0.
    this.#settled = hype === 0;
    for (let index = 0; index < this.#springs.length; index++) {
      const spring = this.#springs[index];
      if (!spring) continue;
      // Delays start above 0 and fire once, on the step that takes them to 0 or below.
      if (spring.kickInS > 0 && (spring.kickInS -= dt) <= 0) spring.speed += randomIn(2.4, 4);
      // Speed changes first, and the new speed then moves the spring. From rest, a kick of 3 with
      // dt 0.05 gives 3 - 0.825 = 2.175, up 0.109 and a lift of 0.15.
      spring.speed += (-70 * spring.up - 5.5 * spring.speed) * dt;
      spring.up += spring.speed * dt;
      // The spring also swings below 0; the floor keeps people from sinking into the ground.
      lifted.copy(spring.at).y = Math.max(0, 1.4 * spring.up);
      this.#people.place(index, lifted, { yaw: spring.yaw });
    }
  }
}
const lifted = new Vector3();
