import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';

/** Rows count up from the start grass, columns from the left. A hedgehog that is carried off the road stands beside it. */
export type Square = readonly [row: number, col: number];
export type Steer = -1 | 0 | 1;
export type Hazards = 'all' | 'rails' | 'roads';
export type WinBy = 'finish' | 'cap';
export type How = WinBy | `${WinBy}-hopoff` | `${WinBy}-shared` | 'endless';

interface Lane {
  row: number;
  /** The way its traffic goes: 1 towards higher columns. */
  dir: 1 | -1;
  /** How hard it is, from 1. */
  level: number;
}

/** What a row holds is a function of this and of a hedgehog's own clock. */
export type Row =
  | (Lane & { type: 'verge' })
  /** A train fills it once a period. */
  | (Lane & { type: 'rail'; period: number; phase: number })
  /** Vehicles, or logs to stand on, at these places of eight that come round and round. */
  | (Lane & { type: 'road' | 'river'; pattern: readonly number[]; offset: number });

/** Either was hit, or fell into a river. */
export interface Bump {
  /** On landing, or by the traffic's step that followed. */
  phase: 'land' | 'step';
  kind: 'bump' | 'splash';
  at: Square;
  to: Square;
  /** A bubble was spent, and so many are left. */
  shields?: number;
  /** Endless: the hats left. */
  lives?: number;
}

export interface HopEvent {
  t: 'dart';
  seat: number;
  label: string;
  kind: 'hop' | 'back' | 'shield' | 'miss';
  /** -1 is a hop back. */
  hops: number;
  steer: Steer;
  from: Square;
  /** The square that it hopped to, whatever happened there. */
  to: Square;
  moved: boolean;
  /** The hedgehog's clock, before and after. */
  t0: number;
  t1: number;
  /** After a bullseye: those held, and whether there was room for this one. */
  shields?: number;
  shieldGain?: boolean;
  finished?: boolean;
  /** Where a log has carried it. */
  carry?: Square;
  /** The row whose train has come. */
  train?: number;
  bump?: Bump;
  /** Where it ended up. */
  row: number;
  col: number;
  dartsLeft: number;
}

type AzorEvent =
  | { t: 'start' }
  | HopEvent
  | { t: 'finish'; seat: number; darts: number }
  | { t: 'out'; seat: number; best: number }
  | { t: 'skip'; seat: number }
  | { t: 'turn'; seat: number; hopoff?: true }
  | { t: 'round'; round: number }
  | { t: 'cap'; round: number }
  | { t: 'hopoff'; seats: number[]; tries: number }
  | { t: 'hopdart'; seat: number; score: number; label: string }
  | { t: 'win'; seats: number[]; how: How }
  | { t: 'end'; seats: number[]; best: number };

export interface Hedgehog {
  name: string;
  color: string | null;
  row: number;
  col: number;
  /** Its own clock, which each of its darts moves on by one. */
  t: number;
  /** Bubble shields. */
  shield: number;
  /** Started with one. */
  hopper: boolean;
  bumps: number;
  darts: number;
  /** Endless: the furthest row it stood on after a dart, and its hats. */
  best: number;
  lives: number | null;
  out: boolean;
  finished: boolean;
  finishDarts: number | null;
}

export interface AzorState extends LabState {
  game: 'zedodod-azor';
  mode: 'race' | 'endless';
  /** The road is drawn from `seed`, which play never changes. */
  daily: boolean;
  hazards: Hazards;
  /** Rows that stand in for drawn ones. */
  rows: Record<number, Row> | null;
  glow: boolean;
  /** Null in Endless. */
  finishRow: number | null;
  /** The race's last round; 0 in Endless. */
  cap: number;
  round: number;
  dartsLeft: number;
  phase: 'play' | 'hopoff' | 'over';
  players: Hedgehog[];
  hop: (PlayOff & { how: WinBy }) | null;
  winners: number[];
  how: How | null;
  /** The result goes on the device's list for the Road of the Day. */
  leaderboard: boolean;
  /** The furthest that anybody had come on the day's road before this game. */
  record: number;
  events: AzorEvent[];
}
