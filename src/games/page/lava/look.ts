/*
 * Gives the colours of the two seats and the sounds of the duel's events as plain data. SIDES is
 * indexed by seat number, so its order must match the seats, and the recipes are built once when
 * the module loads.
 */
import { burst, type Recipe, tone, tune } from '../../sound/recipe';

/** By seat. */
export const SIDES = [
  { colour: '#ff7a1a', light: '#ffc46b', dark: '#5a2208' },
  { colour: '#33b4ff', light: '#a6ebff', dark: '#123a5a' },
] as const;

/**
 * In the win recipe the tune is shifted by 0.9, to begin after the rumble; a note without a time
 * of its own counts as 0.
 */
export const SOUNDS = {
  claim: [burst(1400, 0.5, 0.35, { q: 0.8, attack: 0.01 }), tone(120, 0.4, 'sawtooth', 0.12, { glideHz: 60 })],
  burn: [
    burst(700, 1.2, 0.6, { filter: 'lowpass', q: 0.7, attack: 0.01 }),
    burst(3000, 0.35, 0.4, { filter: 'highpass', q: 1, attack: 0.005 }),
    tone(1760, 0.25, 'triangle', 0.18, { at: 0.06 }),
    tone(2350, 0.25, 'triangle', 0.18, { at: 0.11 }),
    tone(2960, 0.25, 'triangle', 0.18, { at: 0.16 }),
  ],
  eruption: [
    burst(160, 2.6, 0.9, { filter: 'lowpass', q: 0.8, attack: 0.02 }),
    tone(70, 1.4, 'sine', 0.5, { glideHz: 32 }),
    burst(900, 1.4, 0.3, { q: 0.5, attack: 0.2 }),
  ],
  suddenDeath: [
    tone(55, 2, 'sawtooth', 0.25, { glideHz: 40 }),
    burst(120, 2, 0.8, { filter: 'lowpass', q: 0.8, attack: 0.05 }),
  ],
  miss: [tone(180, 0.15, 'sine', 0.15)],
  win: [
    burst(300, 3, 0.7, { filter: 'lowpass', q: 0.7, attack: 0.05 }),
    tone(90, 2.5, 'sine', 0.3, { glideHz: 40 }),
    ...tune([523, 659, 784, 1047], 0.5, 'triangle', 0.2, 0.14).map((note) => ({ ...note, at: 0.9 + (note.at ?? 0) })),
  ],
} satisfies Record<string, Recipe>;
