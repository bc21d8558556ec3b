/*
 * Runs a bar over the deck of a pin rack in one timed pass. `start` picks the kind of pass and
 * sets the clock, and `update` then has to be called with the seconds of each step. The bar's
 * place, the lift of the pins and the reload all derive from that one clock, so they stay in step.
 * `rest` ends the pass and makes `busy` false again.
 */
import { BoxGeometry, Group, Mesh, MeshBasicMaterial, MeshStandardMaterial } from 'three';
import { lerp, smoothStep } from '../../../scene/easing';
import { HEAD_Z, LANE, YELLOW } from './layout';
import type { Rack } from './rack';

const REST = { y: 2.25, z: HEAD_Z + 0.5 };
const DOWN_Y = 0.08;
const BACK_Z = LANE.endZ + 0.05;
/** How the pins that stand are raised out of its way, and set down. */
const LIFTS = {
  full: { upS: 0.35, downS: 1.15, setS: 0.55, endS: 1.9 },
  dead: { upS: 0.3, downS: 0.85, setS: 0.35, endS: 1.35 },
};
type SweepKind = keyof typeof LIFTS;

/** The bar that clears the deck. A full sweep also brings a fresh rack. */
export class Sweep extends Group {
  #kind: SweepKind | null = null;
  #elapsedS = 0;
  #reloaded = false;

  constructor(private readonly rack: Rack) {
    super();
    const chrome = new MeshStandardMaterial({ color: '#c8d0e0', metalness: 0.9, roughness: 0.25 });
    const strip = new Mesh(new BoxGeometry(3.68, 0.05, 0.01), new MeshBasicMaterial({ color: YELLOW }));
    strip.position.z = 0.04;
    this.add(new Mesh(new BoxGeometry(3.78, 0.14, 0.07), chrome), strip);
    this.rest();
  }

  get busy(): boolean {
    return this.#kind !== null;
  }

  /**
   * The constructor calls this too, so the rack has to take `lift(0)` and `endLift()` before any
   * pass has begun.
   */
  rest(): void {
    this.#kind = null;
    this.position.set(0, REST.y, REST.z);
    this.rack.lift(0);
    this.rack.endLift();
  }

  /** From `atS`, if the deck is already clear. */
  start(kind: SweepKind, atS = 0): void {
    this.#kind = kind;
    this.#elapsedS = atS;
    this.#reloaded = false;
    if (kind === 'full') this.rack.beginLift();
  }

  update(dt: number): void {
    if (!this.#kind) return;
    this.#elapsedS += dt;
    const now = this.#elapsedS;
    const { upS, downS, setS, endS } = LIFTS[this.#kind];
    if (now >= endS) {
      this.rest();
      return;
    }
    this.#move(now);
    if (this.position.y < 0.4) this.rack.push(this.position.z);
    // Many steps come after `downS`, so the flag holds the reload to one per pass. It falls at
    // 1.15 s, just as the lowering starts.
    if (this.#kind === 'full' && !this.#reloaded && now >= downS) {
      this.#reloaded = true;
      this.rack.reload();
    }
    // The quotient runs past 1, as in 1 / 0.35, so this counts on `smoothStep` holding its end
    // value.
    this.rack.lift(now < downS ? smoothStep(now / upS) : 1 - smoothStep((now - downS) / setS));
  }

  #move(now: number): void {
    const { position } = this;
    if (now < 0.3) position.set(0, lerp(REST.y, DOWN_Y, smoothStep(now / 0.3)), REST.z);
    else if (now < 0.8) position.set(0, DOWN_Y, lerp(REST.z, BACK_Z, smoothStep((now - 0.3) / 0.5)));
    else if (now < 1.05) position.set(0, lerp(DOWN_Y, REST.y, smoothStep((now - 0.8) / 0.25)), BACK_Z);
    else position.set(0, REST.y, lerp(BACK_Z, REST.z, smoothStep((now - 1.05) / 0.3)));
  }
}
