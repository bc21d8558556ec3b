/*
 * Holds the rules as functions that take a state and return a new one, with the events to show
 * and, where something follows by itself, a delayed next step. `play` scores a dart, and a visit's
 * last dart runs on into `endVisit`, which strikes a player without hits, passes the turn and
 * opens the next round after the last seat. Wins go through `won`, which leaves the phase at
 * `play` until its follow-up step. Chance enters as an argument and is drawn for the envelope's
 * stone.
 */
import { shotLabel, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { withPlaces } from '../../../common/places';
import type { Random } from '../../../common/random';
import type { Hit } from '../../../contract/dart';
import type { TurnHint } from '../../../contract/launch';
import type { FinishRow } from '../../../contract/record';
import { nextPlayer, type Step } from '../frame/types';
import {
  BASE_SERPENTS,
  BONUS,
  type Event,
  EXTRA_SERPENTS,
  LADDERS,
  LUCKY_ROUND,
  type Player,
  ROUNDS,
  type State,
  TEMPLE,
  type WinHow,
} from './state';

type Move = Step<State, Event>;

const ENVELOPE_ROUNDS = [3, 7, 11, 15, 19];
/**
 * Both ends are included. `advance` adds the bonus without checking it against the temple, so the
 * highest stone here plus `BONUS` must not exceed `TEMPLE`.
 */
const ENVELOPE_STONES = range(18, 94);
const SERPENT_EVERY = 5;
const BEDS = [1, 2, 3];

/** How long the deciding dart is seen before the results, which also wait for its films. */
const WIN_PAUSE_MS = { temple: 500, shanghai: 500, rounds: 2800 };
const LONGEST_FILMS_MS = 15_000;
/** Long enough to read whom the serpent strikes, before the next player is called. */
const STRIKE_MS = 2600;

/**
 * Everything but the phase. `BASE_SERPENTS` is shared between games, so serpents are added by
 * building a new array, never by pushing.
 */
const fresh = (names: readonly string[]) => ({
  players: names.map((name) => ({ name, stone: 0, last: [] })),
  round: 1,
  turn: 0,
  darts: [],
  serpents: BASE_SERPENTS,
  envelope: null,
  winner: null,
  endedAt: null,
});

export const lobby = (): State => ({ ...fresh([]), phase: 'setup' });

export const begin = (names: readonly string[]): Move => ({
  state: { ...fresh(names), phase: 'play' },
  events: [{ type: 'start', seat: 0 }],
});

/** How many stones a hit is worth. */
export const stride = (round: number, multiplier: number): number =>
  round * multiplier * (round === LUCKY_ROUND ? 2 : 1);

/**
 * Misses are stored as 0 and drop out here, which leaves the multipliers 1 to 3.
 */
const hitsOf = ({ darts }: State): number[] => darts.map(({ hit }) => hit).filter(Boolean);

/** The bed that would complete a Shanghai, after two hits in different ones. */
export function missingBed(state: State): number | null {
  // Hits 1 and 3 give 2. Hits 1 and 1 leave two beds missing and give null.
  const hits = hitsOf(state);
  const missing = BEDS.filter((bed) => !hits.includes(bed));
  return hits.length === 2 && missing.length === 1 ? at(missing, 0) : null;
}

/**
 * Changes whoever's turn it is, so it must run before the turn moves on.
 */
function withPlayer(state: State, change: Partial<Player>): State {
  const players = state.players.map((player, seat) => (seat === state.turn ? { ...player, ...change } : player));
  return { ...state, players };
}

/** The furthest lantern's seat, the lowest of those level. */
function furthest({ players }: State): number {
  const stones = players.map(({ stone }) => stone);
  return stones.indexOf(Math.max(...stones));
}

/**
 * The winner is set at once, but the phase turns to `over` only in the follow-up step, which also
 * clears the darts. Until then the deciding dart stays on view.
 */
function won(before: State, seat: number, how: WinHow, events: readonly Event[]): Move {
  const state: State = { ...before, winner: { seat, how } };
  const pauseMs = WIN_PAUSE_MS[how];
  const step = (): Move => ({ state: { ...state, phase: 'over', darts: [] }, events: [{ type: 'win', seat, how }] });
  return { state, events, next: { pauseMs, lagMs: pauseMs, filmMs: LONGEST_FILMS_MS, step } };
}

/**
 * Stones 40, 55 and 55 make seat 1 the winner.
 */
function festivalEnds(state: State, events: readonly Event[], early: boolean): Move {
  const seat = furthest(state);
  return won(state, seat, 'rounds', [...events, { type: 'festival-ends', seat, early }]);
}

/**
 * The visit under way is not settled: a player without a hit so far is not struck.
 */
export const finishNow = (state: State): Move => festivalEnds({ ...state, endedAt: state.round }, [], true);

function newRound(before: State, random: Random): Move {
  const events: Event[] = [];
  const round = before.round + 1;
  let state: State = { ...before, round, turn: 0 };
  // The serpents already added give the index of the next; once the extras run out this is
  // undefined and none is added.
  const serpent = EXTRA_SERPENTS[state.serpents.length - BASE_SERPENTS.length];
  if (serpent && round % SERPENT_EVERY === 0) {
    state = { ...state, serpents: [...state.serpents, serpent] };
    events.push({ type: 'new-serpent', head: serpent.from, tail: serpent.to });
  }
  if (ENVELOPE_ROUNDS.includes(round)) {
    // Built after the new serpent has joined, so the envelope cannot lie on its head or tail, nor
    // on any other way's end or under a lantern.
    const ends = [...LADDERS, ...state.serpents].flatMap(({ from, to }) => [from, to]);
    const taken = new Set([...ends, ...state.players.map(({ stone }) => stone)]);
    const free = ENVELOPE_STONES.filter((stone) => !taken.has(stone));
    const envelope = at(free, Math.floor(random() * free.length));
    state = { ...state, envelope };
    events.push({ type: 'envelope-placed', stone: envelope });
  }
  events.push({ type: 'round', seat: 0, round });
  return { state, events };
}

/**
 * `shown` holds the last dart's events, which must be seen before the strike. A strike halves the
 * stone and rounds down: 27 becomes 13. From 0 there is nothing to lose, so the serpent merely
 * waits.
 */
export function endVisit(before: State, random: Random, shown: readonly Event[] = []): Move {
  const { turn: seat, round, players, darts } = before;
  const events = [...shown];
  const from = at(players, seat).stone;
  const struck = !hitsOf(before).length;
  const to = struck ? Math.floor(from / 2) : from;
  if (struck) events.push(from ? { type: 'swallowed', seat, round, from, to } : { type: 'serpent-waits', seat, round });
  // The darts stay until the next player is called. Copying them ends a near notice, which is tied
  // to the old array.
  const state: State = { ...withPlayer(before, { stone: to, last: darts }), darts: [...darts] };
  const roundOver = seat + 1 === players.length;
  if (roundOver && round === ROUNDS) return { ...festivalEnds(state, events, false), visitEnded: true };
  const cleared: State = { ...state, darts: [] };
  // Drawn within the dart, for two devices that share its draws.
  const passed = roundOver ? newRound(cleared, random) : { state: { ...cleared, turn: seat + 1 } };
  return { state, events, visitEnded: true, next: nextPlayer(() => passed, struck ? STRIKE_MS : undefined) };
}

/** Moves the lantern of who throws, and on from where it lands. */
function advance(before: State, dart: Hit, events: Event[]): State {
  const { turn: seat, players, round, serpents, envelope } = before;
  const from = at(players, seat).stone;
  let stone = from + stride(round, dart.multiplier);
  // The lantern stays, but `play` has already recorded the dart as a hit, so it still wards off
  // the serpent and counts towards a Shanghai.
  if (stone > TEMPLE) {
    events.push({ type: 'too-far', seat, dart, needs: TEMPLE - from });
    return before;
  }
  events.push({ type: 'move', seat, dart, from, to: stone });
  const opens = stone === envelope;
  if (opens) {
    events.push({ type: 'envelope-taken', seat, from: stone, to: stone + BONUS });
    stone += BONUS;
  }
  // Looked up from the stone after any bonus. The `break` allows one way per dart: a ladder ending
  // at a serpent's head does not slide on.
  for (const [type, list] of [['ladder', LADDERS] as const, ['serpent', serpents] as const]) {
    const index = list.findIndex((way) => way.from === stone);
    const way = list[index];
    if (!way) continue;
    events.push({ type, seat, index, ...way });
    stone = way.to;
    break;
  }
  return { ...withPlayer(before, { stone }), envelope: opens ? null : envelope };
}

export function play(before: State, dart: Hit, random: Random): Move {
  const { turn: seat, round } = before;
  const hit = dart.segment === round ? dart.multiplier : 0;
  const events: Event[] = [];
  let state: State = { ...before, darts: [...before.darts, { label: hit ? shotLabel(dart) : 'MISS', hit }] };
  if (hit) state = advance(state, dart, events);

  const atTemple = at(state.players, seat).stone === TEMPLE;
  const hits = hitsOf(state);
  // A win is settled before the visit's length is checked, so a winning third dart never reaches
  // `endVisit`. A dart that does both counts as reaching the temple.
  if (atTemple || BEDS.every((bed) => hits.includes(bed))) {
    if (!atTemple) events.push({ type: 'shanghai', seat });
    const last = withPlayer(state, { stone: TEMPLE, last: state.darts });
    return { ...won(last, seat, atTemple ? 'temple' : 'shanghai', events), visitEnded: true };
  }
  if (state.darts.length === VISIT_DARTS) return endVisit(state, random, events);
  const missing = missingBed(state);
  if (missing) events.push({ type: 'near', seat, missing });
  return { state, events };
}

/** The bed that a Shanghai still lacks, else the one that goes furthest without passing the temple. */
export function aim(state: State): TurnHint {
  const { turn: seat, players, round: segment } = state;
  const { stone } = at(players, seat);
  // With 20 stones to go in round 10, the double fits and the triple passes, so this is 2. If even
  // the single passes, it is 1.
  const longest = BEDS.findLast((bed) => stone + stride(segment, bed) <= TEMPLE) ?? 1;
  return { seat, aim: { segment, multiplier: missingBed(state) ?? longest } };
}

/** The winner first, then by stone. */
export const results = ({ players, winner }: State): FinishRow[] => {
  // `lead` puts the winner above others on the same stone.
  const rows = players.map(({ stone }, seat) => ({ seat, score: stone, lead: seat === winner?.seat ? 1 : 0 }));
  const ranked = withPlaces(rows, (a, b) => b.lead - a.lead || b.score - a.score);
  return ranked.map(({ item: { seat, score }, placed }) => ({ seat, score, placed }));
};
