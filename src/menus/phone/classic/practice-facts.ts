// What the practice hub says about the player's practice.
import { dayNumber, MINUTE_MS } from '../../../common/calendar';
import { percent, range, sum } from '../../../common/numbers';
import type { PracticeLogEntry } from '../../../common/practice-store';
import { clock, dotted, grouped } from '../../../common/wording';
import { ago } from '../../home/data/ago';
import { streakOf } from '../../home/data/stats';

const MOST_BARS = 6;
/**
 * The worst result in a chart keeps a fifth of the height, so it still shows as a bar.
 */
const LEAST_BAR = 0.2;
/**
 * A day without darts keeps a 4% stub, so the week still shows seven columns.
 */
const LEAST_DAY = 0.04;
const MOST_ACTIVITY = 5;
/** Fewer darts, or less time, is better. */
const LOWER_IS_BETTER = ['lockdown', 'pairs'];

/** 7,190 s is "2h 0m". */
function practisedText(secs: number): string {
  // Rounding to whole minutes comes before the split into hours. 7,190 s becomes 120 minutes and
  // so "2h 0m", where splitting first could give "1h 60m".
  const minutes = Math.round(secs / 60);
  return minutes >= 60 ? `${Math.floor(minutes / 60)}h ${minutes % 60}m practised` : `${minutes}m practised`;
}

export interface Week {
  darts: number;
  /** Against last week, in per cent; null when nobody threw then. */
  change: number | null;
  bests: number;
  streak: number;
  line: string;
  /** Monday to Sunday, each as its share of the best day. */
  days: { share: number; today: boolean }[];
}

export function practiceWeek(log: readonly PracticeLogEntry[], now: number): Week {
  const today = dayNumber(now);
  // `getDay` counts from Sunday as 0, so the shift makes Monday 0 and Sunday 6. On a Wednesday, (3
  // + 6) % 7 goes back 2 days; on a Sunday it goes back 6.
  const monday = today - ((new Date(now).getDay() + 6) % 7);
  // `from` is included and `to` is not, so neighbouring spans never count an entry twice.
  const since = (from: number, to: number) => log.filter(({ at }) => dayNumber(at) >= from && dayNumber(at) < to);
  const thisWeek = since(monday, monday + 7);
  const dartsOf = (entries: readonly PracticeLogEntry[]) => sum(entries.map(({ darts }) => darts));
  const darts = dartsOf(thisWeek);
  const before = dartsOf(since(monday - 7, monday));
  const secs = sum(thisWeek.map((entry) => entry.secs));
  const perDay = range(0, 6).map((day) => dartsOf(since(monday + day, monday + day + 1)));
  // The 1 keeps the shares below from dividing by zero in a week without darts.
  const most = Math.max(1, ...perDay);
  const times = log.map(({ at }) => at);
  return {
    darts,
    streak: streakOf(times, now),
    change: before > 0 ? percent(darts - before, before) : null,
    bests: thisWeek.filter(({ pb }) => pb).length,
    line: secs > 0 ? practisedText(secs) : darts > 0 ? `${grouped(darts)} darts` : 'No practice yet',
    days: perDay.map((thrown, day) => ({ share: Math.max(LEAST_DAY, thrown / most), today: monday + day === today })),
  };
}

/** The figure of a finished go, and its unit. */
export function goFigure({ game, result, darts, text }: PracticeLogEntry): [figure: string, unit: string] {
  switch (game) {
    case 'lockdown':
      return [String(result), 'darts'];
    case 'climb':
      // A result of 0 means that nothing was finished, so it reads as a dash.
      return [String(result || '—'), 'highest'];
    case 'bullrun':
      return [String(result), 'streak'];
    case 'pairs':
      // Drops one leading zero, so "02:00" reads "2:00".
      return [clock(result).replace(/^0/, ''), 'time'];
    case 'rizezev':
      return [`${result}%`, 'hit'];
    case 'trebles':
      return [`${result}/33`, 'trebles'];
    case 'randomco':
      return [`${result}/30`, 'checkouts'];
    case 'practice':
    case '':
      return [String(darts), 'darts'];
    case 'bobs27':
      return text.startsWith('Bust') ? ['Bust', 'bob’s 27'] : [grouped(result), 'points'];
    default:
      return [grouped(result), 'points'];
  }
}

/** The newest results as bars, oldest first, the better the taller. */
export function sparkline(key: string, log: readonly PracticeLogEntry[]): number[] {
  // `slice` takes from the end, so the log has to be in order of time, oldest first.
  const results = log
    .filter(({ game }) => game === key)
    .slice(-MOST_BARS)
    .map(({ result }) => result);
  const low = Math.min(...results);
  const high = Math.max(...results);
  // Equal results, or a single one, would leave no span to divide by, so they all get full bars.
  // An empty list falls through and gives no bars.
  if (low === high) return results.map(() => 1);
  const span = Math.max(high, 1) - low;
  return results.map((result) => {
    const place = (result - low) / span;
    // Scales the place from 0 to 1 into 0.2 to 1. For 100 and 50 the bars are 1 and 0.2, and
    // turned round for a game where lower is better.
    return LEAST_BAR + (1 - LEAST_BAR) * (LOWER_IS_BETTER.includes(key) ? 1 - place : place);
  });
}

interface Activity {
  title: string;
  line: string;
  figure: string;
  unit: string;
  pb: boolean;
  at: number;
}

/**
 * Takes the last 12 entries of the log in log order; `newestFirst` sorts and cuts them later. A
 * game without a name is listed as a free throw, and a go of a few seconds still counts as 1 min.
 */
export const practiceActivity = (
  log: readonly PracticeLogEntry[],
  names: ReadonlyMap<string, string>,
  now: number,
): Activity[] =>
  log.slice(-12).map((entry) => {
    const [figure, unit] = goFigure(entry);
    const minutes = entry.secs > 0 && `${Math.max(1, Math.round((entry.secs * 1000) / MINUTE_MS))} min`;
    return {
      figure,
      unit,
      pb: entry.pb,
      at: entry.at,
      title: names.get(entry.game) ?? 'Free throw',
      line: dotted(ago(entry.at, now), minutes),
    };
  });

/**
 * Sorts a copy, since the list passed in is read-only.
 */
export const newestFirst = (activity: readonly Activity[]): Activity[] =>
  [...activity].sort((a, b) => b.at - a.at).slice(0, MOST_ACTIVITY);
