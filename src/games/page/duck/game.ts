/*
 * Joins the rules, the cues and the ranking into the one object that the page is opened with.
 * Ranking takes the players out of their order, so each carries its seat along, by which the
 * results name it.
 */
import { withPlaces } from '../../../common/places';
import type { PageGame } from '../frame/types';
import { aim, begin, lobby, play } from './logic';
import { GOLD, show } from './show';
import type { Event, State } from './state';

/** Best first, equals in the order of their seats. */
export const standings = ({ players }: State) =>
  withPlaces(
    players.map((player, seat) => ({ ...player, seat })),
    (a, b) => b.score - a.score,
  ).map(({ item, placed }) => ({ ...item, placed }));

export const duck: PageGame<State, Event> = {
  lobby,
  begin,
  turn: aim,
  play,
  results: (state) => standings(state).map(({ seat, placed, score }) => ({ seat, placed, score })),
  show,
  undone: (out) => out.banner('UNDONE', 'Throw that dart again', GOLD, 1100),
};
