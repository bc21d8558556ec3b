import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';

export type Appetite = 'chick' | 'gull' | 'big';
export type Length = 'quick' | 'standard' | 'long';
export type EndReason = 'full' | 'cap';

export interface Gull {
  name: string;
  color: string | null;
  appetite: Appetite;
  tummy: number;
  /** May pass the tummy. */
  chips: number;
  /** The most chips of one visit. */
  best: number;
  visits: number;
  darts: number;
  sausages: number;
  gulps: number;
}

/** What a dart feeds, doubled already. */
export interface Helping {
  base: number;
  bonus: number;
  chips: number;
  sausage: boolean;
  doubled: boolean;
}

type RadarEvent =
  | { t: 'round'; round: number }
  | { t: 'helpings'; round: number; ids: number[] }
  /** `nums` are the numbers on which the sausage counts for this seat. */
  | { t: 'visit'; seat: number; round: number; sausage: number | null; nums: number[]; doubled: boolean }
  | { t: 'skip'; seat: number; left: number }
  | ({
      t: 'dart';
      seat: number;
      k: number;
      label: string;
      big: boolean;
      miss: boolean;
      skipped: boolean;
      total: number;
      tummy: number;
      fill: number;
      visit: number;
    } & Helping)
  | { t: 'full'; seat: number; round: number }
  | { t: 'end'; reason: EndReason; round: number }
  /** `value` is the score that they were level on. */
  | { t: 'peck'; ids: number[]; again: boolean; value?: number }
  | { t: 'peckVisit'; seat: number }
  | { t: 'peckDart'; seat: number; label: string; chips: number; miss: boolean; skipped: boolean; fill: number }
  | { t: 'win'; seat: number; ranking: number[] };

export interface RadarState extends LabState {
  game: 'zizave-radar';
  players: Gull[];
  length: Length;
  /** The last round. */
  cap: number;
  sausageOn: boolean;
  helpOn: boolean;
  round: number;
  visitDart: number;
  visitChips: number;
  /** This visit's number; none when it is off, and in the Peck-Off. */
  sausage: number | null;
  prevSausage: number | null;
  /** Seats whose chips are doubled this round. */
  helpings: number[];
  sausageLog: number[];
  phase: 'play' | 'peck' | 'over';
  /** `order` is the deciding round's, the winner first. */
  peck: (PlayOff & { order: number[] | null }) | null;
  winner: number | null;
  ranking: number[] | null;
  endReason: EndReason | null;
  last: { seat: number; label: string; chips: number } | null;
  events: RadarEvent[];
}
