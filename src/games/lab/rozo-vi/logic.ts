/*
 * Holds the rules as a step function: `init` seats the sides and starts the first round, and
 * `reduce` makes a new state from the old one and an action. A dart or a pass that ends a visit
 * runs on within the same step, through `endVisit` and `nextVisit` to the next visit, or through
 * `endRound` to a new round, a shoot-off or the win. One step can therefore push several events,
 * in the order in which things happen. The figures an event needs are copied into it, as the state
 * may already have moved on.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { joinedNames, seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import type { Aim } from '../../../contract/launch';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { throwOff } from '../kit/play-off-rules';
import { rankBy, winnersFirst } from '../kit/ranking';
import { pairedSides } from '../kit/sides';
import type { GameAction, GameConfig, GameOptions, Logic } from '../kit/types';
import { apply, bestAim, pointsFor } from './charge';
import type { HowWon, RoundResult, RozoViOptions, RozoViState, ShootOff, Side, SideIndex } from './state';

/** The least and the highest Target of each tier. */
export const TIERS = [
  [20, 60],
  [61, 150],
  [151, 400],
] as const;
/** The points that earn a solo player's stars. */
export const STARS = [8, 18, 28] as const;
/** The best that a solo player can do in three rounds. */
export const SOLO_MAX = 36;
/**
 * Goes to each side that shares the fewest darts, so more than one can get it in a round.
 */
const FASTEST_BONUS = 2;
/**
 * Counts on both sides of the Target: a gap of 3 is still so close, 4 isn't.
 */
const SO_CLOSE = 3;
const USUAL_VISITS = 3;
const HIGHEST_START = 9;
/** By the figure that parts the best side from the next. */
const HOW: Readonly<Record<'pts' | 'rozoVis' | 'nearness', HowWon>> = {
  pts: 'points',
  rozoVis: 'rozovis',
  nearness: 'gaps',
};

/**
 * Counts the limits that are reached: 17 points pass 8 but not 18, so they earn one star.
 */
export const stars = (points: number): number => STARS.filter((least) => points >= least).length;

/** A number of the launch's, or the usual one where it names none. */
const whole = (value: unknown, usual: number, most: number): number =>
  clamp(Math.floor(Number(value)) || usual, 1, most);

/**
 * Options may be missing, text or out of range. `whole` takes the usual number for text and for 0
 * alike, since `||` treats NaN and 0 the same, and then clamps to the limits.
 */
export function optsOf(o: GameOptions, nSides: number): RozoViOptions {
  const { diff: difficulty = 'mixed' } = o;
  // Without a number of rounds the count of sides decides, so that more sides don't make the game
  // much longer: three rounds for one or two sides, two for more.
  const rounds = (o.rounds ?? 'auto') === 'auto' ? (nSides <= 2 ? 3 : 2) : whole(o.rounds, 3, 4);
  const diff = String(difficulty);
  return {
    rounds,
    diff,
    tiers: range(1, rounds).map((round) => (diff === 'mixed' ? Math.min(round, TIERS.length) : whole(diff, 1, 3))),
    visits: whole(o.visits, USUAL_VISITS, 4),
    bull: isOn(o.bull),
    start: ['zero', 0, '0'].includes(o.start as string | number) ? 'zero' : 'random',
    hint: isOn(o.hint, false),
  };
}

/**
 * A smaller sum of gaps is better, while the ranking puts higher figures first, so the sum goes in
 * negated.
 */
const ranking = ({ sides }: RozoViState) =>
  rankBy(
    sides.map(({ pts, rozoVis, gapSum }) => ({ pts, rozoVis, nearness: -gapSum })),
    ['pts', 'rozoVis', 'nearness'],
  );

/**
 * A shoot-off leaves the ranked figures as they were, and by those its sides are still level.
 * Putting the winners first is what brings its result into the order.
 */
export const standings = (state: RozoViState): SideIndex[] =>
  winnersFirst(state.winners, ranking(state).order as SideIndex[]);

export function cpuAim({ phase, sides, curSide, target, opts }: RozoViState): Aim {
  // Treble 20 is worth 60, the most that one dart can score, and in a shoot-off nothing else
  // counts.
  if (phase !== 'play') return { segment: 20, multiplier: 3 };
  return bestAim(sides[curSide]?.charge ?? 0, target, opts.bull) as Aim;
}

// From here on, functions change the step's own copy of the state.

const sideAt = (state: RozoViState, side: SideIndex): Side => state.sides[side] as Side;

/** Calls the side's next member up. */
function callUp(state: RozoViState, side: SideIndex): void {
  // `next` is an index into the members and not a seat number.
  const { members, next } = sideAt(state, side);
  state.curSide = side;
  state.cur = members[next] ?? 0;
  state.visit = [];
  // A new number for each call to the throw is how the outside can tell that a visit has ended.
  state.vid++;
}

/**
 * A single member stays at 0 and a pair goes 0, 1, 0. `startRound` leaves this alone, so a pair
 * keeps its turns from one round to the next.
 */
function passOn(side: Side): void {
  side.next = (side.next + 1) % side.members.length;
}

/**
 * Relies on `order` and `pos` being set already; the event needs the seat that `callUp` has just
 * chosen.
 */
function beginVisit(state: RozoViState): void {
  const side = state.order[state.pos] ?? 0;
  callUp(state, side);
  state.events.push({ t: 'visit', side, seat: state.cur, vn: state.vn, charge: sideAt(state, side).charge });
}

function startRound(state: RozoViState): void {
  const { sides, opts } = state;
  // The generator is built from the seed in the state, so the same state leads to the same draws.
  // A fresh seed is stored for the next round, and an extra draw ahead of it would change the
  // rounds that follow.
  const random = LabCommon.rng(state.seed);
  const round = state.round + 1;
  // `int(9)` gives 0 to 8, so the start is 1 to 9. A start at zero takes no draw at all.
  const start = opts.start === 'zero' ? 0 : 1 + random.int(HIGHEST_START);
  const tier = opts.tiers[round - 1] ?? 1;
  const [low, high] = TIERS[tier - 1] ?? TIERS[0];
  // The 1 makes the upper end possible: tier 1 is 20 plus 0 to 40, so 20 to 60.
  const target = low + random.int(high - low + 1);
  // The opening moves on by one side a round: with three sides, round 2 has the order 1, 2, 0.
  const first = (round - 1) % sides.length;
  Object.assign(state, { seed: random.seed(), round, start, target, tier, pos: 0, vn: 1 });
  state.order = sides.map((_, place) => (first + place) % sides.length);
  // Only what belongs to one round is reset. Points, exact hits, gaps and the log add up over the
  // whole game.
  for (const side of sides) Object.assign(side, { charge: start, locked: false, vUsed: 0, darts: 0, lockDarts: null });
  state.history.push({ round, start, target, tier });
  state.events.push({ t: 'round', round, start, target, tier, first });
  beginVisit(state);
}

/**
 * `winner` is the first of `winners`, for code that wants just one. Stars are for a player alone
 * and null otherwise.
 */
function win(state: RozoViState, winners: SideIndex[], how: HowWon): void {
  const [winner = 0] = winners;
  Object.assign(state, { over: true, phase: 'over', winners, winner, how, visit: [] });
  const alone = state.sides.length === 1;
  state.events.push({ t: 'over', winners, how, stars: alone ? stars(sideAt(state, winner).pts) : null });
}

function callToShoot(state: RozoViState, side: SideIndex): void {
  callUp(state, side);
  state.events.push({ t: 'visit', side, seat: state.cur, shoot: true });
}

/**
 * `n` counts the shoot-offs from 1. Each begins without scores, so the darts of an earlier one
 * don't carry over.
 */
function startShoot(state: RozoViState, sides: SideIndex[], n: number): void {
  state.phase = 'shoot';
  state.shoot = { sides, n, pos: 0, scores: [] };
  state.events.push({ t: 'shoot', sides, n });
  callToShoot(state, sides[0] ?? 0);
}

function finishGame(state: RozoViState): void {
  const { level, decidedBy } = ranking(state);
  // More than one side in `level` means that all three figures are equal. A player alone has no
  // figure that parts him from another, so his win goes down as one on points.
  if (level.length > 1) startShoot(state, level, 1);
  else win(state, level, HOW[decidedBy ?? 'pts']);
}

function endRound(state: RozoViState): void {
  const { round, target, sides } = state;
  // Sides that didn't lock have null here and fall out of the list.
  const locks = sides.flatMap(({ lockDarts }) => lockDarts ?? []);
  // The least of an empty list would be Infinity, so a round without locks gets null.
  const fastDarts = locks.length ? Math.min(...locks) : null;
  const res = sides.map((side, index): RoundResult => {
    const { charge, darts, lockDarts } = side;
    const gap = Math.abs(charge - target);
    const pts = pointsFor(gap);
    // Without the null check, a round that nobody locked would compare null with null and give
    // every side the bonus.
    const fast = lockDarts !== null && lockDarts === fastDarts;
    const bonus = fast ? FASTEST_BONUS : 0;
    const result = { side: index, round, target, charge, gap, pts, fast, bonus, total: pts + bonus, lockDarts, darts };
    // The totals are added up here, before `finishGame` ranks the sides, so the last round counts.
    side.pts += result.total;
    side.gapSum += gap;
    side.rozoVis += Number(gap === 0);
    side.fast += Number(fast);
    side.log.push(result);
    return result;
  });
  const fastest = res.filter(({ fast }) => fast).map(({ side }) => side);
  // Must come before `startRound`, which sets Charges and darts back and pushes the events of the
  // next round.
  state.events.push({ t: 'roundEnd', round, target, res, fastest, fastDarts });
  state.visit = [];
  if (round < state.rounds) startRound(state);
  else finishGame(state);
}

/** On to the next side that hasn't locked, if the round has a visit left for it. */
function nextVisit(state: RozoViState): void {
  const { sides, order } = state;
  // Asks for an open side first; with all of them locked, the search for the next one would find
  // nobody.
  while (sides.some(({ locked }) => !locked)) {
    state.pos = (state.pos + 1) % order.length;
    // Back at place 0 every side has had its turn, so the next visit begins. A side alone returns
    // there each time.
    if (state.pos === 0) state.vn++;
    if (state.vn > state.visits) break;
    // A locked side is stepped over but still counts for the place: with side 1 locked, side 2
    // comes after side 0, and the wrap stays where it was.
    if (!sideAt(state, order[state.pos] ?? 0).locked) {
      beginVisit(state);
      return;
    }
  }
  endRound(state);
}

function endVisit(state: RozoViState, reason: 'lock' | 'darts' | 'next'): void {
  // These are taken now because `nextVisit`, at the end, puts those of the next thrower in their
  // place.
  const { curSide, cur: seat, target, visit } = state;
  const side = sideAt(state, curSide);
  const { charge, locked } = side;
  const gap = Math.abs(charge - target);
  side.vUsed++;
  // Has to come before `nextVisit`: where the same pair throws again at once, its other member
  // must be the one called.
  passOn(side);
  // `callUp` assigns a new list instead of emptying the old one, so these darts stay as they were.
  state.lastVisit = visit;
  // A lock has a gap of 0 as well, but that isn't merely close.
  const soClose = !locked && gap <= SO_CLOSE;
  state.events.push({ t: 'end', side: curSide, seat, reason, charge, gap, darts: visit.length, soClose });
  nextVisit(state);
}

function chargeDart(state: RozoViState, dart: Hit): void {
  const { curSide, cur: seat, target, opts } = state;
  const side = sideAt(state, curSide);
  const code = LabCommon.label(dart);
  const working = apply(side.charge, target, dart, opts.bull);
  const { after, op, kind } = working;
  // Only an exact hit locks. A Charge that goes past the Target stays in play.
  const locked = after === target;
  side.charge = after;
  side.darts++;
  state.visit.push({ code, op, after, kind, locked });
  // The Target goes along because a lock may start the next round in this very step, and
  // `state.target` is then a new one.
  state.events.push({ t: 'dart', side: curSide, seat, code, ...working, locked, n: state.visit.length, target });
  if (locked) {
    // Both must be set before `endVisit`: `nextVisit` looks for sides that aren't locked, and
    // `endRound` compares the darts.
    side.locked = true;
    side.lockDarts = side.darts;
    state.events.push({ t: 'lock', side: curSide, seat, darts: side.darts });
    // Being an `else`, this can't end the visit a second time when the third dart locks.
    endVisit(state, 'lock');
  } else if (state.visit.length === VISIT_DARTS) endVisit(state, 'darts');
}

function shootDart(state: RozoViState, { sides, n, scores }: ShootOff, dart: Hit): void {
  const { curSide: side, cur: seat } = state;
  const code = LabCommon.label(dart);
  const value = LabCommon.value(dart);
  // The thrower's turn is used up even if the shoot-off goes on, so in the next one a pair sends
  // its other member.
  passOn(sideAt(state, side));
  state.lastVisit = [{ code, op: `${code} = ${value}`, after: value }];
  state.events.push({ t: 'shootDart', side, seat, code, value });

  // The earlier scores and this dart go in separately; the list with both is made afterwards.
  const outcome = throwOff({ ids: sides, vals: scores, rounds: n }, value);
  const thrown = [...scores, value];
  // Also once it is won, since the screen goes on showing it.
  state.shoot = { sides, n, pos: thrown.length, scores: thrown };
  if (outcome.type === 'next') {
    callToShoot(state, outcome.seat);
    return;
  }
  // Either the winners or the sides that are level again, who alone go on to the next shoot-off.
  const lead = [...(outcome.type === 'won' ? outcome.winners : outcome.playOff.ids)];
  state.events.push({ t: 'shootEnd', sides, scores: thrown, lead });
  if (outcome.type === 'won') win(state, lead, 'shoot');
  else startShoot(state, lead, n + 1);
}

/**
 * The sides are made before the options, because the usual number of rounds depends on how many
 * sides there are and not on the seats. The seed is turned into an unsigned 32-bit number, with 1
 * in place of 0.
 */
function init({ players, opts, seed }: GameConfig): RozoViState {
  const names = players.map(({ name }, seat) => seatName(name, seat));
  const seated = pairedSides(names.length);
  const options = optsOf(opts, seated.length);
  const state: RozoViState = {
    players: names.map((name) => ({ name })),
    seed: seed >>> 0 || 1,
    opts: options,
    rounds: options.rounds,
    visits: options.visits,
    sides: seated.map((members) => ({
      members,
      name: joinedNames(members.map((seat) => names[seat] ?? '')),
      next: 0,
      charge: 0,
      locked: false,
      vUsed: 0,
      darts: 0,
      lockDarts: null,
      pts: 0,
      rozoVis: 0,
      gapSum: 0,
      fast: 0,
      log: [],
    })),
    round: 0,
    start: 0,
    target: 0,
    tier: 1,
    order: [],
    pos: 0,
    vn: 1,
    curSide: 0,
    cur: 0,
    visit: [],
    lastVisit: [],
    vid: 0,
    phase: 'play',
    shoot: null,
    over: false,
    winners: [],
    winner: null,
    how: null,
    history: [],
    events: [],
  };
  // The round is 0 until here; this makes it 1, draws the Target and calls the first player up.
  startRound(state);
  return state;
}

function reduce(before: RozoViState, action: GameAction): RozoViState {
  const { type } = action;
  const passes = type === 'next' && before.phase === 'play';
  // An action that doesn't apply gives back the same object, so a caller can see by identity that
  // nothing happened. That holds for `next` in a shoot-off and for anything after the end.
  if (before.over || (type !== 'dart' && !passes)) return before;
  // The helpers write straight into the state, so they get a copy and `before` stays as it was.
  // Its events are dropped first, which leaves only those of this step.
  const state = LabCommon.clone<RozoViState>({ ...before, events: [] });
  const dart = LabCommon.norm(action.dart);
  if (passes) endVisit(state, 'next');
  else if (state.shoot) shootDart(state, state.shoot, dart);
  else chargeDart(state, dart);
  return state;
}

export const RozoViLogic = { init, reduce } satisfies Logic<RozoViState>;
