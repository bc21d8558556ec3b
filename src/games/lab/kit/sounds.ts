import type { Sound } from './effects';

/** What one moment sounds like: each with the milliseconds after which it starts. */
export type MomentSounds = readonly (readonly [sound: Sound, afterMs?: number])[];

interface Player {
  sfx(...sounds: Sound[]): void;
  later(ms: number, action: () => void): void;
}

export function playSounds(ctx: Player, sounds: MomentSounds, afterMs = 0): void {
  for (const [sound, ms = 0] of sounds) {
    if (ms + afterMs) ctx.later(ms + afterMs, () => ctx.sfx(sound));
    else ctx.sfx(sound);
  }
}

/** For a scene's calls that are only heard. */
export const sounding =
  (ctx: { sfx(...sounds: Sound[]): void }) =>
  (...sounds: Sound[]) =>
  () =>
    ctx.sfx(...sounds);
