import { range } from '../../../common/numbers';
import { burst, type Recipe, tone } from '../../sound/recipe';

const chord = (seconds: number, at = 0) => [
  ...[587, 740, 880].map((hz) => tone(hz, seconds, 'triangle', 0.055, { at, glideHz: hz * 1.02 })),
  burst(1800, seconds, 0.05, { at }),
];

/** A steam whistle: one blast, and a short and a long one. */
export const WHISTLE: Recipe = chord(0.55);
export const TWO_WHISTLES: Recipe = [...chord(0.22), ...chord(0.75, 0.32)];

/** The sheep's opinion of it. */
export const BAA: Recipe = range(0, 8).map((beat) =>
  tone(beat % 2 ? 392 : 466, 0.11, 'sawtooth', 0.055, { at: 0.065 * beat, glideHz: beat % 2 ? 370 : 415 }),
);

/** Iron on iron. */
export const BRAKES: Recipe = [tone(2900, 0.7, 'sawtooth', 0.018, { glideHz: 2100 }), burst(3200, 0.7, 0.06, { q: 6 })];

/** Three puffs from the chimney. */
export const CHUFF: Recipe = range(0, 2).map((beat) => burst(620 - 60 * beat, 0.16, 0.16, { at: 0.13 * beat }));
