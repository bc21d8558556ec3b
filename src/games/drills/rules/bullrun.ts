/*
 * Builds a streak from points in the bull. A visit of 25 or more adds its total; a shorter one
 * ends the run, costs a life or just resets the streak, depending on the setting chosen at the
 * start. With a timer, the clock starts at the first dart and is checked on each dart, after each
 * visit and on `tick`. The result is the best streak, not the last.
 */
import { MINUTE_MS } from '../../../common/calendar';
import { BULL } from '../../../common/dart';
import { closeVisit, type DrillRules, finish, type Go, newGo, option, pointsIn } from './frame';

/**
 * 'off' ends the run at the first short visit, 'lives' at the third, and 'timer' lets short visits
 * pass until the clock runs out.
 */
export const RUN_ENDS = ['off', 'lives', 'timer'] as const;
export const RUN_MINUTES = [5, 10] as const;
export const LIVES = 3;
export const MILESTONES = [
  { at: 300, name: '300 Club' },
  { at: 500, name: '500 Pro' },
  { at: 1000, name: '1000 Legend' },
] as const;

export interface BullRun extends Go<'bullrun'> {
  streak: number;
  best: number;
  /** Visits of 25 or more, and those that came up short. */
  visits: number;
  fails: number;
  /** The milestones already announced. */
  fired: number[];
  end: (typeof RUN_ENDS)[number];
  lives: number | null;
  mins: number | null;
  /** The time of the first dart, against the clock. */
  clockFrom: number | null;
  endedBy: 'miss' | 'lives' | 'time' | null;
}

/** The ms left on the clock, which waits for the first dart and stands still once the run is over. */
export function left(state: BullRun, at: number): number | null {
  if (state.mins === null) return null;
  // One minute after the first dart of a 5-minute run, 60,000 ms have gone and 240,000 are left.
  const ran = state.clockFrom === null ? 0 : Math.max(0, (state.endedAt ?? at) - state.clockFrom);
  return Math.max(0, state.mins * MINUTE_MS - ran);
}

function stop(state: BullRun, why: 'lives' | 'time'): void {
  state.endedBy = why;
  finish(state, { t: 'session', why, best: state.best });
}

/** A visit that the clock cuts short scores nothing. */
function stopIfTimeIsUp(state: BullRun, at: number): boolean {
  // A run without a clock gives null, which is not 0, so it is never stopped here. The match with
  // 0 works because `left` doesn't go below it.
  if (left(state, at) !== 0) return false;
  state.visit = [];
  stop(state, 'time');
  return true;
}

function extendStreak(state: BullRun, total: number): void {
  state.streak += total;
  state.visits++;
  state.best = Math.max(state.best, state.streak);
  // `fired` outlives a lost streak, so each milestone is announced once a run. Going from 275 to
  // 325 raises the 300 Club; passing 300 again later doesn't.
  for (const milestone of MILESTONES) {
    if (state.streak < milestone.at || state.fired.includes(milestone.at)) continue;
    state.fired.push(milestone.at);
    state.events.push({ t: 'milestone', ...milestone });
  }
}

function comeUpShort(state: BullRun, total: number): void {
  state.fails++;
  // Raised before the streak is reset, so that the event carries the streak that was lost.
  state.events.push({ t: 'runover', streak: state.streak, visit: total });
  if (state.end === 'off') {
    state.over = true;
    state.endedBy = 'miss';
    return;
  }
  state.streak = 0;
  // Against the clock there are no lives to lose: the streak restarts and the run goes on.
  if (state.lives === null) return;
  // The life is taken first, so the event tells how many remain: 2 after the first loss.
  state.events.push({ t: 'life', lives: --state.lives });
  if (state.lives === 0) stop(state, 'lives');
}

export const bullrun: DrillRules<BullRun> = {
  init(opts, at) {
    // A missing or unknown setting falls back to 'off', and a timer without a valid length to 5
    // minutes.
    const end = option(opts.end, RUN_ENDS, 'off');
    return {
      ...newGo('bullrun', at),
      streak: 0,
      best: 0,
      visits: 0,
      fails: 0,
      fired: [],
      end,
      lives: end === 'lives' ? LIVES : null,
      mins: end === 'timer' ? option(opts.mins, RUN_MINUTES, 5) : null,
      clockFrom: null,
      endedBy: null,
    };
  },
  dart(state, d, at) {
    // A dart that arrives after time is not part of the run, so it is taken off the dart count
    // again.
    if (stopIfTimeIsUp(state, at)) return void state.darts--;
    // Set once, by the first dart; later darts leave the start time alone.
    if (state.end === 'timer') state.clockFrom ??= at;
    state.visit.push({ d, v: pointsIn(d, BULL) });
  },
  endVisit(state, at) {
    const total = closeVisit(state);
    // One single bull is enough: 25 keeps the streak going, and a visit without a bull is a short
    // one.
    if (total >= BULL) extendStreak(state, total);
    else comeUpShort(state, total);
    if (!state.over) stopIfTimeIsUp(state, at);
  },
  tick: stopIfTimeIsUp,
  result: ({ best }) => ({ value: best, better: 'high', text: `Streak ${best}` }),
};
