// What a dart does to a robot's Charge, and what a gap to the Target is worth.
import { BULL, BULLSEYE, OUTER_BULL } from '../../../common/dart';
import { clamp } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import type { ChargeKind, Working } from './state';

const HALF = LabCommon.ORDER.length / 2;
/** The right half of the board, from 20 on. */
const PLUS = LabCommon.ORDER.slice(0, HALF);
/** The left half, from 3 on. */
export const MINUS = LabCommon.ORDER.slice(HALF);
const MAX = 999;

const GAP_POINTS = [
  { within: 0, points: 10 },
  { within: 3, points: 6 },
  { within: 10, points: 4 },
  { within: 25, points: 2 },
];
const AIMS: readonly Hit[] = [
  ...[...PLUS, ...MINUS].map((segment) => ({ segment, multiplier: 1 })),
  { segment: 20, multiplier: 2 },
  { segment: 20, multiplier: 3 },
  OUTER_BULL,
  BULLSEYE,
];

export const isPlus = (number: number): boolean => PLUS.includes(number);
export const isMinus = (number: number): boolean => MINUS.includes(number);

export const pointsFor = (gap: number): number => GAP_POINTS.find(({ within }) => Math.abs(gap) <= within)?.points ?? 0;

function result(charge: number, target: number, dart: Hit, bullHelp: boolean): [ChargeKind, raw: number, sum: string] {
  const { segment, multiplier } = dart;
  if (LabCommon.isMiss(dart)) return ['miss', charge, ' (miss)'];
  if (segment === BULL && bullHelp) {
    const pull = clamp(target - charge, -segment * multiplier, segment * multiplier);
    return ['magnet', charge + pull, ` ${pull < 0 ? '−' : '+'} ${Math.abs(pull)} (pull)`];
  }
  if (segment === BULL) return ['up', charge + segment * multiplier, ` + ${segment * multiplier}`];
  if (multiplier > 1) return [multiplier === 2 ? 'double' : 'treble', charge * multiplier, ` x ${multiplier}`];
  return isPlus(segment) ? ['up', charge + segment, ` + ${segment}`] : ['drain', charge - segment, ` − ${segment}`];
}

/** `bullHelp`: the bulls pull towards the Target instead of adding. */
export function apply(charge: number, target: number, dart: Hit, bullHelp: boolean): Working {
  const [kind, raw, sum] = result(charge, target, dart, bullHelp);
  const after = clamp(raw, 0, MAX);
  return {
    before: charge,
    after,
    raw,
    kind,
    op: `${charge}${sum}${kind === 'miss' ? '' : ` = ${after}`}`,
    flat: after === 0 && charge > 0,
    overload: raw > MAX,
  };
}

/** The dart that comes nearest to the Target; among equals a single, then a double. */
export function bestAim(charge: number, target: number, bullHelp: boolean): Hit {
  const gap = (aim: Hit) => Math.abs(apply(charge, target, aim, bullHelp).after - target);
  return AIMS.reduce((best, aim) => (gap(aim) < gap(best) ? aim : best));
}
