import { range } from '../../../common/numbers';

const MOST_SIDES = 4;

/** Up to four players play alone; more in pairs as they sit, and an odd last one alone. */
export function pairedSides(players: number): number[][] {
  const size = players > MOST_SIDES ? 2 : 1;
  return range(1, Math.ceil(players / size)).map((side) =>
    range((side - 1) * size, Math.min(players, side * size) - 1),
  );
}
