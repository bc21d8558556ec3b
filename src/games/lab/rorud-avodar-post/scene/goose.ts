/*
 * Moves a goose over the ground towards a target and animates its body, head and wings. The group
 * itself carries place and heading, while an inner body group carries sway, lean and bob, so the
 * two never overwrite each other. Each update takes a step first, because whether it walked
 * decides how the body moves. Callers steer by setting the target, the distance to keep and the
 * temper between updates.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { wrapAngle } from '../../../scene/easing';
import { shadowed } from '../../../scene/shapes';
import { grounded } from './layout';

const SIZE = 0.9;
const PACE = { waddle: 0.9, charge: 4.6 };
const NEAR = 0.5;

const way = new Vector3();

/** It patrols its village and does not care for visitors. */
export class Goose extends Group {
  /** Where it is bound for. It is read every frame, so it may be somebody who runs. */
  target: Vector3 | undefined;
  /** How near it goes to its target. */
  near = NEAR;
  /** Wings out, neck forward, and fast. */
  angry = false;
  readonly #head: Object3D | undefined;
  readonly #wings: readonly (Object3D | undefined)[];
  readonly #body = new Group();
  #yaw = 0;

  constructor(
    model: Object3D | undefined,
    private readonly seed: number,
  ) {
    super();
    // Each goose needs its own nodes to pose. Without a model the group still walks, and the
    // missing parts are skipped.
    const goose = model?.clone();
    if (goose) this.#body.add(shadowed(goose));
    this.#head = goose?.getObjectByName('head');
    this.#wings = ['left', 'right'].map((side) => goose?.getObjectByName(side));
    this.scale.setScalar(SIZE);
    this.add(this.#body);
  }

  /**
   * Places it at once and clears target, distance and temper. The new heading shows from the next
   * update.
   */
  stand(at: Vector3, yaw = 0): void {
    grounded(this.position.copy(at));
    this.target = undefined;
    this.near = NEAR;
    this.angry = false;
    this.#yaw = yaw;
  }

  update(t: number, dt: number): void {
    const walks = this.#step(dt);
    const beat = (this.angry ? 22 : 9) * t + this.seed;
    const { rotation, position } = this.#body;
    rotation.z = (walks ? 0.13 : 0.02) * Math.sin(beat);
    rotation.x = this.angry ? 0.22 : 0;
    // The absolute value gives two hops for each full sway, one per foot.
    position.y = walks ? 0.05 * Math.abs(Math.sin(beat)) : 0;
    this.rotation.y = this.#yaw;
    if (this.#head) {
      this.#head.rotation.x = this.angry ? 0.35 + 0.12 * Math.sin(beat) : 0.1 * Math.sin(2.1 * t + this.seed);
      this.#head.rotation.y = this.angry ? 0 : 0.5 * Math.sin(0.8 * t + this.seed);
    }
    for (const [side, wing] of this.#wings.entries()) {
      const out = this.angry ? 0.95 + 0.5 * Math.sin(1.3 * beat) : 0.04 * Math.sin(1.7 * t);
      // The second wing gets the opposite sign, so both open outwards as mirror images.
      if (wing) wing.rotation.z = (side ? -1 : 1) * out;
    }
  }

  #step(dt: number): boolean {
    if (!this.target) return false;
    // Height is ignored, so a target above or below on a slope does not count as farther away.
    way.subVectors(this.target, this.position).setY(0);
    const left = way.length() - this.near;
    // Also true when it is already closer than the distance to keep: it stays and does not back
    // off.
    if (left < 0.01) return false;
    // Capping at what is left prevents overshooting. With 1.5 left and 0.1 seconds, an angry goose
    // moves 0.46 and a calm one 0.09.
    const step = Math.min(left, (this.angry ? PACE.charge : PACE.waddle) * dt);
    grounded(this.position.addScaledVector(way.normalize(), step));
    // Turns by a share of the remaining angle, 45% in a frame of 0.05 seconds. The cap at 1 stops
    // a long frame from swinging past the heading.
    this.#yaw += wrapAngle(Math.atan2(way.x, way.z) - this.#yaw) * Math.min(1, 9 * dt);
    return true;
  }
}
