import type { ClassState, RaisedEvent } from '../kit/class/teams';

/** How many digits a number has. With 2, the third dart is a second try at the ones. */
export type Size = 2 | 3 | 4;
export type Kind = 'closest' | 'biggest' | 'smallest';

/** What every team of a round is after. */
export interface Card {
  round: number;
  kind: Kind;
  /** Drawn for every kind, so that a seed deals the same cards whatever the mix. */
  target: number;
  /** The thousands digit of a number of four, dealt and not thrown. */
  starter: number | null;
}

/** Wild: a bull, the best digit for its place. Dropped: a miss, the worst. */
export interface Digit {
  digit: number;
  kind: 'normal' | 'wild' | 'dropped';
  /** A bullseye, which also scores. */
  bull: boolean;
}

export interface Entry {
  team: number;
  value: number;
  /** Lower is better. */
  measure: number;
  bang: boolean;
  digits: number[];
}

export type Ranked = Pick<Entry, 'team' | 'value' | 'measure'> & { rank: number };

interface RoundRow extends Ranked {
  /** For its rank, without the Bang on. */
  points: number;
  bang: boolean;
  /** The team's points after the round. */
  total: number;
}

/** The two numbers of a second try. */
export interface Tries {
  cands: [number, number];
  measures: [number, number];
  keep: 0 | 1;
}

export type PlacesEvent =
  | RaisedEvent
  | { t: 'card'; card: Card; size: Size; first: boolean }
  | { t: 'visit'; team: number; round: number; throwers: number[]; starter: number | null; pos: number }
  | ({
      t: 'dart';
      team: number;
      dart: number;
      /** Its place on the stage, where the starter has the first. */
      slot: number;
      /** The power of ten. */
      place: number;
      placeName: string;
      /** A second try at the ones. */
      second: boolean;
      bonus: number;
      /** The team's points after it. */
      score: number;
      skipped: boolean;
      label: string;
      thrower: number;
    } & Digit)
  | ({ t: 'second'; team: number; kind: Kind; target: number } & Tries)
  | ({ t: 'number'; kind: Kind; target: number; board: Ranked[] } & Omit<Entry, 'digits'>)
  | ({ t: 'round'; rows: RoundRow[]; points: number[] } & Card)
  | { t: 'over'; winners: number[]; round: number };

export interface PlacesState extends ClassState {
  size: Size;
  mix: 'closest' | 'mixed';
  /** The place value chart helps. */
  chart: boolean;
  /** The teams as they throw this round, and who of them is up. */
  order: number[];
  pos: number;
  /** This visit's. */
  digits: number[];
  darts: Digit[];
  // By team.
  points: number[];
  firsts: number[];
  bangs: number[];
  bulls: number[];
  wilds: number[];
  drops: number[];
  card: Card;
  cards: Card[];
  /** The round's numbers so far, as they were thrown. */
  board: Entry[];
  history: { round: number; card: Card; rows: RoundRow[] }[];
  last: Omit<Entry, 'digits'> | null;
  winners: number[] | null;
  events: PlacesEvent[];
}
