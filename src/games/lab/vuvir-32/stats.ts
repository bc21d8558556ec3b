/*
 * Boils a player's log down to the figures kept after a game, and picks out the Tides with the
 * lowest average points.
 */
import { percent, rounded } from '../../../common/numbers';
import { DIFF, leaveRate, sailed } from './logic';
import type { HarbourState, Sailing, Skipper } from './state';

const TRIES_TO_COUNT = 2;
const WORST_SHOWN = 3;

/**
 * A count of zero gives null instead of a division by zero. The average turns that into 0, while
 * darts per Gold stays null for a player without one.
 */
const perOne = (total: number, count: number): number | null => (count ? rounded(total / count, 1) : null);

/** What a player's game comes to, as it is also kept on the device. */
export const record = ({ diff }: HarbourState, player: Skipper) => ({
  difficulty: DIFF[diff].name,
  rounds: sailed(player),
  points: player.pts,
  avg: perOne(player.pts, sailed(player)) ?? 0,
  leaveRate: leaveRate(player),
  gold: player.gold,
  silver: player.silver,
  bronze: player.bronze,
  open: player.open,
  aground: player.aground,
  dartsPerGold: perOne(player.goldDarts, player.gold),
  litRate: player.litChances ? percent(player.litHits, player.litChances) : null,
  tides: player.log.map(({ tide, berth, result, pts }) => ({ tide, berth, result, pts })),
});

interface TideFigure {
  tide: number;
  tries: number;
  avg: number;
}

/** The Tides that have gone worst, of those tried more than once. */
export function worstTides(log: readonly Pick<Sailing, 'tide' | 'pts'>[]): TideFigure[] {
  const byTide = new Map<number, number[]>();
  for (const { tide, pts } of log) byTide.set(tide, [...(byTide.get(tide) ?? []), pts]);
  // With 60 scoring 0 and 3, and 50 scoring 1 once, 50 is dropped and 60 is listed with 1.5 from 2
  // tries. Equal averages put the Tide with more tries first, then the lower Tide.
  return [...byTide]
    .filter(([, tries]) => tries.length >= TRIES_TO_COUNT)
    .map(([tide, tries]) => ({
      tide,
      tries: tries.length,
      avg: rounded(tries.reduce((a, b) => a + b) / tries.length, 1),
    }))
    .sort((a, b) => a.avg - b.avg || b.tries - a.tries || a.tide - b.tide)
    .slice(0, WORST_SHOWN);
}
