import type { Hit } from '../contract/dart';
import { CHART_ROUTES } from './checkout-chart';
import { BULL, BULLSEYE, OUTER_BULL, points, shotLabel } from './dart';
import { range, sum } from './numbers';

export interface Shot extends Hit {
  label: string;
  value: number;
  /** Ends a double-out leg. */
  finishes: boolean;
}

export const MAX_CHECKOUT = 170;
const BEST_DART = 60;

/** A route's label as a dart. */
export function dartOf(label: string): Hit {
  if (label === 'BULL') return { ...BULLSEYE };
  if (label === '25') return { ...OUTER_BULL };
  return { segment: Number(label.slice(1)), multiplier: 'SDT'.indexOf(label.charAt(0)) + 1 };
}

const shot = (hit: Hit): Shot => ({
  ...hit,
  label: shotLabel(hit),
  value: points(hit),
  finishes: hit.multiplier === 2,
});
const ring = (multiplier: number): Shot[] => range(1, 20).map((n) => shot({ segment: 21 - n, multiplier }));

/** Every scoring shot, in the order in which searches try them. */
export const SHOTS: readonly Shot[] = [...ring(3), shot(BULLSEYE), shot(OUTER_BULL), ...ring(2), ...ring(1)];

/** What each finishing double costs a route, the favourites least. */
const FINISH_COST = new Map(
  Object.entries({
    D20: 0,
    D16: 0.15,
    D18: 0.7,
    D12: 0.8,
    D10: 0.9,
    D8: 0.55,
    D19: 1.5,
    D17: 1.5,
    D15: 1.5,
    D14: 1.2,
    D13: 1.6,
    D11: 1.6,
    D9: 1.7,
    D7: 1.7,
    D6: 1.25,
    D5: 1.8,
    D4: 1,
    D3: 1.9,
    D2: 1.4,
    D1: 3,
    BULL: 1.6,
  }),
);
const BIGGER_SHOT_LATER_COST = 0.05;

export const FINISH: readonly Shot[] = [...FINISH_COST.keys()].map((label) => shot(dartOf(label)));

export const CHART: ReadonlyMap<number, readonly string[]> = new Map(
  CHART_ROUTES.map((route) => [sum(route.map(dartOf).map(points)), route]),
);

// Routes of equal cost are told apart by rounding, so the order of every addition here and in `cheapest` matters.
function setUpCost({ segment, multiplier }: Shot, firstOfThree: boolean): number {
  if (segment === BULL) return multiplier === 2 ? 2.2 : 1.6;
  if (multiplier === 1) return segment <= 4 ? 0.3 : 0.005 * (20 - segment);
  if (multiplier === 2) return 1.3;
  return 0.25 + (20 - segment) * 0.07 + (firstOfThree ? 0 : 0.1);
}

/** The cheapest route of exactly `darts` darts; of equals, the first found. */
function cheapest(rem: number, darts: number, doubleOut: boolean): string[] | null {
  let best: string[] | null = null;
  let bestCost = Number.POSITIVE_INFINITY;

  function walk(left: number, setUp: readonly Shot[], cost: number): void {
    if (left > BEST_DART * (darts - setUp.length)) return;
    if (setUp.length < darts - 1) {
      const before = setUp.at(-1);
      for (const next of SHOTS) {
        if (next.value >= left) continue;
        const penalty = before && next.value > before.value ? BIGGER_SHOT_LATER_COST : 0;
        walk(left - next.value, [...setUp, next], cost + setUpCost(next, darts === 3 && !before) + penalty);
      }
      return;
    }
    for (const last of doubleOut ? FINISH : SHOTS) {
      if (last.value !== left) continue;
      const total = cost + (doubleOut ? (FINISH_COST.get(last.label) ?? 0) : setUpCost(last, false));
      if (total >= bestCost) continue;
      bestCost = total;
      best = [...setUp, last].map(({ label }) => label);
    }
  }

  walk(rem, [], 0);
  return best;
}

const searched = new Map<string, readonly string[] | null>();

function search(rem: number, darts: number, doubleOut: boolean): readonly string[] | null {
  const key = `${rem} ${darts} ${doubleOut}`;
  let route = searched.get(key);
  if (route === undefined) {
    route = (darts > 1 ? search(rem, darts - 1, doubleOut) : null) ?? cheapest(rem, darts, doubleOut);
    searched.set(key, route);
  }
  return route;
}

/** The shot labels that finish `rem` points with at most `darts` darts; null when nothing does. */
export function checkout(rem: number, darts: number, doubleOut: boolean): string[] | null {
  if (rem < 1 || rem > MAX_CHECKOUT || darts < 1) return null;
  const charted = doubleOut ? CHART.get(rem) : undefined;
  const route = charted && charted.length <= darts ? charted : search(rem, darts, doubleOut);
  return route && [...route];
}

/** The first way, in the order of `SHOTS`, to make `rem` with exactly `darts` darts, the last of them from `lastSet`. */
export function find(rem: number, darts: number, lastSet: readonly Shot[]): string[] | null {
  if (darts <= 1) {
    const last = lastSet.find(({ value }) => value === rem);
    return last ? [last.label] : null;
  }
  for (const { label, value } of SHOTS) {
    const rest = value < rem ? find(rem - value, darts - 1, lastSet) : null;
    if (rest) return [label, ...rest];
  }
  return null;
}
