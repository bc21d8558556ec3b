import { LINES, target, targets } from './logic';
import type { Driver, JunctionState, Line, Shot } from './state';

/** By seat: the engines, names and results. */
export const COLORS = ['#ffd400', '#33b4ff', '#ff5fa8', '#3ddc84'] as const;
export const GREEN = '#3ddc84';
export const RED = '#ff5a4a';
export const AMBER = '#ffb340';
export const LINE_NAME: Record<Line, string> = { 20: 'Main Line', 19: 'Down Line', 18: 'Loop Line' };
/** As they lie, from left to right. */
export const TRACKS: readonly Line[] = [19, 20, 18];

type Tally = Pick<Driver, 'miles' | 'swHit' | 'swThrown' | 'stale' | 'bestRun'>;

/** What the screen shows of the journey. It follows the events; the signals themselves are always the newest. */
export interface JunctionView {
  /** The visit on show. */
  vid: number;
  cur: number;
  /** The train of the seat at the throw is under way. */
  open: boolean;
  /** The line that it runs on, and a closed one, where the sheep stands. */
  line: Line;
  closed: Line;
  secMiles: number;
  /** Its darts that have landed. */
  visit: readonly Shot[];
  tallies: readonly Tally[];
  winner: number | null;
  /** The dart that has just landed. A new `id` plays it anew. */
  shot: { id: number; shot: Shot } | null;
}

export const tallies = ({ players }: JunctionState): Tally[] =>
  players.map(({ miles, swHit, swThrown, stale, bestRun }) => ({ miles, swHit, swThrown, stale, bestRun }));

/** The line that was green last, or one that might have been. */
export function closedLine(state: JunctionState, line: Line): Line {
  const before = targets(state).slice(0, state.visit.length);
  return before.findLast((other) => other !== line) ?? LINES.find((other) => other !== line) ?? 19;
}

export function restingView(state: JunctionState): JunctionView {
  const { vid, cur, winner, over, secMiles } = state;
  const line = target(state) ?? 20;
  return {
    vid,
    cur: winner ?? cur,
    open: !over,
    line,
    closed: closedLine(state, line),
    secMiles,
    visit: over ? state.lastVisit : state.visit,
    tallies: tallies(state),
    winner,
    shot: null,
  };
}

export const colorOf = (seat: number): string => COLORS[seat % COLORS.length] ?? COLORS[0];
