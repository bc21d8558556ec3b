import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';
import type { HousePlayer, HouseVisit } from './house';

export type First = 'players' | 'house' | 'alt';
export type Side = 'players' | 'house';
export type How = 'house' | 'legs' | 'average' | 'bull';
type VisitEnd = 'done' | 'bust' | 'checkout' | 'next';

export interface House extends HousePlayer {
  /** Its place among the house players. */
  idx: number;
  rem: number;
  legs: number;
  /** Over the whole match. */
  pts: number;
  visits: number;
  /** This leg's last visit. */
  last: number | null;
  /** Its next visit may end the leg. */
  onFinish: boolean;
}

/** Figures are the match's, unless they say otherwise. */
export interface Player {
  name: string;
  color: string | null;
  cpu: boolean;
  rem: number;
  legs: number;
  pts: number;
  darts: number;
  /** Of the first three visits of each leg. */
  f9pts: number;
  f9darts: number;
  /** Darts thrown at a double, and checkouts; then the same while the house was on 100 or less. */
  dad: number;
  co: number;
  pdad: number;
  pco: number;
  highCo: number;
  /** The fewest darts of a leg that the player checked out; 0 for none. */
  bestLeg: number;
  busts: number;
  highVisit: number;
  /** Visits of 100 and more. */
  tons: number;
  /** Darts left when a visit ended early, but for a checkout. */
  unthrown: number;
  /** In this leg. */
  legDarts: number;
  legVisits: number;
  last: number | 'BUST' | null;
  /** How far ahead of the house each leg ended. */
  diffs: number[];
}

export interface Visit {
  seat: number;
  darts: string[];
  total: number;
  why: VisitEnd;
}

export type HouseEvent =
  | { t: 'leg'; leg: number; houseFirst: boolean; order: number[]; start: number }
  | { t: 'turn'; seat: number; rem: number; houseRem: number; wants: string }
  | ({
      t: 'house';
      before: number;
      /** The rolls for the finish and the score. */
      F: number;
      G: number;
      /** It scored 100 or more. */
      replies: boolean;
      onFinish: boolean;
      /** A nearer finish than before this visit. */
      newFinish: boolean;
      nextChance: number;
    } & HouseVisit)
  | {
      t: 'dart';
      seat: number;
      code: string;
      value: number;
      before: number;
      atDouble: boolean;
      pressure: boolean;
      /** The shot clock threw it away. */
      clock: boolean;
      /** Its place in the visit, from 1; in a sudden death, in the round. */
      n: number;
      rem: number;
      bust?: true;
      checkout?: true;
    }
  | { t: 'bust'; seat: number; rem: number; darts: number }
  | { t: 'checkout'; seat: number; score: number; darts: number; legDarts: number }
  | ({ t: 'visit'; rem: number } & Visit)
  | { t: 'legEnd'; leg: number; who: Side; seats: number[]; shared: boolean }
  | { t: 'match'; who: Side; seats: number[]; how: How }
  | { t: 'bullOff'; seats: number[] }
  | { t: 'bullDart'; seat: number; rank: number; code: string; n: number }
  | { t: 'bullAgain'; seats: number[] }
  | { t: 'skip'; seat: number; left: number }
  | { t: 'clock'; seat: number; misses: number };

export interface ChampionState extends LabState {
  start: number;
  legsNeeded: number;
  first: First;
  /** The shot clock's seconds; 0 without one. */
  clock: number;
  hints: boolean;
  /** Draws taken, and numbers that stand in for the next ones. */
  rolls: number;
  inject: number[];
  house: House;
  players: Player[];
  leg: number;
  round: number;
  /** The players' order in this leg. */
  order: number[];
  houseFirst: boolean;
  /** One round of this leg, and whose place in it is next. */
  seq: (number | 'H')[];
  pos: number;
  /** Counts visits, and the darts of a sudden death. */
  vid: number;
  /** The visit's shot labels. */
  visit: string[];
  visitStart: number;
  visitPts: number;
  visitF9: number;
  dartsLeft: number;
  /** This round's checkouts, each with the darts of its visit. */
  roundCO: { seat: number; darts: number }[];
  prevVisit: Visit | null;
  phase: 'play' | 'bull' | 'over';
  bull: PlayOff | null;
  legHistory: { leg: number; who: Side; seats: number[] }[];
  winner: number | 'house' | null;
  winners: number[];
  how: How | null;
  events: HouseEvent[];
}
