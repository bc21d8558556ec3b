/*
 * Reads and writes what is remembered between games: a map of villages for each name, a session
 * for each player, and the carry. Stored data is checked on the way in, so a damaged map loses its
 * bad entries and the rest still counts.
 */
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { rounded } from '../../../common/numbers';
import { playerIn, withSessions } from '../kit/sessions';
import { DIFF, mergeMap } from './logic';
import type { DeliveryMap, Postie, PostState } from './state';
import { NUMBERS } from './villages';

const isPair = (value: unknown): value is [number, number] =>
  Array.isArray(value) && value.length === 2 && value.every(isFiniteNumber);

function readMap(stored: unknown): DeliveryMap {
  const map = isRecord(stored) ? stored : {};
  // Goes by the known numbers, so foreign keys are dropped along with values that are not pairs.
  return Object.fromEntries(NUMBERS.flatMap((number) => (isPair(map[number]) ? [[number, map[number]]] : [])));
}

/** Every village that anybody of that name has visited. */
export const mapOf = (stored: unknown, name: string): DeliveryMap => readMap(playerIn(stored, name).map);

/** The darts that it took to deliver, on average. */
export const averageDarts = ({ found, deliverDarts }: Postie): number | null =>
  found ? rounded(deliverDarts / found, 1) : null;

export function withGame(stored: unknown, state: PostState) {
  const difficulty = DIFF[state.diff].name;
  const played = state.players.map((player) => {
    const { name, stopsPlayed, score, found, firsts, nextDoorHits, depot, map } = player;
    const figures = { stopsPlayed, score, found, firsts, avgDarts: averageDarts(player), nextDoorHits, depot };
    // Merges into the map already stored under that name, so that two players of one name add up.
    const more = (before: Record<string, unknown>) => ({ map: mergeMap(readMap(before.map), map) });
    return { name, record: { difficulty, ...figures }, more };
  });
  // Without a carryOut no carry is written from this game.
  return { ...withSessions(stored, played), ...(state.carryOut && { carry: state.carryOut }) };
}
