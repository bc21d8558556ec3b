// Which villages a game visits, and what the next game goes on from.

import { isFiniteNumber, isRecord } from '../../../common/guard';
import { clamp, range } from '../../../common/numbers';
import type { Rng } from '../../show/common';
import type { GameOptions } from '../kit/types';
import type { Carry, DeliveryMap, PostState } from './state';
import { NUMBERS } from './villages';

/**
 * Villages for one, two, three and four players, which keeps a game at 20 or 21 visits in all: 2
 * times 10, 3 times 7, 4 times 5.
 */
const AUTO = [20, 10, 7, 5];
export const MOST_PLAYERS = AUTO.length;

export function stopsFor({ stops }: GameOptions, players: number): number {
  // Fractions are cut off and 99 becomes 20. Anything that isn't a positive number falls through
  // to the table, where three players get 7.
  const chosen = Math.floor(Number(stops));
  if (chosen > 0) return Math.min(chosen, NUMBERS.length);
  return AUTO[clamp(players, 1, AUTO.length) - 1] ?? 0;
}

/** Deliveries per visit. */
export function rateOf(map: DeliveryMap, number: number): number {
  // A village without visits has rate 0, so it ranks with those that were never found.
  const [visits = 0, deliveries = 0] = map[number] ?? [];
  return visits ? deliveries / visits : 0;
}

/** The numbers found least often, the worst first. */
export const weakest = (map: DeliveryMap, count: number, among = NUMBERS): number[] =>
  [...among].sort((a, b) => rateOf(map, a) - rateOf(map, b) || a - b).slice(0, count);

/** 21 is 1 again. */
const wrap = (number: number): number => {
  const most = NUMBERS.length;
  // The second remainder brings negative numbers back into range: 21 becomes 1, and 0 becomes 20.
  return ((((number - 1) % most) + most) % most) + 1;
};

/** As stored on the device: anything that doesn't hold together is left out. */
export function readCarry(stored: unknown): Carry {
  if (!isRecord(stored)) return {};
  const { pos, night } = stored;
  const list = isRecord(night) && Array.isArray(night.list) ? night.list : [];
  // Twenty entries that include all twenty numbers leave no room for a repeat.
  const whole = list.length === NUMBERS.length && NUMBERS.every((number) => list.includes(number));
  // An index of 20 is allowed and means that the list is used up.
  const i = isRecord(night) && isFiniteNumber(night.i) ? clamp(Math.floor(night.i), 0, NUMBERS.length) : 0;
  return { ...(isFiniteNumber(pos) && { pos: wrap(Math.floor(pos) || 1) }), ...(whole && { night: { list, i } }) };
}

type Terms = Pick<PostState, 'diff' | 'len' | 'carryOn' | 'weak'>;

export function planRound({ diff, len, carryOn, weak }: Terms, carry: Carry, rates: DeliveryMap, rng: Rng) {
  // Practice on weak villages leaves the stored round where it was.
  if (weak) return { stops: weakest(rates, len), carry };
  if (diff !== 'night') {
    const start = (carryOn && carry.pos) || 1;
    const stops = range(start, start + len - 1).map(wrap);
    // With pos 18 and 7 stops the round ends at 4, and wrap(25) stores 5.
    return { stops, carry: carryOn ? { ...carry, pos: wrap(start + len) } : carry };
  }
  const stops: number[] = [];
  let { list, i } = (carryOn && carry.night) || { list: rng.shuffle(NUMBERS), i: 0 };
  while (stops.length < len) {
    // The list can run out in the middle of a game. Villages already in this one then go to the
    // back of the new list.
    if (i >= list.length) {
      const fresh = rng.shuffle(NUMBERS);
      // No village comes twice in a game.
      list = [...fresh.filter((n) => !stops.includes(n)), ...fresh.filter((n) => stops.includes(n))];
      i = 0;
    }
    stops.push(list[i++] ?? 0);
  }
  return { stops, carry: carryOn ? { ...carry, night: { list, i } } : carry };
}
