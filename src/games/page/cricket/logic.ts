/*
 * Holds the rules as pure functions from a state to the next one, with events that say what there
 * is to show. A batter's visit is scored as a whole, less the base, while a bowler's darts each
 * take their wickets at once. The turn then passes, by itself after three darts or a side all out,
 * or by hand. A leg ends when the chaser passes the target or is all out, and the match when a
 * side has legs enough.
 */
import { BULL, BULLSEYE, points, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { sum } from '../../../common/numbers';
import { counted } from '../../../common/wording';
import type { Hit } from '../../../contract/dart';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type Step } from '../frame/types';
import type { Event, Seat, State, Terms } from './state';

/** So that the last wicket shows before the leg's result. */
const RESULT_AFTER_MS = 1400;

type Move = Step<State, Event>;

export const other = (seat: Seat): Seat => (seat ? 0 : 1);
/**
 * Innings 0 belongs to the side that bats first, innings 1 to the chaser.
 */
export const batter = ({ batFirst, innings }: State): Seat => (innings ? other(batFirst) : batFirst);
export const thrower = (state: State): Seat => (state.role === 'bat' ? batter(state) : other(batter(state)));
/**
 * The outer bull has multiplier 1 and the bullseye 2, which are also their wickets.
 */
export const wicketsOf = ({ segment, multiplier }: Hit): number => (segment === BULL ? multiplier : 0);
export const total = (darts: readonly Hit[]): number => sum(darts.map(points));
export const runsFor = ({ darts, base }: Pick<State, 'darts' | 'base'>): number => Math.max(0, total(darts) - base);
export const allOut = (state: State): boolean => state.wkts[batter(state)] >= state.wktLimit;
/**
 * Means something only in the second innings, when the first side's runs no longer grow.
 */
export const target = ({ runs, batFirst }: State): number => runs[batFirst] + 1;
export const needed = (state: State): number => Math.max(0, target(state) - state.runs[batter(state)]);
/**
 * Best of 3 takes 2 legs, best of 5 takes 3.
 */
export const legsToWin = ({ bestOf }: Pick<State, 'bestOf'>): number => Math.ceil(bestOf / 2);
/** "57/2". */
export const scoreOf = ({ runs, wkts }: State, seat: Seat): string => `${runs[seat]}/${wkts[seat]}`;

/**
 * Makes a new pair, because earlier states are still held by films that have yet to show them.
 */
const added = (pair: readonly [number, number], seat: Seat, value: number): [number, number] =>
  seat ? [pair[0], pair[1] + value] : [pair[0] + value, pair[1]];

/**
 * What is not listed here outlives a leg: names, terms, legs won and the ball's count.
 */
const NEW_LEG = {
  phase: 'play',
  innings: 0,
  runs: [0, 0],
  wkts: [0, 0],
  role: 'bat',
  darts: [],
  lastVisit: '',
  legWinner: null,
} as const;

/**
 * The last match's ball is kept, so its count runs on into the next match.
 */
export const lobby = (terms: Terms, last: State | null): State => ({
  ...NEW_LEG,
  ...terms,
  phase: 'setup',
  names: [],
  legs: [0, 0],
  leg: 0,
  batFirst: terms.firstBat,
  ball: last?.ball ?? { count: 0, wickets: 0, runs: 0 },
});

export const begin = (names: readonly string[], terms: Terms, last: State | null): Move => ({
  state: { ...lobby(terms, last), phase: 'play', names },
  events: [{ type: 'leg' }],
});

export const nextLeg = (state: State): Move => ({
  state: { ...state, ...NEW_LEG, leg: state.leg + 1, batFirst: other(state.batFirst) },
  events: [{ type: 'leg' }],
});

/**
 * A null means that no dart is expected: the side is out and the pause before the result is
 * running.
 */
export function aim(state: State): TurnHint | null {
  // The dart that begins the next leg.
  if (state.phase === 'between') return { seat: other(state.batFirst), aim: { segment: 20, multiplier: 1 } };
  const { role } = state;
  if (role === 'bat') return { seat: thrower(state), aim: { segment: 20, multiplier: 3 }, part: role };
  return allOut(state) ? null : { seat: thrower(state), aim: BULLSEYE, part: role };
}

/**
 * Must be given the state before the hand-over, which clears the darts and changes the role that
 * it reads.
 */
function visitText(state: State): string {
  const { names, role, darts } = state;
  const labels = darts.map(shotLabel).join('  ') || 'no darts';
  const result =
    role === 'bat'
      ? `= ${total(darts)} → ${counted(runsFor(state), 'run')}`
      : `→ ${counted(sum(darts.map(wicketsOf)), 'wicket')}`;
  return `Last visit · ${at(names, thrower(state))}: ${labels} ${result}`;
}

/** The visit's line, and the other player's turn. With a side all out, that is the same one's, to bat. */
const handedOver = (state: State): State => ({
  ...state,
  role: state.role === 'bat' ? 'bowl' : 'bat',
  innings: state.role === 'bowl' && allOut(state) ? 1 : state.innings,
  darts: [],
  lastVisit: visitText(state),
});

/** The turn passes once the last dart has been read. */
const passTurn = ({ state, events }: Move): Move => ({
  state,
  events,
  visitEnded: true,
  next: nextPlayer(() => ({ state: handedOver(state) })),
});

function endLeg(state: State, winner: Seat | null): Move {
  const legs = winner === null ? state.legs : added(state.legs, winner, 1);
  // A tied leg can win nothing, so the match goes on to another leg even in a best of one.
  const won = winner !== null && legs[winner] >= legsToWin(state);
  return {
    state: {
      ...state,
      legs,
      legWinner: winner,
      lastVisit: visitText(state),
      phase: won ? 'over' : 'between',
    },
    events: [{ type: 'leg-end' }],
  };
}

/** Scores the visit's runs, which may win the leg. */
function bat(before: State): Move {
  const side = batter(before);
  const runs = runsFor(before);
  const state: State = {
    ...before,
    runs: added(before.runs, side, runs),
    ball: { count: before.ball.count + 1, wickets: 0, runs },
  };
  const events: Event[] = [{ type: 'batted', total: total(before.darts) }];
  // The first innings has no target to pass. In the second the leg goes on while even one run is
  // needed.
  if (!state.innings || needed(state)) return { state, events };
  const end = endLeg(state, side);
  return { ...end, events: [...events, ...(end.events ?? [])] };
}

function bowl(before: State, dart: Hit): Move {
  const side = batter(before);
  const wickets = wicketsOf(dart);
  // A bullseye with one wicket left takes one, but the ball keeps its two for the banner.
  const taken = Math.min(wickets, before.wktLimit - before.wkts[side]);
  const state: State = {
    ...before,
    wkts: added(before.wkts, side, taken),
    ball: { count: before.ball.count + 1, wickets, runs: 0 },
  };
  const out = allOut(state);
  const events: Event[] = [{ type: 'bowled', label: shotLabel(dart), allOut: out }];
  if (!out && state.darts.length < VISIT_DARTS) return { state, events };
  // A first innings that is all out passes the turn even with darts left, and the same player goes
  // on to bat.
  if (!out || !state.innings) return passTurn({ state, events });
  // These are the runs by seat, not by innings. A chaser who had passed the target would have won
  // while batting, so here the first side wins or it is a tie.
  const [first, second] = state.runs;
  const winner = first === second ? null : first > second ? 0 : 1;
  const next = { pauseMs: RESULT_AFTER_MS, step: () => endLeg(state, winner) };
  return { state, events, visitEnded: true, next };
}

export function play(before: State, dart: Hit): Move {
  // The dart is added first, since the scoring below counts the visit's darts with this one.
  const state: State = { ...before, darts: [...before.darts, dart] };
  if (state.role === 'bowl') return bowl(state, dart);
  if (state.darts.length < VISIT_DARTS) return { state };
  const batted = bat(state);
  // A won leg must not be handed over, as that would clear its last visit and change the role.
  return batted.state.phase === 'play' ? passTurn(batted) : { ...batted, visitEnded: true };
}

/** A visit ended by hand takes no wicket. */
export function endVisit(before: State): Move {
  // A bowler's wickets were scored dart by dart, so just a batter has something left to score,
  // from however many darts were thrown.
  const { state, events } = before.role === 'bat' ? bat(before) : { state: before };
  return { state: state.phase === 'play' ? handedOver(state) : state, events, visitEnded: true };
}

/** What a slot says under its dart. */
export const wicketText = (dart: Hit): string => (wicketsOf(dart) ? counted(wicketsOf(dart), 'wicket') : 'no wicket');
