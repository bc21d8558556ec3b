import type { ClassState, RaisedEvent } from '../kit/class/teams';

/** Multiplications ask for a missing number. */
type Style = 'missing' | 'division' | 'mixed';
export type Height = 15 | 20 | 30;
/** The answer itself, a number beside it, one in its half of the board, a bull, or nothing. */
export type Kind = 'got' | 'close' | 'side' | 'bull' | 'none';
/** Of the board: 0 is the right one, from 20 round to 2. */
export type Half = 0 | 1;

export interface Question {
  /** The table, the factor (which is the answer) and their product. */
  t: number;
  f: number;
  p: number;
  style: 'mul' | 'div';
  /** "? × 7 = 42" or "42 ÷ 7 = ?". */
  text: string;
  /** With the answer in its place. */
  fact: string;
  /** The fact in letters that every typeface has. */
  plain: string;
  speak: string;
}

export interface Climb {
  /** Ledges. */
  climb: number;
  kind: Kind;
}

export type GoatsEvent =
  | RaisedEvent
  | { t: 'turn'; team: number; round: number; throwers: number[]; first?: boolean; newRound?: boolean }
  | { t: 'ask'; q: Question; team: number; dart: number; thrower: number; hint: Half | null }
  | ({
      t: 'climb';
      team: number;
      /** The team's ledges after it, and where its goat then stands. */
      total: number;
      to: number;
      label: string;
      q: Question;
      answer: number;
      dart: number;
      thrower: number;
      skipped: boolean;
    } & Climb)
  | { t: 'rope'; team: number; climb: number; total: number; to: number }
  | { t: 'summit'; team: number; first: boolean }
  | { t: 'over'; winners: number[]; how: 'summit' | 'rounds'; round: number };

export interface GoatsState extends ClassState {
  tables: number[];
  style: Style;
  /** The half of the board with the answer glows. */
  hint: boolean;
  height: Height;
  /** This visit's darts. */
  visit: (Climb & { label: string })[];
  // By team. Ledges go on counting beyond the summit.
  ledges: number[];
  got: number[];
  ropes: number[];
  thrown: number[];
  summited: boolean[];
  /** Teams, as they got there. */
  summitOrder: number[];
  /** Tables and factors that have not been asked since all of them last were, and how often that was. */
  pool: [table: number, factor: number][];
  pools: number;
  asked: number;
  q: Question | null;
  last: (Climb & { team: number; answer: number; fact: string; label: string }) | null;
  winners: number[] | null;
  events: GoatsEvent[];
}
