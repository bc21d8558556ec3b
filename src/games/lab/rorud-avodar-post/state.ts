import type { LabState } from '../kit/types';

export type Difficulty = 'town' | 'country' | 'night';
/** A village's number, or the sorting office. */
export type Stop = number | 'depot';
export type Kind = 'village' | 'depot' | 'sudden';
export type Decided = 'score' | 'found' | 'firsts' | 'sudden';
/** By number: how many visits, and how many of them delivered. */
export type DeliveryMap = Readonly<Record<string, readonly [visits: number, deliveries: number]>>;
/** A visit that delivered. */
export type Flag = readonly [village: number, seat: number];

/** Where the next game's round goes on. */
export interface Carry {
  pos?: number;
  /** A shuffled list of all numbers, and the place of the next one. */
  night?: { list: readonly number[]; i: number } | null;
}

/** The way from where a dart landed to the stop. */
export interface Direction {
  kind: 'coast' | 'here' | 'cw' | 'acw' | 'across';
  /** The number hit; 0 for a miss. */
  hit: number;
  /** None from the coast road. */
  doors?: number;
  text: string;
}

export interface Visit {
  /** Shot labels; "—" for one that was not thrown. */
  darts: string[];
  delivered: boolean;
  /** The dart that delivered, from 0. */
  dartIdx: number | null;
  pts: number;
  dirs: Direction[];
  /** The stop's fields are lit. */
  glow: boolean;
}

/** Sudden death counts in `sdRound` and `sdScore` alone. */
export interface Postie {
  name: string;
  score: number;
  /** Village visits that delivered, and those that did with the first dart. */
  found: number;
  firsts: number;
  stopsPlayed: number;
  /** The numbers, from 1, of the darts that delivered, added up. */
  deliverDarts: number;
  nextDoorHits: number;
  /** Points at the sorting office. */
  depot: number;
  map: DeliveryMap;
  /** The last sudden-death round that this player took part in, and its points. */
  sdRound: number;
  sdScore: number;
}

interface AtStop {
  seat: number;
  kind: Kind;
  n: Stop;
}

export type DartKind = 'depot' | 'deliver' | 'extra' | 'next' | 'coast' | 'wrong';

export type PostEvent =
  | { t: 'stop'; kind: Kind; n: Stop; order: number[]; idx: number; of: number }
  | { t: 'sudden'; seats: number[]; round: number }
  | ({ t: 'visit'; first: boolean; glow: boolean } & AtStop)
  | {
      t: 'dart';
      seat: number;
      n: Stop;
      /** Its place in the visit, from 0. */
      k: number;
      /** The number hit; 25 for either bull, 0 for a miss. */
      seg: number;
      mult: number;
      pts: number;
      kind: DartKind;
      /** This dart included. */
      delivered: boolean;
      /** Off the stop, with whether it shows at once. */
      dir?: Direction;
      showDir: boolean;
      /** This dart lights the stop's fields. */
      glowOn: boolean;
    }
  | { t: 'skip'; seat: number; left: number }
  | ({
      t: 'visitEnd';
      pts: number;
      delivered: boolean;
      why: 'darts' | 'next';
      /** Return to sender: a parcel that nobody took. */
      rts: boolean;
      /** Kept back until now. */
      dirs: Direction[];
      flash: boolean;
    } & AtStop)
  | { t: 'halfway'; played: number; of: number }
  | { t: 'over'; winner: number; how: Decided };

export interface PostState extends LabState {
  diff: Difficulty;
  /** Village stops in this game. */
  len: number;
  carryOn: boolean;
  /** Weak villages first. */
  weak: boolean;
  /** Stops are read out. */
  read: boolean;
  stops: number[];
  /** The village stop in play; -1 before the first. */
  si: number;
  /** Stops begun so far, of every kind: who throws first goes round by it. */
  stopCount: number;
  kind: Kind | 'over';
  /** After the end, the last one played. */
  stop: Stop;
  order: number[];
  pos: number;
  /** Counts visits. */
  vid: number;
  visit: Visit | null;
  flags: Flag[];
  /** Village stops at which everybody has thrown. */
  played: number[];
  sd: { seats: number[]; n: number } | null;
  /** Villages already drawn for sudden death. */
  sdUsed: number[];
  players: Postie[];
  /** What the device keeps when the game ends. */
  /** Null in an online match. */
  carryOut: Carry | null;
  winner: number | null;
  how: Decided | null;
  events: PostEvent[];
}
