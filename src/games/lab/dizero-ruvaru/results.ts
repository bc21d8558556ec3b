import { withPlaces } from '../../../common/places';
import { counted, dotted } from '../../../common/wording';
import type { GameResults } from '../kit/types';
import { comparing } from './logic';
import type { PlacesState } from './state';
import { colorOf, labelsOf, teamLabel } from './view';

/** More names would push their own rows out of sight. */
const MOST_NAMED = 3;

export function results(state: PlacesState): GameResults {
  const { players, points, firsts, bangs, wilds, rounds } = state;
  const winners = state.winners ?? [];
  const places = withPlaces([...players.keys()], comparing(state));
  const shared = winners.length > 1;
  const stars = winners.length > MOST_NAMED ? `${winners.length} teams` : labelsOf(state, winners, ' & ');
  return {
    kicker: 'STARS OF THE SHOW',
    title: `${stars} ${shared ? 'share the stage' : 'stole the show'}`.toUpperCase(),
    sub: `Most points after ${rounds} rounds · ties go to first places, then Bang ons`,
    rows: places.map(({ item: seat, placed }) => ({
      rank: placed,
      first: placed === 1,
      name: teamLabel(state, seat),
      color: colorOf(state, seat),
      value: `${points[seat]} pts`,
      sub: dotted(
        counted(firsts[seat] ?? 0, 'first place'),
        counted(bangs[seat] ?? 0, 'Bang on'),
        counted(wilds[seat] ?? 0, 'wild card'),
      ),
    })),
    noFirst: true,
    finish: places.map(({ item: seat, placed }) => ({ seat, placed, score: points[seat] })),
    board: players.map(({ name }, seat) => ({ name, win: winners.includes(seat), score: points[seat] })),
    delay: 3400,
  };
}
