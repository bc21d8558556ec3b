import type { Hit } from '../contract/dart';

export const VISIT_DARTS = 3;
/** The segment of both bulls. */
export const BULL = 25;

export const MISS: Readonly<Hit> = { segment: 0, multiplier: 0 };
export const OUTER_BULL: Readonly<Hit> = { segment: BULL, multiplier: 1 };
export const BULLSEYE: Readonly<Hit> = { segment: BULL, multiplier: 2 };

export const isMiss = (hit: Hit): boolean => !hit.segment || !hit.multiplier;
export const points = (hit: Hit): number => hit.segment * hit.multiplier;
/** The index of the reading that is worth most; of equals, the first. */
export function worthMost(readings: readonly Hit[], worthOf: (hit: Hit) => number): number | null {
  const worths = readings.map(worthOf);
  return worths.length ? worths.indexOf(Math.max(...worths)) : null;
}

export const sameHit = (a: Hit, b: Hit): boolean => a.segment === b.segment && a.multiplier === b.multiplier;

const within = (value: number, most: number): boolean => Number.isInteger(value) && value >= 1 && value <= most;

/** The bed that two numbers from outside name; null when the board has none such. */
export function validHit(segment: number, multiplier: number): Hit | null {
  if (segment === 0) return MISS;
  if (segment === BULL) return multiplier >= 2 ? BULLSEYE : OUTER_BULL;
  return within(segment, 20) && within(multiplier, 3) ? { segment, multiplier } : null;
}

/** "MISS", "25", "BULL", or "S", "D", "T" and the number. */
export function shotLabel(hit: Hit): string {
  if (isMiss(hit)) return 'MISS';
  if (hit.segment === BULL) return hit.multiplier >= 2 ? 'BULL' : '25';
  return `${'SDT'[hit.multiplier - 1]}${hit.segment}`;
}

/** The shot label with a single as its bare number: "20", "D20". */
export const shortLabel = (hit: Hit): string => shotLabel(hit).replace(/^S/, '');

/** 0 without darts. */
export const threeDartAverage = (scored: number, darts: number): number =>
  darts > 0 ? (scored / darts) * VISIT_DARTS : 0;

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
