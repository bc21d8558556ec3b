// What the player aims at, by its key: "free", "BULL", "20" (any bed of it), "T20" or "D16".
import { angleOf, type Point, pointAt } from '../../common/board';
import { dartOf } from '../../common/checkout';
import { BULL } from '../../common/dart';
import type { Dart, Hit } from '../../contract/dart';
import { isBounce, type LoggedDart } from './log/log';

export const FREE = 'free';

/** From the centre to the middle of each bed. */
const MIDDLE_MM = { inner: 60, treble: 103, outer: 135, double: 166 };

export const isTarget = (key: unknown): key is string =>
  typeof key === 'string' && /^(free|BULL|[TD]?(1?[1-9]|10|20))$/.test(key);

export const targetOf = (dart: LoggedDart): string => dart.aim || FREE;

export const aimedAt = (key: string) => (dart: LoggedDart) => targetOf(dart) === key;

export function aimOf(key: string): Hit | null {
  if (key === FREE) return null;
  return dartOf(/^\d/.test(key) ? `S${key}` : key);
}

export function middleOf({ segment, multiplier, ring = 'outer' }: Pick<Dart, keyof Hit | 'ring'>): Point {
  if (segment === BULL) return { x: 0, y: 0 };
  const bed = multiplier === 3 ? 'treble' : multiplier === 2 ? 'double' : ring;
  return pointAt(MIDDLE_MM[bed], angleOf(segment));
}

export function aimPoint(key: string): Point | null {
  const aim = aimOf(key);
  return aim && middleOf(aim);
}

/** The test for a hit on a target. Either bull hits "BULL", and any bed a plain number. */
export function hitsAim(key: string): (dart: LoggedDart) => boolean {
  const aim = aimOf(key);
  if (!aim) return () => false;
  const anyBed = aim.segment === BULL || aim.multiplier === 1;
  return (dart) => dart.s === aim.segment && (anyBed || dart.m === aim.multiplier) && !isBounce(dart);
}

/** "TREBLE 20", "DOUBLE 16", "BULL", "19". */
export const targetLabel = (key: string): string => key.replace(/^T/, 'TREBLE ').replace(/^D/, 'DOUBLE ');
