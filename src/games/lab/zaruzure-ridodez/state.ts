import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';
import type { SkinId } from './skins/skin';

/** What a number shows: one of the season's five treats. */
export type Treat = 0 | 1 | 2 | 3 | 4;
/** How many different treats fill a stocking: Little, Standard, Big. */
export type Size = 3 | 4 | 5;

export interface Layout {
  /** Goes round the board again and again, from the 20 on, starting at `offset`. */
  order: Treat[];
  offset: number;
  /** The number that is wild this round. */
  star: number;
}

export interface Collector {
  name: string;
  color: string | null;
  size: Size;
  /** By treat. */
  stock: boolean[];
  score: number;
  fulls: number;
  /** Darts that hit anything. */
  treats: number;
  /** Gifts received and sent. */
  gifts: number;
  given: number;
  /** Wild hits. */
  stars: number;
  /** Points from crackers. */
  prizes: number;
  darts: number;
}

interface Thrown {
  t: 'dart';
  seat: number;
  /** Its place in the visit, from 1. */
  k: number;
  label: string;
  /** 25 for the bull, 0 for a miss. */
  num: number;
  pts: number;
}
/** `score` is the thrower's afterwards. */
interface Caught extends Thrown {
  treat: Treat;
  score: number;
}

export type DartEvent =
  | (Thrown & { kind: 'skip' | 'miss' })
  | (Caught & { kind: 'star'; at: number | 'bull' | 'outer' })
  | (Caught & { kind: 'in' | 'tree' })
  | (Caught & { kind: 'santa'; to: number });

type RidodezEvent =
  | ({ t: 'round'; round: number; rounds: number } & Layout)
  | { t: 'visit'; seat: number; round: number }
  | DartEvent
  | {
      t: 'full';
      seat: number;
      by: 'dart' | 'gift';
      prize: number;
      bonus: number;
      score: number;
      fulls: number;
      jokeIdx: number;
    }
  /** The thrower gives up so many darts. */
  | { t: 'skip'; seat: number; left: number }
  | { t: 'end'; round: number }
  /** `value` is what all of them threw in the round before. */
  | { t: 'lc'; ids: number[]; again: boolean; value?: number }
  | { t: 'lcVisit'; seat: number }
  | {
      t: 'lcDart';
      seat: number;
      label: string;
      num: number;
      bull: 'bull' | 'outer' | null;
      pts: number;
      skipped: boolean;
    }
  | { t: 'win'; seat: number; ranking: number[] };

export interface RidodezState extends LabState {
  game: 'zaruzure-ridodez';
  skin: SkinId;
  /** Jokes have chance of their own, so scores and layouts never hang on them. */
  jokeSeed: number;
  jokesUsed: number[];
  jokesAloud: boolean;
  /** Secret Santa hands on what the thrower already has. */
  santa: boolean;
  prizeMode: 'random' | 'fixed';
  players: Collector[];
  rounds: number;
  round: number;
  visitDart: number;
  layout: Layout;
  /** Every round's, for the record. */
  layouts: Layout[];
  phase: 'play' | 'lc' | 'over';
  /** The Last Cracker, among those who are level on everything. */
  lc: PlayOff | null;
  /** Its finishing order, best first. */
  lcOut: number[];
  winner: number | null;
  ranking: number[] | null;
  last: { seat: number; label: string; kind: DartEvent['kind'] | 'lc'; pts: number } | null;
  events: RidodezEvent[];
}
