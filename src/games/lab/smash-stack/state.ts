import type { LabDart, LabState } from '../kit/types';

export type BoardNumber = number;
/** So many bricks of that column. */
export type Bricks = [column: BoardNumber, count: number];
export type Ring = 'single' | 'double' | 'treble';
export type DartKind = 'miss' | 'bull' | 'bullseye' | 'ricochet' | Ring;
export type Cause = 'hit' | 'ricochet' | 'topple' | 'emptied' | 'gold' | 'last';

/** Columns that fall together, and what they knock off their neighbours. */
export interface ToppleStep {
  from: BoardNumber[];
  off: Bricks[];
}

/** What one dart does to the tower. */
export interface Blow {
  seat: number;
  dart: LabDart;
  label: string;
  kind: DartKind;
  num: number;
  /** What the dart took itself. */
  removed: Bricks[];
  /** From an empty column to the one it bounced to. */
  ric: { from: BoardNumber; to: BoardNumber; as: Ring } | null;
  steps: ToppleStep[];
  chain: number;
  /** In the order in which they fell. */
  emptied: BoardNumber[];
  goldsTaken: BoardNumber[];
  pts: Record<Cause, number>;
  points: number;
  last: boolean;
}

export interface Wrecker {
  name: string;
  color: string | null;
  score: number;
  emptied: number;
  golds: number;
  bestChain: number;
  /** At the tower and its rubble. */
  darts: number;
  visits: number;
  /** A single takes two bricks. */
  soft: boolean;
}

export interface PlayOff {
  /** Still in, in throwing order. */
  seats: number[];
  /** What each seat's dart was worth this round. */
  vals: Partial<Record<number, number>>;
  rounds: Partial<Record<number, number>>[];
}

export type BlowEvent = Blow & { t: 'dart' };

export type StackEvent =
  | { t: 'start'; h: number[]; golds: BoardNumber[] }
  | BlowEvent
  | { t: 'cleared'; seat: number }
  | { t: 'rubbleRound'; seats: number[] }
  | { t: 'turn'; seat: number; round?: number; rubble?: true; playoff?: true }
  | { t: 'rubbleDart'; seat: number; dart: LabDart; label: string; kind: Exclude<DartKind, 'ricochet'>; points: number }
  | { t: 'playoff'; seats: number[] }
  | { t: 'duel'; seat: number; value: number; label: string }
  | { t: 'tie'; value: number; seats: number[] }
  | { t: 'win'; seat: number; how: 'score' | 'playoff'; name: string };

export interface StackState extends LabState {
  game: 'smash-stack';
  /** Bricks in each column of a level tower. */
  base: number;
  skyline: 'level' | 'jagged';
  ricochet: boolean;
  /** The columns' heights in board order, 20 first; the last stands beside the first. */
  h: number[];
  /** Columns whose bottom brick is gold. */
  golds: BoardNumber[];
  /** The heights at the start. */
  start: number[];
  players: Wrecker[];
  solo: boolean;
  visitDart: number;
  round: number;
  phase: 'play' | 'rubble' | 'playoff' | 'over';
  /** Seats still to take their rubble visit, the thrower first. */
  rubble: number[];
  playoff: PlayOff | null;
  /** Who took the last brick. */
  cleared: { seat: number; round: number; dart: number } | null;
  /** This visit's points. */
  visit: number;
  last: { seat: number; label: string; points: number; kind: DartKind | 'rubble'; chain?: number } | null;
  winner: number | null;
  how: 'score' | 'playoff' | null;
  /** The final order. */
  rank: number[];
  events: StackEvent[];
}
