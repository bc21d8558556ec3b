/*
 * Ties the rules to one page's settings and one studio. That studio serves aiming, playing and
 * undoing, and is also handed to the caller, so whatever draws or steps it sees the same paint and
 * balloons. Settings are read at each call: the round count is fixed when a lobby or game begins,
 * while the supply may differ from one call to the next.
 */
import { clamp } from '../../../common/numbers';
import { Choice } from '../frame/choice';
import type { Properties, Schema } from '../frame/properties';
import type { PageGame } from '../frame/types';
import { aim, begin, lobby, play } from './logic';
import { show } from './show';
import type { Supply } from './sky';
import { type Event, other, SEATS, type Seat, type State } from './state';
import { Studio } from './studio';

export const PROPERTIES = {
  rounds: { section: 'Game', editor: 'int', min: 3, max: 20, default: 10 },
  balloons: { section: 'Game', editor: 'int', min: 4, max: 16, default: 9 },
  goldChance: { section: 'Game', editor: 'range', min: 0, max: 0.3, step: 0.01, default: 0.07 },
} satisfies Schema;

export function createGame(properties: Properties<typeof PROPERTIES>, random = Math.random) {
  const first = new Choice<Seat>('first', SEATS, 0);
  const studio = new Studio(random);
  const rounds = () => clamp(Math.floor(properties.peek().rounds), 1, 30);
  // Floors before it clamps: 9.8 balloons become 9, and 3.5 become 4.
  const supply = (): Supply => {
    const { balloons, goldChance } = properties.peek();
    return { balloons: clamp(Math.floor(balloons), 4, 16), goldChance };
  };
  const game: PageGame<State, Event> = {
    defaultNames: ['Pink', 'Green'],
    choices: [first],
    lobby: () => lobby(rounds(), random),
    // After an earlier game the other seat starts, so 0 follows 1; the chosen seat counts only
    // without one.
    begin: (names, _, last) => begin(names, rounds(), last ? other(last.first) : first.chosen.value, random),
    turn: (state) => aim(state, studio),
    play: (state, dart) => play(state, dart, random, studio),
    // A null winner puts both seats in place 1.
    results: ({ coverage, winner }) =>
      SEATS.map((seat) => ({ seat, placed: winner === null || seat === winner ? 1 : 2, score: coverage[seat] })),
    show,
    undone: (_, state) => studio.takeBack(state),
  };
  return { game, first, studio, supply };
}

export type BalloonGame = ReturnType<typeof createGame>;
