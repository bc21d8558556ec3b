// The list for the Road of the Day: every player's run on this device.

import { DAY_MS, WEEK_MS } from '../../../common/calendar';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { trimmed } from '../../../common/lists';
import type { AzorState } from './state';

const KEY = 'zedodod-azor-leaderboard';
const MOST_RUNS = 300;
const RUNS_SHOWN = 5;

export interface Run {
  name: string;
  row: number;
  darts: number;
  /** When it was saved, in ms since 1970. The runs of one game share it. */
  ts: number;
  /** The day's road, as 20250309. */
  day: number;
}

function isRun(stored: unknown): stored is Run {
  if (!isRecord(stored) || typeof stored.name !== 'string') return false;
  return [stored.row, stored.darts, stored.ts, stored.day].every(isFiniteNumber);
}

export const readRuns = (stored: unknown): Run[] => (Array.isArray(stored) ? stored.filter(isRun) : []);

/** The furthest first, then the fewest darts, then the earliest in its day. */
export const ranked = (runs: readonly Run[]): Run[] =>
  [...runs].sort((a, b) => b.row - a.row || a.darts - b.darts || (a.ts % DAY_MS) - (b.ts % DAY_MS));

export const runsOf = (runs: readonly Run[], day: number): Run[] => ranked(runs.filter((run) => run.day === day));

/** The lists that the results show. */
export const tables = (runs: readonly Run[], day: number, now: number): { title: string; runs: Run[] }[] =>
  [
    { title: 'TODAY', runs: runsOf(runs, day) },
    { title: 'THIS WEEK', runs: ranked(runs.filter(({ ts }) => now - ts < WEEK_MS)) },
    { title: 'ALL TIME', runs: ranked(runs) },
  ].map((table) => ({ ...table, runs: table.runs.slice(0, RUNS_SHOWN) }));

export const kept = {
  key: KEY,
  after(before: unknown, { leaderboard, players, seed }: AzorState): Run[] {
    const runs = readRuns(before);
    if (!leaderboard) return runs;
    const ts = Date.now();
    const played = players.map(({ name, best, darts }) => ({ name, row: best, darts, ts, day: seed }));
    const all = [...runs, ...played];
    const shown = tables(all, seed, ts).flatMap((table) => table.runs);
    return trimmed(all, MOST_RUNS, shown);
  },
};
