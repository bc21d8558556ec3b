import type { MomentSounds } from '../kit/sounds';

/** What each moment sounds like, in the scene and without one. */
export const SOUNDS = {
  bell: [['bell']],
  beam: [['horn'], ['chime']],
  spark: [['ping']],
  outer: [['coin']],
  bull: [['whoosh'], ['sparkle'], ['splash', 300]],
  miss: [['splash']],
  fullBeam: [['horn'], ['horn', 260], ['horn', 520], ['sparkle', 520]],
  sail: [['slide']],
  home: [['whistle'], ['cheer']],
  medal: [['fanfare']],
  party: [['victory'], ['cheer', 600]],
} satisfies Record<string, MomentSounds>;
