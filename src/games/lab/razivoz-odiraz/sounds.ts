/*
 * Lists the sounds of each kitchen moment, each with an optional delay so that one moment can
 * sound in steps. Chopping builds its list from the number of pieces: two strokes for each, never
 * fewer than two, 70 apart, so 3 pieces tick from 0 to 350.
 */
import { range } from '../../../common/numbers';
import type { MomentSounds } from '../kit/sounds';

/** The high points of the kitchen's moments. */
export type Impact =
  | 'station'
  | 'chop'
  | 'sizzle'
  | 'flambe'
  | 'served'
  | 'wobbled'
  | 'splat'
  | 'smash'
  | 'drop'
  | 'woof'
  | 'nothing'
  | 'gong'
  | 'panic'
  | 'won'
  | 'lost';

/**
 * The panic's ticks follow its drum at 500, 590 and so on up to 950.
 */
export const SOUNDS: Record<Impact, MomentSounds> = {
  station: [['click']],
  chop: [['tick']],
  sizzle: [['splash']],
  flambe: [['splash'], ['whoosh', 120]],
  served: [['bell'], ['cheer', 250]],
  wobbled: [['pop']],
  splat: [['slide'], ['splash', 200]],
  smash: [['already'], ['thud']],
  drop: [['cheer', 300]],
  woof: [['pop'], ['pop', 160]],
  nothing: [['oops']],
  gong: [['chime'], ['bell', 200]],
  panic: [['drum'], ...range(0, 5).map((beat) => ['tick', 500 + 90 * beat] as const)],
  won: [['victory'], ['cheer', 600], ['sparkle', 600]],
  lost: [['horn'], ['oops', 700], ['splash', 700]],
};

/** A knife on a board, for so many pieces. */
export const chopping = (pieces: number): MomentSounds =>
  range(0, Math.max(2, 2 * pieces) - 1).map((stroke) => ['tick', 70 * stroke] as const);
