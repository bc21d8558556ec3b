/*
 * Ties each named moment to a list of sound cues and plays the chosen list through the kit's
 * playSounds.
 */
import { type MomentSounds, playSounds } from '../kit/sounds';

/** What each moment sounds like. With a scene its callbacks play these, else the events do. */
export const SOUNDS = {
  clank: [['thud'], ['click', 120], ['click', 220]],
  swap: [['pop'], ['slide', 120]],
  shiny: [['sparkle']],
  gold: [['chime'], ['sparkle', 200]],
  bolt: [['tick']],
  rattle: [['coin']],
  ding: [['bell']],
  spanner: [['click'], ['click', 90], ['click', 180], ['ping', 300]],
  zap: [['boom'], ['ping', 80], ['sparkle', 160]],
  jet: [['whoosh']],
  clamp: [['thud']],
  hum: [['drone']],
  eyes: [['fanfare']],
  spark: [['fanfare']],
  parade: [['drum']],
  firework: [['boom']],
  win: [['victory'], ['cheer', 600]],
} satisfies Record<string, MomentSounds>;

/**
 * The table uses satisfies rather than a type annotation, so its exact keys survive and an
 * unlisted moment fails to compile.
 */
export type MomentSound = keyof typeof SOUNDS;

export const sound = (ctx: Parameters<typeof playSounds>[0], moment: MomentSound): void =>
  playSounds(ctx, SOUNDS[moment]);
