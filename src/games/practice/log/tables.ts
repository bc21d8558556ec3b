// The whole log as tables: a row a day for the screen, a row a dart for export.

import { dayKey } from '../../../common/calendar';
import { numberOf, recordOf } from '../../../common/fields';
import { NO_FIGURE, oneDecimal, percentOf } from '../../../common/wording';
import { byDay, dayText } from './days';
import { type Summary, summary, timeText } from './figures';
import { type FreeThrowLog, type LoggedDart, scoreOf } from './log';

type Row = (string | number)[];

/** A day as the player's account keeps it. */
export interface AccountDay {
  day: string;
  summary: Record<string, unknown>;
}

export const DAY_COLUMNS = [
  ...['DAY', 'TIME', 'DARTS', '3-DART AVG', 'TREBLES', 'DOUBLES', 'BULLS'],
  ...['BOUNCE', 'NOT REG', 'MISREAD'],
];

function deviceRow(day: string, { ms, n, avg3, t, d, bull, bounce, noreg, mis }: Summary): Row {
  const shares = [t, d, bull].map((darts) => percentOf(darts, n));
  return [dayText(day), timeText(ms), n, oneDecimal(avg3), ...shares, bounce, noreg, mis];
}

/**
 * Missing tallies become 0, but a missing average or share stays null and is shown as no figure,
 * so "not known" differs from a true 0%. The cloud marks the row as the account's.
 */
function accountRow({ day, summary: kept }: AccountDay): Row {
  const { bounce_outs, not_registered, misread } = recordOf(kept.board);
  const tally = (value: unknown) => numberOf(value) ?? 0;
  const shares = [kept.treble_pct, kept.double_pct, kept.bull_pct].map(numberOf);
  return [
    `${dayText(day)} ☁`,
    `${tally(kept.minutes)}m`,
    tally(kept.darts),
    oneDecimal(numberOf(kept.avg3)),
    ...shares.map((share) => (share === null ? NO_FIGURE : `${share}%`)),
    ...[bounce_outs, not_registered, misread].map(tally),
  ];
}

/** Newest first. Where both know a day, the device's own darts tell it. */
export function dayRows({ darts, ev }: FreeThrowLog, account: readonly AccountDay[]): Row[] {
  const rows = new Map(account.map((kept) => [kept.day, accountRow(kept)]));
  const events = byDay(ev);
  // Overwrites the account's row for the same day. Only days with darts are walked, so a day that
  // has events alone gets no device row.
  for (const [day, thrown] of byDay(darts)) rows.set(day, deviceRow(day, summary(thrown, events.get(day))));
  // Sorts by the day key, not by the text shown. Keys such as 2025-03-04 put the year first and
  // have fixed widths, so text order is date order.
  return [...rows].sort(([a], [b]) => b.localeCompare(a)).map(([, row]) => row);
}

const CSV_HEADER = 'time,day,visit,dart_in_visit,segment,multiplier,ring,score,source,flag,aim,rho_mm,theta_rad';

function csvLine(dart: LoggedDart): string {
  const { t, v, k, s, m, ring, src, f, aim, rho, th } = dart;
  // The order must match `CSV_HEADER`. `join` writes undefined as an empty field, so a dart
  // without a ring or position keeps its columns in place. The time is in UTC, while the day is
  // the local one.
  return [new Date(t).toISOString(), dayKey(t), v, k, s, m, ring, scoreOf(dart), src, f, aim, rho, th].join(',');
}

export const csvOf = (darts: readonly LoggedDart[]): string => [CSV_HEADER, ...darts.map(csvLine)].join('\n');
