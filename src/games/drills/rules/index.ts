/*
 * Puts the drills behind one set of calls, so that a caller needs a drill's key and none of its
 * rules. A state comes from init, goes through reduce one action at a time and is read by result;
 * its game field leads back to the rules that made it. The rules write to a clone, so the caller's
 * state stays as it was.
 */
import { isMiss, MISS, VISIT_DARTS, worthMost } from '../../../common/dart';
import type { Hit } from '../../../contract/dart';
import { assessment } from './assessment';
import { bigdoubles } from './bigdoubles';
import { bobs27 } from './bobs27';
import { bullrun } from './bullrun';
import { climb } from './climb';
import type { DrillOptions, DrillResult, DrillRules } from './frame';
import { highscore } from './highscore';
import { leveltest } from './leveltest';
import { lockdown } from './lockdown';
import { pairs } from './pairs';
import { powerplay } from './powerplay';
import { randomco } from './randomco';
import { switchblade } from './switchblade';
import { target99 } from './target99';
import { trebles } from './trebles';

const GAMES = {
  lockdown,
  climb,
  bullrun,
  powerplay,
  pairs,
  leveltest,
  bobs27,
  bigdoubles,
  switchblade,
  highscore,
  target99,
  trebles,
  randomco,
  assessment,
};

export type DrillKey = keyof typeof GAMES;
export type DrillState<Key extends DrillKey = DrillKey> = ReturnType<(typeof GAMES)[Key]['init']>;
export type DrillAction = { type: 'dart'; dart: Hit; at: number } | { type: 'next' | 'tick'; at: number };

/** In the hub's order. */
export const DRILL_KEYS = Object.keys(GAMES) as DrillKey[];

/**
 * TypeScript lets this widening through because DrillRules declares its members as methods; the
 * state handed to the rules must still be one of the same game.
 */
const rulesOf = (game: DrillKey): DrillRules<DrillState> => GAMES[game];

export const init = (game: DrillKey, opts: DrillOptions = {}, at = 0): DrillState => rulesOf(game).init(opts, at);

export const result = (state: DrillState): DrillResult => rulesOf(state.game).result(state);

/** False when the drill refuses the action. */
function apply(state: DrillState, action: DrillAction): boolean {
  const rules = rulesOf(state.game);
  switch (action.type) {
    case 'dart':
      state.darts++;
      rules.dart(state, { ...(isMiss(action.dart) ? MISS : action.dart) }, action.at);
      // A drill that closed the visit itself, as the climb does on a bust, has an empty one here,
      // so endVisit does not run twice for the same darts.
      if (!state.over && state.visit.length === VISIT_DARTS) rules.endVisit(state, action.at);
      return true;
    case 'next':
      if (!state.visit.length) return false;
      rules.endVisit(state, action.at);
      return true;
    case 'tick':
      return rules.tick?.(state, action.at) ?? false;
  }
}

/** The next state, or the very same one when the action is refused. */
export function reduce(state: DrillState, action: DrillAction): DrillState {
  if (state.over) return state;
  const next = structuredClone(state);
  next.events = [];
  if (!apply(next, action)) return state;
  if (next.over) next.endedAt = action.at;
  return next;
}

/** The reading of one dart that the drill itself counts highest. */
export const bestReading = (state: DrillState, readings: readonly Hit[]): number | null =>
  worthMost(readings, (dart) => {
    // Tries the dart on a clone. If it closed the visit, its value is the last one in lastVisit.
    const { visit, lastVisit } = reduce(state, { type: 'dart', dart, at: state.startedAt });
    return (visit.at(-1) ?? lastVisit.at(-1))?.v ?? 0;
  });
