/*
 * Poses the beaver and lets his reactions run out. An act sets a pose and a time; `update` counts
 * it down and goes back to the resting act. Without a usable model all of this does nothing
 * visible, so the scene need not check.
 */
import type { Object3D } from 'three';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { poseRigCharacter } from '../../../scene/rig/poser';
import { FOREMAN_AT } from './layout';

export type Act = 'idle' | 'wave' | 'clap' | 'pump' | 'look' | 'slump' | 'party';

/** Towards the camera, and a little to the tower. */
const YAW = -Math.PI / 2 + 0.38;
const PUMP_CHEERS_S = 0.9;

/** The beaver in charge, who has an opinion on every dart. */
export class Foreman {
  readonly character: RigCharacter | undefined;
  rest: Act = 'idle';
  #leftS = 0;

  constructor(model: Object3D | undefined) {
    this.character = tryRigCharacter(model, 0);
    if (!this.character) return;
    this.character.ring.visible = false;
    this.character.root.scale.setScalar(1.06);
    Object.assign(this.character, { dance: false, act: 'idle', x: FOREMAN_AT.x, z: FOREMAN_AT.z, yaw: YAW });
  }

  get root(): Object3D[] {
    return this.character ? [this.character.root] : [];
  }

  act(act: Act, seconds = 2): void {
    this.#leftS = seconds;
    const party = act === 'party';
    // A pump cheers for only its first 0.9 seconds, though the pose may last longer; a party
    // cheers throughout.
    const cheerT = party ? seconds : act === 'pump' ? PUMP_CHEERS_S : 0;
    if (this.character) Object.assign(this.character, { act: party ? 'pump' : act, party, cheerT });
  }

  /** What he does from now on, when nothing happens. */
  ready(rest: Act): void {
    this.rest = rest;
    // Zero seconds means no countdown, so the pose stays until the next act.
    this.act(rest, 0);
  }

  update(dt: number, t: number): void {
    const { character } = this;
    if (!character) return;
    // The check for more than zero makes the return happen once. An endless act stays endless, as
    // infinity less `dt` is still infinity.
    if (this.#leftS > 0 && (this.#leftS -= dt) <= 0) this.act(this.rest, 0);
    character.cheerT = Math.max(0, character.cheerT - dt);
    poseRigCharacter(character, t);
  }
}
