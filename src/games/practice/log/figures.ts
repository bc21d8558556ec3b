// Figures over any list of logged darts. Each takes one pass: they are worked out anew for every dart.
import { BOARD_ORDER } from '../../../common/board';
import { MINUTE_MS } from '../../../common/calendar';
import { BULL, threeDartAverage } from '../../../common/dart';
import { twoDigits } from '../../../common/wording';
import { type BoardEvent, isBounce, isOffScoring, isTimed, type LoggedDart, scoreOf } from './log';

/** A gap this long is a rest, not throwing. */
const REST_MS = 2 * MINUTE_MS;
const PACE_AFTER_MS = 30_000;

export interface Summary {
  n: number;
  avg3: number | null;
  /** Trebles, doubles, bulls, darts off the scoring, and of those the bounce-outs. */
  t: number;
  d: number;
  bull: number;
  miss: number;
  bounce: number;
  /** The time spent throwing, and the darts a minute of it. */
  ms: number;
  pace: number | null;
  /** The events, by kind. */
  noreg: number;
  mis: number;
  noread: number;
  takeout: number;
  gap: number;
}

export function summary(darts: readonly LoggedDart[], events: readonly BoardEvent[] = []): Summary {
  const kinds = { noreg: 0, misread: 0, noread: 0, takeout: 0, gap: 0, undo: 0 };
  for (const { k } of events) kinds[k]++;
  const beds = { t: 0, d: 0, bull: 0, miss: 0, bounce: 0 };
  let [score, ms] = [0, 0];
  let before: LoggedDart | undefined;
  for (const dart of darts) {
    score += scoreOf(dart);
    if (isBounce(dart)) beds.bounce++;
    if (isOffScoring(dart)) beds.miss++;
    else if (dart.s === BULL) beds.bull++;
    else if (dart.m === 3) beds.t++;
    else if (dart.m === 2) beds.d++;
    // A clock that was put back gives a gap below nothing.
    if (before && dart.t - before.t < REST_MS) ms += Math.max(0, dart.t - before.t);
    before = dart;
  }
  const n = darts.length;
  const { noreg, misread: mis, noread, takeout, gap } = kinds;
  const pace = ms > PACE_AFTER_MS ? n / (ms / MINUTE_MS) : null;
  return { n, avg3: n ? threeDartAverage(score, n) : null, ...beds, ms, pace, noreg, mis, noread, takeout, gap };
}

export interface VisitHabits {
  /** For the first, second and third dart of a visit: how many there were, and their mean score. */
  places: { darts: number; mean: number | null }[];
  /** The seconds between one dart of a visit and the next, where both were timed. */
  gaps: number[];
}

export function visitHabits(darts: readonly LoggedDart[]): VisitHabits {
  const places = [1, 2, 3].map(() => ({ darts: 0, score: 0 }));
  const gaps: number[] = [];
  let before: LoggedDart | undefined;
  for (const dart of darts) {
    const place = places[dart.k - 1];
    if (place) {
      place.darts++;
      place.score += scoreOf(dart);
    }
    if (before?.v === dart.v && isTimed(before) && isTimed(dart)) gaps.push((dart.t - before.t) / 1000);
    before = dart;
  }
  return { places: places.map(({ darts, score }) => ({ darts, mean: darts ? score / darts : null })), gaps };
}

/** In the board's order, from the 20. */
export function hitsByNumber(darts: readonly LoggedDart[]): number[] {
  const hits = new Uint32Array(21);
  for (const dart of darts) if (dart.s <= 20 && !isBounce(dart)) hits[dart.s] = (hits[dart.s] ?? 0) + 1;
  return BOARD_ORDER.map((number) => hits[number] ?? 0);
}

export const wholeMinutes = (ms: number): number => Math.round(ms / MINUTE_MS);

/** "12:05", and from an hour on "1:07h". */
export function timeText(ms: number): string {
  const minutes = Math.floor(ms / MINUTE_MS);
  if (minutes >= 60) return `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}h`;
  return `${minutes}:${twoDigits(Math.floor(ms / 1000) % 60)}`;
}
