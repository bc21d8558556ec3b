/*
 * Holds the rules as a reducer: init builds the tower and the players, and reduce applies one dart
 * and lists what happened in events. A game runs through play, a rubble visit for the seats that
 * come after the one who cleared the tower, a play-off if the best are level, and then over. The
 * helpers change a copy made by reduce, and the order of their steps matters because they share
 * cur, visit and visitDart.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import type { Aim } from '../../../contract/launch';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { rankBy } from '../kit/ranking';
import type { GameAction, GameConfig, Logic } from '../kit/types';
import type { PlayOff, StackState, Wrecker } from './state';
import { bestTreble, kindOf, ORDER, strike } from './tower';

/**
 * Rubble points depend on the ring and not on the number: T1 pays 30 like T20.
 */
export const RUBBLE: Readonly<Record<ReturnType<typeof kindOf>, number>> = {
  miss: 0,
  single: 10,
  double: 20,
  treble: 30,
  bull: 20,
  bullseye: 50,
};
const MOST_PLAYERS = 6;
const MOST_HEIGHT = 7;
const USUAL_GOLDS = 3;

export const autoHeight = (players: number): number => (players <= 2 ? 4 : players <= 4 ? 5 : 6);
const rubbleValue = (dart: Hit): number => RUBBLE[kindOf(dart)];

/**
 * Points decide first, then emptied columns, then gold.
 */
const ranking = ({ players }: StackState) => rankBy(players, ['score', 'emptied', 'golds']);

/** Seats, the best first. */
export function standings(state: StackState): number[] {
  const { winner } = state;
  const { order } = ranking(state);
  // A play-off leaves the scores level, so the winner has to be put in front here.
  return winner === null ? order : [winner, ...order.filter((seat) => seat !== winner)];
}

export const cpuAim = (state: StackState): Aim =>
  state.phase === 'play' ? bestTreble(state) : { segment: 20, multiplier: 3 };

function readHeight(value: unknown, players: number): number {
  // Missing, 'auto', unreadable text and anything that rounds down to 0 all become 0, which stands
  // for the automatic height.
  const wanted = Math.floor(Number(value ?? 'auto')) || 0;
  return wanted ? clamp(wanted, 1, MOST_HEIGHT) : autoHeight(players);
}

/**
 * A missing value gives the usual three, but text that is no number gives none. The cap is one
 * gold for each column.
 */
const readGolds = (value: unknown): number => clamp(Math.floor(Number(value ?? USUAL_GOLDS)) || 0, 0, ORDER.length);

// From here on, functions change the step's own copy of the state.

function win(state: StackState, seat: number, how: 'score' | 'playoff'): void {
  // The winner has to be set before the standings are taken below. cur moves along, so whoever
  // reads the current seat now finds the winner.
  state.winner = state.cur = seat;
  state.how = how;
  state.over = true;
  state.phase = 'over';
  state.visitDart = 0;
  state.rank = standings(state);
  state.events.push({ t: 'win', seat, how, name: state.players[seat]?.name ?? '' });
}

function finish(state: StackState): void {
  // level holds the seats that share first place on all three counts; more than one of them means
  // a play-off.
  const { level } = ranking(state);
  const [first = 0] = level;
  if (level.length === 1) {
    win(state, first, 'score');
    return;
  }
  state.phase = 'playoff';
  state.playoff = { seats: level, vals: {}, rounds: [] };
  state.cur = first;
  state.events.push({ t: 'playoff', seats: level });
}

function closeVisit(state: StackState): void {
  // Counts the visit for cur, so it has to run before the turn passes on.
  (state.players[state.cur] as Wrecker).visits++;
  state.visitDart = 0;
  state.visit = 0;
}

/**
 * Gives the turn to the first of the seats still waiting, or ends the game when none is left.
 */
function rubbleVisit(state: StackState, seats: number[]): void {
  const [seat] = seats;
  state.rubble = seats;
  if (seat === undefined) {
    finish(state);
    return;
  }
  state.cur = seat;
  state.events.push({ t: 'turn', seat, rubble: true });
}

function rubbleDart(state: StackState, thrower: Wrecker, dart: Hit): void {
  const { cur: seat } = state;
  const label = LabCommon.label(dart);
  const points = rubbleValue(dart);
  thrower.score += points;
  state.visit += points;
  state.last = { seat, label, points, kind: 'rubble' };
  state.events.push({ t: 'rubbleDart', seat, dart, label, kind: kindOf(dart), points });
  // reduce has already counted this dart, so the third one arrives here as 3 and closes the visit.
  if (state.visitDart < VISIT_DARTS) return;
  closeVisit(state);
  // The list still starts with the seat that has just thrown.
  rubbleVisit(state, state.rubble.slice(1));
}

function towerDart(state: StackState, thrower: Wrecker, dart: Hit): void {
  const { cur: seat, round, players } = state;
  // The new heights go into the state, and the rest of the blow travels in the event.
  const { h, ...blow } = strike(state, dart, thrower.soft);
  const { label, points, kind, chain } = blow;
  state.h = h;
  thrower.score += points;
  thrower.emptied += blow.emptied.length;
  thrower.golds += blow.goldsTaken.length;
  thrower.bestChain = Math.max(thrower.bestChain, chain);
  state.visit += points;
  state.last = { seat, label, points, kind, chain };
  state.events.push({ t: 'dart', seat, ...blow });

  // The last brick ends the visit at once, even with darts left in hand.
  if (blow.last) {
    state.cleared = { seat, round, dart: state.visitDart };
    state.events.push({ t: 'cleared', seat });
    closeVisit(state);
    // Whoever has not thrown this round still may.
    const later = [...players.keys()].slice(seat + 1);
    if (later.length) {
      state.phase = 'rubble';
      state.events.push({ t: 'rubbleRound', seats: later });
    }
    rubbleVisit(state, later);
    return;
  }
  if (state.visitDart < VISIT_DARTS) return;
  closeVisit(state);
  state.cur = (seat + 1) % players.length;
  // The round goes up when the turn comes back to seat 0, so in a solo game after each visit.
  if (!state.cur) state.round++;
  state.events.push({ t: 'turn', seat: state.cur, round: state.round });
}

function playOffDart(state: StackState, playoff: PlayOff, dart: Hit): void {
  const { cur: seat } = state;
  const value = LabCommon.value(dart);
  playoff.vals[seat] = value;
  state.events.push({ t: 'duel', seat, value, label: LabCommon.label(dart) });
  // Compares with undefined because a value of 0 counts as thrown too.
  const next = playoff.seats.find((waiting) => playoff.vals[waiting] === undefined);
  if (next !== undefined) {
    state.cur = next;
    state.events.push({ t: 'turn', seat: next, playoff: true });
    return;
  }
  // The finished round is kept as it is: a tie starts a new vals object below instead of emptying
  // this one.
  playoff.rounds.push(playoff.vals);
  const best = Math.max(...playoff.seats.map((each) => playoff.vals[each] ?? 0));
  // Just the seats at the best value go on. With 60, 60 and 1 the third drops out.
  const level = playoff.seats.filter((each) => playoff.vals[each] === best);
  const [first = 0] = level;
  if (level.length === 1) {
    win(state, first, 'playoff');
    return;
  }
  playoff.seats = level;
  playoff.vals = {};
  state.cur = first;
  state.events.push({ t: 'tie', value: best, seats: level }, { t: 'turn', seat: first, playoff: true });
}

function init({ players, opts, seed }: GameConfig): StackState {
  // Further players are dropped, and an empty list still gives one nameless seat, so there is
  // someone to throw.
  const seated = players.length ? players.slice(0, MOST_PLAYERS) : [{ name: '', color: '' }];
  // Makes the seed an unsigned 32-bit number and replaces 0 by 1.
  const random = LabCommon.rng(seed >>> 0 || 1);
  const base = readHeight(opts.height, seated.length);
  const skyline = opts.skyline === 'jagged' ? 'jagged' : 'level';
  // Jagged columns lie within one brick of the base: 3, 4 or 5 for a base of 4.
  const h = ORDER.map(() => (skyline === 'jagged' ? Math.max(1, base - 1 + random.int(3)) : base));
  // Taking from a shuffled board order keeps the gold columns distinct. The heights draw first, so
  // swapping these two steps would change the tower of a given seed.
  const golds = random.shuffle(ORDER).slice(0, readGolds(opts.gold));
  return {
    game: 'smash-stack',
    seed: random.seed(),
    base,
    skyline,
    ricochet: isOn(opts.ricochet),
    h,
    golds,
    start: h,
    players: seated.map(({ name, color }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      score: 0,
      emptied: 0,
      golds: 0,
      bestChain: 0,
      darts: 0,
      visits: 0,
      soft: Number(opts.soft) === seat + 1,
    })),
    solo: seated.length === 1,
    cur: 0,
    visitDart: 0,
    round: 1,
    phase: 'play',
    rubble: [],
    playoff: null,
    cleared: null,
    visit: 0,
    last: null,
    winner: null,
    how: null,
    rank: [],
    over: false,
    events: [{ t: 'start', h, golds }],
  };
}

function reduce(before: StackState, action: GameAction): StackState {
  // Returns the same object when nothing changes, also for darts after the end.
  if (before.over || action.type !== 'dart') return before;
  // The step works on a copy with an empty event list, so the state before it stays intact and
  // events tell of this dart alone.
  const state = LabCommon.clone<StackState>({ ...before, events: [] });
  const dart = LabCommon.norm(action.dart);
  // Play-off darts go past the counters below, so they add nothing to a player's darts.
  if (state.playoff) {
    playOffDart(state, state.playoff, dart);
    return state;
  }
  const thrower = state.players[state.cur] as Wrecker;
  thrower.darts++;
  // Counted before the handlers run, since they compare it with the length of a visit.
  state.visitDart++;
  (state.phase === 'rubble' ? rubbleDart : towerDart)(state, thrower, dart);
  return state;
}

export const SmashStackLogic = { init, reduce } satisfies Logic<StackState>;
