/*
 * Plays the game as a chain of pure steps: init sets up the first round, and reduce answers a new
 * state for each dart or pass. A dart feeds the thrower, the third ends the visit, the last visit
 * ends the round, and the last round ends the game or starts a feed-off. Each step leaves a list
 * of events, in the order in which they are to be told. The random seed travels in the state, so
 * the same start and actions give the same game.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { LabCommon, type Rng } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import { endingOf, rankBy } from '../kit/ranking';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import { draw, offDist, worth } from './craving';
import type { FeastState, Fed, Feeder } from './state';

/**
 * Further players are dropped and empty seats are filled up to the least.
 */
const SEATS = { least: 2, most: 6 };
/** Rounds of a feed-off. */
export const OFF_MAX = 3;
const BURP_YUMS = 2;
const FULL_TUM_YUMS = 2;
const BUTTERFINGERS_YUMS = 1;

/** With the spoon off, nobody has any. */
export const ranking = ({ players, off }: Pick<FeastState, 'players' | 'off'>) =>
  rankBy(players, ['yums', 'exact', 'spoons'], off?.order);

// From here on, functions change the step's own copy of the state.

const thrower = ({ players, cur }: FeastState): Feeder => players[cur] as Feeder;

/** Answers the thrower's total. */
function gain(state: FeastState, yums: number): number {
  // Counts twice: for the game, and for this round alone, which decides who gets the spoon.
  const { roundYums, cur } = state;
  roundYums[cur] = (roundYums[cur] ?? 0) + yums;
  return (thrower(state).yums += yums);
}

function crave(state: FeastState, random: Rng): void {
  // Drawn before it is noted, so that the draw sees the earlier cravings alone. The list runs on
  // into the feed-off, where no number comes back either.
  state.craving = draw(state.cravings, state.used, random);
  state.used.push(state.craving);
}

function startVisit(state: FeastState): void {
  const { first, turn, players, round } = state;
  // With three players and seat 1 opening, the turns go to seats 1, 2 and 0.
  Object.assign(state, { cur: (first + turn) % players.length, visitDart: 0, vdarts: [] });
  state.vid++;
  state.events.push({ t: 'visit', vid: state.vid, seat: state.cur, round, crumbs: thrower(state).crumbs });
}

/** Whoever opens a round is one seat further on than in the last. */
function startRound(state: FeastState, random: Rng): void {
  const { round, rounds: total, players } = state;
  const first = (round - 1) % players.length;
  // Must come before the visit starts, which works out its seat from first and turn.
  Object.assign(state, { first, turn: 0, roundYums: players.map(() => 0) });
  crave(state, random);
  state.events.push({ t: 'round', round, total, craving: state.craving, first });
  startVisit(state);
}

function finish(state: FeastState, winners: readonly number[]): void {
  // In a feed-off the ranking leans on its order, so that has to be up to date before this is
  // called.
  const result = endingOf(winners, ranking(state).order);
  Object.assign(state, { ...result, over: true, phase: 'over', winner: winners[0] ?? null });
  // A copy, so that the event doesn't share its lists with the state.
  state.events.push({ t: 'win', ...LabCommon.clone(result) });
}

function offTurn(state: FeastState, seat: number): void {
  Object.assign(state, { cur: seat, visitDart: 0, vdarts: [] });
  const { craving } = state;
  state.events.push({ t: 'offVisit', vid: ++state.vid, seat, craving, crumbs: thrower(state).crumbs });
}

function offRound(state: FeastState, random: Rng): void {
  // Each round of a feed-off has a craving of its own, the same for all who are still in it.
  crave(state, random);
  const { ids = [], rounds: n = 1 } = state.off ?? {};
  state.events.push({ t: 'off', ids: [...ids], n, craving: state.craving, again: n > 1 });
  offTurn(state, ids[0] ?? 0);
}

function endGame(state: FeastState, random: Rng): void {
  Object.assign(state, { visitDart: 0, vdarts: [] });
  state.events.push({ t: 'end', round: state.round });
  // The seats that yums, exact hits and spoons can't tell apart at the top. With one there, the
  // game is won outright.
  const { level } = ranking(state);
  if (level.length === 1) {
    finish(state, level);
    return;
  }
  state.phase = 'off';
  // The order is empty as long as no round of the feed-off has been decided.
  state.off = { ...playOffAmong(level), order: [] };
  offRound(state, random);
}

function awardSpoon(state: FeastState): void {
  const { players, roundYums, round } = state;
  const best = Math.max(...roundYums);
  // If nobody ate, all would be equally best at 0, and so nobody gets one.
  if (!state.spoonOn || best === 0) return;
  const seats = [...players.keys()].filter((seat) => roundYums[seat] === best);
  for (const seat of seats) {
    const player = players[seat] as Feeder;
    player.spoons++;
    // Added to the total directly: gain serves the thrower alone, and would also change the
    // round's figures, which the event after this one still tells.
    player.yums++;
  }
  state.events.push({ t: 'spoon', seats, round, best, totals: players.map(({ yums }) => yums) });
}

function endVisit(state: FeastState, random: Rng): void {
  if (++state.turn < state.players.length) {
    startVisit(state);
    return;
  }
  // Before the end of the game, since the spoon and its yum count for the ranking.
  awardSpoon(state);
  state.events.push({ t: 'roundEnd', round: state.round, roundYums: [...state.roundYums] });
  if (state.round === state.rounds) {
    endGame(state, random);
    return;
  }
  state.round++;
  startRound(state, random);
}

function giveBonus(state: FeastState): void {
  const { vdarts, cur: seat } = state;
  const player = thrower(state);
  // Called with three darts in the list; on an empty one this test would hold as well. A crumb is
  // no miss and yet has no yums, so it spoils both bonuses. Three darts of 3, 2 and 2 yums make 7,
  // and the full tum 9.
  if (vdarts.every(({ kind }) => kind === 'miss')) {
    player.butters++;
    const total = gain(state, BUTTERFINGERS_YUMS);
    state.events.push({ t: 'bonus', kind: 'butterfingers', seat, yums: BUTTERFINGERS_YUMS, total });
  } else if (vdarts.every(({ yums }) => yums > 0)) {
    player.fullTums++;
    const total = gain(state, FULL_TUM_YUMS);
    state.events.push({ t: 'bonus', kind: 'fulltum', seat, yums: FULL_TUM_YUMS, total });
  }
}

function playDart(state: FeastState, dart: LabDart, random: Rng): void {
  const { cur: seat, events, vdarts } = state;
  const player = thrower(state);
  const { kind, dist, yums } = worth(dart, state.craving, state.zone);
  const label = LabCommon.label(dart);
  const k = ++state.visitDart;
  player.darts++;
  if (kind === 'yum') player.exact++;
  if (kind === 'crumb') player.crumbs++;
  // Copied before a burp empties them, so that the dart's event can still tell of the full count.
  const { crumbs } = player;
  // Equality is enough: crumbs come one at a time and go back to 0 here, so they stay below burpAt
  // between darts.
  const burp = crumbs === state.burpAt;
  vdarts.push({ label, kind, yums, burp });
  // The total includes this dart but not its burp, which has an event and a total of its own.
  events.push({ t: 'dart', seat, k, label, kind, dist, yums, crumbs, burp, total: gain(state, yums) });
  if (burp) {
    player.crumbs = 0;
    player.burps++;
    events.push({ t: 'burp', seat, yums: BURP_YUMS, total: gain(state, BURP_YUMS) });
  }
  // The burp comes before the bonus, and both before the spoon, which the end of the visit may
  // bring.
  if (k < VISIT_DARTS) return;
  giveBonus(state);
  endVisit(state, random);
}

/** The ring hit and the zone make no difference here, and nothing is won but the game. */
function offDart(state: FeastState, dart: LabDart, random: Rng): void {
  const { off, cur: seat, craving, events } = state;
  if (!off) return;
  const dist = offDist(dart, craving);
  // Asked for the kind alone, which tells how the dart is shown; the yums it would bring are
  // ignored.
  const { kind } = worth(dart, craving, 'wide');
  const fed: Fed = { label: LabCommon.label(dart), kind, yums: 0, burp: false, dist };
  thrower(state).darts++;
  Object.assign(state, { visitDart: 1, vdarts: [fed] });
  events.push({ t: 'offDart', seat, label: fed.label, kind, dist });

  // There are three ways on: the next seat throws at the same craving, the feed-off is won or
  // shared, or those still level go into another round.
  const outcome = throwOff(off, dist, { lowestWins: true, mostRounds: OFF_MAX });
  if (outcome.type === 'next') {
    state.off = { ...outcome.playOff, order: off.order };
    offTurn(state, outcome.seat);
    return;
  }
  const { ids } = off;
  // The distances so far belong to the seats before this one, so this dart's goes at the end, in
  // line with the ids.
  const dists = [...off.vals, dist];
  const still = outcome.type === 'won' ? outcome.winners : outcome.playOff.ids;
  events.push({ t: 'offResult', ids: [...ids], dists, best: Math.min(...dists), still: [...still] });
  // Behind them, those who went out in earlier rounds.
  const order = [...outcome.order, ...off.order.filter((id) => !ids.includes(id))];
  if (outcome.type === 'won') {
    // Set before finish, which ranks by it.
    off.order = order;
    finish(state, still);
    return;
  }
  state.off = { ...outcome.playOff, order };
  offRound(state, random);
}

/**
 * Options may come as 8 or as '8', so they are compared as text. Anything that isn't among the
 * choices gives the usual number.
 */
const numberOf = (option: unknown, choices: readonly string[], usual: number): number =>
  Number(oneOf(String(option), choices) ?? usual);

function init(config?: Partial<GameConfig>): FeastState {
  const { players = [], opts = {}, seed = 0 } = config ?? {};
  const entries: Partial<GameConfig['players'][number]>[] = players.slice(0, SEATS.most);
  while (entries.length < SEATS.least) entries.push({});
  // The seed becomes a whole number from 1 to 4294967295: -1 turns into the highest, and 0 into 1.
  // The craving of 0 and the empty round are filled in by startRound below.
  const state: FeastState = {
    game: 'devodud-ezi',
    seed: seed >>> 0 || 1,
    players: entries.map(({ name, color }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      yums: 0,
      crumbs: 0,
      spoons: 0,
      exact: 0,
      burps: 0,
      fullTums: 0,
      butters: 0,
      darts: 0,
    })),
    rounds: numberOf(opts.rounds, ['4', '6', '8'], 6),
    zone: oneOf(opts.zone, ['wide', 'narrow']) ?? 'wide',
    burpAt: numberOf(opts.burp, ['3', '4', '5'], 4),
    cravings: oneOf(opts.cravings, ['random', 'low', 'high']) ?? 'random',
    spoonOn: isOn(opts.spoon),
    round: 1,
    first: 0,
    turn: 0,
    cur: 0,
    vid: 0,
    visitDart: 0,
    vdarts: [],
    craving: 0,
    used: [],
    roundYums: [],
    phase: 'play',
    off: null,
    over: false,
    winners: [],
    winner: null,
    shared: false,
    ranking: [],
    events: [],
  };
  const random = LabCommon.rng(state.seed);
  startRound(state, random);
  // Kept after the draws, so that the next step goes on from there and doesn't repeat them.
  state.seed = random.seed();
  return state;
}

function reduce(before: FeastState, { type, dart }: GameAction): FeastState {
  const skips = type === 'next' || type === 'stop';
  // What can't be played gives back the same object: anything once the game is over, unknown
  // actions, and a pass in a feed-off.
  if (before.over || (type !== 'dart' && !(skips && before.phase === 'play'))) return before;
  // The helpers change what they are given, so they get a copy. Its event list starts empty,
  // because events tell of one step.
  const state = LabCommon.clone<FeastState>({ ...before, events: [] });
  const random = LabCommon.rng(state.seed);
  if (skips) {
    // Goes past giveBonus: a visit that is cut short earns none.
    state.events.push({ t: 'skip', seat: state.cur, darts: state.visitDart });
    endVisit(state, random);
  } else if (state.phase === 'off') offDart(state, LabCommon.onBoard(dart), random);
  else playDart(state, LabCommon.onBoard(dart), random);
  state.seed = random.seed();
  return state;
}

export const DevodudEziLogic = { init, reduce } satisfies Logic<FeastState>;
