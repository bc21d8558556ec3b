/*
 * Defines the game's sounds as lists of tones, two each for the plink and the buzzer, one for each
 * beat.
 */
import { type Recipe, tone } from '../../sound/recipe';

/** A part drops into the steel tray. */
export const PLINK: Recipe = [tone(1568, 0.14, 'sine', 0.12), tone(2350, 0.22, 'sine', 0.08, { at: 0.07 })];
export const BUZZER: Recipe = [tone(92, 0.55, 'sawtooth', 0.11), tone(97, 0.55, 'square', 0.06)];

export const BEAT: Recipe = [tone(980, 0.09, 'sine', 0.035)];
/**
 * Same length and wave as the plain beat, with higher other figures.
 */
export const VITAL_BEAT: Recipe = [tone(1180, 0.09, 'sine', 0.06)];
