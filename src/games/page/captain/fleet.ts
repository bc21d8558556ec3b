/*
 * Describes the boats and sets out two fleets of seven. The small helpers derive a boat's
 * condition from its hits and strength, so nothing else has to be stored for it. Placing goes from
 * the hardest to the easiest: flagships on neighbouring numbers, then frigates, then the small
 * boats from what is left.
 */
import { BOARD_ORDER } from '../../../common/board';
import { at } from '../../../common/lists';
import { type Random, shuffled } from '../../../common/random';
import type { Berth, Boat, Kind, Seat } from './state';

export const SEATS = [0, 1] as const;
export const other = (seat: Seat): Seat => (seat ? 0 : 1);

export const KINDS: Readonly<Record<Kind, { name: string; hp: number; ring: Berth }>> = {
  rowboat: { name: 'Rowing boat', hp: 1, ring: 'T' },
  sloop: { name: 'Sloop', hp: 2, ring: 'D' },
  brig: { name: 'Brig', hp: 2, ring: 'IS' },
  frigate: { name: 'Frigate', hp: 3, ring: 'ALL' },
  flagship: { name: 'Flagship', hp: 4, ring: 'ALL' },
};

const SMALL: readonly Kind[] = ['rowboat', 'rowboat', 'sloop', 'sloop', 'brig'];

export const afloat = ({ hits, hp }: Boat): boolean => hits < hp;
export const burning = (boat: Boat): boolean => boat.hits > 0 && afloat(boat);
export const fleetOf = (ships: readonly Boat[], seat: Seat): Boat[] => ships.filter(({ owner }) => owner === seat);
export const countAfloat = (ships: readonly Boat[], seat: Seat): number => fleetOf(ships, seat).filter(afloat).length;

const numberAt = (place: number): number => at(BOARD_ORDER, place % BOARD_ORDER.length);

/** Both fleets at random, no two boats on one number. Two devices with the same stream place the same. */
export function placeFleets(random: Random): Boat[] {
  const boats: Boat[] = [];
  const place = (owner: Seat, type: Kind, ...nums: number[]) => {
    const { hp, ring } = KINDS[type];
    boats.push({ id: boats.length, owner, type, nums, ring, hp, hits: 0, kraken: false });
  };
  // Worked out anew at each call, so the second frigate already finds the first one's number
  // taken.
  const free = () => BOARD_ORDER.filter((number) => !boats.some(({ nums }) => nums.includes(number)));

  const red = Math.floor(20 * random());
  // Blue starts 9 to 11 places after red, which keeps the pairs apart. With red at 19 the places
  // are 19 and 20, the latter wrapping to 0, and blue starts at 8, 9 or 10.
  const blue = red + 9 + Math.floor(3 * random());
  place(0, 'flagship', numberAt(red), numberAt(red + 1));
  place(1, 'flagship', numberAt(blue), numberAt(blue + 1));
  for (const seat of SEATS) place(seat, 'frigate', at(shuffled(free(), random), 0));
  // Fourteen numbers remain and ten are used: red takes the first five of the pool, blue the next
  // five.
  const pool = shuffled(free(), random);
  for (const seat of SEATS) {
    for (const [index, type] of SMALL.entries()) place(seat, type, at(pool, seat * SMALL.length + index));
  }
  return boats.sort((a, b) => a.owner - b.owner || b.hp - a.hp);
}
