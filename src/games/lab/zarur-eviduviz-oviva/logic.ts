/*
 * Runs a times-table game in which teams climb ledges by hitting a missing factor on the
 * dartboard. init builds the state and raises the first turn and question; from then on byVisits
 * is given take for a dart and endVisit for the close of a visit. Both change the state handed to
 * them and push events in the order in which things happen. Questions are drawn from one pool
 * shared by the teams, which ask refills when it runs dry. Ledges are stored without a cap and
 * ranked that way, while drawn caps them at the summit for showing a goat.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import { byCounters, closeVisit, dartThrower, openClass, raisedEvents } from '../kit/class/teams';
import { byVisits, callNext, isLastTeam, type Thrown, withChance } from '../kit/class/visits';
import { isOn } from '../kit/options';
import type { GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import type { Climb, GoatsState, Half, Height, Question } from './state';

export const COLOURS = ['#e8352e', '#2b8cf0', '#ffd21f', '#35b24a', '#a24ad9', '#ff8a1e'];
export const COLOUR_NAMES = ['Red', 'Blue', 'Yellow', 'Green', 'Purple', 'Orange'];
const ALL_TABLES = range(2, 12);
export const PRESETS = new Map([
  ['all', ALL_TABLES],
  ['2510', [2, 5, 10]],
  ['348', [3, 4, 8]],
  ['369', [3, 6, 9]],
  ['6789', [6, 7, 8, 9]],
  ['1112', [11, 12]],
]);
const FACTORS = range(1, 12);
const HEIGHTS: readonly Height[] = [15, 20, 30];
const USUAL = { table: 7, height: 20 } as const;
/** Ledges, for a visit whose three darts all climb. */
export const ROPE = 2;

// ---- Questions ----

function listed({ tables, table }: GameOptions): readonly unknown[] {
  // A missing table, or 0, falls back to 7.
  if (tables === 'one') return [table || USUAL.table];
  // A preset's key wins; other text is cut at whatever is not a digit, so '3, 5 and 12' gives '3',
  // '5' and '12'.
  if (typeof tables === 'string') return PRESETS.get(tables) ?? tables.split(/\D+/);
  return Array.isArray(tables) ? tables : [tables];
}

/**
 * Filtering the full list, not the request, gives ascending tables from 2 to 12 without
 * duplicates. Anything else asked for drops out, and if nothing is left all tables are played, so
 * the result is never empty.
 */
export function parseTables(options: GameOptions): number[] {
  const asked = new Set(listed(options).map(Number));
  const tables = ALL_TABLES.filter((table) => asked.has(table));
  return tables.length ? tables : ALL_TABLES;
}

/**
 * The answer is the factor f in both styles: t = 7 and f = 6 give '42 ÷ 7 = ?' or '? × 7 = 42',
 * and 6 is the number to hit. The plain text swaps the × for a letter x.
 */
export function makeQ(t: number, f: number, style: Question['style']): Question {
  const p = t * f;
  if (style === 'div') {
    const fact = `${p} ÷ ${t} = ${f}`;
    return { t, f, p, style, text: `${p} ÷ ${t} = ?`, fact, plain: fact, speak: `${p} divided by ${t} is ${f}` };
  }
  const fact = `${f} × ${t} = ${p}`;
  return {
    t,
    f,
    p,
    style,
    text: `? × ${t} = ${p}`,
    fact,
    plain: `${f} x ${t} = ${p}`,
    speak: `${f} times ${t} is ${p}`,
  };
}

// ---- Darts ----

export const half = (number: number): Half => (LabCommon.idx(number) < 10 ? 0 : 1);

/** A number's ring does not matter. */
export function climbFor(answer: number, { segment, multiplier }: LabDart): Climb {
  // The checks run from special to general, and the first match decides. The answer itself gives 3
  // ledges, a number beside it 2, another on its half of the board 1. The bull gives 1 or 2
  // whatever the answer is.
  if (!segment) return { climb: 0, kind: 'none' };
  if (segment === BULL) return { climb: multiplier === 2 ? 2 : 1, kind: 'bull' };
  if (segment === answer) return { climb: 3, kind: 'got' };
  if (LabCommon.neighbours(answer).includes(segment)) return { climb: 2, kind: 'close' };
  return half(segment) === half(answer) ? { climb: 1, kind: 'side' } : { climb: 0, kind: 'none' };
}

/** The ledge on which a team's goat stands. */
export const drawn = ({ ledges, height }: GoatsState, team: number): number => Math.min(at(ledges, team), height);

/** Best first: ledges, answers hit, Rope bonuses. */
export const comparing = ({ ledges, got, ropes }: GoatsState) => byCounters(ledges, got, ropes);

/**
 * Seats are sorted in a fresh array, so the players keep their order.
 */
export const rank = (state: GoatsState): number[] => [...state.players.keys()].sort(comparing(state));

/**
 * The filter's third argument is the ranked list itself, so each seat is compared with the first
 * in it. Seats that tie with it on all three counters win together.
 */
export const winnersOf = (state: GoatsState): number[] =>
  rank(state).filter((seat, _, [first = 0]) => comparing(state)(first, seat) === 0);

// ---- Play: functions from here on change the step's own copy of the state ----

function ask(state: GoatsState, random: Rng): void {
  const { tables, style, pool, team, visitDart } = state;
  // Each table is paired with factors 1 to 12, so two tables fill the pool with 24 facts. None of
  // them returns before the pool is empty, whichever team is asked.
  if (!pool.length) {
    for (const table of tables) for (const factor of FACTORS) pool.push([table, factor]);
    state.pools++;
  }
  // splice takes the drawn fact out of the pool, which is what prevents repeats.
  const [[table, factor] = [USUAL.table, 1]] = pool.splice(random.int(pool.length), 1);
  const divides = style === 'mixed' ? random.chance(0.5) : style === 'division';
  const q = makeQ(table, factor, divides ? 'div' : 'mul');
  state.q = q;
  state.asked++;
  // The hint tells only which half of the board holds the answer, and is null when hints are off.
  const hint = state.hint ? half(q.f) : null;
  state.events.push({ t: 'ask', q, team, dart: visitDart, thrower: dartThrower(state) ?? 1, hint });
}

/** What a new visit says before its first question. */
function announce(state: GoatsState, opens: { first: true } | { newRound: boolean }): void {
  const { team, round, throwers } = state;
  state.events.push({ t: 'turn', team, round, throwers: [...throwers], ...opens });
}

/**
 * The total may pass the summit: at height 20, a goat on 19 that climbs 3 has a total of 22 but
 * stands on 20. The surplus still counts in the ranking.
 */
function reach(state: GoatsState, climb: number): { total: number; to: number } {
  const { ledges, team } = state;
  const total = (ledges[team] = at(ledges, team) + climb);
  return { total, to: drawn(state, team) };
}

function checkSummit({ ledges, height, team, summited, summitOrder, events }: GoatsState): void {
  // A team is entered once, however many more ledges it gains afterwards.
  if (summited[team] || at(ledges, team) < height) return;
  summited[team] = true;
  summitOrder.push(team);
  events.push({ t: 'summit', team, first: summitOrder.length === 1 });
}

function take(state: GoatsState, { dart: shot, ...thrown }: Thrown, random: Rng): void {
  const { team, visitDart: dart, visit, got, events, q } = state;
  // After end has cleared the question, a further dart changes nothing.
  if (!q) return;
  const { label, skipped } = thrown;
  const climbed = climbFor(q.f, shot);
  const shared = { team, ...climbed, answer: q.f, label };
  // A skipped dart uses up its place in the visit but is not counted as thrown.
  if (!skipped) state.thrown[team] = at(state.thrown, team) + 1;
  if (climbed.kind === 'got') got[team] = at(got, team) + 1;
  visit.push({ ...climbed, label });
  // reach runs while the event is being built, so the ledges are already raised when checkSummit
  // reads them, and the climb is told before the summit.
  events.push({ t: 'climb', ...shared, ...reach(state, climbed.climb), q, dart, ...thrown });
  checkSummit(state);
  state.last = { ...shared, fact: q.fact };
  state.visitDart++;
  // visitDart has moved on by now, so the question is announced for the coming dart. After the
  // visit's last dart endVisit asks instead, once the next team is up.
  if (!skipped && state.visitDart < VISIT_DARTS) ask(state, random);
}

function endVisit(state: GoatsState, random: Rng): void {
  const { team, visit, ropes } = state;
  // The bonus comes before the test for the end, because its two ledges can themselves bring a
  // goat to the summit.
  if (visit.every(({ climb }) => climb > 0)) {
    ropes[team] = at(ropes, team) + 1;
    state.events.push({ t: 'rope', team, climb: ROPE, ...reach(state, ROPE) });
    checkSummit(state);
  }
  closeVisit(state);
  state.visit = [];
  // The game stops only after the last team's visit, so a team that summits early in a round still
  // lets the others finish that round.
  if (isLastTeam(state) && (state.summitOrder.length || state.round >= state.rounds)) {
    end(state);
    return;
  }
  // callNext moves the state on while the arguments are worked out, so announce already reads the
  // next team and round.
  announce(state, { newRound: callNext(state) });
  ask(state, random);
}

function end(state: GoatsState): void {
  const { round, summitOrder } = state;
  // Winners come from the ranking, not from who was up first: 22 ledges beat an earlier arrival
  // with 20.
  const winners = winnersOf(state);
  Object.assign(state, { over: true, winners, q: null, throwers: [] });
  state.events.push({ t: 'over', winners: [...winners], how: summitOrder.length ? 'summit' : 'rounds', round });
}

function init(config: GameConfig): GoatsState {
  const { opts } = config;
  const teams = openClass(config, { colors: COLOURS, names: COLOUR_NAMES });
  // A function, so that each tally gets an array of its own.
  const zeros = () => teams.players.map(() => 0);
  const state: GoatsState = {
    ...teams,
    tables: parseTables(opts),
    style: opts.style === 'missing' || opts.style === 'division' ? opts.style : 'mixed',
    hint: isOn(opts.hint, false),
    height: HEIGHTS.find((height) => height === Number(opts.height)) ?? USUAL.height,
    visit: [],
    ledges: zeros(),
    got: zeros(),
    ropes: zeros(),
    thrown: zeros(),
    summited: teams.players.map(() => false),
    summitOrder: [],
    pool: [],
    pools: 0,
    asked: 0,
    q: null,
    last: null,
    winners: null,
    events: raisedEvents(teams),
  };
  announce(state, { first: true });
  return withChance(state, (random) => ask(state, random));
}

export const RovirIdedezudOzaraLogic = {
  init,
  reduce: byVisits({ take, endVisit }),
} satisfies Logic<GoatsState>;
