import { Group, type Object3D, Vector3 } from 'three';
import { Tint } from '../../../scene/materials';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';

const SIZE = 0.78;
/** On the foredeck, in the boat's frame, looking out over the bow. */
const POST = new Vector3(0, 0.74, 1.12);
const TO_BOW = -Math.PI / 2;
/** Where somebody lands whose boat stops before them. */
const OVERBOARD = new Vector3(-2.1, -0.5, 1);

/** Takes to heart what becomes of the boat. */
export class Skipper extends Group {
  readonly #actor: Actor | undefined;

  constructor(model: Object3D | undefined, color: string) {
    super();
    const character = tryRigCharacter(model, 0);
    if (!character) return;
    new Tint(color, 0.14).applyTo(character.mesh);
    character.ring.visible = false;
    this.#actor = new Actor(character, SIZE);
    this.add(this.#actor);
    this.aboard();
  }

  aboard(): void {
    this.#actor?.stand(POST, TO_BOW).act('idle');
  }

  act(name: string, seconds?: number): void {
    this.#actor?.act(name, seconds);
  }

  /** Towards a point of the world. */
  face(point: Vector3): void {
    const { x, z } = this.worldToLocal(point.clone());
    this.#actor?.face(x, z);
  }

  cheer(): void {
    if (this.#actor) this.#actor.character.party = true;
  }

  /** Head over heels into the water, where arms and hat stay in sight. */
  goOverboard(splash: (at: Vector3) => void): void {
    this.#actor
      ?.stop()
      .leap(OVERBOARD, { seconds: 0.75, height: 1.5, spin: 2 * Math.PI, flails: true })
      .call(() => splash(this.localToWorld(OVERBOARD.clone())))
      .call(() => this.act('wave'));
  }

  /** As after `goOverboard`, at once. */
  swim(): void {
    this.#actor?.stand(OVERBOARD, TO_BOW).act('wave');
  }

  update(t: number, dt: number): void {
    this.#actor?.update(dt, t);
  }
}
