import type { PageState } from '../frame/types';

/** The outer bull, the bullseye, and the line behind them: the course after its twenty numbers. */
export const OUTER = 21;
export const BULLSEYE_STEP = 22;
export const STEPS = 23;

export interface Runner {
  /** The horse's name, and the player's. */
  horse: string;
  player: string;
  /** The step that the horse stands on, from 1 to `STEPS`. */
  pos: number;
  darts: number;
}

/** A dart of the visit. `kind` is the bed, or the bull, that moved the horse; X when nothing did. */
export interface Entry {
  label: string;
  kind: 'S' | 'D' | 'T' | 'B' | 'X';
}

export interface State extends PageState {
  finish: 'outer' | 'bull';
  ends: 'round' | 'first';
  runners: readonly Runner[];
  cur: number;
  darts: readonly Entry[];
  /** Counted from 1. */
  round: number;
  /** Seats in the order in which they crossed the line. */
  finishers: readonly number[];
  /** The round in which the first horse crossed. */
  endRound: number | null;
}

/** Each is about a seat, who may no longer be the one to throw in the state that it comes with. */
export type Event = { seat: number } & (
  | { type: 'off' | 'miss' | 'again' | 'next' | 'race-over' | 'over' }
  | { type: 'gain'; steps: number; bed: string; treble: boolean }
  | { type: 'crossed'; place: number }
);
