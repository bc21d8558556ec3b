import type { LabState } from '../kit/types';

/** The Smalls stand on the left and pull the marker up, the Talls on the right and pull it down. */
export type Team = 0 | 1;
export type ByTeam<T> = [smalls: T, talls: T];
export type Grip = 'whole' | 'half' | 'quarter' | 'sliver';
export type WinBy = 'rope' | 'cap' | 'lasttug';
export type Why = 'miss' | 'bull' | 'zone' | 'butter';

interface Thrower {
  team: Team;
  seat: number;
}

interface TugDart extends Thrower {
  t: 'dart';
  label: string;
  /** What it pulled, and what it would have without Dig In. */
  pull: number;
  base: number;
  doubled: boolean;
  marker: number;
}

type TugEvent =
  | { t: 'round'; round: number; zones: ByTeam<number[]>; centres: ByTeam<number | null>; lasttug?: true }
  /** `idx` is the seat's place in its team. */
  | ({ t: 'visit'; idx: number; dig: boolean; lasttug?: true } & Thrower)
  | { t: 'dig'; team: Team; on: boolean }
  | (TugDart & { k: number; why: Why; buttered: number | null; lasttug?: undefined })
  | (TugDart & { why: Why | 'skip'; lasttug: true; skipped: boolean })
  /** A number has been buttered, or with none, the butter is gone. */
  | { t: 'butter'; n: number | null; count: number }
  | { t: 'big'; team: Team; marker: number; total: number }
  | { t: 'toes'; team: Team; marker: number }
  | { t: 'skip'; team: Team; left: number }
  | { t: 'cap'; marker: number }
  | { t: 'lasttug' }
  | { t: 'ltTie'; pull: number }
  | { t: 'win'; team: Team; how: WinBy; marker: number };

export interface TugState extends LabState {
  game: 'zaredu-v-evavi';
  players: { name: string; color: string | null; team: Team; grip: Grip }[];
  /** Each team's seats. */
  teams: ByTeam<number[]>;
  names: ByTeam<string>;
  rope: 'short' | 'standard' | 'long';
  /** The marker runs from -W to W; a team digs in from `digMark` on, and stands in the custard's edge at `toesMark`. */
  W: number;
  digMark: number;
  toesMark: number;
  /** The last round. */
  cap: number;
  butterOn: boolean;
  marker: number;
  round: number;
  side: Team;
  /** Turns taken by each team: picks its next thrower. */
  rot: ByTeam<number>;
  visitDart: number;
  visitPulls: number;
  visitTotal: number;
  dig: boolean;
  digTeam: Team | null;
  /** This round's numbers that pull, their middles, and the throwers whose grips drew them. */
  zones: ByTeam<number[]>;
  centres: ByTeam<number | null>;
  throwers: ByTeam<number>;
  /** The Talls' numbers that pull no more this round. */
  butter: number[];
  /** How far each team has really moved the marker. */
  pulled: ByTeam<number>;
  visits: ByTeam<number>;
  /** Each seat's darts. */
  thrown: number[];
  phase: 'play' | 'lasttug' | 'over';
  lt: { vals: ByTeam<number | null>; tugs: number } | null;
  winner: Team | null;
  how: WinBy | null;
  last: ({ label: string; pull: number; why: Why | 'skip'; buttered?: number | null } & Thrower) | null;
  events: TugEvent[];
}
