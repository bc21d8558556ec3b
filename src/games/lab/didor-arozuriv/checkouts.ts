import { dartOf } from '../../../common/checkout';
import { points } from '../../../common/dart';
import { range, sum } from '../../../common/numbers';

const words = (text: string): string[] => text.trim().split(/\s+/);

/** The odd scores from 3 to 39. */
const ODD = `
  S1 D1, S1 D2, S3 D2, S1 D4, S3 D4, S1 D6, S3 D6, S1 D8, S3 D8, S1 D10,
  S3 D10, S1 D12, S3 D12, S5 D12, S7 D12, S1 D16, S3 D16, S5 D16, S7 D16`;
/** From 61 on, as far as two darts go. */
const PAIRS = `
  25 D18, T10 D16, T13 D12, T8 D20, 25 D20, T14 D12, T9 D20, T12 D16, T15 D12, T18 D8,
  T13 D16, T16 D12, T19 D8, T14 D16, T17 D12, T20 D8, T15 D16, T18 D12, T13 D20, T20 D10,
  T19 D12, T14 D20, T17 D16, T20 D12, T15 D20, T18 D16, T17 D18, T16 D20, T19 D16, T18 D18,
  T17 D20, T20 D16, T19 D18, T18 D20, T19 D19, T20 D18, T19 D20, T20 D19, T20 D20,
  T17 BULL, T18 BULL, T19 BULL, T20 BULL`;
/** Where treble 19 is the better start. */
const FROM_T19 = 'T19 25 D20, T19 T18 D12, T19 T18 D16, T19 T18 D18, T19 T18 D20';

const listed = (text: string): string[][] => text.split(',').map(words);
const pairs = listed(PAIRS);
const worth = (route: readonly string[]): number => sum(route.map(dartOf).map(points));

/** One way out for every score that has one. Of two for the same score the later holds. */
const ROUTES = new Map(
  [
    ...range(1, 20).map((n) => [`D${n}`]),
    ['BULL'],
    ...listed(ODD),
    ...range(1, 20)
      .filter((n) => n !== 10)
      .map((n) => [`S${n}`, 'D20']),
    ['T20', 'S7', 'D16'],
    ...range(2, 20).map((n) => ['T20', `S${n}`, 'D20']),
    ...pairs.map((pair) => ['T20', ...pair]),
    ...pairs,
    ...listed(FROM_T19),
  ].map((route) => [worth(route), route] as const),
);

/** The shot labels that finish `rem`, when that many darts are enough for them. */
export function hint(rem: number, left: number): readonly string[] | null {
  const route = ROUTES.get(rem);
  return route && Number.isInteger(left) && left <= 3 && route.length <= left ? route : null;
}
