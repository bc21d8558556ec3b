/*
 * Picks a skin from a date's text; October and the weeks round Christmas go first, and only other
 * days are measured against Easter Monday.
 */
import { DAY_MS } from '../../../common/calendar';
import type { SkinId } from './skins/skin';

const HUNT_DAYS = 28;

/** The anonymous Gregorian algorithm. */
function easterSunday(year: number): { month: number; day: number } {
  const golden = year % 19;
  const century = Math.floor(year / 100);
  const yearOf = year % 100;
  const moon = (century - Math.floor((century + 8) / 25) + 1) / 3;
  const epact = (19 * golden + century - Math.floor(century / 4) - Math.floor(moon) + 15) % 30;
  const weekday = (32 + 2 * (century % 4) + 2 * Math.floor(yearOf / 4) - epact - (yearOf % 4)) % 7;
  const late = Math.floor((golden + 11 * epact + 22 * weekday) / 451);
  const days = epact + weekday - 7 * late + 114;
  // For 2025 days is 143: 143 / 31 gives month 4, and 143 % 31 + 1 gives the 20th.
  return { month: Math.floor(days / 31), day: (days % 31) + 1 };
}

/** The season of a day given as "2025-03-09"; none where it can't be read. */
export function skinFor(date: unknown): SkinId | null {
  const [, year, month, day] = (/^(\d{4})-(\d{1,2})-(\d{1,2})/.exec(String(date)) ?? []).map(Number);
  if (!year || !month || !day) return null;
  const monthDay = 100 * month + day;
  if (month === 10) return 'halloween';
  if (monthDay >= 1115 || monthDay <= 106) return 'christmas';
  const sunday = easterSunday(year);
  const monday = Date.UTC(year, sunday.month - 1, sunday.day + 1);
  // Whole days until Easter Monday, 0 on the day itself. In 2025 that is 21 April, so the hunt
  // starts on 25 March, at 27.
  const before = (monday - Date.UTC(year, month - 1, day)) / DAY_MS;
  return before >= 0 && before < HUNT_DAYS ? 'easter' : 'summer';
}
