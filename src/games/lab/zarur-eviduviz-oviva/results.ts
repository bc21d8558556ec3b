import { withPlaces } from '../../../common/places';
import type { GameResults } from '../kit/types';
import { comparing } from './logic';
import type { GoatsState } from './state';
import { colorOf, namesOf, teamName, verb } from './view';

/** More names would push their own rows out of sight. */
const MOST_NAMED = 3;

export function results(state: GoatsState): GameResults {
  const { players, ledges, got, ropes, summitOrder, round, rounds } = state;
  const winners = state.winners ?? [];
  const places = withPlaces([...players.keys()], comparing(state));
  const names = winners.length > MOST_NAMED ? `${winners.length} teams` : namesOf(state, winners);
  const [first] = summitOrder;
  return {
    kicker: 'TOP OF THE TABLE',
    title: `${names} ${winners.length > 1 ? 'share the top' : verb(state, winners, 'wins', 'win')}`.toUpperCase(),
    sub:
      first === undefined
        ? `Nobody reached the summit: most ledges after ${rounds} rounds`
        : `${teamName(state, first)} reached the summit first · round ${round} of ${rounds}`,
    rows: places.map(({ item: seat, placed }) => ({
      rank: placed,
      first: placed === 1,
      name: teamName(state, seat),
      color: colorOf(state, seat),
      value: `${ledges[seat]} ledges`,
      sub: `${got[seat]} Got it · ${ropes[seat]} Rope bonus${ropes[seat] === 1 ? '' : 'es'} · ${players[seat]?.size} climbers`,
    })),
    noFirst: true,
    finish: places.map(({ item: seat, placed }) => ({ seat, placed, score: ledges[seat] })),
    board: players.map(({ name }, seat) => ({ name, win: winners.includes(seat), score: ledges[seat] })),
    delay: 3400,
  };
}
