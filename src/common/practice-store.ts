// The device's record of solo practice: bests, the log of finished goes, a dart count and the Skill level.

import { WEEK_MS } from './calendar';
import { recordOf, recordsOf } from './fields';
import { isFiniteNumber, isRecord } from './guard';
import { appended } from './lists';
import { clamp, percent } from './numbers';
import { type Store, storage } from './storage';

const BESTS_KEY = 'plix-practice-pb';
const LOG_KEY = 'plix-practice-log';
const TOTAL_KEY = 'plix-practice-total';
const SKILL_KEY = 'plix-skill';
const LOG_LIMIT = 500;

export const POINTS_A_LEVEL = 150;
export const TOP_LEVEL = 15;

export interface PracticeBest {
  value: number;
  at: number;
}

/** One finished go. A field that does not apply is absent. */
export interface PracticeLogEntry {
  /** A drill key, or "rizezev" for Rivare Vezariv. */
  game: string;
  /** Thrown; darts given up with Next visit are not among them. */
  darts: number;
  at: number;
  result: number;
  /** The go set a personal best. */
  pb: boolean;
  secs: number;
  text: string;
  /** Lockdown: the share of doubles hit. */
  pct?: number;
  /** High Score: the 3-dart average. */
  avg?: number;
  /** Assessment: the points of its four rounds. */
  parts?: number[];
  /** The go's best key, where its settings make that differ from `game`. */
  key?: string;
}

/** The last Level Test that counted. */
export interface SkillRecord {
  level: number;
  score: number;
  /** When it was recorded. */
  counted: number;
}

interface SkillLevel {
  level: number;
  /** The points at which this level and the next begin; the top level has no next. */
  from: number;
  next: number | null;
  /** Towards the next level, in whole per cent. */
  progress: number;
}

export function skillLevel(points: number): SkillLevel {
  const level = clamp(Math.floor(points / POINTS_A_LEVEL) + 1, 1, TOP_LEVEL);
  const from = (level - 1) * POINTS_A_LEVEL;
  if (level === TOP_LEVEL) return { level, from, next: null, progress: 100 };
  return { level, from, next: from + POINTS_A_LEVEL, progress: percent(points - from, POINTS_A_LEVEL) };
}

/** How long until a Level Test counts again; 0 when one would count now. */
export const msUntilCountedTest = (skill: SkillRecord | null, now: number): number =>
  skill ? Math.max(0, skill.counted + WEEK_MS - now) : 0;

const numberOrZero = (value: unknown): number => (isFiniteNumber(value) ? value : 0);

function bestsIn(stored: unknown): Map<string, PracticeBest> {
  const bests = new Map<string, PracticeBest>();
  for (const [key, best] of Object.entries(recordOf(stored))) {
    if (isRecord(best) && isFiniteNumber(best.value)) bests.set(key, { value: best.value, at: numberOrZero(best.at) });
  }
  return bests;
}

/** By best key: the drill key, or a variant's key for other settings. */
export const readBests = (store: Store = storage): Map<string, PracticeBest> => bestsIn(store.getJson(BESTS_KEY));

function logIn(stored: unknown): PracticeLogEntry[] {
  return recordsOf(stored).map((entry) => ({
    ...entry,
    game: typeof entry.game === 'string' ? entry.game : '',
    darts: numberOrZero(entry.darts),
    at: numberOrZero(entry.at),
    result: numberOrZero(entry.result),
    pb: entry.pb === true,
    secs: numberOrZero(entry.secs),
    text: typeof entry.text === 'string' ? entry.text : '',
  }));
}

/** Oldest first. */
export const readPracticeLog = (store: Store = storage): PracticeLogEntry[] => logIn(store.getJson(LOG_KEY));

export function readSkill(store: Store = storage): SkillRecord | null {
  const stored = store.getJson(SKILL_KEY);
  if (!isRecord(stored) || !isFiniteNumber(stored.level)) return null;
  return { level: stored.level, score: numberOrZero(stored.score), counted: numberOrZero(stored.counted) };
}

export const storeSkill = (skill: SkillRecord, store: Store = storage): void => void store.setJson(SKILL_KEY, skill);

/** The entries that a finished go changes. */
export const PRACTICE_KEYS = [BESTS_KEY, LOG_KEY, TOTAL_KEY] as const;

/** Those entries, as stored, with one more go in them. The bests change only if it set one. */
export function withPractice([bests, log, total]: readonly unknown[], entry: PracticeLogEntry): unknown[] {
  const best = { value: entry.result, at: entry.at };
  return [
    entry.pb ? Object.fromEntries(bestsIn(bests).set(entry.key ?? entry.game, best)) : bests,
    appended(logIn(log), entry, LOG_LIMIT),
    numberOrZero(total) + entry.darts,
  ];
}

/** A refused write does not stop the next. */
export function recordPractice(entry: PracticeLogEntry, store: Store = storage): void {
  const before = PRACTICE_KEYS.map((key) => store.getJson(key));
  for (const [index, value] of withPractice(before, entry).entries()) {
    if (value !== before[index]) store.setJson(PRACTICE_KEYS[index] as string, value);
  }
}
