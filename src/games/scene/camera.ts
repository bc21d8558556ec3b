import { MathUtils, PerspectiveCamera, Vector3 } from 'three';
import { lerp, randomAround } from './easing';

export interface Lens {
  /** Vertical, in degrees. */
  fov: number;
  near: number;
  far: number;
  /** How fast the camera follows its target, per second. */
  rate: number;
  /** The narrowest shape the views are composed for. A narrower screen keeps this width and sees more above and below. */
  minAspect: number;
}

const SHAKE_DECAY_PER_S = 7;
const STILL = 0.001;
const FOV_STEP_DEGREES = 0.01;

/** A camera that glides towards wherever the scene aims it. */
export class TargetCamera extends PerspectiveCamera {
  shake = 0;
  readonly #lens: Lens;
  readonly #target: { position: Vector3; look: Vector3; fov: number };
  readonly #steady = new Vector3();
  readonly #look = new Vector3();
  #composedFov: number;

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

  jolt(amount: number): void {
    this.shake = Math.max(this.shake, amount);
  }

  snap(): void {
    this.#move(1);
    this.lookAt(this.#look);
  }

  follow(dt: number): void {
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
    this.updateProjectionMatrix();
  }

  #move(share: number): void {
    this.position.copy(this.#steady.lerp(this.#target.position, share));
    this.#look.lerp(this.#target.look, share);
    this.#composedFov = lerp(this.#composedFov, this.#target.fov, share);
    if (Math.abs(this.#fittedFov() - this.fov) > FOV_STEP_DEGREES) this.reshape(this.aspect);
  }

  #fittedFov(): number {
    const widening = Math.max(1, this.#lens.minAspect / this.aspect);
    return 2 * MathUtils.radToDeg(Math.atan(Math.tan(MathUtils.degToRad(this.#composedFov / 2)) * widening));
  }
}
