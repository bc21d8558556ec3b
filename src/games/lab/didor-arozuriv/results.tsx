/*
 * Turns a finished match into the results page: headline, one-line story, ranked rows, an extra
 * panel on the leading player, and plain figures for finish and board. The order comes from
 * standings and each player's numbers from stats, so rows and finish agree. The house is no seat
 * in that order; its row is added before or after the players', and their ranks shift to fit.
 */
import { counted, dotted, NO_FIGURE, oneDecimal } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { Facts } from '../kit/figures';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults, ResultsRow } from '../kit/types';
import { HOUSE } from './house';
import { houseAvg, standings, stats } from './logic';
import { ladderOf } from './record';
import type { ChampionState } from './state';
import { HOUSE_COLOR } from './view';

/**
 * Without a try there is no percentage, so a mark stands there instead of 0%.
 */
const share = (percent: number, tries: number): string => (tries ? `${oneDecimal(percent)}%` : NO_FIGURE);

/** Wins and losses against each house player. */
function Ladder({ name, kept }: { name: string; kept: unknown }) {
  // Tallies come in the order of HOUSE, so the index below matches the two.
  const tallies = ladderOf(kept, name);
  return (
    <ol class="da-ladder">
      {HOUSE.map(({ short, level }, idx) => {
        const { w = 0, l = 0 } = tallies[idx] ?? {};
        return (
          <li key={level} class={classes(w > 0 && 'beaten')}>
            <small>{short}</small>
            <b>{level}</b>
            <span>
              {w}W {l}L
            </span>
          </li>
        );
      })}
    </ol>
  );
}

function Extra({ state, seat, kept }: { state: ChampionState; seat: number; kept: unknown }) {
  const { avg, highVisit, highCo, coPct, dad, pressurePct, pdad, f9 } = stats(state, seat);
  // A single player gets the ladder; with several the panel says whose figures these are.
  const alone = state.players.length === 1;
  const name = nameOf(state, seat);
  return (
    <div class="lk-beside">
      {!alone && <p class="pl-kicker da-night">{name.toUpperCase()}’S NIGHT</p>}
      <div class="da-facts">
        <Facts
          facts={[
            ['Match average', oneDecimal(avg)],
            ['Best visit', highVisit],
            ['Checkout', highCo || NO_FIGURE],
          ]}
        />
        <Facts
          facts={[
            ['Checkout %', share(coPct, dad)],
            ['Pressure doubles', share(pressurePct, pdad)],
            ['First nine', oneDecimal(f9)],
          ]}
        />
      </div>
      {alone && <Ladder name={name} kept={kept} />}
    </div>
  );
}

function story(state: ChampionState, top: number): string {
  const { house, players, legsNeeded, how, winner } = state;
  // No new leg is dealt after the last one, so legDarts still holds the darts of the deciding leg.
  const { legs = 0, legDarts = 0 } = players[top] ?? {};
  // With one leg to win a leg score says nothing, so the story tells the number of darts instead.
  const long = legsNeeded > 1;
  // Legs are told from the winner's side: here the house's come first, below the player's.
  if (winner === 'house') return long ? `${house.name} wins ${house.legs}–${legs}.` : `${house.name} wins the leg.`;
  if (how === 'bull') return 'Won the sudden death at the bull.';
  const by = long ? `${legs}–${house.legs}` : `in ${counted(legDarts, 'dart')}`;
  return `${house.name} beaten ${by}${how === 'average' ? ' (higher match average)' : ''}.`;
}

export function results(state: ChampionState, { now }: Kept): GameResults {
  const { players, house, legsNeeded, winner, winners } = state;
  const order = standings(state);
  // Also set when the house has won: then it is the best of the beaten players, whom story and
  // Extra speak of.
  const top = order[0] ?? 0;
  const houseWon = winner === 'house';
  // Places count from 0, so the best player is ranked 1, or 2 when the house stands above.
  const behind = houseWon ? 2 : 1;
  // The number of legs is left out of a match over a single leg.
  const value = (legs: number, average: number) =>
    dotted(legsNeeded > 1 && counted(legs, 'leg'), `avg ${oneDecimal(average)}`);

  const rows = order.map((seat, place): ResultsRow => {
    const { legs, avg, coPct, co, dad, pressurePct, pdad, f9 } = stats(state, seat);
    return {
      name: nameOf(state, seat),
      color: colorOf(state, seat),
      rank: place + behind,
      first: winners.includes(seat),
      value: value(legs, avg),
      sub: `Checkout ${oneDecimal(coPct)}% (${co}/${dad}) · Pressure ${share(pressurePct, pdad)} · first 9 ${oneDecimal(f9)}`,
    };
  });
  // Beaten by three players, the house is ranked 4; ranks and the order of the rows below must
  // change together.
  const houseRow: ResultsRow = {
    name: `${house.name} (house ${house.level})`,
    color: HOUSE_COLOR,
    rank: houseWon ? 1 : players.length + 1,
    first: houseWon,
    value: value(house.legs, houseAvg(state)),
    sub: `House player · ${counted(house.visits, 'visit')}`,
  };

  return {
    kicker: houseWon ? 'THE HOUSE WINS' : 'WINNER',
    title: houseWon ? 'HOUSE TAKES IT' : `GAME SHOT, ${nameOf(state, top).toUpperCase()}!`,
    sub: story(state, top),
    noFirst: true,
    rows: houseWon ? [houseRow, ...rows] : [...rows, houseRow],
    extra: <Extra state={state} seat={top} kept={now} />,
    finish: order.map((seat, place) => {
      // A best leg or checkout of 0 means there was none, and is handed on as null.
      const { avg, bestLeg, highCo, dad, co } = stats(state, seat);
      // Stats leaves these two raw sums out, so they are read from the player.
      const { f9pts = 0, f9darts = 0 } = players[seat] ?? {};
      return {
        seat,
        placed: place + behind,
        score: avg,
        best_leg: bestLeg || null,
        high_checkout: highCo || null,
        f9_points: f9pts,
        f9_darts: f9darts,
        co_attempts: dad,
        co_hits: co,
      };
    }),
    board: players.map(({ name }, seat) => ({ name, win: winners.includes(seat), score: stats(state, seat).avg })),
  };
}
