/*
 * Lists the beach's high points and gives the sounds for each as plain data; nothing is played
 * here.
 */
import type { MomentSounds } from '../kit/sounds';

/** The high points of the beach's moments. */
export type Impact =
  | 'knock'
  | 'nipped'
  | 'skewer'
  | 'sandbag'
  | 'full'
  | 'splash'
  | 'wave'
  | 'march'
  | 'spent'
  | 'flag'
  | 'tip'
  | 'pour'
  | 'high'
  | 'castle'
  | 'picnic'
  | 'gull'
  | 'spawn';

/**
 * The Record over Impact makes the compiler refuse a missing or unknown key, so a new impact needs
 * both a place in the union and an entry here.
 */
export const SOUNDS: Record<Impact, MomentSounds> = {
  knock: [['click'], ['tick', 60]],
  nipped: [['pop'], ['slide', 120]],
  skewer: [['pop'], ['pop', 140], ['sparkle', 300]],
  sandbag: [['thud']],
  full: [['already']],
  splash: [['splash']],
  wave: [['whoosh'], ['splash', 250]],
  march: [['tick']],
  spent: [['short']],
  flag: [['oops']],
  tip: [['ping']],
  pour: [['splash'], ['whoosh']],
  high: [['bell']],
  castle: [['fanfare'], ['cheer', 600]],
  picnic: [['chime'], ['coin', 400], ['coin', 700]],
  gull: [['whistle']],
  spawn: [['splash']],
};
