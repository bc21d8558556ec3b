import type { LabState } from '../kit/types';

/** "up" adds, "drain" takes away, "magnet" is a bull that pulls towards the Target. */
export type ChargeKind = 'miss' | 'up' | 'drain' | 'double' | 'treble' | 'magnet';
/** A side's place in `sides`. */
export type SideIndex = number;

/** What one dart does to a Charge. */
export interface Working {
  before: number;
  after: number;
  /** Before it is held within 0 and the most. */
  raw: number;
  kind: ChargeKind;
  /** "37 x 3 = 111". */
  op: string;
  /** It has drained a Charge to nothing. */
  flat: boolean;
  overload: boolean;
}

export interface VisitDart {
  code: string;
  op: string;
  /** The Charge after it; in a shoot-off what it was worth. */
  after: number;
  /** It has landed on the Target. */
  locked?: boolean;
  /** Not in a shoot-off. */
  kind?: ChargeKind;
}

export interface RoundResult {
  side: SideIndex;
  round: number;
  target: number;
  charge: number;
  gap: number;
  pts: number;
  fast: boolean;
  bonus: number;
  total: number;
  lockDarts: number | null;
  darts: number;
}

/** A player, or two who share a robot. */
export interface Side {
  members: number[];
  name: string;
  /** Whose turn it is next among the members. */
  next: number;
  charge: number;
  locked: boolean;
  vUsed: number;
  /** This round's. */
  darts: number;
  /** How many darts the lock took. */
  lockDarts: number | null;
  pts: number;
  /** Rounds that ended exactly on the Target. */
  rozoVis: number;
  gapSum: number;
  /** Rounds with the fastest lock. */
  fast: number;
  log: RoundResult[];
}

export interface RozoViOptions {
  rounds: number;
  diff: string;
  /** One for each round. */
  tiers: number[];
  visits: number;
  bull: boolean;
  start: 'zero' | 'random';
  hint: boolean;
}

export interface ShootOff {
  /** In throwing order. */
  sides: SideIndex[];
  /** Counts from 1. */
  n: number;
  pos: number;
  scores: number[];
}

export type HowWon = 'points' | 'rozovis' | 'gaps' | 'shoot';

export type RozoViEvent =
  | { t: 'round'; round: number; start: number; target: number; tier: number; first: SideIndex }
  | { t: 'visit'; side: SideIndex; seat: number; vn?: number; charge?: number; shoot?: true }
  | ({ t: 'dart'; side: SideIndex; seat: number; code: string; locked: boolean; n: number; target: number } & Working)
  | { t: 'lock'; side: SideIndex; seat: number; darts: number }
  | {
      t: 'end';
      side: SideIndex;
      seat: number;
      reason: 'lock' | 'darts' | 'next';
      charge: number;
      gap: number;
      darts: number;
      soClose: boolean;
    }
  | {
      t: 'roundEnd';
      round: number;
      target: number;
      res: RoundResult[];
      fastest: SideIndex[];
      fastDarts: number | null;
    }
  | { t: 'shoot'; sides: SideIndex[]; n: number }
  | { t: 'shootDart'; side: SideIndex; seat: number; code: string; value: number }
  | { t: 'shootEnd'; sides: SideIndex[]; scores: number[]; lead: SideIndex[] }
  | { t: 'over'; winners: SideIndex[]; how: HowWon; stars: number | null };

export interface RozoViState extends LabState {
  players: { name: string }[];
  opts: RozoViOptions;
  rounds: number;
  visits: number;
  sides: Side[];
  round: number;
  start: number;
  target: number;
  tier: number;
  /** Who throws after whom this round. */
  order: SideIndex[];
  pos: number;
  /** Which of the round's visits the sides are on. */
  vn: number;
  curSide: SideIndex;
  visit: VisitDart[];
  /** The darts of the visit before. */
  lastVisit: VisitDart[];
  /** Counts every visit. */
  vid: number;
  phase: 'play' | 'shoot' | 'over';
  shoot: ShootOff | null;
  winners: SideIndex[];
  winner: SideIndex | null;
  how: HowWon | null;
  history: { round: number; start: number; target: number; tier: number }[];
  events: RozoViEvent[];
}
