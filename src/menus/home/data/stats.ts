// The player's numbers, as the stats bar shows them.
import { dayKey, dayNumber } from '../../../common/calendar';
import { clamp, mean, percent, sum } from '../../../common/numbers';
import { skillLevel } from '../../../common/practice-store';
import type { PlayerProfile, PlayerStats, RecentGame } from '../../../service/player-profile';
import { playerLevel } from '../../level';
import { gameAverage, playedAt } from '../../recent-game';
import type { DeviceRecords } from './device';

/**
 * Applied separately to games with darts and to matches, so the two lists may hold different
 * games.
 */
export const FORM_GAMES = 10;
export const CAREER_UNLOCK_LEVEL = 7;
/** Both XP and Level Test points reach that level here. */
const CAREER_UNLOCK_POINTS = 900;

export interface HomeStats {
  name: string;
  part: 'Morning' | 'Afternoon' | 'Evening';
  avg: number;
  /** How the newest game moved `avg`. */
  delta: number | null;
  /** Oldest first. */
  avgs: number[];
  level: number;
  /**
   * Progress towards the next level, from the same source as `level`.
   */
  pct: number;
  /** `level` comes from the Level Test rather than from XP. */
  skill: boolean;
  /**
   * Share of the points that unlock the career, floored so that 899 of 900 shows 99 and only the
   * full amount shows 100.
   */
  careerPct: number;
  checkout: number | null;
  /**
   * 180s of the current month in local time, counted from `recent` alone.
   */
  m180: number;
  /** Wins and losses of the last `lastN` matches, as "7–3". */
  last10: string | null;
  lastN: number;
  streak: number;
  recent: RecentGame[];
}

function partOfDay(now: number): HomeStats['part'] {
  const hour = new Date(now).getHours();
  if (hour < 12) return 'Morning';
  return hour < 18 ? 'Afternoon' : 'Evening';
}

const monthKey = (ms: number): string => dayKey(ms).slice(0, 7);

/** A streak lasts until the end of the day after its last. */
export function streakOf(times: number[], now: number): number {
  // A set of days, so several games on one day count once.
  const days = new Set(times.map(dayNumber));
  const today = dayNumber(now);
  // With nothing played today the count starts from yesterday. If that day is missing too, the
  // loop below stops at once and the streak is 0.
  const last = days.has(today) ? today : today - 1;
  let streak = 0;
  while (days.has(last - streak)) streak++;
  return streak;
}

function checkoutOf(stats: PlayerStats | undefined): number | null {
  // No attempts, or 0 of them, falls through to the service's percentage; a percentage of 0 gives
  // null.
  if (stats?.co_attempts) return percent(stats.co_hits, stats.co_attempts);
  return stats?.checkout_pct ? Math.round(stats.checkout_pct) : null;
}

/**
 * Without a profile the lists are empty and the figures fall back to 0 or null, while the streak
 * still counts drills from the device's log.
 */
export function homeStats(me: PlayerProfile | null, name: string, { now, log, skill }: DeviceRecords): HomeStats {
  const recent = me?.recent ?? [];
  // Games without darts go before the cut, so they take none of the ten places. The list arrives
  // newest first and is reversed, which puts the newest last, where `delta` leaves it out to get
  // the average before it.
  const avgs = recent
    .filter(({ darts }) => darts > 0)
    .slice(0, FORM_GAMES)
    .map(gameAverage)
    .reverse();
  // A missing number of players still counts as a match; only a known 1 means solo.
  const matches = recent.filter(({ placed, stats }) => placed && stats.players !== 1).slice(0, FORM_GAMES);
  const wins = matches.filter(({ placed }) => placed === 1).length;
  const thisMonth = monthKey(now);
  // XP sets the level, progress and career share only while there is no skill record.
  const { level, progress, xp } = playerLevel(me?.stats);
  return {
    name,
    part: partOfDay(now),
    avg: avgs.length > 0 ? mean(avgs) : (me?.stats.three_dart_avg ?? 0),
    delta: avgs.length > 1 ? mean(avgs) - mean(avgs.slice(0, -1)) : null,
    avgs,
    level: skill?.level ?? level,
    pct: skill ? skillLevel(skill.score).progress : progress,
    skill: skill !== null,
    careerPct: clamp(Math.floor(((skill?.score ?? xp) * 100) / CAREER_UNLOCK_POINTS), 0, 100),
    checkout: checkoutOf(me?.stats),
    m180: sum(recent.filter((game) => monthKey(playedAt(game)) === thisMonth).map((game) => game.stats.one_eighties)),
    last10: matches.length > 0 ? `${wins}–${matches.length - wins}` : null,
    lastN: matches.length,
    streak: streakOf([...recent.map(playedAt), ...log.map(({ at }) => at)], now),
    recent,
  };
}
