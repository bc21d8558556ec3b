/*
 * Runs a darts match of up to four players against a house player as a reducer: init builds the
 * state and opens the first leg, and reduce works on a clone and answers the new state. A player's
 * dart goes through playerDart to endVisit, then advance moves to the next place, and runToPlayer
 * lets the house throw until a player is due. A leg ends in endLeg, which opens another leg,
 * finishes the match or sends level players to the bull. What happened in a step is left in order
 * in state.events, which reduce empties before each one.
 */
import { BULL, points, threeDartAverage, VISIT_DARTS } from '../../../common/dart';
import { oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { rounded } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import type { GameConfig, GameOptions, LabPlayer, Logic } from '../kit/types';
import { atDouble, chanceTier, HOUSE, houseChance, houseRoll, levelIndex } from './house';
import type { ChampionState, How, Player, Side, Visit } from './state';

const MOST_PLAYERS = 4;
const FIRST_NINE_VISITS = 3;
const TON = 100;
/** With the house this near, a dart at a double is under pressure. */
const PRESSURE = 100;
const MISS = { segment: 0, multiplier: 0 };

/**
 * Standings and settle compare this rounded figure, so two players a hair apart can count as
 * level.
 */
export const avg = (pts: number, darts: number): number => rounded(threeDartAverage(pts, darts), 1);
/**
 * The house has no dart count, so its average is points per visit; 0 until it has thrown.
 */
export const houseAvg = ({ house }: ChampionState): number => (house.visits ? rounded(house.pts / house.visits, 1) : 0);
/**
 * A percentage: 1 hit in 3 tries gives 33.3. No tries gives 0 instead of NaN.
 */
const share = (hits: number, tries: number): number => (tries ? rounded((hits / tries) * 100, 1) : 0);

/**
 * An option other than 501 or 301 falls back on the number of players: two get 501, three get 301.
 */
export function startScore({ start }: GameOptions, players: number): number {
  return [501, 301].find((score) => score === Number(start)) ?? (players <= 2 ? 501 : 301);
}

/** What a match says of a player. */
export function stats({ players }: ChampionState, seat: number) {
  // Names taken out here are kept out of figures, so the spread below carries only what is left of
  // the player.
  const { name, color, cpu, rem, legDarts, legVisits, last, f9pts, f9darts, ...figures } = players[seat] as Player;
  const { pts, darts, co, dad, pco, pdad, diffs } = figures;
  return {
    ...figures,
    avg: avg(pts, darts),
    f9: avg(f9pts, f9darts),
    coPct: share(co, dad),
    pressurePct: share(pco, pdad),
    diffs: [...diffs],
  };
}

/** Every seat, the best first. */
export function standings({ players, winners }: ChampionState): number[] {
  // Compared from left to right: having won, then legs, then average. The winner flag comes first
  // because a bull-off can part players whose legs and averages are equal.
  const keys = players.map(({ legs, pts, darts }, seat) => [Number(winners.includes(seat)), legs, avg(pts, darts)]);
  const ahead = (a: number, b: number) => {
    // Positive puts b first. With a at [0, 2, 70] and b at [1, 2, 60] the first difference is 1,
    // so b leads despite the lower average. All equal gives 0, which leaves them in seat order.
    const differ = (keys[b] ?? []).map((key, place) => key - (keys[a]?.[place] ?? 0));
    return differ.find((by) => by !== 0) ?? 0;
  };
  return [...players.keys()].sort(ahead);
}

// From here on, functions change the step's own copy of the state.

function draw(state: ChampionState): number {
  // The generator moves on even when an injected value is used, so the seed depends only on how
  // many draws there were.
  const { v, seed } = LabCommon.next(state.seed);
  state.seed = seed;
  state.rolls++;
  return state.inject.shift() ?? v;
}

function finish(state: ChampionState, who: Side, seats: number[], how: How): void {
  // No seats means that the house has won.
  Object.assign(state, { over: true, phase: 'over', how, winner: seats[0] ?? 'house', winners: seats });
  state.events.push({ t: 'match', who, seats, how });
}

/**
 * A play-off visit is a single dart, with a vid of its own.
 */
function toBull(state: ChampionState, seat: number): void {
  Object.assign(state, { cur: seat, vid: state.vid + 1, visit: [], dartsLeft: 1 });
}

/** Several players may have taken the last leg together. */
function settle(state: ChampionState, level: number[]): void {
  const { players, order } = state;
  // Ending a visit early must not pay: but for a checkout, each counts as three darts.
  const averages = level.map((seat) => {
    // 501 points in 15 darts with 3 unthrown are averaged over 18 darts: 83.5, not 100.2.
    const { pts, darts, unthrown } = players[seat] as Player;
    return avg(pts, darts + unthrown);
  });
  const best = level.filter((_, place) => averages[place] === Math.max(...averages));
  if (best.length === 1) {
    finish(state, 'players', best, level.length > 1 ? 'average' : 'legs');
    return;
  }
  // The bull is played in the last leg's throwing order, not in seat order.
  const seats = order.filter((seat) => best.includes(seat));
  state.phase = 'bull';
  state.bull = playOffAmong(seats);
  toBull(state, seats[0] ?? 0);
  state.events.push({ t: 'bullOff', seats: [...seats] });
}

function endLeg(state: ChampionState, who: Side, seats: number[]): void {
  const { house, players, leg, legsNeeded } = state;
  // Points the house still had, less the player's: +121 if the player went out with the house on
  // 121, -40 if the house went out with the player on 40. This must come before newLeg resets
  // both.
  for (const player of players) player.diffs.push(house.rem - player.rem);
  if (who === 'house') house.legs++;
  for (const seat of seats) if (players[seat]) players[seat].legs++;
  state.legHistory.push({ leg, who, seats });
  state.events.push({ t: 'legEnd', leg, who, seats: [...seats], shared: seats.length > 1 });
  // A shared leg counts for each of its winners, so more than one can get there at once.
  const home = [...players.keys()].filter((seat) => (players[seat]?.legs ?? 0) >= legsNeeded);
  if (house.legs >= legsNeeded) finish(state, 'house', [], 'house');
  else if (home.length) settle(state, home);
  else newLeg(state);
}

/**
 * Fewest darts in the checkout visit wins the leg: checkouts in 2, 2 and 3 darts give it to the
 * first two together. Needs at least one checkout, which advance sees to.
 */
function resolveRound(state: ChampionState): void {
  const fewest = Math.min(...state.roundCO.map(({ darts }) => darts));
  const seats = state.roundCO.filter(({ darts }) => darts === fewest).map(({ seat }) => seat);
  endLeg(state, 'players', seats);
}

/** On to the round's next place. True when that has ended the leg. */
function advance(state: ChampionState): boolean {
  const { seq, houseFirst, roundCO } = state;
  const pos = ++state.pos;
  // A checkout waits until the round's other players have thrown. With the house first that is the
  // end of seq; with the house last it is the H, so the house gets no visit after a player's
  // checkout.
  const allThrown = houseFirst ? pos >= seq.length : seq[pos] === 'H';
  if (allThrown && roundCO.length) {
    resolveRound(state);
    return true;
  }
  if (pos >= seq.length) {
    state.pos = 0;
    state.round++;
  }
  return false;
}

/** True when the house has checked out, which ends the leg. */
function houseVisit(state: ChampionState): boolean {
  const { house } = state;
  // A visit takes two draws, F before G, so injected values are used up in pairs.
  const F = draw(state);
  const G = draw(state);
  const before = house.rem;
  const visit = houseRoll(house, before, F, G);
  const { total, left, checkout } = visit;
  const tier = checkout ? 0 : chanceTier(house, left);
  // House.rem is not yet changed here. Only a step up to a better tier counts as new; staying on
  // the same one does not.
  const newFinish = tier > chanceTier(house, before);
  const onFinish = tier > 0;
  Object.assign(house, {
    rem: left,
    pts: house.pts + total,
    visits: house.visits + 1,
    last: total,
    onFinish,
  });
  const replies = total >= TON && !checkout;
  const nextChance = houseChance(house, left);
  // Pushed before endLeg, which may add the leg's end and the whole start of the next one.
  state.events.push({ t: 'house', before, ...visit, F, G, replies, onFinish, newFinish, nextChance });
  if (checkout) endLeg(state, 'house', []);
  return checkout;
}

/** The house throws by itself, up to the next player's visit. */
function runToPlayer(state: ChampionState): void {
  // True from either call means that endLeg has run, and with it the next leg's own runToPlayer or
  // the end of the match. Going on would open a second turn.
  while (state.seq[state.pos] === 'H') if (houseVisit(state) || advance(state)) return;
  const seat = Number(state.seq[state.pos]);
  const rem = state.players[seat]?.rem ?? 0;
  // A fresh vid marks a new visit; timeOut watches it to know when to stop.
  Object.assign(state, { cur: seat, vid: state.vid + 1, visit: [], dartsLeft: VISIT_DARTS });
  // VisitStart and the two sums are what a bust needs to take the visit back.
  Object.assign(state, { visitStart: rem, visitPts: 0, visitF9: 0 });
  const { short, rem: houseRem } = state.house;
  state.events.push({ t: 'turn', seat, rem, houseRem, wants: `${short} wants ${houseRem}` });
}

function newLeg(state: ChampionState): void {
  const { first, start, players, house } = state;
  const leg = ++state.leg;
  const seats = [...players.keys()];
  // The opening seat moves on by one each leg: with three players leg 2 has the order 1, 2, 0, and
  // leg 4 starts at seat 0 again.
  const opener = (leg - 1) % seats.length;
  const order = [...seats.slice(opener), ...seats.slice(0, opener)];
  // With alt the house opens the even legs.
  const houseFirst = first === 'house' || (first === 'alt' && leg % 2 === 0);
  Object.assign(state, { round: 1, order, houseFirst, seq: houseFirst ? ['H', ...order] : [...order, 'H'], pos: 0 });
  Object.assign(state, { prevVisit: null, roundCO: [] });
  // LegVisits starts again too, so the first nine darts are counted in every leg.
  for (const player of players) Object.assign(player, { rem: start, legDarts: 0, legVisits: 0, last: null });
  Object.assign(house, { rem: start, last: null, onFinish: false });
  state.events.push({ t: 'leg', leg, houseFirst, order: [...order], start });
  runToPlayer(state);
}

function endVisit(state: ChampionState, player: Player, why: Visit['why']): void {
  const { cur: seat, visit, visitPts } = state;
  const total = why === 'bust' ? 0 : visitPts;
  // Kept apart from darts, so the shown average leaves them out while settle counts them. Going on
  // after one dart adds 2.
  if (why !== 'checkout') player.unthrown += state.dartsLeft;
  // On a bust playerDart has already set last to BUST.
  if (why !== 'bust') {
    player.last = total;
    player.highVisit = Math.max(player.highVisit, total);
    player.tons += Number(total >= TON);
  }
  // Raised only now, so that the third visit's darts still count among the first nine.
  player.legVisits++;
  state.prevVisit = { seat, darts: visit, total, why };
  state.events.push({ t: 'visit', ...state.prevVisit, darts: [...visit], rem: player.rem });
  // When advance answers true the leg is over and the next turn has already been set up.
  if (!advance(state)) runToPlayer(state);
}

/** Straight in, and out on a double. */
export function busts(before: number, dart: Hit): boolean {
  // From 20 a single 20 reaches 0 without a double and busts; from 3 a single 2 leaves 1, which no
  // double can finish.
  const after = before - points(dart);
  return after < 0 || after === 1 || (after === 0 && dart.multiplier !== 2);
}

function playerDart(state: ChampionState, thrown: unknown, clock = false): void {
  const { cur: seat, house } = state;
  const player = state.players[seat];
  if (!player) return;
  const dart = LabCommon.norm(thrown);
  const code = LabCommon.label(dart);
  const value = LabCommon.value(dart);
  const before = player.rem;
  const after = before - value;
  // Judged on what was left before the dart, so a miss at a double counts as a try as well.
  const double = atDouble(before);
  const pressure = house.rem <= PRESSURE;
  const firstNine = player.legVisits < FIRST_NINE_VISITS;
  player.darts++;
  player.legDarts++;
  player.dad += Number(double);
  player.pdad += Number(double && pressure);
  player.f9darts += Number(firstNine);
  state.visit.push(code);
  state.dartsLeft--;
  const n = state.visit.length;
  const event = { t: 'dart' as const, seat, code, value, before, atDouble: double, pressure, clock, n };

  if (busts(before, dart)) {
    // Takes back the visit's earlier darts; the busting dart was never added. From 60, a single 20
    // and then a treble 20 take 20 off pts and put rem back to 60. The darts thrown stay counted.
    player.pts -= state.visitPts;
    player.f9pts -= state.visitF9;
    player.rem = state.visitStart;
    player.busts++;
    player.last = 'BUST';
    state.events.push({ ...event, rem: player.rem, bust: true }, { t: 'bust', seat, rem: player.rem, darts: n });
    endVisit(state, player, 'bust');
    return;
  }

  player.rem = after;
  player.pts += value;
  state.visitPts += value;
  if (firstNine) {
    player.f9pts += value;
    state.visitF9 += value;
  }
  if (after > 0) {
    state.events.push({ ...event, rem: after });
    if (!state.dartsLeft) endVisit(state, player, 'done');
    return;
  }
  const { visitPts: score } = state;
  const { legDarts } = player;
  player.co++;
  player.pco += Number(pressure);
  // The whole visit's score: treble 20 and double 20 from 100 make a checkout of 100.
  player.highCo = Math.max(player.highCo, score);
  // 0 means no leg won yet, so the first one sets the figure.
  player.bestLeg = Math.min(player.bestLeg || legDarts, legDarts);
  // Only noted here; the leg is decided in advance, once the others have had their throw.
  state.roundCO.push({ seat, darts: n });
  state.events.push({ ...event, rem: 0, checkout: true }, { t: 'checkout', seat, score, darts: n, legDarts });
  endVisit(state, player, 'checkout');
}

/** At the bull, the bullseye beats the outer bull, which beats anything else. */
export const bullRank = ({ segment, multiplier }: Hit): number => (segment === BULL ? multiplier : 0);

function bullDart(state: ChampionState, thrown: unknown): void {
  const dart = LabCommon.norm(thrown);
  const rank = bullRank(dart);
  const [round, seat, code] = [state.bull ?? playOffAmong([]), state.cur, LabCommon.label(dart)];
  state.events.push({ t: 'bullDart', seat, rank, code, n: round.vals.length + 1 });
  state.prevVisit = { seat, darts: [code], total: 0, why: 'done' };
  const outcome = throwOff(round, rank);
  if (outcome.type === 'won') {
    state.bull = null;
    finish(state, 'players', [...outcome.winners], 'bull');
    return;
  }
  state.bull = outcome.playOff;
  const { ids, vals } = outcome.playOff;
  // Vals holds the ranks thrown so far, so its length is the place of the next to throw.
  toBull(state, ids[vals.length] ?? 0);
  if (outcome.type === 'again') state.events.push({ t: 'bullAgain', seats: [...ids] });
}

function timeOut(state: ChampionState): void {
  const { cur: seat, dartsLeft: misses, vid } = state;
  state.events.push({ t: 'clock', seat, misses });
  // Throws misses until endVisit has led to a new vid or the match is over. They count as darts
  // thrown, and as tries when a double was left, unlike those nextPlayer skips.
  while (state.vid === vid && !state.over) playerDart(state, MISS, true);
}

function nextPlayer(state: ChampionState): void {
  const { cur: seat, dartsLeft: left, players } = state;
  state.events.push({ t: 'skip', seat, left });
  if (players[seat]) endVisit(state, players[seat], 'next');
}

/**
 * Without a player the default gives an unnamed guest, whom seatName names by seat. Rem stays 0
 * until newLeg sets it.
 */
const newPlayer = ({ name, color, cpu }: Partial<LabPlayer> = {}, seat: number): Player => ({
  name: seatName(name, seat),
  color: color ?? null,
  cpu: !!cpu,
  rem: 0,
  legs: 0,
  pts: 0,
  darts: 0,
  f9pts: 0,
  f9darts: 0,
  dad: 0,
  co: 0,
  pdad: 0,
  pco: 0,
  highCo: 0,
  bestLeg: 0,
  busts: 0,
  highVisit: 0,
  tons: 0,
  unthrown: 0,
  legDarts: 0,
  legVisits: 0,
  last: null,
  diffs: [],
});

/**
 * Read as a best-of: 5 or more needs 3 legs, 3 or 4 needs 2, anything less or unreadable needs 1.
 */
function legsToWin({ legs }: GameOptions): number {
  const most = Number(legs) || 1;
  if (most >= 5) return 3;
  return most >= 3 ? 2 : 1;
}

export const DidorArozurivLogic: Logic<ChampionState> = {
  /** `inject` stands in for the first draws. */
  init({ players, opts, seed, inject = [] }: GameConfig & { inject?: readonly number[] }) {
    // An empty list still seats one guest, since newLeg divides by the number of seats.
    const seated = players.length ? players.slice(0, MOST_PLAYERS) : [undefined];
    const idx = levelIndex(opts.house);
    const chosen = HOUSE[idx] ?? (HOUSE[0] as (typeof HOUSE)[number]);
    const state: ChampionState = {
      start: startScore(opts, seated.length),
      legsNeeded: legsToWin(opts),
      first: oneOf(opts.first, ['players', 'house', 'alt']) ?? 'alt',
      clock: Number(opts.clock) === 30 ? 30 : 0,
      hints: isOn(opts.hints),
      seed: seed >>> 0 || 1,
      rolls: 0,
      inject: [...inject],
      house: { idx, ...chosen, rem: 0, legs: 0, pts: 0, visits: 0, last: null, onFinish: false },
      players: seated.map(newPlayer),
      leg: 0,
      round: 0,
      order: [],
      houseFirst: false,
      seq: [],
      pos: 0,
      cur: 0,
      vid: 0,
      visit: [],
      visitStart: 0,
      visitPts: 0,
      visitF9: 0,
      dartsLeft: VISIT_DARTS,
      roundCO: [],
      prevVisit: null,
      phase: 'play',
      bull: null,
      legHistory: [],
      over: false,
      winner: null,
      winners: [],
      how: null,
      events: [],
    };
    // Comes last because it needs the finished state; if the house opens, its first visit is
    // already thrown here.
    newLeg(state);
    return state;
  },

  reduce(before, action) {
    const bull = before.phase === 'bull';
    // What does not apply gives back the same object, with its old events still in it.
    if (before.over || !['dart', 'clock', 'next'].includes(action?.type)) return before;
    if (bull && action.type === 'next') return before;
    const state: ChampionState = { ...LabCommon.clone(before), events: [] };
    // At the bull a run-out clock is a miss, with rank 0, and goes through bullDart like a thrown
    // dart.
    const dart = action.type === 'dart' ? action.dart : MISS;
    if (bull) bullDart(state, dart);
    else if (action.type === 'clock') timeOut(state);
    else if (action.type === 'next') nextPlayer(state);
    else playerDart(state, dart);
    return state;
  },
};
