/*
 * Puts a rigged character in the scene and lets it play one act at a time, for a while or until
 * told otherwise. `act` stores the act and its time and hands it to the character; `update` counts
 * the time down, falls back to idle, eases the turn and then poses. Without a usable model the
 * group stays empty and both methods still work.
 */
import { Group, type Object3D } from 'three';
import { approach } from '../../../scene/easing';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import { WIZARD } from './layout';

export type WizardAct = 'idle' | 'look' | 'clap' | 'pump' | 'slump' | 'wave' | 'cheer' | 'cast';

/**
 * Taking a frame's time from infinity leaves infinity, so such an act lasts until another replaces
 * it.
 */
export const FOR_GOOD = Number.POSITIVE_INFINITY;
const EXCITED: readonly WizardAct[] = ['wave', 'pump', 'cheer', 'clap'];

/** He sends a rune off with both hands. */
const poses: PoseVariant = ({ act, arms: [left, right] }, _, t) => {
  // Other acts keep the arms that the rig gives them.
  if (act !== 'cast') return;
  right.set(1.2, 1.2, 0.25 + 0.1 * Math.sin(9 * t));
  left.set(0.5, 0.9, 0.9);
};

/** He locked the chests, and takes every guess to heart. */
export class Wizard extends Group {
  readonly #character: RigCharacter | undefined;
  #act: WizardAct = 'idle';
  #leftS = FOR_GOOD;

  constructor(model: Object3D | undefined) {
    super();
    const character = (this.#character = tryRigCharacter(model, 0));
    if (!character) return;
    character.dance = character.ring.visible = false;
    Object.assign(character, { x: WIZARD.x, z: WIZARD.z, yaw: WIZARD.yaw, act: 'idle' });
    character.root.scale.setScalar(WIZARD.size);
    this.add(character.root);
  }

  /** For so long, and then he waits again. */
  act(act: WizardAct, seconds = FOR_GOOD): void {
    this.#act = act;
    this.#leftS = seconds;
    if (!this.#character) return;
    this.#character.party = act === 'cheer';
    this.#character.act = act;
  }

  update(t: number, dt: number): void {
    const character = this.#character;
    if (!character) return;
    this.#leftS -= dt;
    // Going idle resets the time to infinity, so this happens once per act. It comes before the
    // yaw is chosen, so he starts turning back in the same frame.
    if (this.#leftS <= 0) this.act('idle');
    const yaw = EXCITED.includes(this.#act) ? WIZARD.excitedYaw : WIZARD.yaw;
    character.yaw = approach(character.yaw, yaw, 5, dt);
    poseRigCharacter(character, t, poses);
  }
}
