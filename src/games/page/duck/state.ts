import type { PageState } from '../frame/types';

export interface Player {
  name: string;
  score: number;
  /** Ducks shot, of those that flew for this player. */
  hits: number;
  ducks: number;
  /** Hits in a row, now and at best. */
  streak: number;
  best: number;
}

export interface Duck {
  /** The board number that shoots it. */
  num: number;
  st: 'fly' | 'hit' | 'gone';
}

export interface State extends PageState {
  players: readonly Player[];
  /** Counted from 1. */
  round: number;
  cur: number;
  /** The go within the player's turn, from 0, and how many of its darts have shot a duck. */
  visitNo: number;
  visitHits: number;
  /** Counts the waves of a game, so that two with the same numbers are told apart. */
  waveNo: number;
  wave: readonly Duck[];
  speed: number;
  /** What is left of the go. */
  darts: number;
  /** The last dart's label. */
  lastHit: string;
}

export type Event =
  | { type: 'turn' | 'wave' | 'shot' | 'again' | 'over' }
  | { type: 'hit'; duck: number; points: number; factor: number; label: string; big: boolean }
  | { type: 'miss'; label: string }
  | { type: 'escaped'; ducks: number }
  | { type: 'bagged'; ducks: number };
