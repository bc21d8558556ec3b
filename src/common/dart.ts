import type { Hit } from '../contract/dart';

export const MISS: Readonly<Hit> = { segment: 0, multiplier: 0 };
export const OUTER_BULL: Readonly<Hit> = { segment: 25, multiplier: 1 };
export const BULLSEYE: Readonly<Hit> = { segment: 25, multiplier: 2 };

export const isMiss = (hit: Hit): boolean => !hit.segment || !hit.multiplier;
export const points = (hit: Hit): number => hit.segment * hit.multiplier;
export const sameHit = (a: Hit, b: Hit): boolean => a.segment === b.segment && a.multiplier === b.multiplier;

/** "MISS", "25", "BULL", or "S", "D", "T" and the number. */
export function shotLabel(hit: Hit): string {
  if (isMiss(hit)) return 'MISS';
  if (hit.segment === 25) return hit.multiplier >= 2 ? 'BULL' : '25';
  return `${'SDT'[hit.multiplier - 1]}${hit.segment}`;
}

export const MAX_VISIT = 180;
const IMPOSSIBLE_VISITS = new Set([163, 166, 169, 172, 173, 175, 176, 178, 179]);

/** Whether three darts can make this total. */
export const isVisitTotal = (total: number): boolean =>
  Number.isInteger(total) && total >= 0 && total <= MAX_VISIT && !IMPOSSIBLE_VISITS.has(total);

/** A visit total being typed, with one more digit: no leading zero, and unchanged if it would pass 180. */
export function typeDigit(typed: string, digit: string): string {
  const total = Number(typed + digit);
  return total <= MAX_VISIT ? String(total) : typed;
}
