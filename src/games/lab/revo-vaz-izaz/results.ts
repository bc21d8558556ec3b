/*
 * Makes the closing page from the final state: a title that names the winners and a table of
 * teams. The table uses the same comparison as winnersOf, so teams that share the title are level
 * in it too.
 */
import { counted } from '../../../common/wording';
import { rankedTeams, winnersNamed } from '../kit/class/page';
import { nameOf, verbFor } from '../kit/players';
import type { GameResults } from '../kit/types';
import { comparing } from './logic';
import type { StallState } from './state';
import { traysIn } from './view';

export function results(state: StallState): GameResults {
  const { points, served, perfect, trayIns, rounds } = state;
  // Null until the game is over, which reads here as no winners.
  const winners = state.winners ?? [];
  const names = winners.map((seat) => nameOf(state, seat));
  return {
    kicker: 'STALL OF THE DAY',
    title:
      `${winnersNamed(names)} ${winners.length > 1 ? 'share the stall' : verbFor(names, 'wins', 'win')}`.toUpperCase(),
    sub: `Most points after ${rounds} rounds · ties go to orders served, then Perfect lots`,
    ...rankedTeams(state, {
      compare: comparing(state),
      scores: points,
      row: (seat) => ({
        value: counted(points[seat] ?? 0, 'pt'),
        sub: `${served[seat]} served · ${perfect[seat]} Perfect lots · ${traysIn(trayIns[seat] ?? 0)}`,
      }),
    }),
    delay: 3200,
  };
}
