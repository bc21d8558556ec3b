/*
 * Carries the bowling ball from the hand down the lane to the pins or the gutter's end. `at` holds
 * the position: release starts a curve from wherever `at` stands, each update moves it along, and
 * #draw then copies it to the body, the shadow and the mirrored copy. The listener given to update
 * hears 'gutter' or 'bump' on the way and 'pins' or 'gone' at the end. After 'pins' the state
 * stays 'roll' and the word comes again with each update, until the listener calls through or
 * otherwise changes the state.
 */
import {
  CatmullRomCurve3,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Quaternion,
  SphereGeometry,
  Vector3,
} from 'three';
import { clamp, range } from '../../../../common/numbers';
import { lerp, seededRandom } from '../../../scene/easing';
import { softDisc, tex } from '../../../scene/painting';
import type { Aim } from '../state';
import { BALL_RADIUS, GUTTER, LANE, SPOTS } from './layout';
import { shade } from './surfaces';

/** Marbled, for the thrower's colour to shine through, with the three holes. */
const marble = () =>
  tex(256, 128, (pen, width, height) => {
    const random = seededRandom(11);
    // The material's colour multiplies this map, so it stays near white: pale blotches show the
    // dye almost in full and dark ones mute it.
    pen.fillStyle = '#c9c9c9';
    pen.fillRect(0, 0, width, height);
    for (const _ of range(1, 70)) {
      const pale = random() < 0.6;
      softDisc(
        pen,
        width * random(),
        height * random(),
        8 + 22 * random(),
        pale ? '255, 255, 255' : '70, 60, 100',
        0.5,
      );
    }
    pen.fillStyle = '#0b0614';
    for (const [x, y] of [
      [60, 50],
      [74, 50],
      [67, 66],
    ] as const) {
      pen.beginPath();
      pen.ellipse(x, y, 4.6, 5.2, 0, 0, 2 * Math.PI);
      pen.fill();
    }
  });

/** Seconds from the hand to the pins, or to the gutter's end. */
export const rollS = (aim: Aim, lucky: boolean): number => (lucky ? 1.55 : aim === 'gutter' ? 1.5 : 1.05);

/**
 * Four lane points follow the hand's own. A lucky roll swings out to x -1.15 by z -3 and comes
 * back to the pin, a gutter roll sinks to y -0.05, and a plain one bows 0.28 sideways.
 */
function pathOf(from: Vector3, aim: Aim, lucky: boolean): CatmullRomCurve3 {
  const y = BALL_RADIUS;
  const handX = Math.max(from.x, -1.16);
  // Aims count from 1 and the list from 0, so aim 3 reads SPOTS[2].
  const spot = SPOTS[aim === 'gutter' ? 0 : aim - 1]?.at ?? (SPOTS[0] as (typeof SPOTS)[number]).at;
  // Into the pocket, where the ball touches the pin.
  const x = spot.x + 0.06 + (aim === 1 ? 0.13 : 0);
  const z = spot.z + 0.33;
  // Where it touches the lane, always ahead of the hand.
  const touchZ = Math.min(-1.4, from.z - 0.45);
  const at = (...points: [x: number, y: number, z: number][]) => points.map((point) => new Vector3(...point));
  const { x: gutterX } = GUTTER;
  const way = lucky
    ? at([handX + 0.1, y, touchZ], [-1.15, y, -3], [lerp(-1.12, x, 0.5), y, lerp(-3, z, 0.55)], [x - 0.12, y, z])
    : aim === 'gutter'
      ? at([handX + 0.12, y, touchZ], [-1.33, y, -2.8], [-gutterX, -0.05, -3.8], [-gutterX, -0.05, LANE.endZ - 0.3])
      : at(
          [handX + 0.12, y, touchZ],
          [lerp(handX, x, 0.45) + 0.28, y, lerp(LANE.foulZ, z, 0.5)],
          [x + 0.12, y, z + 0.9],
          [x, y, z],
        );
  // The clone pins down the start: `from` is the ball's own `at`, which #follow overwrites, and
  // the curve would bend with it.
  return new CatmullRomCurve3([from.clone(), ...way], false, 'centripetal');
}

export interface Roll {
  aim: Aim;
  lucky: boolean;
}

type Moment = 'gutter' | 'bump' | 'pins' | 'gone';

const GUTTER_SHARE = 0.62;
const BUMPER_SHARE = 0.42;
const THROUGH = { speed: 2.2, seconds: 1.2 };
/**
 * Scratch objects shared by all balls; `before` holds good only within one update.
 */
const before = new Vector3();
const axis = new Vector3();
const turn = new Quaternion();
const UP = new Vector3(0, 1, 0);

export class Ball extends Group {
  state: 'hand' | 'roll' | 'through' | 'gone' = 'hand';
  /** Where it is on the lane. */
  readonly at = new Vector3(0, BALL_RADIUS, 0);
  readonly #paint = new MeshStandardMaterial({ map: marble(), roughness: 0.16, envMapIntensity: 1.3 });
  readonly body = new Mesh(new SphereGeometry(BALL_RADIUS, 28, 18), this.#paint);
  readonly #mirrored: Mesh | null = null;
  readonly #shadow: Mesh;
  #path: CatmullRomCurve3 | null = null;
  #roll: Roll = { aim: 1, lucky: false };
  #elapsedS = 0;
  #passed = false;

  constructor(light: boolean) {
    super();
    const dark = new MeshBasicMaterial({ map: shade(), transparent: true, depthWrite: false, toneMapped: false });
    this.#shadow = new Mesh(new PlaneGeometry(0.6, 0.6).rotateX(-Math.PI / 2), dark);
    this.#shadow.renderOrder = 1;
    this.add(this.body, this.#shadow);
    if (light) return;
    const dim = this.#paint.clone();
    dim.side = DoubleSide;
    this.#mirrored = new Mesh(this.body.geometry, dim);
    // #draw writes this matrix by hand; automatic updates would rebuild it from position and scale
    // and lose the mirroring.
    this.#mirrored.matrixAutoUpdate = false;
    this.add(this.#mirrored);
  }

  dye(color: string): void {
    this.#paint.color.set(color);
    if (this.#mirrored) (this.#mirrored.material as MeshStandardMaterial).color.set(color).multiplyScalar(0.55);
  }

  pickUp(): void {
    this.state = 'hand';
    this.#path = null;
    this.body.quaternion.identity();
  }

  /** Lies on the lane. */
  set(x: number, z: number): void {
    this.state = 'through';
    this.at.set(x, BALL_RADIUS, z);
    this.#draw();
  }

  /**
   * Marks the state only; the meshes disappear at the next #draw.
   */
  vanish(): void {
    this.state = 'gone';
    this.#path = null;
  }

  release(roll: Roll): void {
    this.#roll = roll;
    this.#path = pathOf(this.at, roll.aim, roll.lucky);
    this.state = 'roll';
    this.#elapsedS = 0;
    this.#passed = false;
  }

  /** It has met the pins and goes on into the pit. */
  through(): void {
    this.state = 'through';
    this.#elapsedS = 0;
  }

  /** `tells` hears of what happens on the way. */
  update(dt: number, tells: (moment: Moment) => void): void {
    // Has to come before any move, because #turn measures the step from here.
    before.copy(this.at);
    if (this.state === 'roll') this.#follow(dt, tells);
    else if (this.state === 'through') {
      this.#elapsedS += dt;
      this.at.z -= THROUGH.speed * dt;
      if (this.at.z < LANE.endZ) this.at.y -= 2.5 * dt;
      if (this.#elapsedS > THROUGH.seconds) {
        // Vanishing comes before the call, so a state set by the listener is not overwritten.
        this.vanish();
        tells('gone');
      }
    }
    if (this.state === 'roll' || this.state === 'through') this.#turn();
    this.#draw();
  }

  twirl(dt: number): void {
    this.body.rotateOnWorldAxis(UP, 1.6 * dt);
  }

  #follow(dt: number, tells: (moment: Moment) => void): void {
    const { aim, lucky } = this.#roll;
    this.#elapsedS += dt;
    const share = clamp(this.#elapsedS / rollS(aim, lucky), 0, 1);
    // getPointAt goes by arc length, which keeps the speed even although the points lie unevenly.
    this.#path?.getPointAt(share, this.at);
    const gutter = aim === 'gutter';
    // #passed lets this moment be told once per release; a lucky roll bumps after 0.42 * 1.55 =
    // 0.65 seconds.
    if (!this.#passed && (gutter ? share >= GUTTER_SHARE : lucky && share >= BUMPER_SHARE)) {
      this.#passed = true;
      tells(gutter ? 'gutter' : 'bump');
    }
    if (share < 1 || this.state !== 'roll') return;
    if (gutter) {
      this.vanish();
      tells('gone');
    } else tells('pins');
  }

  /** Without slipping. */
  #turn(): void {
    const [dx, dz] = [this.at.x - before.x, this.at.z - before.z];
    const moved = Math.hypot(dx, dz);
    // A resting ball would divide by zero and spoil the quaternion for good.
    if (moved < 1e-6) return;
    // The axis lies flat, square to the path: a step of dz -0.1 with dx 0 gives (-1, 0, 0) and an
    // angle of 0.1 / BALL_RADIUS. Premultiplying turns it about the hall's axes, not the ball's
    // own.
    this.body.quaternion.premultiply(turn.setFromAxisAngle(axis.set(dz / moved, 0, -dx / moved), moved / BALL_RADIUS));
  }

  #draw(): void {
    const { x, y, z } = this.at;
    const shown = this.state !== 'gone';
    this.body.visible = shown;
    this.body.position.copy(this.at);
    this.#shadow.visible = shown && y < 1 && Math.abs(x) < 1.52 && z < LANE.foulZ && z > LANE.endZ;
    this.#shadow.position.set(x, 0.009, z);
    // Full size up to y 0.3, then shrinking as the ball rises: at y 0.9 it is 0.4.
    this.#shadow.scale.setScalar(clamp(1.3 - y, 0.3, 1));
    if (!this.#mirrored) return;
    this.#mirrored.visible =
      shown && y > 0.147 && y < 0.6 && Math.abs(x) < LANE.half && z > LANE.endZ && z < LANE.foulZ;
    if (!this.#mirrored.visible) return;
    this.body.updateMatrix();
    // Flips the finished body matrix through the plane y = 0, so a ball at y 0.15 shows at -0.15.
    // The body's matrix is refreshed first, or the reflection would lag a frame.
    this.#mirrored.matrix.makeScale(1, -1, 1).multiply(this.body.matrix);
    this.#mirrored.matrixWorldNeedsUpdate = true;
  }
}
