/*
 * Turns a finished game into the headings, rows, placings and panel of the results screen. A
 * single player is measured against an earlier best and gets no rows; several players are listed
 * in the order of standings, and the panel shows the first of them. The best to beat is read from
 * kept.before, while the history draws on kept.now.
 */
import { isFiniteNumber } from '../../../common/guard';
import { counted, oneDecimal, percentText } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { Facts, FigureLine, GameBars } from '../kit/figures';
import { sessionsOf } from '../kit/sessions';
import type { GameResults } from '../kit/types';
import { milesText } from './hud';
import { bestOf } from './kept';
import { DIFF, LINES, standings, switchRate } from './logic';
import type { Decided, Driver, JunctionState } from './state';
import { lineRate, record } from './stats';
import { colorOf, GREEN } from './view';

const GAMES_SHOWN = 12;
/**
 * The miles of a perfect Express section, used for the bars of every difficulty: a perfect 10 on
 * the Main Line fills 10/11 of the height.
 */
const MOST_MILES = 11;
/**
 * The texts start with a space because they follow the full stop after the miles; a win on miles
 * adds nothing.
 */
const HOW: Record<Decided, string> = {
  miles: '',
  rate: ' Level on miles, better Switch Rate.',
  trebles: ' Level on miles and Switch Rate, more trebles.',
  sudden: ' Won the sudden-death section.',
};

/**
 * A figure that is missing or not a number becomes an empty bar, not NaN.
 */
const share = (value: unknown, most: number): number => (isFiniteNumber(value) ? value / most : 0);

function History({ name, kept }: { name: string; kept: unknown }) {
  const last = sessionsOf(kept, name).slice(-GAMES_SHOWN);
  // One session alone shows no course, so bars begin with the second.
  if (last.length < 2) return null;
  return (
    <div class="za-history lk-history">
      <small>
        {name} · last {last.length} sessions · <b style={{ color: GREEN }}>switch rate</b> / <b>miles per section</b>
      </small>
      <GameBars shares={last.map((game) => share(game.switchRate, 100))} color={GREEN} />
      <GameBars shares={last.map((game) => share(game.perSection, MOST_MILES))} color="#ffd400" />
    </div>
  );
}

function Extra({ state, player, kept, isBest }: { state: JunctionState; player: Driver; kept: Kept; isBest: boolean }) {
  const { miles, perSection, switchTrebles, stale, trebles, bestRun, perfect } = record(state, player);
  return (
    <div class={classes(state.players.length > 1 && 'lk-beside')}>
      {isBest && <p class="za-best">NEW BEST RUN</p>}
      <Facts
        facts={[
          ['Miles', miles],
          ['Switch rate', `${switchRate(player)}%`],
          ['Per section', oneDecimal(perSection)],
        ]}
      />
      <FigureLine
        figures={[
          ['SWITCH TREBLES', switchTrebles],
          ['STALE', stale],
          ['TREBLES', trebles],
          ['BEST RUN', bestRun],
          ['PERFECT', perfect],
          ...LINES.map((line) => [`HIT ${line}`, percentText(lineRate(player, line))] as const),
        ]}
      />
      <History name={player.name} kept={kept.now} />
    </div>
  );
}

/**
 * Null means no earlier game of this difficulty and length, which differs from a best of 0.
 * Equalling the best is no new one: 24 against 24 gives the last text.
 */
function soloLine(state: JunctionState, miles: number, best: number | null): string {
  const { diff, sections } = state;
  const { name } = DIFF[diff];
  const length = counted(sections, 'section');
  if (best === null) return `First run on ${name} over ${length}.`;
  const where = `${milesText(best)} (${name}, ${length})`;
  return miles > best ? `New best! Previous best ${where}.` : `Your best here is ${where}.`;
}

export function results(state: JunctionState, kept: Kept): GameResults {
  const { players, winner, how } = state;
  const order = standings(state);
  const top = players[order[0] ?? 0];
  if (!top) return { title: 'END OF THE LINE' };
  const alone = players.length === 1;
  // Null for a group as well as for a first run, and in both cases the panel then leaves out its
  // note of a new best.
  const before = alone ? bestOf(kept.before, top.name, state) : null;
  const name = top.name.toUpperCase();
  // finish goes by place, counted from 1, while board stays in seat order and marks the winner by
  // seat.
  return {
    kicker: 'END OF THE LINE',
    title: alone ? `${name}: ${milesText(top.miles).toUpperCase()}` : `${name} WINS!`,
    sub: alone ? soloLine(state, top.miles, before) : `${milesText(top.miles)}.${how ? HOW[how] : ''}`,
    rows: alone
      ? []
      : order.map((seat) => {
          // The ranking holds indexes into players, so there is a driver for each seat.
          const player = players[seat] as Driver;
          const { trebles, stale, bestRun } = player;
          return {
            name: player.name,
            color: colorOf(seat),
            value: `${player.miles} mi`,
            sub: `Switch ${switchRate(player)}% · ${counted(trebles, 'treble')} · ${stale} stale · best\u00a0run\u00a0${bestRun}`,
          };
        }),
    extra: <Extra state={state} player={top} kept={kept} isBest={before !== null && top.miles > before} />,
    finish: order.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.miles ?? 0 })),
    board: players.map(({ name: each, miles }, seat) => ({ name: each, win: seat === winner, score: miles })),
    delay: 600,
  };
}
