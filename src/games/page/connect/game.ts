import { signal } from '@preact/signals';
import { Emitter } from '../../../common/emitter';
import { withPlaces } from '../../../common/places';
import type { Random } from '../../../common/random';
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
  const bestOf = signal(2);
  const firstPick = signal<Match['firstPick']>('flip');
  const knockedOut = new Emitter<[column: number]>('[ConnectFour] pop');

  function house(random: Random): House {
    const { columnNumbers, oneDropPerTurn } = properties.peek();
    return { random, fixedNumbers: columnNumbers === 'fixed', oneDropPerTurn };
  }

  const game: PageGame<State, Event> = {
    defaultNames: SIDES.map(({ name }) => name),
    takeOptions(options) {
      const games = Number(options.bestOf);
      if (Number.isInteger(games) && games > 0) bestOf.value = games;
      if (options.firstPick != null) firstPick.value = SEATS[Number(options.firstPick)] ?? 'flip';
    },
    lobby: (random, last) => lobby(house(random), last),
    begin(names, random, last) {
      const first = last ? other(last.matchStarter) : firstPick.value;
      return startMatch({ names, bestOf: bestOf.value, firstPick: first }, house(random));
    },
    turn: aim,
    play: (state, dart, random) => play(state, dart, house(random)),
    results: standings,
    show(event, state, presenter) {
      if (event.type === 'pop') knockedOut.emit(event.column);
      show(event, state, presenter);
    },
  };
  return { game, bestOf, firstPick, knockedOut };
}

export type ConnectFour = ReturnType<typeof createGame>;
