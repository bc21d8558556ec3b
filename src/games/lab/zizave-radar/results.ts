/*
 * Turns a finished state into the texts and tables of the result screen, with rows in ranking
 * order and the board in seat order. Percentages come from the same pct as in the game, so 100%
 * means a full tummy.
 */
import type { GameResults } from '../kit/types';
import { APPETITE, cmpFill, pct } from './logic';
import type { RadarState } from './state';
import { colorOf } from './view';

/**
 * The play-off is asked about first, because its winner is also level on fill with the runner-up.
 */
function verdict({ players, ranking, peck, endReason, round }: RadarState): string {
  const [first, second] = (ranking ?? []).map((seat) => players[seat]);
  if (!first) return '';
  if (peck?.order) return 'Won the Peck-Off';
  if (second && cmpFill(first, second) === 0) return `Level on fill, best single visit ${first.best}`;
  const when = endReason === 'full' ? `after round ${round}` : `after ${round} rounds`;
  return `Fullest tummy ${when} (${pct(first)}%)`;
}

export function results(state: RadarState): GameResults {
  const { players, winner } = state;
  // Without a ranking the rows and places stay empty and the verdict is blank.
  const ranking = state.ranking ?? [];
  return {
    kicker: 'KING OF THE PIER',
    title: (players[winner ?? 0]?.name ?? '').toUpperCase(),
    sub: verdict(state),
    rows: ranking.flatMap((seat) => {
      const gull = players[seat];
      if (!gull) return [];
      const { name, chips, tummy, appetite, best } = gull;
      const sub = `${chips}/${tummy} chips · ${APPETITE[appetite]} · best visit ${best}`;
      return [{ name, color: colorOf(state, seat), value: `${pct(gull)}%`, sub }];
    }),
    finish: ranking.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.chips ?? 0 })),
    board: players.map((gull, seat) => ({ name: gull.name, win: seat === winner, score: pct(gull) })),
    delay: 1400,
  };
}
