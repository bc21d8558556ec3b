/*
 * Builds the recipes that the show plays by name, each a plain list of tones and bursts with its
 * own start times. They are put together once, when the module loads, and nothing sounds until a
 * recipe is handed to the player of sounds. Two helpers take a start time, so that one ring or one
 * beat can be laid down twice within a recipe.
 */
import { burst, type Recipe, tone, tune } from '../../sound/recipe';

/**
 * Five pairs of tones, 0.09 apart. The pitch alternates between 920 and 1150 Hz, and a quieter
 * sine doubles each an octave higher. `ring(0.75)` therefore starts its last pair at 1.11.
 */
const ring = (at: number) => [
  ...[0, 0.09, 0.18, 0.27, 0.36].flatMap((later, index) => [
    tone(index % 2 ? 1150 : 920, 0.1, 'triangle', 0.13, { at: at + later }),
    tone(index % 2 ? 2300 : 1840, 0.07, 'sine', 0.04, { at: at + later }),
  ]),
];
/**
 * The burst follows the tone at half its volume, so a softer beat keeps the same balance: 0.32
 * gives a burst of 0.16.
 */
const thump = (at: number, volume: number) => [
  tone(62, 0.22, 'sine', volume, { at, glideHz: 38 }),
  burst(90, 0.14, 0.5 * volume, { filter: 'lowpass', at }),
];

/**
 * `satisfies` checks every entry as a Recipe and still keeps the exact keys, so a misspelt name
 * fails to compile. In `roll`, the bursts swell from 0.08 to 0.26, the last at 0.825, well before
 * the studio's reveal at 1700 ms.
 */
export const SOUNDS = {
  pick: [...tune([392, 523, 659], 0.3, 'triangle', 0.12, 0.08), burst(5000, 0.2, 0.05, { at: 0.16 })],
  nothing: [tone(170, 0.2, 'triangle', 0.14, { glideHz: 110 })],
  /** Under a box that is about to open. */
  roll: [
    ...Array.from({ length: 16 }, (_, beat) =>
      burst(240, 0.07, 0.08 + 0.012 * beat, { filter: 'lowpass', at: 0.055 * beat }),
    ),
    tone(110, 0.95, 'sawtooth', 0.025, { glideHz: 220 }),
  ],
  /** A small amount has gone: good news. */
  blue: [tone(520, 0.18, 'triangle', 0.12), ...tune([660, 784, 1046], 0.35, 'triangle', 0.1, 0.07)],
  red: [
    tone(220, 0.3, 'triangle', 0.12),
    tone(208, 0.7, 'sawtooth', 0.05, { glideHz: 104 }),
    burst(300, 0.5, 0.12, { filter: 'lowpass' }),
  ],
  /** One of the great amounts has gone. */
  disaster: [
    tone(233, 0.5, 'sawtooth', 0.08),
    tone(220, 0.5, 'sawtooth', 0.08, { at: 0.32 }),
    tone(196, 1.3, 'sawtooth', 0.09, { at: 0.64, glideHz: 98 }),
    burst(200, 1.4, 0.25, { filter: 'lowpass', attack: 0.1 }),
  ],
  phone: [...ring(0), ...ring(0.75)],
  offer: [
    ...[294, 370, 440, 587].map((hz) => tone(hz, 1.1, 'triangle', 0.07)),
    tone(73, 1.2, 'sine', 0.3),
    burst(5000, 0.5, 0.05, { filter: 'highpass' }),
  ],
  tick: [tone(1400, 0.05, 'square', 0.035), tone(700, 0.05, 'square', 0.03, { at: 0.02 })],
  heart: [...thump(0, 0.5), ...thump(0.24, 0.32)],
  deal: [
    ...tune([523, 659, 784, 1046], 0.45, 'triangle', 0.14, 0.09),
    ...[1046, 1318, 1568].map((hz) => tone(hz, 1.2, 'triangle', 0.07, { at: 0.4 })),
    burst(6000, 0.9, 0.08, { filter: 'highpass', at: 0.4 }),
  ],
  nodeal: [
    burst(140, 0.5, 0.4, { filter: 'lowpass' }),
    tone(196, 0.25, 'square', 0.05),
    tone(147, 0.6, 'square', 0.06, { at: 0.16 }),
  ],
  swap: [
    tone(330, 0.3, 'triangle', 0.12),
    tone(280, 0.9, 'sine', 0.1, { glideHz: 840 }),
    burst(1800, 0.9, 0.08, { attack: 0.3 }),
  ],
  win: [
    ...tune([523, 523, 523, 698, 880, 1046], 0.4, 'triangle', 0.14, 0.13),
    ...[523, 698, 880, 1046].map((hz) => tone(hz, 1.8, 'triangle', 0.07, { at: 0.8 })),
    burst(3200, 2.4, 0.14, { q: 0.4, attack: 0.3, at: 0.6 }),
  ],
} satisfies Record<string, Recipe>;
