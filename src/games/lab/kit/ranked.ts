/*
 * Turns a finished game's seats into its title, rows, finish and board. Rows and finish follow the
 * ranking, the board follows the seats, and `tell` runs anew for the board, so it should have no
 * side effects.
 */
import { colorOf, everybody, type Seated } from './players';
import type { GameResults } from './types';

interface Ranked<Player> {
  players: readonly Player[];
  winners: readonly number[];
  /** Every seat, the winners first. */
  ranking: readonly number[];
}

interface Told {
  score: number;
  /** What the score reads. */
  value: string;
  sub?: string;
}

/** The results of players who played for themselves. Whoever shares a win is first. */
export function rankedResults<Player extends Seated['players'][number]>(
  state: Ranked<Player>,
  tell: (player: Player) => Told,
): Pick<GameResults, 'title' | 'rows' | 'finish' | 'board'> {
  const { players, winners, ranking } = state;
  const ranked = ranking.flatMap((seat, place) => {
    const player = players[seat];
    const first = winners.includes(seat);
    // Winners all get place 1 and the rest keep their position: ranking 2, 0, 1 with winners 2 and
    // 0 gives places 1, 1 and 3.
    return player ? [{ ...tell(player), name: player.name, seat, first, placed: first ? 1 : place + 1 }] : [];
  });
  return {
    title: everybody(state, winners).toUpperCase(),
    rows: ranked.map(({ name, seat, first, placed, value, sub }) => {
      return { name, rank: placed, first, color: first ? undefined : colorOf(state, seat), value, sub };
    }),
    finish: ranked.map(({ seat, placed, score }) => ({ seat, placed, score })),
    board: players.map((player, seat) => ({
      name: player.name,
      win: winners.includes(seat),
      score: tell(player).score,
    })),
  };
}
