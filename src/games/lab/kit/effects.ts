/*
 * Holds a table of ready-made sound recipes, put together from tones, noises and tunes once, when
 * the module loads, and shared by whoever plays them. The layers of one entry are set apart by
 * `at`, and those without it carry no offset of their own. Only `drum` is computed: beats 0 to 9
 * give ten noises, with `at` running from 0 to 0.63 and the second argument growing from 0.08 to
 * 0.17. The keys double as the names by which a sound is asked for.
 */
import { range } from '../../../common/numbers';
import { noise, type Recipe, tone, tune } from '../../sound/recipe';

/** The lab's sounds, by name. */
export const SFX = {
  boom: [tone(90, 0.5, 'sine', 0.25, { glideHz: 40 }), noise(0.35, 0.18)],
  hit: [
    noise(0.5, 0.22),
    tone(140, 0.4, 'sawtooth', 0.08, { glideHz: 60 }),
    tone(520, 0.5, 'sine', 0.05, { at: 0.15, glideHz: 380 }),
  ],
  splash: [noise(0.45, 0.1, { highPassHz: 1200 })],
  already: [noise(0.15, 0.05, { highPassHz: 2000 })],
  short: [noise(0.3, 0.06, { highPassHz: 1500 }), tone(200, 0.3, 'sine', 0.05, { glideHz: 120 })],
  fanfare: tune([523, 659, 784, 1046], 0.22, 'square', 0.06, 0.11),
  whoosh: [noise(0.6, 0.12, { highPassHz: 600 })],
  ping: [tone(1320, 0.5, 'sine', 0.1), tone(1980, 0.4, 'sine', 0.04, { at: 0.05 })],
  drone: [tone(110, 1.2, 'sawtooth', 0.04, { glideHz: 140 })],
  dive: [tone(1400, 0.9, 'sine', 0.07, { glideHz: 300 })],
  sunk: [tone(70, 1.4, 'sawtooth', 0.08, { at: 0.2, glideHz: 55 }), noise(0.8, 0.06, { at: 0.1, highPassHz: 300 })],
  drum: range(0, 9).map((beat) => noise(0.08, 0.08 + 0.01 * beat, { at: 0.07 * beat, highPassHz: 200 })),
  victory: tune([523, 659, 784, 659, 784, 1046], 0.3, 'square', 0.07, 0.15),
  pop: [tone(880, 0.12, 'square', 0.08, { glideHz: 1400 })],
  tick: [tone(1800, 0.04, 'square', 0.04)],
  chime: [tone(988, 0.6, 'sine', 0.09), tone(1318, 0.6, 'sine', 0.06, { at: 0.08 })],
  buzz: [tone(110, 0.35, 'square', 0.07)],
  cheer: [noise(1.2, 0.08, { highPassHz: 800 }), tone(660, 0.3, 'triangle', 0.05, { at: 0.1 })],
  coin: [tone(988, 0.08, 'square', 0.06), tone(1318, 0.25, 'square', 0.06, { at: 0.08 })],
  bell: [tone(1568, 1.2, 'sine', 0.09), tone(784, 1.2, 'sine', 0.05)],
  thud: [tone(70, 0.25, 'sine', 0.2, { glideHz: 45 })],
  slide: [tone(300, 0.5, 'triangle', 0.07, { glideHz: 900 })],
  sparkle: tune([1568, 1976, 2349, 2637], 0.25, 'sine', 0.04, 0.06),
  oops: [
    tone(400, 0.25, 'triangle', 0.08, { glideHz: 200 }),
    tone(300, 0.35, 'triangle', 0.08, { at: 0.2, glideHz: 150 }),
  ],
  whistle: [tone(2200, 0.5, 'sine', 0.06, { glideHz: 2600 })],
  horn: [tone(220, 0.8, 'sawtooth', 0.07), tone(277, 0.8, 'sawtooth', 0.05)],
  click: [tone(1200, 0.03, 'square', 0.04)],
} satisfies Record<string, Recipe>;

/**
 * Stays a union of the exact keys because the table is checked with `satisfies`; annotated as a
 * Record it would widen to string, and a misspelt name would compile. A new entry extends it by
 * itself.
 */
export type Effect = keyof typeof SFX;
/** One of the lab's sounds, or a game's own. */
export type Sound = Effect | Recipe;
