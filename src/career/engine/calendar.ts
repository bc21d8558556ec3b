// Real Career: one event a week, in weeks that are the same for everybody.
import { WEEK_MS } from '../../common/calendar';
import { range } from '../../common/numbers';
import type { CareerState, EventWindow, StageRun, Time } from '../state';
import { eventOfRound, rulesOf } from './stages';

/** Monday 23 November 2026, 00:00 UTC. */
export const SEASON_EPOCH: Time = Date.UTC(2026, 10, 23);
export const SEASON_WEEKS = 52;

/** Negative before the first season. */
export const weekOf = (time: Time): number => Math.floor((time - SEASON_EPOCH) / WEEK_MS);
const weekStart = (week: number): Time => SEASON_EPOCH + week * WEEK_MS;

/** Gives a new run's events their weeks, and keeps them free of other events. */
export function bookWeeks(real: NonNullable<CareerState['real']>, stage: number, now: Time): number[] {
  const first = Math.max(weekOf(now), real.nextWeek);
  real.nextWeek = first + rulesOf(stage).events.length;
  return range(first, real.nextWeek - 1);
}

/** None outside Real Career. */
export function windowOf({ weeks }: Pick<StageRun, 'weeks'>, event: number): EventWindow | null {
  const week = weeks?.[event];
  return week === undefined ? null : { week, open: weekStart(week), close: weekStart(week + 1) };
}

export function windowStatus({ open, close }: EventWindow, now: Time): 'upcoming' | 'open' | 'closed' {
  if (now < open) return 'upcoming';
  return now < close ? 'open' : 'closed';
}

/** The window of the player's next round. */
export const currentWindow = (run: StageRun): EventWindow | null => windowOf(run, eventOfRound(run.stage, run.round));
