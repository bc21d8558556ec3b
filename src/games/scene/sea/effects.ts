/*
 * Gathers the scene's puffs, sparks, firework stars and ripples into one group with fixed budgets.
 * Callers ask for a splash, a boom or a burst, which is broken up into requests to the pools.
 * Nothing moves until `update` passes the frame's time step to all four, so it has to run every
 * frame.
 */
import { type ColorRepresentation, Group, IcosahedronGeometry, MeshBasicMaterial, Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { happens, randomIn } from '../easing';
import { type ParticleKind, ParticlePool } from '../particles';
import { PiecePool } from '../pieces';
import { type PuffKind, PuffPool } from '../puffs';
import { Ripples } from './ripples';

const DROPS = { color: 0xffffff, color2: 0x9fe6f2, gravity: -11, drag: 0.6, jitter: 0.25 };
const FIRE = { color: 0xffb62e, color2: 0xff5a1a, gravity: -6, drag: 1.5, jitter: 0.3 };

export const PUFFS = {
  muzzle: { color: 0xf2ede2, speed: 0.9, size: 0.55, lifeS: 0.9, growth: 1.6, opacity: 0.8 },
  trail: { color: 0xf7f2e8, speed: 0.08, size: 0.26, lifeS: 0.6, spread: 0.05, growth: 1.4, opacity: 0.5 },
  contrail: { color: 0xffffff, speed: 0.05, size: 0.2, lifeS: 0.9, spread: 0.05, growth: 1.6, opacity: 0.6 },
  blast: { color: 0x5f5854, speed: 1.9, size: 0.8, lifeS: 1.3, spread: 0.3, growth: 1.5, opacity: 0.7, up: 1.2 },
  fireball: {
    color: 0xff9a2e,
    speed: 1.3,
    size: 1.25,
    lifeS: 0.5,
    spread: 0.3,
    growth: 1.2,
    opacity: 1,
    additive: true,
  },
  smoke: {
    color: 0x5d5a5c,
    speed: 0.16,
    size: 0.42,
    lifeS: 2.2,
    spread: 0.12,
    growth: 2.4,
    gravity: -1.1,
    opacity: 0.5,
    up: 2,
  },
  column: {
    color: 0xffffff,
    speed: 1,
    size: 0.34,
    lifeS: 0.85,
    spread: 0.1,
    growth: 1.1,
    gravity: 9,
    up: 6.5,
    opacity: 0.95,
  },
  foam: { color: 0xf2ffff, speed: 0.9, size: 0.5, lifeS: 0.8, spread: 0.25, growth: 1.2, gravity: 1.2, opacity: 0.85 },
  wake: { color: 0xffffff, speed: 0.35, size: 0.26, lifeS: 1.1, spread: 0.07, growth: 1.3, opacity: 0.7, up: 0 },
} satisfies Record<string, PuffKind>;

export const SPARKS = {
  tracer: { color: 0xff9a2e, speed: 0.15, lifeS: 0.3, size: 0.26, gravity: 0, drag: 1 },
} satisfies Record<string, ParticleKind>;

/**
 * Scratch point for `splash` and `boom`, which set its height themselves so that the caller's
 * vector stays unchanged.
 */
const origin = new Vector3();

/** Everything that flies, smokes and splashes. */
export class Effects extends Group {
  readonly puffs: PuffPool;
  readonly ripples = new Ripples();
  readonly #sparks: ParticlePool;
  /** Solid, because light alone would pale against the bright sky. */
  readonly #stars: PiecePool;

  constructor(light: boolean) {
    super();
    this.puffs = new PuffPool(light ? 110 : 220);
    this.#sparks = new ParticlePool(light ? 500 : 1100);
    this.#stars = new PiecePool(
      new IcosahedronGeometry(0.1, 0),
      new MeshBasicMaterial(),
      light ? 120 : 300,
      (star, dt) => {
        // `multiplyScalar` returns the velocity itself, so drag is applied first and the pull
        // downwards is then taken from the same vector.
        star.velocity.multiplyScalar(1 - 1.5 * dt).y -= 1.6 * dt;
        // The size holds at 1 while `lifeS` is 0.625 or more and follows it below that. The floor
        // of 0.01 keeps the scale from reaching zero.
        star.scale.setScalar(clamp(1.6 * star.lifeS, 0.01, 1));
      },
    );
    this.add(this.ripples, this.puffs, this.#sparks, this.#stars);
  }

  puff(kind: PuffKind, count: number, at: Vector3): void {
    this.puffs.puff(at, count, kind);
  }

  spark(kind: ParticleKind, count: number, at: Vector3): void {
    this.#sparks.emit(at, count, kind);
  }

  splash(at: Vector3, size = 1): void {
    origin.copy(at).setY(0.15);
    // A throw's height goes with the square of its speed, so the root makes the fountain grow
    // roughly in step with `size`. At size 4 the drops' upward speed doubles to 11.2, while their
    // number rises fourfold to 136.
    const tall = Math.sqrt(size);
    this.puff({ ...PUFFS.column, speed: 1.1 * tall }, Math.ceil(13 * size), origin);
    this.puff(PUFFS.foam, Math.ceil(7 * size), origin);
    this.spark(
      { ...DROPS, speed: 1.7 * size, upSpeed: 5.6 * tall, lifeS: 1.1, size: 0.13 },
      Math.round(34 * size),
      origin,
    );
    this.ripples.spread(at, 1.3 * size);
  }

  boom(at: Vector3, size = 1): void {
    // Starts higher above the water than a splash. Fire and spray share this point, and the
    // ripples spread from the caller's own point.
    origin.copy(at).setY(0.35);
    this.puff(PUFFS.fireball, Math.ceil(9 * size), origin);
    this.puff(PUFFS.blast, Math.ceil(11 * size), origin);
    this.spark({ ...FIRE, speed: 5 * size, upSpeed: 2.4, lifeS: 0.85, size: 0.22 }, Math.ceil(44 * size), origin);
    this.spark({ ...DROPS, speed: 1.9 * size, upSpeed: 6, lifeS: 1, size: 0.14 }, Math.ceil(32 * size), origin);
    this.ripples.spread(at, 1.8 * size);
  }

  /** A burst of two colours, high up. */
  firework(at: Vector3, color: ColorRepresentation, color2: ColorRepresentation, count = 60): void {
    for (let star = 0; star < count; star++) {
      const piece = this.#stars.take(randomIn(1.1, 1.7));
      // An exhausted pool ends the burst early with fewer stars; the flash below still shows.
      if (!piece) break;
      piece.position.copy(at);
      // Random directions at nearly equal speeds make the stars open as a hollow ball.
      piece.velocity.randomDirection().multiplyScalar(randomIn(3.6, 4.6));
      // Odd stars take the first colour and even ones the second, so the default 60 split evenly.
      piece.color.set(star % 2 ? color : color2);
    }
    this.puff({ color: 0xffffff, speed: 0, additive: true, size: 2.2, lifeS: 0.25, spread: 0 }, 1, at);
  }

  /** Now and then, from wherever something sails or burns. */
  mayPuff(kind: PuffKind, perSecond: number, dt: number, at: Vector3): void {
    // A call releases one puff at most, so the real rate cannot exceed the frame rate however high
    // `perSecond` is.
    if (happens(perSecond, dt)) this.puff(kind, 1, at);
  }

  sweepUp(): void {
    // Clears by ageing: one step of 99 seconds is far beyond the longest `lifeS` defined here,
    // 2.2. A kind meant to live longer than that would need another way out.
    this.puffs.step(99);
    this.#sparks.step(99);
    this.#stars.removeAll();
    this.ripples.sweepUp();
  }

  update(dt: number): void {
    this.puffs.step(dt);
    this.#sparks.step(dt);
    this.#stars.step(dt);
    this.ripples.step(dt);
  }
}
