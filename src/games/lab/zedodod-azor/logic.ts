/*
 * Holds the rules as a pure step: init builds the first state, and reduce turns a state and an
 * action into a new one with that step's events. A dart goes through playDart, where resolve moves
 * the hedgehog, and a finished visit leads on to the next seat, the next round, a hop-off or the
 * end. The helpers below reduce write to its copy and rely on phase and cur being set before
 * callUp. Ranking is shared by the decision and by the standings.
 */
import { BULL, MISS, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { seatName } from '../../../common/names';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import { type Ranking, rankBy } from '../kit/ranking';
import type { GameAction, GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import { resolve } from './hops';
import { daySeed, FINISH, START } from './road';
import type { AzorState, Hazards, Hedgehog, HopEvent, How, WinBy } from './state';

const MOST_PLAYERS = 6;
const HATS = 3;
const MOST_HOPOFFS = 3;
/** The race's rounds, by players. */
const CAP_AUTO = [12, 12, 12, 10, 8, 7, 6];

export interface AzorConfig extends GameConfig {
  /** The day of the Road of the Day, as "2025-03-09". Without it there is none: two apps of one match may differ. */
  day?: string;
  /** The furthest that anybody has come on that road. */
  record?: number;
  /** Rows that stand in for drawn ones, for setting up a position. */
  rows?: AzorState['rows'];
}

/** What places a hedgehog, the most telling first. */
function ranking({ players, mode }: AzorState): Ranking<string> {
  if (mode === 'endless') {
    // A higher figure ranks first, so darts are negated to let fewer win.
    const runs = players.map(({ best, darts }) => ({ best, darts: -darts }));
    return rankBy(runs, ['best', 'darts']);
  }
  // The middle figure means darts for those across and rows for the others. They never compete, as
  // finished is compared first: 7 darts give -7, yet still beat row 15.
  const races = players.map(({ finished, finishDarts, row, bumps }) => ({
    finished: Number(finished),
    way: finished ? -(finishDarts ?? 0) : row,
    bumps: -bumps,
  }));
  return rankBy(races, ['finished', 'way', 'bumps']);
}

/** Every seat, the leader first. */
export const standings = (state: AzorState): number[] => ranking(state).order;

/** What a dart would do now. */
export function preview(state: AzorState, dart: LabDart): Omit<HopEvent, 'seat' | 'dartsLeft'> {
  // resolve writes to the hedgehog it gets, so the dart is tried on a copy and the real one stays
  // put.
  return resolve({ ...at(state.players, state.cur) }, state, dart);
}

/** A treble and the bullseye are worth 3, a double and the outer bull 2. */
function hopoffScore(dart: LabDart): number {
  // The bull's multipliers 2 and 1 become 3 and 2. A multiplier of 0 stays 0.
  return dart.multiplier && dart.segment === BULL ? dart.multiplier + 1 : dart.multiplier;
}

// From here on, functions change the step's own copy of the state.

function callUp(state: AzorState, seat: number): void {
  state.cur = seat;
  // The phase decides the number of darts, so it must be set before anybody is called up.
  const hopoff = state.phase === 'hopoff';
  state.dartsLeft = hopoff ? 1 : VISIT_DARTS;
  state.events.push({ t: 'turn', seat, ...(hopoff && { hopoff }) });
}

function end(state: AzorState, seats: number[], how: How): void {
  // This clears hop, so a caller that still needs its how must read it first.
  Object.assign(state, { over: true, phase: 'over', winners: seats, how, hop: null });
  const best = at(state.players, at(seats, 0)).best;
  state.events.push(how === 'endless' ? { t: 'end', seats, best } : { t: 'win', seats, how });
}

function startHopoff(state: AzorState, seats: readonly number[], tries: number, how: WinBy): void {
  state.phase = 'hopoff';
  state.hop = { ...playOffAmong(seats, tries), how };
  state.events.push({ t: 'hopoff', seats: [...seats], tries });
  callUp(state, at(seats, 0));
}

function decide(state: AzorState, how: WinBy): void {
  // level holds all who share the top place; one alone wins at once.
  const { level } = ranking(state);
  if (level.length === 1) end(state, level, how);
  else startHopoff(state, level, 1, how);
}

function endRound(state: AzorState): void {
  const { round, cap, players } = state;
  // A finish is looked at before the cap, so getting across in the last round still counts as a
  // finish. This runs after the last seat's visit, when all have had the same number.
  if (players.some(({ finished }) => finished)) decide(state, 'finish');
  else if (round >= cap) {
    state.events.push({ t: 'cap', round });
    decide(state, 'cap');
  } else {
    state.round++;
    state.events.push({ t: 'round', round: state.round });
    callUp(state, 0);
  }
}

function endVisit(state: AzorState): void {
  const { players, cur, mode } = state;
  if (mode === 'race') {
    if (cur + 1 < players.length) callUp(state, cur + 1);
    else endRound(state);
    return;
  }
  const seats = [...players.keys()];
  // The search starts after cur and ends with cur itself: seat 1 of 4 looks at 2, 3, 0, 1. So the
  // last one left keeps throwing, and nobody found means that all are out.
  const next = [...seats.slice(cur + 1), ...seats.slice(0, cur + 1)].find((seat) => !at(players, seat).out);
  if (next !== undefined) callUp(state, next);
  else end(state, ranking(state).level, 'endless');
}

function hopoffDart(state: AzorState, dart: LabDart): void {
  const { cur: seat, hop } = state;
  if (!hop) return;
  const { how } = hop;
  const score = hopoffScore(dart);
  // This raises darts but not finishDarts, so the race's ranking is untouched by a hop-off.
  at(state.players, seat).darts++;
  state.events.push({ t: 'hopdart', seat, score, label: LabCommon.label(dart) });
  // Three outcomes: the next seat throws, those still level throw again, or it is decided. More
  // than one winner after the last try makes it shared.
  const outcome = throwOff(hop, score, { mostRounds: MOST_HOPOFFS });
  if (outcome.type === 'next') {
    state.hop = { ...outcome.playOff, how };
    callUp(state, outcome.seat);
  } else if (outcome.type === 'again') startHopoff(state, outcome.playOff.ids, outcome.playOff.rounds, how);
  else end(state, [...outcome.winners], outcome.winners.length > 1 ? `${how}-shared` : `${how}-hopoff`);
}

function playDart(state: AzorState, dart: LabDart): void {
  const { cur: seat, mode } = state;
  const hog = at(state.players, seat);
  hog.darts++;
  state.dartsLeft--;
  const event = resolve(hog, state, dart);
  // Runs after resolve has moved the hedgehog, so a row counts once it has been survived. The dart
  // that takes the last hat leaves best as it was.
  if (mode === 'endless' && !hog.out) hog.best = Math.max(hog.best, hog.row);
  state.events.push({ ...event, seat, dartsLeft: state.dartsLeft });
  if (hog.finished) state.events.push({ t: 'finish', seat, darts: hog.darts });
  if (hog.out) state.events.push({ t: 'out', seat, best: hog.best });
  // Getting across or going out ends the visit with darts still in hand.
  if (hog.finished || hog.out || !state.dartsLeft) endVisit(state);
}

/**
 * Zero and false count as given, so a seed number of 0 is used.
 */
const given = (value: unknown): boolean => value !== undefined && value !== null && value !== '';

/** The first round number of the road's random sources, and whether it is the one of the day. */
function roadOf({ opts, seed, day }: AzorConfig, endless: boolean): Pick<AzorState, 'seed' | 'daily'> {
  const road = given(opts.road) ? opts.road : opts.seedMode;
  // A chosen number goes before everything else and is never daily, even if it equals the day's.
  // The shift makes it an unsigned 32-bit whole number: -1 becomes 4294967295.
  if (given(opts.seedNum)) return { seed: Number(opts.seedNum) >>> 0, daily: false };
  // Endless is daily unless told otherwise, a race only when asked. Without a day both fall back
  // to the game's seed.
  const daily = road === 'day' || (endless && road !== 'random');
  return daily && day ? { seed: daySeed(day), daily } : { seed: seed >>> 0, daily: false };
}

/** The option names everybody, one player, or a list of seats. */
function isHopper(option: unknown, seat: number): boolean {
  // A list holds seats from 0, while a single number names a player from 1: the option 1 means
  // seat 0.
  if (Array.isArray(option)) return option.includes(seat);
  return option === 'all' || option === true || (given(option) && Number(option) === seat + 1);
}

const hazardsOf = ({ hazards }: GameOptions): Hazards => (hazards === 'rails' || hazards === 'roads' ? hazards : 'all');

function init(config: AzorConfig): AzorState {
  const { opts, players, rows = null, record = 0 } = config;
  // Without players there is still one nameless hedgehog, so cur always points at somebody.
  const entries = players.length ? players.slice(0, MOST_PLAYERS) : [{ name: '', color: null }];
  const endless = opts.mode === 'endless';
  const hazards = hazardsOf(opts);
  const road = roadOf(config, endless);
  // A cap that is missing, 0 or not a number falls back to the table: 12 rounds for two players,
  // 10 for three, 6 for six.
  const cap = Number(opts.cap) || (CAP_AUTO[entries.length] ?? 6);
  const hedgehogs = entries.map(({ name, color }, seat): Hedgehog => {
    const hopper = isHopper(opts.hoppers, seat);
    return {
      name: seatName(name, seat),
      color: color || null,
      ...START,
      t: 0,
      shield: Number(hopper),
      hopper,
      bumps: 0,
      darts: 0,
      best: 0,
      lives: endless ? HATS : null,
      out: false,
      finished: false,
      finishDarts: null,
    };
  });
  // The leaderboard needs a daily Endless road with all hazards and no laid rows, so that its runs
  // were made on the same road.
  return {
    game: 'zedodod-azor',
    mode: endless ? 'endless' : 'race',
    ...road,
    hazards,
    rows,
    glow: isOn(opts.glow),
    finishRow: endless ? null : FINISH,
    cap: endless ? 0 : cap,
    round: 1,
    cur: 0,
    dartsLeft: VISIT_DARTS,
    phase: 'play',
    players: hedgehogs,
    hop: null,
    winners: [],
    how: null,
    over: false,
    leaderboard: endless && road.daily && hazards === 'all' && !rows,
    record,
    events: [{ t: 'start' }],
  };
}

function reduce(before: AzorState, { type, dart }: GameAction): AzorState {
  if (before.over || (type !== 'dart' && type !== 'next')) return before;
  // Events are emptied before the copy, so each step carries only its own. An ignored action gave
  // back the very same object above.
  const state = LabCommon.clone<AzorState>({ ...before, events: [] });
  const thrown = type === 'next' ? { ...MISS } : LabCommon.onBoard(dart);
  if (state.phase === 'hopoff') hopoffDart(state, thrown);
  else if (type === 'dart') playDart(state, thrown);
  else {
    // Skipping gives up the rest of the visit without counting darts or moving the hedgehog. In a
    // hop-off it is scored as a miss instead.
    state.events.push({ t: 'skip', seat: state.cur });
    endVisit(state);
  }
  return state;
}

export const ZedododAzorLogic = { init, reduce } satisfies Logic<AzorState>;
