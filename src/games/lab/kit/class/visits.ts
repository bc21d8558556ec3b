// How a class game's rules go from dart to dart. All of it changes the step's own copy of the state.
import { VISIT_DARTS } from '../../../../common/dart';
import { LabCommon, type Rng } from '../../../show/common';
import type { GameAction, LabDart, LabState } from '../types';
import { type ClassState, callTeam, dartThrower } from './teams';

/** A dart of a visit. */
export interface Thrown {
  dart: LabDart;
  /** "T20", "NOT THROWN". */
  label: string;
  /** The child whose dart it is. */
  thrower: number;
  /** Nobody has thrown it, so it counts as a miss. */
  skipped: boolean;
}

interface VisitRules<State> {
  /** Counts the dart in `visitDart`, too. */
  take(state: State, thrown: Thrown, random: Rng): void;
  endVisit(state: State, random: Rng): void;
}

/** Lends the state's source of chance to a step. */
export function withChance<State extends ClassState>(state: State, step: (random: Rng) => void): State {
  const random = LabCommon.rng(state.seed);
  step(random);
  state.seed = random.seed();
  return state;
}

const throwOf = (state: ClassState, dart: LabDart | null): Thrown => ({
  dart: dart ?? { segment: 0, multiplier: 0 },
  label: dart ? LabCommon.label(dart) : 'NOT THROWN',
  thrower: dartThrower(state) ?? 1,
  skipped: !dart,
});

/** The rules' `reduce`: a dart, or "next", which ends the visit with darts that nobody has thrown. */
export const byVisits =
  <State extends ClassState & Pick<LabState, 'events'>>({ take, endVisit }: VisitRules<State>) =>
  (before: State, action: GameAction): State => {
    if (before?.over !== false || (action?.type !== 'dart' && action?.type !== 'next')) return before;
    const state = LabCommon.clone<State>({ ...before, events: [] });
    return withChance(state, (random) => {
      if (action.type === 'dart') take(state, throwOf(state, LabCommon.norm(action.dart)), random);
      else while (state.visitDart < VISIT_DARTS) take(state, throwOf(state, null), random);
      if (state.visitDart >= VISIT_DARTS) endVisit(state, random);
    });
  };

export const isLastTeam = ({ team, players }: ClassState): boolean => team === players.length - 1;

/** The next team in seat order. Answers whether that opens a round. */
export function callNext(state: ClassState): boolean {
  const opensRound = isLastTeam(state);
  if (opensRound) state.round++;
  callTeam(state, opensRound ? 0 : state.team + 1);
  return opensRound;
}
