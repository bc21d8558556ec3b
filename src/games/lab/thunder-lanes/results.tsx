/*
 * Turns a finished match into what the results screen shows and what a solo game leaves on the
 * board. results lists the bowlers in the order of state.rank, which is empty until there is a
 * winner, and picks its wording by solo or not; verdict explains a win over others. solo supplies
 * the board's entry, grouping and order.
 */
import { counted, dotted } from '../../../common/wording';
import { Facts } from '../kit/figures';
import { colorOf } from '../kit/players';
import type { SoloTerms } from '../kit/solo-board';
import type { GameResults } from '../kit/types';
import type { Bowler, LanesState } from './state';

const stats = ({ strikes, spares, sweeps, turkeys }: Bowler): string =>
  dotted(counted(strikes, 'strike'), counted(spares, 'spare'), counted(sweeps, 'sweep'), counted(turkeys, 'turkey'));

/** How the winner of several players did it. */
function verdict({ players, rank, how }: LanesState): string {
  const [winner, second] = rank.map((seat) => players[seat]);
  // With one player there is no second, and so nothing to explain.
  if (!winner || !second) return '';
  // Asked first, because a roll-off follows a tie and the comparisons below would find no
  // difference.
  if (how === 'rolloff') return 'Won the roll-off.';
  if (winner.perfect) return 'A perfect game.';
  if (winner.total > second.total) return `By ${counted(winner.total - second.total, 'point')}.`;
  // Level points without a roll-off mean that strikes or spares differed, as finish sends a full
  // tie to the roll-off. Equal strikes therefore leave spares.
  return `Level on points, won on ${winner.strikes === second.strikes ? 'spares' : 'strikes'}.`;
}

export function results(state: LanesState): GameResults {
  const { players, rank, solo, winner } = state;
  // Falls back to seat 0 while there is no winner.
  const best = players[winner ?? 0] as Bowler;
  const rows = rank.flatMap((seat) => {
    const bowler = players[seat];
    return bowler ? [{ name: bowler.name, color: colorOf(state, seat), value: bowler.total, sub: stats(bowler) }] : [];
  });
  const common: Pick<GameResults, 'rows' | 'extra' | 'finish' | 'board'> = {
    rows,
    extra: (
      <Facts
        facts={[
          ['Final score', best.total],
          ['Strikes', best.strikes],
          ['Spares', best.spares],
        ]}
      />
    ),
    finish: rank.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.total ?? 0 })),
    board: players.map(({ name, total }, seat) => ({ name, win: seat === winner, score: total })),
  };
  if (!solo) return { ...common, title: `${best.name} wins!`.toUpperCase(), sub: verdict(state) };
  return best.perfect
    ? { ...common, kicker: 'PERFECT GAME', title: 'PERFECT GAME!', sub: 'Every frame a strike.' }
    : { ...common, kicker: 'SOLO', title: `${best.total} POINTS`, sub: stats(best) };
}

/** Every solo game goes on the venue's board, beside those of as many frames. */
export const solo: SoloTerms<LanesState> = {
  key: 'plix-lab-thunder-lanes-solo',
  // Null keeps a match between several players off the solo board.
  entry({ solo: alone, players: [bowler], framesEach }) {
    return alone && bowler
      ? { name: bowler.name, score: bowler.total, frames: framesEach, strikes: bowler.strikes }
      : null;
  },
  league: ({ frames }) => `${frames} FRAMES`,
  // Score counts first and strikes break a tie: 150 with 4 strikes goes before 150 with 3.
  ranks: ({ score, strikes }) => [Number(score), Number(strikes)],
  figures: ({ score = 0, strikes }) => [`${strikes} X`, score],
};
