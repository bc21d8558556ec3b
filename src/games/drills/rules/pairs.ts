import { clock } from '../../../common/wording';
import { closeVisit, current, type DrillRules, finish, type Go, newGo } from './frame';

export const PAIRS = [20, 19, 18, 17, 16, 15];
export const MARKS_TO_CLEAR = 3;

export interface Pairs extends Go<'pairs'> {
  idx: number;
  marks: number[];
  /** The time of the first dart. */
  clockFrom: number | null;
  /** In ms, once all six are cleared. */
  time: number | null;
}

/** The ms on the clock, which waits for the first dart and stands still after the last. */
export const elapsed = (state: Pairs, at: number): number => state.time ?? Math.max(0, at - (state.clockFrom ?? at));

export const pairs: DrillRules<Pairs> = {
  init: (_, at) => ({ ...newGo('pairs', at), idx: 0, marks: PAIRS.map(() => 0), clockFrom: null, time: null }),
  dart(state, d, at) {
    state.clockFrom ??= at;
    state.visit.push({ d, v: Number(d.segment === current(PAIRS, state.idx)) });
  },
  endVisit(state, at) {
    const num = current(PAIRS, state.idx);
    const add = closeVisit(state) - 1;
    if (add < 1) return;
    const marks = Math.min(MARKS_TO_CLEAR, current(state.marks, state.idx) + add);
    state.marks[state.idx] = marks;
    state.events.push({ t: 'mark', num, add });
    if (marks < MARKS_TO_CLEAR) return;
    state.events.push({ t: 'cleared', num });
    if (++state.idx < PAIRS.length) return;
    state.time = elapsed(state, at);
    finish(state, { t: 'finish', time: state.time });
  },
  result: ({ time }) => ({ value: time ?? 0, better: 'low', text: clock(time ?? 0) }),
};
