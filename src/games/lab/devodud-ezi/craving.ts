import { BOARD_ORDER } from '../../../common/board';
import { BULL } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import type { LabDart } from '../kit/types';

export type Zone = 'wide' | 'narrow';

/** What a dart is to him: the craving, a number near it, outer bull, bullseye, any other number, nothing. */
export type DartKind = 'yum' | 'nearly' | 'jelly' | 'cherry' | 'crumb' | 'miss';

interface Worth {
  kind: DartKind;
  /** Steps round the board from the craving. */
  dist: number;
  yums: number;
}

/** What he may fancy, by the game's setting. */
const POOLS = { random: range(1, 20), low: range(1, 10), high: range(11, 20) } as const;
export type Cravings = keyof typeof POOLS;

const OFF_BOARD = 20;
/** A dart of a feed-off, by its distance. */
export const awayText = (dist: number): string => (dist === OFF_BOARD ? 'off' : `${dist} away`);
/** For a number so many steps away. */
const YUMS = [3, 2, 1];

/** How far a dart lands from the craving, in a feed-off. */
export function offDist(dart: LabDart, craving: number): number {
  if (LabCommon.isMiss(dart)) return OFF_BOARD;
  if (dart.segment !== BULL) return LabCommon.ringDist(dart.segment, craving);
  return LabCommon.isBull(dart) ? 0 : 1;
}

export function worth(dart: LabDart, craving: number, zone: Zone): Worth {
  const dist = offDist(dart, craving);
  if (LabCommon.isMiss(dart)) return { kind: 'miss', dist, yums: 0 };
  if (dart.segment === BULL) return dist ? { kind: 'jelly', dist, yums: 2 } : { kind: 'cherry', dist, yums: 4 };
  const base = dist > (zone === 'wide' ? 2 : 1) ? 0 : (YUMS[dist] ?? 0);
  if (!base) return { kind: 'crumb', dist, yums: 0 };
  return { kind: dist ? 'nearly' : 'yum', dist, yums: base + dart.multiplier - 1 };
}

/** The numbers that score, by their distance from the craving, each pair anticlockwise first. None without a craving. */
export function lit(craving: number, zone: Zone): readonly (readonly number[])[] {
  const at = BOARD_ORDER.indexOf(craving);
  if (at < 0) return [];
  const away = (steps: number) => BOARD_ORDER.at((at + steps) % BOARD_ORDER.length) ?? 0;
  const near = [[craving], [away(-1), away(1)]];
  return zone === 'wide' ? [...near, [away(-2), away(2)]] : near;
}

/** A new fancy, which nobody has fed him yet. */
export function draw(cravings: Cravings, used: readonly number[], random: Rng): number {
  const fresh = (numbers: readonly number[]) => numbers.filter((number) => !used.includes(number));
  const [pool, any] = [fresh(POOLS[cravings]), fresh(POOLS.random)];
  return random.pick(pool.length ? pool : any) ?? POOLS[cravings][0] ?? 1;
}
