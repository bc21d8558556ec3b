/*
 * Holds the rules as functions that return a new state and leave the old one untouched. A dart
 * goes through shoot to a treasure, a repair, a shot at a number or a miss. Then play checks for a
 * decided game, and after that for the end of the visit, where the Kraken may come. Later changes,
 * such as passing the turn or naming the winner, are returned as a delayed step instead of being
 * made at once.
 */
import { hitAt } from '../../../common/board';
import { BULL, isMiss, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import type { Random } from '../../../common/random';
import type { TurnHint } from '../../../contract/launch';
import { CALL_MS, nextPlayer, type PageDart, type Step } from '../frame/types';
import { afloat, burning, countAfloat, fleetOf, other, SEATS } from './fleet';
import type { Boat, Entry, Event, Seat, State, Target } from './state';

/** How long a cannonball flies. */
export const FLIGHT_MS = 850;
/**
 * 1850 ms: the ball lands after 850, and the result waits one second more.
 */
const RESULT_MS = FLIGHT_MS + 1000;
const KRAKEN_RESULT_MS = 4350;
/** Nobody aims at a board that it covers. */
const KRAKEN_MS = 3000;
/** Four rounds of both seats. */
const KRAKEN_VISITS = 8;

type Move = Step<State, Event>;

export interface House {
  random: Random;
  friendlyFire: boolean;
}

export function begin(names: readonly string[], ships: readonly Boat[], first: Seat): Move {
  const fresh = { phase: 'play', darts: [], winner: null, turns: 0 } as const;
  return { state: { ...fresh, names, ships, turn: first, first }, events: [{ type: 'sail', by: first }] };
}

const struck = (boat: Boat): Boat => ({ ...boat, hits: boat.hits + 1 });

/**
 * Boats that are not named keep their identity; changed ones are copies, so earlier states stay
 * valid for an undo.
 */
const changed = (ships: readonly Boat[], ids: readonly number[], change: (boat: Boat) => Boat): Boat[] =>
  ships.map((boat) => (ids.includes(boat.id) ? change(boat) : boat));

/** Where the dart landed on its number. Scores entered by hand name no bed of a single: those reach the brigs. */
function bedOf({ multiplier, ring, px, py }: PageDart): 'IS' | 'T' | 'OS' | 'D' {
  if (multiplier === 3) return 'T';
  if (multiplier === 2) return 'D';
  // A measured position outranks the ring that was named. At x -130, y -42 the dart is about 137
  // mm from the centre, outside the trebles, so it is an outer single; at -60, -20 it is 63 mm out
  // and inner.
  const measured = px !== undefined && py !== undefined ? hitAt({ x: px, y: py }).ring : undefined;
  return (measured ?? ring) === 'outer' ? 'OS' : 'IS';
}

interface Shot {
  ships: readonly Boat[];
  entry: Omit<Entry, 'label'>;
  event: Event;
}

/**
 * Adds one hit to each burning enemy boat and leaves untouched ones alone. The ids keep fleet
 * order, which sets when each of the balls lands.
 */
function treasure({ ships, turn: by }: State): Shot {
  const boats = fleetOf(ships, other(by))
    .filter(burning)
    .map(({ id }) => id);
  const note = boats.length ? `VIDIDAVAD ×${boats.length}` : 'TREASURE';
  return { ships: changed(ships, boats, struck), entry: { note, kind: 'air' }, event: { type: 'treasure', by, boats } };
}

/**
 * Takes one hit off the burning boat with the most. A sunk boat does not count as burning, so it
 * cannot come back, and on a tie the earlier one in the fleet wins.
 */
function rum({ ships, turn: by }: State): Shot {
  const [worst] = fleetOf(ships, by)
    .filter(burning)
    .sort((a, b) => b.hits - a.hits);
  const entry = { note: worst ? 'RUM!' : 'NO REPAIR', kind: 'repair' } as const;
  const repaired = changed(ships, worst ? [worst.id] : [], (boat) => ({ ...boat, hits: boat.hits - 1 }));
  return { ships: repaired, entry, event: { type: 'rum', by, boat: worst?.id ?? null } };
}

function fire({ ships, turn: by }: State, dart: PageDart, friendlyFire: boolean): Shot {
  const ring = bedOf(dart);
  // Finding the first match is enough, because no two boats share a number.
  const boat = ships.find(
    ({ nums, ring: berth }) => nums.includes(dart.segment) && (berth === 'ALL' || berth === ring),
  );
  const own = boat?.owner === by;
  // A spared own boat is noted as a splash, but a sunk one as a wreck, whichever side it belongs
  // to.
  if (!boat || !afloat(boat) || (own && !friendlyFire)) {
    const target: Target = { segment: dart.segment, ring };
    const note = boat && !afloat(boat) ? 'WRECK' : 'SPLASH';
    return { ships, entry: { note, kind: 'miss' }, event: { type: 'splash', by, target } };
  }
  // Tried on a copy first: a frigate at 2 of 3 would be at 3, so this shot sinks it.
  const sunk = !afloat(struck(boat));
  const note = own ? (sunk ? 'OWN SUNK' : 'OWN GOAL') : sunk ? 'SUNK' : 'HIT';
  return {
    ships: changed(ships, [boat.id], struck),
    entry: { note, kind: own ? 'own' : 'hit' },
    event: { type: 'hit', by, target: { boat: boat.id }, sunk },
  };
}

function shoot(state: State, dart: PageDart, friendlyFire: boolean): Shot {
  // The bull goes first because it is no number on the ring and must not reach the search for
  // boats.
  if (dart.segment === BULL) return dart.multiplier === 2 ? treasure(state) : rum(state);
  if (!isMiss(dart)) return fire(state, dart, friendlyFire);
  const event = { type: 'splash', by: state.turn, target: null } as const;
  return { ships: state.ships, entry: { note: 'OVERBOARD', kind: 'miss' }, event };
}

const decided = ({ ships }: State): boolean => SEATS.some((seat) => !countAfloat(ships, seat));

/** When the Kraken took both last boats, the seat that didn't throw wins. */
function decide(state: State, events: readonly Event[], by: Seat, pauseMs: number): Move {
  const winner = SEATS.find((seat) => countAfloat(state.ships, seat)) ?? other(by);
  // The state stays in play until this step runs, which leaves time for the last ball to land and
  // for an undo.
  const step = (): Move => ({ state: { ...state, phase: 'over', winner }, events: [{ type: 'won', by: winner }] });
  return { state, events, visitEnded: true, next: { pauseMs, lagMs: pauseMs, step } };
}

function passTurn(before: State, event: Event, random: Random): Move {
  const by = before.turn;
  const turns = before.turns + 1;
  // The count, the turn and the empty visit come with the step, so the darts stay visible during
  // the pause.
  const pass = (state: State, events: Event[], ms: number): Move => ({
    state,
    events,
    visitEnded: true,
    next: nextPlayer(() => ({ state: { ...state, turns, turn: other(by), darts: [] } }), ms),
  });
  // Any remainder means no Kraken: after 7 visits play just goes on, and at 8 or 16 it comes.
  if (turns % KRAKEN_VISITS) return pass(before, [event], FLIGHT_MS + CALL_MS);

  const boats = SEATS.map((seat) => {
    // Never empty here, since play has already dealt with a fleet that has no boat left. Two boats
    // and a draw of 0.6 give index 1.
    const prey = fleetOf(before.ships, seat).filter(afloat);
    return at(prey, Math.floor(random() * prey.length)).id;
  });
  // Hits jump to full strength, so even an undamaged flagship goes from 0 to 4 and is sunk.
  const ships = changed(before.ships, boats, (boat) => ({ ...boat, hits: boat.hp, kraken: true }));
  const state: State = { ...before, ships };
  const events: Event[] = [event, { type: 'kraken', by, boats }];
  return decided(state) ? decide(state, events, by, KRAKEN_RESULT_MS) : pass(state, events, KRAKEN_MS);
}

export function play(before: State, dart: PageDart, { random, friendlyFire }: House): Move {
  const { ships, entry, event } = shoot(before, dart, friendlyFire);
  const darts = [...before.darts, { label: shotLabel(dart), ...entry }];
  const state: State = { ...before, ships, darts };
  // Has to come before the count of darts: a winning first dart ends the visit early, and a
  // winning third must not pass the turn.
  if (decided(state)) return decide(state, [event], before.turn, RESULT_MS);
  return darts.length < VISIT_DARTS ? { state, events: [event] } : passTurn(state, event, random);
}

/** Burning boats first, then those with the fewest hits to go. */
export function aim({ ships, turn }: State): TurnHint | null {
  const [target] = fleetOf(ships, other(turn))
    .filter(afloat)
    .sort((a, b) => Number(burning(b)) - Number(burning(a)) || a.hp - a.hits - (b.hp - b.hits));
  if (!target) return null;
  // A boat that any bed reaches is aimed at in the treble; the others need their own ring.
  const multiplier = { ALL: 3, T: 3, D: 2, IS: 1 }[target.ring];
  return { seat: turn, aim: { segment: at(target.nums, 0), multiplier } };
}

/** Rounds begun. A visit that the last shot cut short counts, one that never began does not. */
export const rounds = ({ turns, darts }: State): number => Math.ceil((turns + (darts.length ? 1 : 0)) / 2);

/** Counted through the game: an undo is known by its falling back. */
export const dartsThrown = ({ turns, darts }: State): number => turns * VISIT_DARTS + darts.length;
