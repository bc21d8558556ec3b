/*
 * Connects the rules to what the page frame asks of a game. The lobby places fleets and keeps
 * them, and a first game without a seed sails with those same boats, so the lobby has to run
 * before such a start. Turns and darts are handed on to the rules, together with the current
 * setting for friendly fire.
 */
import { withPlaces } from '../../../common/places';
import { mulberry32, type Random } from '../../../common/random';
import { Choice } from '../frame/choice';
import type { Properties, Schema } from '../frame/properties';
import type { PageGame } from '../frame/types';
import { countAfloat, other, placeFleets, SEATS } from './fleet';
import { aim, begin, play } from './logic';
import { SIDES } from './look';
import { show } from './show';
import type { Boat, Event, Seat, State } from './state';

export const PROPERTIES = {
  friendlyFire: { section: 'Game', editor: 'boolean', default: true },
} satisfies Schema;

/** Stands in for a shared seed of 0. */
const USUAL_SEED = 7;

/** Best first. */
export const standings = ({ ships, winner }: State) =>
  withPlaces(SEATS, (a, b) => Number(b === winner) - Number(a === winner)).map(({ item: seat, placed }) => ({
    seat,
    placed,
    score: countAfloat(ships, seat),
  }));

export function createGame(properties: Properties<typeof PROPERTIES>): PageGame<State, Event> {
  const first = new Choice<Seat>('first', SEATS, 0);
  /** The fleets on show behind the setup screen, which the game then begins with. */
  let anchored: readonly Boat[] = [];

  // A rematch draws from the running stream, whatever the seed. Otherwise a seed decides alone, so
  // two devices given the same one agree, and null falls back on the boats already on show.
  function fleets(random: Random, rematch: boolean, seed: number | null): readonly Boat[] {
    if (rematch) return placeFleets(random);
    return seed === null ? anchored : placeFleets(mulberry32(seed || USUAL_SEED));
  }

  return {
    defaultNames: SIDES.map(({ captain }) => captain),
    choices: [first],
    lobby(random, last) {
      anchored = placeFleets(random);
      // Keeps the seat that began the last game selected in the setup.
      if (last) first.chosen.value = last.first;
      const { state } = begin([], anchored, first.chosen.peek());
      return { ...state, phase: 'setup' };
    },
    begin: (names, random, last, seed) =>
      begin(names, fleets(random, !!last, seed), last ? other(last.first) : first.chosen.peek()),
    turn: aim,
    // Read afresh at each dart, so a changed setting counts from the next one.
    play: (state, dart, random) => play(state, dart, { random, friendlyFire: properties.peek().friendlyFire }),
    results: standings,
    show,
  };
}
