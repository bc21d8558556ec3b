/*
 * Runs a race in which darts move horses: from a state and a dart it makes a new state with
 * events, and leaves the old state unchanged. `play` measures the dart with `advance`, then keeps
 * the visit open, grants another one or passes the turn through `passTurn`. When `passTurn` finds
 * nobody left to throw, or the first horse home is to end the race, `endRace` takes over, and the
 * phase turns to 'over' only in its delayed step.
 */
import { BULL, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { withPlaces } from '../../../common/places';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type PageDart, type Step } from '../frame/types';
import { BULLSEYE_STEP, type Entry, type Event, OUTER, type Runner, STEPS, type State } from './state';

/** Long enough to see the last horse home, whatever was still to be shown. */
const RESULTS_AFTER_MS = 3400;

type Move = Step<State, Event>;
type Rules = Pick<State, 'finish' | 'ends'>;

export const HORSES = [
  'Treble Trouble',
  'Double Top',
  'Bullseye Bob',
  'Plix Rocket',
  'Checkout Charlie',
  'Arrows Express',
  'Madhouse Mo',
  'Shanghai Lil',
] as const;

/** The number to hit, "OUTER" or "BULL"; "FINISHED" across the line. */
export function stepLabel(step: number): string {
  if (step < OUTER) return String(step);
  return { [OUTER]: 'OUTER', [BULLSEYE_STEP]: 'BULL' }[step] ?? 'FINISHED';
}

/** How many steps a dart moves a horse on. */
export function advance(pos: number, { segment, multiplier }: PageDart, finish: State['finish']): number {
  if (pos >= STEPS) return 0;
  // On OUTER both parts of the bull count; past it only the inner one does. Either way it is one
  // step, whatever the multiplier.
  if (pos >= OUTER) return segment === BULL && (pos === OUTER || multiplier === 2) ? 1 : 0;
  if (segment !== pos) return 0;
  const reached = Math.min(STEPS, pos + multiplier);
  // With the 'bull' finish a horse that lands exactly on OUTER is put on BULLSEYE_STEP, and the
  // skipped step counts in the result. Otherwise a treble 5 from 5 reaches 8 and gives 3.
  return (finish === 'bull' && reached === OUTER ? BULLSEYE_STEP : reached) - pos;
}

export const lobby = (): State => ({
  phase: 'setup',
  finish: 'outer',
  ends: 'round',
  runners: [],
  cur: 0,
  darts: [],
  round: 1,
  finishers: [],
  endRound: null,
});

export function begin(players: readonly string[], horses: readonly string[], rules: Rules): Move {
  const runners = players.map((player, seat) => ({ player, horse: at(horses, seat), pos: 1, darts: 0 }));
  // The order of the spreads matters: `rules` must come after `lobby()`, or its default finish and
  // ending would win.
  return { state: { ...lobby(), ...rules, phase: 'play', runners }, events: [{ type: 'off', seat: 0 }] };
}

export function aim({ runners, cur }: State): TurnHint | null {
  const { pos } = at(runners, cur);
  if (pos >= STEPS) return null;
  if (pos >= OUTER) return { seat: cur, aim: { segment: BULL, multiplier: pos === OUTER ? 1 : 2 } };
  return { seat: cur, aim: { segment: pos, multiplier: 3 } };
}

/** Those home in the order they came in, then whoever is furthest, and of those whoever threw less. */
export function ranking({ runners, finishers }: State) {
  // A seat that isn't home has index -1, so 0 after the addition, and gets the huge number
  // instead. Two such seats differ by 0, which lets position and then darts decide.
  const home = (seat: number) => finishers.indexOf(seat) + 1 || Number.MAX_SAFE_INTEGER;
  return withPlaces(
    runners.map((runner, seat) => ({ ...runner, seat })),
    (a, b) => home(a.seat) - home(b.seat) || b.pos - a.pos || a.darts - b.darts,
  ).map(({ item, placed }) => ({ ...item, placed }));
}

/**
 * Needs at least one finisher, since both events name the first. The state returned at once keeps
 * its phase.
 */
function endRace(state: State, events: Event[]): Move {
  const step = (): Move => ({
    state: { ...state, phase: 'over' },
    events: [{ type: 'over', seat: at(state.finishers, 0) }],
  });
  const next = { pauseMs: RESULTS_AFTER_MS, lagMs: RESULTS_AFTER_MS, step };
  return { state, events: [...events, { type: 'race-over', seat: at(state.finishers, 0) }], visitEnded: true, next };
}

/** The next horse still running; none once the round in which the first came home is complete. */
function passTurn(state: State): Move | null {
  const { runners, endRound } = state;
  let { cur, round } = state;
  // At most one lap, ending with the current horse itself, so a lone runner gets its own next
  // visit.
  for (const _ of runners) {
    cur = (cur + 1) % runners.length;
    if (cur === 0) round++;
    // Checked after the wrap to seat 0 has raised the round. With three horses and `endRound` 3,
    // seat 2 still throws in round 3; then seat 0 would open round 4, and the race is over.
    if (endRound !== null && round > endRound) return null;
    if (at(runners, cur).pos < STEPS)
      return { state: { ...state, cur, round, darts: [] }, events: [{ type: 'next', seat: cur }] };
  }
  return null;
}

/**
 * Passes the turn at once, whereas `nextRunner` returns the thrower's state first and leaves the
 * passed turn to `next`.
 */
export function endVisit(state: State): Move {
  const passed = passTurn(state);
  return passed ? { ...passed, visitEnded: true } : endRace(state, []);
}

function nextRunner(state: State, events: Event[]): Move {
  const passed = passTurn(state);
  return passed ? { state, events, visitEnded: true, next: nextPlayer(() => passed) } : endRace(state, events);
}

const BEDS = ['SINGLE', 'DOUBLE', 'TREBLE'];

const shotName = (dart: PageDart): string =>
  dart.segment === BULL && dart.multiplier === 1 ? 'OUTER' : shotLabel(dart);

function entryOf(dart: PageDart, moved: boolean): Entry {
  // A dart that didn't move the horse becomes 'X' even if it hit a bed: treble 20 from 5 is one.
  // `play` relies on this to grant another visit.
  const kind = dart.segment === BULL ? 'B' : at(['S', 'D', 'T'] as const, dart.multiplier - 1);
  return { label: shotName(dart), kind: moved ? kind : 'X' };
}

export function play(before: State, dart: PageDart): Move {
  const { cur, finish, ends, round } = before;
  const { segment, multiplier } = dart;
  const steps = advance(at(before.runners, cur).pos, dart, finish);
  const runners = before.runners.map(
    (runner, seat): Runner => (seat === cur ? { ...runner, pos: runner.pos + steps, darts: runner.darts + 1 } : runner),
  );
  const crossed = at(runners, cur).pos >= STEPS;
  // A fresh object, so the assignments to `finishers` and `endRound` below don't reach `before`.
  const state: State = { ...before, runners, darts: [...before.darts, entryOf(dart, steps > 0)] };
  if (crossed) {
    state.finishers = [...before.finishers, cur];
    // Only the first horse home sets the last round; later ones leave it alone.
    state.endRound ??= round;
    const events: Event[] = [{ type: 'crossed', seat: cur, place: state.finishers.length }];
    return ends === 'first' ? endRace(state, events) : nextRunner(state, events);
  }
  const bull = multiplier === 2 ? 'BULLSEYE' : 'OUTER BULL';
  const bed = segment === BULL ? bull : `${BEDS[multiplier - 1]} ${segment}`;
  const events: Event[] = steps
    ? [{ type: 'gain', seat: cur, steps, bed, treble: multiplier === 3 }]
    : [{ type: 'miss', seat: cur }];
  if (state.darts.length < VISIT_DARTS) return { state, events };
  if (state.darts.some(({ kind }) => kind === 'X')) return nextRunner(state, events);
  // Every dart of the visit moved the horse, so the same seat throws again in the same round, with
  // an empty list of darts.
  const again: Move = { state: { ...state, darts: [] }, events: [{ type: 'again', seat: cur }] };
  return { state, events, visitEnded: true, next: nextPlayer(() => again) };
}
