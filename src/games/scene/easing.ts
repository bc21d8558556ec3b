import { clamp } from '../../common/numbers';
import { mulberry32, type Random } from '../../common/random';

export const lerp = (from: number, to: number, share: number): number => from + (to - from) * share;

export function smoothStep(progress: number): number {
  const t = clamp(progress, 0, 1);
  return t * t * (3 - 2 * t);
}

export const easeOutCubic = (progress: number): number => 1 - (1 - clamp(progress, 0, 1)) ** 3;

/** Passes 1 on its way and comes back to it. */
export function easeOutBack(progress: number, overshoot = 2.2): number {
  const t = clamp(progress, 0, 1) - 1;
  return 1 + (overshoot + 1) * t ** 3 + overshoot * t * t;
}

export const easeInOutQuad = (t: number): number => (t < 0.5 ? 2 * t * t : 1 - (2 - 2 * t) ** 2 / 2);

export const sineBump = (t: number): number => (t <= 0 || t >= 1 ? 0 : Math.sin(Math.PI * t));

/** One step towards a target that takes the same time at any frame rate. */
export const approach = (value: number, target: number, rate: number, dt: number): number =>
  lerp(value, target, 1 - Math.exp(-rate * dt));

export const wrapAngle = (radians: number): number => Math.atan2(Math.sin(radians), Math.cos(radians));

/** The yaw that faces a character along a direction on the ground. */
export const heading = (dx: number, dz: number): number => Math.atan2(-dz, dx);

/** For whatever only shows. Not Math.random: online, both devices share that stream, and one of them may draw no scene. */
export const luck: Random = mulberry32(Date.now());

export const randomIn = (low: number, high: number): number => lerp(low, high, luck());

export const randomAround = (reach: number): number => randomIn(-reach, reach);

/** True on about `perSecond` frames of each second. */
export const happens = (perSecond: number, dt: number): boolean => luck() < perSecond * dt;

/** A repeatable value in 0..1 for whole-number inputs. */
export function hashNoise(a: number, b = 0, c = 0): number {
  const wave = Math.sin(12.9898 * a + 78.233 * b + 37.719 * c) * 43758.5453;
  return wave - Math.floor(wave);
}

/** For scenery that looks scattered but is the same at every launch. */
export function seededRandom(seed: number): Random {
  let state = seed;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}
