// Scores darts and typed visits. The two entry points copy the match; the steps below them change that copy.
import { checkout, dartOf, find, SHOTS } from '../../../common/checkout';
import { MISS, points, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { range, sum } from '../../../common/numbers';
import type { Dart, Hit } from '../../../contract/dart';
import { heatKey } from './heat';
import { checkedIn, type Match, pointsLeft, seatUp, sideUp, thrower, visitTotal } from './match';
import { doubleOut, type Settings, target } from './settings';

const FIRST_NINE = 9;

/** How a visit ended. */
export type VisitEnd = { seat: number } & (
  | { type: 'scored'; total: number; left: number; missedDouble: boolean }
  | { type: 'bust'; left: number }
  | { type: 'won'; prize: 'leg' | 'set' | 'match' }
);

export interface Step {
  match: Match;
  /** The thrower, and the darts that go into the game record. */
  seat: number;
  darts: Hit[];
  /** Null while the visit goes on. */
  end: VisitEnd | null;
}

const isDouble = (dart: Hit): boolean => dart.multiplier === 2;

/** What a dart counts for the side up: nothing until a double has checked it in. */
export const countedPoints = (match: Match, dart: Hit): number =>
  checkedIn(match) || isDouble(dart) ? points(dart) : 0;

const leavesNoWayOut = (settings: Settings, left: number): boolean => left < 0 || (doubleOut(settings) && left === 1);

export function busts(settings: Settings, match: Match, dart: Hit): boolean {
  const left = pointsLeft(match) - countedPoints(match, dart);
  return leavesNoWayOut(settings, left) || (left === 0 && doubleOut(settings) && !isDouble(dart));
}

function onOneDartFinish(settings: Settings, match: Match): boolean {
  const left = pointsLeft(match);
  return checkedIn(match) && (doubleOut(settings) ? left === 50 || (left <= 40 && left % 2 === 0) : left <= 60);
}

/** Counts darts for the thrower, the points spread evenly over them. */
function count(match: Match, darts: number, scored: number): void {
  const seat = seatUp(match);
  const player = thrower(match);
  const early = Math.min(darts, Math.max(0, FIRST_NINE - at(match.pLeg, seat)));
  player.darts += darts;
  player.points += scored;
  player.f9darts += early;
  player.f9pts += (scored * early) / darts;
  match.pLeg[seat] = at(match.pLeg, seat) + darts;
  match.legDarts[match.cur] = at(match.legDarts, match.cur) + darts;
  match.rem[match.cur] = pointsLeft(match) - scored;
}

/** Takes back the points of the visit's darts so far. They still count as thrown. */
function voidVisit(match: Match): void {
  const player = thrower(match);
  const dartsBefore = at(match.pLeg, seatUp(match)) - match.visit.length;
  const early = match.visit.slice(0, Math.max(0, FIRST_NINE - dartsBefore));
  player.points -= visitTotal(match);
  player.f9pts -= sum(early.map(({ v }) => v));
  match.rem[match.cur] = match.visitStart;
}

function closeVisit(match: Match, result: number | 'BUST'): void {
  const player = thrower(match);
  const side = sideUp(match);
  if (result !== 'BUST') player.hiVisit = Math.max(player.hiVisit, result);
  player.last = result;
  side.last = result;
  side.next++;
  match.vDbl = 0;
}

function passTurn(match: Match, result: number | 'BUST'): void {
  closeVisit(match, result);
  match.cur = (match.cur + 1) % match.sides.length;
  match.lastVisit = match.visit;
  match.visit = [];
  match.visitStart = pointsLeft(match);
}

function endScored(match: Match, total: number): VisitEnd {
  const end = { seat: seatUp(match), total, left: pointsLeft(match), missedDouble: match.vDbl > 0 };
  const player = thrower(match);
  if (total === 180) player.t180 = (player.t180 ?? 0) + 1;
  passTurn(match, total);
  return { type: 'scored', ...end };
}

function endBust(match: Match): VisitEnd {
  const end = { seat: seatUp(match), left: pointsLeft(match) };
  passTurn(match, 'BUST');
  return { type: 'bust', ...end };
}

const fewest = (best: number | null, darts: number): number => Math.min(best ?? darts, darts);

/** The winning visit stays in the state, for the result sheet. */
function winLeg(settings: Settings, match: Match): VisitEnd {
  const seat = seatUp(match);
  const player = thrower(match);
  const side = sideUp(match);
  closeVisit(match, match.visitStart);
  player.coHits++;
  player.hiCo = Math.max(player.hiCo, match.visitStart);
  player.bestLeg = fewest(player.bestLeg, at(match.pLeg, seat));
  side.bestLeg = fewest(side.bestLeg, at(match.legDarts, match.cur));
  side.legs++;
  side.legsTotal++;
  match.setJustWon = settings.unit === 'sets' && side.legs >= settings.setLegs;
  if (match.setJustWon) side.sets++;
  match.over = side[settings.unit] >= target(settings);
  if (match.over) return { type: 'won', seat, prize: 'match' };
  return { type: 'won', seat, prize: match.setJustWon ? 'set' : 'leg' };
}

function scoreDart(settings: Settings, match: Match, dart: Dart): VisitEnd | null {
  const player = thrower(match);
  const bed = heatKey(dart);
  player.heat[bed] = (player.heat[bed] ?? 0) + 1;
  if (onOneDartFinish(settings, match)) {
    player.dblAtt++;
    match.vDbl++;
  }
  if (busts(settings, match, dart)) {
    voidVisit(match);
    count(match, 1, 0);
    match.visit.push({ d: dart, v: 0 });
    return endBust(match);
  }
  const scored = countedPoints(match, dart);
  if (scored > 0) match.inYet[match.cur] = true;
  match.visit.push({ d: dart, v: scored });
  count(match, 1, scored);
  if (pointsLeft(match) === 0) return winLeg(settings, match);
  return match.visit.length === VISIT_DARTS ? endScored(match, visitTotal(match)) : null;
}

export function throwDart(settings: Settings, before: Match, dart: Dart): Step {
  const match = structuredClone(before);
  return { match, seat: seatUp(before), darts: [dart], end: scoreDart(settings, match, dart) };
}

/** The fewest darts that make a total, and misses for the rest of the visit. */
function dartsMaking(total: number): Hit[] {
  const route = find(total, 1, SHOTS) ?? find(total, 2, SHOTS) ?? find(total, 3, SHOTS) ?? [];
  return range(0, VISIT_DARTS - 1).map((index) => (route[index] ? dartOf(route[index]) : MISS));
}

/** A whole visit as its total, which three darts can make. Null for a claimed finish that has no checkout. */
export function typeVisit(settings: Settings, before: Match, total: number): Step | null {
  const match = structuredClone(before);
  const seat = seatUp(match);
  const player = thrower(match);
  const left = pointsLeft(match) - total;
  if (total > 0) match.inYet[match.cur] = true;
  if (left === 0) {
    const route = checkout(total, VISIT_DARTS, doubleOut(settings))?.map(dartOf);
    if (!route && doubleOut(settings)) return null;
    // Straight out, three trebles finish from more than any checkout route does.
    const darts = route ?? dartsMaking(total);
    player.dblAtt++;
    count(match, darts.length, total);
    return { match, seat, darts, end: winLeg(settings, match) };
  }
  if (leavesNoWayOut(settings, left)) {
    count(match, VISIT_DARTS, 0);
    return { match, seat, darts: dartsMaking(0), end: endBust(match) };
  }
  if (onOneDartFinish(settings, match)) player.dblAtt++;
  count(match, VISIT_DARTS, total);
  return { match, seat, darts: dartsMaking(total), end: endScored(match, total) };
}
