import { joinedNames } from '../../../common/names';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../../show/players';
import type { GameResults } from '../kit/types';
import { Figure } from './flat/figure';
import { ALIVE_POINTS, golds, JETPACK_POINTS, SPARK_POINTS, score, shineTotal } from './robot';
import type { OdezState, Tinkerer } from './state';

/** More robots leave no room for the rows above them. */
const ROOMY = 4;

const sumLine = (player: Tinkerer): string =>
  dotted(
    `shine ${shineTotal(player)}`,
    !!player.done && `alive +${ALIVE_POINTS}`,
    player.first && `spark +${SPARK_POINTS}`,
    player.jetpack && `jetpack +${JETPACK_POINTS}`,
  );

function verdict({ players, ranking, winners, shared }: OdezState): string {
  const [winner, next] = [players[ranking[0] ?? 0], players[ranking[winners.length] ?? -1]];
  if (!winner) return '';
  const points = score(winner);
  if (shared) return `A shared win on ${points} points`;
  if (!next || score(next) !== points) return `The shiniest robot: ${points} points`;
  return golds(next) === golds(winner)
    ? `Level on ${points} and GOLD, came alive first`
    : `Level on ${points}, more GOLD parts`;
}

export function results(state: OdezState): GameResults {
  const { players, ranking, winners } = state;
  const ranked = ranking.flatMap((seat) => (players[seat] ? [{ seat, player: players[seat] }] : []));
  return {
    kicker: 'CHIEF TINKERER',
    title: joinedNames(winners.map((seat) => nameOf(state, seat))).toUpperCase(),
    sub: verdict(state),
    rows: ranked.map(({ seat, player }, place) => {
      const first = winners.includes(seat);
      return {
        name: player.name,
        first,
        rank: first ? 1 : place + 1,
        color: first ? undefined : colorOf(state, seat),
        value: `${score(player)} pts`,
        sub: dotted(sumLine(player), `${golds(player)} gold`),
      };
    }),
    extra: (
      <div class={classes('da-parade', ranked.length > ROOMY && 'many')}>
        {ranked.map(({ seat, player }) => (
          <Figure key={seat} robot={player} color={colorOf(state, seat)} happy={winners.includes(seat)} />
        ))}
      </div>
    ),
    finish: ranked.map(({ seat, player }, place) => ({
      seat,
      placed: winners.includes(seat) ? 1 : place + 1,
      score: score(player),
    })),
    board: players.map((player, seat) => ({ name: player.name, win: winners.includes(seat), score: score(player) })),
    delay: 2200,
  };
}
