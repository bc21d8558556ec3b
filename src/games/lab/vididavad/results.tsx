/*
 * Turns a finished game's state into the results page: a headline, a row and a revealed chart for
 * each side, and placings for each seat. The winner's side decides the order of rows and charts,
 * and the scores come from one call of the shared statistics.
 */
import { counted } from '../../../common/wording';
import type { GameResults, ResultsRow } from '../kit/types';
import { Chart } from './chart';
import { other, stats } from './logic';
import type { SeaState, Side, WinBy } from './state';
import { COLOR, NAME, playerName, sideName } from './view';

const HOW: Record<WinBy, string> = {
  fleet: 'Sank the whole fleet',
  laststand: 'Held out through the Last Stand',
  cap: 'Round cap: most hits, then most ships sunk',
  sudden: 'Won the Sudden Death',
};

export function results(state: SeaState): GameResults {
  // Without a recorded winner, red stands in, so that the order and the headline still have a
  // side.
  const winner = state.winner ?? 'red';
  const order = [winner, other(winner)];
  const figures = stats(state);
  const row = (side: Side): ResultsRow => ({
    name: sideName(state, side),
    color: COLOR[side],
    value: `${counted(figures[side].hits, 'hit')} · ${figures[side].sunk} sunk`,
    sub:
      state.mode === 'teams'
        ? state.teams[side].map((seat) => playerName(state, seat)).join(', ')
        : `${NAME[side]} fleet`,
  });
  // One entry per seat, red's before blue's. Everyone on a side shares its place and its hit
  // count, so nobody's own hits show here.
  const players = (['red', 'blue'] as const).flatMap((side) => state.teams[side].map((seat) => ({ side, seat })));
  return {
    kicker: 'VICTORY',
    title: `${sideName(state, winner)} wins`.toUpperCase(),
    sub: state.how ? HOW[state.how] : '',
    rows: order.map(row),
    extra: (
      <div class="bs-reveal">
        {order.map((side) => (
          <figure key={side} style={{ '--side': COLOR[side] }}>
            <Chart sea={state.seas[side]} fleet={state.fleets[side] ?? []} ships />
            <figcaption>{`${sideName(state, side)}’s fleet`.toUpperCase()}</figcaption>
          </figure>
        ))}
      </div>
    ),
    finish: players.map(({ side, seat }) => ({ seat, placed: side === winner ? 1 : 2, score: figures[side].hits })),
    board: players.map(({ side, seat }) => ({ name: playerName(state, seat), win: side === winner })),
  };
}
