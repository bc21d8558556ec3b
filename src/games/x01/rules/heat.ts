import type { Bed } from '../../../common/board';
import { isMiss } from '../../../common/dart';
import type { Dart } from '../../../contract/dart';
import type { Player } from './match';

const MISSES = 'miss';

/** "miss", "20:3", or for a single that came with its ring "20:1:inner". */
export function heatKey(dart: Pick<Dart, 'segment' | 'multiplier' | 'ring'>): string {
  return isMiss(dart) ? MISSES : [dart.segment, dart.multiplier, dart.ring].filter(Boolean).join(':');
}

const countsOnBoard = ({ heat }: Player): number[] =>
  Object.entries(heat).flatMap(([key, count]) => (key === MISSES ? [] : [count]));

export const hasHeat = (player: Player): boolean => countsOnBoard(player).length > 0;

/** From 0 to 1, against the player's most-hit bed. A single without its ring counts half in each of its two beds. */
export function heatOf(player: Player, { segment, multiplier, ring }: Omit<Bed, 'dark' | 'path'>): number {
  const own = player.heat[heatKey({ segment, multiplier, ring })] ?? 0;
  const shared = ring ? (player.heat[heatKey({ segment, multiplier })] ?? 0) / 2 : 0;
  return Math.min(1, (own + shared) / Math.max(1, ...countsOnBoard(player)));
}
