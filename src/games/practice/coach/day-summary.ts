// A day of practice boiled down for the coach service: figures only, no single darts.
import type { AngleFit } from '../../../common/angle-fit';
import { countOf, groupedBy } from '../../../common/lists';
import { mean, percent } from '../../../common/numbers';
import { calibrate, groupOf } from '../geometry';
import { byDay, onDay } from '../log/days';
import { summary, visitHabits, wholeMinutes } from '../log/figures';
import type { FreeThrowLog, LoggedDart } from '../log/log';
import { FREE, hitsAim, targetOf } from '../target';

/**
 * The group is taken from the latest 60 darts at a target, while hits and averages count the whole
 * day's.
 */
const GROUP_DARTS = 60;
const NOTES_SENT = 6;
/**
 * Day keys start with the year, so sorting them as text puts them in order of time and the cut
 * keeps the latest.
 */
const DAYS_SENT = 14;

/**
 * Going back through `Number` drops a trailing zero, so 110.0 is sent as 110.
 */
const tenths = (value: number | null): number | null => (value === null ? null : Number(value.toFixed(1)));
const share = (part: number, darts: readonly LoggedDart[]): number => percent(part, darts.length);

function targetSummary(key: string, darts: readonly LoggedDart[], fit: AngleFit | null) {
  // Free throwing has no target to hit, so its hits are null and not 0.
  const hits = key === FREE ? null : countOf(darts, hitsAim(key));
  // Spreading a missing group gives no entries, and the summary then simply lacks those figures,
  // as a lone free miss does.
  const group = Object.entries<number>({ ...groupOf(darts.slice(-GROUP_DARTS), fit) });
  return {
    darts: darts.length,
    hits,
    hit_pct: hits === null ? null : share(hits, darts),
    avg3: tenths(summary(darts).avg3),
    ...Object.fromEntries(group.map(([name, figure]) => [name, tenths(figure)])),
  };
}

/** Null for a day without darts. */
export function daySummary(log: FreeThrowLog, day: string) {
  const darts = onDay(log.darts, day);
  // From here on there is at least one dart, so the shares below have something to divide by.
  if (darts.length === 0) return null;
  const { n, ms, avg3, t, d, bull, miss, noreg, mis, bounce, noread } = summary(darts, onDay(log.ev, day));
  const { places, gaps } = visitHabits(darts);
  // The fit uses the whole log, not just this day, so a short day is measured with as much data as
  // there is.
  const fit = calibrate(log.darts);
  const targets = [...groupedBy(darts, targetOf)].map(([key, at]) => [key, targetSummary(key, at, fit)] as const);
  // Logs may lack `c3log`. The cut keeps the last six readings of the day.
  const readings = onDay(log.c3log ?? [], day).slice(-NOTES_SENT);
  return {
    darts: n,
    minutes: wholeMinutes(ms),
    avg3: tenths(avg3),
    treble_pct: share(t, darts),
    double_pct: share(d, darts),
    bull_pct: share(bull, darts),
    off_scoring_pct: share(miss, darts),
    dart_avg: places.map((place) => tenths(place.mean)),
    rhythm_s: gaps.length > 0 ? tenths(mean(gaps)) : null,
    hand: log.hand,
    targets: Object.fromEntries(targets),
    board: { not_registered: noreg, misread: mis, bounce_outs: bounce, no_reads: noread },
    arm: null,
    visit_notes: readings.map(({ h }) => h),
  };
}

/**
 * Taken from the function itself, so what the service is sent and this type can't drift apart.
 */
export type DaySummary = NonNullable<ReturnType<typeof daySummary>>;

/** The days that the account is kept up to date with, oldest first. */
export const latestDays = (log: FreeThrowLog) =>
  [...byDay(log.darts).keys()]
    .sort()
    .slice(-DAYS_SENT)
    .map((day) => ({ day, summary: daySummary(log, day) }));
