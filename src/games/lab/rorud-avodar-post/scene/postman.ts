/*
 * Takes one rigged figure out of a van, lets him stand and act, with or without a parcel in his
 * hand, and puts him back in. The calls set targets or start a movement, and update carries them
 * on frame by frame. Without a usable model there is no actor, and the calls then show nothing.
 */
import type { Object3D, Vector3 } from 'three';
import { heading } from '../../../scene/easing';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { hold } from '../../../scene/rig/hands';
import type { PoseVariant } from '../../../scene/rig/poser';

const SIZE = 1.05;
const SHRINK_S = 0.25;
/**
 * This is the figure's own yaw, which is not counted like a van's, where 0 looks towards us.
 */
const TO_US = -Math.PI / 2;

const poses: PoseVariant = (pose, _, t) => {
  const right = pose.arms[1];
  if (pose.act === 'give') right.set(0.32, 1.3, 0.35);
  else if (pose.act === 'point') right.set(0.2, 1.5, 0.05);
  else if (pose.act === 'scratch') {
    right.set(2.15, 0.3, 2.3 + 0.14 * Math.sin(16 * t));
    pose.headPitch += 0.1;
    pose.roll += 0.12;
  }
};

/** He steps out of the van whose player throws, and gets back into it. */
export class Postman {
  readonly actor: Actor | undefined;
  readonly #parcel: Object3D | undefined;
  #shown = 1;
  #shownT = 1;

  constructor(model: Object3D | undefined, parcel: Object3D) {
    const character = tryRigCharacter(model, 0);
    if (!character) return;
    character.ring.visible = false;
    this.actor = new Actor(character, SIZE, poses);
    parcel.position.y = -0.1;
    parcel.visible = false;
    hold(character, 1, parcel);
    this.#parcel = parcel;
  }

  /** At once, and looking at us. */
  stand(at: Vector3, act = 'idle'): void {
    this.actor?.stand(at, TO_US).act(act);
    this.#shown = this.#shownT = 1;
    this.carry(false);
  }

  carry(on: boolean): void {
    if (this.#parcel) this.#parcel.visible = on;
  }

  /** Out of a van's door, to where everybody sees him. */
  stepOut(door: Vector3, to: Vector3): void {
    this.actor?.stand(door, TO_US).act('idle');
    this.carry(false);
    // He starts at nothing and grows to full size in 0.25 seconds, so he is whole a little over
    // halfway through the run of 0.45.
    this.#shown = 0;
    this.#shownT = 1;
    this.actor?.run(to, { seconds: 0.45 }).call(() => this.faceUs());
  }

  getIn(): void {
    this.#shownT = 0;
    this.carry(false);
  }

  faceUs(): void {
    if (this.actor) this.actor.character.yawT = TO_US;
  }

  faceTo({ x, z }: Vector3): void {
    const { actor } = this;
    if (actor) actor.character.yawT = heading(x - actor.position.x, z - actor.position.z);
  }

  act(name: string, seconds: number): void {
    this.actor?.act(name, seconds);
  }

  cheer(seconds: number): void {
    if (this.actor) this.actor.character.cheerT = seconds;
  }

  update(t: number, dt: number): void {
    const { actor } = this;
    if (!actor) return;
    const step = dt / SHRINK_S;
    // Moves towards the target by one step at most and never past it: a frame of 0.05 seconds
    // changes the size by 0.2.
    this.#shown += Math.max(-step, Math.min(step, this.#shownT - this.#shown));
    actor.visible = this.#shown > 0.02;
    // The floor of 0.001 keeps the scale off zero, which would leave a matrix without an inverse.
    actor.scale.setScalar(SIZE * Math.max(0.001, this.#shown));
    if (actor.visible) actor.update(dt, t);
  }
}
