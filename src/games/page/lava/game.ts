/*
 * Ties the rules, the settings and the telling of events into one object for the page frame. The
 * house settings are read when a lobby or a match begins and then live in its state, so a later
 * change of settings leaves a running match alone.
 */
import { Choice } from '../frame/choice';
import type { Properties, Schema } from '../frame/properties';
import type { PageGame } from '../frame/types';
import { aim, begin, endVisit, houseOf, lobby, play } from './logic';
import { show } from './show';
import { type Event, other, SEATS, type Seat, type State } from './state';

export const PROPERTIES = {
  lives: { section: 'Game', editor: 'int', min: 1, max: 6, default: 3 },
  singleRounds: { section: 'Game', editor: 'int', min: 1, max: 5, default: 2 },
  heatHaze: { section: 'Look', editor: 'boolean', default: true },
} satisfies Schema;

export function createGame(properties: Properties<typeof PROPERTIES>) {
  const first = new Choice<Seat>('first', SEATS, 0);
  const game: PageGame<State, Event> = {
    choices: [first],
    lobby: () => lobby(houseOf(properties.peek())),
    // The last match's first thrower gives way to the other seat; the setup's choice counts when
    // there is no last match.
    begin: (names, _, last) => begin(names, houseOf(properties.peek()), last ? other(last.first) : first.chosen.value),
    turn: aim,
    play,
    endVisit,
    results: ({ lives, winner }) =>
      SEATS.map((seat) => ({ seat, placed: seat === winner ? 1 : 2, score: lives[seat] })),
    show,
  };
  return { game, first };
}

export type LavaGame = ReturnType<typeof createGame>;
