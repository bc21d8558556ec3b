/*
 * Walks one figure to a target and eases its skeleton from pose to pose. Others set the wishes:
 * the target with go, and speed, crouchT, stride, hop and stiff directly. Each step then moves and
 * turns the figure, works out head and crouch, lets the shared poser set the bones with #pose
 * adding its share, and eases from the last drawn pose towards that. The easing must come last,
 * since it reads the bones as the poser left them.
 */
import { type Object3D, type Quaternion, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, heading, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { buildRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { planLegs } from '../../../scene/rig/pose';
import type { PoseVariant } from '../../../scene/rig/poser';
import { poseRigCharacter } from '../../../scene/rig/poser';

const STROLL = 3.3;
/**
 * Nearer than this counts as there, which also keeps step from dividing by a distance of 0.
 */
const ARRIVED = 0.05;
const TURNS_PER_S = { walking: 12, standing: 9 };
const MOST_HEAD_TURN = 1.1;
/** How fast limbs come to a new pose, per second. */
const EASY = 14;
const GLOW = 0.12;

/** Somebody on the field: where they go, and what their body does beyond the shared poses. */
export class Cricketer {
  readonly character: RigCharacter;
  /** Where they are bound for, and which way they face there. */
  readonly to = { x: 0, z: 0, yaw: 0 };
  speed = STROLL;
  /** Bent knees: 0 to about 1.2, which is a keeper's squat. */
  crouch = 0;
  /**
   * The crouch wished for; step brings crouch towards it.
   */
  crouchT = 0;
  /** A step forward into the shot. */
  stride = 0;
  /**
   * Height of the feet above the ground. It isn't eased, so whoever raises it must bring it back
   * to 0.
   */
  hop = 0;
  /**
   * How fast the bones follow. In a frame of 1/60 second they cover 21% of the way at 14, and 63%
   * at the 60 used for a bat swing.
   */
  stiff = EASY;
  readonly #tint = new Tint('#fff', GLOW);
  /** Each bone as last drawn, from which it eases on. */
  readonly #drawn: Quaternion[];
  readonly #hips = new Vector3();
  #headYaw = 0;
  /**
   * Walking while bowling: #pose then has to move the legs itself.
   */
  #legs = false;

  constructor(model: Object3D, height: number) {
    this.character = buildRigCharacter(model, height);
    this.#tint.applyTo(this.character.mesh);
    // Copies, because the poser writes into the bones themselves.
    this.#drawn = this.character.rig.list.map(({ bone }) => bone.quaternion.clone());
    this.#hips.copy(this.character.rig.hips.position);
    this.character.ring.visible = false;
    this.clear();
  }

  wear(colour: string): void {
    this.#tint.color.set(colour);
  }

  /** Ends every pose and wish. */
  clear(): this {
    // Place, target and shirt colour stay as they are.
    const { character } = this;
    character.golf = null;
    character.act = 'idle';
    character.fwd = character.b = character.bowl = character.cheerT = 0;
    character.party = character.dance = false;
    this.speed = STROLL;
    this.crouch = this.crouchT = this.stride = this.hop = 0;
    this.stiff = EASY;
    return this;
  }

  /**
   * Only notes the target; step does the walking. Returns the figure, so a caller can set its
   * speed or pose in the same line.
   */
  go(x: number, z: number, yaw: number): this {
    this.to.x = x;
    this.to.z = z;
    this.to.yaw = yaw;
    return this;
  }

  /** Puts them where they are bound for, at once. */
  snap(): this {
    // Place, facing and crouch jump. The bones still ease into their pose over the next steps.
    this.character.x = this.to.x;
    this.character.z = this.to.z;
    this.character.yaw = this.to.yaw;
    this.character.moving = false;
    this.crouch = this.crouchT;
    return this;
  }

  awayFrom(x: number, z: number): number {
    return Math.hypot(x - this.character.x, z - this.character.z);
  }

  /** `eye` is what they watch, if anything. */
  step(dt: number, t: number, eye: { x: number; z: number } | null): void {
    const { character, to } = this;
    const [dx, dz] = [to.x - character.x, to.z - character.z];
    const distance = Math.hypot(dx, dz);
    const walks = distance > ARRIVED;
    const bowls = character.act === 'bowl';
    if (walks) {
      // Capped at 1 so nobody oversteps: at speed 3.3 with 0.1 seconds and 0.2 to go, the share
      // would be 1.65, and they land exactly on the target.
      const share = Math.min(1, (this.speed * dt) / distance);
      character.x += dx * share;
      character.z += dz * share;
      character.phase += (this.speed > 5 ? 14 : 9.2) * dt;
    }
    // A bowler on the run isn't reported as moving, and #legs asks #pose for the stride instead.
    character.moving = walks && !bowls;
    this.#legs = walks && bowls;
    const yaw = walks ? heading(dx, dz) : to.yaw;
    const rate = walks ? TURNS_PER_S.walking : TURNS_PER_S.standing;
    // Aims at the present yaw plus the wrapped difference, so they turn the short way: from 3.0 to
    // -3.0 is a turn of 0.28, not of 6.
    character.yaw = approach(character.yaw, character.yaw + wrapAngle(yaw - character.yaw), rate, dt);
    // A value of 50 or more doesn't run down, so such a cheer lasts until somebody resets it.
    character.cheerT = Math.max(0, character.cheerT - (character.cheerT < 50 ? dt : 0));
    this.crouch = approach(this.crouch, this.crouchT, 8, dt);
    this.#watch(eye, dt);
    poseRigCharacter(character, t, this.#pose);
    character.root.position.y = this.hop;
    this.#ease(dt);
  }

  #watch(eye: { x: number; z: number } | null, dt: number): void {
    const { x, z, yaw } = this.character;
    // Very close by, a small movement would swing the direction wildly, so the head goes back to
    // straight.
    const near = !eye || this.awayFrom(eye.x, eye.z) < 0.8;
    const wanted = near ? 0 : clamp(wrapAngle(heading(eye.x - x, eye.z - z) - yaw), -MOST_HEAD_TURN, MOST_HEAD_TURN);
    this.#headYaw = approach(this.#headYaw, wanted, 6, dt);
  }

  #ease(dt: number): void {
    const { list, hips } = this.character.rig;
    // The exponential makes the easing independent of the frame rate. With dt 0 the share is 1 and
    // the new pose is taken at once.
    const share = dt ? 1 - Math.exp(-this.stiff * dt) : 1;
    for (let index = 0; index < list.length; index++) {
      const bone = list[index]?.bone;
      const drawn = this.#drawn[index];
      // slerp changes drawn itself, so the memory for the next frame and the bone on screen stay
      // the same.
      if (bone && drawn) bone.quaternion.copy(drawn.slerp(bone.quaternion, share));
    }
    hips.position.copy(this.#hips.lerp(hips.position, share));
  }

  /**
   * An arrow function, so that `this` is still the cricketer when the poser calls it.
   */
  readonly #pose: PoseVariant = (pose, character, time) => {
    if (this.#legs) planLegs(pose, character, time, true);
    const { crouch, stride } = this;
    pose.thigh += crouch;
    pose.shin -= 0.95 * crouch;
    pose.headYaw += this.#headYaw;
    if (crouch > 0.6) pose.headPitch -= 0.25 * crouch;
    for (const leg of pose.legs) {
      const ahead = leg === pose.legs[0] ? 1 : -1;
      // The first leg goes forward and the other back. A stride of 0.6 turns the thighs by 0.33
      // either way, on top of the crouch.
      leg.thigh += crouch + 0.55 * ahead * stride;
      leg.shin -= 0.95 * crouch - 0.4 * ahead * stride;
      leg.splay += ahead * 0.22 * Math.min(1, crouch);
    }
  };
}
