import type { PageState } from '../frame/types';

export type Seat = 0 | 1;
export const SEATS = [0, 1] as const;
export const other = (seat: Seat): Seat => (seat ? 0 : 1);

/** From this count on, lava never cools. */
export const PERMANENT = 99;

interface Lava {
  /** Whose it is: the other seat must avoid it. */
  owner: Seat;
  /** How many more of the other seat's visits it burns. */
  left: number;
}

/** By board number. */
export type LavaMap = Readonly<Record<number, Lava>>;

export interface House {
  /** Each player's at the start. */
  lives: number;
  /** How long a single burns. */
  singleRounds: number;
}

/** One dart of the visit, as its slot shows it. */
export interface Entry {
  label: string;
  note: string;
  kind: 'claim' | 'burn' | 'bull' | 'miss';
}

export interface State extends PageState {
  house: House;
  names: readonly string[];
  lives: readonly [number, number];
  turn: Seat;
  /** Throws first in every round. */
  first: Seat;
  /** Counted from 1. */
  round: number;
  darts: readonly Entry[];
  lava: LavaMap;
  suddenDeath: boolean;
  winner: Seat | null;
}

/** Each is by `seat`, who may no longer be up in the state that it comes with. */
export type Event =
  | { type: 'start' | 'erupt' | 'miss' | 'win'; seat: Seat }
  | { type: 'claim'; seat: Seat; number: number; left: number }
  | { type: 'burn'; seat: Seat; number: number; startsSuddenDeath: boolean };
