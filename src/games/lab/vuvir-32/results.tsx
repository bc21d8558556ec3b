/*
 * Turns a harbour game into the figures and wording of its result screen. `results` ranks the
 * seats through the rules, builds the headline and the rows from that order, and adds a panel for
 * the player in front. The panel also charts that player's kept games. Those are of unknown shape,
 * so their figures are checked before they are counted or drawn.
 */
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { counted, NO_FIGURE, oneDecimal, percentText } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { Facts, FigureLine, GameBars } from '../kit/figures';
import { sessionsOf } from '../kit/sessions';
import type { GameResults } from '../kit/types';
import { POINTS } from './berths';
import { isStamped, leaveRate, sailed, standings } from './logic';
import type { Decided, HarbourState, Skipper } from './state';
import { record, worstTides } from './stats';
import { colorOf, RESULT_COLOR } from './view';

const GAMES_SHOWN = 12;
/**
 * The place in the list is the number, so 0 reads `No`. From 16 on, digits are used.
 */
const WORDS = 'No One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve Thirteen Fourteen Fifteen'.split(' ');
const HOW: Record<Decided, string> = {
  points: '',
  golds: ' Level on points, more Golds.',
  darts: ' Level on points and Golds, fewer darts.',
  sudden: ' Won the sudden death.',
};

const inWords = (count: number): string => WORDS[count] ?? String(count);
/**
 * A missing or broken figure in a kept game is drawn as 0, so the bars keep one place per game.
 */
const figure = (value: unknown): number => (isFiniteNumber(value) ? value : 0);

/**
 * Entries without two finite numbers are dropped one by one, so a bad entry does not cost the game
 * its other Tides.
 */
const triesOf = (tides: unknown): { tide: number; pts: number }[] =>
  (Array.isArray(tides) ? tides : []).flatMap((entry) =>
    isRecord(entry) && isFiniteNumber(entry.tide) && isFiniteNumber(entry.pts)
      ? [{ tide: entry.tide, pts: entry.pts }]
      : [],
  );

function History({ name, kept }: { name: string; kept: unknown }) {
  const sessions = sessionsOf(kept, name);
  const last = sessions.slice(-GAMES_SHOWN);
  // The Tides are gathered from all the sessions found, while the bars below stop at the last 12.
  // More games give a Tide more tries to be judged by.
  const worst = worstTides(sessions.flatMap(({ tides }) => triesOf(tides)));
  if (!last.length) return null;
  return (
    <div class="vh-history lk-history">
      <div>
        <small>{`${name} · last ${last.length} · leave rate / avg`.toUpperCase()}</small>
        <GameBars shares={last.map((game) => figure(game.leaveRate) / 100)} color={RESULT_COLOR.gold} />
        <GameBars shares={last.map((game) => figure(game.avg) / POINTS.gold)} color="#3cb6ff" />
      </div>
      <div>
        <small>TIDES TO WORK ON</small>
        {worst.map(({ tide, tries, avg }) => (
          <p key={tide}>
            <b>{tide}</b> · avg {oneDecimal(avg)} ({tries} tries)
          </p>
        ))}
        {!worst.length && <p>Play a Tide twice to see it here</p>}
      </div>
    </div>
  );
}

function Extra({ state, player, kept }: { state: HarbourState; player: Skipper; kept: unknown }) {
  const { points, avg, gold, silver, bronze, open, aground, dartsPerGold, litRate } = record(state, player);
  // Stamps are listed for the whole table, not just for the player whose figures stand above.
  const stamped = state.players.filter(isStamped).map(({ name }) => name);
  return (
    <div class={classes(state.players.length > 1 && 'lk-beside')}>
      <Facts
        facts={[
          ['Points', points],
          ['Leave rate', `${leaveRate(player)}%`],
          ['Gold berths', gold],
        ]}
      />
      <FigureLine
        figures={[
          ['AVG', `${oneDecimal(avg)}/${POINTS.gold}`],
          ['SILVER', silver],
          ['BRONZE', bronze],
          ['OPEN', open],
          ['AGROUND', aground],
          ['DARTS/GOLD', dartsPerGold === null ? NO_FIGURE : oneDecimal(dartsPerGold)],
          ['LIT SHOTS', percentText(litRate)],
        ]}
      />
      {stamped.length > 0 && <p class="vh-stamp">HARBOURMASTER’S STAMP · {stamped.join(', ')}</p>}
      <History name={player.name} kept={kept} />
    </div>
  );
}

export function results(state: HarbourState, kept: Kept): GameResults {
  const { players, winner, how } = state;
  // A list of seats, not of players. Rows and places follow it, while the board keeps the order of
  // seating.
  const order = standings(state);
  const top = players[order[0] ?? 0];
  if (!top) return { title: 'FULL QUAY' };
  // A player alone has nobody to beat, so the title gives the points and the rows stay empty.
  const alone = players.length === 1;
  const name = top.name.toUpperCase();
  // Reads `One gold berth`, `Two gold berths` or `No gold berths`.
  const golds = `${inWords(top.gold)} gold berth${top.gold === 1 ? '' : 's'}`;
  return {
    kicker: 'FULL QUAY',
    title: alone ? `${name}: ${counted(top.pts, 'POINT').toUpperCase()}` : `${name} WINS!`,
    sub: `${golds} out of ${inWords(sailed(top)).toLowerCase()}.${how ? HOW[how] : ''}`,
    rows: alone
      ? []
      : order.map((seat) => {
          // The cast holds because the order is made from the seats of these same players.
          const player = players[seat] as Skipper;
          const { gold, silver, bronze, litRate } = record(state, player);
          return {
            name: player.name,
            color: colorOf(seat),
            value: counted(player.pts, 'pt'),
            sub: `Leave rate ${leaveRate(player)}% · ${gold} gold · ${silver} silver · ${bronze} bronze · lit shots ${percentText(litRate)}`,
          };
        }),
    extra: <Extra state={state} player={top} kept={kept.now} />,
    finish: order.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.pts ?? 0 })),
    board: players.map(({ name: each, pts }, seat) => ({ name: each, win: seat === winner, score: pts })),
    delay: 500,
  };
}
