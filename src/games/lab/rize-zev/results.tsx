/*
 * Builds the end screen from a finished state. Places are worked out once, with ties sharing a
 * place, and the heading, the rows, the finish and the board all read from them. A player alone in
 * a party who ran out of lives is the special case that runs through all of it: no rank, no winner
 * and a heading without a name.
 */
import { joinedNames } from '../../../common/names';
import { counted, dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { pct, SAVE_BONUS, score, standings } from './logic';
import { livesText, MODE_LABEL } from './looks';
import { rateText } from './practice';
import type { Surgeon, WardState } from './state';

const patients = (saved: number): string => counted(saved, 'patient');

/** By seat. Those who are level on score and lives share a place. */
function placesOf(state: WardState): Map<number, number> {
  const level = (a: number, b: number) =>
    score(state, a) === score(state, b) && state.players[a]?.lives === state.players[b]?.lives;
  const order = standings(state);
  // A place is one more than the position of the first seat on the same level. Scores of 20, 10,
  // 10 and 5, with equal lives on the two tens, give places 1, 2, 2 and 4.
  return new Map(order.map((seat) => [seat, 1 + order.findIndex((other) => level(seat, other))]));
}

/** With nobody left to win. */
const lostAlone = ({ mode, how, players }: WardState): boolean =>
  mode === 'party' && how === 'second' && players.length === 1;

function heading(state: WardState, winners: readonly number[]): Pick<GameResults, 'kicker' | 'title' | 'sub'> {
  const { mode, how, saved } = state;
  if (mode === 'party') {
    // Any winner's score will do, as sharing first place means having the same score.
    const points = counted(score(state, winners[0] ?? 0), 'point');
    // Has to come before the names are joined, or the lone player would be announced as the
    // winner.
    if (lostAlone(state)) return { kicker: MODE_LABEL[mode], title: 'OFF THE WARD', sub: points };
    const names = joinedNames(winners.map((seat) => nameOf(state, seat)));
    const won = winners.length > 1 ? `${names} share it with ${points}` : `${names} wins with ${points}`;
    return how === 'saved'
      ? { kicker: 'WINNER', title: 'PATIENT SAVED!', sub: won }
      : { kicker: 'WINNER', title: 'SECOND OPINION', sub: `Everyone is off the ward. ${won}` };
  }
  // In these modes only practice can end with "saved". A solo game ends when the ward is empty.
  const title = how === 'saved' ? 'SHIFT DONE!' : 'OFF THE WARD';
  const more = mode === 'practice' ? 'hit % below' : `+${SAVE_BONUS} each`;
  return { kicker: MODE_LABEL[mode], title, sub: dotted(`${patients(saved)} saved`, more) };
}

function HitRates({ state }: { state: WardState }) {
  // Mixed patients have no part of kind S, so a column of singles would hold nothing but dashes.
  const simple = state.targets === 'simple';
  return (
    <table class="rz-rates">
      <thead>
        <tr>
          <th>HIT %</th>
          {simple && <th>SINGLES</th>}
          <th>DOUBLES</th>
          <th>TREBLES</th>
          <th>25</th>
          <th>BULL</th>
        </tr>
      </thead>
      <tbody>
        {standings(state).map((seat) => {
          // Rows follow the standings, not the seats, so the seat is needed for the name, the
          // colour and the hits alike.
          const { S, D, T, OB, B } = pct(state.players[seat] as Surgeon);
          return (
            <tr key={seat}>
              <th style={{ color: colorOf(state, seat) }}>{nameOf(state, seat)}</th>
              {simple && <td>{rateText(S)}</td>}
              <td>{rateText(D)}</td>
              <td>{rateText(T)}</td>
              <td>{rateText(OB)}</td>
              <td>{rateText(B)}</td>
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}

export function results(state: WardState): GameResults {
  // More than the winner stored in the state is needed, because that names one seat even when
  // several are level.
  const order = standings(state);
  const places = placesOf(state);
  const placeOf = (seat: number): number => places.get(seat) ?? 1;
  const lost = lostAlone(state);
  // Seat order must not decide a tie here: everyone in place 1 counts as a winner, except the
  // player who lost alone.
  const won = (seat: number): boolean => !lost && placeOf(seat) === 1;
  // Whoever lost alone is handed on as placed 2, since the only seat would otherwise finish first.
  return {
    ...heading(
      state,
      order.filter((seat) => placeOf(seat) === 1),
    ),
    noFirst: true,
    rows: order.map((seat) => {
      const { name, out, lives, parts, buzzes } = state.players[seat] as Surgeon;
      return {
        rank: lost ? '' : placeOf(seat),
        first: won(seat),
        name,
        color: colorOf(state, seat),
        value: `${score(state, seat)} pts`,
        sub: dotted(
          out ? 'Off the ward' : `${livesText(lives)} left`,
          counted(parts, 'part'),
          buzzes === 1 ? '1 buzz' : `${buzzes} buzzes`,
        ),
      };
    }),
    extra: <HitRates state={state} />,
    finish: order.map((seat) => ({ seat, placed: lost ? 2 : placeOf(seat), score: score(state, seat) })),
    board: order.map((seat) => ({ name: nameOf(state, seat), win: won(seat), score: score(state, seat) })),
  };
}
