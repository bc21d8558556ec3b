import { type ColorRepresentation, Group, Vector3 } from 'three';
import { Confetti } from '../../../scene/confetti';
import { easeOutCubic, luck, randomAround, randomIn, sineBump } from '../../../scene/easing';
import { RisingFigures } from '../../../scene/figures';
import { glow } from '../../../scene/glow';
import { type ParticleKind, ParticlePool } from '../../../scene/particles';
import { SLOT_COLORS } from '../view';

const SPARK: ParticleKind = {
  color: '#ffe08a',
  speed: 1.5,
  lifeS: 0.75,
  size: 0.075,
  gravity: -4,
  drag: 1.2,
  upSpeed: 0.8,
};
const GLEAM: ParticleKind = { color: '#fff', speed: 0.05, lifeS: 0.5, size: 0.09, gravity: 0, drag: 1, upSpeed: 0.12 };
const DUST: ParticleKind = { color: '#6d5335', speed: 0.9, lifeS: 0.6, size: 0.2, gravity: 0, drag: 3, upSpeed: 0.3 };
const ROCKET: ParticleKind = { color: '#fff', speed: 1.7, lifeS: 1.4, size: 0.1, gravity: -1.2, drag: 1.4 };
const FLASH_S = 0.7;
const place = new Vector3();

const anyColor = (): string => SLOT_COLORS[Math.floor(SLOT_COLORS.length * luck())] ?? '#fff';

export class Effects extends Group {
  readonly #sparks: ParticlePool;
  readonly #confetti: Confetti;
  readonly figures = new RisingFigures();
  readonly #flash = glow('#fff', 1, 0);
  /** Its size, and seconds since it went off. */
  #flashed = { size: 0, s: FLASH_S };

  constructor(light: boolean) {
    super();
    this.#sparks = new ParticlePool(light ? 300 : 700);
    this.#confetti = new Confetti(light ? 120 : 320, { colors: SLOT_COLORS });
    this.add(this.#sparks, this.#confetti, this.figures, this.#flash);
  }

  sparks(at: Vector3, count: number, color: ColorRepresentation = '#ffe08a', speed = 1.5): void {
    this.#sparks.emit(place.copy(at).setZ(at.z + 0.1), count, { ...SPARK, color, speed });
  }

  dust(at: Vector3): void {
    this.#sparks.emit(at, 8, DUST);
  }

  /** One glint somewhere on a shiny or golden part. */
  gleam(at: Vector3, size: number, gold: boolean): void {
    place.set(at.x + randomAround(0.16 * size), at.y + randomAround(0.16 * size), at.z + 0.2 * size);
    this.#sparks.emit(place, 1, { ...GLEAM, color: gold ? '#ffe27a' : '#fff', size: (gold ? 0.1 : 0.07) * size });
  }

  /** A part takes its polish. */
  flash(at: Vector3, color: ColorRepresentation, size: number): void {
    this.#flash.position.copy(at).z += 0.25;
    this.#flash.material.color.set(color);
    this.#flashed = { size, s: 0 };
  }

  /** Sparks of every colour, under a jetpack. */
  exhaust(at: Vector3): void {
    this.sparks(at, 1, anyColor(), 0.8);
  }

  firework(): void {
    const side = luck() < 0.5 ? -1 : 1;
    place.set(side * randomIn(1, 2.6), randomIn(2.1, 2.9), randomIn(-1.2, -0.6));
    this.#sparks.emit(place, 60, { ...ROCKET, color: anyColor() });
  }

  /** Cannons on both sides, so far in front of the wall. */
  party(z = 1.4): void {
    for (const side of [-1, 1]) {
      const from = new Vector3(2.6 * side, 0.4, z);
      this.#confetti.cannon(from, new Vector3(-0.5 * side, 1, -0.25), 70, { speed: 6.5, spread: 0.3 });
    }
  }

  rain(): void {
    this.#confetti.rain(place.set(0, 3.4, 0.2), 2.4, 1, 5);
  }

  sweepUp(): void {
    this.#flashed.s = FLASH_S;
    this.#sparks.removeAll();
    this.#confetti.removeAll();
    this.figures.sweepUp();
  }

  update(dt: number): void {
    const { size } = this.#flashed;
    const share = Math.min(1, (this.#flashed.s += dt) / FLASH_S);
    this.#flash.visible = share < 1;
    this.#flash.material.opacity = 0.8 * sineBump(0.1 + 0.9 * share);
    this.#flash.scale.setScalar(size * (0.4 + easeOutCubic(share)));
    this.#sparks.step(dt);
    this.#confetti.step(dt);
    this.figures.update(dt);
  }
}
