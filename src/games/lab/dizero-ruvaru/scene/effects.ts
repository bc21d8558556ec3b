/*
 * Sends sparks, puffs and paper to the emitters held by the base class. Callers give plain
 * coordinates, and each method writes them into the shared vector `at` before passing it on. That
 * vector holds one position at a time, so nothing here may rely on it between calls.
 */
import { type ColorRepresentation, Vector3 } from 'three';
import { randomAround, randomIn } from '../../../scene/easing';
import { PartyEffects } from '../../../scene/party';
import { COLOURS } from '../logic';
import { CANNON_Z } from './layout';

const at = new Vector3();
const way = new Vector3();

const SPARKS = { speed: 1.4, lifeS: 0.8, size: 0.13, gravity: -2.5, drag: 1.6, upSpeed: 1, jitter: 0.2 };
/**
 * The spread comes first so that the later keys win: a gleam keeps the life, size and drag of a
 * spark but starts slower and falls more gently.
 */
const GLEAM = { ...SPARKS, color: '#ffc94a', color2: '#fff', speed: 0.4, upSpeed: 0.5, gravity: -0.5, jitter: 0.7 };
const DUST = { color: '#d8c4a8', speed: 0.9, size: 0.22, lifeS: 0.7, spread: 0.12, gravity: 0.2, opacity: 0.55 };
const MOTES = { color: '#ffe3b0', speed: 0.06, lifeS: 4, size: 0.05, gravity: 0.01, drag: 0.2 };

/** Sparks, dust and paper. */
export class Effects extends PartyEffects {
  constructor(light: boolean) {
    super(light, { sparks: 500, puffs: 70, paper: 420, colors: [...COLOURS, '#ffffff', '#ffc94a'] });
  }

  burst(x: number, y: number, z: number, count: number, color: ColorRepresentation, speed = 1): void {
    // `speed` is a factor, not a speed: 2 gives 2.8. It must follow the spread to replace the
    // plain 1.4.
    this.sparks.emit(at.set(x, y, z), count, { ...SPARKS, color, color2: '#fff4c0', speed: speed * SPARKS.speed });
  }

  gleam(x: number, y: number, z: number): void {
    this.sparks.emit(at.set(x, y, z), 1, GLEAM);
  }

  mote(): void {
    this.sparks.emit(at.set(randomAround(3.2), randomIn(0.5, 4), randomIn(-1, 2)), 1, MOTES);
  }

  puff(x: number, y: number, z: number, count: number): void {
    this.puffs.puff(at.set(x, y + 0.05, z), count, DUST);
  }

  cannon(x: number, count: number): void {
    // The minus sign aims the paper inwards: from x = 2.95 it flies along (-0.32, 1, -0.16), which
    // is up, to the middle and away from the audience.
    this.paper.cannon(at.set(x, 0.75, CANNON_Z), way.set(-0.32 * Math.sign(x), 1, -0.16), count, {
      speed: 8.5,
      spread: 0.5,
    });
  }

  rain(): void {
    this.paper.rain(at.set(randomAround(4), 4.6, randomIn(-0.6, 2)), 0.5, 1);
  }
}
