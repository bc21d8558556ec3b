/*
 * Counts trebles over eleven rounds, from 10 up to 20. `dart` gives 1 for a treble of the round's
 * number, else 0, and `endVisit` stores the round's count.
 */
import { range } from '../../../common/numbers';
import { closeVisit, countDart, current, type DrillRules, finish, type Go, marksIn, newGo } from './frame';

export const TREB = range(10, 20);

export interface Trebles extends Go<'trebles'> {
  idx: number;
  score: number;
  /** Trebles hit in each round played so far. */
  per: number[];
}

export const trebles: DrillRules<Trebles> = {
  init: (_, at) => ({ ...newGo('trebles', at), idx: 0, score: 0, per: [] }),
  dart(state, dart) {
    const hit = Number(marksIn(dart, current(TREB, state.idx)) === 3);
    countDart(state, dart, hit);
    state.score += hit;
  },
  endVisit(state) {
    state.per.push(closeVisit(state));
    if (++state.idx === TREB.length) finish(state);
  },
  // The 33 is eleven rounds of three darts; a change to `TREB` must change it too.
  result: ({ score }) => ({ value: score, better: 'high', text: `${score} / 33 trebles` }),
};
