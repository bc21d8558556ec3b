/*
 * Keeps four sources of short-lived effects, for sparks, puffs, confetti and rising text, as
 * children of one group. Callers ask for an effect at a place, and `update` then moves all four on
 * by the frame's time. Their sizes are set once, in the constructor, where `light` picks the
 * smaller ones.
 */
import { Group, Vector3 } from 'three';
import { Confetti } from '../../../scene/confetti';
import { RisingFigures } from '../../../scene/figures';
import { type ParticleKind, ParticlePool } from '../../../scene/particles';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import type { Side } from '../state';
import { GOLD, placeX, WHITE } from './layout';

const SPARK = { speed: 2.6, lifeS: 1, size: 0.09, gravity: -3, drag: 1.5 };
/**
 * Keys after the spread win, so a blast flies at 4.2 instead of 2.6 but keeps the shared life,
 * size, gravity and drag.
 */
export const SPARKS = {
  gold: { ...SPARK, color: GOLD, color2: '#fff6c8' },
  blast: { ...SPARK, color: '#ff8a2a', color2: '#fff0d0', speed: 4.2, upSpeed: 1.5 },
} satisfies Record<string, ParticleKind>;

export const PUFFS = {
  air: { color: 0xffffff, speed: 1.6, size: 0.5, lifeS: 1, spread: 0.5, gravity: -0.4, opacity: 0.5 },
  flash: { color: 0xffffff, speed: 0, size: 4.5, lifeS: 0.4, spread: 0, additive: true, opacity: 1 },
  dust: { color: 0x9aa4b8, speed: 1, size: 0.4, lifeS: 0.9, spread: 0.4, gravity: 0, opacity: 0.5 },
} satisfies Record<string, PuffKind>;

/**
 * Scratch vector for the calls below: what it holds lasts only until the next of them overwrites
 * it.
 */
const at = new Vector3();

export class Effects extends Group {
  readonly #sparks: ParticlePool;
  readonly #puffs: PuffPool;
  readonly #confetti: Confetti;
  readonly #figures = new RisingFigures(4);

  constructor(light: boolean) {
    super();
    this.#sparks = new ParticlePool(light ? 200 : 420);
    this.#puffs = new PuffPool(light ? 30 : 60);
    this.#confetti = new Confetti(light ? 60 : 160, { colors: [GOLD, '#fff6c8', WHITE, '#ff8a5a'] });
    this.add(this.#sparks, this.#puffs, this.#confetti, this.#figures);
  }

  spark(kind: ParticleKind, count: number, x: number, y: number, z: number): void {
    this.#sparks.emit(at.set(x, y, z), count, kind);
  }

  puff(kind: PuffKind, count: number, x: number, y: number, z: number, sideways = 0): void {
    this.#puffs.puff(at.set(x, y, z), count, kind, sideways);
  }

  /** For a new Champion, from the ceiling. */
  celebrate(x: number): void {
    this.#confetti.rain(at.set(x, 3.2, 0.2), 1.5, 90);
  }

  /** A dart's score, beside whoever threw it. */
  pop(side: Side, text: string, color: string): void {
    // The text stands nearer the middle than the thrower: 0.43 * 1.38 puts it at x = -0.59 for
    // side 0 and 0.59 for side 1.
    this.#figures.rise(text, at.set(0.43 * placeX(side), 1.2, 0.6), { color, size: 0.5, seconds: 1.4, by: 0.4 });
  }

  /**
   * Sparks and puffs are not cleared here; their kinds above last a second at most.
   */
  sweepUp(): void {
    this.#confetti.removeAll();
    this.#figures.sweepUp();
  }

  update(dt: number): void {
    this.#sparks.step(dt);
    this.#puffs.step(dt);
    this.#confetti.step(dt);
    this.#figures.update(dt);
  }
}
