/*
 * Holds the rules as two pure functions: init deals the first round, and reduce turns one dart or
 * one given-up visit into a new state. Three darts make a visit, a visit by everyone a round;
 * after the last round the best merits win, or a Last Cracker settles a tie. Each step works on
 * its own copy and lists what happened in events, in the order it is to be shown. Chance comes
 * solely from seeds kept in the state, so the same seed and actions give the same game.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import type { GameAction, GameConfig, LabDart, LabPlayer, Logic } from '../kit/types';
import { skinFor } from './season';
import { isSkin, SKINS } from './skins';
import type { Skin, SkinId } from './skins/skin';
import type { Collector, DartEvent, Layout, RidodezState, Size, Treat } from './state';

export const TREATS: readonly Treat[] = [0, 1, 2, 3, 4];
export const SIZE_NAME: Record<Size, string> = { 3: 'Little', 4: 'Standard', 5: 'Big' };
export const FULL_BONUS = 10;
const MOST_PLAYERS = 8;
const MOST_ROUNDS = 12;
/**
 * These count for every hit, not just for the Star: a plain number and the outer bull give 1, and
 * so they do in the Last Cracker.
 */
const STAR_POINTS = { bullseye: 3, other: 1 };
const FIXED_PRIZE = 2;
const HIGHEST_PRIZE = 3;
/**
 * Mixed into the game's seed to give the jokes a random stream of their own.
 */
const JOKE_STREAM = 0x5eed1e;
const NO_DART = 'NO DART';

export const skinOf = ({ skin }: RidodezState): Skin => SKINS[skin];

/**
 * The list starts at two players, so four find 5 at index 2; above six it ends and 3 applies.
 */
export const autoRounds = (players: number): number => [7, 6, 5, 4, 4][players - 2] ?? 3;

// ---- What a number shows ----

/** Six draws, in this order in both apps of an online game. */
function makeLayout(random: Rng): Layout {
  // Order, offset and Star must be drawn in this sequence, or the same seed would give another
  // layout.
  const order = random.shuffle(TREATS);
  const offset = random.int(TREATS.length);
  return { order, offset, star: random.pick(LabCommon.ORDER) ?? 20 };
}

/** The treat under the Star too; none for the bull. */
export function baseTreat({ order, offset }: Layout, number: number): Treat | -1 {
  const place = LabCommon.idx(number);
  // Treats repeat every fifth place around the board. With order 2, 0, 4, 1, 3 and offset 3, place
  // 0 shows order[3], which is 1, and so does place 5, since 8 % 5 is 3 again.
  return place < 0 ? -1 : (order[(place + offset) % order.length] ?? 0);
}

export const treatAt = (layout: Layout, number: number): Treat | 'star' | -1 =>
  number === layout.star ? 'star' : baseTreat(layout, number);

/** The first number, clockwise from the 20, that shows a treat. */
export const numberFor = (layout: Layout, treat: Treat | 'star' | -1): number =>
  LabCommon.ORDER.find((number) => treatAt(layout, number) === treat) ?? 0;

// ---- What a stocking holds ----

type Stocked = Pick<Collector, 'stock' | 'size'>;
export const treatsIn = ({ stock }: Pick<Collector, 'stock'>): Treat[] => TREATS.filter((treat) => stock[treat]);
/**
 * Zero means full. give empties a full stocking at once, so between steps this is at least 1.
 */
export const needs = (player: Stocked): number => player.size - treatsIn(player).length;
const firstMissing = ({ stock }: Collector): Treat => TREATS.find((treat) => !stock[treat]) ?? 0;

/** The numbers that give a player something new, and those that don't. The Star number is in neither. */
export function targets(layout: Layout, { stock }: Pick<Collector, 'stock'>): { need: number[]; have: number[] } {
  const numbers = range(1, LabCommon.ORDER.length).filter((number) => number !== layout.star);
  const held = (number: number) => !!stock[baseTreat(layout, number)];
  return { need: numbers.filter((number) => !held(number)), have: numbers.filter(held) };
}

/** Where a computer aims. */
export function target({ players, cur, layout }: RidodezState): number {
  const player = players[cur];
  // numberFor answers 0 when it finds nothing, which falls through to the Star.
  return (player && numberFor(layout, firstMissing(player))) || layout.star;
}

/** Of those who lack the treat, the one with the fewest points, the next in turn first. */
function santaFor({ players }: RidodezState, seat: number, treat: Treat): number | null {
  // Starts with the next seat and wraps round: for seat 2 of four it is 3, 0, 1. The thrower is
  // left out.
  const others = range(1, players.length - 1).map((step) => (seat + step) % players.length);
  const lacking = others.filter((other) => !players[other]?.stock[treat]);
  const scoreOf = (other: number) => players[other]?.score ?? 0;
  // Sorting keeps equals in their order.
  return lacking.sort((a, b) => scoreOf(a) - scoreOf(b))[0] ?? null;
}

// ---- The order at the end ----

const merits = ({ score, fulls, stock }: Collector): number[] => [score, fulls, treatsIn({ stock }).length];
const byMerit = (a: Collector, b: Collector): number => {
  const theirs = merits(b);
  // The first merit that differs decides, higher first. With 5, 0, 2 against 5, 1, 0 the points
  // are level and the fulls give 1, which puts b ahead; the treats are no longer looked at. Zero
  // means a real tie.
  return merits(a).reduce((found, own, place) => found || (theirs[place] ?? 0) - own, 0);
};

export function rank({ players, lcOut }: RidodezState): number[] {
  // lcOut runs from best to worst and only separates players of equal merit; seats not in it come
  // after those that are.
  const place = (seat: number) => (lcOut.includes(seat) ? lcOut.indexOf(seat) : players.length);
  const order = players.map((player, seat) => ({ player, seat }));
  order.sort((a, b) => byMerit(a.player, b.player) || place(a.seat) - place(b.seat));
  return order.map(({ seat }) => seat);
}

function lastCrackerValue(dart: LabDart): number {
  if (LabCommon.isMiss(dart)) return 0;
  return LabCommon.isBull(dart) ? STAR_POINTS.bullseye : STAR_POINTS.other;
}

// From here on, functions change the step's own copy of the state.

function openVisit(state: RidodezState, seat: number): void {
  Object.assign(state, { cur: seat, visitDart: 0 });
  state.events.push({ t: 'visit', seat, round: state.round });
}

function openRound(state: RidodezState, random: Rng): void {
  // Counted up before the events are written, as both the round's and the visit's carry the new
  // number. Layouts are cloned, so state, history and event never share one object.
  state.round++;
  state.layout = makeLayout(random);
  state.layouts.push(LabCommon.clone(state.layout));
  state.events.push({ t: 'round', round: state.round, rounds: state.rounds, ...LabCommon.clone(state.layout) });
  openVisit(state, 0);
}

function finish(state: RidodezState, winner: number): void {
  // The winner is put in front explicitly, and rank orders the others behind.
  const ranking = [winner, ...rank(state).filter((seat) => seat !== winner)];
  Object.assign(state, { winner, ranking, over: true, phase: 'over', cur: winner });
  state.events.push({ t: 'win', seat: winner, ranking: [...ranking] });
}

function callCracker(state: RidodezState, seat: number): void {
  Object.assign(state, { cur: seat, visitDart: 0 });
  state.events.push({ t: 'lcVisit', seat });
}

function endGame(state: RidodezState): void {
  state.events.push({ t: 'end', round: state.round });
  const [leader = 0] = rank(state);
  const best = state.players[leader];
  // Everyone level with the leader on points, fulls and treats, the leader included. One seat
  // alone has won; two or more throw it off.
  const level = range(0, state.players.length - 1).filter((seat) => {
    const player = state.players[seat];
    return best && player && byMerit(player, best) === 0;
  });
  if (level.length < 2) {
    finish(state, leader);
    return;
  }
  state.phase = 'lc';
  state.lc = playOffAmong(level);
  state.events.push({ t: 'lc', ids: [...level], again: false });
  callCracker(state, level[0] ?? 0);
}

/** No joke comes twice before all have been told. */
function pickJoke(state: RidodezState): number {
  const { jokes } = skinOf(state);
  const untold = () => range(0, jokes - 1).filter((index) => !state.jokesUsed.includes(index));
  // Once all have been told the list starts again, so there is always one left to draw.
  if (!untold().length) state.jokesUsed = [];
  const free = untold();
  // Drawn from jokeSeed, not from the game's stream: seasons differ in their number of jokes, and
  // that must not shift layouts or prizes.
  const drawn = LabCommon.next(state.jokeSeed);
  state.jokeSeed = drawn.seed;
  const jokeIdx = free[Math.floor(drawn.v * free.length)] ?? 0;
  state.jokesUsed.push(jokeIdx);
  return jokeIdx;
}

function give(state: RidodezState, random: Rng, seat: number, treat: Treat, by: 'dart' | 'gift'): void {
  const player = state.players[seat];
  if (!player) return;
  player.stock[treat] = true;
  if (needs(player) > 0) return;
  // A fixed prize draws nothing from the stream.
  const prize = state.prizeMode === 'fixed' ? FIXED_PRIZE : 1 + random.int(HIGHEST_PRIZE);
  player.score += FULL_BONUS + prize;
  player.prizes += prize;
  player.fulls++;
  // Emptied as soon as it is full, so treats beyond the size never pile up and the next one starts
  // from nothing.
  player.stock = TREATS.map(() => false);
  const { score, fulls } = player;
  state.events.push({ t: 'full', seat, by, prize, bonus: FULL_BONUS, score, fulls, jokeIdx: pickJoke(state) });
}

/** No dart is one that has been given up. */
function throwDart(state: RidodezState, random: Rng, dart: LabDart | null): void {
  const { cur: seat, layout } = state;
  const player = state.players[seat];
  if (!player) return;
  // A given-up dart uses up the visit just the same, but is not added to the player's darts.
  state.visitDart++;
  if (dart) player.darts++;
  const num = dart?.segment ?? 0;
  const thrown = { t: 'dart' as const, seat, k: state.visitDart, num, label: dart ? LabCommon.label(dart) : NO_DART };
  // Called before give, so that a full stocking's event follows the dart that filled it, and the
  // dart's score is still without the bonus.
  const log = (event: DartEvent) => {
    state.events.push(event);
    state.last = { seat, label: event.label, kind: event.kind, pts: event.pts };
  };

  if (!dart || LabCommon.isMiss(dart)) {
    log({ ...thrown, pts: 0, kind: dart ? 'miss' : 'skip' });
  } else {
    const bullseye = LabCommon.isBull(dart);
    const wild = num === BULL || num === layout.star;
    const shown = baseTreat(layout, num);
    // The bull has no treat of its own and the Star overrides the one beneath, so both bring the
    // lowest treat still missing.
    const treat = wild || shown === -1 ? firstMissing(player) : shown;
    // Doubles and triples count like singles.
    const pts = bullseye ? STAR_POINTS.bullseye : STAR_POINTS.other;
    player.score += pts;
    player.treats++;
    const caught = { ...thrown, pts, treat, score: player.score };
    // Settled before give changes any stock. It stays null when the treat is new to the thrower,
    // when gifts are switched off, or when nobody lacks it; in the last two cases a held treat
    // goes to the tree and just the points remain.
    const to = player.stock[treat] && state.santa ? santaFor(state, seat, treat) : null;
    if (wild) {
      player.stars++;
      log({ ...caught, kind: 'star', at: bullseye ? 'bull' : num === BULL ? 'outer' : num });
      give(state, random, seat, treat, 'dart');
    } else if (!player.stock[treat]) {
      log({ ...caught, kind: 'in' });
      give(state, random, seat, treat, 'dart');
    } else if (to !== null) {
      player.given++;
      const receiver = state.players[to];
      if (receiver) receiver.gifts++;
      log({ ...caught, kind: 'santa', to });
      give(state, random, to, treat, 'gift');
    } else {
      log({ ...caught, kind: 'tree' });
    }
  }

  // After the third dart comes the next seat, then the next round, and after the last round the
  // end.
  if (state.visitDart < VISIT_DARTS) return;
  if (seat + 1 < state.players.length) openVisit(state, seat + 1);
  else if (state.round < state.rounds) openRound(state, random);
  else endGame(state);
}

function throwLastCracker(state: RidodezState, dart: LabDart | null): void {
  const { cur: seat, lc: before } = state;
  const player = state.players[seat];
  if (!before || !player) return;
  if (dart) player.darts++;
  const pts = dart ? lastCrackerValue(dart) : 0;
  const label = dart ? LabCommon.label(dart) : NO_DART;
  const num = dart?.segment ?? 0;
  const bull = num !== BULL ? null : dart && LabCommon.isBull(dart) ? 'bull' : 'outer';
  state.last = { seat, label, kind: 'lc', pts };
  state.events.push({ t: 'lcDart', seat, label, num, bull, pts, skipped: !dart });

  const outcome = throwOff(before, pts);
  if (outcome.type === 'next') {
    state.lc = outcome.playOff;
    callCracker(state, outcome.seat);
  } else if (outcome.type === 'again') {
    const { ids } = outcome.playOff;
    // before.vals lacks the dart just thrown, so pts is added to line the values up with the ids.
    const worth = (id: number) => [...before.vals, pts][before.ids.indexOf(id)] ?? 0;
    const dropped = before.ids.filter((id) => !ids.includes(id)).sort((a, b) => worth(b) - worth(a));
    // Put in front, since whoever lasted longer ranks higher. With ids 0, 1, 2 and values 1, 1, 0,
    // seat 2 drops out now, and seats leaving later go ahead of it.
    state.lcOut.unshift(...dropped);
    state.lc = outcome.playOff;
    state.events.push({ t: 'lc', ids: [...ids], again: true, value: outcome.value });
    callCracker(state, ids[0] ?? 0);
  } else {
    // Must come before finish, whose ranking reads lcOut.
    state.lcOut.unshift(...outcome.order);
    finish(state, outcome.winners[0] ?? seat);
  }
}

/** Gives up what is left of the visit. */
function passOn(state: RidodezState, random: Rng): void {
  // Fixed before the loop, because throwDart moves visitDart and the last one opens the next
  // visit. After one dart, left is 2, and the loop stops there instead of eating into the next
  // player's darts.
  const left = VISIT_DARTS - state.visitDart;
  state.events.push({ t: 'skip', seat: state.cur, left });
  for (let dart = 0; dart < left; dart++) throwDart(state, random, null);
}

// ---- The contract ----

/** An option that counts seats. */
const seats = (option: unknown, players: number): number =>
  option === 'all' ? players : Math.max(0, Math.floor(Number(option)) || 0);

/**
 * Takes words and real numbers; the text "3" is no key and counts as not given.
 */
const SIZES = new Map<unknown, Size>([
  ['little', 3],
  ['standard', 4],
  ['big', 5],
  [3, 3],
  [4, 4],
  [5, 5],
]);

/** The lab sends only the usual fields; whoever sets up a game by hand may name a player's size, or everybody's. */
type Entry = LabPlayer & { size?: unknown };

function sizeOf(player: Entry | undefined, seat: number, players: number, opts: GameConfig['opts']): Size {
  // The player's own size goes first, then little from the front, big from the back, and last the
  // size for everybody. Three players with one little and one big get 3, 4 and 5.
  const own = SIZES.get(player?.size);
  if (own) return own;
  if (seat < seats(opts.little, players)) return 3;
  return seat >= players - seats(opts.big, players) ? 5 : (SIZES.get(opts.size) ?? 4);
}

const newPlayer = (player: LabPlayer | undefined, seat: number, size: Size): Collector => ({
  name: seatName(player?.name, seat),
  color: player?.color || null,
  size,
  stock: TREATS.map(() => false),
  score: 0,
  fulls: 0,
  treats: 0,
  gifts: 0,
  given: 0,
  stars: 0,
  prizes: 0,
  darts: 0,
});

function roundsOf(option: unknown, players: number): number {
  const rounds = Math.floor(Number(option));
  // Zero or something that is no number means automatic; 99 is cut to 12.
  return rounds ? clamp(rounds, 1, MOST_ROUNDS) : autoRounds(players);
}

/** The option's, or the day's. */
export const seasonOf = ({ skin, date }: GameConfig['opts']): SkinId =>
  isSkin(skin) ? skin : (skinFor(date) ?? 'christmas');

function init({ players: given, opts, seed: start }: GameConfig): RidodezState {
  // Seats without an entry are filled up to two, as santaFor and the play-off count on others
  // being there.
  const count = clamp(given.length, 2, MOST_PLAYERS);
  // Brought to an unsigned 32-bit number, with 1 in place of 0.
  const seed = start >>> 0 || 1;
  const random = LabCommon.rng(seed);
  const state: RidodezState = {
    game: 'zaruzure-ridodez',
    skin: seasonOf(opts),
    seed,
    jokeSeed: LabCommon.next((seed ^ JOKE_STREAM) >>> 0).seed || 7,
    jokesUsed: [],
    jokesAloud: isOn(opts.jokes),
    santa: isOn(opts.santa),
    prizeMode: opts.prize === 'fixed' ? 'fixed' : 'random',
    players: range(0, count - 1).map((seat) => newPlayer(given[seat], seat, sizeOf(given[seat], seat, count, opts))),
    rounds: roundsOf(opts.rounds, count),
    round: 0,
    cur: 0,
    visitDart: 0,
    layout: { order: [...TREATS], offset: 0, star: 20 },
    layouts: [],
    phase: 'play',
    lc: null,
    lcOut: [],
    winner: null,
    ranking: null,
    over: false,
    last: null,
    events: [],
  };
  openRound(state, random);
  // Keeps the stream's position after the draws, so the next step goes on from there instead of
  // repeating them.
  state.seed = random.seed();
  return state;
}

function reduce(before: RidodezState, { type, dart }: GameAction): RidodezState {
  // Handing back the same object tells the caller that nothing happened.
  if (before.over || (type !== 'dart' && type !== 'next')) return before;
  // The caller's state stays untouched, and events hold this step's alone.
  const state: RidodezState = { ...LabCommon.clone(before), events: [] };
  const random = LabCommon.rng(state.seed);
  const thrown = type === 'dart' ? LabCommon.norm(dart) : null;
  // Without a dart the Last Cracker counts a zero for this one throw, while normal play gives up
  // all that is left of the visit.
  if (state.phase === 'lc') throwLastCracker(state, thrown);
  else if (thrown) throwDart(state, random, thrown);
  else passOn(state, random);
  state.seed = random.seed();
  return state;
}

export const ZaruzureRidodezLogic: Logic<RidodezState> = { init, reduce };
