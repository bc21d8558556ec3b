// Legs and matches that nobody watches, dart by dart from a seeded source.
import { checkout, dartOf } from '../../common/checkout';
import { points, sameHit, threeDartAverage, VISIT_DARTS } from '../../common/dart';
import type { Random } from '../../common/random';
import type { Aim, BotProfile } from '../../contract/launch';
import type { Pair } from '../state';
import { type Context, FULL_LEG, throwCareer } from './scatter';

/** Where a thrower stands in a leg. */
interface LegState {
  rem: number;
  legDart: number;
}

export interface VisitResult {
  pts: number;
  bust: boolean;
  /** The visit won the leg. */
  out: boolean;
  darts: number;
  /** Darts thrown with a one-dart finish on. */
  dblAtt: number;
  trebleAims: number;
  trebleHits: number;
}

interface LegStats {
  darts: number;
  points: number;
  /** Darts and points of the visits that began within the leg's first nine darts. */
  f9d: number;
  f9p: number;
  dblAtt: number;
  /** Legs won. */
  coHits: number;
  t180: number;
  tons: number;
  trebleAims: number;
  trebleHits: number;
  /** Counted by solo legs only. */
  legs: number;
}

const MOST_SOLO_VISITS = 200;
const MOST_LEG_VISITS = 400;
const FIRST_NINE = 9;
const TREBLE_20: Aim = { segment: 20, multiplier: 3 };

export const blankStats = (): LegStats => ({
  darts: 0,
  points: 0,
  f9d: 0,
  f9p: 0,
  dblAtt: 0,
  coHits: 0,
  t180: 0,
  tons: 0,
  trebleAims: 0,
  trebleHits: 0,
  legs: 0,
});

export const avgOf = ({ points, darts }: LegStats): number => threeDartAverage(points, darts);

/** The single that leaves 40 or 32. */
function setUpSingle(rem: number): Aim {
  const wanted = rem > 40 ? rem - 40 : rem - 32;
  const segment = wanted >= 1 && wanted <= 20 ? wanted : rem % 2 ? 1 : 2;
  return { segment, multiplier: 1 };
}

function findAim(rem: number, dartsLeft: number): Aim {
  const first = checkout(rem, dartsLeft, true)?.[0];
  if (first) return { ...dartOf(first), checkout: true };
  return rem <= 60 ? setUpSingle(rem) : TREBLE_20;
}

const aims = new Map<number, Aim>();

/** What a player who is in aims at, in a double-out game. */
export function aimFor(rem: number, dartsLeft: number): Aim {
  const key = rem * 4 + dartsLeft;
  let aim = aims.get(key);
  if (!aim) aims.set(key, (aim = findAim(rem, dartsLeft)));
  return aim;
}

const oneDartFinish = (rem: number): boolean => rem === 50 || (rem <= 40 && rem % 2 === 0);

/** Up to three darts. `leg` moves on, and `context` hears of every dart. */
export function visit(profile: BotProfile, leg: LegState, context: Context | null, random: Random): VisitResult {
  const result = { pts: 0, bust: false, out: false, darts: 0, dblAtt: 0, trebleAims: 0, trebleHits: 0 };
  const start = leg.rem;
  for (let n = 0; n < VISIT_DARTS; n++) {
    const aim = aimFor(leg.rem, VISIT_DARTS - n);
    if (oneDartFinish(leg.rem)) result.dblAtt++;
    const now = context ?? {};
    now.legDart = leg.legDart;
    const dart = throwCareer(aim, profile, now, random);
    result.darts++;
    leg.legDart++;
    if (aim.multiplier === 3) {
      result.trebleAims++;
      if (sameHit(dart, aim)) result.trebleHits++;
    }
    const left = leg.rem - points(dart);
    if (left < 0 || left === 1 || (left === 0 && dart.multiplier !== 2)) {
      leg.rem = start;
      return { ...result, pts: 0, bust: true };
    }
    leg.rem = left;
    result.pts += points(dart);
    if (left === 0) return { ...result, out: true };
  }
  return result;
}

function count(stats: LegStats, thrown: VisitResult, dartsBefore: number): void {
  stats.darts += thrown.darts;
  stats.points += thrown.pts;
  stats.dblAtt += thrown.dblAtt;
  stats.trebleAims += thrown.trebleAims;
  stats.trebleHits += thrown.trebleHits;
  if (dartsBefore < FIRST_NINE) {
    stats.f9d += thrown.darts;
    stats.f9p += thrown.pts;
  }
  if (thrown.pts === 180) stats.t180++;
  if (thrown.pts >= 100) stats.tons++;
  if (thrown.out) stats.coHits++;
}

/** One thrower alone. Adds the leg to `stats`. */
export function soloLeg(
  profile: BotProfile,
  random: Random,
  context: Context | null = null,
  stats = blankStats(),
): LegStats {
  const leg = { rem: FULL_LEG, legDart: 0 };
  for (let visits = 0; visits < MOST_SOLO_VISITS; visits++) {
    const before = leg.legDart;
    const thrown = visit(profile, leg, context, random);
    count(stats, thrown, before);
    if (!thrown.out) continue;
    stats.legs++;
    break;
  }
  return stats;
}

interface SimulatedMatch {
  legs: Pair;
  stats: [LegStats, LegStats];
}

/** `a` throws first in the first leg, then the sides take turns. */
export function match(a: BotProfile, b: BotProfile, toWin: number, random: Random): SimulatedMatch {
  const profiles = [a, b] as const;
  const legs: Pair = [0, 0];
  const stats: SimulatedMatch['stats'] = [blankStats(), blankStats()];

  function playLeg(first: 0 | 1): void {
    const deciding = legs[0] === toWin - 1 && legs[1] === toWin - 1;
    const sides = [
      { rem: FULL_LEG, legDart: 0 },
      { rem: FULL_LEG, legDart: 0 },
    ] as const;
    let side = first;
    for (let visits = 0; visits < MOST_LEG_VISITS; visits++) {
      const other = side ? 0 : 1;
      const context = { oppRem: sides[other].rem, deciding, toWin, legsFor: legs[side], legsAgainst: legs[other] };
      const before = sides[side].legDart;
      const thrown = visit(profiles[side], sides[side], context, random);
      count(stats[side], thrown, before);
      if (thrown.out) {
        legs[side]++;
        return;
      }
      side = other;
    }
  }

  for (let leg = 0; Math.max(...legs) < toWin; leg++) playLeg(leg % 2 ? 1 : 0);
  return { legs, stats };
}
