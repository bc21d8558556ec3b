import { type MomentSounds, playSounds } from '../kit/sounds';

/** What each moment sounds like. With a scene its callbacks play these, else the events do. */
export const SOUNDS = {
  slam: [['hit'], ['cheer', 250]],
  bodySlam: [['boom'], ['cheer', 250]],
  thud: [['thud']],
  clothesline: [['whoosh'], ['thud', 90]],
  topRope: [['drum']],
  splash: [['splash'], ['boom'], ['bell', 300]],
  tumble: [['whoosh']],
  land: [['sunk'], ['cheer', 150]],
  ropes: [['slide']],
  climb: [['click'], ['sparkle', 120]],
  runIn: [['cheer'], ['fanfare', 200]],
  bell: [['bell']],
  win: [['victory']],
  confetti: [['pop']],
} satisfies Record<string, MomentSounds>;

export const sound = (ctx: Parameters<typeof playSounds>[0], moment: keyof typeof SOUNDS, afterMs = 0): void =>
  playSounds(ctx, SOUNDS[moment], afterMs);
