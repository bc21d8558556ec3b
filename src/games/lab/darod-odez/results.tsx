/*
 * Turns a finished game into its results page: a headline that says how it was won, a ranked row
 * for each player and a parade of the robots in ranking order. The numbers come from the scoring
 * functions in robot.ts, so they agree with the ranking in the state.
 */
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf } from '../kit/players';
import { rankedResults } from '../kit/ranked';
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
  // The runner-up is the first seat behind all the winners. If there is none, index -1 finds
  // nobody.
  const [winner, next] = [players[ranking[0] ?? 0], players[ranking[winners.length] ?? -1]];
  if (!winner) return '';
  const points = score(winner);
  if (shared) return `A shared win on ${points} points`;
  // The tie-break is named only when the runner-up has as many points.
  if (!next || score(next) !== points) return `The shiniest robot: ${points} points`;
  // Gold parts are compared before the time of coming alive, so equal gold leaves the time to
  // decide.
  return golds(next) === golds(winner)
    ? `Level on ${points} and GOLD, came alive first`
    : `Level on ${points}, more GOLD parts`;
}

export function results(state: OdezState): GameResults {
  const { players, ranking, winners } = state;
  return {
    kicker: 'CHIEF TINKERER',
    sub: verdict(state),
    ...rankedResults(state, (player) => ({
      score: score(player),
      value: `${score(player)} pts`,
      sub: dotted(sumLine(player), `${golds(player)} gold`),
    })),
    extra: (
      <div class={classes('da-parade', players.length > ROOMY && 'crowd')}>
        {ranking.map((seat) => {
          const robot = players[seat];
          const happy = winners.includes(seat);
          return robot && <Figure key={seat} robot={robot} color={colorOf(state, seat)} happy={happy} />;
        })}
      </div>
    ),
    delay: 2200,
  };
}
