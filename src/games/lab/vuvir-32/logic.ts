/*
 * Holds the rules of the harbour game as a reducer: `init` deals the first Tide, and `reduce`
 * answers a dart or an anchor with a new state and the events of that step. A round deals one Tide
 * and gives each seat a visit on it; the last round leads to a winner or to a sudden death. The
 * helpers change one shared working copy, so their order matters: a Tide is dealt before a visit
 * starts, and a visit is booked before the next one overwrites its score and darts.
 */
import { points } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp, percent } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import { rankBy } from '../kit/ranking';
import type { GameConfig, GameOptions, Logic } from '../kit/types';
import { bestBerth, classify, golds, lightsFor, litBerths, POINTS, route } from './berths';
import type { Berth, Decided, Difficulty, Favourite, HarbourEvent, HarbourState, Sailing, Skipper } from './state';

/**
 * Both ends of a span belong to the deck: 52 to 72 makes 21 Tides. `darts` is the most a visit may
 * take.
 */
export const DIFF: Record<Difficulty, { name: string; lo: number; hi: number; darts: number }> = {
  harbour: { name: 'Harbour', lo: 52, hi: 72, darts: 3 },
  estuary: { name: 'Estuary', lo: 73, hi: 100, darts: 3 },
  opensea: { name: 'Open Sea', lo: 81, hi: 120, darts: 2 },
};
const MOST_PLAYERS = 4;
/**
 * Looked up by the number of seats less one, which comes to 12 visits for one player, then 20, 21
 * and 20 in all.
 */
const AUTO_ROUNDS = [12, 10, 7, 5];
/** Of a sudden death. */
const ROUNDS_BY_BERTH = 2;
/** What a sudden death goes by, each worth more than all that follows it. */
const BERTH_APART = 10_000;
/**
 * A berth one point nearer gains 10, more than the 3 darts a visit can cost. Even the worst case,
 * 500 times 10 plus 3, stays below one point of the berth.
 */
const DART_APART = 10;
/**
 * Further off than a real berth can be, as the highest Tide, 120, is 88 away from 32.
 */
const AGROUND = 500;
/** A player who leaves Gold this often, in percent, earns the Harbourmaster's Stamp. */
const STAMP_RATE = 50;

export function roundsFor({ rounds }: GameOptions, players: number): number {
  // `auto` becomes NaN and fails the test below, as do 0 and 0.5 once floored. The table then
  // decides.
  const chosen = Math.floor(Number(rounds));
  return chosen > 0 ? chosen : (AUTO_ROUNDS[clamp(players, 1, MOST_PLAYERS) - 1] ?? 0);
}

/**
 * Comparing as text lets the number 32 match the choice `32`.
 */
const oneOf = <Choice extends string>(value: unknown, choices: readonly Choice[], usual: Choice): Choice =>
  choices.find((choice) => choice === String(value)) ?? usual;

export const sailed = ({ log }: Skipper): number => log.length;
export const leaveRate = (player: Skipper): number => percent(player.gold, sailed(player));
export const isStamped = (player: Skipper): boolean => leaveRate(player) >= STAMP_RATE;

/** Who is ahead, by points, then Golds, then fewer darts. */
const ranking = ({ players }: HarbourState) =>
  rankBy(
    players.map(({ pts, gold, darts }) => ({ points: pts, golds: gold, darts: -darts })),
    ['points', 'golds', 'darts'],
  );

/** Every seat, the winner first. */
export function standings(state: HarbourState): number[] {
  const { order } = ranking(state);
  // A sudden death leaves the players' figures level, so its winner has to be put first by hand.
  return state.winner === null ? order : [state.winner, ...order.filter((seat) => seat !== state.winner)];
}

/** The lights show where one dart leaves Gold. They would give a hidden sum away. */
export const lightsShown = ({ lightsOn, sum, visit }: HarbourState): boolean => lightsOn && (sum || !visit.length);

/** Two rounds of a sudden death go by the berth alone. From then on the nearer to Gold wins. */
export const nearestWins = ({ sudden }: HarbourState): boolean => (sudden?.rounds ?? 1) > ROUNDS_BY_BERTH;

/** What the computer aims at. */
export function cpuAim({ rem, allowed, visit, fav }: HarbourState): Hit {
  const [first] = route(rem, allowed - visit.length, fav) ?? [];
  if (first) return first;
  // Past the last Gold there is still a berth to save.
  if (rem <= Math.min(...golds(fav))) return bestBerth(rem, fav);
  return { segment: 20, multiplier: rem > 100 ? 3 : 1 };
}

// From here on, functions change the step's own copy of the state.

function shuffle(state: HarbourState): void {
  // The seed goes back into the state afterwards, so the next deck carries on from it and the same
  // start gives the same game.
  const source = LabCommon.rng(state.seed);
  state.deck = source.shuffle(Array.from({ length: state.hi - state.lo + 1 }, (_, place) => state.lo + place));
  state.seed = source.seed();
  state.deckI = 0;
}

function deal(state: HarbourState): void {
  if (state.deckI >= state.deck.length) {
    const last = state.tide;
    shuffle(state);
    // A new deck may open with the Tide just played. It then goes to the end, which keeps the deck
    // complete: after a 60, the deck 60 59 71 becomes 59 71 60.
    if (state.deck[0] === last) state.deck = [...state.deck.slice(1), last];
  }
  state.tide = state.deck[state.deckI++] ?? state.lo;
  state.pos = 0;
  state.moored = {};
}

function light(state: HarbourState): void {
  const { cur: seat, rem, fav } = state;
  const lit = lightsFor(rem, fav).map(({ code }) => code);
  // The codes go out even when `shown` is false, so whoever draws them must look at `shown` first.
  state.events.push({ t: 'lights', seat, rem, berths: litBerths(rem, fav), shown: lightsShown(state), lit });
}

function beginVisit(state: HarbourState): void {
  // A sudden death has its own list of seats, and `pos` counts along whichever list is in use.
  const seat = (state.sudden?.ids ?? state.order)[state.pos] ?? 0;
  Object.assign(state, { cur: seat, rem: state.tide, visit: [], vid: state.vid + 1 });
  const { tide, vid, pos, sudden } = state;
  state.events.push({ t: 'visit', seat, tide, vid, sudden: !!sudden, first: pos === 0 });
  light(state);
}

function beginRound(state: HarbourState): void {
  const seats = [...state.players.keys()];
  // Taken before `round` goes up, so with three players seat 0 opens, then 1, 2 and 0 again.
  const first = state.round % seats.length;
  state.round++;
  state.order = [...seats.slice(first), ...seats.slice(0, first)];
  deal(state);
  const { round, rounds, tide, order } = state;
  state.events.push({ t: 'round', round, rounds, tide, order: [...order] });
  beginVisit(state);
}

function beginSudden(state: HarbourState, seats: readonly number[], n: number): void {
  state.phase = 'sudden';
  state.sudden = playOffAmong([...seats], n);
  // Dealing sets `pos` back to 0, so the visit below goes to the first of these seats.
  deal(state);
  state.events.push({ t: 'sudden', seats: [...seats], n, tide: state.tide });
  beginVisit(state);
}

function finish(state: HarbourState, winner: number, how: Decided): void {
  Object.assign(state, { winner, how, over: true, phase: 'over' });
  state.events.push({ t: 'over', winner, how, stamps: state.players.filter(isStamped).length });
}

function resolve(state: HarbourState): void {
  const { order, level, decidedBy } = ranking(state);
  if (decidedBy) finish(state, order[0] ?? 0, decidedBy);
  else beginSudden(state, level, 1);
}

/** Aground is furthest from Gold, and of two as near the fewer darts win. */
function suddenWorth(state: HarbourState, { pts, result, berth, darts }: Sailing): number {
  // Gold returns without distance or darts, so two Golds stay level even if one took more darts.
  if (!nearestWins(state) || result === 'gold') return pts * BERTH_APART;
  // With both Golds wanted, 45 after one dart is 5 from 40 and loses 5 × 10 + 1 = 51, while 60
  // without a dart is 20 away and loses 200.
  const toGold = result === 'aground' ? AGROUND : Math.min(...golds(state.fav).map((gold) => Math.abs(berth - gold)));
  return pts * BERTH_APART - toGold * DART_APART - darts;
}

function afterSuddenVisit(state: HarbourState, sailing: Sailing): void {
  const outcome = throwOff(state.sudden ?? playOffAmong([]), suddenWorth(state, sailing));
  if (outcome.type === 'won') finish(state, outcome.winners[0] ?? 0, 'sudden');
  else if (outcome.type === 'again') beginSudden(state, outcome.playOff.ids, outcome.playOff.rounds);
  else {
    // `endVisit` has already moved `pos` on, so this opens the visit of the next seat in the list.
    state.sudden = outcome.playOff;
    beginVisit(state);
  }
}

function endVisit(state: HarbourState, why: Extract<HarbourEvent, { t: 'berth' }>['why']): void {
  // Read out first, since the next visit puts a new score and a new list of darts into the state.
  const { cur: seat, rem: berth, visit, tide, fav, players } = state;
  const result: Berth = classify(berth, fav);
  const sailing: Sailing = { tide, berth, result, pts: POINTS[result], darts: visit.length };
  const sudden = state.phase === 'sudden';
  const player = players[seat];
  if (player && !sudden) {
    player.pts += sailing.pts;
    // The berths' names are also the names of the player's counters.
    player[result]++;
    player.darts += sailing.darts;
    if (result === 'gold') player.goldDarts += sailing.darts;
    player.log.push(sailing);
  }
  // Has to come before the next round or sudden death is dealt, as dealing empties `moored`.
  state.moored[seat] = { result, berth, pts: sailing.pts };
  state.lastVisit = { ...sailing, seat, codes: visit };
  state.events.push({ t: 'berth', seat, why, sudden, ...sailing });
  state.pos++;
  if (sudden) afterSuddenVisit(state, sailing);
  else if (state.pos < state.order.length) beginVisit(state);
  else if (state.round < state.rounds) beginRound(state);
  else resolve(state);
}

function throwDart(state: HarbourState, thrown: unknown): void {
  const { cur: seat, rem: before, tide, fav } = state;
  const dart = LabCommon.norm(thrown);
  const rem = before - points(dart);
  // Measured on the score before the dart: was Gold one dart away? It counts as a chance even if
  // the lights were hidden, but not in a sudden death.
  const lit = litBerths(before, fav).length > 0;
  const gold = golds(fav).includes(rem);
  const player = state.players[seat];
  if (player && lit && state.phase === 'play') {
    player.litChances++;
    player.litHits += Number(gold);
  }
  const code = LabCommon.label(dart);
  // The dart and the new score go in before `endVisit`, which classifies and counts from the
  // state.
  state.visit.push(code);
  state.rem = rem;
  const aground = rem <= 1;
  const event = { t: 'dart' as const, seat, code, value: points(dart), before, rem, n: state.visit.length, lit, tide };
  state.events.push({ ...event, ...(aground && { aground }), ...(gold && { gold }) });
  // Aground and Gold end the visit at once, whatever darts are left. A visit that goes on gets new
  // lights for its new score.
  if (aground) endVisit(state, 'aground');
  else if (gold) endVisit(state, 'gold');
  else if (state.visit.length >= state.allowed) endVisit(state, 'darts');
  else light(state);
}

function dropAnchor(state: HarbourState): void {
  state.events.push({ t: 'anchor', seat: state.cur, rem: state.rem, darts: state.visit.length });
  endVisit(state, 'anchor');
}

const newSkipper = (name: string, color: string | null): Skipper => ({
  name,
  color,
  pts: 0,
  gold: 0,
  silver: 0,
  bronze: 0,
  open: 0,
  aground: 0,
  darts: 0,
  goldDarts: 0,
  litChances: 0,
  litHits: 0,
  log: [],
});

export const Vuvir32Logic: Logic<HarbourState> = {
  init({ players, opts, seed }: GameConfig) {
    // Without players one seat is still made, so that there is somebody to play. Players beyond
    // the fourth are cut off.
    const seated = players.length ? players.slice(0, MOST_PLAYERS) : [undefined];
    const diff = oneOf(opts.diff, ['harbour', 'estuary', 'opensea'], 'estuary');
    const { lo, hi, darts: allowed } = DIFF[diff];
    const lights = oneOf(opts.lights, ['auto', 'on', 'off'], 'auto');
    const fav: Favourite = oneOf(opts.fav, ['32', '40', 'both'], 'both');
    const state: HarbourState = {
      diff,
      lo,
      hi,
      allowed,
      fav,
      lightsOn: lights === 'on' || (lights === 'auto' && diff === 'harbour'),
      sum: isOn(opts.sum),
      rounds: roundsFor(opts, seated.length),
      seed: seed >>> 0 || 1,
      deck: [],
      deckI: 0,
      round: 0,
      order: [],
      pos: 0,
      tide: 0,
      moored: {},
      players: seated.map((player, seat) => newSkipper(seatName(player?.name, seat), player?.color ?? null)),
      phase: 'play',
      sudden: null,
      cur: 0,
      vid: 0,
      rem: 0,
      visit: [],
      lastVisit: null,
      over: false,
      winner: null,
      how: null,
      events: [],
    };
    shuffle(state);
    beginRound(state);
    return state;
  },

  reduce(before, action) {
    // A finished game or an unknown action gives back the same object, so a caller can tell that
    // nothing happened.
    if (before.over || !['dart', 'anchor', 'next'].includes(action?.type)) return before;
    // The clone leaves the earlier state as it was, and the new list makes `events` tell of this
    // step alone. Below, `next` is handled just like an anchor.
    const state = { ...LabCommon.clone(before), events: [] };
    if (action.type === 'dart') throwDart(state, action.dart);
    else dropAnchor(state);
    return state;
  },
};
