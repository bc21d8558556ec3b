import { type ColorRepresentation, Group, Vector3 } from 'three';
import { Confetti } from '../../../scene/confetti';
import { randomAround, randomIn } from '../../../scene/easing';
import { ParticlePool } from '../../../scene/particles';
import { PuffPool } from '../../../scene/puffs';
import { COLOURS } from '../logic';

const at = new Vector3();
const way = new Vector3();

const SPARKS = { speed: 1.4, lifeS: 0.8, size: 0.13, gravity: -2.5, drag: 1.6, upSpeed: 1, jitter: 0.2 };
const GLEAM = { ...SPARKS, color: '#ffc94a', color2: '#fff', speed: 0.4, upSpeed: 0.5, gravity: -0.5, jitter: 0.7 };
const DUST = { color: '#d8c4a8', speed: 0.9, size: 0.22, lifeS: 0.7, spread: 0.12, gravity: 0.2, opacity: 0.55 };
const MOTES = { color: '#ffe3b0', speed: 0.06, lifeS: 4, size: 0.05, gravity: 0.01, drag: 0.2 };

/** Sparks, dust and paper. */
export class Effects extends Group {
  readonly #sparks: ParticlePool;
  readonly #dust: PuffPool;
  readonly #paper: Confetti;

  constructor(light: boolean) {
    super();
    this.#sparks = new ParticlePool(light ? 200 : 500);
    this.#dust = new PuffPool(light ? 30 : 70);
    this.#paper = new Confetti(light ? 160 : 420, { colors: [...COLOURS, '#ffffff', '#ffc94a'] });
    this.add(this.#sparks, this.#dust, this.#paper);
  }

  burst(x: number, y: number, z: number, count: number, color: ColorRepresentation, speed = 1): void {
    this.#sparks.emit(at.set(x, y, z), count, { ...SPARKS, color, color2: '#fff4c0', speed: speed * SPARKS.speed });
  }

  gleam(x: number, y: number, z: number): void {
    this.#sparks.emit(at.set(x, y, z), 1, GLEAM);
  }

  mote(): void {
    this.#sparks.emit(at.set(randomAround(3.2), randomIn(0.5, 4), randomIn(-1, 2)), 1, MOTES);
  }

  puff(x: number, y: number, z: number, count: number): void {
    this.#dust.puff(at.set(x, y + 0.05, z), count, DUST);
  }

  cannon(x: number, count: number): void {
    this.#paper.cannon(at.set(x, 0.75, 2.2), way.set(-0.32 * Math.sign(x), 1, -0.16), count, {
      speed: 8.5,
      spread: 0.5,
    });
  }

  rain(): void {
    this.#paper.rain(at.set(randomAround(4), 4.6, randomIn(-0.6, 2)), 0.5, 1);
  }

  sweepUp(): void {
    this.#paper.removeAll();
  }

  update(dt: number): void {
    this.#sparks.step(dt);
    this.#dust.step(dt);
    this.#paper.step(dt);
  }
}
