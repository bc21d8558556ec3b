/*
 * Scores a darts game in which a visit's darts become the digits of a number and each round's card
 * says which number is best. `init` deals the first card; after that `take` turns one dart into a
 * digit and `endVisit` makes the number. It then starts the next team's visit or, after the last
 * team, `endRound`, which hands out points and starts a round or ends the game. These functions
 * change the state they are given and queue events on it, so the order of their steps decides what
 * an event shows. The exported functions above them change nothing.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { at, countOf } from '../../../common/lists';
import { clamp, range } from '../../../common/numbers';
import type { Rng } from '../../show/common';
import { byCounters, callTeam, closeVisit, openClass, raisedEvents } from '../kit/class/teams';
import { byVisits, type Thrown, withChance } from '../kit/class/visits';
import { isOn } from '../kit/options';
import type { GameConfig, LabDart, Logic } from '../kit/types';
import type { Card, Digit, Entry, Kind, PlacesState, Ranked, Size, Tries } from './state';

export const COLOURS = ['#e63946', '#1e88e5', '#43a047', '#fdd835', '#8e24aa', '#fb8c00'];
export const COLOUR_NAMES = ['Red', 'Blue', 'Green', 'Yellow', 'Purple', 'Orange'];
/** By power of ten. */
export const PLACE_NAMES = ['ones', 'tens', 'hundreds', 'thousands'];
/** For hitting the target exactly, when the round is ranked. */
export const BANG = 3;
/** At once. */
const BULLSEYE_POINT = 1;
/** A mixed game's cards, round after round. */
const CYCLE: readonly Kind[] = ['closest', 'biggest', 'closest', 'smallest'];
const SIZES = new Map<string, Size>([
  ['tens', 2],
  ['tensones', 2],
  ['year2', 2],
  ['2', 2],
  ['thousands', 4],
  ['year4', 4],
  ['4', 4],
]);

export const parseSize = (value: unknown): Size => SIZES.get(String(value).toLowerCase()) ?? 3;

// ---- Digits and numbers ----

/** A wild card's and a dropped digit depend on the card. */
function digitOf({ segment, multiplier }: LabDart): { digit: number | null } & Omit<Digit, 'digit'> {
  if (!segment) return { digit: null, kind: 'dropped', bull: false };
  if (segment === BULL) return { digit: null, kind: 'wild', bull: multiplier === 2 };
  // The multiplier has no effect here: 17 gives 7, and both 10 and 20 give 0.
  return { digit: segment % 10, kind: 'normal', bull: false };
}

/** The power of ten that a visit's dart fills. */
export const placeOf = (size: Size, dart: number): number => Math.max(0, (size === 2 ? 1 : 2) - dart);

const digitAt = (number: number, place: number): number => Math.floor(number / 10 ** place) % 10;

/**
 * Looks at the one place alone, not at digits already thrown. For a target of 472, a wild card in
 * the tens is a 7.
 */
export function bestDigit(kind: Kind, target: number, place: number): number {
  if (kind === 'closest') return digitAt(target, place);
  return kind === 'biggest' ? 9 : 0;
}

/**
 * The end of 0 to 9 farther from the target's digit. For 472 the three places give 9, 0 and 9, so
 * three misses make 909.
 */
export function worstDigit(kind: Kind, target: number, place: number): number {
  if (kind === 'closest') return digitAt(target, place) <= 4 ? 9 : 0;
  return kind === 'biggest' ? 0 : 9;
}

/** Lower is better. */
export function measure(kind: Kind, number: number, target: number): number {
  if (kind === 'closest') return Math.abs(number - target);
  // Not -0, which no stored state would keep.
  return kind === 'biggest' ? 0 - number : number;
}

/**
 * Whether a bull's digit could not have been better, or a miss's not worse, whatever follows it. Each place has its own
 * digit on the card, but once a number has passed the target, small digits help, and below it large ones.
 */
export function isUtmost({ digit, kind }: Digit, before: readonly number[], size: Size, card: Card): boolean {
  const place = placeOf(size, before.length);
  // The digits already fixed, starter first. In size 2 just the tens count, since the third dart
  // tries the ones again: after 4 and 2 the lead is still 4.
  const lead = Number([card.starter ?? 0, ...before.slice(0, size === 2 ? 1 : 2)].join(''));
  // With `own` in this place the number can end anywhere from `low` to `high`. The extremes of the
  // measure lie at these ends or at the target, if it is inside; clamp supplies that third point.
  // After a 5 with a closest target of 472, a wild 7 gets no nearer than 570, 98 away, but a 0
  // reaches 500, 28 away, so the 7 is not utmost.
  const reach = (own: number) => {
    const low = (10 * lead + own) * 10 ** place;
    const high = low + 10 ** place - 1;
    const measures = [low, high, clamp(card.target, low, high)].map((made) => measure(card.kind, made, card.target));
    return kind === 'wild' ? -Math.min(...measures) : Math.max(...measures);
  };
  return range(0, 9).every((other) => reach(other) <= reach(digit));
}

/** Of two tries the better one counts; equally good, the first. */
export function numberOf(
  size: Size,
  digits: readonly number[],
  { kind, target, starter }: Card,
): { value: number } & Partial<Tries> {
  const [a = 0, b = 0, c = 0] = digits;
  // A missing starter counts as 0. No `cands` come back here, which tells endVisit that there was
  // no second try.
  if (size !== 2) return { value: 1000 * (starter ?? 0) + 100 * a + 10 * b + c };
  // 4, 2, 7 make 42 and 47. With a closest target of 46 they measure 4 and 1, so `keep` is 1 and
  // the value 47.
  const cands: Tries['cands'] = [10 * a + b, 10 * a + c];
  const measures: Tries['measures'] = [measure(kind, cands[0], target), measure(kind, cands[1], target)];
  const keep = measures[1] < measures[0] ? 1 : 0;
  return { value: cands[keep], cands, measures, keep };
}

const better = (measures: readonly number[], own: number): number => countOf(measures, (other) => other < own);

/** The best has 1; equals share a rank, and who comes after them counts them all. */
export const ranksOf = (measures: readonly number[]): number[] => measures.map((own) => 1 + better(measures, own));

/**
 * Measures of 5, 3 and 3 among three teams give ranks 3, 1, 1 and points 1, 3, 3.
 */
export const rankPoints = (measures: readonly number[], teams: number): number[] =>
  measures.map((own) => teams - better(measures, own));

/**
 * Rounds count from 1, so round 5 is back at the start of the cycle.
 */
const cardKind = (mix: PlacesState['mix'], round: number): Kind =>
  mix === 'closest' ? 'closest' : at(CYCLE, (round - 1) % CYCLE.length);

/** The first to throw moves on by a team every round. */
const orderFor = (teams: number, round: number): number[] =>
  range(0, teams - 1).map((pos) => (round - 1 + pos) % teams);

/** Best first; equals as they threw. */
function ranked<Row extends Entry>(entries: readonly Row[]): (Row & { rank: number })[] {
  // Ranks are worked out in the order of the entries, before sorting moves them. The sort is
  // stable, which keeps equals in throwing order.
  const ranks = ranksOf(entries.map((entry) => entry.measure));
  return entries.map((entry, pos) => ({ ...entry, rank: at(ranks, pos) })).sort((a, b) => a.rank - b.rank);
}

export const boardEntries = ({ board }: PlacesState): Ranked[] =>
  ranked(board).map(({ team, value, measure, rank }) => ({ team, value, measure, rank }));

/** Best first: points, rounds won, Bang ons. */
export const comparing = ({ points, firsts, bangs }: PlacesState) => byCounters(points, firsts, bangs);

export const rank = (state: PlacesState): number[] => [...state.players.keys()].sort(comparing(state));

/**
 * The filter's third argument is the ranked list, so `first` is the leader. Whoever compares equal
 * to it on all three counters wins too.
 */
export const winnersOf = (state: PlacesState): number[] =>
  rank(state).filter((seat, _, [first = 0]) => comparing(state)(first, seat) === 0);

// ---- Play: functions from here on change the step's own copy of the state ----

function drawCard({ size, mix, round }: PlacesState, random: Rng): Card {
  // A size 4 number shares its thousands with the target, as both begin with the starter. In the
  // other sizes the target starts at 10 or 100, which rules out a leading zero.
  const starter = size === 4 ? 1 + random.int(9) : null;
  const least = size === 2 ? 10 : 100;
  const target = starter ? 1000 * starter + random.int(1000) : least + random.int(9 * least);
  return { round, kind: cardKind(mix, round), target, starter };
}

function startRound(state: PlacesState, random: Rng): void {
  const { players, round, size, cards } = state;
  const card = drawCard(state, random);
  // startVisit reads `order`, `pos` and `card`, so they must be in place first. In round 2 three
  // teams throw as 1, 2, 0.
  Object.assign(state, { order: orderFor(players.length, round), pos: 0, board: [], card });
  cards.push({ ...card });
  state.events.push({ t: 'card', card: { ...card }, size, first: round === 1 });
  startVisit(state);
}

function startVisit(state: PlacesState): void {
  const { order, pos, round, card } = state;
  const team = at(order, pos);
  callTeam(state, team);
  Object.assign(state, { digits: [], darts: [] });
  state.events.push({ t: 'visit', team, round, throwers: [...state.throwers], starter: card.starter, pos });
}

function take(state: PlacesState, { dart: shot, ...thrown }: Thrown): void {
  const { size, team, visitDart: dart, card } = state;
  // Size 2 fills places 1, 0, 0 with its darts, the other sizes 2, 1, 0.
  const place = placeOf(size, dart);
  const { digit: own, kind, bull } = digitOf(shot);
  // `??` keeps a thrown 0 as a real digit; just a null is replaced.
  const digit = own ?? (kind === 'wild' ? bestDigit : worstDigit)(card.kind, card.target, place);
  // Returns the new total as well, so adding a bonus of 0 still reads the score.
  const count = (counter: number[], by = 1) => (counter[team] = at(counter, team) + by);
  if (kind === 'wild') count(state.wilds);
  if (kind === 'dropped') count(state.drops);
  if (bull) count(state.bulls);
  const bonus = bull ? BULLSEYE_POINT : 0;
  const score = count(state.points, bonus);
  state.digits.push(digit);
  state.darts.push({ digit, kind, bull });
  state.events.push({
    t: 'dart',
    team,
    dart,
    slot: size === 4 ? dart + 1 : dart,
    place,
    placeName: at(PLACE_NAMES, place),
    second: size === 2 && dart === 2,
    digit,
    kind,
    bull,
    bonus,
    score,
    ...thrown,
  });
  state.visitDart++;
}

function endVisit(state: PlacesState, random: Rng): void {
  const { size, team, digits, card, board, players } = state;
  const { kind, target } = card;
  const { value, cands, measures, keep } = numberOf(size, digits, card);
  // `keep` may be 0, so it is compared with undefined and not tested for truth.
  if (cands && measures && keep !== undefined) {
    state.events.push({ t: 'second', team, cands, measures, keep, kind, target });
  }
  const pinned = { team, value, measure: measure(kind, value, target), bang: kind === 'closest' && value === target };
  board.push({ ...pinned, digits: [...digits] });
  state.last = pinned;
  state.events.push({ t: 'number', ...pinned, kind, target, board: boardEntries(state) });
  closeVisit(state);
  state.pos++;
  if (state.pos < players.length) startVisit(state);
  else endRound(state, random);
}

function endRound(state: PlacesState, random: Rng): void {
  const { board, players, points, firsts, bangs, card, round, rounds } = state;
  const earned = rankPoints(
    board.map((entry) => entry.measure),
    players.length,
  );
  // Points are tied to the entries while both lists are in throwing order; `ranked` then moves
  // them.
  const scored = board.map((entry, pos) => ({ ...entry, points: at(earned, pos) }));
  // Besides building the rows, this pass adds to the teams' counters. Among three teams an exact
  // hit in first place earns 3 + 3 = 6. All who share rank 1 get a first.
  const rows = ranked(scored).map(({ team, value, measure, rank, points: forRank, bang }) => {
    const total = at(points, team) + forRank + (bang ? BANG : 0);
    points[team] = total;
    if (rank === 1) firsts[team] = at(firsts, team) + 1;
    if (bang) bangs[team] = at(bangs, team) + 1;
    return { team, value, measure, rank, points: forRank, bang, total };
  });
  state.history.push({ round, card: { ...card }, rows });
  state.events.push({ t: 'round', ...card, rows, points: [...points] });
  // The round number goes up first, as the new card and the throwing order depend on it.
  if (round < rounds) {
    state.round++;
    startRound(state, random);
    return;
  }
  const winners = winnersOf(state);
  Object.assign(state, { over: true, winners, visitDart: VISIT_DARTS, throwers: [], digits: [], darts: [] });
  state.events.push({ t: 'over', winners: [...winners], round });
}

function init(config: GameConfig): PlacesState {
  const { opts } = config;
  const teams = openClass(config, { colors: COLOURS, names: COLOUR_NAMES });
  // A new array per counter; a shared one would mix their counts.
  const zeros = () => teams.players.map(() => 0);
  const state: PlacesState = {
    ...teams,
    size: parseSize(opts.size),
    mix: opts.mix === 'closest' ? 'closest' : 'mixed',
    chart: isOn(opts.chart),
    order: [],
    pos: 0,
    digits: [],
    darts: [],
    points: zeros(),
    firsts: zeros(),
    bangs: zeros(),
    bulls: zeros(),
    wilds: zeros(),
    drops: zeros(),
    // The first round deals it.
    card: { round: 1, kind: 'closest', target: 0, starter: null },
    cards: [],
    board: [],
    history: [],
    last: null,
    winners: null,
    events: raisedEvents(teams),
  };
  return withChance(state, (random) => startRound(state, random));
}

export const ZevuziDozeroRadir = { init, reduce: byVisits({ take, endVisit }) } satisfies Logic<PlacesState>;
