/*
 * Turns the final state into the wording and ranking of the results page. The headline goes by the
 * winners, while the line under it names the team that was first on the summit, which need not be
 * the same one.
 */
import { counted, dotted } from '../../../common/wording';
import { rankedTeams, winnersNamed } from '../kit/class/page';
import { nameOf, verbFor } from '../kit/players';
import type { GameResults } from '../kit/types';
import { comparing } from './logic';
import type { GoatsState } from './state';

export function results(state: GoatsState): GameResults {
  const { players, ledges, got, ropes, summitOrder, round, rounds } = state;
  // Winners are null until the game is over; the page then simply names nobody.
  const winners = state.winners ?? [];
  const names = winners.map((seat) => nameOf(state, seat));
  const [first] = summitOrder;
  return {
    kicker: 'TOP OF THE TABLE',
    title:
      `${winnersNamed(names)} ${winners.length > 1 ? 'share the top' : verbFor(names, 'wins', 'win')}`.toUpperCase(),
    sub:
      first === undefined
        ? `Nobody reached the summit: most ledges after ${rounds} rounds`
        : `${nameOf(state, first)} reached the summit first · round ${round} of ${rounds}`,
    ...rankedTeams(state, {
      compare: comparing(state),
      scores: ledges,
      // Ledges appear uncapped, so a row can show 22 ledges on a mountain of 20.
      row: (seat) => ({
        value: `${ledges[seat]} ledges`,
        sub: dotted(
          `${got[seat]} Got it`,
          `${ropes[seat]} Rope bonus${ropes[seat] === 1 ? '' : 'es'}`,
          counted(players[seat]?.size ?? 0, 'climber'),
        ),
      }),
    }),
    delay: 3400,
  };
}
