import type { PageDart, PageState } from '../frame/types';

/** Strokes against par that one dart, or a hole, can come to. */
export type Rel = -2 | -1 | 0 | 1 | 2;

/** The shots that lie on the course until the next visit tees off. */
export interface Played {
  /** Counts the shots of a game. */
  count: number;
  /** Counted from 0. */
  hole: number;
  /** Who played them. */
  seat: number;
  shots: readonly Rel[];
}

export interface State extends PageState {
  names: readonly string[];
  holes: number;
  /** Darts that a player throws on each hole. */
  dpd: number;
  rule: 'best' | 'last';
  /** Counted from 0. */
  hole: number;
  cur: number;
  darts: readonly PageDart[];
  /** By seat, then by hole; null where nothing has been scored yet. */
  card: readonly (readonly (Rel | null)[])[];
  /** Says what the last finished visit came to. */
  lastVisit: string;
  played: Played;
}

export type Event = { type: 'tee-off' | 'new-hole' | 'over' } | { type: 'stroke'; rel: Rel; label: string };
