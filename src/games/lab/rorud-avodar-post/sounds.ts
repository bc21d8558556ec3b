import { noise, type Recipe, tone } from '../../sound/recipe';
import type { MomentSounds } from '../kit/sounds';

const cry = (at: number, hz: number) => [
  tone(hz, 0.16, 'sawtooth', 0.06, { at, glideHz: hz * 0.78 }),
  tone(hz * 1.5, 0.14, 'square', 0.025, { at, glideHz: hz * 1.2 }),
];

/** The goose has words with the postie. */
export const HONK: Recipe = [...cry(0, 420), ...cry(0.2, 470), ...cry(0.36, 400)];

/** A rubber stamp: wood on paper. */
export const STAMP: Recipe = [
  tone(95, 0.22, 'sine', 0.26, { glideHz: 50 }),
  noise(0.09, 0.16),
  noise(0.2, 0.05, { at: 0.16, highPassHz: 900 }),
];

/** Two toots of a small van. */
export const TOOT: Recipe = [0, 0.17].flatMap((at) => [
  tone(466, 0.12, 'square', 0.045, { at }),
  tone(587, 0.12, 'square', 0.035, { at }),
]);

/** Somebody else's door. */
export const KNOCKS: MomentSounds = [['thud'], ['thud', 180]];
