import { Color, Group, Mesh, type MeshStandardMaterial, Vector3 } from 'three';
import { clamp } from '../../../../common/numbers';
import { approach, hashNoise, smoothStep } from '../../../scene/easing';
import { type Effects, PUFFS } from '../../../scene/sea/effects';
import type { Flames } from '../../../scene/sea/flames';
import { shadowed } from '../../../scene/shapes';
import { anchorage } from '../berths';
import type { Boat, Kind, Seat } from '../state';
import { inWorld, yawOf } from './layout';
import { buildShip } from './shipwright';

const LENGTHS: Readonly<Record<Kind, number>> = {
  rowboat: 1.05,
  sloop: 1.05,
  brig: 1.4,
  frigate: 1.8,
  flagship: 2.3,
};
const SINKS_S = { shot: 5, taken: 1.6 };
const CHARRED = new Color('#3d2c26');
const FRESH = new Color('#fff');
/** Where it burns first, along the ship and over the water, in its own length. */
const FIRES = [
  [0.04, 0.42],
  [-0.27, 0.36],
  [0.27, 0.34],
] as const;

const spot = new Vector3();

/** One boat at anchor: what has hit it shows once the ball has landed. */
export class Vessel extends Group {
  /** Balls on their way to it, whose damage doesn't show yet. */
  incoming = 0;
  /** Held back until the Kraken has it. */
  spared = false;
  readonly #hull: Mesh<ReturnType<typeof buildShip>, MeshStandardMaterial>;
  readonly #length: number;
  readonly #phase: number;
  #boat: Boat;
  #hits: number;
  #sinkingS = 0;
  /** Heels over from a ball, and swings back. */
  #heel = 0;

  constructor(boat: Boat, picture: MeshStandardMaterial) {
    super();
    this.#boat = boat;
    this.#hits = boat.hits;
    this.#length = LENGTHS[boat.type];
    this.#phase = 6 * hashNoise(boat.id, 3);
    this.#hull = shadowed(new Mesh(buildShip(boat.type, boat.owner), picture.clone()));
    this.position.copy(inWorld(anchorage(boat)));
    this.rotation.y = yawOf(boat.owner, 0.22 + 0.22 * hashNoise(boat.id));
    this.scale.setScalar(this.#length);
    this.add(this.#hull);
    this.updateMatrixWorld();
  }

  get owner(): Seat {
    return this.#boat.owner;
  }

  /** How far it lies about its anchor. */
  get reach(): number {
    return this.#length / 2;
  }

  get sunk(): boolean {
    return this.#hits >= this.#boat.hp;
  }

  /** A ball or the Kraken is on its way to it, or it goes down. */
  get busy(): boolean {
    return this.incoming > 0 || this.spared || (this.sunk && this.visible);
  }

  /** With the damage that shows. */
  get seen(): Boat {
    return { ...this.#boat, hits: this.#hits };
  }

  /** Its highest deck, for whatever flies at it. */
  get deck(): Vector3 {
    return spot.copy(this.position).setY(0.16 * this.#length);
  }

  show(boat: Boat, atOnce = false): void {
    this.#boat = boat;
    if (atOnce) {
      this.incoming = 0;
      this.spared = false;
    }
    this.#settle();
    if (atOnce) this.#sinkingS = this.sunk ? 99 : 0;
  }

  struck(): void {
    this.incoming = Math.max(0, this.incoming - 1);
    this.#heel = 1;
    this.#settle();
  }

  taken(): void {
    this.spared = false;
    this.#settle();
  }

  update(dt: number, t: number, effects: Effects, flames: Flames): void {
    const { kraken } = this.#boat;
    this.#sinkingS = this.sunk ? this.#sinkingS + dt : 0;
    const gone = clamp(this.#sinkingS / (kraken ? SINKS_S.taken : SINKS_S.shot), 0, 1);
    const hull = this.#hull;
    this.visible = gone < 1;
    if (!this.visible) return;
    const beat = t + this.#phase;
    hull.position.y = 0.025 * Math.sin(1.7 * beat) - 1.25 * gone ** 1.6;
    this.#heel *= Math.exp(-1.6 * dt);
    hull.rotation.set(
      0.13 * Math.sin(1.3 * beat) + 0.5 * smoothStep(2 * gone) - 0.6 * this.#heel * Math.cos(5 * (1 - this.#heel)),
      0,
      0.08 * Math.sin(1.05 * beat + 1) + (kraken ? 0.9 : 0.7) * smoothStep(1.5 * gone),
    );
    const worn = this.#hits / this.#boat.hp;
    const { color } = hull.material;
    const dark = approach((1 - color.g) / (1 - CHARRED.g), 0.75 * worn, 3, dt);
    color.lerpColors(FRESH, CHARRED, clamp(dark, 0, 1));
    this.#burn(1 - smoothStep(2.2 * gone), dt, effects, flames);
  }

  /** Its picture stays, for the others. */
  leave(): void {
    this.removeFromParent();
    this.#hull.geometry.dispose();
    this.#hull.material.dispose();
  }

  #burn(strength: number, dt: number, effects: Effects, flames: Flames): void {
    const fires = Math.min(this.#hits, FIRES.length);
    for (let index = 0; index < fires; index++) {
      const [along, high] = FIRES[index] ?? FIRES[0];
      spot.set(along, 0, 0).applyMatrix4(this.matrixWorld).z += 0.3 * this.#length;
      const size = (0.55 + 0.3 * this.#length) * strength;
      flames.burn(spot, high * this.#length, size, this.#phase + index);
      spot.y = high * this.#length + 0.75;
      effects.mayPuff(PUFFS.smoke, 2.4 * strength, dt, spot);
    }
  }

  #settle(): void {
    const { hits } = this.#boat;
    if (!this.spared) this.#hits = Math.max(0, hits - this.incoming);
  }
}
