/*
 * Applies darts and passes to the state of a game and reports what happened as a list of events. A
 * game starts in init, which plans the villages and opens the first one; reduce then copies the
 * state for each step it accepts and lets throwDart or passOn change the copy. Once a visit is
 * over, endVisit picks the way on: the next seat, the next stop, sudden death or the finish. The
 * random seed travels in the state and is written back after a draw, so later draws continue from
 * there.
 */
import { BULL } from '../../../common/dart';
import { seatName } from '../../../common/names';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { rankBy } from '../kit/ranking';
import type { GameConfig, Logic } from '../kit/types';
import { direction } from './directions';
import { MOST_PLAYERS, planRound, readCarry, stopsFor } from './round';
import type { DartKind, Decided, DeliveryMap, Difficulty, Kind, Postie, PostState, Stop, Visit } from './state';
import { isNeighbour, NUMBERS } from './villages';

interface Terms {
  name: string;
  /** Points for a number beside the stop. */
  nextDoor: number;
  /** Directions come at once, not at the visit's end. */
  live: boolean;
  /**
   * "always" lights the stop from the start of the visit, "after1" once a first dart has gone
   * elsewhere. "flash" leaves the visit's glow false and marks the event at its end instead.
   */
  glow: 'always' | 'after1' | 'flash';
}

export const DIFF: Record<Difficulty, Terms> = {
  town: { name: 'Town Round', nextDoor: 1, live: true, glow: 'always' },
  country: { name: 'Country Round', nextDoor: 1, live: true, glow: 'after1' },
  night: { name: 'Night Round', nextDoor: 0, live: false, glow: 'flash' },
};
const DARTS = 3;
/** By the dart that delivers. */
const DELIVER = [5, 3, 2];
const EXTRA = 1;
/**
 * Keyed by the multiplier of the bull: 2 for the bullseye, 1 for the outer bull.
 */
const DEPOT = { 2: 6, 1: 3 };
export const MOST_AT_DEPOT = DARTS * DEPOT[2];

/**
 * Leaves out the sudden death figures, so that a tie on these three still shows as a tie and
 * resolve can send the level seats on.
 */
const ranking = ({ players }: PostState) => rankBy(players, ['score', 'found', 'firsts']);

/** Every seat, the winner first. Whoever lasted longer in sudden death stands before those who fell out earlier. */
export const standings = ({ players }: PostState): number[] =>
  rankBy(players, ['score', 'found', 'firsts', 'sdRound', 'sdScore']).order;

/**
 * A single is enough at a village, where the multiplier adds nothing. At the sorting office the
 * double bull is worth twice the outer one.
 */
export const cpuAim = ({ stop }: PostState): Hit =>
  stop === 'depot' ? { segment: BULL, multiplier: 2 } : { segment: stop, multiplier: 1 };

// From here on, functions change the step's own copy of the state.

function beginVisit(state: PostState, kind: Kind): void {
  // Expects pos and order to be set already. A new visit number and a blank visit go in together,
  // so nothing of the last thrower's darts is left over.
  const { order, pos, diff, stop } = state;
  const seat = order[pos] ?? 0;
  const glow = stop !== 'depot' && DIFF[diff].glow === 'always';
  const visit: Visit = { darts: [], delivered: false, dartIdx: null, pts: 0, dirs: [], glow };
  Object.assign(state, { cur: seat, vid: state.vid + 1, visit });
  state.events.push({ t: 'visit', seat, first: !pos, kind, n: stop, glow });
}

function beginStop(state: PostState, kind: Kind, stop: Stop, seats: readonly number[]): void {
  const { stopCount, len } = state;
  // The starting seat moves on by one with each stop, and the sorting office and sudden death
  // count as stops here. With seats [0, 1, 2] and a count of 4, turn is 1 and the order becomes
  // [1, 2, 0].
  const turn = stopCount % seats.length;
  const order = [...seats.slice(turn), ...seats.slice(0, turn)];
  Object.assign(state, { kind, stop, order, stopCount: stopCount + 1, pos: 0 });
  // Relies on si having been moved on already: the first village has si 0 and is shown as 1. Stops
  // after the villages keep the full length as their number.
  const idx = kind === 'village' ? state.si + 1 : len;
  state.events.push({ t: 'stop', kind, n: stop, order, idx, of: len });
  beginVisit(state, kind);
}

function nextStop(state: PostState): void {
  const seats = [...state.players.keys()];
  // At the start si is -1, so the first call finds stops[0]. When the list has run out, si stays
  // on the last village and the sorting office opens.
  const village = state.stops[state.si + 1];
  if (village === undefined) {
    beginStop(state, 'depot', 'depot', seats);
    return;
  }
  state.si++;
  beginStop(state, 'village', village, seats);
}

function beginSudden(state: PostState, seats: readonly number[]): void {
  const round = (state.sd?.n ?? 0) + 1;
  // Only villages of earlier sudden death rounds are ruled out, so one from the main round may
  // come up again. Once all twenty are used, the draw is from all of them and the used list starts
  // over with the new pick.
  const left = NUMBERS.filter((number) => !state.sdUsed.includes(number));
  const rng = LabCommon.rng(state.seed);
  const village = rng.pick(left.length ? left : NUMBERS) ?? 20;
  // Without this the next draw would start from the same seed again.
  state.seed = rng.seed();
  state.sdUsed = left.length ? [...state.sdUsed, village] : [village];
  state.sd = { seats: [...seats], n: round };
  state.events.push({ t: 'sudden', seats: [...seats], round });
  beginStop(state, 'sudden', village, seats);
}

function finish(state: PostState, winner: number, how: Decided): void {
  // With the visit gone and over set, reduce hands back this state unchanged for anything that
  // follows.
  Object.assign(state, { winner, how, over: true, kind: 'over', visit: null });
  state.events.push({ t: 'over', winner, how });
}

function resolve(state: PostState): void {
  const { order, level, decidedBy } = ranking(state);
  // Called after the sorting office. A falsy decidedBy means the leaders are equal in score, stops
  // found and first-dart finds, and those seats alone go on.
  if (decidedBy) finish(state, order[0] ?? 0, decidedBy);
  else beginSudden(state, level);
}

function resolveSudden(state: PostState, seats: readonly number[]): void {
  const points = seats.map((seat) => state.players[seat]?.sdScore ?? 0);
  // Points are looked up by place in the list, not by seat. Seats [0, 2, 3] with points [5, 0, 5]
  // leave [0, 3]; if everybody has 0, everybody stays in.
  const level = seats.filter((_, at) => points[at] === Math.max(...points));
  if (level.length > 1) beginSudden(state, level);
  else finish(state, level[0] ?? 0, 'sudden');
}

/**
 * Adds visits and deliveries number by number: [2, 1] and [1, 0] for the same village make [3, 1].
 * Changed pairs are replaced rather than written into, so the saved map keeps its values.
 */
export function mergeMap(saved: DeliveryMap, add: DeliveryMap): DeliveryMap {
  const merged = { ...saved };
  for (const [number, [visits, deliveries]] of Object.entries(add)) {
    const [before = 0, delivered = 0] = merged[number] ?? [];
    merged[number] = [before + visits, delivered + deliveries];
  }
  return merged;
}

function countVisit(player: Postie, village: number, { delivered, dartIdx }: Visit): void {
  player.stopsPlayed++;
  player.map = mergeMap(player.map, { [village]: [1, Number(delivered)] });
  // A visit without a delivery still counts as a stop played and in the map, but must not reach
  // the figures below, where a null index plus 1 would pass for a first dart.
  if (dartIdx === null) return;
  player.found++;
  player.deliverDarts += dartIdx + 1;
  player.firsts += Number(dartIdx === 0);
}

/**
 * The order matters here. The event goes out before those of the next visit, and the player's
 * figures are written before resolve or resolveSudden compares them.
 */
function endVisit(state: PostState, kind: Kind, visit: Visit, why: 'darts' | 'next'): void {
  const { cur: seat, stop, sd, diff } = state;
  const player = state.players[seat];
  const { pts, delivered } = visit;
  // On a Night Round the directions are held back during the visit and handed over here in one go.
  const kept = kind !== 'depot' && !DIFF[diff].live;
  const rts = kind !== 'depot' && !delivered;
  const event = { t: 'visitEnd' as const, seat, kind, n: stop, pts, delivered, why, rts };
  state.events.push({ ...event, dirs: kept ? visit.dirs : [], flash: kept });
  if (player && kind === 'village') countVisit(player, Number(stop), visit);
  // Sudden death points go into fields of their own, overwritten each round. Whoever drops out
  // keeps the number of their last round, which is what standings sorts by.
  if (player && sd) Object.assign(player, { sdRound: sd.n, sdScore: pts });
  if (delivered) state.flags.push([Number(stop), seat]);
  state.pos++;
  if (state.pos < state.order.length) beginVisit(state, kind);
  else if (kind === 'depot') resolve(state);
  else if (sd) resolveSudden(state, sd.seats);
  else endStop(state);
}

/** Everybody has thrown at this village. */
function endStop(state: PostState): void {
  const { len, stop } = state;
  state.played.push(Number(stop));
  const played = state.played.length;
  // An odd length rounds up: of 5 stops the third is halfway. A round of one stop has no halfway.
  if (len > 1 && played === Math.ceil(len / 2)) state.events.push({ t: 'halfway', played, of: len });
  nextStop(state);
}

/**
 * Answers the kind of dart and its points. It reads the number of darts thrown so far as the index
 * into DELIVER, so it must run before the new dart is added: index 1 makes a second-dart delivery
 * worth 3. A neighbour still scores after the parcel has been delivered.
 */
function judge({ stop, diff }: PostState, { segment, multiplier }: Hit, visit: Visit): [DartKind, number] {
  if (stop === 'depot') return ['depot', segment === BULL ? (DEPOT[multiplier as keyof typeof DEPOT] ?? 0) : 0];
  if (segment === stop) return visit.delivered ? ['extra', EXTRA] : ['deliver', DELIVER[visit.darts.length] ?? 0];
  if (isNeighbour(stop, segment)) return ['next', DIFF[diff].nextDoor];
  return [direction(stop, segment).kind === 'coast' ? 'coast' : 'wrong', 0];
}

function throwDart(state: PostState, kind: Kind, visit: Visit, thrown: unknown): void {
  const { cur: seat, stop, diff } = state;
  const player = state.players[seat];
  const dart = LabCommon.norm(thrown);
  // Taken before the dart is added, so it runs from 0 to 2 and can be stored as the index of the
  // delivering dart.
  const k = visit.darts.length;
  const [result, pts] = judge(state, dart, visit);
  visit.darts.push(LabCommon.label(dart));
  visit.pts += pts;
  if (result === 'deliver') Object.assign(visit, { delivered: true, dartIdx: k });
  const off = stop !== 'depot' && dart.segment !== stop;
  const dir = off ? direction(stop, dart.segment) : undefined;
  if (dir) visit.dirs.push(dir);
  // In sudden death the points stay in the visit, where endVisit picks them up, and the totals of
  // the round are left alone.
  if (player && kind !== 'sudden') {
    player.score += pts;
    if (result === 'depot') player.depot += pts;
    player.nextDoorHits += Number(result === 'next');
  }
  const glowOn = off && k === 0 && DIFF[diff].glow === 'after1';
  // A light that is on stays on for the rest of the visit.
  visit.glow ||= glowOn;
  const { delivered } = visit;
  const hit = { seg: dart.segment, mult: dart.multiplier };
  const event = { t: 'dart' as const, seat, n: stop, k, ...hit, pts, kind: result, delivered };
  // The direction is in the event even when it must not be shown yet, and showDir tells the
  // difference.
  state.events.push({ ...event, ...(dir && { dir }), showDir: !!dir && DIFF[diff].live, glowOn });
  if (visit.darts.length === DARTS) endVisit(state, kind, visit, 'darts');
}

function passOn(state: PostState, kind: Kind, visit: Visit): void {
  state.events.push({ t: 'skip', seat: state.cur, left: DARTS - visit.darts.length });
  // Dashes fill the list up to three entries. Points and a delivery made before the pass are kept.
  while (visit.darts.length < DARTS) visit.darts.push('—');
  endVisit(state, kind, visit, 'next');
}

const newPostie = (name: string): Postie => ({
  name,
  score: 0,
  found: 0,
  firsts: 0,
  stopsPlayed: 0,
  deliverDarts: 0,
  nextDoorHits: 0,
  depot: 0,
  map: {},
  sdRound: 0,
  sdScore: 0,
});

/** What the device adds. */
export interface PostConfig extends GameConfig {
  /** A match leaves the device's own round as it was. */
  online?: boolean;
  carry?: unknown;
  /** The first player's deliveries in earlier games. */
  rates?: DeliveryMap;
}

export const RorudAvodarLogic: Logic<PostState> = {
  init({ players, opts, seed: given, online, carry: stored, rates = {} }: PostConfig) {
    // Without any players one unnamed seat is made, so there is somebody to throw. Players beyond
    // the fourth are dropped.
    const seated = players.length ? players.slice(0, MOST_PLAYERS) : [undefined];
    const diff = (Object.keys(DIFF) as Difficulty[]).find((each) => each === opts.diff) ?? 'town';
    // The seed becomes an unsigned 32-bit number, and 0 or a missing one becomes 1.
    const rng = LabCommon.rng(given >>> 0 || 1);
    const terms = {
      diff,
      len: stopsFor(opts, seated.length),
      carryOn: isOn(opts.carry),
      weak: isOn(opts.weak, false) && seated.length === 1,
    };
    // Planning may shuffle, so the seed stored in the state below has to be read after it.
    const { stops, carry } = planRound(terms, readCarry(stored), rates, rng);
    const carryOut = online ? null : carry;
    const state: PostState = {
      ...terms,
      read: isOn(opts.read),
      seed: rng.seed(),
      stops,
      carryOut,
      si: -1,
      stopCount: 0,
      kind: 'village',
      stop: 'depot',
      order: [],
      pos: 0,
      cur: 0,
      vid: 0,
      visit: null,
      flags: [],
      played: [],
      sd: null,
      sdUsed: [],
      players: seated.map((player, seat) => newPostie(seatName(player?.name, seat))),
      over: false,
      winner: null,
      how: null,
      events: [],
    };
    // Until here the stop and order are placeholders. This opens the first village and leaves its
    // stop and visit events in the starting state.
    nextStop(state);
    return state;
  },

  // Steps that don't apply return the very same object. For the others the copy starts with an
  // empty event list, so a state holds the events of its last step alone.
  reduce(before, action) {
    if (before.over || !['dart', 'next'].includes(action?.type)) return before;
    const state = { ...LabCommon.clone(before), events: [] };
    const { kind, visit } = state;
    if (kind === 'over' || !visit) return before;
    if (action.type === 'dart') throwDart(state, kind, visit, action.dart);
    else passOn(state, kind, visit);
    return state;
  },
};
