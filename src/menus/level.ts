import { percent } from '../common/numbers';
import type { PlayerStats } from '../service/player-profile';

interface PlayerLevel {
  level: number;
  xp: number;
  /** How far through the level, in whole per cent. */
  progress: number;
  /** The XP still needed for the next level. */
  needed: number;
}

const xpAtEndOf = (level: number): number => 25 * level ** 2;

export function playerLevel(stats: PlayerStats | undefined): PlayerLevel {
  const xp = stats
    ? stats.games_played * 10 + stats.games_won * 25 + Math.floor(stats.total_points / 20) + stats.one_eighties * 50
    : 0;
  const level = Math.floor(Math.sqrt(xp / 25)) + 1;
  const start = xpAtEndOf(level - 1);
  const end = xpAtEndOf(level);
  return { level, xp, progress: percent(xp - start, end - start), needed: end - xp };
}
