import { MAX_CHECKOUT } from '../../../common/checkout';
import { VISIT_DARTS } from '../../../common/dart';
import { closeVisit, type DrillRules, dartsLeftInVisit, finish, type Go, newGo, option, throwAtFinish } from './frame';

export const CLIMB_STARTS = [61, 81, 101, 121] as const;
export const DARTS_ALLOWED = [6, 9] as const;
const ATTEMPTS = 15;

export interface Climb extends Go<'climb'> {
  start: number;
  allowed: number;
  /** The number of this attempt, what is left of it, and what was left when the visit began. */
  target: number;
  rem: number;
  visitStart: number;
  /** Darts of this attempt, those given up included. */
  used: number;
  /** The last number finished in three darts or fewer: a failure drops back to it. */
  banked: number | null;
  highest: number | null;
  threeDart: number;
  /** The completed attempts. */
  done: { t: number; ok: boolean; darts: number; banked?: boolean }[];
}

const attemptAt = (target: number) => ({ target, rem: target, visitStart: target, used: 0 });

function nextAttempt(state: Climb, target: number): void {
  if (state.done.length >= ATTEMPTS || target > MAX_CHECKOUT) finish(state, { t: 'session' });
  else Object.assign(state, attemptAt(target));
}

function succeed(state: Climb): void {
  const { target, used: darts } = state;
  const banked = darts <= VISIT_DARTS;
  closeVisit(state);
  state.highest = Math.max(state.highest ?? 0, target);
  if (banked) {
    state.banked = target;
    state.threeDart++;
  }
  state.done.push({ t: target, ok: true, darts, banked });
  state.events.push({ t: 'checkout', target, darts, banked });
  nextAttempt(state, target + 1);
}

/** Closes a visit without a finish, and with it the attempt when its darts are spent. */
function fallShort(state: Climb): void {
  closeVisit(state);
  state.visitStart = state.rem;
  if (state.used < state.allowed) return;
  const back = state.banked ?? state.start;
  state.done.push({ t: state.target, ok: false, darts: state.used });
  state.events.push({ t: 'fail', target: state.target, back });
  nextAttempt(state, back);
}

export const climb: DrillRules<Climb> = {
  init(opts, at) {
    const start = option(opts.start, CLIMB_STARTS, 121);
    const allowed = option(opts.allowed, DARTS_ALLOWED, 6);
    const record = { banked: null, highest: null, threeDart: 0, done: [] };
    return { ...newGo('climb', at), start, allowed, ...attemptAt(start), ...record };
  },
  dart(state, dart) {
    state.used++;
    const outcome = throwAtFinish(state, dart);
    if (outcome === 'bust') state.rem = state.visitStart;
    if (outcome === 'checkout') succeed(state);
    else if (outcome === 'bust' || state.used >= state.allowed) fallShort(state);
  },
  endVisit(state) {
    state.used = Math.min(state.allowed, state.used + dartsLeftInVisit(state));
    fallShort(state);
  },
  result: ({ highest }) => ({
    value: highest ?? 0,
    better: 'high',
    text: highest ? `Highest ${highest}` : 'No checkout',
  }),
};
