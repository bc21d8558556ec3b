// A match's figures. Each takes the players to pool: one, or a team. Null stands for "nothing to go on yet".

import { at } from '../../../common/lists';
import { rounded, sum } from '../../../common/numbers';
import { NO_FIGURE, percentText } from '../../../common/wording';
import type { FinishRow } from '../../../contract/record';
import type { CareerMatchOptions, CareerResult } from '../../../contract/x01';
import type { Match, Player, Side } from './match';
import type { Settings } from './settings';

/**
 * Fields of Player that hold plain counts or sums, so they can be added up over several players
 * before anything is divided.
 */
type Counter = 'darts' | 'points' | 'f9pts' | 'f9darts' | 'dblAtt' | 'coHits';

/**
 * An empty list of players gives 0, which ratio then treats as nothing to go on.
 */
const pooled = (players: readonly Player[], counter: Counter): number => sum(players.map((player) => player[counter]));

/**
 * Sums first and divides once, so a team's figure weighs its members by darts. With 60 points in 3
 * darts and 30 in 6, the average is 90 / 9 * 3 = 30, where the mean of 60 and 15 would be 37.5. A
 * whole of 0 gives null, not NaN.
 */
const ratio = (part: Counter, whole: Counter, scale: number) => (players: readonly Player[]) =>
  pooled(players, whole) ? (pooled(players, part) / pooled(players, whole)) * scale : null;

export const average = ratio('points', 'darts', 3);
export const firstNine = ratio('f9pts', 'f9darts', 3);
/** In per cent. */
export const checkoutRate = ratio('coHits', 'dblAtt', 100);

export const doublesHit = (players: readonly Player[]): string =>
  `${pooled(players, 'coHits')}/${pooled(players, 'dblAtt')}`;

/** "33% (1/3)" */
export const longRateText = (player: Player): string =>
  player.dblAtt ? `${percentText(checkoutRate([player]))} (${doublesHit([player])})` : NO_FIGURE;

/** By sets, then legs; of equals, the side that has just won comes first. */
export function standings(match: Match): Side[] {
  const justWon = (side: Side) => Number(side === match.sides[match.cur]);
  // Sorts a copy, because sort works in place and match.cur and the seats index match.sides by its
  // own order.
  return [...match.sides].sort((a, b) => b.sets - a.sets || b.legs - a.legs || justWon(b) - justWon(a));
}

export function finishRows({ unit }: Settings, match: Match): FinishRow[] {
  return match.players.map((player, seat) => {
    // Seats are dealt round the sides: with two sides, seats 0 and 2 belong to the first, 1 and 3
    // to the second.
    const side = at(match.sides, seat % match.sides.length);
    // The place counts the sides strictly ahead in the unit alone, so equals share it: 3, 1 and 1
    // give 1, 2 and 2.
    return {
      seat,
      score: side[unit],
      placed: 1 + match.sides.filter((other) => other[unit] > side[unit]).length,
      best_leg: match.teams ? null : side.bestLeg,
      high_checkout: player.hiCo || null,
      f9_points: rounded(player.f9pts, 2),
      f9_darts: player.f9darts,
      co_attempts: player.dblAtt,
      co_hits: player.coHits,
    };
  });
}

export function careerResult({ id, key }: CareerMatchOptions, match: Match): CareerResult {
  const player = at(match.players, 0);
  // The single figures are those of seat 0, while legs cover the sides and avg the first two
  // players. An average of null is sent as 0.
  const { darts, dblAtt, coHits, t180 = 0, hiCo } = player;
  return {
    type: 'plix:career-result',
    id,
    key,
    legs: match.sides.map(({ legs }) => legs),
    avg: match.players.slice(0, 2).map((one) => rounded(average([one]) ?? 0, 1)),
    darts,
    dblAtt,
    coHits,
    t180,
    hiCo,
    f9: rounded(firstNine([player]) ?? 0, 1),
  };
}
