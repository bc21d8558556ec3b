import { burst, type Recipe, tone } from '../../sound/recipe';
import type { MomentSounds } from '../kit/sounds';

/** A crackle of sparks. */
export const ZAP: Recipe = [
  ...[0, 0.05, 0.09, 0.15, 0.2].map((at) => burst(2600 + 9000 * at, 0.05, 0.16, { at, q: 0.8 })),
  tone(95, 0.28, 'sawtooth', 0.07, { glideHz: 60 }),
];

/** What the workshop sounds like, in 2D as in 3D. */
export const SOUNDS = {
  neon: [['buzz']],
  dials: [['drum']],
  up: [['slide']],
  drain: [['dive'], ['splash', 250]],
  clunk: [['thud']],
  pull: [['drone']],
  pulled: [['click']],
  miss: [['already']],
  lock: [['boom'], ['victory', 300]],
  soClose: [['oops']],
  flat: [['sunk']],
  alarm: [['horn']],
  steam: [['whoosh']],
  party: [['fanfare'], ['cheer', 500]],
} satisfies Record<string, MomentSounds>;
