// Days are the device's local ones, named as "2025-03-09".
import * as calendar from '../../../common/calendar';
import { groupedBy } from '../../../common/lists';

interface Timed {
  t: number;
}

export const isDayKey = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text);

const noonOf = (day: string): Date => new Date(`${day}T12:00`);

export function onDay<Item extends Timed>(items: readonly Item[], day: string): Item[] {
  const [from, until] = [noonOf(day).setHours(0), noonOf(day).setHours(24)];
  return items.filter(({ t }) => t >= from && t < until);
}

/** `onDay` for the day at the end of a list. It runs at every dart, so it never looks at the days before. */
export function onLatestDay<Item extends Timed>(items: readonly Item[], day: string): Item[] {
  const from = noonOf(day).setHours(0);
  return onDay(items.slice(items.findLastIndex(({ t }) => t < from) + 1), day);
}

export const byDay = <Item extends Timed>(items: readonly Item[]) => groupedBy(items, ({ t }) => calendar.dayKey(t));

/** "Mon 3 Mar". */
export const dayText = (day: string): string => calendar.dayText(noonOf(day).getTime());
