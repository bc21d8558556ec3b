/*
 * Defines the game's sounds as short synthesized recipes, mixed with names of stock effects.
 * Moments look theirs up in a table, while a cast or a crackle is built anew on each call.
 */
import { range } from '../../../common/numbers';
import { luck } from '../../scene/easing';
import { type Recipe, tone, tune } from '../../sound/recipe';
import type { Sound } from '../kit/effects';
import type { RuneKey } from './runes';

const NOTES: Record<RuneKey, number> = { sun: 784, wave: 659, leaf: 587, flame: 523, moon: 880 };

const GLOW: Recipe = [tone(262, 1, 'sine', 0.16), tone(524, 0.8, 'sine', 0.05)];
const SIGH: Recipe = [tone(180, 0.4, 'triangle', 0.05, { at: 0.1, glideHz: 120 })];
const HARP: Recipe = tune([523, 659, 784, 1046, 1318], 0.5, 'triangle', 0.07, 0.07);
const CREAK: Recipe = [tone(140, 0.6, 'sawtooth', 0.04, { glideHz: 90 })];
/**
 * Three falling notes 0.38 apart, so the last one starts at 3 × 0.38 = 1.14 and slides down from
 * 294 to 262 Hz.
 */
const TROMBONE: Recipe = [
  ...tune([392, 370, 349], 0.35, 'sawtooth', 0.05, 0.38),
  tone(294, 0.9, 'sawtooth', 0.05, { at: 1.14, glideHz: 262 }),
];

/** What the moments sound like. With a scene its callbacks play these, else the events do. */
export const SOUNDS = {
  glow: [GLOW],
  nothing: ['thud', SIGH],
  solve: [HARP],
  star: ['bell', 'sparkle'],
  bolts: ['slide', 'thud'],
  lid: [CREAK, 'fanfare'],
  gutter: ['drone'],
  broken: [TROMBONE],
} satisfies Record<string, readonly Sound[]>;

/** Each rune rings its own note. */
export function castSound(rune: RuneKey | null): Sound[] {
  if (!rune) return ['whoosh', 'click'];
  const hz = NOTES[rune];
  // The note with a quieter one an octave above, such as 784 and 1568 Hz for the sun, both
  // slightly after the whoosh.
  const chime: Recipe = [tone(hz, 0.35, 'triangle', 0.11, { at: 0.05 }), tone(2 * hz, 0.2, 'sine', 0.03, { at: 0.05 })];
  return ['whoosh', chime, 'click'];
}

export const crackle = (): Recipe =>
  range(0, 4).map((spark) => tone(2400 + 1600 * luck(), 0.04, 'square', 0.015, { at: 0.035 * spark }));
