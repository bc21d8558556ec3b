/*
 * Collects the colours and sound recipes of the game, most of them fixed values.
 */
import { burst, type Recipe, tone, tune } from '../../sound/recipe';

/** By seat. */
export const SIDES = [
  { name: 'Red', colour: '#e8302a', light: '#ff8a7a', dark: '#9a1712' },
  { name: 'Yellow', colour: '#ffd23f', light: '#fff2a8', dark: '#b88a00' },
] as const;

export const WHITE = '#ffffff';
export const LIGHT_BLUE = '#7fd3ff';
export const BOARD_BLUE = '#1450e0';

export const SOUNDS = {
  whoosh: [burst(900, 0.6, 0.3)],
  pop: [burst(600, 0.3, 0.4)],
  columnFull: [tone(180, 0.2, 'sine', 0.12)],
  miss: [tone(200, 0.15, 'sine', 0.12)],
  fanfare: tune([523, 659, 784, 1047], 0.45, 'triangle', 0.2, 0.12),
} satisfies Record<string, Recipe>;

/** `bounce` counts from 0. */
export const clack = (bounce: number): Recipe => [
  tone(700 - 120 * bounce, 0.06, 'square', 0.12, { glideHz: 300 }),
  burst(2200, 0.07, 0.25),
];
