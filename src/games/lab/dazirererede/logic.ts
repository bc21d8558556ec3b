import { BULL, VISIT_DARTS } from '../../../common/dart';
import { clamp, sum } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import type { ByTeam, GateState, Team, WinBy } from './state';

export const TEAMS: ByTeam<Team> = [0, 1];
const NEAR = 3;
const TRACKS = [10, 15, 20];
const USUAL = { rounds: 8, track: 15, finalRounds: 2, bonus: 2 };
const BULL_PUSH = { outer: 3, bullseye: 5 };

export const other = (team: Team): Team => (team ? 0 : 1);
export const teamOf = (seat: number): Team => (seat % 2 ? 1 : 0);
/** The sign of a team's pushes. */
export const heading = (team: Team): number => (team ? -1 : 1);
const firstOf = (round: number): Team => (round % 2 ? 0 : 1);

/** Steps from a position to the gate that this team attacks. */
export const toGate = (state: GateState, team: Team, pos = state.pos): number => state.track - heading(team) * pos;

export const isFinal = (state: GateState, round = state.round): boolean =>
  state.finalRounds > 0 && round > state.rounds - state.finalRounds;

export function seatFor(state: GateState, team: Team): number {
  const seats = state.teams[team];
  return seats[state.turnIdx[team] % seats.length] ?? 0;
}

export function summary(state: GateState) {
  const total = (team: Team) => sum(state.teams[team].map((seat) => state.push[seat] ?? 0));
  const teamPush: ByTeam<number> = [total(0), total(1)];
  const chiefPush = Math.max(...state.push);
  return { teamPush, chief: state.push.indexOf(chiefPush), chiefPush, best: state.best };
}

function plainPush(dart: LabDart): number {
  if (dart.segment !== BULL) return dart.multiplier;
  return LabCommon.isBull(dart) ? BULL_PUSH.bullseye : BULL_PUSH.outer;
}

const inSweet = (dart: LabDart, sweet: number[]): boolean => sweet.includes(dart.segment);

const pushOf = (dart: LabDart, sweet: number[], final: boolean): number =>
  plainPush(dart) * (inSweet(dart, sweet) ? 2 : 1) * (final ? 2 : 1);

const sweetFor = (centre: number | null): number[] =>
  centre === null ? [] : [LabCommon.left(centre), centre, LabCommon.right(centre)];

const pickCentre = (source: Rng, previous: number | null): number | null =>
  source.pick(LabCommon.ORDER.filter((number) => number !== previous)) ?? null;

/** Enough for everyone to throw twice. */
const autoRounds = (sizes: number[]): number => Math.max(USUAL.rounds, 2 * Math.max(...sizes));

function readOptions(opts: GameOptions, teamSizes: number[]) {
  const count = (value: unknown, usual: number) => Math.max(0, Math.floor(Number(value ?? usual)) || 0);
  const auto = (opts.rounds ?? 'auto') === 'auto';
  return {
    rounds: auto ? autoRounds(teamSizes) : count(opts.rounds, 0) || USUAL.rounds,
    track: TRACKS.find((track) => track === Number(opts.track)) ?? USUAL.track,
    sweetOn: isOn(opts.sweet),
    finalRounds: count(opts.final, USUAL.finalRounds),
    bonus: count(opts.bonus, USUAL.bonus),
  };
}

// From here on, functions change the step's own copy of the state.

function giveTurn(state: GateState, team: Team): void {
  state.team = team;
  state.cur = seatFor(state, team);
  state.events.push({ t: 'turn', team, seat: state.cur, ...(state.phase === 'sudden' && { sudden: true }) });
}

function openRound(state: GateState, round: number): void {
  if (state.sweetOn) {
    const source = LabCommon.rng(state.seed);
    state.centre = pickCentre(source, state.centre);
    state.sweet = sweetFor(state.centre);
    state.seed = source.seed();
  }
  state.round = round;
  state.visitIdx = 0;
  const final = isFinal(state);
  const finalStart = final && (round === 1 || !isFinal(state, round - 1));
  state.events.push({ t: 'round', round, centre: state.centre, sweet: [...state.sweet], final, finalStart });
  giveTurn(state, firstOf(round));
}

function finish(state: GateState, team: Team, how: WinBy): void {
  state.winner = team;
  state.how = how;
  state.over = true;
  state.phase = 'over';
  state.events.push({ t: 'win', team, how, pos: state.pos });
}

function closeVisit(state: GateState): void {
  const { visitTotal: total, cur: seat, team, round } = state;
  if (!state.best || total > state.best.total) state.best = { total, seat, team, round };
  state.turnIdx[team]++;
}

function callTime(state: GateState): void {
  state.events.push({ t: 'time', pos: state.pos });
  if (state.pos !== 0) {
    finish(state, state.pos > 0 ? 0 : 1, 'position');
    return;
  }
  state.phase = 'sudden';
  state.sd = { vals: {} };
  state.events.push({ t: 'sudden' });
  giveTurn(state, 0);
}

function endVisit(state: GateState): void {
  closeVisit(state);
  state.visitDart = 0;
  state.visit = [];
  state.visitTotal = 0;
  if (state.visitIdx === 0) {
    state.visitIdx = 1;
    giveTurn(state, other(state.team));
  } else if (state.round < state.rounds) openRound(state, state.round + 1);
  else callTime(state);
}

function moveRam(state: GateState, amount: number) {
  const { team, cur: seat, pos: from, track } = state;
  state.pos = clamp(from + heading(team) * amount, -track, track);
  state.push[seat] = (state.push[seat] ?? 0) + amount;
  state.visitTotal += amount;
  return { team, seat, amount, from, to: state.pos };
}

/** After a push: smashes the gate that the ram has reached, or raises the alarm at one that it has come near. */
function gateCheck(state: GateState): void {
  if (toGate(state, state.team) === 0) {
    closeVisit(state);
    finish(state, state.team, 'smash');
    return;
  }
  for (const gate of TEAMS) {
    const near = toGate(state, other(gate)) <= state.near;
    if (near && !state.atGate[gate]) state.events.push({ t: 'gate', gate, pos: state.pos });
    state.atGate[gate] = near;
  }
}

function playDart(state: GateState, dart: LabDart): void {
  const final = isFinal(state);
  const label = LabCommon.label(dart);
  const push = moveRam(state, pushOf(dart, state.sweet, final));
  state.visit.push({ label, amount: push.amount });
  state.events.push({
    t: 'dart',
    ...push,
    k: ++state.visitDart,
    dart,
    label,
    sweet: inSweet(dart, state.sweet),
    final,
  });
  gateCheck(state);
  if (state.over || state.visitDart < VISIT_DARTS) return;
  if (state.bonus > 0 && state.visit.every(({ amount }) => amount > 0)) {
    state.events.push({ t: 'clean', ...moveRam(state, state.bonus * (final ? 2 : 1)) });
    gateCheck(state);
  }
  if (!state.over) endVisit(state);
}

function suddenDart(state: GateState, dart: LabDart): void {
  const { team, cur: seat, pos } = state;
  const amount = plainPush(dart);
  const red = state.sd?.vals[0] ?? 0;
  state.sd = { vals: { ...state.sd?.vals, [team]: amount } };
  state.turnIdx[team]++;
  state.events.push({ t: 'sduel', team, seat, amount, label: LabCommon.label(dart), pos });
  if (team === 0) giveTurn(state, 1);
  else if (amount !== red) finish(state, red > amount ? 0 : 1, 'sudden');
  else {
    state.sd = { vals: {} };
    state.events.push({ t: 'tie', amount });
    giveTurn(state, 0);
  }
}

function init({ players, opts, seed }: GameConfig): GateState {
  const seatsOf = (team: Team) => [...players.keys()].filter((seat) => teamOf(seat) === team);
  const teams: ByTeam<number[]> = [seatsOf(0), seatsOf(1)];
  const options = readOptions(opts, [teams[0].length, teams[1].length]);
  const state: GateState = {
    game: 'dazirererede',
    seed: seed >>> 0 || 1,
    players: players.map(({ name }, seat) => ({ name, team: teamOf(seat) })),
    teams,
    turnIdx: [0, 0],
    ...options,
    near: NEAR,
    round: 1,
    team: 0,
    visitIdx: 0,
    visitDart: 0,
    visit: [],
    visitTotal: 0,
    pos: 0,
    centre: null,
    sweet: [],
    atGate: [false, false],
    push: players.map(() => 0),
    best: null,
    phase: 'play',
    sd: null,
    winner: null,
    how: null,
    over: false,
    cur: 0,
    events: [{ t: 'start', first: 0, track: options.track }],
  };
  openRound(state, 1);
  return state;
}

function reduce(before: GateState, action: GameAction): GateState {
  if (before.over || action.type !== 'dart') return before;
  const state = LabCommon.clone<GateState>({ ...before, events: [] });
  (state.phase === 'sudden' ? suddenDart : playDart)(state, LabCommon.norm(action.dart));
  return state;
}

export const DazirereredeLogic = { init, reduce } satisfies Logic<GateState>;
