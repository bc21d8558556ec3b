/*
 * Stands a rigged figure on a side's tower and plays its gestures. Starting an act sets the pose
 * and a hold time, and the frame update counts that down, falls back to idle and poses the figure.
 * If no character can be built from the model, the group still follows its tower but every gesture
 * does nothing.
 */
import type { Object3D } from 'three';
import { Group, type Vector3 } from 'three';
import { approach, heading } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { tryRigCharacter } from '../../../scene/rig/builder';
import type { RigCharacter } from '../../../scene/rig/character';
import { type PoseVariant, poseRigCharacter } from '../../../scene/rig/poser';
import type { Side } from '../state';
import { DECK_Y, SIDE_COLOR } from './layout';

type Act = 'idle' | 'grip' | 'point' | 'salute' | 'slump' | 'wave' | 'look' | 'cheer';

/**
 * Infinity stays Infinity however much time is taken off, so an act without a length never runs
 * out.
 */
const FOR_GOOD = Number.POSITIVE_INFINITY;
const HEIGHT = 2.85;
const BUILT_HEIGHT = 1.74;
const WINNERS_GROWTH = 1.3;
const GRIP_LEAN = 0.28;
const GLOW = 0.16;
/** The poser's own names, where they differ. */
const POSES: Partial<Record<Act, string>> = { grip: 'keep', cheer: 'pump' };

/** Points with the arm that is nearer the sea. */
const sailorly =
  (side: Side): PoseVariant =>
  ({ act, arms }) => {
    // The first arm for red and the second for blue, as the two stand on opposite sides of the
    // sea.
    if (act === 'point') arms[side === 'red' ? 0 : 1].set(1.3, 1.35, 0.05);
    if (act === 'salute') arms[1].set(1.35, 0.75, 2.25);
  };

/** The commander on a side's tower, who takes everything to heart. */
export class Admiral extends Group {
  readonly #character: RigCharacter | undefined;
  readonly #poses: PoseVariant;
  #holdS = 0;
  grown = false;

  constructor(
    model: Object3D | undefined,
    side: Side,
    private readonly tower: Vector3,
  ) {
    super();
    this.#poses = sailorly(side);
    const character = (this.#character = tryRigCharacter(model, 0));
    if (!character) return;
    new Tint(SIDE_COLOR[side], GLOW).applyTo(character.mesh);
    character.dance = character.ring.visible = false;
    // Scales the figure by 2.85 / 1.74, about 1.64. Growth for the winner is applied to the group
    // instead, so the two multiply.
    character.root.scale.setScalar(HEIGHT / BUILT_HEIGHT);
    this.add(character.root);
    this.act('idle');
  }

  /** For so long, and then he stands idle again. */
  act(act: Act, seconds = FOR_GOOD): void {
    const character = this.#character;
    if (!character) return;
    character.act = POSES[act] ?? act;
    // Any other act sets this to 0, which also ends the cheering that the scene asks about.
    character.cheerT = act === 'cheer' ? seconds : 0;
    character.fwd = act === 'grip' ? GRIP_LEAN : 0;
    this.#holdS = seconds;
  }

  get cheering(): boolean {
    return !!this.#character && this.#character.cheerT > 0;
  }

  update(t: number, dt: number): void {
    const { x, z } = this.tower;
    // Read afresh every frame, because the scene moves the tower's vector in place.
    this.position.set(x, DECK_Y + 0.03, z);
    const character = this.#character;
    if (!character) return;
    character.yaw = heading(-0.7 * x, 9 - z);
    this.#holdS -= dt;
    character.cheerT = Math.max(0, character.cheerT - dt);
    // Idle has no end, so this sets the hold back to Infinity and isn't repeated on the next
    // frame.
    if (this.#holdS <= 0) this.act('idle');
    this.scale.setScalar(approach(this.scale.x, this.grown ? WINNERS_GROWTH : 1, 3, dt));
    poseRigCharacter(character, t, this.#poses);
  }
}
