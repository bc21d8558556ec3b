import { Group, type Object3D, Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { reach } from '../../../scene/rig/hands';
import { fit } from '../../../scene/shapes';
import { BARON } from '../view';
import { BARON_HOME } from './layout';
import { NameTag } from './name-tag';

const SIZE = 3;
/** While he throws, he looms over everybody. */
const LOOMS = 1.22;
const TALLEST = 2;
const BELLOWS = { width: 0.4, at: new Vector3(0, 0.64, 0.36) };
/** Where his gloves hold them, in their own frame. */
const GRIPS = [new Vector3(0.2, 0.12, -0.1), new Vector3(-0.2, 0.12, -0.1)] as const;
const NOZZLE = new Vector3(0, 0.12, 0.55);
const HURRY = 7;
const RAGE_S = 1;
const { abs, min, sin } = Math;

/** Duduz Avuredev, twice as large as anybody who lights a lamp. */
export class Baron extends Actor {
  /** A puff of the bellows, which dies away. */
  pump = 0;
  gloats = false;
  sizeT = 1;
  /** Bent double. */
  bowT = 0;
  active = false;
  /** How long he still stamps his feet, in seconds. */
  #stampsS = 0;
  #size = 1;
  #loom = 1;
  #bow = 0;
  readonly tag = new NameTag(0.3);
  readonly #bellows = new Group();
  readonly #point = new Vector3();

  constructor(model: Object3D, bellows: Object3D | undefined) {
    super(buildRigCharacter(model, TALLEST), SIZE);
    const { body, ring } = this.character;
    if (bellows) this.#bellows.add(fit(bellows, BELLOWS.width));
    this.#bellows.position.copy(BELLOWS.at);
    body.add(this.#bellows);
    ring.material.color.set(BARON);
    // At his feet: over his hat it would hide the lamps behind him.
    this.tag.center.y = 1;
    this.tag.position.set(0, 0.02, 0.2);
    this.add(this.tag);
    this.reset();
  }

  reset(): void {
    Object.assign(this, { pump: 0, gloats: false, sizeT: 1, bowT: 0, active: false, visible: true });
    this.#size = this.#loom = 1;
    this.#stampsS = 0;
    this.#bow = 0;
    this.#bellows.visible = true;
    this.rest = 'keep';
    this.stand(BARON_HOME);
    this.lookOut();
    this.settle();
  }

  /** Half towards whoever watches. */
  lookOut(): this {
    return this.face(this.position.x + 3, this.position.z + 6);
  }

  dropBellows(): void {
    this.#bellows.visible = false;
  }

  /** Answers the seconds that he needs to get there. */
  hurryTo(point: Vector3): number {
    const seconds = min(0.75, this.position.distanceTo(point) / HURRY) + 0.1;
    this.gloats = false;
    this.rest = 'keep';
    this.stop().run(point, { seconds });
    return seconds;
  }

  blowAt(head: Vector3): void {
    this.face(head.x, head.z);
    this.pump = 1;
  }

  /** Where the wind comes from. */
  nozzle(out: Vector3): Vector3 {
    return this.#bellows.localToWorld(out.copy(NOZZLE));
  }

  /** Somebody has lit a lamp of his. */
  rageAt({ x, z }: Vector3): void {
    if (this.busy || this.active || this.gloats) return;
    this.#stampsS = RAGE_S;
    this.face(x, z);
  }

  show(t: number, dt: number): void {
    const { character } = this;
    this.pump = approach(this.pump, 0, 7, dt);
    this.#bow = approach(this.#bow, this.bowT, 6, dt);
    this.#size = approach(this.#size, this.sizeT, 0.9, dt);
    character.fwd = 1.15 * this.#bow + 0.3 * this.pump;
    this.update(dt, t);
    this.#loom = approach(this.#loom, this.active ? LOOMS : 1, 4, dt);
    this.scale.setScalar(SIZE * this.#size * this.#loom);
    const stamps = this.#stampsS > 0;
    if (stamps && (this.#stampsS -= dt) <= 0) this.lookOut();
    const hops = this.gloats ? 0.3 * abs(sin(9 * t)) : stamps ? 0.34 * abs(sin(15 * t)) : 0;
    this.position.y = this.busy ? 0 : hops;
    this.rotation.z = stamps ? 0.07 * sin(15 * t) : 0;
    character.ring.visible = this.active;
    // The page's head names whoever is up.
    this.tag.material.opacity = this.active ? 0 : 1;
    character.ring.scale.setScalar(1.3 + 0.08 * sin(6 * t));
    if (!this.#bellows.visible) return;
    this.#bellows.scale.set(1 + 0.15 * this.pump, 1 - 0.62 * this.pump, 1);
    const sinks = character.act === 'slump' && !character.moving ? 0.2 : 0;
    this.#bellows.position.y = BELLOWS.at.y - sinks + 0.012 * sin(2.2 * t);
    this.#bellows.rotation.z = this.gloats ? 0.25 * sin(9 * t) : 0;
    if (character.act !== 'keep' && !character.moving) return;
    this.updateMatrixWorld();
    for (const side of [0, 1] as const) {
      reach(character, side, this.#bellows.localToWorld(this.#point.copy(GRIPS[side])));
    }
  }
}
