import type { LaunchOptions, RosterEntry } from '../contract/launch';
import { type CareerMatchOptions, type MatchSummary, X01_LIVE_KEY, X01_ROSTER_KEY } from '../contract/x01';
import { HOUR_MS } from './calendar';
import { listOf, recordOf } from './fields';
import { isFiniteNumber, isRecord } from './guard';
import { liveMatchKey, liveRecordKey } from './live-keys';
import { clamp } from './numbers';
import { type Store, storage } from './storage';

const OFFERED_FOR_MS = 48 * HOUR_MS;

/** A 501/301 match that was left part-way. `plixLaunch('x01', roster, options)` resumes it. */
export interface SavedMatch {
  at: number;
  /** How far the leader is through the leg, as the share of a progress bar to fill. */
  progress: number;
  summary: MatchSummary;
  roster: RosterEntry[];
  options: LaunchOptions;
  /** A career match's, and its career's. */
  career?: Pick<CareerMatchOptions, 'id' | 'key'>;
}

const isRoster = (value: unknown): value is RosterEntry[] =>
  Array.isArray(value) && value.length > 0 && value.every((entry) => isRecord(entry) && typeof entry.name === 'string');

/** Never quite empty or full, and partly filled when nobody has scored yet. */
function progressOf(settings: unknown, rem: unknown): number {
  const start = isRecord(settings) && isFiniteNumber(settings.x01) ? settings.x01 : 501;
  const lowest = Math.min(start, ...listOf(rem).filter(isFiniteNumber));
  return lowest === start ? 0.4 : clamp(1 - lowest / start, 0.08, 0.95);
}

/** Which career a match belongs to, by its launch options or its own settings. */
export function careerOf(settings: unknown): SavedMatch['career'] {
  const { id, key } = recordOf(recordOf(settings).career);
  return key ? { id: String(id), key: String(key) } : undefined;
}

/** The match and its record. */
export const savedKeys = (career?: string): string[] => [liveMatchKey(career), liveRecordKey('x01', career)];

/** A career's match used to be kept in the ordinary one's place. */
function moveCareerMatch(store: Store): void {
  const career = careerOf(recordOf(store.getJson(X01_LIVE_KEY)).S);
  if (!career) return;
  const places = savedKeys(career.key);
  for (const [index, key] of savedKeys().entries()) {
    const text = store.get(key);
    store.remove(key);
    if (text) store.set(places[index] ?? '', text);
  }
}

/** The ordinary match that can be resumed, or a career's; null when there is none, or it is over or too old. */
export function savedMatch(career = '', store: Store = storage, now = Date.now()): SavedMatch | null {
  moveCareerMatch(store);
  const copy = store.getJson(liveMatchKey(career));
  if (!isRecord(copy) || !isRecord(copy.summary) || !isRecord(copy.G) || copy.G.over) return null;
  if (!isFiniteNumber(copy.at) || now - copy.at >= OFFERED_FOR_MS) return null;
  const { title, unit, names, score } = copy.summary;
  const summary: MatchSummary = {
    title: String(title || '501'),
    unit: unit === 'sets' ? 'sets' : 'legs',
    names: listOf(names).map(String),
    score: String(score ?? ''),
  };
  return {
    at: copy.at,
    progress: progressOf(copy.S, copy.G.rem),
    summary,
    // Any later launch overwrites the host's roster, so it only serves a copy that has none of its own.
    roster: [copy.roster, store.getJson(X01_ROSTER_KEY)].find(isRoster) ?? [],
    options: { resume: true, title: summary.title, career: careerOf(copy.S) },
    career: careerOf(copy.S),
  };
}

export const discardSavedMatch = (career?: string): void => savedKeys(career).forEach(storage.remove);
