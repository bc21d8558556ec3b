/*
 * Plays one round at each double in BIGD, where the first hit earns 50 points. `dart` decides what
 * each throw is worth from two flags, and `endVisit` stores the round's total, clears the flags
 * and moves to the next double. The go ends after the last one, and its result is the sum of the
 * rounds.
 */
import { points } from '../../../common/dart';
import { sum } from '../../../common/numbers';
import {
  closeVisit,
  countDart,
  current,
  type DrillRules,
  finish,
  type Go,
  isDouble,
  newGo,
  pointsResult,
} from './frame';

export const BIGD = [4, 8, 10, 12, 16, 18, 20];
const DOUBLE_POINTS = 50;

export interface BigDoubles extends Go<'bigdoubles'> {
  idx: number;
  /** Of the rounds played so far. */
  scores: number[];
  /** This round's double has been hit; `free` when with the first dart, so that the other two score anywhere. */
  got: boolean;
  free: boolean;
}

export const bigdoubles: DrillRules<BigDoubles> = {
  init: (_, at) => ({ ...newGo('bigdoubles', at), idx: 0, scores: [], got: false, free: false }),
  dart(state, d) {
    // Tested before `got`, which is also set in a free round. A first-dart double followed by two
    // treble 20s makes 50 + 60 + 60 = 170.
    if (state.free) return void state.visit.push({ d, v: points(d) });
    if (state.got || !isDouble(d, current(BIGD, state.idx))) return void state.visit.push({ d, v: 0 });
    state.got = true;
    // Must be read before countDart, while an empty visit still means the first dart. With a
    // second-dart hit it stays false, the third dart scores 0 and the round is worth 50.
    state.free = state.visit.length === 0;
    if (state.free) state.events.push({ t: 'free' });
    countDart(state, d, DOUBLE_POINTS);
  },
  endVisit(state) {
    const worth = closeVisit(state);
    state.scores.push(worth);
    state.events.push({ t: 'scored', num: current(BIGD, state.idx), worth });
    state.got = false;
    state.free = false;
    if (++state.idx === BIGD.length) finish(state);
  },
  result: ({ scores }) => pointsResult(sum(scores)),
};
