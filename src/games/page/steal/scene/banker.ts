/*
 * Puts the banker and his telephone on the stage and moves them frame by frame. There are two
 * handsets, one on the phone and one in his hand, and picking up or hanging up just swaps which is
 * visible. `ring` starts a countdown that shakes the phone in `step` and queues the pick-up on the
 * actor. Without a usable character the phone still stands and rings.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { hold, reach } from '../../../scene/rig/hands';
import { placed, shadowed } from '../../../scene/shapes';
import { BANKER, PHONE } from './layout';

const SIZE = 1.28;
/** Where his hand goes, from the joint of his head. */
const EAR = new Vector3(-0.45, 0.02, 0.05);

interface Models {
  banker: Object3D | undefined;
  phone: Object3D | undefined;
  handset: Object3D | undefined;
}

/** He pays, so he likes nothing better than a great amount that has gone. */
export class Banker extends Group {
  readonly #actor: Actor | undefined;
  readonly #onPhone = new Group();
  readonly #inHand = new Group();
  readonly #phone = new Group();
  readonly #ear = new Vector3();
  #ringS = 0;

  constructor({ banker, phone, handset }: Models) {
    super();
    if (phone) this.#phone.add(shadowed(phone));
    if (handset) {
      this.#onPhone.add(handset);
      // A clone, because an object in the scene graph can have only one parent.
      this.#inHand.add(handset.clone());
    }
    this.#onPhone.position.set(0, 0.46, -0.08);
    this.#phone.add(this.#onPhone);
    placed(this.#phone, PHONE.x, PHONE.y, PHONE.z, 0.1);
    this.#phone.scale.setScalar(1.25);
    this.add(this.#phone);

    const character = tryRigCharacter(banker, 0);
    // From here on the actor may be missing, which is why the other methods reach for it with
    // `?.`.
    if (!character) return;
    character.ring.visible = false;
    this.#actor = new Actor(character, SIZE);
    this.#actor.stand(BANKER, -Math.PI / 2 - 0.25);
    this.#actor.face(0.5, 12).settle();
    hold(character, 1, this.#inHand);
    this.#inHand.rotation.set(0, Math.PI / 2, Math.PI / 2, 'YXZ');
    this.#inHand.scale.setScalar(0.62);
    this.add(this.#actor);
    this.hangUp();
  }

  /** For so long, and then he answers it. */
  ring(seconds: number): void {
    this.#ringS = seconds;
    this.#actor
      ?.stop()
      .wait(seconds)
      .call(() => this.pickUp());
  }

  pickUp(): void {
    this.#ringS = 0;
    // Without an actor nobody can hold it, so the handset stays on the phone.
    this.#inHand.visible = !!this.#actor;
    this.#onPhone.visible = !this.#actor;
  }

  hangUp(): void {
    this.#ringS = 0;
    this.#inHand.visible = false;
    this.#onPhone.visible = true;
    this.#actor?.stop().act('idle');
  }

  feel(mood: 'clap' | 'slump' | 'pump', seconds: number): void {
    this.#actor?.act(mood, seconds);
  }

  step(dt: number, t: number): void {
    this.#ringS = Math.max(0, this.#ringS - dt);
    // As a factor of 0 it brings every shake back exactly to its resting value once the ringing
    // stops.
    const ringing = this.#ringS > 0 ? 1 : 0;
    this.#phone.rotation.z = 0.035 * ringing * Math.sin(55 * t);
    this.#onPhone.rotation.z = 0.2 * ringing * Math.sin(60 * t);
    this.#onPhone.position.y = 0.46 + 0.07 * ringing * Math.abs(Math.sin(30 * t));
    if (!this.#actor) return;
    this.#actor.update(dt, t);
    // The arm is bent only while he holds the handset, and after `update`, so that it follows this
    // frame's pose.
    if (!this.#inHand.visible) return;
    const { character } = this.#actor;
    character.bones.get('Head')?.getWorldPosition(this.#ear);
    reach(character, 1, this.#ear.add(EAR));
  }
}
