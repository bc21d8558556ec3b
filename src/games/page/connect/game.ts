/*
 * Joins the rules to the page frame. The frame calls the game object for a lobby, a start, each
 * dart and the standings, and hands in the random source; the game adds the current settings and
 * passes both on to the rules. It keeps no match state of its own, only the two setup choices.
 */
import { withPlaces } from '../../../common/places';
import type { Random } from '../../../common/random';
import { Choice } from '../frame/choice';
import type { Properties, Schema } from '../frame/properties';
import type { PageGame } from '../frame/types';
import { other, SEATS } from './grid';
import { aim, type House, lobby, type Match, play, startMatch } from './logic';
import { SIDES } from './look';
import { show } from './show';
import type { Event, State } from './state';

export const PROPERTIES = {
  columnNumbers: { section: 'Game', editor: 'enum', options: ['shuffle', 'fixed'], default: 'shuffle' },
  oneDropPerTurn: { section: 'Game', editor: 'boolean', default: false },
} satisfies Schema;

/** Best first. */
export const standings = ({ wins }: State) =>
  withPlaces(SEATS, (a, b) => wins[b] - wins[a]).map(({ item: seat, placed }) => ({ seat, placed, score: wins[seat] }));

/** Connect Four for the frame, with the choices of its setup screen. */
export function createGame(properties: Properties<typeof PROPERTIES>) {
  const bestOf = new Choice('bestOf', [1, 2, 3], 2);
  const firstPick = new Choice<Match['firstPick']>('firstPick', [...SEATS, 'flip'], 'flip');

  // Built afresh for each call, so a changed setting counts from the next dart. A next game
  // already waiting keeps the settings of the dart that led to it.
  function house(random: Random): House {
    const { columnNumbers, oneDropPerTurn } = properties.peek();
    return { random, fixedNumbers: columnNumbers === 'fixed', oneDropPerTurn };
  }

  const game: PageGame<State, Event> = {
    defaultNames: SIDES.map(({ name }) => name),
    choices: [bestOf, firstPick],
    lobby: (random, last) => lobby(house(random), last),
    begin(names, random, last) {
      // In a rematch the start changes hands and the chosen first pick is ignored.
      const first = last ? other(last.matchStarter) : firstPick.chosen.value;
      return startMatch({ names, bestOf: bestOf.chosen.value, firstPick: first }, house(random));
    },
    turn: aim,
    play: (state, dart, random) => play(state, dart, house(random)),
    results: standings,
    show,
  };
  // The choices are returned beside the game so that the setup screen can reach them as well.
  return { game, bestOf, firstPick };
}

export type ConnectFour = ReturnType<typeof createGame>;
