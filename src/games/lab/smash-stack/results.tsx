/*
 * Turns a finished game's state into the texts and scores of its results page. A solo game gives
 * one row, with the number of darts as its score, while a shared game gives one row per seat in
 * rank order, scored by points. The terms for the solo board are built here too, from the same
 * state.
 */
import { counted, dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { SoloTerms } from '../kit/solo-board';
import type { GameResults } from '../kit/types';
import type { StackState, Wrecker } from './state';

const deeds = ({ emptied, golds, bestChain }: Wrecker): string =>
  dotted(counted(emptied, 'column'), `${golds} gold`, `best chain ×${bestChain}`);

export function results(state: StackState): GameResults {
  const { players, rank, solo, winner, how, cleared } = state;
  if (solo) {
    const [player] = players as [Wrecker];
    const { name, darts, score } = player;
    // Darts serve as the score in both `finish` and `board`, so a lower figure is the better one
    // here; in the shared game below, `score` means points.
    return {
      kicker: 'SOLO',
      title: 'TOWER CLEARED',
      sub: `${darts} darts · ${score} points`,
      rows: [{ name, color: colorOf(state, 0), value: `${darts} darts`, sub: dotted(`${score} pts`, deeds(player)) }],
      finish: [{ seat: 0, placed: 1, score: darts }],
      board: [{ name, win: true, score: darts }],
    };
  }
  return {
    title: `${nameOf(state, winner ?? 0)} wins`.toUpperCase(),
    sub: how === 'playoff' ? 'Won the play-off' : `Tower cleared by ${nameOf(state, cleared?.seat ?? 0)}`,
    rows: rank.map((seat) => {
      // `rank` holds seats, so colour and player are looked up by seat, never by row position.
      const player = players[seat] as Wrecker;
      return { name: player.name, color: colorOf(state, seat), value: `${player.score} pts`, sub: deeds(player) };
    }),
    finish: rank.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.score ?? 0 })),
    board: players.map(({ name, score }, seat) => ({ name, win: seat === winner, score })),
  };
}

/** Fewest darts for a tower of the same build, then most points. */
export const solo: SoloTerms<StackState> = {
  key: 'plix-lab-smash-stack-solo',
  entry({ solo: alone, players: [player], base, skyline }) {
    return alone && player
      ? { name: player.name, darts: player.darts, score: player.score, height: base, sky: skyline }
      : null;
  },
  league: ({ height, sky = 'level' }) => `${height}-HIGH ${sky}`.toUpperCase(),
  // The darts are negated so that the larger figure is better in both places: 28 darts give -28,
  // which beats -30 before points are compared.
  ranks: ({ darts, score }) => [-Number(darts), Number(score)],
  figures: ({ darts, score = 0 }) => [`${score} pts`, `${darts} darts`],
};
