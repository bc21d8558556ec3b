/*
 * Draws the flat layer over the scene during a game: whose turn it is, the darts of the visit, the
 * scorecard and a board for test throws. Hud takes one state and passes it down; no game data is
 * stored here. Parts wrapped in Trailing or fed by useTrailing work from a trailing copy of that
 * state, so a thrown dart can be named before its score is told. Scores come from the game logic,
 * and STROKES supplies their names and colour classes.
 */
import type { Bed } from '../../../../common/board';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { counted, isComplete, isVisitOver, rel, STROKES, shotName, signed, totals, totalText } from '../logic';
import type { State } from '../state';

const COLUMNS = 9;
const KEY = 'Treble −2 · double −1 · inner single par · outer single +1 · miss +2';

function Top({ state }: { state: State }) {
  const { hole, holes, names, cur, darts, dpd, rule, card } = state;
  const rule3 = dpd === 3 ? ` · ${rule} dart counts` : '';
  const complete = isComplete(state);
  // Their last dart is still being read, and a quick one would count for the next player.
  const done = complete || isVisitOver(state);
  const name = at(names, cur).toUpperCase();
  const sums = totals(state);
  // The lowest total leads. sort is stable, so totals of 2, -1 and -1 give seat 1, the earlier of
  // the two. A single player skips the filter and sees a total from the start; otherwise lead is
  // undefined until somebody has a scored hole.
  const alone = names.length < 2;
  // Level from the start, but nobody leads before their first hole.
  const [lead] = range(0, names.length - 1)
    .filter((seat) => alone || at(card, seat).some((cell) => cell !== null))
    .sort((a, b) => at(sums, a) - at(sums, b));
  return (
    <header class="gf-top">
      <div class="pl-panel gf-hole">
        <b>{hole + 1}</b>
        <p>
          <span class="pl-kicker">{`HOLE ${hole + 1} OF ${holes}`}</span>
          <strong>{complete ? 'PLAYED' : `AIM FOR ${hole + 1}`}</strong>
        </p>
      </div>
      <div class="gf-who">
        <h1>{complete ? 'ROUND COMPLETE' : done ? name : `${name} TO THROW`}</h1>
        {!done && <p>{`Dart ${darts.length + 1} of ${dpd}${rule3}`}</p>}
      </div>
      <div class="pl-panel gf-lead">
        <span class="pl-label">{alone ? 'TOTAL' : 'LEADER'}</span>
        <strong>
          {!alone && lead !== undefined && <span>{at(names, lead)}</span>}
          {lead === undefined ? '—' : totalText(at(sums, lead))}
        </strong>
      </div>
    </header>
  );
}

function Visit({ state }: { state: State }) {
  const { darts, dpd, hole, cur } = state;
  const last = useTrailing(state);
  // What the last visit came to goes with its player.
  const painted = last.cur === cur && last.hole === hole ? last : { ...state, darts: [] };
  // null until a dart is painted: the dash has to differ from a 0, which is a score.
  const strokes = painted.darts.length ? counted(painted) : null;
  const over = isVisitOver(painted);
  return (
    <ol class="gf-visit" aria-label="This visit">
      {range(0, 2).map((place) => {
        // The row keeps three places in any game; those past dpd stay empty.
        if (place >= dpd) return <li key={place} class="none" />;
        const dart = darts[place];
        const seen = painted.darts[place];
        const came = seen && rel(seen, painted.hole);
        // Counts painted darts, not thrown ones. With two thrown and one painted, place 1 already
        // names the second dart but still reads NEXT DART, provided the painted visit is not over.
        const next = place === painted.darts.length && !over;
        const look = came !== undefined ? STROKES[came].tone : next ? 'next' : 'later';
        return (
          <li key={`${hole} ${place}`} class={look}>
            <b>
              <Instant>{dart ? shotName(dart) : '—'}</Instant>
            </b>
            <small>
              {came !== undefined ? `${STROKES[came].name} ${signed(came)}` : look === 'next' && 'NEXT DART'}
            </small>
          </li>
        );
      })}
      <li class={classes('count', strokes !== null && STROKES[strokes].tone)}>
        <b>{strokes === null ? '—' : signed(strokes)}</b>
        <small>{strokes === null ? 'HOLE SCORE' : `COUNTS · ${STROKES[strokes].name}`}</small>
      </li>
    </ol>
  );
}

function Scorecard({ state }: { state: State }) {
  const { card, names, hole, holes, cur, phase } = state;
  // The card shows one nine at a time: hole 8 gives columns 0 to 8, hole 9 gives columns 9 to 17.
  const first = hole < COLUMNS ? 0 : COLUMNS;
  const playing = phase === 'play';
  const sums = totals(state);
  const columns = range(first, first + COLUMNS - 1);
  return (
    <table class="pl-panel gf-card">
      <thead>
        <tr>
          <th>HOLE</th>
          {columns.map((column) => (
            <th key={column} class={classes(playing && column === hole && 'now')}>
              {column < holes && column + 1}
            </th>
          ))}
          <th>TOTAL</th>
        </tr>
      </thead>
      <tbody>
        {card.map((row, seat) => (
          <tr key={seat} class={classes(playing && seat === cur && 'up')}>
            <th>{at(names, seat)}</th>
            {columns.map((column) => {
              // A column past the row's end reads as undefined and becomes null, so both kinds of
              // blank meet the same test. Testing for null also keeps a score of 0 on the card.
              const cell = row[column] ?? null;
              const here = playing && seat === cur && column === hole;
              return (
                <td key={column} class={classes(cell !== null && STROKES[cell].tone, here && 'here')}>
                  {cell !== null && <i>{signed(cell)}</i>}
                </td>
              );
            })}
            <td class="sum">{row.some((cell) => cell !== null) ? totalText(at(sums, seat)) : '—'}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}

const GOLD = '#f2c14e';
const bedFill = ({ segment, dark }: Bed, target: number): string => {
  // Beds of the target number light up whatever their ring, in two golds that keep the board's
  // pattern of dark and light.
  if (segment === target) return dark ? '#d9a533' : GOLD;
  return dark ? '#11151d' : '#1b212c';
};

export function Hud({ page, state }: { page: Page; state: State }) {
  // The hole counts from 0 and the number to hit from 1: hole 0 asks for the 1.
  const target = state.hole + 1;
  return (
    <div class="pl-hud gf-hud">
      <Top state={state} />
      <div class="gf-room scene-room" />
      <Visit state={state} />
      <div class="gf-line">
        <Trailing>
          <p>{state.lastVisit || KEY}</p>
        </Trailing>
        <Tools page={page} keepsEndVisit={state.rule === 'last' && state.dpd === 3} />
      </div>
      <Trailing>
        <Scorecard state={state} />
      </Trailing>
      <Trailing>
        <TestBoard
          page={page}
          fill={(bed) => bedFill(bed, target)}
          numberFill={(segment) => (segment === target ? GOLD : '#ffffff40')}
        />
      </Trailing>
    </div>
  );
}
