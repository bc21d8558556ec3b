/*
 * Starts from 27 and goes through the doubles from 1 to 20 and then the bull. Hits are added to
 * the score dart by dart, while the penalty for a round without a hit waits for the end of the
 * visit. The go ends when the score falls below 0 or the targets run out.
 */
import { BULL } from '../../../common/dart';
import { range } from '../../../common/numbers';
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
import { doubleLabel } from './labels';

export const BOBS_TARGETS = [...range(1, 20), BULL];

export interface Bobs27 extends Go<'bobs27'> {
  idx: number;
  score: number;
  /** In this round. */
  hits: number;
  rounds: { label: string; hits: number; delta: number; score: number }[];
  /** The label of the round that went below 0. */
  bustAt: string | null;
}

/**
 * The worth is both the gain for each hit and the loss for a round without one: 10 at double 5, 50
 * at the bull.
 */
export function bobsTarget(state: Bobs27): { segment: number; label: string; worth: number } {
  const segment = current(BOBS_TARGETS, state.idx);
  return { segment, label: doubleLabel(segment), worth: 2 * segment };
}

export const bobs27: DrillRules<Bobs27> = {
  init: (_, at) => ({ ...newGo('bobs27', at), idx: 0, score: 27, hits: 0, rounds: [], bustAt: null }),
  dart(state, dart) {
    const { segment, worth } = bobsTarget(state);
    const hit = Number(isDouble(dart, segment));
    countDart(state, dart, hit * worth);
    state.hits += hit;
    state.score += hit * worth;
  },
  endVisit(state) {
    const { label, worth } = bobsTarget(state);
    const { hits } = state;
    // A visit total of 0 is falsy and turns into the penalty. At double 1, two hits give 4 and
    // none gives -2.
    const delta = closeVisit(state) || -worth;
    // Hits have already been added by `dart`, so only the penalty is applied here; adding `delta`
    // every time would count them twice.
    if (!hits) {
      state.score += delta;
      state.events.push({ t: 'miss', v: delta });
    }
    state.rounds.push({ label, hits, delta, score: state.score });
    state.hits = 0;
    // Exactly 0 plays on. Missing everything from the start gives 25, 21, 15, 7 and then -3, a
    // bust at double 5.
    if (state.score < 0) {
      state.bustAt = label;
      finish(state, { t: 'bust', at: label });
    } else if (++state.idx === BOBS_TARGETS.length) {
      finish(state, { t: 'finish', score: state.score });
    }
  },
  result: ({ bustAt, score }) =>
    bustAt ? { value: 0, better: 'high', text: `Bust at ${bustAt}`, bust: true } : pointsResult(score),
};
