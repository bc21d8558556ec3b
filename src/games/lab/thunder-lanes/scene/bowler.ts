/*
 * Poses the rigged bowler, turns him to the lane, the camera or the room, and finds where the ball
 * sits in his hands. The other methods mostly set fields on the character and a yaw to aim for;
 * update eases towards them, poses the rig and refreshes its world matrices. So swing belongs
 * before update in a frame, and ballAt after it, since it reads the bones. Without a character
 * nothing is shown and ballAt returns false.
 */
import { type Object3D, Vector3 } from 'three';
import { approach, smoothStep } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow } from '../../../scene/painting';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { poseRigCharacter } from '../../../scene/rig/poser';
import { BALL_RADIUS, BOWLER_AT } from './layout';

const SIZE = 0.98;
/** From the wrist to the ball's middle. */
const PALM = 0.9 * BALL_RADIUS;
const DOWN_THE_LANE = Math.PI / 2;
const TO_CAMERA = DOWN_THE_LANE - 1;
const TO_THE_ROOM = -Math.PI / 2 + 0.35;
/** When the swing turns, lets go and ends, in seconds. */
export const SWING = { backS: 0.38, releaseS: 0.62, endS: 1.9 };
/** A cheer without an end. */
const FOREVER_S = 99;

const wrist = new Vector3();
const elbow = new Vector3();
const other = new Vector3();

/** The one who rolls every dart's ball, in the thrower's colours. */
export class Bowler {
  readonly character: RigCharacter | undefined;
  readonly #tint = new Tint('#fff', 0.14);
  readonly #shadow = blobShadow(1.1, 1.1);
  #yaw = DOWN_THE_LANE;
  /** The reaction's end, by the scene's clock. */
  #untilS = 0;

  constructor(model: Object3D | undefined) {
    this.character = tryRigCharacter(model, 0);
    if (!this.character) return;
    this.#tint.applyTo(this.character.mesh);
    this.character.ring.visible = false;
    this.character.root.scale.setScalar(SIZE);
    this.#shadow.renderOrder = 1;
    this.ready(true);
  }

  get root(): Object3D[] {
    return this.character ? [this.character.root, this.#shadow] : [];
  }

  dress(color: string): void {
    this.#tint.color.set(color);
  }

  /** At his spot with the ball, facing the pins. */
  ready(atOnce = false): void {
    const { character } = this;
    this.#untilS = 0;
    this.#yaw = DOWN_THE_LANE;
    if (!character) return;
    // Clears whatever an earlier cheer, party or swing left behind, then takes up the pose for
    // holding the ball.
    Object.assign(character, { dance: false, party: false, cheerT: 0, golf: null, bowl: 0, act: 'catch' });
    character.x = BOWLER_AT.x;
    // Otherwise only x jumps; update eases z and yaw back over the next frames.
    if (!atOnce) return;
    Object.assign(character, { z: BOWLER_AT.z, yaw: this.#yaw, fwd: 0 });
  }

  /** Cheers for this long when it is a cheer, else holds the pose. */
  act(pose: string, now: number, seconds: number, cheers = false): void {
    const { character } = this;
    // `now` must come from the same clock that update is given, as the two are compared there.
    this.#untilS = now + seconds;
    this.#yaw = TO_CAMERA;
    if (character) Object.assign(character, { act: cheers ? 'idle' : pose, cheerT: cheers ? seconds : 0, bowl: 0 });
  }

  celebrate(perfect: boolean): void {
    // No clock reaches infinity, so he stays turned to the room until ready or act sets another
    // end.
    this.#untilS = Number.POSITIVE_INFINITY;
    this.#yaw = TO_THE_ROOM;
    if (this.character) Object.assign(this.character, { act: 'pump', cheerT: FOREVER_S, party: perfect, bowl: 0 });
  }

  /** The swing, so many seconds after it began. */
  swing(since: number): void {
    const { character } = this;
    if (!character || since < 0) return;
    const { backS, releaseS } = SWING;
    character.act = 'bowl';
    character.cheerT = 0;
    // Each stage starts where the last one ended. The backswing ends at bowl 0.26 and z +0.1; the
    // forward swing takes bowl to 0.26 - 0.32 = -0.06 and fwd to 0.36, the very numbers the
    // follow-through begins with.
    if (since < backS) {
      const back = smoothStep(since / backS);
      Object.assign(character, { bowl: 0.26 * back, fwd: -0.06, z: BOWLER_AT.z + 0.1 * back });
    } else if (since < releaseS) {
      const forth = smoothStep((since - backS) / (releaseS - backS));
      Object.assign(character, {
        bowl: 0.26 - 0.32 * forth,
        fwd: -0.06 + 0.42 * forth,
        z: BOWLER_AT.z + 0.1 - 0.6 * forth,
      });
    } else {
      const through = smoothStep((since - releaseS) / 0.35);
      Object.assign(character, { bowl: -0.06 - 0.2 * through, fwd: 0.36 - 0.12 * through });
    }
  }

  update(dt: number, now: number, swings: boolean, hasBall: boolean): void {
    const { character } = this;
    if (!character) return;
    // During a swing, swing owns z and fwd, and this easing would pull against it.
    if (!swings) {
      if (character.act === 'bowl') Object.assign(character, { act: 'idle', bowl: 0 });
      // Exponential decay keeps the pace the same at any frame rate: fwd halves in about 0.23
      // seconds.
      character.fwd *= Math.exp(-3 * dt);
      character.z += (BOWLER_AT.z - character.z) * Math.min(1, 2 * dt);
      // Zero means that no reaction is running.
      if (this.#untilS && now >= this.#untilS) {
        this.#untilS = 0;
        this.#yaw = DOWN_THE_LANE;
        Object.assign(character, { act: hasBall ? 'catch' : 'idle', cheerT: 0 });
      }
    }
    // Only short cheers run down; the 99 seconds of celebrate lie above the limit of 49.5 and stay
    // put.
    if (character.cheerT < FOREVER_S / 2) character.cheerT = Math.max(0, character.cheerT - dt);
    character.yaw = approach(character.yaw, this.#yaw, 4, dt);
    poseRigCharacter(character, now);
    this.#shadow.position.set(character.x, 0, character.z);
    // Posing changes the bones' local transforms only, and ballAt needs their world matrices in
    // this same frame.
    character.root.updateWorldMatrix(true, true);
  }

  /** Where he holds the ball: in both hands, or in the swinging one. */
  ballAt(out: Vector3): boolean {
    const { character } = this;
    if (!character) return false;
    this.#palm(out, 'Right');
    if (character.act === 'bowl') return true;
    // Takes the middle between both palms, then moves it 0.06 the way he faces: at a yaw of PI / 2
    // that is straight towards the pins, along negative z.
    out.add(this.#palm(other, 'Left')).multiplyScalar(0.5);
    out.x += 0.06 * Math.cos(character.yaw);
    out.z -= 0.06 * Math.sin(character.yaw);
    return true;
  }

  #palm(out: Vector3, side: 'Left' | 'Right'): Vector3 {
    const { bones } = this.character as RigCharacter;
    wrist.setFromMatrixPosition((bones.get(`${side}Hand`) as Object3D).matrixWorld);
    elbow.setFromMatrixPosition((bones.get(`${side}ForeArm`) as Object3D).matrixWorld);
    // Prolongs the line from elbow to wrist by PALM, so the ball follows the forearm and not the
    // fingers.
    return out.copy(wrist).addScaledVector(wrist.clone().sub(elbow).normalize(), PALM);
  }
}
