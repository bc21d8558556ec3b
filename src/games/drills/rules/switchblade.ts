/*
 * Scores a go of seven rounds: two darts at 20, then one at the round's own number from `SB`.
 * `dart` adds the points for the current aim, and `endVisit` stores the round and moves on.
 */
import { BULL } from '../../../common/dart';
import {
  closeVisit,
  countDart,
  current,
  type DrillRules,
  finish,
  type Go,
  newGo,
  pointsIn,
  pointsResult,
} from './frame';

/** The third dart's number in each round. */
export const SB = [20, 19, 18, 17, 16, 15, BULL];

export interface Switchblade extends Go<'switchblade'> {
  idx: number;
  score: number;
  /** Of the rounds played so far. */
  scores: number[];
}

/**
 * At `idx` 2 this is [20, 20, 18].
 */
export const aims = (state: Switchblade): number[] => [20, 20, current(SB, state.idx)];
export const nextAim = (state: Switchblade): number => current(aims(state), state.visit.length);

export const switchblade: DrillRules<Switchblade> = {
  init: (_, at) => ({ ...newGo('switchblade', at), idx: 0, score: 0, scores: [] }),
  dart(state, dart) {
    const value = pointsIn(dart, nextAim(state));
    countDart(state, dart, value);
    state.score += value;
  },
  endVisit(state) {
    state.scores.push(closeVisit(state));
    // After the bull round `idx` goes from 6 to 7, which finishes the go instead of announcing
    // another round.
    if (++state.idx === SB.length) finish(state);
    else state.events.push({ t: 'advance', idx: state.idx });
  },
  result: ({ score }) => pointsResult(score),
};
