/*
 * Deals thirty checkouts, one from each band in ten rounds, with a single visit for each. The
 * targets are all drawn in init, so later steps need no chance. A checkout, a bust and a spent
 * visit all end in closeAttempt, which records the attempt and sets up the next.
 */
import { isFiniteNumber } from '../../../common/guard';
import { range } from '../../../common/numbers';
import { mulberry32 } from '../../../common/random';
import { closeVisit, current, type DrillRules, finish, type Go, newGo, throwAtFinish } from './frame';

/** Each band holds the ten odd numbers from its base up. */
export const RC_BANDS = [
  [21, 'EASY'],
  [41, 'MEDIUM'],
  [61, 'HARD'],
] as const;
export const RC_ROUNDS = 10;

export interface RandomCheckout extends Go<'randomco'> {
  seed: number | null;
  targets: number[];
  idx: number;
  rem: number;
  /** Of the attempts so far. */
  results: boolean[];
  score: number;
}

/**
 * The targets lie in band order, so index 4 is the MEDIUM one of round 2.
 */
export const band = ({ idx }: RandomCheckout): string => current(RC_BANDS, idx % RC_BANDS.length)[1];
export const round = ({ idx }: RandomCheckout): number => Math.min(RC_ROUNDS, Math.floor(idx / RC_BANDS.length) + 1);

/**
 * The cap at 9 holds even a source that returns 1 within its band: 21 + 2 × 9 = 39.
 */
const drawTargets = (next: () => number): number[] =>
  range(1, RC_ROUNDS).flatMap(() => RC_BANDS.map(([base]) => base + 2 * Math.min(9, Math.floor(next() * 10))));

const isSource = (value: unknown): value is () => number => typeof value === 'function';

function closeAttempt(state: RandomCheckout, ok: boolean): void {
  const target = current(state.targets, state.idx);
  state.results.push(ok);
  state.score += Number(ok);
  // Reads the length of the visit, so it must come before closeVisit.
  state.events.push(ok ? { t: 'checkout', target, darts: state.visit.length } : { t: 'fail', target });
  closeVisit(state);
  if (++state.idx === state.targets.length) finish(state);
  else state.rem = current(state.targets, state.idx);
}

export const randomco: DrillRules<RandomCheckout> = {
  init(opts, at) {
    const given = typeof opts.seed === 'string' ? Number(opts.seed) : opts.seed;
    const seed = isFiniteNumber(given) ? given : null;
    // A given source goes first, then the seed, then the start time. The number is cut to 32
    // unsigned bits and 0 becomes 1, so seeds 0 and 1 draw the same targets.
    const targets = drawTargets(isSource(opts.rng) ? opts.rng : mulberry32((seed ?? at) >>> 0 || 1));
    return { ...newGo('randomco', at), seed, targets, idx: 0, rem: current(targets, 0), results: [], score: 0 };
  },
  dart(state, dart) {
    const outcome = throwAtFinish(state, dart);
    if (outcome !== 'on') closeAttempt(state, outcome === 'checkout');
  },
  endVisit: (state) => closeAttempt(state, false),
  result: ({ score }) => ({ value: score, better: 'high', text: `${score} / 30 checkouts` }),
};
