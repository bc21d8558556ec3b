/*
 * Works out one dart: `resolve` reads it, moves the hedgehog, and lets the traffic move on with
 * `step`, while `bump` handles whoever is hit. The hedgehog passed in is changed in place, so a
 * caller who needs the old one must pass a copy. The event returned keeps the stages apart, so
 * that they can be shown one after the other.
 */
import { BULL } from '../../../common/dart';
import { clamp } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import type { LabDart } from '../kit/types';
import { COLS, deadly, type Road, rowAt, vergeAbove, vergeBelow } from './road';
import type { Bump, Hedgehog, HopEvent, Square, Steer } from './state';

const MOST_SHIELDS = 2;
/** The board's left and right side. The top and the bottom go straight on. */
export const LEFT = [7, 16, 8, 11, 14, 9, 12];
export const RIGHT = [18, 4, 13, 6, 10, 15, 2];

/**
 * 20, 1, 5, 19, 3 and 17 are in neither list and go straight on.
 */
export const steerOf = (number: number): Steer => (LEFT.includes(number) ? -1 : RIGHT.includes(number) ? 1 : 0);

function readDart(dart: LabDart): Pick<HopEvent, 'kind' | 'hops' | 'steer'> {
  if (LabCommon.isMiss(dart)) return { kind: 'miss', hops: 0, steer: 0 };
  if (LabCommon.isBull(dart)) return { kind: 'shield', hops: 0, steer: 0 };
  if (dart.segment === BULL) return { kind: 'back', hops: -1, steer: 0 };
  return { kind: 'hop', hops: dart.multiplier, steer: steerOf(dart.segment) };
}

const onRoad = (col: number): number => clamp(col, 0, COLS - 1);

/** Floats to the next grass in a bubble, or rolls back to the last. */
function bump(hog: Hedgehog, road: Road, phase: Bump['phase'], col: number): Bump {
  const { row } = hog;
  // Read before `hog.row` changes, since it is about the row of the accident.
  const kind = rowAt(road, row).type === 'river' ? 'splash' : 'bump';
  const floats = hog.shield > 0;
  const finish = road.finishRow ?? Number.POSITIVE_INFINITY;
  hog.row = floats ? Math.min(finish, vergeAbove(row)) : vergeBelow(row);
  hog.col = onRoad(col);
  const bumped: Bump = { phase, kind, at: [row, col], to: [hog.row, hog.col] };
  if (floats) {
    // A bubble is spent instead of a hat, so neither `bumps` nor `lives` changes.
    hog.shield--;
    return { ...bumped, shields: hog.shield };
  }
  hog.bumps++;
  // Null means there are no hats to lose; the bump still counts.
  if (hog.lives === null) return bumped;
  hog.lives--;
  hog.out = hog.lives === 0;
  return { ...bumped, lives: hog.lives };
}

/** The traffic moves on by one, and takes the hedgehog along or knocks it over. */
function step(hog: Hedgehog, road: Road): Pick<HopEvent, 'carry' | 'bump'> {
  hog.t++;
  const row = rowAt(road, hog.row);
  const rides = row.type === 'river';
  const col = hog.col + (rides ? row.dir : 0);
  // On column 0 a river flowing left gives -1, which clamps to 0. The difference means it was
  // swept off the road.
  const away = col !== onRoad(col);
  const carry = rides && { carry: [row.row, col] as const };
  if (!away && !deadly(row, col, hog.t)) {
    hog.col = col;
    return { ...carry };
  }
  return { ...carry, bump: bump(hog, road, 'step', col) };
}

/** Plays one dart of a hedgehog, which it changes. */
export function resolve(hog: Hedgehog, road: Road, dart: LabDart): Omit<HopEvent, 'seat' | 'dartsLeft'> {
  const { kind, hops, steer } = readDart(dart);
  const from: Square = [hog.row, hog.col];
  const t0 = hog.t;
  const finish = road.finishRow ?? Number.POSITIVE_INFINITY;
  // From row 18 with the finish at 20, a treble gives 21 and stops at 20. A road without a finish
  // has no upper limit.
  hog.row = clamp(hog.row + hops, 0, finish);
  hog.col = onRoad(hog.col + steer);
  const to: Square = [hog.row, hog.col];
  const moved = to[0] !== from[0] || to[1] !== from[1];
  const shieldGain = hog.shield < MOST_SHIELDS;
  if (kind === 'shield' && shieldGain) hog.shield++;
  const shielded = kind === 'shield' && { shields: hog.shield, shieldGain };

  let happened: Partial<HopEvent> = {};
  if (hog.row < finish) {
    // Judged at `t0`, before the traffic moves, and only for a hedgehog that changed squares.
    const crashed = moved && deadly(rowAt(road, hog.row), hog.col, t0);
    const landed = rowAt(road, hog.row);
    if (crashed) {
      happened.bump = bump(hog, road, 'land', hog.col);
      // Time passes after a crash too, but without `step`, so one dart cannot bump twice.
      hog.t++;
    } else happened = step(hog, road);
    if (landed.type === 'rail' && deadly(landed, 0, hog.t)) happened.train = landed.row;
  }
  // Looked at again here because a bubble may have floated the hedgehog to the finish.
  if (hog.row >= finish) {
    hog.finished = true;
    hog.finishDarts = hog.darts;
    happened.finished = true;
  }
  const { row, col, t: t1 } = hog;
  const label = LabCommon.label(dart);
  return { t: 'dart', label, kind, hops, steer, from, to, moved, t0, t1, ...shielded, ...happened, row, col };
}
