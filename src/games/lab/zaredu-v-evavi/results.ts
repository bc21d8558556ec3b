/*
 * Turns a finished state into what the results page shows: a heading, one row for each team with
 * the winners first, and a placing for each seat.
 */
import { signed } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { GameResults, ResultsRow } from '../kit/types';
import { other } from './logic';
import type { Team, TugState } from './state';
import { COLOR } from './view';

function verdict({ how, names, winner, cap, marker }: TugState): string {
  // The two special endings come first; what remains is a win on the rope itself.
  if (how === 'lasttug') return 'Won the Last Tug';
  if (how === 'cap') return `Ahead on the rope after ${cap} rounds (${signed(marker)})`;
  return `Pulled the ${names[other(winner ?? 0)]} into the custard`;
}

export function results(state: TugState): GameResults {
  const { names, teams, pulled, players } = state;
  const winner = state.winner ?? 0;
  const row = (team: Team): ResultsRow => ({
    name: names[team],
    color: COLOR[team],
    value: `pulled ${pulled[team]}`,
    sub: teams[team].map((seat) => nameOf(state, seat)).join(', '),
  });
  return {
    kicker: 'SPLOSH!',
    title: `${names[winner]} win!`.toUpperCase(),
    sub: verdict(state),
    rows: [row(winner), row(other(winner))],
    finish: teams
      .flat()
      .map((seat) => ({ seat, team: players[seat]?.team ?? 0 }))
      .map(({ seat, team }) => ({ seat, placed: team === winner ? 1 : 2, score: pulled[team] })),
    board: players.map(({ name, team }) => ({ name, win: team === winner })),
    delay: 1200,
  };
}
