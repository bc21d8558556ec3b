/*
 * Holds the rules as two functions: init builds a state and reduce answers an action with the next
 * one. A dart goes through fire, which marks the enemy sea and then either ends the visit, settles
 * a sunk fleet or leaves the same player on. When the turn falls to the Admiral, its darts are
 * thrown inside the same step. Every change is made to a copy and told in events, and chance runs
 * through a seed kept in the state.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { defaultName } from '../../../common/names';
import { LabCommon, type Rng } from '../../show/common';
import type { GameAction, GameConfig, LabDart, LabPlayer, Logic } from '../kit/types';
import { admiralDart, admiralDuelDart, LEVELS } from './admiral';
import { inner, outer, randomFleet, validateFleet } from './fleet';
import { fireAt, freshSea, hitCells, isFleetSunk, spotLane, unhitCells } from './sea';
import type { BySide, Cell, FireEvent, Level, SeaState, Ship, ShotKind, Side, WinBy } from './state';

export const SIDES: readonly Side[] = ['red', 'blue'];
/** The seat of a side that no player throws for. */
export const ADMIRAL = -1;
const USUAL_CAP = 12;
const HIGHEST_SEED = 2_147_483_647;

export const other = (side: Side): Side => (side === 'red' ? 'blue' : 'red');

/**
 * Takes the side's seats in rotation: with seats 0, 2 and 4 and a turn index of 4, 4 % 3 is 1, so
 * seat 2 throws. A side without seats finds nothing and falls to the Admiral.
 */
function seatFor({ teams, turnIdx }: SeaState, side: Side): number {
  const seats = teams[side];
  return seats[turnIdx[side] % seats.length] ?? ADMIRAL;
}

/** What each side has done on the other's sea. */
export function stats({ seas }: Pick<SeaState, 'seas'>): BySide<{ hits: number; sunk: number }> {
  const on = (side: Side) => ({ hits: hitCells(seas[side]).length, sunk: seas[side].sunk.length });
  return { red: on('blue'), blue: on('red') };
}

/**
 * Sudden Death is left out because duel throws the Admiral's dart itself. This also stops the
 * Admiral's visit if its dart leads there.
 */
export const admiralThrows = ({ cur, phase }: SeaState): boolean => cur === ADMIRAL && phase !== 'sudden';

// From here on, functions change the step's own copy of the state, and draw from the step's one source.

function finish(state: SeaState, side: Side, how: WinBy): void {
  state.winner = side;
  state.how = how;
  state.over = true;
  state.phase = 'over';
  state.events.push({ t: 'win', side, how });
}

function throwNext(state: SeaState, side: Side): { side: Side; seat: number } {
  state.side = side;
  state.cur = seatFor(state, side);
  return { side, seat: state.cur };
}

function startSudden(state: SeaState): void {
  state.phase = 'sudden';
  state.sd = { vals: {} };
  state.visitDart = 0;
  // The turn index is not touched here or in duel, so the same player of each side throws until
  // the tie is broken.
  state.events.push({ t: 'sudden', ...throwNext(state, state.first) });
}

function settleCap(state: SeaState): void {
  const { red, blue } = stats(state);
  state.events.push({ t: 'cap', hits: { red: red.hits, blue: blue.hits }, sunk: { red: red.sunk, blue: blue.sunk } });
  // Sunk ships count only when hits are level: 2 hits each with 0 ships against 1 gives -1, and
  // blue wins.
  const lead = red.hits - blue.hits || red.sunk - blue.sunk;
  if (lead) finish(state, lead > 0 ? 'red' : 'blue', 'cap');
  else startSudden(state);
}

/**
 * Closes a visit that did not sink the enemy fleet. The turn index moves on first, so the side's
 * next visit falls to a teammate.
 */
function endVisit(state: SeaState, source: Rng): void {
  const { side, first } = state;
  state.turnIdx[side]++;
  state.visitDart = 0;
  // The last stand ran out with ships still afloat, so the side that sank its enemy first wins.
  // This comes before the cap, which no longer matters.
  if (state.phase === 'laststand') {
    finish(state, first, 'laststand');
    return;
  }
  // A round is complete only after the second side's visit, so both have thrown equally often when
  // the cap is settled. A cap of 0 never ends the game.
  if (side !== first) {
    if (state.cap && state.round >= state.cap) {
      settleCap(state);
      return;
    }
    state.round++;
  }
  state.events.push({ t: 'turn', ...throwNext(state, other(side)) });
  admiralVisit(state, source);
}

/** The whole enemy fleet has sunk. Whoever threw first gives the others one visit to draw level. */
function fleetSunk(state: SeaState, source: Rng): void {
  const { side, first } = state;
  state.events.push({ t: 'fleet', by: side });
  // In the last stand the second side has now drawn level, as both fleets are gone.
  if (state.phase === 'laststand') startSudden(state);
  else if (side !== first) finish(state, side, 'fleet');
  else {
    // This way round skips endVisit, so the turn index and the dart count have to be moved on here
    // too.
    state.turnIdx[side]++;
    state.visitDart = 0;
    state.phase = 'laststand';
    state.events.push({ t: 'laststand', ...throwNext(state, other(side)) });
    admiralVisit(state, source);
  }
}

/**
 * Turns a dart into its kind and the cells it fires at. The bull is tested before the multiplier,
 * or a double bull would become a torpedo. T20 gives I20 and the inner cells of both neighbours;
 * D20 gives O20 and I20, and for a rookie the neighbours' outer cells as well.
 */
function shotOf({ segment, multiplier }: LabDart, ring: LabDart['ring'], level: Level): [ShotKind, Cell[]] {
  const [left = 0, right = 0] = LabCommon.neighbours(segment);
  if (!segment) return ['short', []];
  if (segment === BULL) return [multiplier === 2 ? 'air' : level === 'sharp' ? 'grounded' : 'spot', []];
  if (multiplier === 3) return ['vididavad', [segment, left, right].map(inner)];
  if (multiplier === 1) return ['single', [ring === 'inner' ? inner(segment) : outer(segment)]];
  return ['torpedo', [outer(segment), inner(segment), ...(level === 'rookie' ? [left, right].map(outer) : [])]];
}

function fire(state: SeaState, dart: LabDart, source: Rng): FireEvent {
  const { side: by } = state;
  const target = other(by);
  const sea = state.seas[target];
  const fleet = state.fleets[target] ?? [];
  const [kind, aimedAt] = shotOf(dart, dart.ring, state.hc[by]);
  // Picks among ship cells not yet hit, so an air strike cannot miss.
  const struck = kind === 'air' ? source.pick(unhitCells(sea, fleet)) : undefined;
  const lane = kind === 'spot' ? spotLane(sea, fleet, source) : undefined;
  const { landings, after } = fireAt(target, sea, fleet, struck ? [struck] : aimedAt);
  const shot: FireEvent = {
    t: 'fire',
    by,
    sea: target,
    dart,
    label: LabCommon.label(dart),
    kind,
    cells: landings,
    ...(lane !== undefined && { n: lane }),
    ...(struck && { cell: struck }),
    ...(kind === 'single' && !dart.ring && { assumedOuter: true }),
  };
  state.visitDart++;
  state.events.push(shot, ...after);
  // The sunk fleet is tested first: when the third dart of a last stand sinks the fleet, endVisit
  // would wrongly give the win to the other side.
  if (isFleetSunk(sea)) fleetSunk(state, source);
  else if (state.visitDart === VISIT_DARTS) endVisit(state, source);
  // Returns the dart just thrown, even if the Admiral has answered in the meantime through a
  // nested call.
  return shot;
}

/** The Admiral answers within the step that gave it the turn. */
function admiralVisit(state: SeaState, source: Rng): void {
  // The third dart ends the visit from within fire and hands the turn back. The conditions stop
  // the loop sooner when a dart wins the game or changes the phase.
  for (let k = 0; k < VISIT_DARTS && !state.over && admiralThrows(state); k++) {
    // The Admiral plays only in solo games, where the player is red, so its target is always the
    // red sea.
    const { dart, aimed } = admiralDart(state.level, state.seas.red, state.fleets.red ?? [], source);
    state.events.push({ t: 'admiral', k, ...(aimed && { aimed }) });
    fire(state, dart, source);
  }
}

function duel(state: SeaState, dart: LabDart, source: Rng): void {
  const { side, first } = state;
  const value = LabCommon.value(dart);
  const vals = { ...state.sd?.vals, [side]: value };
  state.sd = { vals };
  state.events.push({ t: 'duel', side, value, label: LabCommon.label(dart) });
  const answer = vals[other(side)];
  // Compared with undefined because 0 is a real score that can lose or tie.
  if (answer !== undefined && answer !== value) {
    finish(state, value > answer ? side : other(side), 'sudden');
    return;
  }
  // A tie such as 60 to 60 clears both values, and the side that began the game throws first
  // again.
  if (answer !== undefined) {
    state.sd = { vals: {} };
    state.events.push({ t: 'tie', value });
  }
  state.events.push({ t: 'turn', ...throwNext(state, answer === undefined ? other(side) : first), sudden: true });
  if (state.cur !== ADMIRAL) return;
  state.events.push({ t: 'admiral', k: 0, sudden: true });
  // Calls itself once at most: the Admiral's dart either decides the duel or ties it, and after a
  // tie the player is on.
  duel(state, admiralDuelDart(state.level, source), source);
}

function begin(state: SeaState): void {
  state.phase = 'play';
  state.placing = null;
  throwNext(state, state.first);
  state.events.push({ t: 'start', first: state.first });
}

/** Asks the next side that still needs a fleet, or begins. */
function askForFleet(state: SeaState): void {
  // Runs again after every accepted fleet, so the sides are asked one by one, the first thrower
  // before the other.
  const side = [state.first, other(state.first)].find((each) => !state.fleets[each]);
  if (!side) {
    begin(state);
    return;
  }
  state.placing = side;
  state.cur = seatFor(state, side);
  state.events.push({ t: 'place', side });
}

function place(state: SeaState, side: Side, ships: unknown): void {
  const why = validateFleet(ships);
  if (why) state.events.push({ t: 'invalid', side, why });
  else {
    // Keeps only type and cells, in new arrays, so the state shares nothing with the action. The
    // cast relies on the check above having passed.
    state.fleets[side] = (ships as Ship[]).map(({ type, cells }) => ({ type, cells: [...cells] }));
    askForFleet(state);
  }
}

function modeFor(players: number, wanted: unknown): SeaState['mode'] {
  // Solo wins over the number of players; init then seats only the first one.
  if (players === 1 || wanted === 'solo') return 'solo';
  return players > 2 ? 'teams' : '1v1';
}

function readCap(value: unknown): number {
  // 0 is valid and means no cap. Nothing given, 2.5, -1 or a word all fall back to 12.
  const cap = Number(value ?? USUAL_CAP);
  return Number.isInteger(cap) && cap >= 0 ? cap : USUAL_CAP;
}

const levelOf = (value: unknown): Level => (value === 'rookie' || value === 'sharp' ? value : 'standard');

function init({ players, opts, seed, rematch }: GameConfig): SeaState {
  const mode = modeFor(Math.max(1, players.length), opts.mode);
  const seated: Partial<LabPlayer>[] = mode === 'solo' ? [players[0] ?? {}] : players;
  const sideOf = (seat: number): Side => (seat % 2 ? 'blue' : 'red');
  const seatsOf = (side: Side) => [...seated.keys()].filter((seat) => sideOf(seat) === side);
  // True as well for a side with no seats, so the Admiral's fleet is drawn and never asked for.
  const unmanned = (side: Side) => seatsOf(side).every((seat) => !!seated[seat]?.cpu);
  const carried = (rematch as { first?: unknown } | null)?.first;
  // A solo game always opens with red, since begin does not make the Admiral throw.
  const first: Side = mode !== 'solo' && carried === 'blue' ? 'blue' : 'red';
  const level = String(opts.level);
  // The seed is forced to an unsigned whole number, with 1 in place of 0. An unknown level becomes
  // captain, and hasOwn keeps inherited names such as "constructor" from passing as one.
  const state: SeaState = {
    game: 'vididavad',
    seed: seed >>> 0 || 1,
    mode,
    cap: readCap(opts.cap),
    place: opts.place === 'own' ? 'own' : 'random',
    hc: { red: levelOf(opts.hcRed), blue: levelOf(opts.hcBlue) },
    level: Object.hasOwn(LEVELS, level) ? (level as SeaState['level']) : 'captain',
    players: seated.map(({ name }, seat) => ({ name: name || defaultName(seat), side: sideOf(seat) })),
    teams: { red: seatsOf('red'), blue: seatsOf('blue') },
    unmanned: { red: unmanned('red'), blue: unmanned('blue') },
    turnIdx: { red: 0, blue: 0 },
    first,
    side: first,
    round: 1,
    visitDart: 0,
    fleets: { red: null, blue: null },
    seas: { red: freshSea(), blue: freshSea() },
    phase: 'place',
    placing: null,
    sd: null,
    winner: null,
    how: null,
    last: null,
    over: false,
    cur: 0,
    events: [],
  };
  for (const side of SIDES) {
    if (state.place === 'own' && !state.unmanned[side]) continue;
    const drawn = randomFleet(state.seed);
    state.fleets[side] = drawn.fleet;
    // The second fleet is drawn from the seed the first one left behind, not from the same one
    // again.
    state.seed = drawn.seed;
  }
  askForFleet(state);
  return state;
}

function reduce(before: SeaState, action: GameAction): SeaState {
  const { type, side } = action;
  const placing = before.phase === 'place';
  // While fleets are placed only the side being asked may act; afterwards only darts count, and
  // none while the Admiral is on.
  const taken = placing
    ? side === before.placing && (type === 'place' || type === 'randomFleet')
    : type === 'dart' && !admiralThrows(before);
  // Returning the same object tells the caller that the action was refused.
  if (before.over || !taken) return before;
  const state = LabCommon.clone<SeaState>({ ...before, events: [] });
  const source = LabCommon.rng(state.seed);
  if (type === 'place') place(state, side as Side, action.ships);
  else if (type === 'randomFleet') place(state, side as Side, randomFleet(source.int(HIGHEST_SEED) + 1).fleet);
  else if (state.phase === 'sudden') duel(state, LabCommon.norm(action.dart), source);
  else {
    const { by, kind, label, cells, n } = fire(state, LabCommon.norm(action.dart), source);
    // Only the player's own dart is kept as the last one; the Admiral's answers are found in the
    // events.
    state.last = { by, kind, label, cells, ...(n !== undefined && { n }) };
  }
  // Saved after all draws, so the next step continues the sequence instead of repeating it.
  state.seed = source.seed();
  return state;
}

export const VididavadLogic = { init, reduce } satisfies Logic<SeaState>;
