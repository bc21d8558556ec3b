import type { PageState } from '../frame/types';
import type { Paint } from './paint';

export type Seat = 0 | 1;
export const SEATS = [0, 1] as const;
export const other = (seat: Seat): Seat => (seat ? 0 : 1);

export type Kind = 'pop' | 'own' | 'mega' | 'gold' | 'rain' | 'drip' | 'miss';

/** One dart of the visit, as its slot shows it. */
export interface Entry {
  label: string;
  note: string;
  kind: Kind;
}

export interface State extends PageState {
  names: readonly string[];
  rounds: number;
  turn: Seat;
  /** Throws first in every round. */
  first: Seat;
  /** Counted from 1. */
  round: number;
  darts: readonly Entry[];
  /** The last dart is thrown, and the board is about to be counted. */
  revealing: boolean;
  /** As the last dart left it, with all that still moves. Never changed: the studio steps a copy. */
  paint: Paint;
  /** Percent by seat, counted once at the end. */
  coverage: readonly [number, number];
  /** Null also for a draw. */
  winner: Seat | null;
}

/** Each is by `seat`, who may no longer be up in the state that it comes with. */
export type Event =
  | { type: 'start' | 'miss' | 'drip' | 'reveal' | 'over'; seat: Seat }
  | { type: 'rain'; seat: Seat; washes: boolean }
  | { type: 'round'; seat: Seat; round: number }
  | {
      type: 'pop';
      seat: Seat;
      kind: 'pop' | 'own' | 'mega' | 'gold';
      number: number;
      balloon: number;
      /** Of the splat that follows, in board units. */
      radius: number;
      flightMs: number;
    };
