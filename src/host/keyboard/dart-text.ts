/*
 * Turns typed text into a dart, trying the named shots before the bed and number. Letters must
 * already be upper case.
 */
import { BULLSEYE, MISS, OUTER_BULL } from '../../common/dart';
import type { Dart } from '../../contract/dart';

/** The dart that typed keys name ("T20", "5", "B"), or null. */
export function typedDart(text: string): Dart | null {
  if (['M', '0'].includes(text)) return MISS;
  if (['B', '50', 'DB'].includes(text)) return BULLSEYE;
  if (['25', 'O', 'OB'].includes(text)) return OUTER_BULL;
  const [, bed, digits] = /^([SDT]?)(\d{1,2})$/.exec(text) ?? [];
  const segment = Number(digits);
  // Text that does not match gives NaN, which fails this test just as 0, 21 or T25 does.
  if (!(segment >= 1 && segment <= 20)) return null;
  if (bed === 'T') return { segment, multiplier: 3 };
  return bed === 'D' ? { segment, multiplier: 2 } : { segment, multiplier: 1, ring: 'outer' };
}
