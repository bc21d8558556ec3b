/*
 * Holds the rules as a reducer. `init` builds the state, plants the first orchard and opens a
 * visit; `reduce` copies the state, lets one action change the copy and lists what happened in
 * `events`. A dart goes through `resolve`, which play and play-off share, then into the basket,
 * the bank and `endVisit`, which moves on to the next seat, round or ending. One orchard serves
 * all seats for a round, so what one picks or shows stays for the next. `view` gives out the part
 * of the state that players may see.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import { isOn } from '../kit/options';
import { throwOff } from '../kit/play-off-rules';
import { rankBy } from '../kit/ranking';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import type { Orchard, OrchardEvent, OrchardState, PickerRecord, PublicOrchard } from './state';

const { ORDER } = LabCommon;

/** How many apples the bushes outside the patch hold, by the patch's size. */
export const APPLES: Record<3 | 5, readonly number[]> = {
  3: [1, 1, 1, 1, 1, 2, 2, 2, 2, 2, 3, 3, 3, 3, 4, 4, 5],
  5: [1, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4, 4, 5],
};
/**
 * Paid for staying in for all the darts of a visit, even if every one of them missed.
 */
export const FULL_BONUS = 2;
/** A bush with so many apples is a golden one. */
export const GOLDEN = 5;
const OUTER_BULL = 2;
const BULLSEYE = 5;
const SEATS = { least: 2, most: 8 };
const MOST_ROUNDS = 12;
/**
 * Indexed by players minus 2: 2 players get 7 rounds, 5 get 4 and 8 get 3. Each number of players
 * from `least` to `most` needs an entry, or the lookup falls back to 0 rounds.
 */
const AUTO_ROUNDS = [7, 6, 5, 4, 4, 3, 3];

export const autoRounds = (players: number): number =>
  AUTO_ROUNDS[clamp(players, SEATS.least, SEATS.most) - SEATS.least] ?? 0;

/** The number so many steps clockwise. */
const beside = (number: number, steps: number): number => ORDER.at((LabCommon.idx(number) + steps) % ORDER.length) ?? 0;

/**
 * Runs clockwise with the centre in the middle: 20 with size 3 takes the steps -1, 0, 1 and gives
 * 5, 20, 1. A step back from the first number of `ORDER` makes a negative index, which `at` counts
 * from the end.
 */
export const patchOf = (centre: number, size: 3 | 5): number[] => {
  const reach = (size - 1) / 2;
  return range(-reach, reach).map((steps) => beside(centre, steps));
};

/** In which order outer bulls show the patch. */
export const revealOrder = (centre: number, size: 3 | 5): number[] =>
  [0, 1, -1, 2, -2].slice(0, size).map((steps) => beside(centre, steps));

/**
 * Hands out the counts in board order to the numbers outside the patch. `counts` should be as long
 * as that list; a bush without a count gets 0.
 */
function plant(centre: number, size: 3 | 5, counts: readonly number[]): Orchard {
  const patch = patchOf(centre, size);
  const safe = ORDER.filter((number) => !patch.includes(number));
  return { centre, patch, apples: Object.fromEntries(safe.map((number, place) => [number, counts[place] ?? 0])) };
}

/**
 * Chance decides twice, first the centre and then the counts. Swapping the two draws would change
 * the orchard that a given seed deals. A `previous` of null leaves every number open.
 */
export function deal(source: Rng, size: 3 | 5, previous: number | null): Orchard {
  const centre = source.pick(ORDER.filter((number) => number !== previous)) ?? 20;
  return plant(centre, size, source.shuffle(APPLES[size]));
}

/**
 * Having been goosed is bad, so the count is negated to let the higher value win, as with apples.
 * The order from a play-off settles what is still level; until one is decided it is empty.
 */
const rank = ({ players, playoff }: OrchardState) =>
  rankBy(
    players.map(({ bank, goosed }) => ({ bank, unseen: -goosed })),
    ['bank', 'unseen'],
    playoff?.order ?? [],
  );

/**
 * Fields are named one by one so that a new field of the state stays hidden until it is added
 * here. The centre, the unpicked counts and the seed must not get out, as they would give the
 * goose away. The clone keeps callers from changing the state through the result.
 */
export function view(state: OrchardState): PublicOrchard {
  const { phase, round, rounds, size, cur, order, pos, basket, visitDart, throws, over, winner } = state;
  const { picked, feathers, revealed, players, playoff, ranking } = state;
  return LabCommon.clone<PublicOrchard>({
    phase,
    round,
    rounds,
    size,
    cur,
    order,
    pos,
    basket,
    visitDart,
    throws,
    over,
    winner,
    picked,
    feathers,
    revealed,
    ranking,
    canBank: phase === 'play' && !over && visitDart < VISIT_DARTS,
    players: players.map(({ name, color, wellies, bank, goosed }) => ({ name, color, wellies, bank, goosed })),
    playoff: playoff && { ids: playoff.ids, idx: playoff.idx, vals: playoff.vals, rounds: playoff.rounds },
  });
}

// From here on, functions change the step's own copy of the state.

const thrower = (state: OrchardState): PickerRecord => state.players[state.cur] as PickerRecord;

/**
 * Replaces the orchard and forgets what was picked, feathered and shown, since those numbers
 * belong to the old bushes. The source's seed is stored back, or the next deal would start from
 * the same chance again. By default the goose may not stay where she is.
 */
function newOrchard(state: OrchardState, previous: number | null = state.orchard.centre): void {
  const source = LabCommon.rng(state.seed);
  const orchard = deal(source, state.size, previous);
  Object.assign(state, { seed: source.seed(), orchard, prevCentre: previous, picked: {}, feathers: [], revealed: [] });
}

function emptyHands(state: OrchardState): void {
  Object.assign(state, { basket: 0, visitDart: 0, throws: [] });
}

/**
 * `order` and `pos` decide the seat. `cur` must be set before `thrower` is asked for the total,
 * and `vid` goes up so that others can tell one visit from the next.
 */
function startVisit(state: OrchardState): void {
  const seat = state.order[state.pos] ?? 0;
  state.cur = seat;
  emptyHands(state);
  state.vid++;
  state.events.push({ t: 'visit', seat, round: state.round, total: thrower(state).bank });
}

function reveal(state: OrchardState, numbers: readonly number[]): void {
  // Clockwise, or their order would tell which is the centre.
  state.revealed = state.orchard.patch.filter((n) => state.revealed.includes(n) || numbers.includes(n));
}

/**
 * `apples` is what the dart adds to the basket, whatever the kind. The rest is spread into the
 * event as it stands, so a field added here also shows up there.
 */
type Found =
  | { t: 'pick'; n: number; apples: number; feather: boolean; golden: boolean }
  | { t: 'windfall'; n: number; apples: number }
  | { t: 'goosed'; n: number; apples: 0; wasShowing: boolean }
  | { t: 'bull'; kind: 'bull' | 'outer'; apples: number; reveal: number[] }
  | { t: 'miss'; apples: 0 };

/** What a dart does to the orchard, for whoever threw it. */
function resolve(state: OrchardState, dart: LabDart): Found {
  // `picked` and `feathers` are the state's own objects and are changed in place below. `revealed`
  // keeps the old list, because `reveal` puts a new one into the state.
  const { orchard, picked, feathers, revealed } = state;
  const n = dart.segment;
  if (LabCommon.isMiss(dart)) return { t: 'miss', apples: 0 };
  if (n === BULL) {
    const bullseye = LabCommon.isBull(dart);
    // With centre 20 and 20 already shown, 1 and 5 are left: an outer bull shows 1, the bullseye
    // both. Once all are on show the list is empty and the bull just pays its apples.
    const hidden = revealOrder(orchard.centre, state.size).filter((number) => !revealed.includes(number));
    const shown = bullseye ? hidden : hidden.slice(0, 1);
    reveal(state, shown);
    const apples = bullseye ? BULLSEYE : OUTER_BULL;
    // Sorted clockwise for the event too, as the order of `shown` starts from the centre and would
    // tell it.
    const inOrder = orchard.patch.filter((number) => shown.includes(number));
    return { t: 'bull', kind: bullseye ? 'bull' : 'outer', apples, reveal: inOrder };
  }
  if (orchard.patch.includes(n)) {
    // Must be read before `reveal`, for the event to say whether the thrower could have known.
    // Only the bush that was hit is shown, not the whole patch.
    const wasShowing = revealed.includes(n);
    reveal(state, [n]);
    return { t: 'goosed', n, apples: 0, wasShowing };
  }
  // Asks for the key and not for the count, so a bush that held 0 apples still counts as picked.
  // The multiplier plays no part: a treble picks the same as a single.
  if (Object.hasOwn(picked, n)) return { t: 'windfall', n, apples: 1 };
  const apples = orchard.apples[n] ?? 0;
  // Feathers hang on bushes outside the patch that touch one inside it, which with a connected
  // patch are those beside its two ends.
  const feather = LabCommon.neighbours(n).some((number) => orchard.patch.includes(number));
  picked[n] = apples;
  if (feather) feathers.push(n);
  return { t: 'pick', n, apples, feather, golden: apples >= GOLDEN };
}

/**
 * Pays the whole basket to the current thrower and empties it. It does not end the visit, so
 * callers go on to `endVisit` afterwards, while `cur` still names the seat that was paid.
 */
function bankBasket(state: OrchardState, reason: 'auto' | 'stop' | 'wellies'): void {
  const player = thrower(state);
  const amount = state.basket;
  player.bank += amount;
  player.best = Math.max(player.best, amount);
  state.basket = 0;
  state.events.push({ t: 'bank', seat: state.cur, amount, total: player.bank, reason });
}

/**
 * The winner is put first and the others follow as `rank` has them. With `over` set, `reduce`
 * takes no further action.
 */
function finish(state: OrchardState, winner: number): void {
  const ranking = [winner, ...rank(state).order.filter((seat) => seat !== winner)];
  Object.assign(state, { winner, ranking, over: true, phase: 'over' });
  state.events.push({ t: 'win', seat: winner, total: state.players[winner]?.bank ?? 0, ranking: [...ranking] });
}

/**
 * Play-off turns follow `ids` and `idx`; `order` and `pos` stay as the last round left them.
 */
function poTurn(state: OrchardState): void {
  const { ids, idx } = state.playoff ?? { ids: [], idx: 0 };
  state.cur = ids[idx] ?? 0;
  emptyHands(state);
  state.vid++;
  state.events.push({ t: 'poVisit', seat: state.cur, total: thrower(state).bank });
}

/**
 * Throws in seat order, on one fresh orchard for all who are level. `rounds` counts the play-offs
 * from 1, so `again` is true from the second on. The orchard and `playoff` must be in place before
 * `poTurn` reads them.
 */
function startPlayoff(state: OrchardState, seats: readonly number[], rounds: number): void {
  const ids = [...seats].sort((a, b) => a - b);
  state.phase = 'playoff';
  newOrchard(state);
  state.playoff = { ids, idx: 0, vals: [], rounds, order: null };
  state.events.push({ t: 'playoff', ids: [...ids], again: rounds > 1 });
  poTurn(state);
}

function endGame(state: OrchardState): void {
  emptyHands(state);
  state.events.push({ t: 'end', round: state.round });
  // `level` holds the seats that share first place, in apples and in times goosed alike. One seat
  // wins outright; more go to a play-off.
  const { level } = rank(state);
  if (level.length > 1) startPlayoff(state, level, 1);
  else finish(state, level[0] ?? 0);
}

/**
 * The sort is stable and starts from the last order, so level players keep their places. Without
 * `leaderFirst` each round goes by seat.
 */
function nextOrder({ leaderFirst, order, players }: OrchardState): number[] {
  if (!leaderFirst) return [...players.keys()];
  const bank = (seat: number) => players[seat]?.bank ?? 0;
  return [...order].sort((a, b) => bank(b) - bank(a));
}

/**
 * The visit is counted first, while `cur` is still the one who threw. Then comes the next seat, or
 * after the last seat a new round with its own orchard, or after the last round the ending, which
 * must return before `startVisit` can open another visit.
 */
function endVisit(state: OrchardState): void {
  thrower(state).visits++;
  if (state.pos < state.order.length - 1) state.pos++;
  else if (state.round >= state.rounds) {
    endGame(state);
    return;
  } else {
    state.round++;
    state.order = nextOrder(state);
    state.pos = 0;
    newOrchard(state);
    state.events.push({ t: 'round', round: state.round, rounds: state.rounds, order: [...state.order] });
  }
  startVisit(state);
}

function playDart(state: OrchardState, dart: LabDart): void {
  const { cur: seat, basket: before } = state;
  const player = thrower(state);
  const label = LabCommon.label(dart);
  // Counted before the dart is resolved, so `k` runs from 1 to the last dart of the visit.
  const k = ++state.visitDart;
  state.throws.push(label);
  const found = resolve(state, dart);
  if (found.t === 'goosed') {
    const { wellies } = player;
    // Wellies save half, rounded up: of 5 apples 3 are kept, of 1 the 1. Without them the whole
    // basket is lost.
    const keep = wellies ? Math.ceil(before / 2) : 0;
    player.goosed++;
    state.basket = keep;
    // Pushed before the bank event, so that whoever plays the events in order sees the goose first
    // and the saved apples after. `lost` is the full basket from before the dart, not what is
    // missing after `keep`.
    state.events.push({ ...found, seat, label, lost: before, keep, wellies, basket: keep, k });
    if (wellies) bankBasket(state, 'wellies');
    state.basket = 0;
    endVisit(state);
    return;
  }
  state.basket += found.apples;
  // Counts bushes and not apples: a pick of 4 adds 1 here.
  player.picks += Number(found.t === 'pick');
  player.golden += Number(found.t === 'pick' && found.golden);
  player.windfalls += Number(found.t === 'windfall');
  state.events.push({ ...found, seat, label, basket: state.basket, k });
  if (k < VISIT_DARTS) return;
  if (state.fullOn) {
    // Added before banking, so the bonus also counts towards `best`: 5 + 4 + 0 becomes 11.
    state.basket += FULL_BONUS;
    player.fulls++;
    state.events.push({ t: 'full', seat, bonus: FULL_BONUS, basket: state.basket });
  }
  bankBasket(state, 'auto');
  endVisit(state);
}

/** One dart of the play-off; none for a thrower who is passed over. */
function poDart(state: OrchardState, dart: LabDart | null): void {
  const { cur: seat, playoff } = state;
  if (!playoff) return;
  const label = dart ? LabCommon.label(dart) : '—';
  const found: Found = dart ? resolve(state, dart) : { t: 'miss', apples: 0 };
  const value = found.apples;
  // The basket is only for show here. It is never added to the bank, and the next turn empties it.
  Object.assign(state, { visitDart: 1, throws: [label], basket: value });
  const shot = { seat, label, basket: value, value, po: true as const };
  // A goosed event has to carry `keep`, which is 0 even in Wellies. `skipped` is set only when
  // there was no dart.
  const event: OrchardEvent =
    found.t === 'goosed' ? { ...found, ...shot, keep: 0 } : { ...found, ...shot, ...(!dart && { skipped: true }) };
  state.events.push(event);

  const { ids, vals, rounds } = playoff;
  // Gets the play-off as it stood before this dart together with the new value, so it must run
  // before `vals` and `idx` move on.
  const outcome = throwOff(playoff, value);
  playoff.vals = [...vals, value];
  playoff.idx = playoff.vals.length;
  if (outcome.type === 'next') {
    poTurn(state);
    return;
  }
  const best = Math.max(...playoff.vals);
  // `vals` runs in the order of `ids`, so the same place in both belongs to one seat. With values
  // 3, 5, 5 the last two are still in.
  const still = ids.filter((_, place) => playoff.vals[place] === best);
  state.events.push({ t: 'poResult', ids: [...ids], vals: [...playoff.vals], best, still });
  // A new play-off puts a new object into `state.playoff` with only those still level. Otherwise
  // `order` must be stored before `finish`, whose `rank` reads it.
  if (outcome.type === 'again') startPlayoff(state, still, rounds + 1);
  else {
    playoff.order = [...outcome.order];
    finish(state, outcome.order[0] ?? seat);
  }
}

/** The lab sends only the usual fields; whoever sets up a game by hand may say who wears Wellies. */
type Entry = Partial<GameConfig['players'][number]> & { wellies?: unknown };

/**
 * A number dresses that many seats from the first: 2 gives Wellies to seats 0 and 1. Text that is
 * no number, or no option at all, counts as 0 and dresses nobody.
 */
function inWellies(seat: number, option: unknown): boolean {
  if (option === 'all' || option === 'on' || option === true) return true;
  return option !== false && seat < (Number(option) || 0);
}

function init(config?: Partial<GameConfig>): OrchardState {
  const { players = [], opts = {}, seed = 0 } = config ?? {};
  // `slice` makes a new array, so filling up with blank entries leaves the caller's list alone.
  // Players beyond the most allowed are dropped.
  const entries: Entry[] = players.slice(0, SEATS.most);
  while (entries.length < SEATS.least) entries.push({});
  // A missing option becomes NaN, which fails the `rounds > 0` test below just as 0 and -1 do, and
  // the number of players decides instead. 20 is cut to 12.
  const rounds = Math.floor(Number(opts.rounds));
  const state: OrchardState = {
    game: 'ziza-vor-idara',
    seed: seed >>> 0 || 1,
    players: entries.map(({ name, color, wellies }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      wellies: typeof wellies === 'boolean' ? wellies : inWellies(seat, opts.wellies),
      bank: 0,
      goosed: 0,
      picks: 0,
      windfalls: 0,
      golden: 0,
      fulls: 0,
      best: 0,
      visits: 0,
    })),
    size: Number(opts.patch) === 5 ? 5 : 3,
    rounds: rounds > 0 ? Math.min(rounds, MOST_ROUNDS) : autoRounds(entries.length),
    leaderFirst: isOn(opts.leader),
    fullOn: isOn(opts.full),
    round: 1,
    order: [...entries.keys()],
    pos: 0,
    cur: 0,
    vid: 0,
    basket: 0,
    visitDart: 0,
    throws: [],
    orchard: { centre: 0, patch: [], apples: {} },
    prevCentre: null,
    picked: {},
    feathers: [],
    revealed: [],
    phase: 'play',
    playoff: null,
    winner: null,
    ranking: null,
    over: false,
    events: [],
  };
  // The orchard above is only a blank to start from, so null is passed instead of its centre 0.
  newOrchard(state, null);
  state.events.push({ t: 'round', round: 1, rounds: state.rounds, order: [...state.order] });
  startVisit(state);
  return state;
}

function reduce(before: OrchardState, { type, dart }: GameAction): OrchardState {
  const { phase } = before;
  // In play, next does the same as bank: it keeps the basket and ends the visit. In a play-off
  // bank is refused, and next passes the thrower over with a value of 0.
  const taken = type === 'dart' || type === 'next' || (type === 'bank' && phase === 'play');
  // The same object comes back when nothing is done, so callers can tell by comparing.
  if (before.over || !taken) return before;
  // The functions below change the state in place, so they must get this copy and never `before`.
  // `events` starts empty and holds only what this action causes.
  const state = LabCommon.clone<OrchardState>({ ...before, events: [] });
  if (phase === 'playoff') poDart(state, type === 'dart' ? LabCommon.norm(dart) : null);
  else if (type === 'dart') playDart(state, LabCommon.norm(dart));
  else {
    bankBasket(state, 'stop');
    endVisit(state);
  }
  return state;
}

/** For setting up a position. */
export function withScores(before: OrchardState, banks: readonly number[], goosed: readonly number[] = []) {
  // Seats without a number keep what they had.
  const players = before.players.map((player, seat) => ({
    ...player,
    bank: banks[seat] ?? player.bank,
    goosed: goosed[seat] ?? player.goosed,
  }));
  return LabCommon.clone<OrchardState>({ ...before, players, events: [] });
}

/** The same, with the goose round `centre`. Bushes without a count get the usual ones in board order. */
export function withOrchard(before: OrchardState, centre: number, apples: Readonly<Record<number, number>> = {}) {
  // The counts are not shuffled, so they can be told in advance. What was picked, feathered or
  // shown before is kept, and a count given for a bush inside the patch is ignored.
  const orchard = plant(centre, before.size, APPLES[before.size]);
  for (const number of Object.keys(orchard.apples).map(Number)) {
    orchard.apples[number] = apples[number] ?? orchard.apples[number] ?? 0;
  }
  return LabCommon.clone<OrchardState>({ ...before, orchard, events: [] });
}

export const ZizaVorIdaraLogic = { init, reduce } satisfies Logic<OrchardState>;
