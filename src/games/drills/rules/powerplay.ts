/*
 * Plays the numbers 7 to 12 in up to two visits each. The first loads a multiplier with marks in
 * the number, and the second scores the points of its darts times that multiplier. A load of 0
 * skips the second visit and scores 0.
 */
import { points } from '../../../common/dart';
import { range, sum } from '../../../common/numbers';
import { grouped } from '../../../common/wording';
import { closeVisit, current, type DrillRules, finish, type Go, marksIn, newGo, type Thrown } from './frame';

export const PP = range(7, 12);

export interface PowerPlay extends Go<'powerplay'> {
  idx: number;
  /** 1 loads the multiplier, 2 scores with it. */
  step: 1 | 2;
  mult: number;
  /** Of the numbers played so far. */
  scores: number[];
  /** The darts of the loading visit. */
  load: Thrown[];
}

function nextNumber(state: PowerPlay, score: number): void {
  state.scores.push(score);
  state.step = 1;
  state.mult = 0;
  if (++state.idx === PP.length) finish(state);
}

export const powerplay: DrillRules<PowerPlay> = {
  init: (_, at) => ({ ...newGo('powerplay', at), idx: 0, step: 1, mult: 0, scores: [], load: [] }),
  dart(state, d) {
    const v = state.step === 1 ? marksIn(d, current(PP, state.idx)) : points(d);
    state.visit.push({ d, v });
    if (state.step === 1) state.mult += v;
  },
  endVisit(state) {
    const { mult } = state;
    const num = current(PP, state.idx);
    // Taken before closeVisit puts a new array in place of the visit.
    if (state.step === 1) state.load = state.visit;
    const total = closeVisit(state);
    if (state.step === 2) {
      // T7 D7 MISS loads 3 + 2 = 5, so three T20 after it are worth 180 × 5 = 900.
      state.events.push({ t: 'scored', num, mult, total, worth: total * mult });
      nextNumber(state, total * mult);
    } else if (mult) {
      state.step = 2;
      state.events.push({ t: 'loaded', mult });
    } else {
      state.events.push({ t: 'zero', num });
      nextNumber(state, 0);
    }
  },
  result: ({ scores }) => ({ value: sum(scores), better: 'high', text: `${grouped(sum(scores))} points` }),
};
