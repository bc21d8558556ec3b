/*
 * The rules of golf on a dartboard, as functions that take a state and answer a new one. A dart
 * goes through `play`, which adds it to the visit; once the visit is over its result is written on
 * the card, and then either the turn passes or the round finishes. Both of those come as a sequel,
 * so the finished visit can stay on show. States are copied and never changed, which is what lets
 * an undo go back to an earlier one.
 */
import { shotLabel } from '../../../common/dart';
import { at } from '../../../common/lists';
import { sum } from '../../../common/numbers';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type PageDart, type Step } from '../frame/types';
import type { Event, Rel, State } from './state';

const RESULTS_AFTER_MS = 2200;
const EAGLE = -2;
const DOUBLE_BOGEY = 2;

export const STROKES: Record<Rel, { name: string; tone: string }> = {
  [-2]: { name: 'EAGLE', tone: 'eagle' },
  [-1]: { name: 'BIRDIE', tone: 'birdie' },
  0: { name: 'PAR', tone: 'par' },
  1: { name: 'BOGEY', tone: 'bogey' },
  2: { name: 'DOUBLE BOGEY', tone: 'double' },
};

type Move = Step<State, Event>;

/** "+1", "−2" or "0". */
export const signed = (strokes: number): string =>
  strokes > 0 ? `+${strokes}` : String(strokes).replace('-', '\u2212');

/** A total against par, which is "E" when level. */
export const totalText = (strokes: number): string => (strokes === 0 ? 'E' : signed(strokes));

/** What a dart comes to on a hole counted from 0. */
export const shotName = ({ ring, ...dart }: PageDart): string =>
  ring ? `S${dart.segment} ${ring === 'inner' ? 'in' : 'out'}` : shotLabel(dart);

/**
 * On hole index 6 the target is 7: T7 gives −2, D7 −1, an inner 7 gives 0, and an outer 7 or one
 * with no ring +1. Any other segment gives +2, whatever its multiplier.
 */
export function rel({ segment, multiplier, ring }: PageDart, hole: number): Rel {
  if (segment !== hole + 1) return DOUBLE_BOGEY;
  if (multiplier === 3) return EAGLE;
  if (multiplier === 2) return -1;
  return ring === 'inner' ? 0 : 1;
}

/** What a visit comes to; one without darts counts as if it had missed. */
export function counted({ darts, hole, rule }: Pick<State, 'darts' | 'hole' | 'rule'>): Rel {
  // A fresh array, so the sort below can't reorder anything in the state. It needs its comparator,
  // since the default order is by text and would put −1 before −2.
  const strokes = darts.map((dart) => rel(dart, hole));
  const taken = rule === 'last' ? strokes.at(-1) : strokes.sort((a, b) => a - b)[0];
  // Only an empty visit leaves this undefined. A par is 0 and has to survive, so `||` would not
  // do.
  return taken ?? DOUBLE_BOGEY;
}

/**
 * Cells not played yet add 0, so a running total reads as if they were pars.
 */
export const totals = ({ card }: State): number[] => card.map((row) => sum(row.map((strokes) => strokes ?? 0)));

/** The seats with the lowest total. */
export function leaders(state: State): number[] {
  // Equals all lead: totals of −3, −1 and −3 give seats 0 and 2. With no players the answer is
  // empty.
  const sums = totals(state);
  const best = Math.min(...sums);
  return sums.flatMap((score, seat) => (score === best ? [seat] : []));
}

const NOTHING_PLAYED = { count: 0, hole: 0, seat: 0, shots: [] };

export const lobby = (): State => ({
  phase: 'setup',
  names: [],
  holes: 9,
  dpd: 3,
  rule: 'best',
  hole: 0,
  cur: 0,
  darts: [],
  card: [],
  lastVisit: '',
  played: NOTHING_PLAYED,
});

export function begin(names: readonly string[], settings: Pick<State, 'holes' | 'dpd' | 'rule'>): Move {
  // One row for each seat and one cell for each hole. Null means not played, which 0 can't stand
  // for because it is a par.
  const card = names.map(() => Array<null>(settings.holes).fill(null));
  return { state: { ...lobby(), ...settings, phase: 'play', names, card }, events: [{ type: 'tee-off' }] };
}

export const aim = ({ cur, hole }: State): TurnHint => ({ seat: cur, aim: { segment: hole + 1, multiplier: 3 } });

function visitText(state: State, strokes: Rel): string {
  const { names, cur, hole, darts } = state;
  const labels = darts.map((dart) => shotName(dart)).join('  ') || 'no darts';
  const result = `${STROKES[strokes].name.toLowerCase()} (${signed(strokes)})`;
  return `${at(names, cur)} · hole ${hole + 1}: ${labels} → ${result}`;
}

/** Nothing beats an eagle, so it ends the visit. */
export const isVisitOver = ({ darts, dpd, hole }: Pick<State, 'darts' | 'dpd' | 'hole'>): boolean =>
  darts.length === dpd || darts.some((dart) => rel(dart, hole) === EAGLE);

/**
 * True for the last seat on the last hole: of two players over 9 holes, seat 1 at index 8.
 */
const isLast = ({ cur, names, hole, holes }: State): boolean => cur + 1 === names.length && hole + 1 === holes;

/** Writes the visit on the card. */
function scored(before: State): State {
  // Has to run before the turn passes, as it reads the seat, hole and darts of the visit that is
  // ending. The rows are rebuilt, so earlier states keep their own card.
  const strokes = counted(before);
  return {
    ...before,
    card: before.card.map((row, seat) =>
      row.map((cell, hole) => (seat === before.cur && hole === before.hole ? strokes : cell)),
    ),
    lastVisit: visitText(before, strokes),
  };
}

/** Gives the next seat or the next hole its turn. */
function passTurn({ cur, hole, ...state }: State): Move {
  // `played` is left alone here, so the last shots can still be drawn after the turn has gone on.
  if (cur + 1 < state.names.length) return { state: { ...state, hole, cur: cur + 1, darts: [] } };
  return { state: { ...state, hole: hole + 1, cur: 0, darts: [] }, events: [{ type: 'new-hole' }] };
}

/**
 * The card is already full in the state answered now, but the phase stays "play" and the darts
 * stay up until the step runs.
 */
function finishRound(state: State, events: Event[] = []): Move {
  const step = (): Move => ({ state: { ...state, phase: 'over', darts: [] }, events: [{ type: 'over' }] });
  const next = { pauseMs: RESULTS_AFTER_MS, lagMs: RESULTS_AFTER_MS, step };
  return { state, events, visitEnded: true, next };
}

/**
 * Passes the turn at once, where `play` leaves that to a sequel. Only the round's last visit
 * waits, for its results.
 */
export function endVisit(before: State): Move {
  const state = scored(before);
  return isLast(state) ? finishRound(state) : { ...passTurn(state), visitEnded: true };
}

export function play(before: State, dart: PageDart): Move {
  const { hole, cur: seat, played } = before;
  const strokes = rel(dart, hole);
  const darts = [...before.darts, dart];
  // A visit's first dart starts the list over. After shots of 0 and −1, a third dart at +2 makes
  // [0, −1, 2], and the next player's eagle makes [−2].
  const shots = darts.length > 1 ? [...played.shots, strokes] : [strokes];
  // The hole and seat are noted with the shot because the state's own move on when the turn
  // passes.
  const thrown: State = { ...before, darts, played: { count: played.count + 1, hole, seat, shots } };
  const events: Event[] = [{ type: 'stroke', rel: strokes, label: shotName(dart) }];
  if (!isVisitOver(thrown)) return { state: thrown, events };
  const state = scored(thrown);
  if (isLast(state)) return finishRound(state, events);
  return { state, events, visitEnded: true, next: nextPlayer(() => passTurn(state)) };
}

/** The last shot has been played, and only has to be seen out. */
export const isComplete = ({ card }: State): boolean =>
  card.length > 0 && card.every((row) => row.every((cell) => cell !== null));
