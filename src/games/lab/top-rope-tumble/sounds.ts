import type { Effect } from '../kit/effects';

/** Effects, each with the milliseconds after which it starts. */
type Moment = readonly (readonly [effect: Effect, afterMs?: number])[];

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
} satisfies Record<string, Moment>;

interface Player {
  sfx(...effects: Effect[]): void;
  later(ms: number, action: () => void): void;
}

export function sound(ctx: Player, moment: keyof typeof SOUNDS, afterMs = 0): void {
  for (const [effect, ms = 0] of SOUNDS[moment] as Moment) {
    if (ms + afterMs) ctx.later(ms + afterMs, () => ctx.sfx(effect));
    else ctx.sfx(effect);
  }
}
