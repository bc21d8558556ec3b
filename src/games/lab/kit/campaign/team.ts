import { joinedNames } from '../../../../common/names';

interface Played<Player> {
  won: boolean;
  score: number;
  players: readonly Player[];
}

/** The results of players who win or lose together, each with a figure of their own. */
export const teamResult = <Player extends { name: string }>(
  { won, score, players }: Played<Player>,
  figure: (player: Player) => number,
) => ({
  kicker: won ? 'TEAM WIN' : 'TEAM LOSS',
  noFirst: true,
  finish: players.map((player, seat) => ({ seat, placed: won ? 1 : 2, score: figure(player) })),
  board: won ? [{ name: joinedNames(players.map(({ name }) => name)), win: true, score }] : [],
});
