/*
 * Adds up the points of a fixed number of darts. Each dart scores at once, while tons, maximums
 * and the end of the go are settled when its visit closes.
 */
import { MAX_VISIT, points, threeDartAverage } from '../../../common/dart';
import { closeVisit, type DrillRules, dartsLeftInVisit, finish, type Go, newGo, option, r1 } from './frame';

export const HIGH_SCORE_DARTS = [15, 30] as const;
export const TON = 100;

export interface HighScore extends Go<'highscore'> {
  limit: number;
  /** Darts given up included. */
  used: number;
  score: number;
  visits: number[];
  tons: number;
  max180: number;
}

/**
 * Given-up darts pull it down: 100 points over 15 used darts is 20.0, though five may have been
 * thrown.
 */
export const avg = (state: HighScore): number => r1(threeDartAverage(state.score, state.used));

export const highscore: DrillRules<HighScore> = {
  init: (opts, at) => ({
    ...newGo('highscore', at),
    limit: option(opts.darts, HIGH_SCORE_DARTS, 30),
    used: 0,
    score: 0,
    visits: [],
    tons: 0,
    max180: 0,
  }),
  dart(state, d) {
    state.visit.push({ d, v: points(d) });
    state.score += points(d);
    state.used++;
  },
  endVisit(state) {
    // Comes before closeVisit, which empties the visit that the count is taken from. One dart and
    // "next" spends two more; a full visit adds 0.
    state.used += dartsLeftInVisit(state);
    const worth = closeVisit(state);
    state.visits.push(worth);
    if (worth >= TON) state.tons++;
    if (worth === MAX_VISIT) {
      state.max180++;
      state.events.push({ t: 'max' });
    }
    state.events.push({ t: 'scored', worth });
    if (state.used >= state.limit) finish(state);
  },
  result: (state) => ({
    value: state.score,
    better: 'high',
    text: `${state.score} in ${state.limit} · ${avg(state).toFixed(1)} avg`,
  }),
};
