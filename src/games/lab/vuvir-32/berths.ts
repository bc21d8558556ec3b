// The chart of the harbour: what a score left is worth, and which darts lead to Gold.
import { BULLSEYE, OUTER_BULL, points, shotLabel } from '../../../common/dart';
import { range } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import type { Berth, Favourite } from './state';

export const POINTS: Record<Berth, number> = { gold: 5, silver: 3, bronze: 1, open: 0, aground: 0 };

/** Every bed of the board. The lights name them in this order, and the computer takes the first that leads to Gold. */
export const DARTS: readonly Hit[] = [
  ...[1, 2, 3].flatMap((multiplier) => range(1, 20).map((down) => ({ segment: 21 - down, multiplier }))),
  OUTER_BULL,
  BULLSEYE,
];

const GOLDS: Record<Favourite, readonly number[]> = { both: [32, 40], 32: [32], 40: [40] };
const SILVERS = [8, 16, 24, 32, 40];
const LAST_BERTH = 40;
const BULL_BERTH = 50;

export const golds = (fav: Favourite): readonly number[] => GOLDS[fav];

export function classify(rem: number, fav: Favourite): Berth {
  if (rem <= 1) return 'aground';
  if (golds(fav).includes(rem)) return 'gold';
  if (SILVERS.includes(rem)) return 'silver';
  return (rem % 2 === 0 && rem <= LAST_BERTH) || rem === BULL_BERTH ? 'bronze' : 'open';
}

export interface Light extends Hit {
  code: string;
  /** The Gold that it leaves. */
  berth: number;
}

/** Every single dart that leaves Gold. */
export const lightsFor = (rem: number, fav: Favourite): Light[] =>
  DARTS.flatMap((dart) => {
    const berth = rem - points(dart);
    return golds(fav).includes(berth) ? [{ ...dart, code: shotLabel(dart), berth }] : [];
  });

export const litBerths = (rem: number, fav: Favourite): number[] =>
  [...new Set(lightsFor(rem, fav).map(({ berth }) => berth))].sort((a, b) => a - b);

function routeOf(rem: number, length: number, fav: Favourite): Hit[] | null {
  for (const { segment, multiplier } of DARTS) {
    const dart = { segment, multiplier };
    const left = rem - points(dart);
    if (golds(fav).includes(left)) return [dart];
    const onwards = length > 1 && left > 1 ? routeOf(left, length - 1, fav) : null;
    if (onwards) return [dart, ...onwards];
  }
  return null;
}

/** The shortest way to Gold in at most so many darts. */
export function route(rem: number, darts: number, fav: Favourite): Hit[] | null {
  if (rem <= Math.min(...golds(fav))) return null;
  for (const length of range(1, darts)) {
    const found = routeOf(rem, length, fav);
    if (found) return found;
  }
  return null;
}

/** The dart that leaves the best berth. */
export function bestBerth(rem: number, fav: Favourite): Hit {
  const worth = (dart: Hit) => POINTS[classify(rem - points(dart), fav)];
  return DARTS.reduce((best, dart) => (worth(dart) > worth(best) ? dart : best));
}

/** How much good a score left does with so many darts to come: its berth counts first, then how near Gold is. */
export function worth(rem: number, darts: number, fav: Favourite): number {
  const berth = classify(rem, fav);
  if (berth === 'aground') return -1;
  const onwards = berth === 'gold' ? null : route(rem, darts, fav);
  return POINTS[berth] + (onwards ? 1 / (1 + onwards.length) : 0);
}
