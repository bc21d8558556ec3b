import { withPlaces } from '../../../common/places';
import type { GameResults } from '../kit/types';
import { comparing } from './logic';
import type { StallState } from './state';
import { colorOf, teamName, traysIn } from './view';

export function results(state: StallState): GameResults {
  const { players, points, served, perfect, trayIns, rounds } = state;
  const winners = state.winners ?? [];
  const names = winners.map((seat) => teamName(state, seat));
  const places = withPlaces([...players.keys()], comparing(state));
  return {
    kicker: 'STALL OF THE DAY',
    title: (names.length > 1 ? `${names.join(' & ')} share the stall` : `${names[0]} win`).toUpperCase(),
    sub: `Most points after ${rounds} rounds · ties go to orders served, then Perfect lots`,
    rows: places.map(({ item: seat, placed }) => ({
      rank: placed,
      first: placed === 1,
      name: teamName(state, seat),
      color: colorOf(state, seat),
      value: `${points[seat]} pts`,
      sub: `${served[seat]} served · ${perfect[seat]} Perfect lots · ${traysIn(trayIns[seat] ?? 0)}`,
    })),
    finish: places.map(({ item: seat, placed }) => ({ seat, placed, score: points[seat] })),
    board: players.map(({ name }, seat) => ({ name, win: winners.includes(seat), score: points[seat] })),
    delay: 3200,
  };
}
