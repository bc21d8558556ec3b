/*
 * Applies a dart to a state and returns the new state, the events to show, and sometimes a next
 * step with its pause. `play` sorts the dart into shuffle, miss, full column or drop; a drop ends
 * in a win, a draw or the turn carrying on. States are never changed in place. Random draws come
 * from the house in a fixed order, which seeded matches depend on.
 */
import { BOARD_ORDER } from '../../../common/board';
import { BULL, isMiss, OUTER_BULL, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { type Random, shuffled } from '../../../common/random';
import type { Hit } from '../../../contract/dart';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type Step } from '../frame/types';
import {
  bestColumn,
  type Cell,
  COLUMNS,
  drop,
  EMPTY_GRID,
  EVERY_COLUMN,
  hasRoom,
  isFull,
  lineThrough,
  other,
  pop,
  type Seat,
  toppedBy,
} from './grid';
import type { Entry, Event, State } from './state';

export const FLIP_MS = 1100;
export const FOUR_SHOWN_MS = 2600;
const PASS_MS = 1000;
const AFTER_WIN_MS = 3800;
const AFTER_DRAW_MS = 2600;
const DRAW_SHOWN_MS = 2400;

/** What the rules are played under. */
export interface House {
  random: Random;
  fixedNumbers: boolean;
  oneDropPerTurn: boolean;
}

export interface Match {
  names: readonly string[];
  /**
   * Used as the number of games to win, not to play: with 2, a match can end 2 to 1.
   */
  bestOf: number;
  firstPick: Seat | 'flip';
}

type Move = Step<State, Event>;

/**
 * A number's place in the list is its column. Fixed numbers draw nothing from the random source.
 */
const columnNumbers = ({ random, fixedNumbers }: House): number[] =>
  fixedNumbers ? EVERY_COLUMN.map((column) => column + 1) : shuffled(BOARD_ORDER, random).slice(0, COLUMNS);

const freshGame = (first: Seat, nums: readonly number[]) =>
  ({ phase: 'play', grid: EMPTY_GRID, nums, turn: first, starter: first, darts: [], winLine: null }) as const;

/**
 * Kept apart from `starter`, which changes with each game, so a rematch can still tell who began
 * the match.
 */
const freshMatch = (first: Seat) => ({ matchStarter: first, wins: [0, 0], game: 1, winner: null }) as const;

/** The empty board behind the setup screen. It keeps the numbers of the match before. */
export function lobby(house: House, last: State | null): State {
  // The later keys must follow the spread, which would otherwise leave the phase at 'play'.
  return {
    ...freshGame(0, last?.nums ?? columnNumbers(house)),
    ...freshMatch(0),
    phase: 'setup',
    names: [],
    bestOf: 1,
  };
}

export function startMatch({ names, bestOf, firstPick }: Match, house: House): Move {
  const flipped = (): Seat => (house.random() < 0.5 ? 0 : 1);
  // The flip is drawn before the numbers; swapping them would change what a given seed produces.
  const first = firstPick === 'flip' ? flipped() : firstPick;
  const state = { ...freshGame(first, columnNumbers(house)), ...freshMatch(first), names, bestOf };
  if (firstPick !== 'flip') return { state, events: [{ type: 'drop-in' }] };
  // The winner is already in the state, and this step only announces it after the pause.
  const step = (): Move => ({ state, events: [{ type: 'flip-won' }] });
  return { state, events: [{ type: 'flipping' }], next: { pauseMs: FLIP_MS, step } };
}

function startGame(state: State, game: number, house: House): Move {
  // The start alternates from the last starter, whoever won. Names, wins and match starter carry
  // over.
  const fresh = freshGame(other(state.starter), columnNumbers(house));
  return { state: { ...state, ...fresh, game }, events: [{ type: 'new-game' }] };
}

function won(before: State, winLine: Cell[], house: House): Move {
  const { turn, bestOf, game } = before;
  const [red, yellow] = before.wins;
  const state: State = { ...before, winLine, wins: turn ? [red, yellow + 1] : [red + 1, yellow] };
  // `turn` is still the winner's seat, because the turn does not pass on a win.
  const takesMatch = state.wins[turn] >= bestOf;
  const endMatch = (): Move => ({ state: { ...state, phase: 'over', winner: turn } });
  const step = takesMatch ? endMatch : () => startGame(state, game + 1, house);
  // `pauseMs` holds back the step itself; `lagMs` is how long the picture keeps the four when the
  // rules do not wait.
  const next = { pauseMs: AFTER_WIN_MS, lagMs: FOUR_SHOWN_MS, step };
  return { state, events: [{ type: 'four', takesMatch }], visitEnded: true, next };
}

function drawn(state: State, events: Event[], house: House): Move {
  // Passes the same game number, so a drawn game is replayed and counts for nobody.
  const next = { pauseMs: AFTER_DRAW_MS, lagMs: DRAW_SHOWN_MS, step: () => startGame(state, state.game, house) };
  return { state, events: [...events, { type: 'board-full' }], visitEnded: true, next };
}

function carryOn(state: State, events: Event[], endsTurn = false): Move {
  // The dart just thrown is already in `darts`, so the third one ends the visit.
  if (!endsTurn && state.darts.length < VISIT_DARTS) return { state, events };
  const step = (): Move => ({ state: { ...state, turn: other(state.turn), darts: [] } });
  return { state, events, visitEnded: true, next: nextPlayer(step, PASS_MS) };
}

const noted = (state: State, dart: Hit, note: string, kind: Entry['kind']): State => ({
  ...state,
  darts: [...state.darts, { label: shotLabel(dart), note, kind }],
});

/** The column that loses its top counter to a double. Nothing is drawn when there is none to lose. */
function victim({ grid, turn }: State, random: Random): number | undefined {
  const candidates = toppedBy(grid, other(turn));
  // With three candidates, a draw of 0.5 gives 1.5, rounded down to 1: the second from the left.
  return candidates.length ? candidates[Math.floor(random() * candidates.length)] : undefined;
}

function dropIn(before: State, dart: Hit, column: number, house: House): Move {
  let { grid } = before;
  // The caller has checked for room, so at least one counter drops. A treble drops its second only
  // if there is still room and the first did not win.
  for (let left = dart.multiplier === 3 ? 2 : 1; left > 0 && hasRoom(grid, column); left--) {
    grid = drop(grid, column, before.turn);
    const line = lineThrough(grid, column);
    if (line) return won(noted({ ...before, grid }, dart, 'FOUR!', 'win'), line, house);
  }

  // A full board comes before the end of a visit, since no counter could follow.
  const settle = (state: State, ...events: Event[]): Move =>
    isFull(state.grid) ? drawn(state, events, house) : carryOn(state, events, house.oneDropPerTurn);
  const dropped = { ...before, grid };
  if (dart.multiplier === 1) return settle(noted(dropped, dart, 'DROP', 'drop'));
  if (dart.multiplier === 3) {
    return settle(noted(dropped, dart, 'DOUBLE DROP', 'treble'), { type: 'double-drop', number: dart.segment });
  }
  const state = noted(dropped, dart, 'DROP + POP', 'double');
  // Room is checked after the drop, so a double that fills its column pops nothing. The popped
  // column may be any that the opponent tops.
  const popped = hasRoom(grid, column) ? victim(state, house.random) : undefined;
  if (popped === undefined) return settle(state);
  // No line needs checking: a pop takes a top counter, so nothing else moves.
  return settle({ ...state, grid: pop(grid, popped) }, { type: 'pop', column: popped });
}

/**
 * The bull is tested first, by segment alone, so inner and outer both shuffle. A miss, an unused
 * number and a full column each use up a dart but leave the grid alone, and do not end a one-drop
 * turn early.
 */
export function play(state: State, dart: Hit, house: House): Move {
  if (dart.segment === BULL) {
    return carryOn(noted({ ...state, nums: columnNumbers(house) }, dart, 'SHUFFLE', 'bull'), [{ type: 'shuffle' }]);
  }
  const column = state.nums.indexOf(dart.segment);
  if (column < 0) return carryOn(noted(state, dart, isMiss(dart) ? '' : 'NO COLUMN', 'miss'), [{ type: 'miss' }]);
  if (!hasRoom(state.grid, column)) return carryOn(noted(state, dart, 'FULL', 'miss'), [{ type: 'column-full' }]);
  return dropIn(state, dart, column, house);
}

export function aim({ grid, nums, turn }: State): TurnHint {
  // With no open column the index is -1, which finds no number, so the hint becomes the outer
  // bull.
  const segment = nums[bestColumn(grid, turn) ?? -1];
  return { seat: turn, aim: segment ? { segment, multiplier: 3 } : { ...OUTER_BULL } };
}
