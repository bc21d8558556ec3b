/*
 * Holds the rules of the duel as functions that return new states and leave the given one
 * unchanged. play sorts a dart into miss, bull, burn or claim, and carryOn then decides whether
 * the visit goes on. With the third dart the passing of the turn is wrapped in next, so the full
 * visit can be seen before the state moves on. passTurn changes seat and round and cools lava in
 * one go, and aim picks the computer's target from the same state.
 */
import { BOARD_ORDER } from '../../../common/board';
import { BULL, BULLSEYE, isMiss, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { clamp } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import type { TurnHint } from '../../../contract/launch';
import { nextPlayer, type Step } from '../frame/types';
import { type Entry, type Event, type House, type LavaMap, other, PERMANENT, type Seat, type State } from './state';

const MOST_LIVES = 9;
/** Later than most matches last. From there on the computer dares more, or two good ones would never burn. */
const LATE_ROUND = 20;

type Move = Step<State, Event>;

/** What the page's settings come to. */
export const houseOf = ({ lives, singleRounds }: House): House => ({
  lives: clamp(Math.floor(lives), 1, MOST_LIVES),
  singleRounds: Math.max(1, Math.floor(singleRounds)),
});

export const countText = (left: number): string => (left >= PERMANENT ? '∞' : String(left));

/** The numbers that a seat must avoid, in rising order. */
export const avoidedBy = (seat: Seat, lava: LavaMap): number[] =>
  Object.keys(lava)
    .map(Number)
    .filter((number) => lava[number]?.owner === other(seat));

const fresh = (house: House, first: Seat) => ({
  house,
  lives: [house.lives, house.lives] as const,
  turn: first,
  first,
  round: 1,
  darts: [],
  lava: {},
  suddenDeath: false,
  winner: null,
});

export const lobby = (house: House): State => ({ ...fresh(house, 0), phase: 'setup', names: [] });

export const begin = (names: readonly string[], house: House, first: Seat): Move => ({
  state: { ...fresh(house, first), phase: 'play', names },
  events: [{ type: 'start', seat: first }],
});

/** What the player about to throw has lit burns one visit less. */
const cooled = (lava: LavaMap, owner: Seat): LavaMap =>
  Object.fromEntries(
    Object.entries(lava)
      .map(([number, one]) => {
        // Lava cools as its owner's turn comes round, after the opponent had a visit to avoid it.
        // A single with 2 rounds thus threatens two of the opponent's visits.
        const cools = one.owner === owner && one.left < PERMANENT;
        return [number, cools ? { ...one, left: one.left - 1 } : one] as const;
      })
      .filter(([, { left }]) => left > 0),
  );

function passTurn(state: State): State {
  const turn = other(state.turn);
  // A round is over when the turn is back with the seat that threw first, whichever seat that is.
  const round = state.round + (turn === state.first ? 1 : 0);
  return { ...state, turn, round, darts: [], lava: cooled(state.lava, turn) };
}

export const endVisit = (state: State): Move => ({ state: passTurn(state), visitEnded: true });

function carryOn(state: State, event: Event): Move {
  if (state.darts.length < VISIT_DARTS) return { state, events: [event] };
  return { state, events: [event], visitEnded: true, next: nextPlayer(() => ({ state: passTurn(state) })) };
}

function burn(before: State, number: number): Move {
  const { turn: seat, lava } = before;
  const left = Math.max(0, before.lives[seat] - 1);
  const lives = seat ? ([before.lives[0], left] as const) : ([left, before.lives[1]] as const);
  const state = { ...before, lives };
  // The last life ends the match at once, however many darts of the visit are thrown, and skips
  // carryOn so that no visit end or next player follows.
  if (!left) {
    const winner = other(seat);
    return { state: { ...state, phase: 'over', winner }, events: [{ type: 'win', seat: winner }] };
  }
  // Starts once a match, when both seats are down to one life: from 2 and 1, a burn by the seat
  // with 2 leaves 1 and 1, and lava already lit is made permanent below.
  const startsSuddenDeath = !state.suddenDeath && lives[0] === 1 && lives[1] === 1;
  const event: Event = { type: 'burn', seat, number, startsSuddenDeath };
  if (!startsSuddenDeath) return carryOn(state, event);
  const forever = Object.entries(lava).map(([key, one]) => [key, { ...one, left: PERMANENT }] as const);
  return carryOn({ ...state, suddenDeath: true, lava: Object.fromEntries(forever) }, event);
}

function burningTime({ suddenDeath, house }: State, multiplier: number): number {
  if (suddenDeath || multiplier === 3) return PERMANENT;
  return house.singleRounds + (multiplier === 2 ? 1 : 0);
}

export function play(state: State, dart: Hit): Move {
  const { turn: seat, lava } = state;
  const { segment: number, multiplier } = dart;
  // The dart is added to the visit first, because carryOn counts the darts of the state it gets.
  const noted = (note: string, kind: Entry['kind']): State => ({
    ...state,
    darts: [...state.darts, { label: shotLabel(dart), note, kind }],
  });
  if (isMiss(dart)) return carryOn(noted('', 'miss'), { type: 'miss', seat });
  if (number === BULL) return carryOn({ ...noted('ERUPT', 'bull'), lava: {} }, { type: 'erupt', seat });
  const there = lava[number];
  if (there?.owner === other(seat)) return burn(noted('−1 LIFE', 'burn'), number);
  // Hitting one's own lava again can lengthen its time but not shorten it: with 3 left, a single
  // worth 2 leaves it at 3.
  const left = Math.max(there?.left ?? 0, burningTime(state, multiplier));
  const claimed = { ...noted(`LAVA ${countText(left)}`, 'claim'), lava: { ...lava, [number]: { owner: seat, left } } };
  return carryOn(claimed, { type: 'claim', seat, number, left });
}

/**
 * The treble of a number that isn't the opponent's lava, best one with none beside it and not burning already. Late in
 * the match it seeks the lava beside it, and leaves out what is its own for ever.
 */
export function aim({ turn: seat, lava, round }: State): TurnHint {
  // The board is a ring, so index -1 wraps to 19 and index 20 to 0.
  const bad = (index: number) => lava[at(BOARD_ORDER, (index + 20) % 20)]?.owner === other(seat);
  const late = round > LATE_ROUND;
  const kept = (number: number) => late && (lava[number]?.left ?? 0) >= PERMANENT;
  const beside = late ? 2 : -2;
  let best = { score: Number.NEGATIVE_INFINITY, segment: 0 };
  BOARD_ORDER.forEach((segment, index) => {
    if (bad(index) || kept(segment)) return;
    const score = (bad(index + 1) ? beside : 0) + (bad(index - 1) ? beside : 0) + (lava[segment] ? -1 : 0);
    // Strictly greater keeps the earliest number in board order on a tie.
    if (score > best.score) best = { score, segment };
  });
  // Segment 0 means that no number qualified, and the bullseye is aimed at instead.
  return { seat, aim: best.segment ? { segment: best.segment, multiplier: 3 } : { ...BULLSEYE } };
}
