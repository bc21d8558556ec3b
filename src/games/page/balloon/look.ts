/*
 * Holds the game's colours and sound recipes as plain data. The sides are indexed by seat, so
 * their order must match the seats' numbers, while gold and rain belong to neither.
 */
import { burst, type Recipe, tone, tune } from '../../sound/recipe';

/** By seat. */
export const SIDES = [
  { colour: '#ff4fa3', light: '#ffa9d3', dark: '#c2207a', word: 'pink' },
  { colour: '#2fd27a', light: '#a0f5c5', dark: '#16955a', word: 'green' },
] as const;
export const GOLD = { colour: '#ffcf3a', light: '#fff3b8', dark: '#c07a08' } as const;
export const RAIN = '#9fd8ff';

/**
 * `satisfies` checks each recipe yet keeps the exact keys, so a misspelt sound name fails to
 * compile.
 */
export const SOUNDS = {
  pop: [
    burst(2200, 0.09, 0.8, { filter: 'highpass', q: 0.7, attack: 0.002 }),
    tone(220, 0.12, 'sine', 0.35, { glideHz: 60 }),
  ],
  splat: [
    burst(600, 0.45, 0.7, { filter: 'lowpass', q: 0.8, attack: 0.004 }),
    tone(90, 0.3, 'sine', 0.4, { glideHz: 45 }),
  ],
  drip: [tone(900, 0.08, 'sine', 0.15, { glideHz: 400 })],
  miss: [tone(200, 0.15, 'sine', 0.12)],
  rain: [burst(3000, 2.6, 0.3, { q: 0.4, attack: 0.4 }), tone(140, 0.8, 'sine', 0.15, { glideHz: 90 })],
  gust: [burst(500, 2.6, 0.35, { q: 0.4, attack: 0.8 })],
  results: tune([523, 659, 784, 1047, 1319], 0.45, 'triangle', 0.2, 0.13),
} satisfies Record<string, Recipe>;
