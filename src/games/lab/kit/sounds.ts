import type { Effect, Sound } from './effects';

/** What one moment sounds like: effects, each with the milliseconds after which it starts. */
export type MomentSounds = readonly (readonly [effect: Effect, afterMs?: number])[];

interface Player {
  sfx(...effects: Effect[]): void;
  later(ms: number, action: () => void): void;
}

export function playSounds(ctx: Player, sounds: MomentSounds, afterMs = 0): void {
  for (const [effect, ms = 0] of sounds) {
    if (ms + afterMs) ctx.later(ms + afterMs, () => ctx.sfx(effect));
    else ctx.sfx(effect);
  }
}

/** For a scene's calls that are only heard. */
export const sounding =
  (ctx: { sfx(...sounds: Sound[]): void }) =>
  (...sounds: Sound[]) =>
  () =>
    ctx.sfx(...sounds);
