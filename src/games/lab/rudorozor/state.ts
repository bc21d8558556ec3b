import type { LabState } from '../kit/types';
import type { RuneKey } from './runes';

export type Mode = 'coop' | 'versus';
export type Level = 'apprentice' | 'scholar' | 'sorcerer';
/** What the chest said to one position of a guess. */
export type Mark = 'glow' | 'flicker' | 'dark';
/** A guessed number; none for a dart that hit none. */
export type Guess = number | null;
export type WonBy = 'open' | 'best' | 'shootoff';

export interface Settings {
  mode: Mode;
  level: Level;
  /** Visits that everybody shares. */
  pool: number;
  flickersOn: boolean;
  repeats: 'allowed' | 'never';
  /** Bulls solve positions. */
  bullReveal: boolean;
}

/** One answered guess. */
export interface Answered {
  nums: Guess[];
  glows: number;
  /** The second answer: right runes in the wrong place, or for a sorcerer right runes with the wrong number. */
  flickers: number;
  /** Only an apprentice learns which position is which. */
  marks: Mark[] | null;
}

/** What everybody may know of a solved position. A sorcerer's has its number. */
export interface Solved {
  rune: RuneKey;
  num: Guess;
  /** A bull solved it. */
  star: boolean;
}

export interface Chest {
  /** Secret until the chest is open or the game is over. */
  code: number[];
  solved: boolean[];
  show: (Solved | null)[];
  history: Answered[];
  open: boolean;
  /** The visit that opened it: of the pool, or of its side. */
  openedOn: number | null;
  /** Darts of that visit on the exact secret number. */
  perfect: number;
}

export type PublicChest = Omit<Chest, 'code'> & { code: number[] | null };

export interface Side {
  /** Its seats, in the order in which they throw. */
  members: number[];
  visits: number;
  opened: number | null;
  score: number;
  perfect: number;
  best: { glows: number; flickers: number } | null;
}

interface Shootoff {
  /** Those still in it, in throwing order. */
  sides: number[];
  idx: number;
  vals: number[];
  round: number;
}

export type RuneEvent =
  | { t: 'start'; mode: Mode }
  | { t: 'turn'; seat: number; chest: number; side: number | null; fresh: boolean; round?: number; shoot?: true }
  /** `bull` is 2 for the bullseye and 1 for the outer bull. `empty` when the dart neither guesses nor reveals. */
  | { t: 'cast'; pos: number; num: Guess; bull: 0 | 1 | 2; seat: number; empty: boolean }
  | { t: 'star' | 'solve'; pos: number; rune: RuneKey; num: Guess }
  | {
      t: 'answer';
      chest: number;
      glows: number;
      flickers: number;
      /** Whether the second answer is given at all. */
      show: boolean;
      kind: 'warm' | 'flicker';
      marks: Mark[] | null;
      nums: Guess[];
      thrown: number;
    }
  | {
      t: 'open';
      chest: number;
      code: number[];
      perfect: number;
      lock?: number;
      side?: number;
      visit?: number;
      score?: number;
    }
  | { t: 'perfect'; n: number; chest: number }
  | { t: 'lastCandle'; left: number }
  | { t: 'broken'; locks: number; score: number; codes: number[][] }
  | { t: 'final'; scores: number[]; codes: number[][] }
  | { t: 'shootoff'; sides: number[] }
  | { t: 'shot'; side: number; seat: number; value: number; label: string }
  | { t: 'tie'; value: number; sides: number[] }
  | { t: 'win'; score: number; stars?: number; left?: number; side?: number; how?: WonBy };

export interface RuneState extends LabState, Settings {
  game: 'rudorozor';
  players: { name: string; visits: number }[];
  /** Three locks for all, or one for each side. */
  chests: Chest[];
  /** The one being guessed. */
  chest: number;
  visit: Guess[];
  visitDart: number;
  /** Of the pool, together. */
  used: number;
  locks: number;
  perfect: number;
  /** The warning that few visits are left has been given. */
  candle: boolean;
  broken: boolean;
  /** A duel's; none in a co-op game. */
  sides: Side[];
  side: number;
  round: number;
  /** Visits that each side gets. */
  limit: number;
  /** A lock has opened in this round, which is the last. */
  ending: boolean;
  phase: 'play' | 'shootoff' | 'over';
  shoot: Shootoff | null;
  winner: number | null;
  how: 'win' | 'broken' | WonBy | null;
  score: number;
  stars: number;
  won: boolean;
  events: RuneEvent[];
}
