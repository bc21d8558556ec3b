/*
 * Turns an ended go into a practice log entry and reports the best it had to beat. The key from
 * pbKey decides which earlier goes it is measured against, for reading the old best and for the
 * new entry alike. The old best has to be read before the entry is written, or the go could be
 * compared with itself.
 */
import { type PracticeLogEntry, readBests, recordPractice, skillLevel, storeSkill } from '../../common/practice-store';
import type { Store } from '../../common/storage';
import { type DrillState, result } from './rules';
import { avg } from './rules/highscore';
import { expert, pct } from './rules/lockdown';

export interface Recorded {
  entry: PracticeLogEntry;
  /** The best that stood before this go. */
  oldBest: number | undefined;
}

/** Only a drill's main settings share its plain key: a result at other settings cannot be compared with theirs. */
function pbKey(state: DrillState): string {
  if (state.game === 'lockdown' && !expert(state)) return `lockdown-${state.per}-${state.lock}`;
  // A limit of 60 gives `highscore-60`, while 30 falls through to plain `highscore`.
  if (state.game === 'highscore' && state.limit !== 30) return `highscore-${state.limit}`;
  if (state.game === 'target99' && !(state.num === 20 && state.limit === 99 && state.mode === 'all'))
    return `target99-${state.num}-${state.limit}-${state.mode}`;
  return state.game;
}

export const storedBest = (state: DrillState, store: Store): number | undefined =>
  readBests(store).get(pbKey(state))?.value;

/** Writes an ended go into the practice store. */
export function recordGo(state: DrillState, now: number, store: Store): Recorded {
  const { value, better, text, parts } = result(state);
  const key = pbKey(state);
  const oldBest = storedBest(state, store);
  // A first go has nothing to beat. After that a tie is not enough: where low is better, 24
  // against an old 24 fails and 23 passes.
  const beaten = oldBest === undefined || (better === 'low' ? value < oldBest : value > oldBest);
  // `pb` also asks for a value above 0, so a bust recorded as 0 is no personal best even on a
  // first go. `key` is written only where it differs from the game's name.
  const entry: PracticeLogEntry = {
    game: state.game,
    darts: state.darts,
    at: now,
    result: value,
    pb: value > 0 && beaten,
    secs: Math.max(0, Math.round(((state.endedAt ?? now) - state.startedAt) / 1000)),
    text,
    ...(state.game === 'lockdown' && { pct: pct(state) }),
    ...(state.game === 'highscore' && { avg: avg(state) }),
    ...(parts && { parts }),
    ...(key !== state.game && { key }),
  };
  recordPractice(entry, store);
  // Only a level test marked as counting changes the skill level; any other still goes into the
  // log.
  if (state.game === 'leveltest' && state.counts)
    storeSkill({ level: skillLevel(value).level, score: value, counted: now }, store);
  return { entry, oldBest };
}
