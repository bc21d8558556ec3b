/*
 * Shows the quiz host with a card and a bell, which are separate objects laid at his hands. An act
 * picks a pose and how long it lasts; update counts that time down, poses the rig and only then
 * moves the card and bell to the hand bones. If no rig can be built from the model, nothing is
 * added to the group and update does nothing.
 */
import { Group, type Object3D, type Sprite, Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Painting, plate, textBlock } from '../../../scene/painting';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import { fit } from '../../../scene/shapes';
import { ZAVUD } from './layout';

export type Act = 'quiz' | 'card' | 'ring' | 'hold' | 'slump' | 'look' | 'wave' | 'dance';

/**
 * Infinity stays infinite however much time is taken off it, so such an act doesn't run out.
 */
const FOR_GOOD = Number.POSITIVE_INFINITY;
const FACES_US = -Math.PI / 2;
const CARD = { width: 256, height: 180, units: 0.37 * ZAVUD.size };
/** So that his paw holds its lower edge, clear of what it says. */
const CARD_OVER_HAND = CARD.units / 2 - 0.04;
const BELL = 0.41 * ZAVUD.size;
const { sin } = Math;

/** The card is in his right hand and the bell in his left. */
const poses: PoseVariant = ({ act, arms: [left, right] }, _, t) => {
  // Acts without a branch here keep the arms as they are passed in. Ringing starts from this same
  // pose and shakes only the left arm, about 2.7 times a second (17 / 2π).
  if (act === 'quiz') {
    right.set(2, 0.35, 0.75);
    left.set(2.5, 0.3, 0.5);
  } else if (act === 'card') {
    right.set(2.45, 0.35, 0.75);
    left.set(0.3, 0.35, 0.6);
  } else if (act === 'ring') {
    right.set(2, 0.35, 0.75);
    left.set(2.5 + 0.2 * sin(17 * t), 0.3, 0.5 + 0.15 * sin(17 * t + 1));
  } else if (act === 'hold') {
    left.set(0.75, 1, 1.3);
    right.set(0.75, 1, 1.3);
  }
};

/** Zavud, who asks the questions. */
export class Host extends Group {
  readonly #character: RigCharacter | undefined;
  readonly #cardMap = new Painting(CARD.width, CARD.height);
  readonly #card = plate(this.#cardMap, CARD.units);
  readonly #bell = new Group();
  readonly #glint: Sprite = glow('#fff1b8', 0.6, 0.1);
  readonly #hand = new Vector3();
  #act: Act = 'quiz';
  #leftS = FOR_GOOD;
  /** Seconds that the bell still rings. */
  #ringingS = 0;
  #swing = 0;

  constructor(model: Object3D | undefined, bell: Object3D | undefined) {
    super();
    const character = (this.#character = tryRigCharacter(model, 0));
    if (bell) {
      const brass = fit(bell, BELL, { along: 'y' });
      // The model is lowered inside its group, so turning the group swings it about a point above
      // the model's own origin.
      brass.position.y = -0.9 * BELL;
      this.#bell.add(brass);
    }
    this.#glint.position.set(0, -0.65 * BELL, 0.12);
    this.#bell.add(this.#glint);
    this.card('?');
    if (!character) return;
    character.dance = character.ring.visible = false;
    character.x = ZAVUD.x;
    character.z = ZAVUD.z;
    character.yaw = FACES_US + ZAVUD.yaw;
    character.root.scale.setScalar(ZAVUD.size);
    this.add(character.root, this.#card, this.#bell);
  }

  /** For so long, and then he waits with card and bell. */
  act(act: Act, seconds = FOR_GOOD): void {
    this.#act = act;
    this.#leftS = seconds;
    // A timed ring lasts as long as its act, an open-ended one 1.2 seconds although the pose goes
    // on. Other acts leave this timer alone, so ringing can outlast a pose that is replaced early.
    if (act === 'ring') this.#ringingS = seconds === FOR_GOOD ? 1.2 : seconds;
    if (!this.#character) return;
    this.#character.party = act === 'dance';
    // Dancing is passed on by the party flag, while the rig's own act is set to the waiting one.
    this.#character.act = act === 'dance' ? 'quiz' : act;
  }

  card(text: string): void {
    this.#cardMap.show(text, (pen, width, height) => {
      pen.fillStyle = '#f6edd4';
      pen.fillRect(0, 0, width, height);
      pen.lineWidth = 12;
      pen.strokeStyle = '#2f6b3a';
      pen.strokeRect(10, 10, width - 20, height - 20);
      textBlock(pen, text, width / 2, height / 2 + 6, { px: 112, lines: 1, width: 210, fill: '#2f6b3a' });
    });
  }

  /** Whether the bell is ringing now. */
  get ringing(): boolean {
    return this.#ringingS > 0 || this.#act === 'dance';
  }

  bellAt(out: Vector3): Vector3 {
    // Adds the two offsets without the bell's swing, so the point stays steady while the bell
    // rocks.
    return out.copy(this.#bell.position).add(this.#glint.position);
  }

  update(t: number, dt: number): void {
    const character = this.#character;
    if (!character) return;
    this.#leftS -= dt;
    this.#ringingS -= dt;
    // This call sets the time back to infinity, so it happens once for each act that runs out.
    if (this.#leftS <= 0) this.act('quiz');
    poseRigCharacter(character, t, poses);
    const party = this.#act === 'dance';
    this.#follow('RightHand', this.#card, -0.02, CARD_OVER_HAND, 0.1);
    this.#card.rotation.set(-0.1, 0.12, 0.05 * sin(1.3 * t) + (party ? 0.3 * sin(6 * t) : 0));
    this.#follow('LeftHand', this.#bell, 0.03, 0.12, 0.06);
    this.#swing = approach(this.#swing, this.ringing ? 0.5 * sin(22 * t) : -0.12, 30, dt);
    this.#bell.rotation.z = this.#swing;
    this.#glint.material.opacity = this.ringing ? 0.5 + 0.3 * sin(22 * t) : 0.1;
  }

  #follow(bone: string, thing: Object3D, x: number, y: number, z: number): void {
    const hand = this.#character?.bones.get(bone);
    if (!hand) return;
    // This call brings the bone's matrices up to date, so the pose just set counts. The world
    // position is then used as a local one, which fits only while this group and its parents stay
    // unmoved, unturned and unscaled.
    hand.getWorldPosition(this.#hand);
    thing.position.set(this.#hand.x + x, this.#hand.y + y, this.#hand.z + z);
  }
}
