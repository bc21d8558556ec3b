/*
 * Plays a dart game in which hits feed chips to gulls, as a reducer over one state object. An
 * accepted action is worked out on a clone, and reduce hands the dart to feed while rounds last or
 * to peck once a play-off is on. The last dart of a visit leads through endVisit to the next seat,
 * the next round or endRounds, which names a winner or opens the play-off. The functions in
 * between write to the same clone and push events in the order in which things happen, and those
 * events cover just the latest step. The random seed travels in the state, so a draw must store it
 * back.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import type { GameAction, GameConfig, LabDart, LabPlayer, Logic } from '../kit/types';
import type { Appetite, EndReason, Gull, Helping, Length, RadarState } from './state';

/** For up to 4, up to 6 and more players. */
export const BASE: Record<Length, readonly [number, number, number]> = {
  quick: [100, 80, 60],
  standard: [150, 120, 90],
  long: [210, 165, 120],
};
/**
 * Its keys are also what isAppetite accepts, so a new appetite needs an entry here and in HALVES.
 */
export const APPETITE: Record<Appetite, string> = { chick: 'Chick', gull: 'Gull', big: 'Big Gull' };
/**
 * Flat for a dart on the sausage: the multiplier of the dart does not scale it, but a double
 * helping makes it 30.
 */
export const BONUS = 15;
/** A dart of so many chips is a big gulp. */
export const BIG = 40;
/** Halves of a tummy, so that its rounding stays in whole numbers. */
const HALVES: Record<Appetite, number> = { chick: 1, gull: 2, big: 3 };
/**
 * The upper limit also serves rank as a place behind all real play-off places, which run from 0 to
 * 7 at most.
 */
const SEATS = { min: 2, max: 8 };
/**
 * Taken when the option is missing, zero or not a number.
 */
const USUAL_CAP = 10;
/** Per cent of a tummy that a gull must be behind the leader. */
const BEHIND = 15;

/**
 * Own keys only, since a plain "in" would also let inherited names such as toString through.
 */
const isAppetite = (value: unknown): value is Appetite => typeof value === 'string' && Object.hasOwn(APPETITE, value);
const isLength = (value: unknown): value is Length => typeof value === 'string' && Object.hasOwn(BASE, value);

/**
 * An unknown length counts as standard, so five players with a bad length get 120.
 */
function baseFor(length: unknown, players: number): number {
  const [few, some, many] = BASE[isLength(length) ? length : 'standard'];
  return players <= 4 ? few : players <= 6 ? some : many;
}

/**
 * Rounded up, so a half chip makes the tummy larger: a long game for five has a base of 165, which
 * gives a Chick 83, a Gull 165 and a Big Gull 248.
 */
const tummyFor = (length: unknown, players: number, appetite: unknown): number =>
  Math.ceil((baseFor(length, players) * HALVES[isAppetite(appetite) ? appetite : 'gull']) / 2);

type Tummy = Pick<Gull, 'chips' | 'tummy'>;

/**
 * Can pass 1, because chips go on counting in a full tummy. It goes out with events, while
 * comparisons use cmpFill.
 */
export const fill = ({ chips, tummy }: Tummy): number => chips / tummy;
/**
 * Rounded down, so that 100 shows for full tummies alone: 247 of 248 chips is 99.6 per cent and
 * reads 99.
 */
export const pct = ({ chips, tummy }: Tummy): number => Math.floor((chips * 100) / tummy);
export const isFull = ({ chips, tummy }: Tummy): boolean => chips >= tummy;
/** Above 0 when a is the fuller. Exact, where fractions would round. */
export const cmpFill = (a: Tummy, b: Tummy): number => a.chips * b.tummy - b.chips * a.tummy;

/** The numbers on which the sausage counts: for a Chick its neighbours too. */
export function sausageNums(number: number | null, appetite: Appetite): number[] {
  if (number === null) return [];
  return appetite === 'chick' ? [number, ...LabCommon.neighbours(number)] : [number];
}

/**
 * A seat without a gull is an error in the caller, so it throws here instead of letting undefined
 * spread through the sums.
 */
const gullAt = ({ players }: RadarState, seat: number): Gull => {
  const gull = players[seat];
  if (!gull) throw new Error(`No gull at seat ${seat}`);
  return gull;
};

/**
 * Works out a dart without changing the state, so it must run while helpings and sausage still
 * belong to the visit. A dart worth 20 on the sausage gives 20 + 15 = 35 chips, and 40 + 30 = 70
 * with a double helping.
 */
export function chipsFor(state: RadarState, seat: number, dart: LabDart): Helping {
  const { segment } = dart;
  const doubled = state.helpings.includes(seat);
  const factor = doubled ? 2 : 1;
  const numbered = !LabCommon.isMiss(dart) && segment !== BULL;
  const sausage = numbered && sausageNums(state.sausage, gullAt(state, seat).appetite).includes(segment);
  const base = LabCommon.value(dart) * factor;
  const bonus = sausage ? BONUS * factor : 0;
  return { base, bonus, chips: base + bonus, sausage, doubled };
}

/** Everybody who is emptiest, once that is far enough behind the fullest. */
export function helpingsFor({ players, helpOn, round }: RadarState): number[] {
  // The first round has no helpings. endVisit raises the round before it asks, so round 2 is the
  // first that can have them.
  if (!helpOn || round < 2) return [];
  // Without a starting value, reduce throws on an empty list; init rules that out by seating at
  // least two.
  const lead = players.reduce((best, gull) => (cmpFill(gull, best) > 0 ? gull : best));
  const low = players.reduce((least, gull) => (cmpFill(gull, least) < 0 ? gull : least));
  // The test "low fill is at most lead fill minus 15 per cent", multiplied out to stay in whole
  // numbers. With both tummies at 100, a leader on 60 gives 450000: a gull on 45 reaches exactly
  // that and is helped, one on 46 gives 460000 and is not.
  const ahead = 100 * lead.chips * low.tummy - BEHIND * low.tummy * lead.tummy;
  if (100 * low.chips * lead.tummy > ahead) return [];
  // Ties go by fill and not by chips, so 10 of 50 and 20 of 100 are both served.
  return [...players.keys()].filter((seat) => cmpFill(players[seat] ?? low, low) === 0);
}

/** By fill, best visit, the Peck-Off and seat. */
export function rank(state: RadarState): number[] {
  // Seats outside the play-off, or all seats before it is decided, share the same last place, and
  // the seat number then settles their order.
  const pecked = (seat: number) => {
    const place = state.peck?.order?.indexOf(seat) ?? -1;
    return place < 0 ? SEATS.max : place;
  };
  return [...state.players.keys()].sort((a, b) => {
    const [first, second] = [gullAt(state, a), gullAt(state, b)];
    return cmpFill(second, first) || second.best - first.best || pecked(a) - pecked(b) || a - b;
  });
}

// From here on, functions change the step's own copy of the state.

function drawSausage(state: RadarState): void {
  if (!state.sausageOn) return;
  const source = LabCommon.rng(state.seed);
  // The number now on the board is left out, so the sausage moves at each draw. At the first draw
  // it is null and nothing is left out.
  const pool = range(1, LabCommon.ORDER.length).filter((number) => number !== state.sausage);
  state.prevSausage = state.sausage;
  state.sausage = source.pick(pool) ?? null;
  // Without this the next visit would start its draw from the same seed again.
  state.seed = source.seed();
  if (state.sausage !== null) state.sausageLog.push(state.sausage);
}

function openVisit(state: RadarState, seat: number): void {
  Object.assign(state, { cur: seat, visitDart: 0, visitChips: 0 });
  // Drawn before the event is built, since the event reports the new number and what it means for
  // this gull's appetite.
  drawSausage(state);
  const { round, sausage, helpings } = state;
  const nums = sausageNums(sausage, gullAt(state, seat).appetite);
  state.events.push({ t: 'visit', seat, round, sausage, nums, doubled: helpings.includes(seat) });
}

function finish(state: RadarState, seat: number): void {
  // The winner goes in front and rank orders the rest. After a play-off, state.peck must already
  // hold the final order, because rank reads it.
  const ranking = [seat, ...rank(state).filter((other) => other !== seat)];
  Object.assign(state, { winner: seat, over: true, phase: 'over', ranking });
  state.events.push({ t: 'win', seat, ranking: [...ranking] });
}

/**
 * Draws no sausage, unlike openVisit, so the seed stands still during the play-off.
 */
function openPeck(state: RadarState, seat: number): void {
  Object.assign(state, { cur: seat, visitDart: 0, visitChips: 0 });
  state.events.push({ t: 'peckVisit', seat });
}

/**
 * Called once the last seat has thrown, so everybody has had the same number of visits.
 */
function endRounds(state: RadarState, reason: EndReason): void {
  Object.assign(state, { endReason: reason, helpings: [] });
  state.events.push({ t: 'end', reason, round: state.round });
  const [first = 0, ...others] = rank(state);
  const leader = gullAt(state, first);
  // Level means the same fill and the same best visit. 110 of 100 and 55 of 50 are equal in fill,
  // but best visits of 60 and 40 still decide it without a play-off.
  const level = others.filter((seat) => {
    const gull = gullAt(state, seat);
    return cmpFill(gull, leader) === 0 && gull.best === leader.best;
  });
  if (!level.length) {
    finish(state, first);
    return;
  }
  const ids = [first, ...level].sort((a, b) => a - b);
  Object.assign(state, { phase: 'peck', sausage: null, peck: { ...playOffAmong(ids), order: null } });
  state.events.push({ t: 'peck', ids, again: false });
  openPeck(state, ids[0] ?? 0);
}

function endVisit(state: RadarState): void {
  const { players, cur, round, cap } = state;
  const gull = gullAt(state, cur);
  gull.visits++;
  // Must be up to date before endRounds, which breaks ties with it.
  gull.best = Math.max(gull.best, state.visitChips);
  // Fullness is looked at only after the last seat, so the others may still overtake a gull that
  // fills up early. When a tummy is full in the final round, the reason is "full" and not "cap".
  if (cur + 1 < players.length) openVisit(state, cur + 1);
  else if (players.some(isFull)) endRounds(state, 'full');
  else if (round >= cap) endRounds(state, 'cap');
  else {
    state.round++;
    state.events.push({ t: 'round', round: state.round });
    if (state.helpOn) {
      // Fixed for the whole round: what is eaten during it changes nobody's helping until the
      // next.
      state.helpings = helpingsFor(state);
      state.events.push({ t: 'helpings', round: state.round, ids: [...state.helpings] });
    }
    openVisit(state, 0);
  }
}

/** With no dart, one that the thrower has given up. */
function feed(state: RadarState, dart: LabDart | null): void {
  const { cur: seat, round } = state;
  const gull = gullAt(state, seat);
  const helping = chipsFor(state, seat, dart ?? SKIPPED);
  const { chips } = helping;
  const label = dart ? LabCommon.label(dart) : 'NO DART';
  const big = chips >= BIG;
  // Read before the chips are added, so that "full" is reported once, by the dart that crosses the
  // line.
  const before = isFull(gull);
  state.visitDart++;
  state.visitChips += chips;
  gull.chips += chips;
  // A dart given up uses a place in the visit but does not count as thrown.
  gull.darts += Number(dart !== null);
  gull.sausages += Number(helping.sausage);
  gull.gulps += Number(big);
  state.last = { seat, label, chips };
  state.events.push({
    t: 'dart',
    seat,
    k: state.visitDart,
    label,
    ...helping,
    big,
    miss: dart !== null && chips === 0,
    skipped: dart === null,
    total: gull.chips,
    tummy: gull.tummy,
    fill: fill(gull),
    visit: state.visitChips,
  });
  if (!before && isFull(gull)) state.events.push({ t: 'full', seat, round });
  // Comes last, because it may already open the next visit, and the events of this dart must stand
  // before that one's.
  if (state.visitDart === VISIT_DARTS) endVisit(state);
}

/**
 * One dart for each turn. Its chips go to throwOff and not into the tummy, so the fills that led
 * to the tie stay as they were.
 */
function peck(state: RadarState, dart: LabDart | null): void {
  const { cur: seat, peck: playOff } = state;
  if (!playOff) return;
  const gull = gullAt(state, seat);
  const chips = LabCommon.value(dart);
  gull.darts += Number(dart !== null);
  state.last = { seat, label: dart ? LabCommon.label(dart) : '—', chips };
  const label = dart ? LabCommon.label(dart) : 'NO DART';
  state.events.push({
    t: 'peckDart',
    seat,
    label,
    chips,
    miss: chips === 0,
    skipped: dart === null,
    fill: fill(gull),
  });
  const outcome = throwOff(playOff, chips);
  if (outcome.type === 'won') {
    // Stored before finish, whose ranking needs it.
    state.peck = { ...playOff, order: [...outcome.order] };
    finish(state, outcome.order[0] ?? seat);
    return;
  }
  state.peck = { ...outcome.playOff, order: null };
  if (outcome.type === 'next') openPeck(state, outcome.seat);
  else {
    // The next throw-off is among the ids that throwOff hands back, and starts with the first of
    // them.
    const ids = [...outcome.playOff.ids];
    state.events.push({ t: 'peck', ids, again: true, value: outcome.value });
    openPeck(state, ids[0] ?? 0);
  }
}

/** The lab sends only the usual fields; whoever sets up a game by hand may name a player's appetite. */
type Entry = Partial<LabPlayer & { appetite: unknown }>;

function init({ players, opts, seed }: GameConfig): RadarState {
  const entries: Entry[] = players.slice(0, SEATS.max);
  // Empty entries make up the minimum; they get a name from their seat.
  while (entries.length < SEATS.min) entries.push({});
  const size = entries.length;
  // "all" means every seat, while negative or unreadable values count as none.
  const count = (option: unknown) => (option === 'all' ? size : Math.max(0, Number(option) || 0));
  // Chicks are dealt from the first seat and Big Gulls from the last, and Chicks win an overlap.
  // Four players with one Chick and two Big Gulls sit as chick, gull, big, big.
  const appetiteOf = (seat: number): Appetite => {
    if (seat < count(opts.chick)) return 'chick';
    return seat >= size - count(opts.big) ? 'big' : 'gull';
  };
  const length = isLength(opts.length) ? opts.length : 'standard';
  const state: RadarState = {
    game: 'zizave-radar',
    seed: seed >>> 0 || 1,
    players: entries.map(({ name, color, appetite: own }, seat) => {
      const appetite = isAppetite(own) ? own : appetiteOf(seat);
      return {
        name: seatName(name, seat),
        color: color || null,
        appetite,
        tummy: tummyFor(length, size, appetite),
        chips: 0,
        best: 0,
        visits: 0,
        darts: 0,
        sausages: 0,
        gulps: 0,
      };
    }),
    length,
    cap: Math.max(1, Math.floor(Number(opts.cap) || USUAL_CAP)),
    sausageOn: isOn(opts.sausage),
    helpOn: isOn(opts.helpings),
    round: 1,
    cur: 0,
    visitDart: 0,
    visitChips: 0,
    sausage: null,
    prevSausage: null,
    helpings: [],
    sausageLog: [],
    phase: 'play',
    peck: null,
    winner: null,
    ranking: null,
    endReason: null,
    over: false,
    last: null,
    events: [{ t: 'round', round: 1 }],
  };
  openVisit(state, 0);
  return state;
}

const SKIPPED: LabDart = { segment: 0, multiplier: 0 };

function reduce(before: RadarState, { type, dart }: GameAction): RadarState {
  // The same object comes back when nothing happens, so a caller can tell by identity.
  if (before.over || (type !== 'dart' && type !== 'next')) return before;
  const state = LabCommon.clone<RadarState>({ ...before, events: [] });
  const thrown = type === 'dart' ? LabCommon.norm(dart) : null;
  if (state.phase === 'peck') peck(state, thrown);
  else if (thrown) feed(state, thrown);
  else {
    // Taken once before the loop, since feed raises visitDart and the last dart sets it back to 0
    // for the next visit.
    const left = VISIT_DARTS - state.visitDart;
    state.events.push({ t: 'skip', seat: state.cur, left });
    for (let dart = 0; dart < left; dart++) feed(state, null);
  }
  return state;
}

/** The same game with other chips eaten, for setting up a position. */
export function withChips(before: RadarState, chips: readonly (number | null)[]): RadarState {
  // A null or missing entry keeps what that gull has eaten; helpings and best visits are not
  // worked out again.
  const players = before.players.map((gull, seat) => ({ ...gull, chips: chips[seat] ?? gull.chips }));
  return LabCommon.clone<RadarState>({ ...before, players, events: [] });
}

export const ZizaveRadarLogic = { init, reduce } satisfies Logic<RadarState>;
