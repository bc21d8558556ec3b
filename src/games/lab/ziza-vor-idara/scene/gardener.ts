/*
 * Moves the gardener round the pond in polar terms, an angle and a distance from the middle, and
 * turns that into a posed figure with a basket in its hands. `goTo` and `stroll` only store a
 * drive, which `update` then follows step by step. While `chased` is set the drive is ignored and
 * the chase calls `move` itself. Each `update` places the figure, poses it and only then hangs the
 * basket between the hands, so the basket follows the pose of the same frame.
 */
import { Group, type Object3D, Skeleton, type SkinnedMesh, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, heading, lerp, smoothStep, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { buildRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { planLegs } from '../../../scene/rig/pose';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import { Basket } from './basket';
import { GARDENER_SIZE, HOME, PATH, polar } from './layout';

/**
 * `goTo` divides length by `speed` and keeps the result within the two limits: a length of 2.6
 * takes 0.5 seconds, 1 is raised to 0.35 and 10 is cut to 1.5.
 */
const WALK = { speed: 5.2, leastS: 0.35, mostS: 1.5, phasePerS: 14, strollPhasePerS: 7 };
/**
 * Forward is (cos yaw, -sin yaw), so this heading looks along +z.
 */
const TO_CAMERA = -Math.PI / 2;

export interface Picker {
  name: string;
  color: string;
  wellies: boolean;
}

interface Drive {
  s: number;
  seconds: number;
  from: number;
  /**
   * Signed, in radians, measured from `from`.
   */
  turn: number;
  out: number;
  outTo: number;
  strolls: boolean;
}

/** Goes round the pond, always dressed as whoever throws, and carries the basket. */
export class Gardener extends Group {
  readonly basket = new Basket();
  readonly character: RigCharacter;
  /** The way round the pond, and out from its middle. */
  angle = HOME;
  out = PATH;
  /** The goose sets the pace. */
  chased = false;
  /** How far the basket is tipped. */
  tip = 0;
  readonly #tint = new Tint('#fff', 0.14);
  readonly #wellies: Object3D | undefined;
  readonly #hands: readonly (Object3D | undefined)[];
  readonly #figure = new Group();
  readonly #place = new Vector3();
  readonly #hand = new Vector3();
  #drive: Drive | undefined;
  /**
   * Set by `move` and cleared once the pose is made, so a step taken between two updates still
   * moves the legs.
   */
  #steps = false;

  constructor(model: Object3D) {
    super();
    this.character = buildRigCharacter(model, 0);
    const { root, body, bones } = this.character;
    this.#tint.applyTo(body);
    const [clothes, ...others] = body.getObjectsByProperty('isSkinnedMesh', true) as SkinnedMesh[];
    for (const part of others) {
      // Each mesh brings bones of its own, but only the first one's are posed.
      if (clothes) part.bind(new Skeleton(clothes.skeleton.bones, part.skeleton.boneInverses), part.bindMatrix);
    }
    // Bones carry the mesh away from the bounds that culling tests, and without this parts could
    // vanish while in view.
    for (const part of [clothes, ...others]) if (part) part.frustumCulled = false;
    this.#wellies = body.getObjectByName('wellies');
    this.#hands = [bones.get('LeftHand'), bones.get('RightHand')];
    this.#figure.scale.setScalar(GARDENER_SIZE);
    // The basket hangs beside the scaled figure, not inside it, so it needs the scale for itself.
    this.basket.scale.multiplyScalar(GARDENER_SIZE);
    this.add(this.#figure.add(root), this.basket);
    this.rest();
  }

  /**
   * Writes into one vector that is used again, so the next read overwrites this answer. Copy it or
   * take its numbers to keep it.
   */
  get at(): Vector3 {
    return polar(this.angle, this.out, 0, this.#place);
  }

  get walking(): boolean {
    return !!this.#drive;
  }

  wear({ color, wellies }: Picker): void {
    this.#tint.color.set(color);
    this.character.ring.material.color.set(color);
    this.basket.rim.color.set(color);
    if (this.#wellies) this.#wellies.visible = wellies;
  }

  /** Drops whatever was under way. */
  rest(): void {
    // Resets what he does, not where he is: angle, distance and heading stay. 'catch' is the act
    // he falls back to, as in `endAct`.
    this.#drive = undefined;
    this.chased = false;
    this.tip = 0;
    const still = { act: 'catch', cheerT: 0, flailT: 0, party: false, dance: false, b: 0, bT: 0, style: 'walk' };
    Object.assign(this.character, still);
  }

  stand(angle = HOME, out = PATH): void {
    this.#drive = undefined;
    this.angle = angle;
    this.out = out;
    // Sets the heading and its target together, so he stands turned at once instead of swinging
    // round.
    this.character.yaw = this.character.yawT = TO_CAMERA;
  }

  act(name: string): void {
    this.character.act = name;
  }

  /** Lets go of an act, unless another has begun. */
  endAct(name: string): void {
    if (this.character.act === name) this.character.act = 'catch';
  }

  face(x: number, z: number): void {
    const { at } = this;
    this.character.yawT = heading(x - at.x, z - at.z);
  }

  faceCamera(): void {
    this.character.yawT = TO_CAMERA;
  }

  /** By the shorter way. Answers the seconds that it takes. */
  goTo(angle: number, out: number, mostS = WALK.mostS): number {
    const turn = wrapAngle(angle - this.angle);
    // An estimate: the arc as if walked on the path, plus the way in or out. Below 0.05 no walk
    // begins and the answer is 0.
    const length = Math.abs(turn) * PATH + Math.abs(out - this.out);
    if (length < 0.05) return 0;
    const seconds = clamp(length / WALK.speed, WALK.leastS, mostS);
    this.#drive = { s: 0, seconds, from: this.angle, turn, out: this.out, outTo: out, strolls: false };
    return seconds;
  }

  /**
   * `turn` is taken as it is, not shortened, so it may be more than a full round. `seconds` must
   * be above zero, because progress is divided by it.
   */
  stroll(turn: number, seconds: number): void {
    this.#drive = { s: 0, seconds, from: this.angle, turn, out: this.out, outTo: PATH, strolls: true };
  }

  halt(): void {
    this.#drive = undefined;
  }

  /** One step on the way, with the legs going. */
  move(angle: number, out: number, phase: number): void {
    // Taken as plain numbers before the angle changes, because `at` gives the same vector again
    // below.
    const { x, z } = this.at;
    this.angle = angle;
    this.out = out;
    const { at, character } = this;
    if (Math.hypot(at.x - x, at.z - z) < 1e-4) return;
    character.yawT = heading(at.x - x, at.z - z);
    character.phase += phase;
    this.#steps = true;
  }

  update(dt: number, t: number): void {
    const { character } = this;
    if (!this.chased) this.#go(dt);
    character.cheerT = Math.max(0, character.cheerT - dt);
    character.flailT = Math.max(0, character.flailT - dt);
    // Turns by the shorter way. At 0.05 seconds a frame it covers half of what is left, and the
    // limit of 1 stops a long frame from swinging past.
    character.yaw += wrapAngle(character.yawT - character.yaw) * Math.min(1, 10 * dt);
    character.b = approach(character.b, character.bT, 5, dt);
    const { x, z } = this.at;
    // The group round the figure multiplies by GARDENER_SIZE, so dividing here puts him at the
    // true spot.
    character.x = x / GARDENER_SIZE;
    character.z = z / GARDENER_SIZE;
    poseRigCharacter(character, t, this.#carry);
    this.#steps = false;
    if (this.basket.visible) this.#holdBasket();
  }

  #go(dt: number): void {
    const drive = this.#drive;
    if (!drive) return;
    // Held at `seconds`, so the last step lands exactly on the goal before the drive is dropped.
    drive.s = Math.min(drive.seconds, drive.s + dt);
    const share = drive.strolls ? drive.s / drive.seconds : smoothStep(drive.s / drive.seconds);
    const phase = dt * (drive.strolls ? WALK.strollPhasePerS : WALK.phasePerS);
    this.move(drive.from + drive.turn * share, lerp(drive.out, drive.outTo, share), phase);
    if (drive.s >= drive.seconds) this.#drive = undefined;
  }

  /** The legs walk while the arms hold on to the basket. */
  readonly #carry: PoseVariant = (pose, character, time) => {
    if (this.#steps) planLegs(pose, character, time, true);
  };

  #holdBasket(): void {
    const [left, right] = this.#hands;
    if (!left || !right) return;
    const { position, rotation } = this.basket;
    const { yaw } = this.character;
    // World positions go straight into the basket's local one. That only fits while this group and
    // its parents stay unmoved, unturned and unscaled, which is why he travels by `character.x`
    // and `z`.
    left.getWorldPosition(position);
    position.add(right.getWorldPosition(this.#hand)).multiplyScalar(0.5);
    position.x += 0.12 * GARDENER_SIZE * Math.cos(yaw);
    position.z -= 0.12 * GARDENER_SIZE * Math.sin(yaw);
    // Hangs below the hands, but never lower than 0.05 above the ground.
    position.y = Math.max(0.05, position.y - 0.24 * GARDENER_SIZE);
    rotation.set(0, yaw + Math.PI / 2, this.tip);
  }
}
