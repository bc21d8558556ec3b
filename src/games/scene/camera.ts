import { MathUtils, PerspectiveCamera, Vector3, type Vector4 } from 'three';
import { lerp, randomAround } from './easing';
import { WHOLE } from './room';

export interface Lens {
  /** Vertical, in degrees. */
  fov: number;
  near: number;
  far: number;
  /** How fast the camera follows its target, per second. */
  rate: number;
  /**
   * The narrowest shape the views are composed for, 16/9 unless told. A narrower room keeps this width and sees more
   * above and below.
   */
  minAspect?: number;
  /** The same for a room that is higher than wide, where a scene would rather lose its sides than its size. */
  minUprightAspect?: number;
}

const SHAKE_DECAY_PER_S = 7;
const STILL = 0.001;
const FOV_STEP_DEGREES = 0.01;
const ROOM_STEP = 0.0005;
const ROOM_RATE_PER_S = 7;
/** How far a leaning view goes aside for what it comes nearer. */
const ASIDE = 1.65;

const aside = new Vector3();

/** A camera that glides towards wherever the scene aims it, and composes its view into the room the page leaves free. */
export class TargetCamera extends PerspectiveCamera {
  shake = 0;
  readonly #lens: Lens;
  readonly #target: { position: Vector3; look: Vector3; fov: number };
  readonly #steady = new Vector3();
  readonly #look = new Vector3();
  #composedFov: number;
  readonly #room = WHOLE.clone();
  readonly #drawnRoom = WHOLE.clone();

  constructor(lens: Lens) {
    super(lens.fov, 16 / 9, lens.near, lens.far);
    this.#lens = lens;
    this.#composedFov = lens.fov;
    this.#target = { position: new Vector3(), look: new Vector3(), fov: lens.fov };
  }

  from(x: number, y: number, z: number): this {
    this.#target.position.set(x, y, z);
    return this;
  }

  towards(x: number, y: number, z: number, fov = this.#lens.fov): void {
    this.#target.look.set(x, y, z);
    this.#target.fov = fov;
  }

  /** Brings the aimed view nearer to a point by this share, along its own line of sight, so that it keeps its slant. */
  lean(at: Vector3, share: number): void {
    const { position, look } = this.#target;
    aside.subVectors(at, look).multiplyScalar(ASIDE * share);
    position.lerp(look, share).add(aside);
    look.add(aside);
  }

  jolt(amount: number): void {
    this.shake = Math.max(this.shake, amount);
  }

  /** Whether the room is higher than wide, for scenes that then stand elsewhere. */
  get upright(): boolean {
    return this.shape < 1;
  }

  /** `room` is from a `RoomWatch`, and is read every frame. */
  snap(room: Vector4 = this.#room): void {
    this.#room.copy(room);
    this.#move(1);
    this.lookAt(this.#look);
  }

  follow(dt: number, room: Vector4 = WHOLE): void {
    this.#room.lerp(room, 1 - Math.exp(-ROOM_RATE_PER_S * dt));
    this.#move(1 - Math.exp(-this.#lens.rate * dt));
    if (this.shake > STILL) {
      this.position.x += randomAround(this.shake / 2);
      this.position.y += randomAround(this.shake / 2);
      this.shake *= Math.exp(-SHAKE_DECAY_PER_S * dt);
    }
    this.lookAt(this.#look);
  }

  reshape(aspect: number): void {
    this.aspect = aspect;
    this.fov = this.#fittedFov();
    this.#drawnRoom.copy(this.#room);
    const { x, y } = this.#room;
    if (!this.view && x === WHOLE.x && y === WHOLE.y) this.updateProjectionMatrix();
    else this.setViewOffset(aspect, 1, (0.5 - x) * aspect, 0.5 - y, aspect, 1);
  }

  #move(share: number): void {
    this.position.copy(this.#steady.lerp(this.#target.position, share));
    this.#look.lerp(this.#target.look, share);
    this.#composedFov = lerp(this.#composedFov, this.#target.fov, share);
    const zoomed = Math.abs(this.#fittedFov() - this.fov) > FOV_STEP_DEGREES;
    const { x, y } = this.#drawnRoom;
    const moved = Math.abs(this.#room.x - x) + Math.abs(this.#room.y - y) > ROOM_STEP;
    if (zoomed || moved) this.reshape(this.aspect);
  }

  /** The room's width for its height. */
  get shape(): number {
    return (this.aspect * this.#room.z) / this.#room.w;
  }

  /** The room's share of the picture's height: little of it on a phone, where the bars take the rest. */
  get headroom(): number {
    return this.#room.w;
  }

  #fittedFov(): number {
    const { minAspect = 16 / 9, minUprightAspect = minAspect } = this.#lens;
    const widening = Math.max(1, (this.upright ? minUprightAspect : minAspect) / this.shape);
    const halfHeight = (Math.tan(MathUtils.degToRad(this.#composedFov / 2)) * widening) / this.#room.w;
    return 2 * MathUtils.radToDeg(Math.atan(halfHeight));
  }
}
