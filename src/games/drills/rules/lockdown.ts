/*
 * Works down the doubles from 20 to 1 and on to the bull, where the fewest darts win. Each dart
 * records a hit or none, and a bullseye at the end finishes the go. When a visit closes, a hit
 * moves the player on, while a blank one costs a try and the last try drops the player back.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { percent, range } from '../../../common/numbers';
import { closeVisit, current, type DrillRules, finish, type Go, isDouble, newGo, option } from './frame';

export const DARTS_PER_DOUBLE = [3, 6, 9] as const;
export const HITS_TO_LOCK = [1, 2] as const;
export const LOCKDOWN_TARGETS = [...range(1, 20).reverse(), BULL];

export interface Lockdown extends Go<'lockdown'> {
  idx: number;
  /** The index of the locked double. */
  safe: number | null;
  /** Darts at a double before dropping back. */
  per: number;
  /** Hits in one visit that lock the double. */
  lock: number;
  /** Visits without a hit at this double. */
  tries: number;
  tally: { thrown: number; hit: number };
}

export const expert = ({ per, lock }: Pick<Lockdown, 'per' | 'lock'>): boolean => per === 3 && lock === 2;
export const doubleAt = (idx: number): number => current(LOCKDOWN_TARGETS, idx);
export const visitsAllowed = (state: Lockdown): number => state.per / VISIT_DARTS;
export const pct = ({ tally }: Lockdown): number => percent(tally.hit, tally.thrown);

function moveOn(state: Lockdown, hits: number): void {
  if (hits >= state.lock) {
    // Set before the index moves, so that the lock is on the double just hit.
    state.safe = state.idx;
    state.events.push({ t: 'lock', idx: state.idx });
  }
  state.idx++;
  state.tries = 0;
  state.events.push({ t: 'advance', idx: state.idx });
}

function blankVisit(state: Lockdown): void {
  // Counts this visit first: at nine darts a double, the first blank leaves 2, the second 1, and
  // the third drops.
  const left = visitsAllowed(state) - ++state.tries;
  if (left > 0) return void state.events.push({ t: 'again', idx: state.idx, left });
  // The locked double itself must be hit again, not the one after it. Without a lock the go is
  // back at D20.
  const to = state.safe ?? 0;
  state.events.push({ t: 'drop', to, from: state.idx });
  state.idx = to;
  state.tries = 0;
}

export const lockdown: DrillRules<Lockdown> = {
  init: (opts, at) => ({
    ...newGo('lockdown', at),
    idx: 0,
    safe: null,
    per: option(opts.per, DARTS_PER_DOUBLE, 3),
    lock: option(opts.lock, HITS_TO_LOCK, 2),
    tries: 0,
    tally: { thrown: 0, hit: 0 },
  }),
  dart(state, d) {
    const target = doubleAt(state.idx);
    const v = Number(isDouble(d, target));
    state.visit.push({ d, v });
    state.tally.thrown++;
    state.tally.hit += v;
    // Can end the go in mid-visit. Since reduce skips endVisit once a go is over, the index does
    // not move past the bull.
    if (v && target === BULL) finish(state);
  },
  endVisit(state) {
    const hits = closeVisit(state);
    if (hits) moveOn(state, hits);
    else blankVisit(state);
  },
  result: ({ darts }) => ({ value: darts, better: 'low', text: `${darts} darts` }),
};
