import type { RosterEntry } from './launch';

/** The longest "First to" that is offered. */
export const MOST_FIRST_TO = 5;

/** The live copy of the 501/301 match in progress. A career's match has its own, as `common/live-keys.ts` says. */
export const X01_LIVE_KEY = 'plix-x01-live';
/** The roster of the last 501/301 launch that was not a resume. */
export const X01_ROSTER_KEY = 'plix-x01-roster';

export interface MatchSummary {
  /** "501" or "301". */
  title: string;
  unit: 'legs' | 'sets';
  /** One for each side, a team's members joined by " & ". */
  names: string[];
  /** The sides' legs or sets, as "2–1". */
  score: string;
}

/** A match before a dart or a typed visit, and how many darts that put into the record. */
export interface MatchStep<State> {
  before: State;
  darts: number;
}

/** What is stored under `X01_LIVE_KEY`. The match page alone knows the shape of its settings and state. */
export interface LiveMatchCopy<Settings, State> {
  /** When it was written, in ms since the epoch. */
  at: number;
  S: Settings;
  G: State;
  betweenLegs: boolean;
  summary: MatchSummary;
  /** The seats that the match began with, computer players included. Older copies have none. */
  roster?: RosterEntry[];
  /** The latest steps, oldest first, for Undo after a resume. Older copies have none. */
  steps?: MatchStep<State>[];
}

/** The `career` launch option of a career match, in which seat 0 is the player and seat 1 the opponent. */
export interface CareerMatchOptions {
  id: string | number;
  /** The career save's storage key. */
  key: string;
  /** The stage's backdrop, relative to the app's root. */
  bg: string;
  label: string;
  /** Legs to win, and the most legs there can be. The match itself goes by its launch options. */
  toWin?: number;
  bestOf?: number;
  opp: string;
  /** The opponent's first name. */
  oppFirst?: string;
  lines?: Partial<Record<RemarkKind, string[]>>;
}

/** What the opponent remarks on: its own (o) or the player's (p) 180 or bust, or its own missed doubles. */
export type RemarkKind = 'o180' | 'p180' | 'obust' | 'pbust' | 'omiss';

/** Posted when a career match ends. Pairs are [player, opponent]; the other figures are the player's. */
export interface CareerResult extends Pick<CareerMatchOptions, 'id' | 'key'> {
  type: 'plix:career-result';
  legs: number[];
  avg: number[];
  darts: number;
  /** Darts at a double, and those that won a leg. */
  dblAtt: number;
  coHits: number;
  t180: number;
  hiCo: number;
  /** The first nine darts' average. */
  f9: number;
}
