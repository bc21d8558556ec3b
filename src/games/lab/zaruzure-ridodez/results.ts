/*
 * Turns a finished game's state into the results screen. The ranking drives the table rows, the
 * finishing places and the one-line reason for the win, while the board keeps seat order and marks
 * the winner by seat. Wording and container name come from the current skin.
 */
import { counted } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { SIZE_NAME, skinOf, treatsIn } from './logic';
import type { RidodezState } from './state';
import { colorOf, tieName } from './view';

const RESULTS_DELAY_MS = 1600;

/**
 * Compares only the first two in the ranking. A non-empty lcOut outranks points; then points, then
 * full containers decide, so 50 to 50 with 2 fulls against 1 gives the "more full" line.
 */
function verdict(state: RidodezState, [first = 0, second = 0]: readonly number[]): string {
  const { players, lcOut, rounds } = state;
  const [winner, next] = [players[first], players[second]];
  const { container } = skinOf(state);
  if (lcOut.length) return `Won the ${tieName(state)}`;
  if (winner?.score !== next?.score) return `${winner?.score} points after ${rounds} rounds`;
  return winner?.fulls !== next?.fulls
    ? `Level on points, more full ${container}s`
    : `Level on points, more treats in the ${container}`;
}

export function results(state: RidodezState): GameResults {
  const { players, winner } = state;
  const ranking = state.ranking ?? [];
  const { banners, container } = skinOf(state);
  return {
    kicker: banners.winner,
    title: nameOf(state, winner ?? 0).toUpperCase(),
    sub: verdict(state, ranking),
    rows: ranking.flatMap((seat) => {
      const player = players[seat];
      // A ranked seat without a player gets no row here, though finish still lists it with score
      // 0.
      if (!player) return [];
      const { name, score, fulls, size, gifts } = player;
      const holds = `${treatsIn(player).length} in the ${container}`;
      return {
        name,
        color: colorOf(state, seat),
        value: `${score} pts`,
        sub: `${fulls} full · ${holds} · ${SIZE_NAME[size]} · ${counted(gifts, 'gift')} received`,
      };
    }),
    finish: ranking.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.score ?? 0 })),
    board: players.map(({ name, score }, seat) => ({ name, win: seat === winner, score })),
    delay: RESULTS_DELAY_MS,
  };
}
