/*
 * Runs a four-round test: 30 scoring darts, a visit at each of ten doubles, three visits at each
 * of six finishes, and a visit at each number from 15 to 20. Darts and visit ends are passed to
 * the handlers of the round in play, which add to that round's slot in `parts` and move on through
 * beginRound. The last visit of round 4 finishes the go, and the result is the sum of the four
 * slots.
 */
import { BULL, points, threeDartAverage } from '../../../common/dart';
import { range, sum } from '../../../common/numbers';
import {
  closeVisit,
  countDart,
  current,
  type DrillRules,
  dartsLeftInVisit,
  finish,
  type Go,
  isDouble,
  marksIn,
  newGo,
  pointsResult,
  r1,
  throwAtFinish,
} from './frame';

export const SCORING_DARTS = 30;
export const A_DBL = [2, 4, 8, 10, 12, 14, 16, 18, 20, BULL];
export const A_FIN = [25, 42, 48, 56, 65, 72];
export const VISITS_A_FINISH = 3;
export const A_SH = range(15, 20);

type AssessmentRound = 1 | 2 | 3 | 4;

export interface Assessment extends Go<'assessment'> {
  /** Scoring, doubles, finishes, Shanghai. */
  round: AssessmentRound;
  /**
   * The place in A_DBL, A_FIN or A_SH, depending on the round; round 1 has no list and leaves it
   * at 0.
   */
  idx: number;
  /** Round 1: its darts, those given up included, and their points. */
  used: number;
  r1total: number;
  /** The points of each round so far; round 1 stands at its 3-dart average. */
  parts: [number, number, number, number];
  /** Round 2: the hits at each double played. */
  r2: number[];
  /** Round 3: for each finish, 1 or 0 for each visit played; the visit in play and its points left. */
  grid: number[][];
  att: number;
  rem: number;
  /** Round 4: the marks in each number played. */
  r4: number[];
}

/**
 * An average and three plain counts are added as they stand: 45.3, 4, 7 and 12 make 68.3.
 */
export const total = (state: Assessment): number => r1(sum(state.parts));

function beginRound(state: Assessment, round: AssessmentRound): void {
  state.round = round;
  state.idx = 0;
  state.events.push({ t: 'stage', round });
}

/**
 * Works the average out afresh, so `r1total` must be up to date first. With 60 points from two
 * darts it reads 90; giving up the third dart spends it for nothing and brings it down to 60.
 */
function spendScoringDarts(state: Assessment, darts: number): void {
  state.used += darts;
  state.parts[0] = r1(threeDartAverage(state.r1total, state.used));
}

/**
 * Ends one visit at a finish, won or lost. The result and event are stored before `idx` moves, so
 * that they belong to the finish just played.
 */
function closeAttempt(state: Assessment, ok: boolean): void {
  closeVisit(state);
  current(state.grid, state.idx).push(Number(ok));
  state.parts[2] += Number(ok);
  state.events.push({ t: ok ? 'checkout' : 'fail', target: current(A_FIN, state.idx) });
  // Runs 0, 1, 2 and back to 0, and the wrap moves on to the next finish. A checkout doesn't skip
  // the visits that remain at the same finish.
  state.att = (state.att + 1) % VISITS_A_FINISH;
  if (state.att === 0) state.idx++;
  state.rem = current(A_FIN, state.idx);
  if (state.idx === A_FIN.length) beginRound(state, 4);
}

const ROUNDS: Record<AssessmentRound, Pick<DrillRules<Assessment>, 'dart' | 'endVisit'>> = {
  1: {
    dart(state, d) {
      state.visit.push({ d, v: points(d) });
      state.r1total += points(d);
      spendScoringDarts(state, 1);
    },
    endVisit(state) {
      // Unthrown darts are counted while the visit is still open, before closeVisit ends it.
      spendScoringDarts(state, dartsLeftInVisit(state));
      closeVisit(state);
      if (state.used >= SCORING_DARTS) beginRound(state, 2);
    },
  },
  2: {
    dart(state, dart) {
      const hit = Number(isDouble(dart, current(A_DBL, state.idx)));
      countDart(state, dart, hit);
      state.parts[1] += hit;
    },
    endVisit(state) {
      state.r2.push(closeVisit(state));
      if (++state.idx === A_DBL.length) beginRound(state, 3);
    },
  },
  3: {
    dart(state, dart) {
      const outcome = throwAtFinish(state, dart);
      // A checkout or a failed throw closes the visit at once, whatever darts remain; only 'on'
      // lets it continue.
      if (outcome !== 'on') closeAttempt(state, outcome === 'checkout');
    },
    // Reaching the end of the visit here means there was no checkout, so it counts as a failed
    // attempt.
    endVisit: (state) => closeAttempt(state, false),
  },
  4: {
    dart(state, dart) {
      const marks = marksIn(dart, current(A_SH, state.idx));
      countDart(state, dart, marks);
      state.parts[3] += marks;
    },
    endVisit(state) {
      state.r4.push(closeVisit(state));
      if (++state.idx === A_SH.length) finish(state);
    },
  },
};

export const assessment: DrillRules<Assessment> = {
  init: (_, at) => ({
    ...newGo('assessment', at),
    round: 1,
    idx: 0,
    used: 0,
    r1total: 0,
    parts: [0, 0, 0, 0],
    r2: [],
    grid: A_FIN.map(() => []),
    att: 0,
    rem: current(A_FIN, 0),
    r4: [],
  }),
  dart: (state, dart, at) => ROUNDS[state.round].dart(state, dart, at),
  endVisit: (state, at) => ROUNDS[state.round].endVisit(state, at),
  // `parts` is copied so that the result doesn't share its array with the live state.
  result: (state) => ({ ...pointsResult(total(state)), parts: [...state.parts] }),
};
