import type { Hit } from './dart';

export type ScoreOrder = 'high' | 'low';

export interface PlayerResult {
  /** 1 wins; ties share a place. */
  placed?: number;
  score?: number;
  best_leg?: number | null;
  high_checkout?: number | null;
  f9_points?: number;
  f9_darts?: number;
  co_attempts?: number;
  co_hits?: number;
}

/** One player's result as a game hands it to the bridge; `seat` counts from 0. */
export interface FinishRow extends PlayerResult {
  seat: number;
}

/** In records, seats count from 1 and visits from 0. */
export interface RecordPlayer extends PlayerResult {
  seat: number;
  name: string;
}

export interface RecordDart extends Hit {
  seat: number;
  visit: number;
}

export interface GameRecord {
  game_key: string;
  game_title: string | null;
  score_order: ScoreOrder;
  started_at: string;
  ended_at: string;
  players: RecordPlayer[];
  darts: RecordDart[];
}

/** Where the bridge keeps a game in progress, as `common/live-keys.ts` says; discarded with the match. */
export const LIVE_RECORD_PREFIX = 'plix-stats-live-';
