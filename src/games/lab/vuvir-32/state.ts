import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';

export type Difficulty = 'harbour' | 'estuary' | 'opensea';
/** Which scores count as Gold. */
export type Favourite = 'both' | '32' | '40';
/** What a score is worth when the visit stops on it. */
export type Berth = 'gold' | 'silver' | 'bronze' | 'open' | 'aground';
export type Decided = 'points' | 'golds' | 'darts' | 'sudden';

export interface Mooring {
  result: Berth;
  /** The score that was left: 1 or less when the boat ran aground. */
  berth: number;
  pts: number;
}

export interface Sailing extends Mooring {
  tide: number;
  darts: number;
}

/** Of the regular rounds alone: a sudden death changes none of it. */
export interface Skipper {
  name: string;
  color: string | null;
  pts: number;
  gold: number;
  silver: number;
  bronze: number;
  open: number;
  aground: number;
  darts: number;
  /** Thrown in the visits that ended on Gold. */
  goldDarts: number;
  /** Darts that could have left Gold, and those that did. */
  litChances: number;
  litHits: number;
  log: Sailing[];
}

export type HarbourEvent =
  | { t: 'round'; round: number; rounds: number; tide: number; order: number[] }
  | { t: 'visit'; seat: number; tide: number; vid: number; sudden: boolean; first: boolean }
  | { t: 'lights'; seat: number; rem: number; berths: number[]; shown: boolean; lit: string[] }
  | {
      t: 'dart';
      seat: number;
      code: string;
      value: number;
      before: number;
      rem: number;
      /** Its place in the visit, from 1. */
      n: number;
      /** One dart could have left Gold. */
      lit: boolean;
      tide: number;
      aground?: true;
      gold?: true;
    }
  | { t: 'anchor'; seat: number; rem: number; darts: number }
  | ({ t: 'berth'; seat: number; why: 'aground' | 'gold' | 'darts' | 'anchor'; sudden: boolean } & Sailing)
  | { t: 'sudden'; seats: number[]; n: number; tide: number }
  | { t: 'over'; winner: number; how: Decided; stamps: number };

export interface HarbourState extends LabState {
  diff: Difficulty;
  /** The range that Tides are dealt from. */
  lo: number;
  hi: number;
  /** Darts a visit. */
  allowed: number;
  fav: Favourite;
  lightsOn: boolean;
  /** The score left is shown while a visit runs. */
  sum: boolean;
  rounds: number;
  /** The Tides to come, shuffled, and the place of the next. */
  deck: number[];
  deckI: number;
  players: Skipper[];
  round: number;
  /** This round's throwing order, and whose visit runs, by place in it or in the sudden death. */
  order: number[];
  pos: number;
  /** The score that everybody starts from in this round. */
  tide: number;
  /** Where the boats of this round lie, by seat. */
  moored: Record<number, Mooring>;
  phase: 'play' | 'sudden' | 'over';
  sudden: PlayOff | null;
  /** Counts visits. */
  vid: number;
  /** What is left of the Tide. */
  rem: number;
  /** The visit's shot labels. */
  visit: string[];
  lastVisit: (Sailing & { seat: number; codes: string[] }) | null;
  winner: number | null;
  how: Decided | null;
  events: HarbourEvent[];
}
