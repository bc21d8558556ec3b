import { type MomentSounds, playSounds } from '../kit/sounds';

/** What each moment sounds like. With a scene its callbacks play these, else the events do. */
export const SOUNDS = {
  shhh: [['whoosh'], ['click', 350]],
  coin: [['coin']],
  chime: [['chime']],
  sparkle: [['sparkle']],
  away: [['tick'], ['tick', 120], ['tick', 240], ['chime', 380]],
  creak: [['thud']],
  ahh: [['oops']],
  achoo: [['splash'], ['sparkle']],
  lullaby: [['sparkle'], ['chime', 300]],
  egg: [['bell']],
  badges: [['fanfare']],
  off: [['drum']],
  win: [['cheer'], ['victory', 600]],
} satisfies Record<string, MomentSounds>;

export type MomentSound = keyof typeof SOUNDS;

export const sound = (ctx: Parameters<typeof playSounds>[0], moment: MomentSound): void =>
  playSounds(ctx, SOUNDS[moment]);

/** Gems ring the finer, the later the dart. */
export const clink = (dart: number): MomentSound => (['coin', 'chime', 'sparkle'] as const)[dart - 1] ?? 'coin';
