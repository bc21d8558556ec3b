/*
 * Keeps the scene's short-lived effects in one group: sparks, smoke and chalk puffs, paper, rising
 * figures and a flash. The trigger methods only start something in objects made once with the
 * group; update then has to pass the frame's time to all of them to move them on. Several triggers
 * build their position in one shared vector.
 */
import { Group, Vector3 } from 'three';
import { Confetti } from '../../../scene/confetti';
import { randomAround } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { Flash } from '../../../scene/glow';
import { type ParticleKind, ParticlePool } from '../../../scene/particles';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import { BOARD, GOLD, HEARTH } from './layout';

const PAPER = ['#ffd23a', '#43e36a', '#ff6fae', '#3fb6ff', '#ffffff', '#ff8a3a'];
const SPARK: ParticleKind = { color: GOLD, speed: 2.4, lifeS: 0.9, size: 0.12, gravity: -2.5, drag: 1.6 };
const EMBER: ParticleKind = {
  color: '#ffa040',
  speed: 0.3,
  lifeS: 2,
  size: 0.05,
  gravity: 0.1,
  drag: 0.3,
  upSpeed: 0.7,
  jitter: 0.8,
};
const SMOKE: PuffKind = { color: 0x8a8278, speed: 0.5, size: 0.34, lifeS: 1.3, spread: 0.3, up: 0.7 };
const CHALK: PuffKind = { color: 0xe8e6dc, speed: 0.5, size: 0.09, lifeS: 0.8, spread: 1.6, opacity: 0.4 };
const OVERHEAD = new Vector3(0, 5.4, 0.8);

/**
 * Overwritten by each trigger that uses it, so its value holds only until the next one. Copying
 * into it also leaves the caller's vector unchanged.
 */
const place = new Vector3();

export class Effects extends Group {
  readonly #sparks: ParticlePool;
  readonly #puffs: PuffPool;
  readonly #paper: Confetti;
  readonly #figures = new RisingFigures(4);
  readonly #flash = new Flash();

  /**
   * A light scene gets pools of at most half the full size, such as 160 sparks instead of 420.
   */
  constructor(light: boolean) {
    super();
    this.#sparks = new ParticlePool(light ? 160 : 420);
    this.#puffs = new PuffPool(light ? 20 : 40);
    this.#paper = new Confetti(light ? 90 : 240, { colors: PAPER });
    this.add(this.#sparks, this.#puffs, this.#paper, this.#figures, this.#flash);
  }

  sparks(at: Vector3, count: number, speed: number, color: string): void {
    // The later keys override those of SPARK. The upward speed is a quarter of the speed, so 4
    // gives 1.
    this.#sparks.emit(at, count, { ...SPARK, color, speed, upSpeed: speed / 4 });
  }

  /** Rises along a lantern. */
  sparkle({ x, y, z }: Vector3, color: string): void {
    place.set(x + randomAround(0.45), y + randomAround(0.5), z);
    this.#sparks.emit(place, 1, { ...EMBER, color, size: 0.09, lifeS: 1 });
  }

  ember(): void {
    this.#sparks.emit(HEARTH, 1, EMBER);
  }

  smoke(at: Vector3): void {
    this.#puffs.puff(place.copy(at).setY(at.y + 0.4), 8, SMOKE);
  }

  chalkDust(): void {
    this.#puffs.puff(place.set(BOARD.x, BOARD.y - 0.2, BOARD.z + 0.3), 5, CHALK);
  }

  confetti(count: number, x = 0, reach = 4): void {
    // The copy keeps OVERHEAD itself from being moved by setX.
    this.#paper.rain(place.copy(OVERHEAD).setX(x), reach, count);
  }

  figure(text: string, at: Vector3, color = GOLD): void {
    this.#figures.rise(text, place.copy(at).setY(at.y + 0.55), { size: 0.85, color, seconds: 1.5, by: 0.5 });
  }

  flash(at: Vector3, strength = 1): void {
    this.#flash.burst(at, strength);
  }

  /**
   * Clears the figures and the flash only; sparks, puffs and paper already in the air are left to
   * finish.
   */
  sweepUp(): void {
    this.#figures.sweepUp();
    this.#flash.level = 0;
  }

  /** Nothing of an undone moment stays in the air. */
  removeAll(): void {
    this.sweepUp();
    for (const pool of [this.#sparks, this.#puffs, this.#paper]) pool.removeAll();
  }

  update(dt: number): void {
    this.#flash.update(dt);
    this.#sparks.step(dt);
    this.#puffs.step(dt);
    this.#paper.step(dt);
    this.#figures.update(dt);
  }
}
