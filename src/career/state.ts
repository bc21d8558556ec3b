// A career as it is saved, and what its engine answers.
import type { CareerMode } from '../contract/career';
import type { BotProfile, Traits } from '../contract/launch';
import type { CareerResult } from '../contract/x01';
import type { OpponentLines, Personality, Sponsor } from './words/types';

/** Milliseconds since the epoch. */
export type Time = number;
/** Counted from 0: Pub League, County, Dart School, Pro Tour, The Big One. */
export type Stage = number;
/** Places in a run's field. The player is 0. */
export type Pair = [number, number];

/** How one of the opponents' pictures is cropped and tinted. */
export interface Portrait {
  /** The picture's number, 1 to 15. */
  img: number;
  /** Which of the faces with this number; the first without it. */
  look?: number;
  /** In degrees; 0 for no tint. */
  hue: number;
  flip: boolean;
  zoom: number;
  /** The crop's focus, as "50% 35%". */
  pos: string;
}

interface Person {
  id: string;
  first: string;
  last: string;
  nick: string;
  female: boolean;
  town: string;
  pub: string;
  traits: Traits;
  personality: Personality;
  /** The favourite double, as "D16" or "BULL". */
  fav: string;
  /** A walk-on style. */
  walkon: string;
  portrait: Portrait;
}

export interface WorldPlayer extends Person {
  /** Of which stage's pool, counted from 1. */
  stage: number;
  avg: number;
  k: number;
}

/** Follows the player through the stages. The lists hold one number for each stage. */
export interface WorldRival extends Person {
  rival: true;
  /** The average above the stage's pool mean. */
  off: number[];
  /** 1 where the rival is in the stage's field. */
  stages: number[];
  k: number[];
}

interface WorldStage {
  id: string;
  name: string;
  avg: number;
  /** The mean average of the stage's players, and how far one may lie from it. */
  pool: number;
  spread: number;
}

export interface CareerWorld {
  version: number;
  seed: string;
  stages: WorldStage[];
  players: WorldPlayer[];
  rivals: WorldRival[];
}

export interface FieldEntry {
  /** "me", or a player's or rival's of the world. */
  id: string;
  /** At this stage. The player has none. */
  avg?: number;
  rival?: boolean;
}

export interface FixtureResult {
  p: Pair;
  legs: Pair;
  avg: Pair | null;
  /** The player didn't turn up. */
  wo?: boolean;
}

/** How far somebody gets in a floor event. */
export type Reached = 'r1' | 'l16' | 'qf' | 'sf' | 'f' | 'w';

/** The player's floor event: the opener is played, the later matches are simulated. */
export interface TourRun {
  reached: Reached;
  pts: number;
  games: { round: string; opp: string; won: boolean; legs: Pair }[];
  /** Who won the event. */
  winner: string;
}

interface RunBase {
  stage: Stage;
  /** From 1. */
  attempt: number;
  field: FieldEntry[];
  /** The player's next round, and so the number of rounds played. */
  round: number;
  /** One list for each round played; the tour keeps none. */
  results: FixtureResult[][];
  done: boolean;
  outcome: 'up' | 'replay' | null;
  /** Real Career: the calendar week of each event. */
  weeks?: number[];
}

export interface LeagueRun extends RunBase {
  kind: 'league' | 'school';
  rounds: Pair[][];
}

export interface FloorRun extends RunBase {
  kind: 'tour';
  /** Each draw's pairs are taken in order. */
  events: { draw: number[] }[];
  /** Ranking points, one for each place in the field. */
  points: number[];
  /** "Won event 3", or empty. */
  best: string[];
  eventLog: { winner: string; mine: Reached; myPts: number }[];
  lastRun?: TourRun;
}

export interface KnockoutRun extends RunBase {
  kind: 'knockout';
  draw: number[];
  /** Those still in, in the order of the draw. */
  alive: number[];
}

/** One attempt at one stage. */
export type StageRun = LeagueRun | FloorRun | KnockoutRun;

/** What the match page counts of the player. */
export type MatchFigures = Omit<CareerResult, 'type' | 'id' | 'key' | 'legs' | 'avg'>;

/** One of the player's matches. Pairs have the player first. */
export interface MatchRecord extends MatchFigures {
  stage: Stage;
  attempt: number;
  round: number;
  opp: string;
  won: boolean;
  legs: Pair;
  avg: Pair | null;
  wo: boolean;
  at: Time;
  stageAvg: number;
  coins: number;
  posAfter?: number;
  posBefore?: number;
  run?: TourRun;
}

/** A finished run. */
export interface HistoryEntry {
  stage: Stage;
  attempt: number;
  outcome: 'up' | 'replay';
  /** None for a lost Big One. */
  pos: number | null;
  /** The round in which the player went out of The Big One. */
  ko: string | null;
  at: Time;
  avg: number | null;
}

export type StoryCard =
  | { type: 'stage'; stage: Stage; attempt: number }
  | { type: 'rival'; stage: Stage; id: string; text: string }
  | {
      type: 'headline';
      stage: Stage;
      ok: boolean;
      pos: number | null;
      ko: string | null;
      attempt: number;
      headline: string;
      paper: string;
    }
  | { type: 'trophy'; stage: Stage; id: string; bonus: number }
  | { type: 'sponsor'; stage: Stage; options: Sponsor[] }
  | { type: 'nickname'; stage: Stage; options: string[] }
  | { type: 'walkon'; stage: Stage }
  | { type: 'replay'; stage: Stage; pos: number | null };

/** What the shop sells, and the field of `me` that wears it. */
export type Cosmetic = 'frame' | 'walkon' | 'flair';

/** The player's own walk-on song. The engine never reads it. */
export interface Song {
  name: string;
  artist: string;
  art: string;
  preview: string;
  url: string;
}

interface CareerPlayer extends Record<Cosmetic, string> {
  name: string;
  nick: string;
  player_id: string | number | null;
  song?: Song;
}

interface PendingMatch {
  id: string;
  stage: Stage;
  attempt: number;
  round: number;
  opp: string;
  at: Time;
  /** Has arrived, and isn't counted yet. */
  result?: PlayedResult & { at: Time };
}

export interface CareerState {
  v: number;
  id: string;
  createdAt: Time;
  mode: CareerMode;
  startTier: Stage;
  stage: Stage;
  assist: boolean;
  me: CareerPlayer;
  /** The player's average when the career began. */
  realAvg: number | null;
  coins: number;
  /** Every coin ever credited; purchases don't lower it. */
  earned: number;
  sponsor: Pick<Sponsor, 'id' | 'name' | 'perWin'> | null;
  owned: Record<Cosmetic, string[]>;
  nickOptions: string[];
  /** By prize. */
  trophies: Record<string, { at: Time; attempt: number }>;
  /** Oldest first, as is `history`. */
  matches: MatchRecord[];
  history: HistoryEntry[];
  /** Cards to show before the next match, the first one next. */
  story: StoryCard[];
  champion: boolean;
  pending: PendingMatch | null;
  /** Counts the matches started. */
  seq: number;
  /** Real Career: the week it began in, and the first that no event has yet. */
  real: { startWeek: number; nextWeek: number } | null;
  run: StageRun;
  /** The last finished run. */
  prevRun?: StageRun;
}

export interface Opponent extends Omit<Person, 'female'> {
  /** The place in the field. */
  idx: number;
  /** In the field, before Assist. */
  avg: number;
  rival: boolean;
}

export interface MatchStep {
  kind: 'match';
  stage: Stage;
  stageName: string;
  attempt: number;
  round: number;
  label: string;
  /** Legs to win, and the most legs there can be. */
  toWin: number;
  bestOf: number;
  opp: Opponent;
  /** The opponent as a thrower, moved by Assist. */
  profile: BotProfile;
  assist: boolean;
  shift: number;
  stakes: string[];
  h2h: { w: number; l: number };
  lines: OpponentLines;
  /** Real Career. */
  closes?: Time;
  week?: number;
}

/** What the player does now. */
export type NextStep =
  | MatchStep
  | { kind: 'story'; story: StoryCard }
  | { kind: 'champion' }
  /** Real Career: the next event isn't open yet. */
  | { kind: 'wait'; opens: Time; week: number; event: number }
  /** Real Career: an event has closed unplayed. */
  | { kind: 'catchup' };

/** What the match page reports. Pairs have the player first. */
export interface PlayedResult extends Partial<MatchFigures> {
  id: string;
  legs: Pair;
  avg: Pair;
}

export interface TableRow {
  /** The place in the field. */
  i: number;
  id: string;
  p: number;
  w: number;
  l: number;
  /** Legs for, against, and their difference. */
  lf: number;
  la: number;
  ld: number;
  pts: number;
  avg: number;
  pos: number;
}

export interface RankingRow {
  i: number;
  id: string;
  pts: number;
  best: string;
  pos: number;
}

/** Real Career: one calendar week. */
export interface EventWindow {
  week: number;
  open: Time;
  close: Time;
}

export interface StageSummary {
  stage: Stage;
  stageName: string;
  attempt: number;
  /** Rounds. */
  played: number;
  total: number;
  /** None in The Big One. */
  pos: number | null;
  target: string;
  coins: number;
  mode: CareerMode;
  /** Assist is on and moves this stage's opponents. */
  assist: boolean;
  assistOn: boolean;
  champion: boolean;
  form: number | null;
  /** Real Career; both from 1. */
  season: number | null;
  week: number | null;
}

export interface DrillAdvice {
  key: 'lockdown' | 'powerplay' | 'climb';
  name: string;
  why: string;
}

export interface NewCareerOptions {
  mode?: CareerMode;
  startTier?: Stage;
  realAvg?: number | null;
  assist?: boolean;
  name?: string;
  nick?: string | null;
  player_id?: string | number | null;
  nickOptions?: string[];
}

/** Whose career it is. */
export interface CareerProfile {
  name?: string;
  player_id?: string | number | null;
}
