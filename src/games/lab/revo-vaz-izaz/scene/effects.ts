/*
 * Gives the stall's particle effects their looks, so that callers name only a place and a few
 * strengths. Each method fills one shared vector with the place and hands it to the sparks, puffs
 * or paper of the base class.
 */
import { type ColorRepresentation, Vector3 } from 'three';
import { randomAround } from '../../../scene/easing';
import { PartyEffects } from '../../../scene/party';
import { CREAM, GOLD, MINT, PINK, RED } from './layout';

/**
 * Shared by the methods below, and filled afresh for every emission.
 */
const at = new Vector3();

/** Sparkles, flour and paper. */
export class Effects extends PartyEffects {
  constructor(light: boolean) {
    super(light, { sparks: 400, puffs: 150, paper: 150, colors: [PINK, RED, CREAM, MINT, GOLD] });
  }

  sparkle(x: number, y: number, z: number, count: number, color: ColorRepresentation = '#fff2b0', speed = 1): void {
    this.sparks.emit(at.set(x, y, z), count, {
      color,
      color2: '#ffffff',
      speed: 1.1 * speed,
      upSpeed: 0.9,
      lifeS: 0.9,
      size: 0.1,
      gravity: -1.8,
      drag: 1.2,
      jitter: 0.4,
    });
  }

  puff(
    x: number,
    y: number,
    z: number,
    count: number,
    color: ColorRepresentation = '#fff',
    speed = 1,
    size = 0.3,
  ): void {
    const kind = { color, speed: 1.6 * speed, size, lifeS: 0.9, spread: 0.18, gravity: 0.3 };
    this.puffs.puff(at.set(x, y, z), count, kind);
  }

  /** Flour all over the stall. */
  burst(x: number, y: number, z: number): void {
    const cloud = { color: '#fffdf8', speed: 4.2, lifeS: 1.7, spread: 0.4, growth: 2.4, opacity: 0.95, up: 0.9 };
    this.puffs.puff(at.set(x, y, z), 46, { ...cloud, size: 0.62 });
    // A second cloud, smaller, faster and a little higher. Its speed comes after the spread and so
    // replaces the 4.2.
    this.puffs.puff(at.set(x, y + 0.3, z), 30, { ...cloud, size: 0.35, speed: 6.5 });
  }

  rain(): void {
    this.paper.rain(at.set(randomAround(3.2), 3.7, 0.8), 0.6, 2);
  }

  cannon(x: number): void {
    // Shoots upwards and leans towards the middle from either side: at x = 3 the direction's x is
    // -0.3.
    this.paper.cannon(at.set(x, 0.4, 1.6), new Vector3(-0.1 * x, 1, -0.1), 40, { speed: 6, spread: 0.7 });
  }
}
