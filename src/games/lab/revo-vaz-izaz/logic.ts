/*
 * Runs a darts game in which teams fill a box with a given share of a number of buns. After init
 * has opened the first visit, byVisits hands darts to deliver and finished visits to endVisit.
 * judge works out what a dart does without touching the state, and deliver writes that verdict
 * down. Orders are drawn by deal, from a pool that it refills itself, and events are pushed in the
 * order in which things happen.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { percent, range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import { byCounters, closeVisit, dartThrower, openClass, raisedEvents } from '../kit/class/teams';
import { byVisits, callNext, isLastTeam, type Thrown, withChance } from '../kit/class/visits';
import { isOn } from '../kit/options';
import type { GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import type { Judgement, Order, OrderType, PoolEntry, StallState, Wording } from './state';

export const COLOURS = ['#ff4f8b', '#2f9dff', '#ffb000', '#2fbf63', '#9a5cff', '#ff6a1f'];
export const COLOUR_NAMES = ['Pink', 'Blue', 'Yellow', 'Green', 'Purple', 'Orange'];
export const POINTS = { tray: 1, served: 5, perfect: 2 };

/** The numerators asked for, by denominator. */
const FRACS = new Map([
  [2, [1]],
  [3, [1, 2]],
  [4, [1, 3]],
  [5, [1, 2, 3]],
  [10, [1, 3]],
]);
/**
 * Ascending, an order that parseDens keeps whatever it is given.
 */
const ALL_DENS = [...FRACS.keys()];
const PRESETS = new Map([
  ['all', ALL_DENS],
  ['hq', [2, 4]],
  ['tq', [3, 4]],
  ['ht', [2, 3, 4]],
  ['ft', [5, 10]],
  ['hft', [2, 4, 5, 10]],
  ['thirds', [3]],
]);
/**
 * Keys are lower case, because the setting is lowered before it is looked up.
 */
const TYPES = new Map<string, OrderType>([
  ...(['fraction', 'percent', 'decimal', 'mixed'] as const).map((type) => [type, type] as const),
  ['fractions', 'fraction'],
  ['percentages', 'percent'],
  ['percentage', 'percent'],
  ['percents', 'percent'],
  ['decimals', 'decimal'],
]);
const SMALLEST_PART = 2;

// ---- Settings ----

const parseType = ({ type }: GameOptions): OrderType => TYPES.get(String(type).toLowerCase()) ?? 'fraction';

/** A preset's name, or numbers in any form. */
function parseDens({ dens }: GameOptions): number[] {
  // The list [4, 2, 4, 7] turns into the text 4,2,4,7 and back into numbers. Filtering the known
  // denominators by it leaves [2, 4], without the repeat and the unknown 7. If nothing is left,
  // all denominators are played.
  const named = PRESETS.get(String(dens)) ?? (String(dens).match(/\d+/g) ?? []).map(Number);
  const known = ALL_DENS.filter((den) => named.includes(den));
  return known.length ? known : ALL_DENS;
}

/** Thirds have no percentage and no decimal that a child would write. */
const worded = (den: number, as: OrderType): boolean => den !== 3 || as === 'fraction' || as === 'mixed';

/** Why these orders can't be written; null when they can. */
export function validate(opts: GameOptions): string | null {
  const type = parseType(opts);
  // One denominator that can be written is enough, since pool leaves the thirds out. Only thirds
  // on their own are refused.
  if (parseDens(opts).some((den) => worded(den, type))) return null;
  const forms = type === 'percent' ? 'percentages' : 'decimals';
  return `Thirds cannot be written as ${forms}. Pick more denominators or use Fractions.`;
}

// ---- Orders ----

export function wording(k: number, d: number, as: Wording): string {
  if (as === 'fraction') return `${k}/${d}`;
  // 3/4 gives 75, which reads 75% as a percentage and 0.75 as a decimal.
  return as === 'percent' ? `${percent(k, d)}%` : String(percent(k, d) / 100);
}

/**
 * Asks for k of d parts with u buns each: 3, 4 and 5 make a = 15 of n = 20. The key includes the
 * wording, so 3/4 of 20 and 75% of 20 count as different orders.
 */
export function makeOrder(k: number, d: number, u: number, as: Wording, bar = true): Order {
  const [n, words] = [d * u, wording(k, d, as)];
  return { k, d, u, n, a: k * u, as, bar, text: `${words} of ${n}`, key: `${words}|${n}` };
}

/** Every order of these settings. */
export function pool(dens: readonly number[], type: OrderType, big: number): PoolEntry[] {
  const wordings: Wording[] = type === 'mixed' ? ['fraction', 'percent', 'decimal'] : [type];
  return dens.flatMap((d) =>
    (FRACS.get(d) ?? []).flatMap((k) =>
      wordings
        .filter((as) => worded(d, as))
        .flatMap((as) => range(SMALLEST_PART, big).map((u): PoolEntry => [k, d, u, as])),
    ),
  );
}

/** What a dart does to a box that holds so many buns, in trays of u alone where it is `pure`. */
export function judge({ a, u }: Order, box: number, pure: boolean, dart: LabDart): Judgement {
  // With 5 buns in a box for 15, 10 are missing: D5 serves, S7 goes in and S20 is too many.
  const missing = a - box;
  const none = { num: 0, mult: 0, v: 0, hand: false, perfect: false, points: 0, total: box };
  if (LabCommon.isMiss(dart)) return { ...none, kind: 'miss' };
  if (LabCommon.isBull(dart)) {
    // The bullseye fills up whatever is missing and earns the points of a serve, but never those
    // of a perfect box.
    return { ...none, kind: 'special', num: BULL, mult: 2, v: missing, points: POINTS.served, total: a };
  }
  // A single 25 counts as one tray of exactly u buns, so it keeps the box pure and may complete a
  // perfect one.
  const hand = dart.segment === BULL;
  const [num, mult] = hand ? [u, 1] : [dart.segment, dart.multiplier];
  const v = num * mult;
  const trays = { ...none, num, mult, v, hand };
  // Too many buns change nothing: the box keeps its total and no points are lost.
  if (v > missing) return { ...trays, kind: 'too' };
  if (v < missing) return { ...trays, kind: 'in', points: POINTS.tray, total: box + v };
  // pure speaks for the earlier trays only, so this dart is checked as well. D5 on top of one tray
  // of 5 earns 5 + 2, S8 on top of a 7 just 5.
  const perfect = pure && num === u;
  return { ...trays, kind: 'served', perfect, points: POINTS.served + (perfect ? POINTS.perfect : 0), total: a };
}

/** Best first: points, orders served, Perfect lots. */
export const comparing = ({ points, served, perfect }: StallState) => byCounters(points, served, perfect);

/**
 * The sort is stable, so level teams stay in seat order.
 */
export const rank = (state: StallState): number[] => [...state.players.keys()].sort(comparing(state));

export function winnersOf(state: StallState): number[] {
  // Teams level with the first on all three counters share the win: a ranking of 0, 2, 1 with
  // seats 0 and 2 level gives [0, 2].
  const [first = 0, ...others] = rank(state);
  return [first, ...others.filter((seat) => comparing(state)(first, seat) === 0)];
}

// ---- Play: functions from here on change the step's own copy of the state ----

const emptyBox = () => ({ box: 0, trays: [], pure: true });

function deal(state: StallState, random: Rng): Order {
  const { dens, type, big, bar, order: before } = state;
  // A dealt order doesn't return to the pool, even if it is never filled. The refill leaves out
  // the order on the card, so the same one can't come twice in a row.
  if (!state.pool.length) {
    const all = pool(dens, type, big);
    state.pool = all.filter(([k, d, u, as]) => makeOrder(k, d, u, as).key !== before?.key);
    state.pools++;
  }
  // There is always something to draw: a single denominator gives at least nine orders, so eight
  // remain in the smallest refill.
  const [[k, d, u, as]] = state.pool.splice(random.int(state.pool.length), 1) as [PoolEntry];
  const order = makeOrder(k, d, u, as, bar);
  Object.assign(state, emptyBox(), { order, revealed: false });
  state.orders++;
  return order;
}

const throwerNow = (state: StallState): number => dartThrower(state) ?? 1;

function deliver(state: StallState, { dart: shot, ...thrown }: Thrown, random: Rng): void {
  const { order, team, box, revealed, visitDart: dart } = state;
  if (!order) return;
  // Has to come before box and pure are updated, as the verdict depends on the box as this dart
  // found it.
  const judged = judge(order, box, state.pure, shot);
  const { kind, num, mult, points, total, perfect } = judged;
  // Answers the new count, which the dart event passes on as the team's score.
  const count = (counter: number[], by = 1) => (counter[team] = at(counter, team) + by);
  const score = count(state.points, points);
  const served = kind === 'served' || kind === 'special';
  if (kind === 'in' || kind === 'served') {
    state.trays.push([num, mult]);
    // One tray of another size spoils the box until the next order.
    state.pure &&= num === order.u;
  }
  if (kind === 'in') count(state.trayIns);
  if (kind === 'too') count(state.tooMany);
  if (kind === 'special') count(state.specials);
  if (perfect) count(state.perfect);
  if (served) count(state.served);
  Object.assign(state, { box: total, revealed: true, visitDart: dart + 1 });
  state.last = { team, kind, points, label: thrown.label, text: order.text, a: order.a };
  state.events.push({
    t: 'dart',
    team,
    ...judged,
    before: box,
    order,
    reveal: !revealed,
    dart,
    ...thrown,
    score,
  });
  if (!served) return;
  // With darts left, the same team gets its next order now. After the last dart the box is only
  // emptied, so endVisit has nothing to clear and openVisit deals.
  if (state.visitDart < VISIT_DARTS) {
    const next = deal(state, random);
    state.events.push({ t: 'order', order: next, team, dart: dart + 1, thrower: throwerNow(state), again: true });
  } else Object.assign(state, emptyBox());
}

function endVisit(state: StallState, random: Rng): void {
  const { team, box, order, round, rounds } = state;
  // The buns go back but their points stay: S5 S8 at 3/4 of 20 clears 13 buns and keeps 2 points.
  if (box && order) state.events.push({ t: 'clear', team, total: box, order });
  Object.assign(state, emptyBox());
  closeVisit(state);
  if (isLastTeam(state) && round >= rounds) {
    const winners = winnersOf(state);
    Object.assign(state, { over: true, winners, order: null, throwers: [] });
    state.events.push({ t: 'over', winners: [...winners], round });
    return;
  }
  openVisit(state, { newRound: callNext(state) }, random);
}

function openVisit(state: StallState, opening: { first: true } | { newRound: boolean }, random: Rng): void {
  const order = deal(state, random);
  const { team, round, throwers } = state;
  state.events.push({ t: 'visit', team, round, throwers: [...throwers], ...opening });
  state.events.push({ t: 'order', order, team, dart: 0, thrower: throwerNow(state) });
}

/**
 * Settings that can't be written don't stop the game. It plays fractions instead, and a fixed
 * event ahead of the first visit says why.
 */
function init(config: GameConfig): StallState {
  const { opts } = config;
  const refused = validate(opts);
  const teams = openClass(config, { colors: COLOURS, names: COLOUR_NAMES });
  // Makes a new array for each counter, because deliver changes them in place.
  const zeros = () => teams.players.map(() => 0);
  const state: StallState = {
    ...teams,
    type: refused ? 'fraction' : parseType(opts),
    dens: [...parseDens(opts)],
    big: Number(opts.big) === 20 ? 20 : 10,
    bar: isOn(opts.bar),
    points: zeros(),
    served: zeros(),
    perfect: zeros(),
    trayIns: zeros(),
    tooMany: zeros(),
    specials: zeros(),
    pool: [],
    pools: 0,
    orders: 0,
    order: null,
    ...emptyBox(),
    revealed: false,
    last: null,
    winners: null,
    events: [...(refused ? [{ t: 'fixed', msg: refused } as const] : []), ...raisedEvents(teams)],
  };
  // The first visit is opened last, since dealing reads the settings and the pool from the
  // finished state.
  return withChance(state, (random) => openVisit(state, { first: true }, random));
}

export const DiroZodIvovLogic = {
  init,
  reduce: byVisits({ take: deliver, endVisit }),
} satisfies Logic<StallState>;
