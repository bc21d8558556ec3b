/*
 * Turns a finished game into what the results screen shows. The order comes from standings, and
 * the player at its head supplies the title, the story and the detailed figures. Next to those
 * goes a profile drawn from the games kept on the device, with a board coloured by how often each
 * village was found. A single player gets a points title and no table, while several get a row
 * each.
 */
import { isFiniteNumber } from '../../../common/guard';
import { counted, oneDecimal, percentText } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { BoardSVG } from '../kit/board-svg';
import { Facts, FigureLine, GameBars } from '../kit/figures';
import { sessionsOf } from '../kit/sessions';
import type { GameResults } from '../kit/types';
import { averageDarts, mapOf } from './kept';
import { DIFF, MOST_AT_DEPOT, standings } from './logic';
import { rateOf, weakest } from './round';
import type { Decided, DeliveryMap, Postie, PostState } from './state';
import { colorOf, isAlone, MUSTARD } from './view';
import { NUMBERS, nameOfStop } from './villages';

const GAMES_SHOWN = 12;
const WEAK_SHOWN = 3;
const RING = [['R', 50, 96]] as const;
const EDGE = '#15181a';
const SAND = '#e8d6a2';
/**
 * A win on points needs no explanation, so its text is empty.
 */
const HOW: Record<Decided, string> = {
  score: '',
  found: ' Level on points, more Stops Found.',
  firsts: ' Level on points and stops, more First-Dart Finds.',
  sudden: ' Won the sudden death.',
};

/**
 * A village without an entry gets its own dark shade, which sets it apart from one that was
 * visited and not found. Of those visited, 3 of 5 is green, 1 of 4 is amber and 1 of 5 is grey.
 */
function rateColor(map: DeliveryMap, number: number): string {
  if (!map[number]) return '#3a3d40';
  const rate = rateOf(map, number);
  return rate >= 0.6 ? '#3f9a5a' : rate >= 0.25 ? '#d99a2b' : '#6b6f73';
}

/** What this player knows of the board, from every game on this device. */
function Profile({ name, kept }: { name: string; kept: unknown }) {
  const last = sessionsOf(kept, name).slice(-GAMES_SHOWN);
  if (!last.length) return null;
  const map = mapOf(kept, name);
  // Villages never visited must be taken out first: their rate is 0 as well, and they would fill
  // the list of villages to work on.
  const visited = NUMBERS.filter((number) => map[number]);
  // Those found on all visits are left out too, so the list may hold fewer than three or be empty.
  const weak = weakest(
    map,
    WEAK_SHOWN,
    visited.filter((number) => rateOf(map, number) < 1),
  );
  // Stored games may lack these fields or hold something else. Such a game, or one without stops,
  // becomes a bar of 0 instead of a division that isn't a number.
  const shares = last.map(({ found, stopsPlayed }) =>
    isFiniteNumber(found) && isFiniteNumber(stopsPlayed) && stopsPlayed > 0 ? found / stopsPlayed : 0,
  );
  return (
    <div class="ra-profile lk-history">
      <BoardSVG
        zones={RING}
        cell={(number) => ({ fill: rateColor(map, number), stroke: EDGE, sw: 1.2 })}
        bull={() => ({ fill: SAND })}
      />
      <div>
        <small>
          {name} · stops found per 20 · last {last.length}
        </small>
        <GameBars shares={shares} color={MUSTARD} />
        <small>Villages to work on</small>
        {weak.map((number) => (
          <p key={number}>
            {number} {nameOfStop(number)} · {percentText(100 * rateOf(map, number))}
          </p>
        ))}
        {!weak.length && <p>{visited.length ? 'None: all found so far' : 'Visit a few villages to see them here'}</p>}
      </div>
    </div>
  );
}

function Extra({ state, player, kept }: { state: PostState; player: Postie; kept: unknown }) {
  const { score, found, stopsPlayed, firsts, nextDoorHits, depot, name } = player;
  // The class for sharing the width is set only when there is also a table of players to stand
  // beside.
  return (
    <div class={classes(state.players.length > 1 && 'lk-beside')}>
      <Facts
        facts={[
          ['Score', score],
          ['Stops found', `${found}/${stopsPlayed}`],
          ['First darts', firsts],
        ]}
      />
      <FigureLine
        figures={[
          ['AVG DARTS TO DELIVER', oneDecimal(averageDarts(player))],
          ['NEXT DOOR', nextDoorHits],
          ['DEPOT', `${depot}/${MOST_AT_DEPOT}`],
          [DIFF[state.diff].name.toUpperCase(), ''],
        ]}
      />
      <Profile name={name} kept={kept} />
    </div>
  );
}

function story({ name, found, stopsPlayed }: Postie): string {
  // Both figures must be twenty. Finding 5 of 5 in a short round still gets the plain sentence.
  const whole = found === stopsPlayed && found === NUMBERS.length;
  return whole ? 'Post delivered right round Rorud Avodar.' : `${name} found ${found} of ${stopsPlayed} stops.`;
}

export function results(state: PostState, kept: Kept): GameResults {
  const { players, winner, how } = state;
  // Includes the sudden death figures, so the winner of one leads although the scores are equal.
  const order = standings(state);
  const top = players[order[0] ?? 0];
  if (!top) return { title: 'ROUND COMPLETE' };
  const alone = isAlone(state);
  const name = top.name.toUpperCase();
  return {
    kicker: 'ROUND COMPLETE',
    title: alone ? `${name}: ${counted(top.score, 'point').toUpperCase()}` : `${name} WINS!`,
    sub: story(top) + (how ? HOW[how] : ''),
    rows: alone
      ? []
      : order.map((seat) => {
          const { name: each, score, found, stopsPlayed, firsts, depot } = players[seat] as Postie;
          return {
            name: each,
            color: colorOf(seat),
            value: `${score} pts`,
            sub: `Found ${found}/${stopsPlayed} · first darts ${firsts} · depot ${depot}`,
          };
        }),
    extra: <Extra state={state} player={top} kept={kept.now} />,
    finish: order.map((seat, place) => ({ seat, placed: place + 1, score: players[seat]?.score ?? 0 })),
    board: players.map(({ name: each, score }, seat) => ({ name: each, win: seat === winner, score })),
    delay: 600,
  };
}
