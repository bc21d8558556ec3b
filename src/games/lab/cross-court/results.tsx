/*
 * Builds the result screen from the final state. A solo game has its own form, with the machine as
 * the second row, while the other modes list their players in the order of the standings. Both
 * give display rows, a few facts, the finishing places and entries for the board, and share the
 * line that sums up a player's deeds.
 */
import { counted, dotted } from '../../../common/wording';
import { Facts } from '../kit/figures';
import type { GameResults } from '../kit/types';
import { LEVELS, standings, VUDUR } from './court';
import type { CourtState, TennisPlayer } from './state';
import { colorOf, nameOf } from './view';

/**
 * The word takes "es" in the plural, so it is spelled out here, unlike ace and winner, which go
 * through counted.
 */
const smashes = (count: number): string => `${count} ${count === 1 ? 'smash' : 'smashes'}`;

const deeds = (player: TennisPlayer): string =>
  dotted(
    counted(player.aces, 'ace'),
    counted(player.winners, 'winner'),
    smashes(player.smashes),
    `best rally ${player.best}`,
  );

/**
 * The winner's row comes first, so the rows are turned round after a defeat. The player is then
 * placed second, although finish has no entry for the machine. The board takes the margin as its
 * score: 7-4 gives 3, and 5-7 gives -2.
 */
function solo(state: CourtState, player: TennisPlayer): GameResults {
  const { winner, vudur, longest } = state;
  const level = LEVELS[state.level].name;
  const won = winner === 0;
  const rows = [
    { name: player.name, color: colorOf(state, 0), value: player.pts, sub: deeds(player) },
    { name: `Vudur (${level})`, color: colorOf(state, VUDUR), value: vudur.pts, sub: 'The ball machine' },
  ];
  return {
    kicker: won ? 'VUDUR BEATEN' : 'VUDUR WINS',
    title: won ? 'GAME, SET, MATCH' : 'VUDUR TAKES IT',
    sub: won ? `${level}, ${player.pts}-${vudur.pts}` : `Vudur (${level}) wins ${vudur.pts}-${player.pts}. Try again?`,
    rows: won ? rows : rows.reverse(),
    noFirst: !won,
    extra: (
      <Facts
        facts={[
          ['Aces', player.aces],
          ['Smashes', player.smashes],
          ['Longest rally', longest],
        ]}
      />
    ),
    finish: [{ seat: 0, placed: won ? 1 : 2, score: player.pts }],
    board: [{ name: `${player.name} v Vudur ${level}`, win: won, score: player.pts - vudur.pts }],
  };
}

export function results(state: CourtState): GameResults {
  const { mode, players, winner, target, longest, played } = state;
  const [first] = players;
  if (mode === 'solo' && first) return solo(state, first);
  // The order fixes both rows and places. Players level on points still get different places, as a
  // place is simply the position in this list.
  const order = standings(state);
  // Duel reads two entries of the order, which may be undefined to the type checker; the default
  // seat and the fallback to 0 cover that.
  const points = (seat = 0) => players[seat]?.pts ?? 0;
  return {
    kicker: 'GAME, SET, MATCH',
    title: `${nameOf(state, winner ?? 0)} wins`.toUpperCase(),
    sub: mode === 'duel' ? `${points(order[0])}-${points(order[1])}` : `Winner Stays On · first to ${target}`,
    rows: order.flatMap((seat) => {
      const player = players[seat];
      return player
        ? [{ name: player.name, color: colorOf(state, seat), value: counted(player.pts, 'pt'), sub: deeds(player) }]
        : [];
    }),
    extra: (
      <Facts
        facts={[
          ['Longest rally', longest],
          ['Points played', played],
          ['Aces', players.reduce((all, { aces }) => all + aces, 0)],
        ]}
      />
    ),
    finish: order.map((seat, place) => ({ seat, placed: place + 1, score: points(seat) })),
    board: players.map(({ name, pts }, seat) => ({ name, win: seat === winner, score: pts })),
  };
}
