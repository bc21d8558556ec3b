/*
 * Scores 33, 66 or 99 darts at one chosen number, with trebles or doubles as an optional limit on
 * what counts. `init` turns the options into state, `dart` adds up the score, and `endVisit`
 * finishes the go once the darts used reach the limit.
 */
import { BULL } from '../../../common/dart';
import { range } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import {
  closeVisit,
  countDart,
  type DrillRules,
  dartsLeftInVisit,
  finish,
  type Go,
  marksIn,
  newGo,
  option,
} from './frame';
import { doubleLabel, numberLabel } from './labels';

export const T9_NUMBERS = [...range(1, 20).reverse(), BULL];
export const T9_DARTS = [33, 66, 99] as const;
export const T9_MODES = ['all', 'trebles', 'doubles'] as const;
type RingMode = (typeof T9_MODES)[number];

/** The one multiplier that counts in each mode. */
export const ONLY_RING = { all: undefined, trebles: 3, doubles: 2 };

export interface Target99 extends Go<'target99'> {
  num: number;
  limit: number;
  mode: RingMode;
  /** Darts given up included. */
  used: number;
  score: number;
  /** Darts that scored. */
  hits: number;
}

/** The bull has no treble. */
export const playableMode = (num: number, mode: RingMode): RingMode =>
  num === BULL && mode === 'trebles' ? 'all' : mode;

export function targetLabel({ num, mode }: Target99): string {
  if (mode === 'trebles') return `T${num}`;
  return mode === 'doubles' ? doubleLabel(num) : numberLabel(num);
}

/**
 * In 'all' the marks are the score, so a dart of 3 marks gives 3. The same dart gives 1 in trebles
 * and 0 in doubles, as those modes count hits.
 */
function val({ num, mode }: Target99, dart: Hit): number {
  const marks = marksIn(dart, num);
  return mode === 'all' ? marks : Number(marks === ONLY_RING[mode]);
}

export const target99: DrillRules<Target99> = {
  init(opts, at) {
    const num = option(opts.num, T9_NUMBERS, 20);
    const limit = option(opts.darts, T9_DARTS, 99);
    const mode = playableMode(num, option(opts.mode, T9_MODES, 'all'));
    return { ...newGo('target99', at), num, limit, mode, used: 0, score: 0, hits: 0 };
  },
  dart(state, dart) {
    const value = val(state, dart);
    countDart(state, dart, value);
    state.score += value;
    state.used++;
    if (value) state.hits++;
  },
  endVisit(state) {
    // Darts not thrown are spent too: one dart and then Next visit uses up 3. They are counted
    // before `closeVisit` ends the visit they belong to.
    state.used += dartsLeftInVisit(state);
    closeVisit(state);
    if (state.used >= state.limit) finish(state);
  },
  result: (state) => ({
    value: state.score,
    better: 'high',
    text: `${state.score} points · ${targetLabel(state)} · ${state.limit} darts`,
  }),
};
