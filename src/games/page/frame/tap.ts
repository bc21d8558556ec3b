import { type Point, REGULATION_MM, segmentAt } from '../../../common/board';
import { BULLSEYE, MISS, OUTER_BULL } from '../../../common/dart';
import type { Dart } from '../../../contract/dart';

const { bull, outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;

// Not `hitAt`: on the test board a wire belongs to the ring outside it.
function bedAt({ x, y }: Point): Dart {
  const mm = Math.hypot(x, y);
  if (mm > double) return MISS;
  if (mm < outerBull) return mm < bull ? BULLSEYE : OUTER_BULL;
  const segment = segmentAt(Math.atan2(x, y));
  if (mm >= outerSingle) return { segment, multiplier: 2 };
  if (mm >= innerSingle && mm < treble) return { segment, multiplier: 3 };
  return { segment, multiplier: 1, ring: mm < innerSingle ? 'inner' : 'outer' };
}

/** A tap on the test board, in millimetres. The page's dialect keeps what it wants of the ring and the position. */
export const tappedDart = (point: Point): Dart => ({ ...bedAt(point), ...point });
