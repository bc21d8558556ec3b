import type { LabState } from '../kit/types';

export type Station = 'chop' | 'cook' | 'serve';
export type CourseKey = 'soup' | 'pie' | 'trifle' | 'cheese';
export type Difficulty = 'easy' | 'normal' | 'hard';
export type ServeKind = 'clean' | 'wobbly' | 'dropped';
/** Why a dart did nothing. */
export type Why = 'miss' | 'miss-empty' | 'cold' | 'full' | 'cold-serve' | 'top' | 'served' | 'wrong';

export interface Chef {
  name: string;
  color: string | null;
  cpu: boolean;
  /** Ingredients that fitted into the crate, portions, tables served cleanly, and plates spilt or dropped. */
  chopped: number;
  cooked: number;
  clean: number;
  spilt: number;
  /** The station held all game; none where jobs rotate. */
  job: Station | null;
}

export interface Course {
  key: CourseKey;
  name: string;
  /** Its own heat quarter. */
  base: number;
  /** Board numbers, clockwise. */
  tables: number[];
  /** The table that must be served last. */
  top: number | null;
  served: number[];
}

interface ByDart {
  seat: number;
  station: Station;
  label: string;
  /** Its place in the visit, from 0. */
  dart: number;
}

/** Stocks are as they stand after the event. */
export type KitchenEvent =
  | { t: 'picking' }
  | { t: 'pick'; seat: number; station: Station; auto: boolean }
  | { t: 'begin'; course: CourseKey; tables: number[]; heat: number }
  | { t: 'turn'; seat: number; station: Station; round: number; slot: number; panic: boolean }
  | { t: 'round'; round: number; heat: number; moved: boolean }
  | ({ t: 'chop'; added: number; got: number; lost: number; chopped: number } & ByDart)
  | ({ t: 'cook'; portions: number; chopped: number; cooked: number; treble: boolean } & ByDart)
  | ({ t: 'lend'; kind: 'chop' | 'cook'; chopped: number; cooked: number; got?: number } & ByDart)
  | ({ t: 'dog'; chopped: number } & ByDart)
  | ({ t: 'nothing'; why: Why; table?: number } & ByDart)
  | ({ t: 'serve'; table: number; kind: ServeKind; cooked: number } & ByDart)
  | ({ t: 'cleared'; course: CourseKey } & ByDart)
  | {
      t: 'course';
      ci: number;
      course: CourseKey;
      tables: number[];
      heat: number;
      top: number | null;
      chopped: number;
      cooked: number;
    }
  | { t: 'panic'; seat: number }
  | { t: 'end'; won: true; stars: number; score: number; panic: boolean }
  | { t: 'end'; won: false; stars: 0; score: number; left: number };

/** Rounds, slots, darts and courses count from 0. */
export interface KitchenState extends LabState {
  players: Chef[];
  n: number;
  /** Two players take turns at all three stations. */
  mode: 'pair' | 'rotating' | 'fixed';
  /** How many work at each station. */
  crew: Record<Station, number>;
  /** The station of each visit of a round. */
  slots: Station[];
  /** Fixed jobs: who throws each slot, once everybody has a station. */
  order: number[] | null;
  /** 1 to 5. */
  booking: number;
  difficulty: Difficulty;
  wobbly: boolean;
  pudding: boolean;
  /** Whose campaign this is. */
  group: string | null;
  rounds: number;
  round: number;
  slot: number;
  /** Darts thrown in this visit. */
  dart: number;
  visits: number;
  courses: Course[];
  ci: number;
  tableSeed: number;
  chopped: number;
  cooked: number;
  cookMax: number;
  dropped: number;
  phase: 'pick' | 'play' | 'panic' | 'over';
  /** The seat that chooses a station, or -1. */
  pick: number;
  won: boolean;
  stars: number;
  score: number;
  events: KitchenEvent[];
}
