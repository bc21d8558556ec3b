/*
 * Holds the looks of the engines' steam and sparks in two tables, and the class that sets them
 * off. `Steam` has `PartyEffects` build the sparks, puffs and paper, and then only hands things
 * on: a caller picks an entry of `PUFFS` or `SPARKS`, and `puff` or `spark` passes it with a count
 * and a place to the effect behind it.
 */
import type { Vector3 } from 'three';
import type { ParticleKind } from '../../../scene/particles';
import { PartyEffects } from '../../../scene/party';
import type { PuffKind } from '../../../scene/puffs';

export const PUFFS = {
  idle: {
    color: 0xb9b4d8,
    speed: 0.5,
    size: 0.5,
    lifeS: 2,
    spread: 0.08,
    growth: 2,
    gravity: -0.5,
    opacity: 0.4,
    up: 3,
  },
  chuff: {
    color: 0xf1ecff,
    speed: 0.9,
    size: 0.7,
    lifeS: 1.6,
    spread: 0.12,
    growth: 2.2,
    gravity: -0.6,
    opacity: 0.7,
    up: 3,
  },
  plume: {
    color: 0xffffff,
    speed: 1,
    size: 0.95,
    lifeS: 1.9,
    spread: 0.14,
    growth: 2.4,
    gravity: -0.9,
    opacity: 0.85,
    up: 4.6,
  },
  brakes: { color: 0xffffff, speed: 2.2, size: 0.5, lifeS: 0.8, spread: 0.2, growth: 2, opacity: 0.7, up: 0.4 },
} satisfies Record<string, PuffKind>;

/**
 * `satisfies` checks each entry against `ParticleKind` but keeps the exact keys, so a misspelt
 * `SPARKS.wheel` does not compile.
 */
export const SPARKS = {
  wheels: {
    color: 0xffe08a,
    color2: 0xff8a3a,
    speed: 2.2,
    lifeS: 0.55,
    size: 0.13,
    gravity: -8,
    drag: 0.8,
    upSpeed: 1.6,
    jitter: 0.3,
  },
  lamp: { color: 0x9dffc0, color2: 0x26ff5c, speed: 3.4, lifeS: 0.8, size: 0.16, gravity: -4, drag: 1.4 },
  bell: { color: 0xffe9a8, color2: 0xffb340, speed: 2.4, lifeS: 0.9, size: 0.16, gravity: -2, drag: 1.2 },
} satisfies Record<string, ParticleKind>;

const PAPER = ['#26ff5c', '#ffd400', '#ffffff', '#ff5fa8', '#33b4ff'];

/** All that the engines blow into the night, and what is thrown at them in the end. */
export class Steam extends PartyEffects {
  constructor(light: boolean) {
    super(light, { sparks: 500, puffs: 200, paper: 170, colors: PAPER, size: { width: 0.13, height: 0.22 } });
    this.puffs.daylight.set('#cfc6ff');
  }

  /**
   * The kind comes first here, but `puffs.puff` takes the place first.
   */
  puff(kind: PuffKind, count: number, at: Vector3): void {
    this.puffs.puff(at, count, kind);
  }

  spark(kind: ParticleKind, count: number, at: Vector3): void {
    this.sparks.emit(at, count, kind);
  }
}
