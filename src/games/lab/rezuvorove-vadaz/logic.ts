/*
 * Keeps the rules of a team game in which darts hold crabs off a castle. init builds the opening
 * state, and reduce turns one action into a new state whose events tell, in order, what happened.
 * A dart goes from playDart to strike, which changes crabs or sandbags; the last dart of a visit
 * leads on to endVisit, which moves the crabs, then either ends the game or brings new crabs and
 * calls up the next thrower. The random seed travels in the state, so a later draw goes on where
 * the one before stopped.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { numberOf, oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { clamp } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { type Award, awardsFor } from '../kit/awards';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import {
  BEACHES,
  budgetFor,
  GULL_POINT,
  LANE_INDEXES,
  LANES,
  laneOf,
  PIER,
  phaseOf,
  ROCKPOOL,
  SPRING_TIDE,
  TOUGHEST,
  visitsFor,
} from './coast';
import type { Arrival, BeachEvent, BeachState, Crab, Defender, Hit, Kind } from './state';

/** Where crabs leave the surf, and where one pushed back by water stops. */
export const FARTHEST = 4;
const ROCKPOOL_STEP = 3;
const OPENING_BUDGET = 4;
const GULL_EVERY = 4;
const OUTER_BULL_DAMAGE = 2;
const TIDE_SEED = 0x5a1d0000;
const POINTS = { removed: 10, flag: 50, dry: 100 };

// ---- What the screens ask ----

const byNearness = (a: Crab, b: Crab): number => a.step - b.step || a.lane - b.lane || a.id - b.id;
/**
 * Sorts a copy, so state.crabs keeps its own order. A crab at step 1 in lane 3 comes before one at
 * step 2 in lane 0; the id settles the order of crabs that share a place.
 */
const inOrder = ({ crabs }: Pick<BeachState, 'crabs'>): Crab[] => [...crabs].sort(byNearness);

/** Nearest the wall first. */
export const laneCrabs = (state: Pick<BeachState, 'crabs'>, lane: number): Crab[] =>
  inOrder(state).filter((crab) => crab.lane === lane);
export const nearest = (state: Pick<BeachState, 'crabs'>): Crab | undefined => inOrder(state)[0];

/**
 * One flag gives 1 star, two or three give 2, and four or more give 3.
 */
export const starsFor = (flags: number): number => Math.min(flags, flags >= 4 ? 3 : 2);
/**
 * 12 toughness removed with 3 flags left and no bucket used make 120 + 150 + 100 = 370. A game
 * played without buckets gets the last 100 too, since its count stays 0.
 */
export const scoreFor = (removed: number, flags: number, bucketsUsed: number): number =>
  POINTS.removed * removed + POINTS.flag * flags + (bucketsUsed ? 0 : POINTS.dry);

export const awards = ({ players }: BeachState): Award[] =>
  awardsFor(players, [
    ['Crab Catcher', 'most toughness removed', 'dmg'],
    ['Bricklayer', 'most sandbags laid', 'bags'],
    ['Lifeguard', 'most crabs removed from step 1', 'saves'],
  ]);

// ---- Darts. From here on, functions change the step's own copy of the state. ----

/** Hits crabs in this order, each as hard as it can take, until the damage is spent. */
function hitAll(state: BeachState, thrower: Defender, crabs: readonly Crab[], strength: number): Hit[] {
  const hits: Hit[] = [];
  // Strength 3 against crabs with 1, 1 and 2 hp does 1 damage to each, and the third stays with 1
  // hp.
  let left = strength;
  for (const crab of crabs) {
    const damage = Math.min(left, crab.hp);
    if (!damage) break;
    left -= damage;
    crab.hp -= damage;
    state.removed += damage;
    thrower.dmg += damage;
    const { id, hp, step, lane, kind } = crab;
    if (!hp && step === 1) thrower.saves++;
    hits.push({ id, damage, hp, removed: !hp, step, lane, kind });
  }
  // Keeps the rule that a crab in the state has more than 0 hp. The break above depends on it: no
  // damage there has to mean that the strength is spent.
  state.crabs = state.crabs.filter(({ hp }) => hp > 0);
  return hits;
}

const counted = (hits: Hit[]) => ({ hits, nipped: hits.filter(({ removed }) => removed).length });

/** What the dart did, for its event. */
function strike(
  state: BeachState,
  thrower: Defender,
  dart: LabDart,
  by: { seat: number; label: string; dart: number },
) {
  const { segment, multiplier } = dart;
  if (!segment) return { t: 'miss', ...by } as const;
  // Must be tested before BULL below, where the bulls that are left count as outer ones.
  if (LabCommon.isBull(dart)) {
    // A fresh strength of 1 for each crab, so a tough one can't use up the wave. hitAll replaces
    // state.crabs meanwhile, but the walk goes over the sorted copy.
    const hits = inOrder(state).flatMap((crab) => hitAll(state, thrower, [crab], 1));
    return { t: 'wave', ...by, ...counted(hits) } as const;
  }
  if (segment === BULL) {
    const hits = hitAll(state, thrower, inOrder(state), OUTER_BULL_DAMAGE);
    return { t: 'strike', ...by, bull: true, lane: null, ...counted(hits) } as const;
  }
  const lane = laneOf(segment);
  const crabs = laneCrabs(state, lane);
  if (crabs.length) {
    // The multiplier is the strength: a triple clears a crab of 1 and one of 2 behind it.
    const hits = hitAll(state, thrower, crabs, multiplier);
    return { t: 'strike', ...by, bull: false, lane, ...counted(hits) } as const;
  }
  // An empty lane gets one sandbag whatever the multiplier, up to maxBags.
  const count = state.sandbags[lane] ?? 0;
  if (count >= state.maxBags) return { t: 'full', ...by, lane, count } as const;
  state.sandbags[lane] = count + 1;
  thrower.bags++;
  return { t: 'sandbag', ...by, lane, count: count + 1 } as const;
}

function playDart(state: BeachState, dart: LabDart): void {
  const thrower = state.players[state.cur];
  if (!thrower) return;
  // Taken before the dart is counted, because endVisit sets the dart back to 0 and changes the
  // seat.
  const by = { seat: state.cur, label: LabCommon.label(dart), dart: state.dart };
  state.events.push(strike(state, thrower, dart, by));
  state.dart++;
  if (state.dart >= VISIT_DARTS) endVisit(state);
}

// ---- Between visits ----

/** Spends the budget to the last point: first a crab's kind is drawn, then its lane. */
function spawn(state: BeachState, budget: number): Crab[] {
  const source = LabCommon.rng(state.seed);
  const crabs: Crab[] = [];
  for (let left = budget; left > 0; ) {
    // Limited to what is left, so the budget comes out exactly: after a 2 from a budget of 4, the
    // next kind is 1 or 2.
    const kind = (1 + source.int(Math.min(TOUGHEST, left))) as Kind;
    const lane = source.int(LANES.length);
    const step = kind === 2 && state.beach === ROCKPOOL ? ROCKPOOL_STEP : FARTHEST;
    crabs.push({ id: state.nextId++, lane, kind, hp: kind, step });
    left -= kind;
  }
  state.seed = source.seed();
  state.crabs.push(...crabs);
  // Copies for the event, so that a crab moved or hit later doesn't change what the event tells.
  return crabs.map((crab) => ({ ...crab }));
}

/** One crab at the wall. Once water runs down the beach, it takes everybody who is there. */
function arrive(state: BeachState, { id, lane }: Crab, wet: boolean): Arrival {
  const bags = state.sandbags[lane] ?? 0;
  // Comes before the sandbags, which are therefore not spent on crabs that the water takes.
  if (wet) return { id, lane, result: 'bucket' };
  if (bags) {
    state.sandbags[lane] = bags - 1;
    return { id, lane, result: 'sandbag' };
  }
  // The bucket waits until a single flag is left and no sandbag stands in the lane.
  if (state.flags === 1 && state.bucketsUsed < state.bucketMax) {
    state.bucketsUsed++;
    return { id, lane, result: 'bucket' };
  }
  state.flags--;
  return { id, lane, result: 'flag' };
}

function march(state: BeachState): void {
  for (const crab of state.crabs) crab.step--;
  const arrivals: Arrival[] = [];
  let bucket = false;
  // With one flag and a bucket left, and arrivals in lanes 0, 1 and 2 of which only lane 1 lacks a
  // sandbag, the results are sandbag, bucket, bucket, and lane 2 keeps its bag.
  for (const lane of LANE_INDEXES) {
    for (const crab of laneCrabs(state, lane).filter(({ step }) => step < 1)) {
      // Leaves this lane's loop, and the later lanes stop here as well, so the flags can't fall
      // below 0.
      if (!state.flags) break;
      const arrival = arrive(state, crab, bucket);
      bucket ||= arrival.result === 'bucket';
      arrivals.push(arrival);
    }
  }
  state.crabs = state.crabs.filter(({ step }) => step > 0);
  // Undoes this march for the crabs still on the beach: one that came from step 3 to 2 is back at
  // 3.
  if (bucket) for (const crab of state.crabs) crab.step = Math.min(FARTHEST, crab.step + 1);
  state.events.push({ t: 'march', arrivals, bucket, flags: state.flags, vi: state.vi });
}

/** A seagull takes the nearest crab to one of the other lanes. */
function gull(state: BeachState): void {
  const crab = nearest(state);
  if (!crab) return;
  const source = LabCommon.rng(state.seed);
  const from = crab.lane;
  const drawn = source.int(LANES.length - 1);
  state.seed = source.seed();
  // Skips the crab's own lane: from lane 1, a draw of 0 stays 0, while 1 becomes 2 and 2 becomes
  // 3.
  crab.lane = drawn < from ? drawn : drawn + 1;
  state.events.push({ t: 'gull', id: crab.id, from, to: crab.lane, step: crab.step });
}

function finish(state: BeachState, won: boolean): void {
  const { V, vi, flags, removed, bucketsUsed } = state;
  const stars = won ? starsFor(flags) : 0;
  const score = scoreFor(removed, flags, bucketsUsed);
  // vi already counts the visit that has just ended, and a lost castle fell in that one, so it is
  // taken off.
  const heldOut = won ? V : vi - 1;
  Object.assign(state, { over: true, won, stars, score, heldOut, cur: -1 });
  state.events.push({ t: 'end', won, stars, flags, score, heldOut, V });
}

function callUp(state: BeachState): void {
  const { vi, V, n, phase } = state;
  state.cur = vi % n;
  state.events.push({ t: 'turn', seat: state.cur, vi, V, phase });
}

function endVisit(state: BeachState): void {
  const { V, difficulty, beach } = state;
  // From here on vi is the number of visits finished. New crabs are spawned after the march, so
  // they take their first step at the end of the next visit.
  const vi = ++state.vi;
  state.dart = 0;
  march(state);
  if (!state.flags || vi === V) {
    finish(state, state.flags > 0);
    return;
  }
  if (beach === GULL_POINT && vi % GULL_EVERY === 0) gull(state);
  const phase = phaseOf(vi, V);
  const budget = budgetFor(phase, difficulty, beach);
  state.events.push({ t: 'spawn', crabs: spawn(state, budget), budget, phase });
  // state.phase belongs to the visit about to be played, hence vi + 1, whereas the budget above
  // goes by the visit just finished.
  const next = phaseOf(vi + 1, V);
  if (next !== state.phase) {
    state.phase = next;
    state.events.push({ t: 'tide', phase: next });
  }
  callUp(state);
}

function init({ players, opts, seed }: GameConfig): BeachState {
  const n = players.length;
  // 2.7 becomes 2, and a number outside the list of beaches is moved to the nearer end.
  const beach = clamp(Math.floor(numberOf(opts.beach) ?? 1), 1, BEACHES.length);
  const flags = beach === PIER ? 3 : (oneOf(numberOf(opts.flags), [3, 5, 7]) ?? 5);
  // A crabSeed takes the place of the game's own seed; >>> 0 keeps the sum an unsigned 32-bit
  // number.
  const tide = numberOf(opts.crabSeed);
  const V = visitsFor(n, opts.length === 'short');
  const phase = phaseOf(1, V);
  const state: BeachState = {
    players: players.map(({ name, color }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      dmg: 0,
      bags: 0,
      saves: 0,
    })),
    n,
    V,
    vi: 0,
    dart: 0,
    cur: 0,
    beach,
    difficulty: oneOf(opts.difficulty, ['easy', 'normal', 'hard']) ?? 'normal',
    group: typeof opts.group === 'string' ? opts.group : null,
    flags,
    flagsMax: flags,
    maxBags: beach === PIER ? 3 : 2,
    sandbags: LANES.map(() => 0),
    bucketMax: !isOn(opts.bucket) ? 0 : beach === SPRING_TIDE ? 2 : 1,
    bucketsUsed: 0,
    crabs: [],
    nextId: 1,
    phase,
    removed: 0,
    over: false,
    won: false,
    stars: 0,
    score: 0,
    heldOut: 0,
    seed: tide === null ? seed : (TIDE_SEED + tide) >>> 0,
    events: [],
  };
  const opening: BeachEvent[] = [
    { t: 'begin', beach, flags, V },
    { t: 'spawn', crabs: spawn(state, OPENING_BUDGET), opening: true },
    { t: 'tide', phase, quiet: true },
  ];
  state.events.push(...opening);
  callUp(state);
  return state;
}

function reduce(before: BeachState, { type, dart }: GameAction): BeachState {
  if (before.over || (type !== 'dart' && type !== 'next')) return before;
  const state = LabCommon.clone<BeachState>({ ...before, events: [] });
  // 'next' plays blank darts until endVisit raises vi, so it fills up a visit that has been begun.
  // The loop needs a player in seat cur, which is why a finished game, with cur at -1, is turned
  // away above.
  if (type === 'dart') playDart(state, LabCommon.norm(dart));
  else while (state.vi === before.vi) playDart(state, LabCommon.norm(null));
  return state;
}

export const RezuvoroveVadazLogic = { init, reduce } satisfies Logic<BeachState>;
