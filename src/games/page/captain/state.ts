import type { PageState } from '../frame/types';

export type Seat = 0 | 1;
export type Kind = 'rowboat' | 'sloop' | 'brig' | 'frigate' | 'flagship';
/** The part of a number that a boat lies on: every bed, the treble, the double or the inner single. */
export type Berth = 'ALL' | 'T' | 'D' | 'IS';

export interface Boat {
  /** Its place in the order of placing. */
  id: number;
  owner: Seat;
  type: Kind;
  /** A flagship's two, the anticlockwise one first; one for any other. */
  nums: readonly number[];
  ring: Berth;
  /** The hits that sink it. */
  hp: number;
  hits: number;
  /** Dragged down by the Kraken. */
  kraken: boolean;
}

/** One dart of a visit, as its slot shows it. */
export interface Entry {
  label: string;
  note: string;
  kind: 'hit' | 'own' | 'air' | 'repair' | 'miss';
}

export interface State extends PageState {
  names: readonly string[];
  /** Red's fleet, then blue's, the sturdiest first. */
  ships: readonly Boat[];
  turn: Seat;
  /** This visit's. */
  darts: readonly Entry[];
  winner: Seat | null;
  /** Who threw first. */
  first: Seat;
  /** Completed visits. */
  turns: number;
}

/** Where a ball comes down: on a boat, in a bed, or beyond the board. */
export type Target = { boat: number } | { segment: number; ring: 'IS' | 'T' | 'OS' | 'D' } | null;

/** `by` is the seat that threw. */
export type Event = { by: Seat } & (
  | { type: 'sail' | 'won' }
  | { type: 'splash'; target: Target }
  | { type: 'hit'; target: { boat: number }; sunk: boolean }
  | { type: 'treasure'; boats: readonly number[] }
  | { type: 'rum'; boat: number | null }
  | { type: 'kraken'; boats: readonly number[] }
);
