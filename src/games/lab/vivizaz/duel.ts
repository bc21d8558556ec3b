// Questions about the duel being played. Nothing here changes it.
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { LabCommon } from '../../show/common';
import type { LabDart } from '../kit/types';
import type { Duel, How, Options, Ring, Side, VivizazState } from './state';

/**
 * The bound that decide relies on: no dart may score more than this before doubling.
 */
const BEST_DART = 60;

export const doubles = ({ decomp, visits }: Options): boolean => decomp === 'on' && visits === 2;

export const countsDouble = (opts: Options, visit: number): boolean => visit === 2 && doubles(opts);

/**
 * With head 10 and cap 25, a reign of 2 gives 20 and a reign of 3 gives 25, not 30. A reign of 0
 * gives nothing.
 */
export const headStart = ({ cap, head }: Options, reign: number): number => (reign ? Math.min(cap, head * reign) : 0);

export function ringOf(dart: unknown): Ring {
  const { segment, multiplier }: LabDart = LabCommon.norm(dart);
  if (!segment) return 'miss';
  if (segment === BULL) return multiplier === 2 ? 'bull' : 'outer';
  return multiplier === 1 ? 'single' : multiplier === 2 ? 'double' : 'treble';
}

/**
 * The visit at `turn` still counts as to come, even when some of its darts are thrown.
 */
const isThrough = ({ order, turn }: Duel, side: Side): boolean => !order.some(([of], at) => at >= turn && of === side);

/**
 * Counts whole visits from `turn` on, then takes off the darts already thrown if the current visit
 * is this side's own.
 */
function dartsLeft({ order, turn, vdart }: Duel, side: Side): number {
  const visits = order.filter(([of], at) => at >= turn && of === side).length;
  return visits * VISIT_DARTS - (order[turn]?.[0] === side ? vdart : 0);
}

/** What side 0 still has to score once side 1 is through. */
export function needs({ phase, duel }: VivizazState): { name: string; need: number; darts: number } | null {
  if (phase !== 'duel' || !duel || !isThrough(duel, 1)) return null;
  const { scores, names, mode } = duel;
  // Level scores are not enough for a vacant title, hence the extra point: at 100 against 120 side
  // 0 needs 21 there, but 20 in the other mode.
  const behind = scores[1] - scores[0] + (mode === 'vacant' ? 1 : 0);
  return { name: names[0], need: Math.max(0, behind), darts: dartsLeft(duel, 0) };
}

/** The visit being thrown. In sudden death `visit` is 0 and `tb` the round. */
export function visitInfo({ phase, duel, opts }: VivizazState) {
  if (!duel) return null;
  const { tb, order, turn } = duel;
  if (phase === 'tb' && tb) {
    const side: Side = tb.i ? 0 : 1;
    return { side, visit: 0, tb: tb.round, x2: false, darts: [] };
  }
  // Once `turn` has run past the last visit, that last visit stays on show.
  const [side, visit] = order[turn] ?? order.at(-1) ?? [1, 1];
  return { side, visit, x2: countsDouble(opts, visit), darts: duel.darts[turn] ?? [], turn, of: order.length };
}

export const decompActive = ({ phase, duel, opts }: VivizazState): boolean =>
  phase === 'duel' && doubles(opts) && !!duel && duel.turn >= 2;

/**
 * 'level' comes up only for a vacant title with no darts left; null means that the duel is still
 * open.
 */
type Verdict = { winner: Side; how: How } | 'level' | null;

/** A duel ends as soon as its result is certain, which is never before side 1 is through. */
export function decide(duel: Duel, opts: Options): Verdict {
  if (!isThrough(duel, 1)) return null;
  const { mode, scores, order, turn, vdart } = duel;
  const left = dartsLeft(duel, 0);
  const behind = scores[1] - scores[0];
  // With no darts left the reason is 'end', whichever one was passed in.
  const early = (how: How): How => (left ? how : 'end');
  // Three darts left are worth at most 180, or 360 when doubled. The test is strict because a gap
  // of exactly that much can still be levelled.
  if (behind > left * BEST_DART * (doubles(opts) ? 2 : 1)) return { winner: 1, how: early('b') };
  if (mode === 'vacant') {
    if (behind < 0) return { winner: 0, how: early('ahead') };
    return left ? null : 'level';
  }
  // Needs a dart thrown in the last visit: a lead that stood before its first dart is reported as
  // the other reason.
  const inLastVisit = turn === order.length - 1 && vdart > 0;
  return behind <= 0 ? { winner: 0, how: early(inLastVisit ? 'a' : 'c') } : null;
}
