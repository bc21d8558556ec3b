/*
 * Turns times, shares and board segments into the short texts that a drill shows.
 */
import { BULL } from '../../../common/dart';

/** 65,400 ms is "01:05". */
export function clock(ms: number): string {
  // Rounds before the split, so that 59,600 ms gives "01:00" and not "00:60".
  const seconds = Math.round(ms / 1000);
  return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
}

/** In whole per cent; 0 of nothing is 0. */
export const percent = (part: number, whole: number): number => (whole ? Math.round((part / whole) * 100) : 0);

export const numberLabel = (segment: number): string => (segment === BULL ? 'BULL' : String(segment));
export const doubleLabel = (segment: number): string => (segment === BULL ? 'BULL' : `D${segment}`);
