import type { PageState } from '../frame/types';
import type { Cell, Grid, Seat } from './grid';

/** One dart of the visit, as its slot shows it. */
export interface Entry {
  label: string;
  note: string;
  kind: 'drop' | 'double' | 'treble' | 'win' | 'bull' | 'miss';
}

export interface State extends PageState {
  names: readonly string[];
  /** The games that it takes to win the match. */
  bestOf: number;
  grid: Grid;
  /** The board number over each column. */
  nums: readonly number[];
  turn: Seat;
  /** Who threw first in this game, and in the match. */
  starter: Seat;
  matchStarter: Seat;
  darts: readonly Entry[];
  wins: readonly [number, number];
  /** Counted from 1. */
  game: number;
  winLine: readonly Cell[] | null;
  winner: Seat | null;
}

/** Each is about the seat whose turn it is in the state that it comes with. */
export type Event =
  | { type: 'flipping' | 'flip-won' | 'drop-in' | 'shuffle' | 'column-full' | 'miss' | 'board-full' | 'new-game' }
  | { type: 'pop'; column: number }
  | { type: 'double-drop'; number: number }
  | { type: 'four'; takesMatch: boolean };
