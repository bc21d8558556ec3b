/*
 * Runs a co-operative darts kitchen as a step function: init builds the opening state and reduce
 * turns one action into the next state. A dart goes through playDart to chop, cook or serve, by
 * the station of the current slot, and moves stock from crate to shelf to tables. A visit ends
 * after its darts or on 'next'; endVisit then moves on slot and round, while checkCourse moves on
 * the courses. The helpers write to one shared copy of the state and push events as things happen,
 * so the order of their calls matters.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { numberOf, oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { clamp, sum } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { type Award, awardsFor } from '../kit/awards';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import {
  BOOKINGS,
  CASTLE,
  kitchenFor,
  makeCourses,
  QUARTERS,
  quarterNums,
  quarterOf,
  roundsFor,
  SCHOOL,
  STATIONS,
} from './banquet';
import type { Chef, Course, KitchenEvent, KitchenState, ServeKind, Station, Why } from './state';

export const CHOP_MAX = 9;
const COOK_MAX = 6;
const SCHOOL_COOK_MAX = 4;
const POINTS = { table: 100, cooked: 20, chopped: 10, dropped: -30 };
const WOBBLY_PORTIONS = 2;

// ---- What the screens ask ----

export const courseOf = ({ courses, ci }: KitchenState): Course => (courses[ci] ?? courses.at(-1)) as Course;
export const bookingOf = ({ booking }: KitchenState) => (BOOKINGS[booking - 1] ?? BOOKINGS[0]) as (typeof BOOKINGS)[0];

/**
 * In the castle the round is added to the course's base quarter, so the heat moves on by one
 * quarter a round and wraps at the end of QUARTERS. With four quarters, base 3 in round 2 gives (3
 * + 2) % 4 = 1.
 */
export const heatQuarter = (state: KitchenState): number =>
  (courseOf(state).base + (state.booking === CASTLE ? state.round : 0)) % QUARTERS.length;
export const heatNums = (state: KitchenState): number[] => quarterNums(heatQuarter(state));
const inHeat = (state: KitchenState, { segment }: LabDart): boolean => quarterOf(segment) === heatQuarter(state);

const waiting = ({ tables, served }: Course): number[] => tables.filter((table) => !served.includes(table));
const unserved = (state: KitchenState): number[] => waiting(courseOf(state));

/** The top table, while another one of its course waits. */
export function locked(state: KitchenState): number | null {
  const { top } = courseOf(state);
  const tables = unserved(state);
  return top !== null && tables.length > 1 && tables.includes(top) ? top : null;
}

/** The tables that may be served now. */
export const openTables = (state: KitchenState): number[] => {
  const top = locked(state);
  return unserved(state).filter((table) => table !== top);
};

export const tablesTotal = ({ courses }: KitchenState): number => sum(courses.map(({ tables }) => tables.length));
export const servedTotal = ({ courses }: KitchenState): number => sum(courses.map(({ served }) => served.length));
const leftTotal = (state: KitchenState): number => tablesTotal(state) - servedTotal(state);

/**
 * Outside play and panic nobody has a station, so begin and panic must set the phase before they
 * call callUp.
 */
export function stationOf({ phase, slots, slot }: KitchenState): Station | null {
  if (phase === 'panic') return 'serve';
  return phase === 'play' ? (slots[slot] ?? null) : null;
}

/** Who throws a slot: each seat its own, one slot on every round, or by turns. */
export function seatFor({ mode, n, order, slots }: KitchenState, round: number, slot: number): number {
  // Pairs alternate over the whole game: with three slots, round 0 gives seats 0, 1, 0 and round 1
  // gives 1, 0, 1.
  if (mode === 'pair') return (slots.length * round + slot) % n;
  // A remainder keeps the sign of its left side in JavaScript, hence the second + n: slot 0 in
  // round 1 with four seats is -1, then 3.
  if (mode === 'rotating') return (((slot - round) % n) + n) % n;
  // In fixed mode order holds seats grouped by station, just as slots holds stations; before
  // placeRest fills it, seat 0 stands in.
  return order?.[slot] ?? 0;
}

/** What a player does next in this round, or did last. */
export function jobOf(state: KitchenState, seat: number): Station | null {
  const { slots, round, slot, phase, cur } = state;
  if (phase === 'panic' && seat === cur) return 'serve';
  const own = [...slots.keys()].filter((place) => seatFor(state, round, place) === seat);
  // Takes the seat's first slot that is still to come in this round, or else its last one; a seat
  // without a slot looks up index -1 and gets null.
  return slots[own.find((place) => place >= slot) ?? own.at(-1) ?? -1] ?? null;
}

export const teamScore = (tables: number, cooked: number, chopped: number, dropped: number): number =>
  POINTS.table * tables + POINTS.cooked * cooked + POINTS.chopped * chopped + POINTS.dropped * dropped;
const score = (state: KitchenState): number =>
  teamScore(servedTotal(state), state.cooked, state.chopped, state.dropped);

export const awards = ({ players }: KitchenState): Award[] =>
  awardsFor(players, [
    ['Chopping Machine', 'most chopped', 'chopped'],
    ['Hot Stuff', 'most cooked', 'cooked'],
    ['Silver Service', 'most tables served cleanly', 'clean'],
    ['Butterfingers', 'most portions spilt or dropped', 'spilt'],
  ]);

/** What the Mayor went without. */
export function gapLine(state: KitchenState): string {
  const names = state.courses.filter((course) => waiting(course).length).map(({ name }) => name.toLowerCase());
  // Taking the last name off leaves the rest for the commas: three names read 'a, b or c', one
  // name stands alone. 'pudding' covers a state in which no course waits.
  const last = names.pop() ?? 'pudding';
  const missed = names.length ? `${names.join(', ')} or ${last}` : last;
  return `Served ${servedTotal(state)} of ${tablesTotal(state)}: the Mayor got no ${missed}`;
}

// ---- Stations ----

export const holders = ({ players }: KitchenState, station: Station): Chef[] =>
  players.filter(({ job }) => job === station);
export const hasPlace = (state: KitchenState, station: Station): boolean =>
  holders(state, station).length < state.crew[station];

// From here on, functions change the step's own copy of the state.

function place(state: KitchenState, seat: number, station: Station, auto: boolean): void {
  const player = state.players[seat];
  if (player) player.job = station;
  state.events.push({ t: 'pick', seat, station, auto });
}

function callUp(state: KitchenState): void {
  const { round, slot, phase } = state;
  const panic = phase === 'panic';
  // In the panic visit the seat was chosen by panic; the formula for the current round and slot
  // would overwrite it.
  if (!panic) state.cur = seatFor(state, round, slot);
  state.events.push({ t: 'turn', seat: state.cur, station: stationOf(state) ?? 'serve', round, slot, panic });
}

function begin(state: KitchenState): void {
  Object.assign(state, { phase: 'play', pick: -1 });
  const { key, tables } = courseOf(state);
  state.events.push({ t: 'begin', course: key, tables: [...tables], heat: heatQuarter(state) });
  callUp(state);
}

/** Whoever has no station yet takes the first with a place, and the kitchen opens. */
function placeRest(state: KitchenState): void {
  for (const [seat, { job }] of state.players.entries()) {
    const free = STATIONS.find((station) => hasPlace(state, station));
    if (!job && free) place(state, seat, free, true);
  }
  // Same station order as in slots, so that order[slot] is a holder of slots[slot] when the crew
  // is complete.
  state.order = STATIONS.flatMap((station) =>
    [...state.players.keys()].filter((seat) => state.players[seat]?.job === station),
  );
  begin(state);
}

/** People choose one after another; computers take what is left. */
function passPick(state: KitchenState): void {
  const next = state.players.findIndex(({ job, cpu }) => !job && !cpu);
  if (next < 0) placeRest(state);
  else state.cur = state.pick = next;
}

/**
 * An action may name a seat itself; without one it is the seat whose turn it is to pick. False
 * means that nothing was changed: unknown station, no such seat, seat already placed or station
 * full.
 */
function pickStation(state: KitchenState, { station: wanted, seat = state.pick }: GameAction): boolean {
  const station = oneOf(wanted, STATIONS);
  if (!station || typeof seat !== 'number' || !state.players[seat] || state.players[seat]?.job) return false;
  if (!hasPlace(state, station)) return false;
  place(state, seat, station, false);
  passPick(state);
  return true;
}

// ---- Visits ----

function finish(state: KitchenState, won: boolean): void {
  // Read before the phase turns to 'over', because a win in panic earns 1 star. Otherwise a win in
  // the last round earns 2, an earlier one 3, and a loss 0.
  const panic = state.phase === 'panic';
  const early = state.round < state.rounds - 1;
  const stars = won ? (panic ? 1 : early ? 3 : 2) : 0;
  Object.assign(state, { phase: 'over', over: true, won, stars, score: score(state) });
  state.events.push(
    won
      ? { t: 'end', won, stars, score: state.score, panic }
      : { t: 'end', won, stars: 0, score: state.score, left: leftTotal(state) },
  );
}

/** The first waiter gets one more visit for the last table. */
function panic(state: KitchenState): void {
  const { slots, rounds, mode } = state;
  // rounds is one past the last round index, so the seat is worked out as for a round after the
  // last. A pair simply goes on alternating: with three slots and four rounds, (3 * 4 + 0) % 2 =
  // seat 0, after seat 1 threw last.
  state.cur = seatFor(state, rounds, mode === 'pair' ? 0 : slots.indexOf('serve'));
  state.phase = 'panic';
  state.events.push({ t: 'panic', seat: state.cur });
  callUp(state);
}

function endVisit(state: KitchenState): void {
  state.visits++;
  state.dart = 0;
  // A win in panic ends in checkCourse, so a panic visit that gets here is lost.
  if (state.phase === 'panic') {
    finish(state, false);
    return;
  }
  state.slot = (state.slot + 1) % state.slots.length;
  if (state.slot) {
    callUp(state);
    return;
  }
  if (state.round === state.rounds - 1) {
    // The round stays the last: the screen counts no further, and no heat moves unseen.
    if (state.pudding && leftTotal(state) === 1 && state.cooked > 0) panic(state);
    else finish(state, false);
    return;
  }
  state.round++;
  state.events.push({ t: 'round', round: state.round, heat: heatQuarter(state), moved: state.booking === CASTLE });
  callUp(state);
}

// ---- Darts ----

/** The dart in hand, for its events. */
interface Throw {
  by: { seat: number; station: Station; label: string; dart: number };
  dart: LabDart;
  thrower: Chef;
}

/**
 * A bull counts one more than its multiplier: single 2, double 3, the same as a treble. A result
 * of 0 is what chop takes for a miss.
 */
const strength = ({ segment, multiplier }: LabDart): number => (segment === BULL ? multiplier + 1 : multiplier);

const nothing = (state: KitchenState, { by }: Throw, why: Why, table?: number): void => {
  state.events.push({ t: 'nothing', ...by, why, ...(table !== undefined && { table }) });
};

/**
 * Cuts the gain to the room left and credits team and thrower alike. With 8 in the crate a dart
 * worth 3 adds 1; chop reports the other 2 as lost.
 */
function addChopped(state: KitchenState, { thrower }: Throw, added: number): number {
  const got = Math.min(added, CHOP_MAX - state.chopped);
  state.chopped += got;
  thrower.chopped += got;
  return got;
}

function cookStock(state: KitchenState, { thrower }: Throw, portions: number): void {
  state.chopped -= portions;
  state.cooked += portions;
  thrower.cooked += portions;
}

/** A hand for a station that has run dry. */
function lend(state: KitchenState, thrown: Throw, kind: 'chop' | 'cook'): void {
  // Both callers get here with room for one: chop with an empty crate, cook with an empty shelf
  // and something in the crate.
  const got = kind === 'chop' ? addChopped(state, thrown, 1) : undefined;
  if (kind === 'cook') cookStock(state, thrown, 1);
  const { chopped, cooked } = state;
  state.events.push({ t: 'lend', ...thrown.by, kind, chopped, cooked, ...(got !== undefined && { got }) });
}

function chop(state: KitchenState, thrown: Throw): void {
  const added = strength(thrown.dart);
  if (!added) {
    nothing(state, thrown, 'miss');
    return;
  }
  const got = addChopped(state, thrown, added);
  state.events.push({ t: 'chop', ...thrown.by, added, got, lost: added - got, chopped: state.chopped });
}

function cook(state: KitchenState, thrown: Throw): void {
  const { dart, by } = thrown;
  const miss = LabCommon.isMiss(dart);
  // The empty crate comes first, so that a miss has something to take below and the stock can't
  // fall under zero.
  if (!state.chopped) {
    if (miss) nothing(state, thrown, 'miss-empty');
    else lend(state, thrown, 'chop');
    return;
  }
  if (miss) {
    state.chopped--;
    state.events.push({ t: 'dog', ...by, chopped: state.chopped });
    return;
  }
  if (dart.segment !== BULL && !inHeat(state, dart)) {
    nothing(state, thrown, 'cold');
    return;
  }
  // The smallest limit wins: a treble with 5 chopped and 5 of 6 cooked makes 1 portion. Misses and
  // an empty crate are gone by now, so 0 means a full shelf.
  const portions = Math.min(strength(dart), state.chopped, state.cookMax - state.cooked);
  if (!portions) {
    nothing(state, thrown, 'full');
    return;
  }
  cookStock(state, thrown, portions);
  const { chopped, cooked } = state;
  state.events.push({ t: 'cook', ...by, portions, chopped, cooked, treble: strength(dart) === 3 });
}

function serveTable(state: KitchenState, { by, thrower }: Throw, table: number, kind: ServeKind): void {
  state.cooked -= kind === 'wobbly' ? WOBBLY_PORTIONS : 1;
  if (kind === 'clean') thrower.clean++;
  else thrower.spilt++;
  // A dropped plate leaves the table waiting, while a wobbly one serves it; both count as spilt
  // for the thrower.
  if (kind === 'dropped') state.dropped++;
  else courseOf(state).served.push(table);
  state.events.push({ t: 'serve', ...by, table, kind, cooked: state.cooked });
}

/** Once a course is served, the next one comes, or the banquet is won. */
function checkCourse(state: KitchenState, { by }: Throw): void {
  if (unserved(state).length) return;
  if (state.ci === state.courses.length - 1) {
    // playDart skips endVisit once the game is over, so the winning visit is counted here.
    state.visits++;
    finish(state, true);
    return;
  }
  state.events.push({ t: 'cleared', ...by, course: courseOf(state).key });
  // courseOf follows ci, so 'cleared' goes out before this line and the new course is read after
  // it. The visit goes on: darts left in hand are thrown at the next course.
  state.ci++;
  const { key, tables, top } = courseOf(state);
  const { ci, chopped, cooked } = state;
  state.events.push({
    t: 'course',
    ci,
    course: key,
    tables: [...tables],
    heat: heatQuarter(state),
    top,
    chopped,
    cooked,
  });
}

/** A waiter without a plate cooks one, or chops for it. */
function helpOut(state: KitchenState, thrown: Throw): void {
  const { dart } = thrown;
  if (LabCommon.isMiss(dart)) nothing(state, thrown, 'miss');
  else if (!state.chopped) lend(state, thrown, 'chop');
  else if (dart.segment === BULL || inHeat(state, dart)) lend(state, thrown, 'cook');
  else nothing(state, thrown, 'cold-serve');
}

function serve(state: KitchenState, thrown: Throw): void {
  const { segment, multiplier } = thrown.dart;
  if (!state.cooked) {
    helpOut(state, thrown);
    return;
  }
  if (!segment) {
    nothing(state, thrown, 'miss');
    return;
  }
  const open = openTables(state);
  if (segment === BULL) {
    // A bull needs no aim: it serves the lowest open numbers, one for a single and two for a
    // double, as far as the plates last. The list was made before, so a top table set free by this
    // dart still waits.
    const lowest = [...open].sort((a, b) => a - b).slice(0, Math.min(multiplier, state.cooked));
    for (const table of lowest) serveTable(state, thrown, table, 'clean');
    checkCourse(state, thrown);
    return;
  }
  const beside = LabCommon.neighbours(segment);
  const top = locked(state);
  const wobbles = state.wobbly ? open.find((table) => beside.includes(table)) : undefined;
  if (top !== null && (segment === top || beside.includes(top))) nothing(state, thrown, 'top', top);
  else if (open.includes(segment)) {
    serveTable(state, thrown, segment, 'clean');
    checkCourse(state, thrown);
  } else if (wobbles !== undefined) {
    const spare = state.cooked >= WOBBLY_PORTIONS;
    serveTable(state, thrown, wobbles, spare ? 'wobbly' : 'dropped');
    checkCourse(state, thrown);
  } else nothing(state, thrown, courseOf(state).served.includes(segment) ? 'served' : 'wrong');
}

const WORK = { chop, cook, serve };

/**
 * Finds the station and thrower, lets the station work, then counts the dart. The game may end
 * inside the station's work, and then neither the dart nor the visit is counted here.
 */
function playDart(state: KitchenState, dart: LabDart): void {
  const station = stationOf(state);
  const thrower = state.players[state.cur];
  if (!station || !thrower) return;
  const by = { seat: state.cur, station, label: LabCommon.label(dart), dart: state.dart };
  WORK[station](state, { by, dart, thrower });
  if (!state.over && ++state.dart >= VISIT_DARTS) endVisit(state);
}

function init({ players, opts, seed }: GameConfig): KitchenState {
  const n = players.length;
  const { crew } = kitchenFor(n);
  const difficulty = oneOf(opts.difficulty, ['easy', 'normal', 'hard']) ?? 'normal';
  const booking = clamp(Math.floor(numberOf(opts.booking) ?? 1), 1, BOOKINGS.length);
  const chosenSeed = numberOf(opts.tableSeed);
  // A chosen seed is scattered and held to an unsigned 32-bit number, so 1 becomes 7936; without
  // one the game's own seed lays the tables.
  const tableSeed = chosenSeed === null ? seed : (chosenSeed * 7919 + 17) >>> 0;
  const mode = n === 2 ? 'pair' : opts.jobs === 'rotating' ? 'rotating' : 'fixed';
  const state: KitchenState = {
    players: players.map(({ name, color, cpu }, seat) => ({
      name: seatName(name, seat),
      color: color ?? null,
      cpu: !!cpu,
      chopped: 0,
      cooked: 0,
      clean: 0,
      spilt: 0,
      job: null,
    })),
    n,
    mode,
    crew,
    slots: STATIONS.flatMap((station) => Array<Station>(crew[station]).fill(station)),
    order: null,
    booking,
    difficulty,
    wobbly: isOn(opts.wobbly),
    pudding: isOn(opts.panic),
    group: typeof opts.group === 'string' ? opts.group : null,
    rounds: roundsFor(n, difficulty, booking),
    round: 0,
    slot: 0,
    dart: 0,
    visits: 0,
    courses: makeCourses(n, booking, tableSeed),
    ci: 0,
    tableSeed,
    chopped: 0,
    cooked: 0,
    cookMax: booking === SCHOOL ? SCHOOL_COOK_MAX : COOK_MAX,
    dropped: 0,
    phase: 'pick',
    pick: -1,
    cur: 0,
    over: false,
    won: false,
    stars: 0,
    score: 0,
    seed,
    events: [],
  };
  if (mode !== 'fixed') begin(state);
  else if (opts.pick === 'auto') placeRest(state);
  else passPick(state);
  const opening: KitchenEvent[] = state.phase === 'pick' ? [{ t: 'picking' }] : state.events;
  return { ...state, events: opening };
}

function reduce(before: KitchenState, action: GameAction): KitchenState {
  const { type, dart } = action;
  // The helpers write into players and courses, so they work on a clone, with the events of the
  // last step left out.
  const state = LabCommon.clone<KitchenState>({ ...before, events: [] });
  if (before.phase === 'pick') {
    if (type === 'autoJobs') placeRest(state);
    else if (type !== 'pick' || !pickStation(state, action)) return before;
    return state;
  }
  if (before.phase === 'over') return before;
  if (type === 'dart') playDart(state, LabCommon.norm(dart));
  else if (type === 'next') endVisit(state);
  else return before;
  return state;
}

export const RazivozOdirazLogic = { init, reduce } satisfies Logic<KitchenState>;
