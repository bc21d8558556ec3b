// What the Training Zone says about the player's practice.
import { DAY_MS, dayNumber } from '../../../common/calendar';
import { isFiniteNumber } from '../../../common/guard';
import { mean, percent, sum } from '../../../common/numbers';
import {
  msUntilCountedTest,
  type PracticeLogEntry,
  type SkillRecord,
  skillLevel,
} from '../../../common/practice-store';
import { clock, counted, dotted, grouped } from '../../../common/wording';
import { ago } from './ago';
import type { DeviceRecords } from './device';
import { DRILL_NAME, FREE_THROW } from './games';
import type { HomeStats } from './stats';

/**
 * How many of the newest Lockdowns with a hit rate go into the doubles figure.
 */
const LOCKDOWNS_AVERAGED = 5;

export interface PracticeSummary {
  sk: SkillRecord | null;
  /** Towards the next Skill level, in per cent. */
  prog: number;
  /** Days until a Level Test counts again; 0 when it counts now. */
  opens: number;
  /** Thrown since Monday, and their change against last week in per cent. */
  darts: number;
  dp: number | null;
  /** The doubles hit rate in per cent. */
  dbl: number | null;
  lastDrill: PracticeLogEntry | null;
}

/**
 * Rounds up, so a test that opens in 23 hours is still 1 day away.
 */
const daysUntilTest = ({ skill, now }: DeviceRecords): number => Math.ceil(msUntilCountedTest(skill, now) / DAY_MS);

export function practiceSummary(stats: HomeStats, device: DeviceRecords): PracticeSummary {
  const { log, skill, now } = device;
  // `getDay` starts at Sunday with 0; adding 6 modulo 7 gives the days since Monday instead.
  // Wednesday is 3 and becomes 2, Sunday is 0 and becomes 6.
  const monday = dayNumber(now) - ((new Date(now).getDay() + 6) % 7);
  const dartsSince = (day: number) => sum(log.filter(({ at }) => dayNumber(at) >= day).map(({ darts }) => darts));
  const darts = dartsSince(monday);
  // `dartsSince` has no upper end, so this week's darts must come off. With 140 since last Monday
  // and 60 since this one, last week had 80, and the change is -20 of 80, or -25 per cent. With no
  // darts last week there is nothing to divide by, and the change is null.
  const lastWeek = dartsSince(monday - 7) - darts;
  // Entries without a rate go before the slice, so they don't use up one of the five places. The
  // log runs oldest first, which is why the slice takes the end.
  const rates = log
    .filter(({ game }) => game === 'lockdown')
    .map(({ pct }) => pct)
    .filter(isFiniteNumber)
    .slice(-LOCKDOWNS_AVERAGED);
  return {
    sk: skill,
    prog: skill ? skillLevel(skill.score).progress : 0,
    opens: daysUntilTest(device),
    darts,
    dp: lastWeek > 0 ? percent(darts - lastWeek, lastWeek) : null,
    dbl: rates.length > 0 ? Math.round(mean(rates)) : stats.checkout,
    lastDrill: log.findLast(({ game }) => DRILL_NAME.has(game)) ?? null,
  };
}

/**
 * Wording for drills whose best needs a unit or a maximum; the others get a plain "Best" and the
 * number.
 */
const BEST_TEXT = new Map<string, (best: number) => string>([
  ['lockdown', (best) => `Best ${best} darts`],
  ['climb', (best) => `Highest ${best}`],
  ['bullrun', (best) => `Best ${best}`],
  ['pairs', (best) => `Best ${clock(best)}`],
  ['trebles', (best) => `Best ${best} / 33`],
  ['randomco', (best) => `Best ${best} / 30`],
  ['highscore', (best) => `Best ${grouped(best)} in 30`],
]);

function levelTestLine(device: DeviceRecords): string {
  if (!device.skill) return 'Not taken yet · sets your level';
  const days = daysUntilTest(device);
  return dotted(
    `Skill level ${device.skill.level}`,
    days > 0 ? `opens in ${counted(days, 'day')}` : 'take it this week',
  );
}

/** The line under a drill's tile. */
export function bestLine(key: string, device: DeviceRecords): string {
  if (key === 'leveltest') return levelTestLine(device);
  if (key === FREE_THROW.key) return 'Just throw · daily log and grouping';
  // The log's last match is the newest go.
  const last = device.log.findLast(({ game }) => game === key);
  const when = last && ago(last.at, device.now);
  const best = device.bests.get(key)?.value;
  // Compared with undefined because 0 is a real best and must show.
  if (best !== undefined) return dotted(BEST_TEXT.get(key)?.(best) ?? `Best ${grouped(best)}`, when);
  return last?.text ? dotted(`Last ${last.text}`, when) : 'No best yet';
}
