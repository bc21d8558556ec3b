/*
 * Holds the rules of the game as a reducer: init builds the first state, and reduce answers each
 * dart or skip with a new one. A dart goes through basePull and move to checkEnds, and after the
 * last dart of a visit endVisit opens the other team's visit or ends the round. When the rounds
 * run out on a level rope, tugDart takes over and compares one dart from each team until they
 * differ. The helpers change the copy that reduce has made and append to its events, so the order
 * of their calls is also the order in which events are told. The marker grows towards the Smalls
 * and shrinks towards the Talls.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, LabDart, LabPlayer, Logic } from '../kit/types';
import type { ByTeam, Grip, Team, TugState, Why, WinBy } from './state';

/**
 * A team is also its own index into every ByTeam pair. drawZones walks this order, so changing it
 * would change which random centre each team gets.
 */
export const TEAMS: ByTeam<Team> = [0, 1];
export const TEAM: ByTeam<string> = ['Smalls', 'Talls'];
/**
 * W is the distance from the middle to either end. toesMark has to stay one below W, the last
 * place before a loss.
 */
export const ROPES = {
  short: { W: 7, digMark: 5, toesMark: 6 },
  standard: { W: 10, digMark: 7, toesMark: 9 },
  long: { W: 13, digMark: 10, toesMark: 12 },
};
/** A zone reaches from so many numbers anticlockwise of its middle to so many clockwise. */
export const GRIPS: Record<Grip, { label: string; reach: readonly [back: number, on: number] }> = {
  whole: { label: 'Whole Board', reach: [0, LabCommon.ORDER.length - 1] },
  half: { label: 'Half', reach: [4, 5] },
  quarter: { label: 'Quarter', reach: [2, 2] },
  sliver: { label: 'Sliver', reach: [1, 1] },
};
/**
 * Stands in for options that are missing or not recognised; the grips are in team order.
 */
const USUAL = { grips: ['whole', 'quarter'] as ByTeam<Grip>, rope: 'standard' as const, cap: 12 };
const MOST_BUTTER = 2;
const BULL_PULL = { outer: 1, bullseye: 3 };

export const other = (team: Team): Team => (team ? 0 : 1);
/** The sign of a team's pulls. */
export const heading = (team: Team): number => (team ? -1 : 1);

/**
 * Only own keys count, so an inherited name such as "toString" is not taken for a grip.
 */
const isGrip = (value: unknown): value is Grip => typeof value === 'string' && Object.hasOwn(GRIPS, value);
const isRope = (value: unknown): value is TugState['rope'] => typeof value === 'string' && Object.hasOwn(ROPES, value);

export function zoneOf(grip: Grip, centre: number | null): number[] {
  // A copy, so that no state shares its zone with the common board order.
  if (grip === 'whole' || centre === null) return [...LabCommon.ORDER];
  const [back, on] = GRIPS[grip].reach;
  const size = LabCommon.ORDER.length;
  // A centre at index 0 gives -2 for the step -2, and the remainder keeps the minus. That is why
  // at() is used: it counts a negative index from the end, which closes the circle.
  return range(-back, on).map((step) => LabCommon.ORDER.at((LabCommon.idx(centre) + step) % size) ?? 0);
}

/**
 * rot only ever grows, and the remainder turns it into a place: with three Talls, rot 4 means
 * place 1. Both teams need at least one seat, which dealTeams sees to.
 */
export const seatOf = ({ teams, rot }: TugState, team: Team): number =>
  teams[team][rot[team] % teams[team].length] ?? 0;

/** The numbers that pull for a team now. */
export const pullable = ({ zones, butter }: TugState, team: Team): number[] =>
  team === 0 ? zones[0] : zones[1].filter((number) => !butter.includes(number));

/** Where a team's thrower should aim. */
export function target(state: TugState, team: Team = state.side): number {
  const numbers = pullable(state, team);
  const centre = state.centres[team];
  // The drawn centre comes first, then 20 on a whole board, then the middle of what is left. With
  // 20 buttered in 12, 5, 20, 1, 18, four numbers remain and index 2 gives 1.
  if (centre !== null && numbers.includes(centre)) return centre;
  if (numbers.length === LabCommon.ORDER.length) return 20;
  return numbers[Math.floor(numbers.length / 2)] ?? 20;
}

/**
 * Asking for more than one pullable number is what keeps the Talls from losing their last.
 */
export const butterLeft = (state: TugState): boolean =>
  state.butterOn && state.butter.length < MOST_BUTTER && pullable(state, 1).length > 1;

function basePull(state: TugState, team: Team, dart: LabDart): { pull: number; why: Why } {
  if (LabCommon.isMiss(dart)) return { pull: 0, why: 'miss' };
  // The bull comes before the zone test because it pulls for both teams and lies in no zone.
  if (dart.segment === BULL) {
    return { pull: LabCommon.isBull(dart) ? BULL_PULL.bullseye : BULL_PULL.outer, why: 'bull' };
  }
  if (!state.zones[team].includes(dart.segment)) return { pull: 0, why: 'zone' };
  // Only the Talls can get here, as pullable gives the Smalls their whole zone. "zone" is the
  // reason for a hit as well as for a number outside, so readers must look at the pull too.
  if (!pullable(state, team).includes(dart.segment)) return { pull: 0, why: 'butter' };
  return { pull: dart.multiplier, why: 'zone' };
}

/** How the Teams option deals so many players: Talls at the end, or every other seat. */
export function teamOf(seat: number, players: number, option: unknown): Team {
  // Digits, as text or number, are a count of Talls, held so that each team has somebody: 4 among
  // 3 players becomes 2. Anything else means alternate seats.
  const talls = /^\d+$/.test(String(option)) ? clamp(Number(option), 1, players - 1) : null;
  if (talls === null) return seat % 2 ? 1 : 0;
  return seat >= players - talls ? 1 : 0;
}

// From here on, functions change the step's own copy of the state.

function drawZones(state: TugState): void {
  // The seed travels in the state, so the same start and the same darts draw the same zones again.
  const source = LabCommon.rng(state.seed);
  for (const team of TEAMS) {
    const seat = seatOf(state, team);
    const grip = state.players[seat]?.grip ?? 'whole';
    // A whole board takes nothing from the random source, so a player's grip also affects the
    // draws that follow.
    const centre = grip === 'whole' ? null : (source.pick(LabCommon.ORDER) ?? null);
    state.throwers[team] = seat;
    state.centres[team] = centre;
    state.zones[team] = zoneOf(grip, centre);
  }
  // Without this the next round would draw the same centres again.
  state.seed = source.seed();
  const lasttug = state.phase === 'lasttug' && { lasttug: true as const };
  // The event gets its own arrays, apart from those in the state.
  const zones: ByTeam<number[]> = [[...state.zones[0]], [...state.zones[1]]];
  state.events.push({ t: 'round', round: state.round, zones, centres: [...state.centres], ...lasttug });
}

function digIn(state: TugState, team: Team, on: boolean): void {
  state.dig = on;
  state.digTeam = on ? team : null;
  state.events.push({ t: 'dig', team, on });
}

function openVisit(state: TugState, team: Team): void {
  const seat = seatOf(state, team);
  const lasttug = state.phase === 'lasttug';
  // The product says how far the rope has gone against this team: for the Talls a marker of 7
  // gives 7, for the Smalls -7. There is no digging in during a Last Tug.
  const dig = !lasttug && -heading(team) * state.marker >= state.digMark;
  Object.assign(state, { side: team, cur: seat, visitDart: 0, visitPulls: 0, visitTotal: 0 });
  const idx = state.teams[team].indexOf(seat);
  state.events.push({ t: 'visit', team, seat, idx, dig, ...(lasttug && { lasttug }) });
  if (dig) digIn(state, team, true);
}

function finish(state: TugState, team: Team, how: WinBy): void {
  Object.assign(state, { winner: team, how, over: true, phase: 'over' });
  if (state.dig) digIn(state, state.side, false);
  state.events.push({ t: 'win', team, how, marker: state.marker });
}

function move(state: TugState, team: Team, pull: number): void {
  const from = state.marker;
  state.marker = clamp(from + heading(team) * pull, -state.W, state.W);
  // Counts the way really gone. A pull of 3 from 8 on a rope of 10 adds only 2.
  state.pulled[team] += Math.abs(state.marker - from);
}

/** Whoever has hauled the marker to its own end has won; one step short of it, the others stand on the edge. */
function checkEnds(state: TugState, before: number): void {
  const { marker, W, toesMark } = state;
  if (Math.abs(marker) === W) finish(state, marker > 0 ? 0 : 1, 'rope');
  else if (marker !== before && Math.abs(marker) === toesMark) {
    state.events.push({ t: 'toes', team: marker > 0 ? 1 : 0, marker });
  }
}

function openPair(state: TugState): void {
  // A new pair starts with no values and counts one more tug. It also gets fresh zones for the two
  // players whose turn it is.
  state.lt = { vals: [null, null], tugs: (state.lt?.tugs ?? 0) + 1 };
  drawZones(state);
  openVisit(state, 0);
}

function endRound(state: TugState): void {
  // Butter lasts one round and is wiped before the new zones are drawn, as its numbers belong to
  // the old ones.
  if (state.butter.length) {
    state.butter = [];
    state.events.push({ t: 'butter', n: null, count: 0 });
  }
  if (state.round < state.cap) {
    state.round++;
    drawZones(state);
    openVisit(state, 0);
    return;
  }
  state.events.push({ t: 'cap', marker: state.marker });
  if (state.marker !== 0) {
    finish(state, state.marker > 0 ? 0 : 1, 'cap');
    return;
  }
  // Set before openPair, because drawZones and openVisit read the phase to mark their events and
  // to leave out digging in.
  state.phase = 'lasttug';
  state.events.push({ t: 'lasttug' });
  openPair(state);
}

function endVisit(state: TugState): void {
  const { side } = state;
  // An unused dig ends with the visit.
  if (state.dig) digIn(state, side, false);
  state.visits[side]++;
  // Moves on to the next member before the team throws again; seatOf reads this count.
  state.rot[side]++;
  if (side === 0) openVisit(state, 1);
  else endRound(state);
}

/** Any hit of the Smalls on a number of the Talls makes it slip for them, as long as they keep one. */
function spreadButter(state: TugState, { segment }: LabDart): number | null {
  // A single is as good as a treble here. The bull is in no zone and so never butters.
  if (state.side !== 0 || !butterLeft(state) || !pullable(state, 1).includes(segment)) return null;
  state.butter.push(segment);
  return segment;
}

function playDart(state: TugState, dart: LabDart): void {
  const { side: team, cur: seat, marker: before } = state;
  const label = LabCommon.label(dart);
  const { pull: base, why } = basePull(state, team, dart);
  const buttered = spreadButter(state, dart);
  // A dart that pulls nothing keeps the dig for the next one.
  const doubled = state.dig && base > 0;
  const pull = doubled ? 2 * base : base;
  state.visitDart++;
  state.thrown[seat] = (state.thrown[seat] ?? 0) + 1;
  state.visitPulls += Number(pull > 0);
  state.visitTotal += pull;
  state.last = { team, seat, label, pull, why, buttered };
  move(state, team, pull);
  const { marker, visitDart: k } = state;
  state.events.push({ t: 'dart', team, seat, k, label, pull, base, doubled, why, marker, buttered });
  if (buttered !== null) state.events.push({ t: 'butter', n: buttered, count: state.butter.length });
  // The dig ends before the ends are checked; otherwise finish would end it first and the event
  // would be sent twice.
  if (doubled) digIn(state, team, false);
  checkEnds(state, before);
  if (state.over || state.visitDart < VISIT_DARTS) return;
  // Three pulling darts earn one step more. The marker from after the third dart is handed to
  // checkEnds, so the edge is told again only if this step reaches it.
  if (state.visitPulls === VISIT_DARTS) {
    move(state, team, 1);
    state.visitTotal++;
    state.events.push({ t: 'big', team, marker: state.marker, total: state.visitTotal });
    checkEnds(state, marker);
  }
  if (!state.over) endVisit(state);
}

function tugDart(state: TugState, dart: LabDart, skipped: boolean): void {
  const { side: team, cur: seat, marker } = state;
  const label = LabCommon.label(dart);
  const { pull, why: reason } = basePull(state, team, dart);
  const why = skipped ? 'skip' : reason;
  if (!state.lt) return;
  state.lt.vals[team] = pull;
  // Both teams move on before the next pair opens, so a tie brings up the next two players.
  state.rot[team]++;
  if (!skipped) state.thrown[seat] = (state.thrown[seat] ?? 0) + 1;
  state.last = { team, seat, label, pull, why };
  const tug = { lasttug: true as const, skipped };
  state.events.push({ t: 'dart', team, seat, label, pull, base: pull, doubled: false, why, marker, ...tug });
  // The Smalls throw first and their pull waits here for the Talls. Equal pulls, two zeros
  // included, lead to another pair.
  const smalls = state.lt.vals[0] ?? 0;
  if (team === 0) openVisit(state, 1);
  else if (pull !== smalls) finish(state, smalls > pull ? 0 : 1, 'lasttug');
  else {
    state.events.push({ t: 'ltTie', pull });
    openPair(state);
  }
}

/** The lab sends only the usual fields; whoever sets up a game by hand may name a player's team and grip. */
type Entry = LabPlayer & { team?: unknown; grip?: unknown };

function dealTeams(entries: readonly Partial<Entry>[], option: unknown) {
  const sides = entries.map(({ team }, seat) =>
    team === 0 || team === 1 ? team : teamOf(seat, entries.length, option),
  );
  // Gives an empty team the last seat: [1, 1] becomes [1, 0]. With a single entry this would empty
  // the other team, so init fills up to two first.
  for (const team of TEAMS) if (!sides.includes(team)) sides[sides.length - 1] = team;
  return sides;
}

function init({ players, opts, seed }: GameConfig): TugState {
  const entries: Partial<Entry>[] = [...players];
  while (entries.length < 2) entries.push({});
  const sides = dealTeams(entries, opts.teams);
  const seatsOf = (team: Team) => [...sides.keys()].filter((seat) => sides[seat] === team);
  const gripOf = (team: Team, value: unknown) => (isGrip(value) ? value : USUAL.grips[team]);
  const grips: ByTeam<Grip> = [gripOf(0, opts.gripS), gripOf(1, opts.gripT)];
  const rope = isRope(opts.rope) ? opts.rope : USUAL.rope;
  const nameOf = (name: unknown, team: Team) => (typeof name === 'string' && name) || TEAM[team];
  // A seed of 0 becomes 1. A cap of 0 or of no number falls back to 12, 2.7 becomes 2 and -3
  // becomes 1. A player's own grip goes before that of the team.
  const state: TugState = {
    game: 'zaredu-v-evavi',
    seed: seed >>> 0 || 1,
    players: entries.map(({ name, color, grip }, seat) => {
      const team = sides[seat] ?? 0;
      return { name: seatName(name, seat), color: color ?? null, team, grip: isGrip(grip) ? grip : grips[team] };
    }),
    teams: [seatsOf(0), seatsOf(1)],
    names: [nameOf(opts.nameS, 0), nameOf(opts.nameT, 1)],
    rope,
    ...ROPES[rope],
    cap: Math.max(1, Math.floor(Number(opts.cap) || USUAL.cap)),
    butterOn: isOn(opts.butter),
    marker: 0,
    round: 1,
    side: 0,
    rot: [0, 0],
    visitDart: 0,
    visitPulls: 0,
    visitTotal: 0,
    dig: false,
    digTeam: null,
    zones: [[], []],
    centres: [null, null],
    throwers: [0, 0],
    butter: [],
    pulled: [0, 0],
    visits: [0, 0],
    thrown: entries.map(() => 0),
    phase: 'play',
    lt: null,
    winner: null,
    how: null,
    over: false,
    cur: 0,
    last: null,
    events: [],
  };
  drawZones(state);
  openVisit(state, 0);
  return state;
}

/**
 * Segment 0 is in no zone, so a skipped Last Tug dart pulls 0.
 */
const SKIPPED: LabDart = { segment: 0, multiplier: 0 };

function reduce(before: TugState, { type, dart }: GameAction): TugState {
  // Returns the same object when nothing can happen, so callers can tell by identity.
  if (before.over || (type !== 'dart' && type !== 'next')) return before;
  // Starting with no events means that a state carries only those of its own step.
  const state = LabCommon.clone<TugState>({ ...before, events: [] });
  if (state.phase === 'lasttug') tugDart(state, type === 'next' ? SKIPPED : LabCommon.norm(dart), type === 'next');
  else if (type === 'dart') playDart(state, LabCommon.norm(dart));
  else {
    state.events.push({ t: 'skip', team: state.side, left: VISIT_DARTS - state.visitDart });
    endVisit(state);
  }
  return state;
}

/** The same game with the marker elsewhere, for setting up a position. */
export function withMarker(before: TugState, marker: number): TugState {
  const state = LabCommon.clone<TugState>({ ...before, marker });
  // Digging in is decided as a visit opens, so it is worked out again only before the first dart.
  // In mid-visit the old value stays.
  if (state.phase === 'play' && state.visitDart === 0) {
    state.dig = -heading(state.side) * marker >= state.digMark;
    state.digTeam = state.dig ? state.side : null;
  }
  return { ...state, events: [] };
}

export const ZareduVEvaviLogic = { init, reduce } satisfies Logic<TugState>;
