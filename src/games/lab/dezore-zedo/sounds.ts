import type { MomentSounds } from '../kit/sounds';

/** What each moment sounds like. With a scene its callbacks play these, else the events do. */
export const SOUNDS = {
  pump: [['click']],
  inflate: [['slide']],
  miss: [['oops']],
  leak: [['whoosh'], ['oops', 200]],
  patch: [['pop'], ['chime', 150]],
  thud: [['thud'], ['whoosh', 120]],
  card: [['tick']],
  cards: [['chime']],
  chair: [['slide']],
  nobody: [['chime']],
  launch: [['victory']],
  raspberry: [['oops'], ['buzz', 200]],
  reveal: [['sparkle']],
  tie: [['drum']],
} satisfies Record<string, MomentSounds>;

export type MomentSound = keyof typeof SOUNDS;
