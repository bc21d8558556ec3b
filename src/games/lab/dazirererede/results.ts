import { signed } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { GameResults, ResultsRow } from '../kit/types';
import { other, summary, teamOf } from './logic';
import type { GateState, Team, WinBy } from './state';
import { COLOR, NAME } from './view';

const DELAY_MS = { position: 2200, gate: 3200 };

function verdict(how: WinBy | null, loser: string, pos: number): Pick<GameResults, 'kicker' | 'sub' | 'delay'> {
  if (how === 'smash') return { kicker: 'GATE SMASHED', sub: `Smashed the ${loser} gate`, delay: DELAY_MS.gate };
  if (how === 'sudden') return { kicker: 'SUDDEN HEAVE', sub: 'Won the Sudden Heave', delay: DELAY_MS.gate };
  const sub = `Ram on ${loser}’s half at the final whistle (${signed(pos)})`;
  return { kicker: 'TIME', sub, delay: DELAY_MS.position };
}

export function results(state: GateState): GameResults {
  const winner = state.winner ?? 0;
  const { teamPush, chief, chiefPush, best } = summary(state);
  const teamRow = (team: Team): ResultsRow => ({
    name: `${NAME[team]} team`,
    color: COLOR[team],
    value: `${teamPush[team]} push`,
    sub: state.teams[team].map((seat) => nameOf(state, seat)).join(', '),
  });
  const award = (title: string, seat: number, value: string, sub: string): ResultsRow => ({
    rank: '★',
    name: `${title}: ${nameOf(state, seat)}`,
    color: COLOR[teamOf(seat)],
    value,
    sub,
  });
  return {
    ...verdict(state.how, NAME[other(winner)].toLowerCase(), state.pos),
    title: `${NAME[winner]} WINS`,
    rows: [
      teamRow(winner),
      teamRow(other(winner)),
      ...(best ? [award('Biggest visit', best.seat, `+${best.total}`, `Round ${best.round}`)] : []),
      award('Chief Rammer', chief, `${chiefPush} push`, 'Most total push'),
    ],
    finish: state.players.map(({ team }, seat) => ({ seat, placed: team === winner ? 1 : 2, score: state.push[seat] })),
    board: state.players.map(({ name, team }, seat) => ({ name, win: team === winner, score: state.push[seat] })),
  };
}
