/*
 * Collects the look and sound of the game: the two sides' names and colours, and recipes that are
 * plain data, put together here and played elsewhere. The order of the sides matters, since seats
 * index into them.
 */
import { range } from '../../../common/numbers';
import { burst, type Recipe, tone, tune } from '../../sound/recipe';

/** By seat. */
export const SIDES = [
  { captain: 'Captain Red', fleet: 'RED', colour: '#e8443a', light: '#ff9a86', dark: '#8a2a20' },
  { captain: 'Captain Blue', fleet: 'BLUE', colour: '#3a8fe8', light: '#9fd0ff', dark: '#1d4f8a' },
] as const;

export const GOLD = '#f2c14e';
export const AMBER = '#e0a43a';
export const KRAKEN_GREEN = '#7ad6a6';

/**
 * A short helper for the deep sounds: one burst through a low-pass filter, optionally swelling
 * more slowly or starting later.
 */
const low = (hz: number, seconds: number, volume: number, attack = 0.005, at = 0) =>
  burst(hz, seconds, volume, { filter: 'lowpass', q: 0.7, attack, at });

export const SOUNDS = {
  boom: [low(420, 1, 0.7), tone(85, 0.6, 'sine', 0.5, { glideHz: 30 })],
  bigBoom: [low(260, 1.8, 0.9), tone(60, 1.2, 'sine', 0.5, { glideHz: 30 }), low(200, 2.5, 0.35, 0.3, 0.3)],
  splash: [burst(900, 0.7, 0.45, { q: 0.6, attack: 0.01 }), tone(320, 0.25, 'sine', 0.1, { glideHz: 120 })],
  squawk: range(0, 2).flatMap((cry) => {
    // Three cries, the gaps shrinking from 0.14 to 0.12 seconds. They start at 1400, 1700 and 2000
    // Hz and all glide to 2400, so each rises less than the one before.
    const at = [0, 0.14, 0.26][cry];
    return [
      tone(1400 + 300 * cry, 0.12, 'sawtooth', 0.12, { glideHz: 2400, at }),
      burst(2600, 0.1, 0.2, { q: 3, attack: 0.005, at }),
    ];
  }),
  rum: tune([523, 659, 784], 0.18, 'triangle', 0.16, 0.11),
  treasure: tune([784, 988, 1175, 1568], 0.25, 'triangle', 0.18, 0.09),
  thunder: [low(120, 2.4, 0.5, 0.05)],
  kraken: [tone(48, 3, 'sawtooth', 0.22, { glideHz: 30 }), low(140, 3, 0.8, 0.4)],
  win: tune([523, 659, 784, 1047], 0.5, 'triangle', 0.2, 0.14),
} satisfies Record<string, Recipe>;
