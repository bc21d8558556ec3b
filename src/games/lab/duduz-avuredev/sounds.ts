/*
 * Assigns to each moment of the game the kit's sounds that accompany it.
 */
import type { MomentSounds } from '../kit/sounds';

export const SOUNDS = {
  light: [['pop'], ['chime', 120]],
  shield: [['ping']],
  sweep: [['splash']],
  puff: [['whoosh']],
  snuff: [['short']],
  crack: [['already'], ['slide', 200]],
  web: [['dive']],
  ahead: [['cheer']],
  behind: [['oops']],
  dash: [['horn'], ['drum', 500]],
  dawn: [['bell'], ['bell', 600]],
  moths: [['sparkle']],
  cackle: [['drone']],
  trip: [['thud'], ['oops', 180]],
  tick: [['tick']],
} satisfies Record<string, MomentSounds>;

/**
 * Follows the table's keys, which `satisfies` keeps exact while it checks the entries.
 */
export type SoundName = keyof typeof SOUNDS;
