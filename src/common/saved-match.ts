import type { LaunchOptions, RosterEntry } from '../contract/launch';
import { LIVE_RECORD_PREFIX } from '../contract/record';
import { type MatchSummary, X01_LIVE_KEY, X01_ROSTER_KEY } from '../contract/x01';
import { isFiniteNumber, isRecord } from './guard';
import { type Store, storage } from './storage';

const OFFERED_FOR_MS = 48 * 60 * 60 * 1000;

/** A 501/301 match that was left part-way. `plixLaunch('x01', roster, options)` resumes it. */
export interface SavedMatch {
  at: number;
  /** The starting score. */
  x01: number;
  summary: MatchSummary;
  roster: RosterEntry[];
  options: LaunchOptions;
}

const isRoster = (value: unknown): value is RosterEntry[] =>
  Array.isArray(value) && value.length > 0 && value.every((entry) => isRecord(entry) && typeof entry.name === 'string');

/** The match that the menus may offer to resume; null when there is none, or it is over or too old. */
export function savedMatch(store: Store = storage, now = Date.now()): SavedMatch | null {
  const copy = store.getJson(X01_LIVE_KEY);
  if (!isRecord(copy) || !isRecord(copy.summary) || !isRecord(copy.G) || copy.G.over) return null;
  if (!isFiniteNumber(copy.at) || now - copy.at >= OFFERED_FOR_MS) return null;
  const { title, unit, names, score } = copy.summary;
  const summary: MatchSummary = {
    title: String(title || '501'),
    unit: unit === 'sets' ? 'sets' : 'legs',
    names: Array.isArray(names) ? names.map(String) : [],
    score: String(score ?? ''),
  };
  return {
    at: copy.at,
    x01: isRecord(copy.S) && isFiniteNumber(copy.S.x01) ? copy.S.x01 : 501,
    summary,
    // Any later launch overwrites the host's roster, so it only serves a copy that has none of its own.
    roster: [copy.roster, store.getJson(X01_ROSTER_KEY)].find(isRoster) ?? [],
    options: { resume: true, title: summary.title },
  };
}

export function discardSavedMatch(store: Store = storage): void {
  store.remove(X01_LIVE_KEY);
  store.remove(`${LIVE_RECORD_PREFIX}x01`);
}
