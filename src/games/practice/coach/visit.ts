// The 3 Dart Coach's reading of one visit.
import type { AngleFit } from '../../../common/angle-fit';
import { VISIT_DARTS } from '../../../common/dart';
import { countOf } from '../../../common/lists';
import { sum } from '../../../common/numbers';
import {
  beyond,
  groupAround,
  lengthOf,
  mm,
  NAMED_SHARE,
  type Offset,
  offsetFrom,
  pointOf,
  whichWay,
} from '../geometry';
import { type Hand, isOffScoring, isTimed, type LoggedDart, type Reading, scoreOf } from '../log/log';
import { aimPoint, FREE, hitsAim } from '../target';
import { sideOf } from './tips';

const MOST_TRIES = 2;
const OFF_AIM_MM = 10;
const TIGHT_MM = 30;
const LOOSE_MM = 45;
/**
 * A visit 50 mm tall and 30 mm wide counts as stretched, since 50 is over 1.4 × 30 = 42. At 50 by
 * 40 it does not, as 1.4 × 40 = 56, and a later rule has to give the headline.
 */
const STRETCHED_RATIO = 1.4;
const DROP_MM = 25;
const RUSHED_SECONDS = 1.2;
/**
 * Both limits must be passed. Gaps of 1.5 s and 4 s pass the ratio (over 3.75) but not the 5 s;
 * gaps of 2 s and 6 s pass both.
 */
const LONG_PAUSE = { seconds: 5, ratio: 2.5 };

/**
 * The side that `sideOf` answers is looked up here as a key, so renaming a key can break
 * `verdictOn`. `readVisit` drops repeated advice by comparing the texts.
 */
export const ADVICE = {
  low: 'Keep the elbow up and still, and finish with your arm out straight at the target.',
  high: 'Let go a fraction earlier and keep the wrist soft rather than flicking it.',
  out: 'Keep the elbow tucked in under the dart instead of letting it swing out.',
  across: 'Follow through straight at the target; check your throwing eye, dart and target line up.',
  vert: 'Same release point every dart: the elbow is the hinge, only the forearm moves.',
  horiz: 'Stay still from the hips down and keep the elbow pointing at the board.',
  reset: 'Before the third dart, reset your stance and take a breath, the same as dart one.',
  slow: 'Take a breath and settle the aim before each dart; about 2 seconds is a good rhythm.',
  same: 'Change nothing. Same grip, same stance, same rhythm.',
  centred: 'The group is on the target; keep the rhythm and let the spread tighten.',
  pickTarget: 'Your throw is repeating. Pick a target to see which way you miss it.',
  keepGoing: 'Keep going: the coach reads each visit as it lands.',
  wire: "One dart off the scoring: watch it didn't catch the wire or a dart already in the board.",
  pause: 'Long pause before the third dart. Keep the same routine for all three.',
};

export type Visit = readonly [LoggedDart, LoggedDart, LoggedDart];
/**
 * A null try is advice that did not apply; `readVisit` filters it out, so the rules need not
 * check.
 */
type Verdict = [headline: string, ...tries: (string | null)[]];

export const totalOf = (darts: readonly LoggedDart[]): number => sum(darts.map(scoreOf));

/**
 * Without the length check, an empty list would give -Infinity, because Math.max() of nothing is
 * -Infinity and Math.min() is Infinity.
 */
const extent = (values: number[]): number => (values.length > 0 ? Math.max(...values) - Math.min(...values) : 0);

/**
 * Reduces the visit to the measures that the rules compare. One point placed by the middle of its
 * bed makes the whole visit inexact, and then the texts name no millimetres.
 */
function shapeOf(visit: Visit, target: string, fit: AngleFit | null) {
  const placed = visit.filter(({ s }) => s !== 0).flatMap((dart) => pointOf(dart, fit) ?? []);
  // Mapped over the whole visit, not over `placed`, so that a dart without a point cannot shift
  // the third dart into another position.
  const [first, , third] = visit.map((dart) => pointOf(dart, fit));
  const aim = aimPoint(target);
  return {
    isGroup: placed.length >= 2,
    exact: placed.length > 0 && placed.every((point) => point.exact),
    rx: extent(placed.map(({ x }) => x)),
    ry: extent(placed.map(({ y }) => y)),
    offset: aim && placed.length > 0 ? offsetFrom(aim, groupAround(placed)) : { dx: 0, dy: 0 },
    drop: first && third ? first.y - third.y : 0,
  };
}

/**
 * The correction is the mirror of the miss. With dx 8 and dy -8 the length is 11.3 and neither
 * part passes 10, so the limit falls to 0.38 × 11.3 = 4.3 and the advice is "aim 11 mm higher and
 * further left".
 */
function aimOffAdvice(offset: Offset, exact: boolean): string {
  const { dx, dy } = offset;
  // A diagonal miss can be off the aim although neither of its parts is.
  const limit = Math.max(Math.abs(dx), Math.abs(dy)) > OFF_AIM_MM ? OFF_AIM_MM : NAMED_SHARE * lengthOf(offset);
  const ways = [beyond(dy, limit, 'higher', 'lower'), beyond(dx, limit, 'further right', 'further left')];
  // Moving the feet is suggested only when the sideways part alone is over 10 mm, so the diagonal
  // miss above gets no step.
  const step = beyond(dx, OFF_AIM_MM, 'right', 'left');
  const aimOff = `${exact ? mm(lengthOf(offset)) : 'a touch'} ${ways.filter(Boolean).join(' and ')}`;
  return `Your throw repeated, so don't change it: aim ${aimOff}${step ? `, or shuffle your feet slightly ${step}` : ''}.`;
}

/** The first rule that fits gives the headline, so their order matters. */
function verdictOn(visit: Visit, target: string, hand: Hand, fit: AngleFit | null): Verdict {
  const { isGroup, exact, rx, ry, offset, drop } = shapeOf(visit, target, fit);
  const hits = countOf(visit, hitsAim(target));
  const worded = (length: number) => (exact ? mm(length) : 'a little');
  const spread = Math.max(rx, ry);
  // A lone placed dart has a spread of 0 and would pass as tight without `isGroup`. `loose` needs
  // no such check, because 0 never reaches its limit.
  const tight = isGroup && spread < TIGHT_MM;
  const loose = spread >= LOOSE_MM;
  const offAim = lengthOf(offset) > OFF_AIM_MM;
  const where = `${worded(lengthOf(offset))} ${whichWay(offset)}`;
  const height = beyond(offset.dy, OFF_AIM_MM, ADVICE.low, ADVICE.high);
  const side = sideOf(offset.dx, OFF_AIM_MM, hand);
  const line = side && ADVICE[side];

  if (hits === VISIT_DARTS) return [`Three in ${target}. That is the throw.`, ADVICE.same];
  // Comes before the rules on spread and offset because a repeated throw calls for a new aim, not
  // a new technique.
  if (tight && offAim) return [`Tight group, but ${where} of ${target}`, aimOffAdvice(offset, exact), height ?? line];
  if (loose && ry > STRETCHED_RATIO * rx)
    return [`Spread up and down, ${worded(ry)} top to bottom`, ADVICE.vert, height];
  if (loose && rx > STRETCHED_RATIO * ry) return [`Spread side to side, ${worded(rx)} across`, ADVICE.horiz, line];
  // Needs measured points, since the middles of two beds can lie far apart without a real drop.
  // From a T20 at y 103 to a single 20 at y 70 the drop is 33 mm and the score falls from 60 to
  // 20, so the rule fits.
  if (exact && drop > DROP_MM && scoreOf(visit[2]) < scoreOf(visit[0]))
    return [`Third dart dropped ${mm(drop)} below the first`, ADVICE.reset, ADVICE.low];
  if (offAim) return [hits ? `${hits} of 3 in ${target}, the rest ${where}` : `Visit sat ${where}`, height, line];
  if (hits) return [`${hits} of 3 in ${target}, well centred`, ADVICE.centred];
  if (tight) return [`Tight visit, all within ${worded(spread)}`, target === FREE ? ADVICE.pickTarget : ADVICE.same];
  return [`${totalOf(visit)} scored`, ADVICE.keepGoing];
}

/** The seconds before the second and the third dart; null with a dart that was entered by hand. */
export function gapsOf(visit: Visit): [number, number] | null {
  const [first, second, third] = visit;
  return visit.every(isTimed) ? [(second.t - first.t) / 1000, (third.t - second.t) / 1000] : null;
}

/**
 * Both can apply: gaps of 1 s and 6 s are rushed before the second dart and long before the third.
 */
function paceAdvice(visit: Visit): (string | false)[] {
  const gaps = gapsOf(visit);
  if (!gaps) return [];
  const [g1, g2] = gaps;
  return [
    Math.min(g1, g2) < RUSHED_SECONDS && ADVICE.slow,
    g2 > LONG_PAUSE.ratio * g1 && g2 > LONG_PAUSE.seconds && ADVICE.pause,
  ];
}

function furtherAdvice(visit: Visit): (string | false)[] {
  const bad = countOf(visit, isOffScoring);
  return [bad > 0 && (bad === 1 ? ADVICE.wire : ADVICE.vert), ...paceAdvice(visit)];
}

export function readVisit(visit: Visit, target: string, hand: Hand, fit: AngleFit | null): Reading {
  const [headline, ...advice] = verdictOn(visit, target, hand, fit);
  // The verdict's own advice goes first, so it survives the cut to two. A tall, loose visit
  // centred 15 mm low with one dart off the scoring keeps `vert` and `low` and loses `wire`.
  const tries = [...new Set([...advice, ...furtherAdvice(visit)].flatMap((text) => text || []))];
  // There is at least one try in every reading; `coach3` relies on that when it speaks `tries[0]`.
  return { t: visit[2].t, h: headline, tries: tries.length > 0 ? tries.slice(0, MOST_TRIES) : [ADVICE.same] };
}
