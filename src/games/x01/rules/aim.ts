// What a good player would throw next, for the scoreboard's suggestion and for the host.
import { checkout, dartOf } from '../../../common/checkout';
import { worthMost } from '../../../common/dart';
import { at } from '../../../common/lists';
import type { Hit } from '../../../contract/dart';
import type { Aim, MatchContext, TurnHint } from '../../../contract/launch';
import { checkedIn, dartsLeft, type Match, memberUp, nextStarter, pointsLeft, seatUp, sideUp } from './match';
import { busts, countedPoints } from './scoring';
import { doubleOut, type Settings, target } from './settings';

const TREBLE_20: Hit = { segment: 20, multiplier: 3 };
const DOUBLE_20: Hit = { segment: 20, multiplier: 2 };
const single = (segment: number): Hit => ({ segment, multiplier: 1 });

/** The finish that the side up has with the darts left in its visit. */
export const routeOut = (settings: Settings, match: Match): string[] | null =>
  checkedIn(match) ? checkout(pointsLeft(match), dartsLeft(match), doubleOut(settings)) : null;

/** A single that leaves tops or double 16, or failing that an even number. */
function setUpSingle(left: number): Hit {
  const toFavourite = left > 40 ? left - 40 : left - 32;
  return single(toFavourite >= 1 ? toFavourite : 2 - (left % 2));
}

function aimOf(settings: Settings, match: Match): Aim {
  if (!checkedIn(match)) return DOUBLE_20;
  const first = routeOut(settings, match)?.[0];
  if (first) return { ...dartOf(first), checkout: true };
  if (pointsLeft(match) <= 60) return setUpSingle(pointsLeft(match));
  return busts(settings, match, TREBLE_20) ? single(20) : TREBLE_20;
}

function contextOf(settings: Settings, match: Match): MatchContext | null {
  if (match.sides.length !== 2) return null;
  const other = 1 - match.cur;
  const toWin = target(settings);
  return {
    legDart: at(match.legDarts, match.cur),
    oppRem: at(match.rem, other),
    deciding: match.sides.every(({ legs }) => legs === toWin - 1),
    toWin,
    legsFor: sideUp(match).legs,
    legsAgainst: at(match.sides, other).legs,
  };
}

export const turnInLeg = (settings: Settings, match: Match): TurnHint => ({
  seat: seatUp(match),
  aim: { ...aimOf(settings, match) },
  ctx: contextOf(settings, match),
  rem: pointsLeft(match),
  darts: match.visit.length,
  doubleOut: doubleOut(settings),
  needsIn: !checkedIn(match),
});

/** Online, only the next leg's first thrower may throw the dart that starts it. */
export const turnBetweenLegs = (match: Match): TurnHint => ({
  seat: memberUp(at(match.sides, nextStarter(match))),
  aim: { ...TREBLE_20 },
  between: true,
});

/** The reading that does the side up most good. */
export const bestReading = (settings: Settings, match: Match, readings: readonly Hit[]): number | null =>
  worthMost(readings, (dart) => (busts(settings, match, dart) ? -1 : countedPoints(match, dart)));
