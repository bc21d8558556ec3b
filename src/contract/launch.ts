import type { Hit } from './dart';

export type CpuLevel = 'easy' | 'medium' | 'hard' | 'pro';

/** What bends a career opponent's scatter. */
export interface Traits {
  /** 1 throws tighter at trebles and looser elsewhere, -1 the other way round. */
  treble: -1 | 0 | 1;
  /** 1 loosens at doubles as the match gets tight, -1 tightens. */
  pressure: -1 | 0 | 1;
  /** Looser for the first nine darts of each leg. */
  slowStarter: 0 | 1;
  /** Tighter at doubles. */
  finisher: 0 | 1;
  /** Looser in a deciding leg. */
  bottler: 0 | 1;
}

/** A career opponent as a thrower. Only the career reads its fields. */
export interface BotProfile {
  /** The three-dart average. */
  avg: number;
  traits?: Partial<Traits>;
  /** Scales the scatter back to what `avg` says, whatever the traits do to it. */
  k?: number;
}

/** One seat of a launch; the roster's order is the seat order. */
export interface RosterEntry {
  name: string;
  player_id?: string | null;
  cpu?: CpuLevel | BotProfile | null;
  /** The remote player of an online match. */
  online?: boolean;
  /** Whose device scores this seat in an online match. */
  dev?: 'host' | 'guest';
}

/** Who throws a seat's darts: somebody at this device, its computer, or the other device of an online match. */
export type Thrower = 'person' | 'computer' | 'remote';

/** What every launch may carry; the rest is one field for each of the game's option rows, checked by the game. */
export interface LaunchOptions {
  title?: string;
  /** Start from the roster and options without showing the game's own setup. */
  autostart?: boolean;
  resume?: boolean;
  onlineStart?: boolean;
  onlineSeed?: number;
  /** An online match goes on after a restart: how many of its games' results had been told by then. */
  onlineTold?: number;
  [optionRow: string]: unknown;
}

export interface Aim extends Hit {
  /** The first dart of a finishing route. */
  checkout?: boolean;
}

/** The situation of a two-sided 501/301 match, for the career's throwers. */
export interface MatchContext {
  legDart: number;
  oppRem: number;
  deciding: boolean;
  toWin: number;
  legsFor: number;
  legsAgainst: number;
}

/** What a game's `plixTurn()` answers while a dart would count. */
export interface TurnHint {
  /** Counted from 0. */
  seat: number;
  aim?: Aim;
  /** What the seat does now, where its darts mean one thing at one time and another later, as "bat" and "bowl". */
  part?: string;
  /** The screen still speaks of earlier darts. A person may throw all the same; the computer waits. */
  showing?: boolean;
  /**
   * Between two tasks: nobody throws here yet. Online, the other device may be ahead and its player have seen the next,
   * so what arrives from there still counts.
   */
  pause?: boolean;
  /** Three where it isn't given. */
  dartsPerVisit?: number;
  /** Online, between legs or games: a dart at `aim` goes on from there, and counts for nobody. */
  between?: boolean;
  /** 501/301 only: the points left, the match situation and the match's in and out rules. */
  rem?: number;
  /** 501/301 only: the darts of this visit so far. A typed total is a whole visit. */
  darts?: number;
  ctx?: MatchContext | null;
  doubleOut?: boolean;
  /** Double in, and this seat has not got in yet. */
  needsIn?: boolean;
}
