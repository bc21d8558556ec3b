// What a dart could score on a board with a bigger bull and wider rings, and which of those scores to take.
import { angleOf, BED_RADIANS, BOARD_ORDER, REGULATION_MM, segmentAt } from '../../common/board';
import { BULLSEYE, OUTER_BULL, points, sameHit } from '../../common/dart';
import type { Hit } from '../../contract/dart';

const { bull, outerBull, innerSingle, treble, outerSingle, double } = REGULATION_MM;
const TREBLE_MM = (innerSingle + treble) / 2;
const DOUBLE_MM = (outerSingle + double) / 2;
const HALF_RING_MM = (treble - innerSingle) / 2;

export interface Landing {
  /** What the board scored. */
  reading: Hit;
  /** In mm from the centre. */
  rho: number;
  /** Radians clockwise from straight up; null until the board's angles are learnt. */
  angle: number | null;
}

const angleBetween = (a: number, b: number): number => Math.abs(Math.atan2(Math.sin(a - b), Math.cos(a - b)));

/** The board's reading, then every other on a board `factor` times as forgiving. `aimed` is the number aimed at. */
export function candidates({ reading, rho, angle }: Landing, factor: number, aimed?: number): Hit[] {
  const reach = HALF_RING_MM * factor;
  const ringsOf = (segment: number): Hit[] => [
    ...(Math.abs(rho - TREBLE_MM) <= reach ? [{ segment, multiplier: 3 }] : []),
    ...(Math.abs(rho - DOUBLE_MM) <= reach ? [{ segment, multiplier: 2 }] : []),
  ];
  const found: Hit[] = [];
  const own: Hit = { segment: reading.segment, multiplier: reading.multiplier };

  if (rho <= bull * factor) found.push(BULLSEYE);
  if (rho <= outerBull * factor) found.push(OUTER_BULL);
  if (angle !== null && rho > outerBull && rho <= DOUBLE_MM + reach) {
    // Just outside the double ring, a miss can also be the double of the number beside it.
    const beside = own.segment || (rho > double && segmentAt(angle));
    for (const segment of BOARD_ORDER) {
      if (segment !== beside && segment !== aimed) continue;
      if (angleBetween(angle, angleOf(segment)) > (BED_RADIANS / 2) * factor) continue;
      if (rho <= double) found.push({ segment, multiplier: 1 });
      found.push(...ringsOf(segment));
    }
  } else if (BOARD_ORDER.includes(own.segment)) {
    found.push(...ringsOf(own.segment));
  }
  return [own, ...found.filter((hit) => !sameHit(hit, own))];
}

/**
 * The bed aimed at, else the best bed of its number, else the most points; the earlier of equals. The first option is
 * what was hit, and no lesser ring is ever chosen for the aim's sake.
 */
export function choose(options: readonly Hit[], aim?: Partial<Hit>): Hit | undefined {
  const onAim = options.filter(({ segment }) => !!segment && segment === aim?.segment);
  const wanted = Math.max(aim?.multiplier || 1, options[0]?.multiplier ?? 0);
  const exact = onAim.find(({ multiplier }) => multiplier === wanted);
  return exact ?? [...(onAim.length ? onAim : options)].sort((a, b) => points(b) - points(a))[0];
}

export const singleRing = (rho: number): 'inner' | 'outer' => (rho < TREBLE_MM ? 'inner' : 'outer');
