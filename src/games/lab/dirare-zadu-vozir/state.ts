import type { LabState } from '../kit/types';

export type Topic = 'gen' | 'ani' | 'sci' | 'wor' | 'his' | 'foo' | 'spo' | 'wrd';
export type Level = 'easy' | 'medium' | 'hard';
export type Audience = 'family' | 'junior' | 'quiznight';
export type Letter = 'A' | 'B' | 'C' | 'D';
/** A quarter of the board, and the answer that lies on it: 0 to 3 for A to D. */
export type Quarter = 0 | 1 | 2 | 3;
/** How near the middle of its quarter a number lies. */
export type Zone = 'heart' | 'middle' | 'outer';
export type WonBy = 'solo' | 'points' | 'correct' | 'tiebreak';
export type EndedBy = 'top' | 'wrong' | 'darts' | 'time';

export interface QuizQuestion {
  /** Topic, first letter of the level, number: "gen-e-01". */
  id: string;
  topic: string;
  level: Level;
  /** Fit for children. */
  junior: boolean;
  q: string;
  answers: string[];
  correct: number;
}

export interface QuizPack {
  pack: string;
  version: number;
  questions: QuizQuestion[];
}

/** A question as it is asked, with its answers in the order of the quarters. */
export interface DrawnQuestion extends Omit<QuizQuestion, 'junior' | 'correct'> {
  correct: Quarter;
}

export interface QuizVisit extends DrawnQuestion {
  number: number;
  of: number;
  /** Taken away by Half and Half. */
  removed: Quarter[];
  /** Zavud has shown the right answer. */
  knows: boolean;
  lock: Quarter | null;
  right: boolean | null;
  /** Of the best dart in the right quarter. */
  best: Zone | null;
  /** For the answer, and from the lifelines. */
  pts: number;
  bull: number;
  darts: number;
  /** The right answer has been shown. */
  revealed: boolean;
  timedOut: boolean;
  tb?: true;
}

export interface QuizSide {
  name: string;
  /** Its seats, in the order in which they throw. */
  members: number[];
  score: number;
  correct: number;
  asked: number;
  bulls: number;
  log: { id: string; level: Level; lock: Quarter | null; right: boolean | null; pts: number; bull: number }[];
}

interface Pick {
  q: Quarter | null;
  zone: Zone | null;
  rank: number;
  bull: boolean;
}

/** By side. */
type Picks = Record<number, Pick>;

export interface QuizTieBreak {
  /** Those still level. */
  sides: number[];
  /** Questions so far. */
  n: number;
  /** Who of `sides` is to throw. */
  idx: number;
  picks: Picks;
  q: QuizVisit | null;
  history: { id: string; picks: Picks; correct: Quarter }[];
}

interface Scored {
  q: Quarter;
  letter: Letter;
  pts: number;
  zone: Zone;
}

type QuizEvent =
  | { t: 'start' | 'lastQuestion' | 'clear' }
  | { t: 'turn'; side: number; seat: number; round: number }
  | { t: 'question'; side: number; tb?: true }
  | { t: 'dart'; side: number; dart: { segment: number; multiplier: number }; n: number }
  | { t: 'knows'; correct: Quarter; first: boolean; pts: number }
  | { t: 'half'; removed: Quarter[]; pts: number; again?: true }
  | { t: 'score'; side: number; total: number; add: number }
  | { t: 'nothing'; why: 'bull' | 'miss' | 'low' | 'after' }
  | { t: 'lock'; q: Quarter; letter: Letter }
  | ({ t: 'spotOn' } & Scored)
  | ({ t: 'heart'; upgrade?: true; extra?: number } & Scored)
  | ({ t: 'upgrade'; upgrade: true; extra: number } & Scored)
  | { t: 'notTonight'; locked: Quarter; correct: Quarter }
  | { t: 'reveal'; correct: Quarter; why: 'darts' | 'time' }
  | { t: 'visitEnd'; side: number; pts: number; bull: number; why: EndedBy }
  | { t: 'timeUp'; side: number }
  | { t: 'tieAhead' | 'tieAgain'; sides: number[] }
  | { t: 'tieBreak'; sides: number[]; n: number }
  | { t: 'tbTurn'; side: number; seat: number }
  | { t: 'pin'; side: number; letter: Letter | null }
  | { t: 'tbReveal'; correct: Quarter; picks: Picks; level: number[] }
  | { t: 'win'; side: number; how: WonBy; score: number; stars: number | null };

export interface QuizState extends LabState {
  game: 'dirare-zadu-vozir';
  players: { name: string }[];
  sides: QuizSide[];
  teams: boolean;
  topics: Topic[];
  audience: Audience;
  /** Questions for each side, and their levels in turn. */
  per: number;
  order: Level[];
  /** Seconds to answer in; 0 for no clock. */
  timer: number;
  bullsOn: boolean;
  /** Questions are read aloud. */
  read: boolean;
  /** Two devices play: they start with no question used, and a dart in the pause moves both on. */
  online: boolean;
  /** A solo game's. */
  stars: number | null;
  thresholds: number[];
  /** The questions asked on this device, oldest first. */
  used: string[];
  side: number;
  round: number;
  visitId: number;
  /** "done" while the darts are pulled out. */
  phase: 'play' | 'done' | 'tb' | 'over';
  q: QuizVisit;
  tb: QuizTieBreak | null;
  winner: number | null;
  how: WonBy | null;
  events: QuizEvent[];
}
