/*
 * Runs a test in three parts, numbers, doubles and numbers again, and keeps the points in total
 * and by part. Parts 1 and 3 give a whole visit to each target, so endVisit moves them on; part 2
 * gives one dart to each, so dart does.
 */
import { BULL } from '../../../common/dart';
import { range } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import {
  closeVisit,
  current,
  type DrillRules,
  finish,
  type Go,
  isDouble,
  newGo,
  pointsIn,
  pointsResult,
} from './frame';

export const PART_TARGETS = { 1: range(10, 15), 2: [...range(1, 20), BULL], 3: range(15, 20) };
const CROWN_POINTS = 100;
const DOUBLE_POINTS = 50;

export interface LevelTest extends Go<'leveltest'> {
  part: 1 | 2 | 3;
  idx: number;
  score: number;
  crowns: number;
  /** This attempt sets the Skill level. */
  counts: boolean;
  parts: number[];
}

export const testTarget = (state: LevelTest): number => current(PART_TARGETS[state.part], state.idx);

function addPoints(state: LevelTest, value: number): void {
  state.score += value;
  state.parts = state.parts.map((sofar, index) => (index === state.part - 1 ? sofar + value : sofar));
}

function nextTarget(state: LevelTest): void {
  if (++state.idx < PART_TARGETS[state.part].length) return;
  if (state.part === 3) {
    finish(state);
    return;
  }
  // Without this, a third dart that ends part 2 would leave a full visit, and reduce would call
  // endVisit, which by then sees part 3 and would skip its first number.
  if (state.part === 2) closeVisit(state);
  state.part = state.part === 1 ? 2 : 3;
  state.idx = 0;
  state.events.push({ t: 'part', part: state.part });
}

function worth(state: LevelTest, dart: Hit): number {
  const target = testTarget(state);
  // The bull of part 2 pays its face, 25 or 50. Its other targets pay a flat 50 for the double and
  // nothing for the rest of the number.
  if (state.part !== 2 || target === BULL) return pointsIn(dart, target);
  return isDouble(dart, target) ? DOUBLE_POINTS : 0;
}

export const leveltest: DrillRules<LevelTest> = {
  init: (opts, at) => ({
    ...newGo('leveltest', at),
    part: 1,
    idx: 0,
    score: 0,
    crowns: 0,
    counts: opts.counts !== false,
    parts: [0, 0, 0],
  }),
  dart(state, d) {
    const v = worth(state, d);
    state.visit.push({ d, v });
    addPoints(state, v);
    if (state.part !== 2) return;
    state.events.push({ t: v ? 'hit' : 'miss', v });
    nextTarget(state);
  },
  endVisit(state) {
    const rings = new Set(state.visit.filter(({ v }) => v).map(({ d }) => d.multiplier));
    closeVisit(state);
    // The doubles round moves on dart by dart; its visits are only for pulling the darts out.
    if (state.part === 2) return;
    // The set holds the multipliers of scoring darts, so a crown takes a single, a double and a
    // treble of the target: S10 D10 T10 is 60 + 100 = 160.
    if (rings.size === 3) {
      addPoints(state, CROWN_POINTS);
      state.crowns++;
      state.events.push({ t: 'crown', num: testTarget(state) });
    }
    nextTarget(state);
  },
  result: ({ score }) => pointsResult(score),
};
