import type { BoardNumber, StackState, Wrecker } from './state';
import { ORDER } from './tower';

export const GOLD = '#ffd23f';
export const GREY = '#9a958a';
export const BRICK_GOLD = '#ffc533';
const PAINTS = ['#e8412c', '#f4c21b', '#2f7de1', '#3fae3a'] as const;

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface StackView {
  /** In board order. */
  h: readonly number[];
  /** What this dart leaves of them. */
  least: readonly number[];
  players: readonly Wrecker[];
  /** Columns that the last dart has hit. */
  hit: readonly BoardNumber[];
  /** What the dart that is being shown has earned so far, of all that it will. */
  live: { points: number; most: number; chain: number; topples: boolean } | null;
  /** What the last dart did, once it has been seen. */
  last: StackState['last'];
  party: boolean;
}

export const restingView = ({ h, players, last, over }: StackState): StackView => ({
  h,
  least: h,
  players,
  hit: [],
  live: null,
  last,
  party: over,
});

/** Blocks side by side or one on another never share a colour, all round the ring. */
export const paintOf = (place: number, level: number): string => PAINTS[(place + level) % PAINTS.length] ?? '';

export const isGold = ({ golds }: { golds: readonly BoardNumber[] }, place: number, level: number): boolean =>
  level === 0 && golds.includes(ORDER[place] ?? 0);

export const tallest = ({ start }: Pick<StackState, 'start'>): number => Math.max(4, ...start);
