import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';

export type Difficulty = 'branch' | 'main' | 'express';
/** The three numbers that the lines stand for. */
export type Line = 20 | 19 | 18;
/** One visit: the line that shows green for each of its darts. */
export type Section = readonly [Line, Line, Line];
export type Decided = 'miles' | 'rate' | 'trebles' | 'sudden';

export interface Shot {
  /** Its shot label. */
  code: string;
  target: Line;
  miles: number;
  /** On target right after the signal has changed. */
  clean: boolean;
  /** The target's treble. */
  treble: boolean;
  /** In the number that was green before. */
  stale: boolean;
  /** A bull. */
  bell: boolean;
  /** The signal had changed before this dart. */
  sw: boolean;
}

/** Of the regular sections alone: a sudden death changes none of it. */
export interface Driver {
  name: string;
  miles: number;
  /** The miles of each section. */
  log: number[];
  swHit: number;
  swThrown: number;
  /** Clean switches in the treble. */
  swTrebles: number;
  stale: number;
  trebles: number;
  bells: number;
  lines: Record<Line, { hit: number; thrown: number }>;
  /** Darts on target in a row, also from one section to the next. */
  run: number;
  bestRun: number;
  perfect: number;
}

export type JunctionEvent =
  | {
      t: 'section';
      seat: number;
      /** From 1. */
      sec: number;
      sections: number;
      line: Line;
      targets: Section;
      sudden: boolean;
      total: number;
    }
  | ({
      t: 'dart';
      seat: number;
      /** Its place in the visit, from 1. */
      n: number;
      prev: Line | null;
      /** Counted as a miss, because the visit was passed on. */
      unthrown: boolean;
      sudden: boolean;
      /** The player's miles and the visit's, after this dart. */
      total: number;
      secMiles: number;
      next: Line | null;
    } & Shot)
  | { t: 'perfect'; seat: number; miles: number; sudden: boolean }
  | { t: 'end'; seat: number; secMiles: number; total: number; sudden: boolean; perfect: boolean }
  | { t: 'sudden'; seats: number[]; n: number }
  | { t: 'over'; winner: number; how: Decided; miles: number[] };

export interface JunctionState extends LabState {
  diff: Difficulty;
  /** What a perfect section is worth. */
  max: number;
  /** For each player. */
  sections: number;
  /** The signals of the whole game. */
  sched: Section[];
  /** A stale throw costs a mile. */
  penalty: boolean;
  /** The announcer calls the line when the signal changes. */
  call: boolean;
  /** The visit's darts stand on the right. */
  lefty: boolean;
  players: Driver[];
  phase: 'play' | 'sudden' | 'over';
  /** The section in play, from 0. */
  sec: number;
  /** Whose visit of the section it is, by place. */
  pos: number;
  /** Counts visits. */
  vid: number;
  visit: Shot[];
  lastVisit: Shot[];
  /** The visit's miles, which may fall below 0. */
  secMiles: number;
  sd: PlayOff | null;
  winner: number | null;
  how: Decided | null;
  events: JunctionEvent[];
}
