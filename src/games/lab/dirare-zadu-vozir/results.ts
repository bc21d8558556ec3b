/*
 * Turns the state of a finished quiz into what the result screen shows. The order of sides comes
 * once from `standings`, and the winner, the rows and each seat's place are all read from it, so
 * they agree with one another. A `stars` value that isn't null marks a solo game, which swaps the
 * winner's title and subtitle for a star rating.
 */
import { at } from '../../../common/lists';
import { dotted } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { sideOfSeat, standings, totalQs } from './logic';
import type { QuizState } from './state';
import { colorOf, sideName } from './view';

const MOST_STARS = 3;

export function results(state: QuizState): GameResults {
  const { sides, players, per, teams, thresholds, how } = state;
  const order = standings(state);
  const winner = at(order, 0);
  const { score, correct } = at(sides, winner);
  const solo = state.stars !== null;
  // Two stars give ★★☆, and none or null gives ☆☆☆. Only a solo title uses the string.
  const stars = '★'.repeat(state.stars ?? 0).padEnd(MOST_STARS, '☆');
  const won = {
    solo: '',
    points: `${score} points`,
    correct: 'Level on points, more right answers',
    tiebreak: 'Won the tie-break question',
  }[how ?? 'points'];
  // Counts from 0. Seats of one side share its place, so team mates win together.
  const placeOf = (seat: number) => order.indexOf(sideOfSeat(state, seat));
  return {
    kicker: solo ? 'SOLO' : 'WINNER',
    title: solo ? `${stars}  ${score} POINTS` : `${sideName(state, winner)} ${teams ? 'win' : 'wins'}`.toUpperCase(),
    sub: solo
      ? `Stars at ${thresholds.join(' / ')} points · ${correct} of ${per} right`
      : `${won} · ${totalQs(state)} questions asked`,
    rows: order.map((index, place) => {
      // The row at place 0 gets no colour, while later rows take the colour of their side.
      const side = at(sides, index);
      const members = side.members.map((seat) => nameOf(state, seat)).join(', ');
      return {
        name: side.name,
        color: place ? colorOf(index) : undefined,
        value: `${side.score} pts`,
        sub: dotted(teams && members, `${side.correct} of ${per} right`, side.bulls > 0 && `bulls +${side.bulls}`),
      };
    }),
    finish: players.map((_, seat) => ({
      seat,
      placed: placeOf(seat) + 1,
      score: at(sides, sideOfSeat(state, seat)).score,
    })),
    board: players.map(({ name }, seat) => ({
      name,
      win: placeOf(seat) === 0,
      score: at(sides, sideOfSeat(state, seat)).score,
    })),
  };
}
