/*
 * Holds the rules of round the clock as pure functions over a state that is replaced, not altered.
 * throwDart judges a dart against the thrower's target, moves that player on and, when the visit
 * is over, lets endVisit pass the turn or close the round. The standings can be worked out from
 * any state.
 */
import { BULLSEYE, VISIT_DARTS } from '../../common/dart';
import { at } from '../../common/lists';
import { withPlaces } from '../../common/places';
import type { Hit } from '../../contract/dart';

/**
 * The order carries meaning: aimAt takes a mode's position plus one as the multiplier, so Trebles
 * at index 2 gives 3.
 */
export const MODES = ['Singles', 'Doubles', 'Trebles'] as const;
export type Mode = (typeof MODES)[number];

/** The target after 20. */
export const BULL_TARGET = 21;

export interface Player {
  name: string;
  /**
   * Runs from 1 to 21 and stays at 21 once the bull is hit; `done` tells the two cases apart.
   */
  target: number;
  darts: number;
  done: boolean;
}

export interface ClockState {
  mode: Mode;
  players: readonly Player[];
  cur: number;
  visit: readonly { dart: Hit; hit: boolean }[];
  lastVisit: ClockState['visit'];
  round: number;
  /** Somebody has hit the bull: this round is the last. */
  closing: boolean;
  over: boolean;
}

export interface Step {
  state: ClockState;
  visitEnded: boolean;
  /** The thrower after this dart, and whether it hit. */
  player: Player;
  hit: boolean;
}

export function newGame(names: readonly string[], mode: Mode): ClockState {
  const players = names.map((name) => ({ name, target: 1, darts: 0, done: false }));
  return { mode, players, cur: 0, visit: [], lastVisit: [], round: 1, closing: false, over: false };
}

export const thrower = (state: ClockState): Player => at(state.players, state.cur);

export function aimAt(target: number, mode: Mode): Hit {
  return target === BULL_TARGET ? BULLSEYE : { segment: target, multiplier: MODES.indexOf(mode) + 1 };
}

/**
 * In Singles the segment is enough, so T7 counts for 7 and the outer bull for the bull. The other
 * modes also compare the multiplier, and at the bull both want the bullseye.
 */
function counts(dart: Hit, target: number, mode: Mode): boolean {
  const aim = aimAt(target, mode);
  return dart.segment === aim.segment && (mode === 'Singles' || dart.multiplier === aim.multiplier);
}

/** Nobody throws again after finishing: the first finish makes its round the last. */
function endVisit(state: ClockState): ClockState {
  const next = { ...state, visit: [], lastVisit: state.visit };
  if (state.cur + 1 < state.players.length) return { ...next, cur: state.cur + 1 };
  // Reached after the last seat only, so a finish by seat 0 still leaves the later seats their
  // turn in that round.
  return state.closing ? { ...next, over: true } : { ...next, cur: 0, round: state.round + 1 };
}

export function throwDart(state: ClockState, dart: Hit): Step {
  const before = thrower(state);
  const hit = counts(dart, before.target, state.mode);
  const done = hit && before.target === BULL_TARGET;
  const player = { ...before, darts: before.darts + 1, done, target: before.target + (hit && !done ? 1 : 0) };
  // The thrower is found by identity, so `before` must be the very object from the list. `closing`
  // stays true once set.
  const next = {
    ...state,
    players: state.players.map((other) => (other === before ? player : other)),
    visit: [...state.visit, { dart, hit }],
    closing: state.closing || done,
  };
  // A finish ends the visit even on its first or second dart.
  const visitEnded = done || next.visit.length === VISIT_DARTS;
  return { state: visitEnded ? endVisit(next) : next, visitEnded, player, hit };
}

/** Finishers by fewest darts, then the others by how far they got. */
export function standings(state: ClockState): (Player & { seat: number; placed: number })[] {
  const seated = state.players.map((player, seat) => ({ ...player, seat }));
  // The dart count also separates unfinished players on the same target: fewer darts come first.
  return withPlaces(seated, (a, b) => Number(b.done) - Number(a.done) || b.target - a.target || a.darts - b.darts).map(
    ({ item, placed }) => ({ ...item, placed }),
  );
}
