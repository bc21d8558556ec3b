/*
 * Plays the rules of a code-breaking dart game as a reducer: init draws the secret codes, and
 * reduce answers a dart or an early end of the visit with a new state and the events of that step.
 * A dart's place in the visit is the position that it guesses. When the visit ends, score compares
 * it with the code, and the result counts against a shared pool of visits or within the rounds of
 * a duel, where a tie leads to a shoot-off. The step functions change the state in place, so they
 * must only get the copy that reduce makes.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { at, countOf } from '../../../common/lists';
import { joinedNames, seatName } from '../../../common/names';
import { range } from '../../../common/numbers';
import { LabCommon, type Rng } from '../../show/common';
import { isOn } from '../kit/options';
import { pairedSides } from '../kit/sides';
import type { GameAction, GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import { type RuneKey, runeOf } from './runes';
import type { Chest, Guess, Level, Mark, PublicChest, RuneState, Settings, Side, WonBy } from './state';

const LOCKS = 3;
const PLACES = 3;
const MOST_PLAYERS = 8;
const POOLS = [12, 15, 18];
const USUAL_POOL = 15;
/** The warning comes with so many visits left. */
const LAST_VISITS = 3;
const LOCK_POINTS = 20;
const SPARE_POINTS = 5;
const PERFECT_POINTS = 5;

// ---- Settings and scores ----

export function readOpts({ mode, level, pool, flickers, repeats, bulls }: GameOptions, players: number): Settings {
  const chosen: Level = level === 'scholar' || level === 'sorcerer' ? level : 'apprentice';
  // Compared as text, so 12 and '12' both choose 12, while 99 falls back to 15.
  const visits = POOLS.find((choice) => String(choice) === String(pool)) ?? USUAL_POOL;
  return {
    mode: mode === 'versus' && players > 1 ? 'versus' : 'coop',
    level: chosen,
    pool: chosen === 'sorcerer' ? 2 * visits : visits,
    flickersOn: isOn(flickers),
    repeats: repeats === 'never' ? 'never' : 'allowed',
    bullReveal: isOn(bulls),
  };
}

/**
 * Visits per side in a duel. The shared game does not use it and is bounded by its pool.
 */
function limitOf(level: Level, sides: number): number {
  if (level === 'sorcerer') return 12;
  return sides === 2 ? 8 : 6;
}

/** For a lock that opened on its side's visit number `visit`. */
const lockScore = (visit: number, perfect: number): number =>
  Math.max(30, 100 - 10 * (visit - 1)) + PERFECT_POINTS * perfect;

/**
 * For two locks, three perfect runes and no visits left: 40 + 0 + 15 = 55.
 */
const coopScore = ({ locks, perfect }: Pick<RuneState, 'locks' | 'perfect'>, left: number): number =>
  LOCK_POINTS * locks + SPARE_POINTS * left + PERFECT_POINTS * perfect;

/**
 * For won games only; even a win with the last visit earns one star.
 */
export function starsFor(left: number): number {
  if (left >= 6) return 3;
  return left >= 3 ? 2 : 1;
}

/**
 * An opened lock beats any unopened one: it brings at least 30, while the most without opening is
 * two glows and one flicker, 22. A glow also outweighs every possible number of flickers, as three
 * of them make only 6.
 */
function sideScore({ opened, perfect, best }: Side): number {
  if (opened !== null) return lockScore(opened, perfect);
  return best ? 10 * best.glows + 2 * best.flickers : 0;
}

// ---- The chest's answer ----

interface Answer {
  /**
   * One flag per position, true where this visit or an earlier solve got it right.
   */
  right: boolean[];
  glows: number;
  flickers: number;
  /** The positions that flicker. */
  flickering: number[];
}

/** What a chest says to a guess. Solved positions count as right. */
export function score(
  code: readonly number[],
  guess: readonly Guess[],
  solved: readonly boolean[],
  level: Level,
  flickersOn: boolean,
): Answer {
  // An empty dart has no rune and so cannot match, since a code holds a number at every position.
  const sameRune = (pos: number) => runeOf(at(guess, pos)) === runeOf(at(code, pos));
  const right = code.map(
    (number, pos) => !!solved[pos] || (level === 'sorcerer' ? guess[pos] === number : sameRune(pos)),
  );
  const glows = countOf(right, Boolean);
  const wrong = [...right.keys()].filter((pos) => !right[pos]);
  // Here the second count means the right rune at its own position with the wrong number. It
  // ignores the flicker setting, and no positions are listed, so the player learns only how many.
  if (level === 'sorcerer') return { right, glows, flickers: wrong.filter(sameRune).length, flickering: [] };
  if (!flickersOn) return { right, glows, flickers: 0, flickering: [] };

  // Each rune of the code answers one dart only.
  const left = wrong.map((pos) => runeOf(at(code, pos)));
  // Goes through the wrong positions from first to last and takes a matched rune out of the list.
  // With a sun, moon, wave code and a wave, wave, sun guess, the first wave flickers, the second
  // finds none left, and the sun flickers.
  const flickering = wrong.filter((pos) => {
    const found = left.indexOf(runeOf(at(guess, pos)));
    if (found >= 0) left.splice(found, 1);
    return found >= 0;
  });
  return { right, glows, flickers: flickering.length, flickering };
}

// ---- What a screen may read ----

export function publicChest({ chests, over }: RuneState, index: number): PublicChest | null {
  const chest = chests[index];
  // The code stays null until its own chest is open or the game is over. Screens should read
  // chests through here.
  return chest ? LabCommon.clone({ ...chest, code: chest.open || over ? chest.code : null }) : null;
}

/** A duel's sides, the best first. */
export const standings = ({ sides }: Pick<RuneState, 'sides'>): number[] =>
  [...sides.keys()].sort((a, b) => {
    const [one, other] = [at(sides, a), at(sides, b)];
    // Equal scores go to the side with more perfect runes. The side number comes last and only
    // keeps the order fixed; it does not settle a tie.
    return other.score - one.score || other.perfect - one.perfect || a - b;
  });

export const sideName = ({ sides, players }: RuneState, side: number): string =>
  joinedNames(sides[side]?.members.map((seat) => players[seat]?.name ?? '') ?? []);

export const liveScore = ({ sides }: RuneState, side: number): number => sides[side]?.score ?? 0;

// ---- Steps: from here on, functions change the step's own copy of the state ----

function makeChest(random: Rng, distinct: boolean): Chest {
  let code: number[];
  // Draws the whole code again until its runes differ, if they must. Otherwise the first draw
  // stands.
  do code = range(1, PLACES).map(() => 1 + random.int(20));
  while (distinct && new Set(code.map(runeOf)).size < PLACES);
  // A function, because solved and show each need an array of their own; one shared array would
  // mix flags with dial contents.
  const none = () => Array(PLACES);
  return {
    code,
    solved: none().fill(false),
    show: none().fill(null),
    history: [],
    open: false,
    openedOn: null,
    perfect: 0,
  };
}

function solve(state: RuneState, pos: number, star: boolean): void {
  const chest = at(state.chests, state.chest);
  // A position is solved once. This keeps the star flag of a bull's solve and stops a second event
  // when the visit ends.
  if (chest.solved[pos]) return;
  const number = at(chest.code, pos);
  const rune = runeOf(number) as RuneKey;
  // The number is given away only where the player needs it to open the lock. At the other levels
  // the dial names the rune alone.
  const num = state.level === 'sorcerer' ? number : null;
  chest.solved[pos] = true;
  chest.show[pos] = { rune, num, star };
  state.events.push({ t: star ? 'star' : 'solve', pos, rune, num });
}

function clearVisit(state: RuneState): void {
  state.visit = [];
  state.visitDart = 0;
}

/** Answers how many darts of the visit hit the exact secret number, where that counts. */
function openChest(state: RuneState): number {
  const chest = at(state.chests, state.chest);
  chest.open = true;
  // Needs the visit's darts, so it must run before clearVisit. Sorcerers have to find the exact
  // numbers anyway and get no extra points.
  if (state.level !== 'sorcerer')
    chest.perfect = countOf([...chest.code.keys()], (pos) => state.visit[pos] === chest.code[pos]);
  return chest.perfect;
}

function perfectEvent(state: RuneState, n: number): void {
  if (n > 0) state.events.push({ t: 'perfect', n, chest: state.chest });
}

function warn(state: RuneState, left: number): void {
  // The candle flag makes this a single warning per game.
  if (left !== LAST_VISITS || state.candle) return;
  state.candle = true;
  state.events.push({ t: 'lastCandle', left });
}

function finishCoop(state: RuneState, left: number): void {
  const won = state.locks === LOCKS;
  Object.assign(state, { over: true, phase: 'over', won, broken: !won, how: won ? 'win' : 'broken' });
  // The score and the stars must be set before the event below copies them.
  state.score = coopScore(state, left);
  state.stars = won ? starsFor(left) : 0;
  const { locks, score: points, stars, chests } = state;
  if (won) state.events.push({ t: 'win', score: points, stars, left });
  else state.events.push({ t: 'broken', locks, score: points, codes: chests.map(({ code }) => [...code]) });
}

function endCoopVisit(state: RuneState, opened: boolean): void {
  // The visit is counted first, so left does not include it, and openedOn below holds the pool's
  // count over all chests, not the visits spent on this one.
  const left = state.pool - ++state.used;
  if (opened) {
    const chest = at(state.chests, state.chest);
    const perfect = openChest(state);
    chest.openedOn = state.used;
    state.locks++;
    state.perfect += perfect;
    state.events.push({ t: 'open', chest: state.chest, code: [...chest.code], perfect, lock: state.locks });
    perfectEvent(state, perfect);
  }
  clearVisit(state);
  // A last visit that opens the third lock still wins, because locks was raised above. If both
  // checks hold, finishCoop looks at the locks only.
  if (state.locks === LOCKS || left === 0) {
    finishCoop(state, left);
    return;
  }
  warn(state, left);
  // Moves on only after the open event has named the old chest. After the third lock this is not
  // reached, so the index stays valid.
  if (opened) state.chest++;
  state.cur = (state.cur + 1) % state.players.length;
  state.events.push({ t: 'turn', seat: state.cur, chest: state.chest, side: null, fresh: opened });
}

/**
 * In a duel the side's number is also the number of its chest.
 */
function callSide(state: RuneState, side: number): void {
  const { members, visits } = at(state.sides, side);
  const shot = state.shoot ? state.shoot.round - 1 : 0;
  state.side = state.chest = side;
  // Partners alternate by the visits of their side, and the shoot-off carries that on. After one
  // visit a pair sends its second member in shoot-off round 1 and its first in round 2.
  state.cur = at(members, (visits + shot) % members.length);
  const turn = { t: 'turn', seat: state.cur, chest: side, side, fresh: false } as const;
  state.events.push(state.shoot ? { ...turn, shoot: true } : { ...turn, round: state.round });
}

function declare(state: RuneState, side: number, how: WonBy): void {
  Object.assign(state, { over: true, phase: 'over', winner: side, how });
  state.events.push({ t: 'win', side, how, score: at(state.sides, side).score });
}

function finishDuel(state: RuneState): void {
  const { sides, chests } = state;
  const order = standings(state);
  const first = at(order, 0);
  const best = at(sides, first);
  // Sides are level only if both the score and the perfect runes match; otherwise the order above
  // has a winner.
  const level = order.filter((side) => {
    const { score: points, perfect } = at(sides, side);
    return points === best.score && perfect === best.perfect;
  });
  state.events.push({
    t: 'final',
    scores: sides.map(({ score: points }) => points),
    codes: chests.map(({ code }) => [...code]),
  });
  if (level.length === 1) {
    // The best side may have no open lock, and then it wins on its best answer.
    declare(state, first, best.opened === null ? 'best' : 'open');
    return;
  }
  state.phase = 'shootoff';
  state.shoot = { sides: level, idx: 0, vals: [], round: 1 };
  state.events.push({ t: 'shootoff', sides: [...level] });
  // The shoot must be in place by now, since callSide reads it to choose the thrower and the kind
  // of turn event.
  callSide(state, first);
}

function endDuelVisit(state: RuneState, opened: boolean): void {
  const side = at(state.sides, state.side);
  const chest = at(state.chests, state.chest);
  // The answer of this visit, which endVisit has put into the history before it calls here.
  const { glows, flickers } = at(chest.history, chest.history.length - 1);
  const { best } = side;
  // Counted before the lock is scored: a lock opened on the first visit is visit 1 and brings the
  // full 100.
  side.visits++;
  // Keeps the best single answer. More glows win, and flickers decide between equal glows, so a
  // poor later visit cannot lower the score.
  if (!best || glows > best.glows || (glows === best.glows && flickers > best.flickers))
    side.best = { glows, flickers };
  if (opened) {
    const perfect = openChest(state);
    // Only marks the round as the last one. The sides that have not thrown yet still get their
    // visit, so all have had the same number.
    state.ending = true;
    side.perfect = perfect;
    side.opened = chest.openedOn = side.visits;
  }
  // Must follow the changes to best, perfect and opened, from which the score is worked out.
  side.score = sideScore(side);
  if (opened) {
    const { visits: visit, perfect, score: points } = side;
    const { chest: index, side: owner } = state;
    state.events.push({ t: 'open', chest: index, code: [...chest.code], perfect, side: owner, visit, score: points });
    perfectEvent(state, perfect);
  }
  clearVisit(state);
  if (state.side + 1 < state.sides.length) {
    callSide(state, state.side + 1);
  } else if (state.ending || state.round === state.limit) {
    finishDuel(state);
  } else {
    state.round++;
    // The new round counts as left: with a limit of 8 the warning comes as round 6 begins, 8 - 6 +
    // 1 = 3.
    warn(state, state.limit - state.round + 1);
    callSide(state, 0);
  }
}

function endVisit(state: RuneState): void {
  const { level, flickersOn, chest: index } = state;
  const chest = at(state.chests, index);
  // Taken before the empty places are filled, so that the event tells how many darts were really
  // thrown.
  const thrown = state.visit.length;
  while (state.visit.length < PLACES) state.visit.push(null);
  // A copy for the history, since the visit is emptied below.
  const nums = [...state.visit];
  const { right, glows, flickers, flickering } = score(chest.code, nums, chest.solved, level, flickersOn);
  // Only the apprentice learns which positions glow or flicker; the others get the totals.
  const marks =
    level === 'apprentice'
      ? right.map((is, pos): Mark => (is ? 'glow' : flickering.includes(pos) ? 'flicker' : 'dark'))
      : null;
  const sorcerer = level === 'sorcerer';
  chest.history.push({ nums, glows, flickers, marks });
  state.events.push({
    t: 'answer',
    chest: index,
    glows,
    flickers,
    show: sorcerer || flickersOn,
    kind: sorcerer ? 'warm' : 'flicker',
    marks,
    nums: [...nums],
    thrown,
  });
  // Solving makes a glow last into later visits. It comes after the answer event, so a listener
  // hears the answer first.
  if (level === 'apprentice') for (const [pos, is] of right.entries()) if (is) solve(state, pos, false);
  const opened = glows === PLACES;
  at(state.players, state.cur).visits++;
  if (state.mode === 'coop') endCoopVisit(state, opened);
  else endDuelVisit(state, opened);
}

function guess(state: RuneState, { segment, multiplier }: LabDart): void {
  const { solved } = at(state.chests, state.chest);
  const pos = state.visit.length;
  const bull = segment === BULL ? (multiplier as 1 | 2) : 0;
  // A segment that is no board number, such as 21, becomes an empty dart, and so does a bull.
  const num = LabCommon.idx(segment) >= 0 ? segment : null;
  // The bullseye also solves the first position that is still open.
  const stars: number[] = [];
  // Collects the positions before any is solved. A bullseye as the third dart on a chest with
  // nothing solved yields positions 3 and 1; a single bull yields its own position only.
  if (bull && state.bullReveal) {
    if (!solved[pos]) stars.push(pos);
    const next = solved.findIndex((is, other) => !is && other !== pos);
    if (bull === 2 && next >= 0) stars.push(next);
  }
  // Empty means that the dart brought neither a number nor a solved position, as when a single
  // bull lands on a solved one.
  state.events.push({ t: 'cast', pos, num, bull, seat: state.cur, empty: num === null && !stars.length });
  for (const star of stars) solve(state, star, true);
  state.visit.push(num);
  state.visitDart = state.visit.length;
  // The solved array is the chest's own, so it already holds the stars from above. Bulls can thus
  // end a visit before its third dart.
  if (state.visitDart === VISIT_DARTS || solved.every(Boolean)) endVisit(state);
}

function shoot(state: RuneState, dart: LabDart): void {
  const { shoot: off, side, cur: seat } = state;
  if (!off) return;
  const value = LabCommon.value(dart);
  // Values line up with off.sides by index, which the filter for the best sides below relies on.
  off.vals.push(value);
  state.events.push({ t: 'shot', side, seat, value, label: LabCommon.label(dart) });
  if (++off.idx < off.sides.length) {
    callSide(state, at(off.sides, off.idx));
    return;
  }
  const best = Math.max(...off.vals);
  const level = off.sides.filter((_, index) => off.vals[index] === best);
  if (level.length === 1) {
    declare(state, at(level, 0), 'shootoff');
    return;
  }
  state.events.push({ t: 'tie', value: best, sides: [...level] });
  // Only the tied sides go on, with no values carried over. The higher round number brings in the
  // next partner of a pair.
  state.shoot = { sides: level, idx: 0, vals: [], round: off.round + 1 };
  callSide(state, at(level, 0));
}

function init(config?: Partial<GameConfig>): RuneState {
  const { players = [], opts = {}, seed = 0 } = config ?? {};
  // Players beyond the eighth are dropped, and an empty list becomes one player without a name.
  const entries: Partial<GameConfig['players'][number]>[] = players.slice(0, MOST_PLAYERS);
  if (!entries.length) entries.push({});
  const settings = readOpts(opts, entries.length);
  const { mode, level, repeats } = settings;
  const versus = mode === 'versus';
  const sides = versus ? pairedSides(entries.length) : [];
  // Makes the seed an unsigned 32-bit number and uses 1 in place of 0.
  const random = LabCommon.rng(seed >>> 0 || 1);
  // One chest per side in a duel, otherwise three. The first chest of a shared game never repeats
  // a rune, whatever the setting.
  const chests = range(0, (versus ? sides.length : LOCKS) - 1).map((index) =>
    makeChest(random, repeats === 'never' || (!versus && index === 0)),
  );
  return {
    game: 'rudorozor',
    seed: random.seed(),
    players: entries.map(({ name }, seat) => ({ name: seatName(name, seat), visits: 0 })),
    ...settings,
    chests,
    chest: 0,
    cur: 0,
    visit: [],
    visitDart: 0,
    used: 0,
    locks: 0,
    perfect: 0,
    candle: false,
    broken: false,
    sides: sides.map((members) => ({ members, visits: 0, opened: null, score: 0, perfect: 0, best: null })),
    side: 0,
    round: 1,
    limit: versus ? limitOf(level, sides.length) : 0,
    ending: false,
    phase: 'play',
    shoot: null,
    winner: null,
    how: null,
    score: 0,
    stars: 0,
    won: false,
    over: false,
    events: [
      { t: 'start', mode },
      { t: 'turn', seat: 0, chest: 0, side: versus ? 0 : null, fresh: false },
    ],
  };
}

function reduce(before: RuneState, { type, dart }: GameAction): RuneState {
  // A shoot-off has no visit to cut short, so this action counts only in normal play.
  const ends = type === 'endVisit' && before.phase === 'play';
  // An action that does not count returns the same object, so callers can tell by identity that
  // nothing happened.
  if (before.over || (type !== 'dart' && !ends)) return before;
  // The copy leaves the earlier state untouched, and the empty list makes events hold this step
  // only.
  const state = LabCommon.clone<RuneState>({ ...before, events: [] });
  if (ends) endVisit(state);
  else if (state.phase === 'shootoff') shoot(state, LabCommon.norm(dart));
  else guess(state, LabCommon.norm(dart));
  return state;
}

export const RudorozorLogic = { init, reduce } satisfies Logic<RuneState>;
