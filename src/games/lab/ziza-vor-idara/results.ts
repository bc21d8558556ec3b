/*
 * Turns a game's final orchard state into the data for a results screen: a headline for the
 * winner, a row and a finishing place for each ranked seat, and a board in seating order.
 * Everything hangs on the ranking, whose first entry is taken as the winner.
 */
import { counted, dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import type { OrchardState } from './state';

const apples = (count: number): string => counted(count, 'apple');

function verdict({ players, ranking, playoff, rounds }: OrchardState): string {
  const [first, second] = (ranking ?? []).map((seat) => players[seat]?.bank ?? 0);
  if (playoff) return `Won the Windfall play-off on ${apples(first ?? 0)}`;
  // Tested after the play-off, which has its own wording. With one ranked seat second is
  // undefined, so a solo game falls through to the round count.
  if (first === second) return `Level on ${first}, goosed fewer times`;
  return `${apples(first ?? 0)} after ${counted(rounds, 'round')}`;
}

export function results(state: OrchardState): GameResults {
  const { players } = state;
  const ranking = state.ranking ?? [];
  const winner = ranking[0] ?? 0;
  return {
    kicker: 'TOP PICKER',
    title: nameOf(state, winner).toUpperCase(),
    sub: verdict(state),
    rows: ranking.map((seat, place) => {
      const { bank = 0, goosed, best, golden, wellies } = players[seat] ?? {};
      return {
        name: nameOf(state, seat),
        color: place ? colorOf(state, seat) : undefined,
        value: apples(bank),
        sub: dotted(`goosed ${goosed}×`, `best bank ${best}`, !!golden && 'golden bush', wellies && 'Wellies'),
      };
    }),
    finish: ranking.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.bank ?? 0 })),
    board: players.map(({ name, bank }, seat) => ({ name, win: seat === winner, score: bank })),
    delay: 1600,
  };
}
