/*
 * Works out what a dart does to the tower without changing the tower it is given. `strike` copies
 * the heights, takes what `reach` allows or what a bounce to the `nearest` column costs, runs the
 * topple chain on the copy and adds up the points. That lets `bestTreble` try it on one column
 * after another. Heights lie in board order while columns go by their number, so `LabCommon.idx`
 * stands between the two.
 */
import { range, sum } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import type { Aim } from '../../../contract/launch';
import { LabCommon } from '../../show/common';
import type { Blow, BoardNumber, Bricks, Cause, DartKind, Ring, StackState } from './state';

export const { ORDER } = LabCommon;

export const POINTS: Record<Cause, number> = { hit: 10, ricochet: 5, topple: 20, emptied: 30, gold: 100, last: 50 };
const RINGS: readonly Ring[] = ['single', 'double', 'treble'];
const BULL_TAKES = 5;

type Tower = Pick<StackState, 'h' | 'golds' | 'ricochet'>;

export const height = ({ h }: Pick<Tower, 'h'>, column: BoardNumber): number => h[LabCommon.idx(column)] ?? 0;
export const total = ({ h }: Pick<Tower, 'h'>): number => sum(h);
export const standing = (tower: Pick<Tower, 'h'>): BoardNumber[] => ORDER.filter((column) => height(tower, column));
export const goldsLeft = (tower: Pick<Tower, 'h' | 'golds'>): BoardNumber[] =>
  tower.golds.filter((column) => height(tower, column));

/** The closest column that stands, searched round the ring, clockwise first. */
export function nearest(tower: Pick<Tower, 'h'>, column: BoardNumber): BoardNumber | undefined {
  const from = LabCommon.idx(column);
  // From 20, at place 0, one step gives places 1 and -1, and `at` counts -1 from the end, so 1 is
  // tried before 5. Half the ring each way reaches the other columns.
  const around = range(1, ORDER.length / 2).flatMap((steps) => [from + steps, from - steps]);
  return around.map((place) => ORDER.at(place % ORDER.length)).find((near) => near && height(tower, near));
}

export function kindOf({ segment, multiplier }: Hit): Exclude<DartKind, 'ricochet'> {
  if (!segment) return 'miss';
  if (segment === 25) return multiplier === 2 ? 'bullseye' : 'bull';
  return RINGS[multiplier - 1] ?? 'single';
}

/** What the dart takes by itself, where no column in its way is empty. */
function reach(tower: Tower, { segment }: Hit, kind: DartKind, soft: boolean): Bricks[] {
  if (kind === 'bullseye') return standing(tower).map((column) => [column, 1]);
  if (kind === 'bull') {
    const tallest = standing(tower).sort((a, b) => height(tower, b) - height(tower, a));
    return tallest.slice(0, BULL_TAKES).map((column) => [column, 1]);
  }
  if (kind === 'double') {
    const three = [LabCommon.left(segment), segment, LabCommon.right(segment)];
    return three.filter((column) => height(tower, column)).map((column) => [column, 1]);
  }
  const most = kind === 'treble' ? height(tower, segment) : soft ? 2 : 1;
  const count = Math.min(most, height(tower, segment));
  return count ? [[segment, count]] : [];
}

/** What a dart does to the tower, topple chain and all. The tower itself stays as it is; `h` is what is left of it. */
export function strike(tower: Tower, dart: Blow['dart'], soft = false): Omit<Blow, 'seat'> & { h: number[] } {
  const left = { ...tower, h: [...tower.h] };
  const pts: Blow['pts'] = { hit: 0, ricochet: 0, topple: 0, emptied: 0, gold: 0, last: 0 };
  const emptied: BoardNumber[] = [];
  const take = ([column, count]: Bricks, cause: Cause) => {
    // Callers cap the count at the column's height, so `rest` can't go below zero, and a column
    // enters `emptied` once, when its last brick goes.
    const rest = height(left, column) - count;
    left.h[LabCommon.idx(column)] = rest;
    pts[cause] += count * POINTS[cause];
    if (!rest) emptied.push(column);
  };

  const { segment } = dart;
  let kind: DartKind = kindOf(dart);
  let removed = kind === 'miss' ? [] : reach(left, dart, kind, soft);
  let ric: Blow['ric'] = null;
  // A double on an empty column bounces only if both neighbours are empty as well, since otherwise
  // `removed` holds something.
  const bouncesTo = kind === 'miss' || removed.length || !tower.ricochet ? undefined : nearest(left, segment);
  if (bouncesTo) {
    ric = { from: segment, to: bouncesTo, as: kind as Ring };
    kind = 'ricochet';
    removed = [[bouncesTo, 1]];
  }
  for (const bricks of removed) take(bricks, ric ? 'ricochet' : 'hit');

  const steps: Blow['steps'] = [];
  for (let falling = [...emptied]; falling.length; ) {
    const neighbours = falling.flatMap(LabCommon.neighbours).filter((column) => height(left, column));
    const off = [...new Set(neighbours)].map((column): Bricks => {
      // A column between two that fall is pushed twice: with 3 bricks it loses 2, with 1 just that
      // one. Counts are settled before `take` changes the heights, so the whole step acts at once.
      const pushes = neighbours.filter((pushed) => pushed === column).length;
      return [column, Math.min(pushes, height(left, column))];
    });
    if (off.length) steps.push({ from: falling, off });
    const before = emptied.length;
    for (const bricks of off) take(bricks, 'topple');
    falling = emptied.slice(before);
  }

  const goldsTaken = emptied.filter((column) => tower.golds.includes(column));
  // A miss on a bare tower removes nothing and so doesn't count as taking the last brick.
  const last = removed.length > 0 && !total(left);
  // Without gold, a treble on 5 bricks between two columns of 3 gives 50 for the hit, 40 for two
  // toppled bricks and 30 for the emptied column: 120.
  pts.emptied = emptied.length * POINTS.emptied;
  pts.gold = goldsTaken.length * POINTS.gold;
  pts.last = last ? POINTS.last : 0;
  return {
    dart,
    label: LabCommon.label(dart),
    kind,
    num: segment,
    removed,
    ric,
    steps,
    chain: steps.length,
    emptied,
    goldsTaken,
    pts,
    points: sum(Object.values(pts)),
    last,
    h: left.h,
  };
}

/** The treble that would score most. */
export function bestTreble(tower: Tower): Aim {
  // Stays 20 when nothing stands; on equal points the earlier column in board order wins.
  let best = { segment: 20, points: 0 };
  for (const segment of standing(tower)) {
    const { points } = strike(tower, { segment, multiplier: 3 });
    if (points > best.points) best = { segment, points };
  }
  return { segment: best.segment, multiplier: 3 };
}
