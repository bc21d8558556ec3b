import type { LabDart, LabState } from '../kit/types';

/** Red pushes towards +track and Blue's gate, Blue towards -track and Red's. A gate has its owner's number. */
export type Team = 0 | 1;
export type ByTeam<T> = [red: T, blue: T];
export type WinBy = 'smash' | 'position' | 'sudden';

interface Thrower {
  team: Team;
  seat: number;
}

/** The ram's position before and after `amount` of push; the end of the track may cut the move short. */
interface Push extends Thrower {
  amount: number;
  from: number;
  to: number;
}

type GateEvent =
  | { t: 'start'; first: Team; track: number }
  | { t: 'round'; round: number; centre: number | null; sweet: number[]; final: boolean; finalStart: boolean }
  | ({ t: 'turn'; sudden?: true } & Thrower)
  | ({ t: 'dart'; k: number; dart: LabDart; label: string; sweet: boolean; final: boolean } & Push)
  | ({ t: 'clean' } & Push)
  | { t: 'gate'; gate: Team; pos: number }
  | { t: 'time'; pos: number }
  | { t: 'sudden' }
  | ({ t: 'sduel'; amount: number; label: string; pos: number } & Thrower)
  | { t: 'tie'; amount: number }
  | { t: 'win'; team: Team; how: WinBy; pos: number };

export interface GateState extends LabState {
  game: 'dazirererede';
  players: { name: string; team: Team }[];
  /** Each team's seats. */
  teams: ByTeam<number[]>;
  /** Visits and Sudden Heave darts completed: picks the team's next thrower. */
  turnIdx: ByTeam<number>;
  rounds: number;
  /** Steps from the centre to either gate. */
  track: number;
  /** A gate is under attack within this many steps. */
  near: number;
  sweetOn: boolean;
  finalRounds: number;
  /** The Clean Heave's push. */
  bonus: number;
  round: number;
  team: Team;
  /** The first or the second visit of the round. */
  visitIdx: 0 | 1;
  visitDart: number;
  visit: { label: string; amount: number }[];
  visitTotal: number;
  pos: number;
  /** The round's Sweet Spot: its middle number, and all three. */
  centre: number | null;
  sweet: number[];
  atGate: ByTeam<boolean>;
  /** Each seat's total. */
  push: number[];
  /** The biggest visit so far. */
  best: ({ total: number; round: number } & Thrower) | null;
  phase: 'play' | 'sudden' | 'over';
  /** What each team has pushed in the running Sudden Heave pair. */
  sd: { vals: Partial<Record<Team, number>> } | null;
  winner: Team | null;
  how: WinBy | null;
  events: GateEvent[];
}
