import type { Hit } from '../../../contract/dart';
import type { PageState } from '../frame/types';

export type Seat = 0 | 1;
export type Role = 'bat' | 'bowl';
type Both = readonly [number, number];

/** What the setup chose. */
export interface Terms {
  /** A batting visit scores runs for everything above it. */
  base: number;
  /** Wickets to an innings. */
  wktLimit: number;
  bestOf: number;
  firstBat: Seat;
}

/** The ball that the ground shows for a bowler's dart, or for a batter's whole visit. */
export interface Delivery {
  /** Counts the balls since the page opened: each goes its own way. */
  count: number;
  /** Wickets that the dart is worth, which may be more than were left. */
  wickets: number;
  runs: number;
}

export interface State extends PageState, Terms {
  names: readonly string[];
  legs: Both;
  /** Counted from 0. */
  leg: number;
  batFirst: Seat;
  innings: 0 | 1;
  runs: Both;
  wkts: Both;
  role: Role;
  darts: readonly Hit[];
  /** Says what the last finished visit came to. */
  lastVisit: string;
  /** Null for a tied leg. */
  legWinner: Seat | null;
  ball: Delivery;
}

export type Event =
  | { type: 'leg' }
  | { type: 'bowled'; label: string; allOut: boolean }
  | { type: 'batted'; total: number }
  | { type: 'leg-end' };
