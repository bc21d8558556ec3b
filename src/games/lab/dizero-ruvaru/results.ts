/*
 * Builds the closing page's texts from the state: the title names the winners, and the rows are
 * sorted with the same comparison that picked them, so the top of the list matches the title.
 */
import { counted, dotted } from '../../../common/wording';
import { rankedTeams, winnersNamed } from '../kit/class/page';
import type { GameResults } from '../kit/types';
import { comparing } from './logic';
import type { PlacesState } from './state';
import { teamLabel } from './view';

export function results(state: PlacesState): GameResults {
  const { points, firsts, bangs, wilds, rounds } = state;
  // Null until the last round is over.
  const winners = state.winners ?? [];
  const stars = winnersNamed(winners.map((seat) => teamLabel(state, seat)));
  return {
    kicker: 'STARS OF THE SHOW',
    title: `${stars} ${winners.length > 1 ? 'share the stage' : 'stole the show'}`.toUpperCase(),
    sub: `Most points after ${rounds} rounds · ties go to first places, then Bang ons`,
    ...rankedTeams(state, {
      compare: comparing(state),
      scores: points,
      // A seat with no entry in a counter shows as 0.
      row: (seat) => ({
        name: teamLabel(state, seat),
        value: counted(points[seat] ?? 0, 'pt'),
        sub: dotted(
          counted(firsts[seat] ?? 0, 'first place'),
          counted(bangs[seat] ?? 0, 'Bang on'),
          counted(wilds[seat] ?? 0, 'wild card'),
        ),
      }),
    }),
    delay: 3400,
  };
}
