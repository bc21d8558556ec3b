/*
 * Puts a rigged figure with a lantern and a clipboard on the quay and drives its acts, its gaze
 * and a stamping arm. `act` is the common reset: `cheer` and `stamp` call it first and then set
 * what it has just cleared. `stamp` starts a clock that `update` advances, and the pose callback
 * reads that clock to place the arms. If the model can't be rigged, the group stays empty and
 * there is nothing to move.
 */
import {
  BoxGeometry,
  CylinderGeometry,
  Group,
  MeshLambertMaterial,
  type Object3D,
  SphereGeometry,
  Vector3,
} from 'three';
import { smoothStep } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { hold } from '../../../scene/rig/hands';
import type { PoseVariant } from '../../../scene/rig/poser';
import { merged } from '../../../scene/shapes';
import { BASIN, DECK_Y, quayPoint } from './layout';

const SIZE = 1.15;
const STAMP_S = { down: 0.28, up: 0.47 };
/** He looks at us a little more than at the boat. */
const TO_BOAT = 0.45;

function lantern(): Group {
  const brass = [
    painted(new CylinderGeometry(0.1, 0.12, 0.04, 10), '#b97f22').translate(0, -0.3, 0),
    painted(new SphereGeometry(0.085, 10, 8), '#fff0b4').translate(0, -0.18, 0),
    painted(new CylinderGeometry(0.02, 0.13, 0.1, 10), '#b97f22').translate(0, -0.05, 0),
  ];
  const light = glow('#ffc766', 0.8, 0.6);
  light.position.y = -0.18;
  return new Group().add(merged(brass, new MeshLambertMaterial({ vertexColors: true, emissive: '#5a3a08' })), light);
}

function clipboard(): Group {
  const board = [
    painted(new BoxGeometry(0.34, 0.02, 0.46), '#7a4a28'),
    painted(new BoxGeometry(0.29, 0.02, 0.38), '#fffaf0').translate(0, 0.015, 0.02),
    painted(new BoxGeometry(0.14, 0.03, 0.05), '#f0b23c').translate(0, 0.02, -0.2),
  ];
  const pad = new Group().add(merged(board, new MeshLambertMaterial({ vertexColors: true })));
  pad.rotation.set(0.4, 0, 0);
  return pad;
}

/** Stands in the middle of the quay and judges every mooring. */
export class Harbourmaster extends Group {
  readonly #actor: Actor | undefined;
  readonly #lantern = lantern();
  readonly #clipboard = clipboard();
  /** When the stamp comes down, in seconds from the start of the stamping. */
  #stamps: readonly number[] = [];
  #stampS = 0;

  constructor(model: Object3D | undefined) {
    super();
    const character = tryRigCharacter(model, 0);
    if (!character) return;
    character.ring.visible = false;
    // `#pose` can be passed here although it stands last in the class, because fields are set
    // right after `super()`.
    this.#actor = new Actor(character, SIZE, this.#pose);
    this.#actor.stand(quayPoint(0, BASIN.radius + 0.55, DECK_Y + 0.1), -Math.PI / 2);
    // Both things are held at the same index, so only one may be visible at a time; `act` and
    // `stamp` see to that.
    hold(character, 0, this.#lantern);
    hold(character, 0, this.#clipboard);
    this.add(this.#actor);
    this.act('idle');
  }

  /** For so long, or until the next. */
  act(name: string, seconds?: number): void {
    this.#stamps = [];
    this.#clipboard.visible = false;
    this.#lantern.visible = true;
    if (this.#actor) this.#actor.character.cheerT = 0;
    this.#actor?.act(name, seconds);
  }

  cheer(seconds: number): void {
    this.act('idle');
    if (this.#actor) this.#actor.character.cheerT = seconds;
  }

  stamp(times: readonly number[]): void {
    // This has to come first, since it empties the stamps and swaps the clipboard for the lantern.
    this.act('stamp');
    this.#stamps = times;
    this.#stampS = 0;
    this.#clipboard.visible = true;
    this.#lantern.visible = false;
  }

  /** In the world. */
  get pad(): Vector3 {
    return this.#clipboard.getWorldPosition(new Vector3());
  }

  /** Towards the boat at the throw, but never with his back to us. */
  watch(boat: Vector3 | null, camera: Vector3): void {
    const { position } = this.#actor ?? this;
    const toUs = camera.clone().sub(position).setY(0).normalize();
    // Even with the boat exactly opposite, 0.55 towards the camera outweighs 0.45 away from it.
    if (boat) toUs.lerp(boat.clone().sub(position).setY(0).normalize(), TO_BOAT);
    this.#actor?.face(position.x + toUs.x, position.z + toUs.z);
  }

  update(t: number, dt: number): void {
    this.#stampS += dt;
    this.#actor?.update(dt, t);
  }

  readonly #pose: PoseVariant = ({ arms, act }) => {
    if (act !== 'stamp') return;
    // A time marks the start of the downstroke; the arm is lowest 0.28 s later and up again after
    // 0.75 s. Of two strokes that overlap, the one listed first counts.
    const since = this.#stamps.map((at) => this.#stampS - at).find((age) => age > 0 && age < STAMP_S.down + STAMP_S.up);
    const down =
      since === undefined
        ? 0
        : since < STAMP_S.down
          ? smoothStep(since / STAMP_S.down)
          : 1 - smoothStep((since - STAMP_S.down) / STAMP_S.up);
    arms[0].set(0.32, 1, 1.45);
    // From raised to struck, the last two values go from 1.25 and 1.95 to 0.8 and 0.4.
    arms[1].set(0.55, 1.25 - 0.45 * down, 1.95 - 1.55 * down);
  };
}
