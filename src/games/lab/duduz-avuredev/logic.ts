/*
 * Holds the rules of the night as two steps: init builds a state from the options, and reduce
 * answers an action with a new state whose events tell what that step did. The visit plan is fixed
 * at the start, and vi walks through it. A dart goes to the rules of the side that is up, which
 * change lamps and report outcomes; then the lit count is refreshed, and a full visit moves the
 * plan on. When the plan runs out the night is decided, possibly followed by a throw-off for the
 * whole session.
 */
import { BULL, MISS, VISIT_DARTS } from '../../../common/dart';
import { numberOf, oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { type Award, awardsFor } from '../kit/awards';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import { botnLeaders, everyoneBaron, newcomer, nextBaron, sessionOf, tally } from './session';
import {
  type Blow,
  DARK,
  type GustStep,
  type Lamp,
  type LampEvent,
  type LampState,
  LIT,
  SHIELD,
  type Townsman,
  type Visit,
  WEB,
} from './state';

const { ORDER } = LabCommon;

export const MAX_WEBS = 4;
const NEEDS = [10, 11, 12];
const USUAL_NEED = 11;
const LONGEST_NEED = 13;
const USUAL_START = 8;
/**
 * The key must equal the length of its list, because init takes it as the starting lit count
 * without counting the lamps.
 */
const START = new Map([
  [6, [20, 18, 6, 3, 7, 11]],
  [8, [20, 18, 6, 15, 3, 7, 11, 9]],
  [10, [20, 18, 6, 15, 3, 7, 11, 9, 2, 14]],
]);
/** These can't be put out under a full moon. */
const MOONLIT = [20, 3];
/** Lamps that a bull reaches, and a bullseye. */
const BULL_LAMPS = [2, 4];
const SEED_RANGE = 1_000_000_000;

const WINDY = 2;
export const FOGGY = 3;
const MOTH = 4;
const FULL_MOON = 5;
const STORM = 6;
const LONGEST = 7;

export const NIGHTS = [
  { name: 'Still Night', what: 'The plain rules.' },
  { name: 'Windy Night', what: 'The gust blows anticlockwise.' },
  { name: 'Foggy Night', what: 'Lamps hide in the fog after 3 seconds of each visit.' },
  { name: 'Moth Night', what: 'After each Baron visit a moth knocks a shield off.' },
  { name: 'Full Moon', what: 'Lamps 20 and 3 cannot be put out.' },
  { name: 'Storm Night', what: 'The Baron’s gust is 1 longer.' },
  { name: 'Longest Night', what: 'The Lamplighters need 13.' },
] as const;

/**
 * Falls back to the first night for a number outside the table.
 */
export const nightOf = ({ night }: Pick<LampState, 'night'>) => NIGHTS[night - 1] ?? NIGHTS[0];

/** How many visits a night has, and how strong the Baron blows. */
export function lengthFor(players: number, short: boolean) {
  // Six players with 5 Baron visits and eight with 7 give each seat but the Baron's the same
  // number of throws, counting the last one apart: 5 * 2 / 5 = 2 and 7 * 2 / 7 = 2. A short night
  // for eight has 4 + 8 + 1 = 13 visits.
  const usual = players === 6 ? 5 : players === 8 ? 7 : 6;
  const baronVisits = short ? Math.ceil(usual / 2) : usual;
  const perRound = players === 2 ? 1 : 2;
  const heroVisits = baronVisits * perRound;
  return { baronVisits, heroVisits, perRound, gust: players === 2 ? 1 : 2, total: baronVisits + heroVisits + 1 };
}

/**
 * The strength doesn't depend on the night's length, so the standard one is asked. At least 1 is
 * left: for two players with handicap -1, 1 - 1 = 0 becomes 1.
 */
export const gustFigure = (players: number, handicap: number, night: number): number =>
  Math.max(1, lengthFor(players, false).gust + handicap + (night === STORM ? 1 : 0));

/**
 * The longest night overrides the option, and a need outside the list turns into the usual one.
 */
const needFor = (need: unknown, night: number): number =>
  night === LONGEST ? LONGEST_NEED : (oneOf(numberOf(need), NEEDS) ?? USUAL_NEED);

/** The Lamplighters take turns, and the last throw is theirs. */
function planFor(players: number, baron: number, short: boolean): Visit[] {
  const { baronVisits, perRound } = lengthFor(players, short);
  const heroes = range(0, players - 1).filter((seat) => seat !== baron);
  // Counts Lamplighter visits over the whole plan, so the turn isn't reset at each round. The last
  // throw must be made after the rounds, since it takes the next turn from the same counter.
  let thrown = 0;
  const next = (dash = false): Visit => {
    const hero = thrown++ % heroes.length;
    return { side: 'hero', seat: heroes[hero] ?? 0, hero, dash };
  };
  const rounds = range(1, baronVisits).flatMap((): Visit[] => [
    ...range(1, perRound).map(() => next()),
    { side: 'baron', seat: baron, hero: -1, dash: false },
  ]);
  return [...rounds, next(true)];
}

/**
 * Lamps are stored by number, not by place on the board: lamp 20 is at index 19.
 */
export const lampOf = ({ lamps }: Pick<LampState, 'lamps'>, number: number): Lamp => lamps[number - 1] ?? DARK;
export const burns = (lamp: Lamp): boolean => lamp === LIT || lamp === SHIELD;
export const litCount = (lamps: readonly Lamp[]): number => lamps.filter(burns).length;
export const webCount = (lamps: readonly Lamp[]): number => lamps.filter((lamp) => lamp === WEB).length;
/**
 * Undefined once vi has passed the last visit, which callUp and playDart take as nothing to do.
 */
export const visit = ({ plan, vi }: LampState): Visit | undefined => plan[vi];

const safe = ({ night }: LampState, number: number): boolean => night === FULL_MOON && MOONLIT.includes(number);

/** A lit lamp that a gust would reach for. */
export const exposed = (state: LampState, number: number): boolean =>
  burns(lampOf(state, number)) && !safe(state, number);

/** The numbers that the Baron's dart would blow at, in their order. */
export function gustSteps({ gust, night }: LampState, number: number, multiplier: number): number[] {
  // Going anticlockwise the remainder can be negative, and at() then counts from the end: one step
  // back from 20 is index -1, which is 5.
  const way = night === WINDY ? -1 : 1;
  // Capped at the full circle, so that no lamp is blown at twice by one dart.
  const reach = Math.min(ORDER.length, gust + multiplier - 1);
  return range(0, reach - 1).map((step) => ORDER.at((LabCommon.idx(number) + way * step) % ORDER.length) ?? number);
}

export const awards = ({ players, baron, heroes }: LampState): Award[] => [
  ...awardsFor(
    players,
    [
      ['Brightest Spark', 'most lamps lit', 'lit'],
      ['Glazier', 'most shields added', 'shields'],
    ],
    heroes,
  ),
  ...awardsFor(players, [['Gustiest Gust', 'most lamps out with one dart', 'bestGust']], [baron]),
];

// From here on, functions change the step's own copy of the state.

/** What a dart has done, without who threw it. */
type Outcome = LampEvent extends infer Event
  ? Event extends { label: string; dart: number }
    ? Omit<Event, 'seat' | 'label' | 'dart'>
    : never
  : never;

interface Throw {
  dart: LabDart;
  thrower: Townsman;
  /**
   * Place among the Lamplighters, not a seat; -1 on the Baron's visits.
   */
  hero: number;
}

function setLamp(state: LampState, number: number, lamp: Lamp): void {
  state.lamps[number - 1] = lamp;
}

function heroBull(state: LampState, { dart, thrower, hero }: Throw): Outcome {
  const eye = LabCommon.isBull(dart);
  // Takes dark lamps clockwise from 20 and passes over cobwebs. With fewer dark lamps than the
  // bull may light, it lights what there is.
  const lamps = ORDER.filter((number) => lampOf(state, number) === DARK).slice(0, BULL_LAMPS[eye ? 1 : 0]);
  for (const number of lamps) setLamp(state, number, LIT);
  thrower.lit += lamps.length;
  return lamps.length ? { t: 'bull', hero, lamps, eye } : { t: 'nothing', side: 'hero', hero, why: 'nodark' };
}

function heroDart(state: LampState, thrown: Throw): Outcome[] {
  const { dart, thrower, hero } = thrown;
  const { segment: n, multiplier } = dart;
  if (LabCommon.isMiss(dart)) return [{ t: 'nothing', side: 'hero', hero, why: 'miss' }];
  // Must come before the lamp lookup, since the bull is no lamp.
  if (n === BULL) return [heroBull(state, thrown)];
  const strong = multiplier > 1;
  switch (lampOf(state, n)) {
    case DARK:
      setLamp(state, n, strong ? SHIELD : LIT);
      thrower.lit++;
      if (strong) thrower.shields++;
      return [{ t: 'light', n, hero, shielded: strong }];
    case WEB: {
      // A cobweb costs one grade: a single just sweeps it, and a double or treble sweeps and
      // lights without adding glass. The second case counts as a lit lamp for the thrower, but not
      // as a shield.
      setLamp(state, n, strong ? LIT : DARK);
      thrower.sweeps++;
      const sweep = { t: 'sweep', n, hero, lights: strong } as const;
      if (!strong) return [sweep];
      thrower.lit++;
      return [sweep, { t: 'light', n, hero, shielded: false, afterSweep: true }];
    }
    case LIT:
      setLamp(state, n, SHIELD);
      thrower.shields++;
      return [{ t: 'shield', n, hero }];
    default:
      return [{ t: 'nothing', side: 'hero', hero, why: 'shielded', n }];
  }
}

/** Only the number that was hit itself can get a cobweb. */
function blow(state: LampState, number: number, hit: boolean): Blow {
  if (safe(state, number)) return 'none';
  switch (lampOf(state, number)) {
    case SHIELD:
      // The lamp goes on burning, so a crack doesn't change the lit count.
      setLamp(state, number, LIT);
      return 'crack';
    case LIT:
      setLamp(state, number, DARK);
      return 'snuff';
    case DARK:
      // Counted on the lamps as they are now, so a fifth cobweb isn't made.
      if (!hit || webCount(state.lamps) >= MAX_WEBS) return 'none';
      setLamp(state, number, WEB);
      return 'web';
    default:
      return 'none';
  }
}

function baronDart(state: LampState, { dart, thrower }: Throw): Outcome[] {
  const { segment, multiplier } = dart;
  if (LabCommon.isMiss(dart)) return [{ t: 'nothing', side: 'baron', why: 'miss' }];
  const bull = segment === BULL;
  // A bull picks its lamps before blowing and skips dark and moonlit ones. A gust takes its
  // numbers as they come, whatever state they are in, so part of it may go to waste.
  const reached = bull
    ? ORDER.filter((number) => exposed(state, number)).slice(0, BULL_LAMPS[LabCommon.isBull(dart) ? 1 : 0])
    : gustSteps(state, segment, multiplier);
  // Blows change the lamps as the list is built, and the first step is the number hit. A bull hits
  // no number, so it leaves no cobweb.
  const steps = reached.map((number, step): GustStep => [number, blow(state, number, !bull && step === 0)]);
  const count = (wanted: Blow) => steps.filter(([, done]) => done === wanted).length;
  const [out, cracks, webs] = [count('snuff'), count('crack'), count('web')];
  // The steps go along even when nothing changed, so the event still says where the wind went. A
  // bull that found a lamp would have put it out or cracked it, so here it found none.
  if (!(out + cracks + webs)) return [{ t: 'nothing', side: 'baron', why: bull ? 'nolit' : 'calm', steps }];
  thrower.out += out;
  thrower.bestGust = Math.max(thrower.bestGust, out);
  return [{ t: 'gust', steps, out, cracks, webs, bull }];
}

function finish(state: LampState): void {
  // The count was refreshed after the last dart. A moth couldn't spoil it either, as a lamp
  // without its glass still burns.
  const { lit, need, baron } = state;
  const heroesWon = lit >= need;
  const margin = Math.abs(lit - need);
  const winner = heroesWon ? 'heroes' : 'baron';
  const sessionAfter = tally(state.session, baron, heroesWon, lit);
  Object.assign(state, { winner, margin, sessionAfter });
  state.events.push({ t: 'end', winner, lit, need, margin });
  // No leaders until everybody has been the Baron, which leaves first at -1 and ends the game
  // without a title. One leader takes it at once, and several go to a throw-off with over still
  // false.
  const leaders = everyoneBaron(sessionAfter) ? botnLeaders(sessionAfter) : [];
  const [first = -1] = leaders;
  if (leaders.length > 1) {
    Object.assign(state, { phase: 'throwoff', throwoff: playOffAmong(leaders), cur: first });
    state.events.push({ t: 'throwoff', tied: leaders, seat: first, again: false });
  } else endGame(state, first, false);
}

/** `botn` is the Baron of the Night's seat, or -1. */
function endGame(state: LampState, botn: number, throwoff: boolean): void {
  if (botn >= 0) {
    state.botn = botn;
    state.events.push({ t: 'botn', seat: botn, throwoff });
  }
  // No seat is up any more, so -1 matches nobody.
  Object.assign(state, { phase: 'over', over: true, cur: -1 });
}

/** A moth knocks the glass off one lamp. */
function mothFlies(state: LampState): void {
  const shielded = range(1, ORDER.length).filter((number) => lampOf(state, number) === SHIELD);
  // Leaves the seed alone when there is nothing to knock off.
  if (!shielded.length) return;
  const source = LabCommon.rng(state.seed);
  const n = source.pick(shielded) ?? 0;
  // The advanced seed is kept in the state, so the same state and dart give the same moth, while
  // the next one is drawn afresh.
  state.seed = source.seed();
  setLamp(state, n, LIT);
  state.events.push({ t: 'moth', n });
}

function callUp(state: LampState): void {
  const next = visit(state);
  if (!next) return;
  state.cur = next.seat;
  // The plan's entry is spread into the event, which thus carries the side, seat, hero and dash.
  state.events.push({ t: 'turn', vi: state.vi, left: state.plan.length - state.vi, ...next });
}

function endVisit(state: LampState): void {
  // Has to run before vi moves on, because it asks who has just thrown.
  if (state.night === MOTH && visit(state)?.side === 'baron') mothFlies(state);
  state.vi++;
  state.dart = 0;
  state.events.push({ t: 'clock', done: state.vi, total: state.plan.length });
  if (state.vi < state.plan.length) callUp(state);
  else finish(state);
}

function playDart(state: LampState, dart: LabDart): void {
  const now = visit(state);
  const thrower = state.players[state.cur];
  if (!now || !thrower) return;
  const { dart: place, cur: seat, need } = state;
  const thrown = { seat, label: LabCommon.label(dart), dart: place };
  const play = now.side === 'baron' ? baronDart : heroDart;
  // Taken before the dart changes the lamps, so that a crossing of the need shows up as a
  // difference afterwards.
  const wasAhead = state.lit >= need;
  const outcome = play(state, { dart, thrower, hero: now.hero });
  state.events.push(...outcome.map((event) => ({ ...event, ...thrown })));
  // Outcomes change lamps alone, so the count is stale until here. The tip, the end of the visit
  // and the final result rely on it.
  state.lit = litCount(state.lamps);
  const up = state.lit >= need;
  if (up !== wasAhead) state.events.push({ t: 'tip', up, lit: state.lit, need, dart: place });
  state.dart++;
  // Comes last, as it resets the dart counter and may end the night; the tip is already told by
  // then.
  if (state.dart >= VISIT_DARTS) endVisit(state);
}

function playThrowOff(state: LampState, playOff: NonNullable<LampState['throwoff']>, dart: LabDart): void {
  const value = LabCommon.value(dart);
  state.events.push({ t: 'todart', seat: state.cur, value, label: LabCommon.label(dart) });
  const outcome = throwOff(playOff, value);
  if (outcome.type === 'won') {
    endGame(state, outcome.winners[0] ?? 0, true);
    return;
  }
  // Kept before the next throw, as it holds the values thrown so far. When the best are level, the
  // new play-off contains just them and starts with its first seat.
  state.throwoff = outcome.playOff;
  const tied = [...outcome.playOff.ids];
  if (outcome.type === 'next') state.cur = outcome.seat;
  else {
    state.cur = tied[0] ?? 0;
    state.events.push({ t: 'throwoff', tied, seat: state.cur, again: true });
  }
}

function init({ players, opts, seed, rematch }: GameConfig): LampState {
  // Makes the seed an unsigned 32-bit number, so a negative one can be used too.
  const source = LabCommon.rng(seed >>> 0);
  const n = players.length;
  const names = players.map(({ name }, seat) => seatName(name, seat));
  const before = sessionOf(rematch, names);
  const order = oneOf(opts.order, ['down', 'random', 'stays']) ?? 'down';
  // Fractions are cut and the range is enforced: 3.7 gives night 3, 0 gives night 1 and 99 gives
  // night 7.
  const night = clamp(Math.floor(numberOf(opts.night) ?? 1), 1, NIGHTS.length);
  const short = opts.length === 'short';
  const handicap = clamp(Math.floor(numberOf(opts.handicap) ?? 0), -1, 1);
  // Drawn even when the Baron is named, so the seed that goes into the state is the same either
  // way.
  const draw = source.int(SEED_RANGE);
  const named = numberOf(opts.baron);
  // A Baron named in the options goes before the order; otherwise the last Baron and result
  // decide, or nothing in a first game.
  const baron =
    named === null
      ? nextBaron(order, n, before?.baron ?? null, !!before?.heroesWon, draw)
      : clamp(Math.floor(named), 0, n - 1);
  const wanted = numberOf(opts.start) ?? USUAL_START;
  const startN = START.has(wanted) ? wanted : USUAL_START;
  const lit = START.get(startN) ?? [];
  const need = needFor(opts.need, night);
  const gust = gustFigure(n, handicap, night);
  const state: LampState = {
    players: players.map(({ color }, seat) => ({
      name: names[seat] ?? '',
      color: color ?? null,
      lit: 0,
      shields: 0,
      sweeps: 0,
      out: 0,
      bestGust: 0,
    })),
    n,
    names,
    baron,
    heroes: range(0, n - 1).filter((seat) => seat !== baron),
    night,
    order,
    short,
    handicap,
    startN,
    need,
    gust,
    lamps: range(1, ORDER.length).map((number) => (lit.includes(number) ? LIT : DARK)),
    plan: planFor(n, baron, short),
    vi: 0,
    dart: 0,
    cur: 0,
    session: before?.session ?? names.map(newcomer),
    sessionAfter: null,
    gameNo: (before?.gameNo ?? 0) + 1,
    group: typeof opts.group === 'string' ? opts.group : null,
    phase: 'play',
    throwoff: null,
    botn: null,
    over: false,
    winner: null,
    lit: startN,
    margin: 0,
    seed: source.seed(),
    events: [{ t: 'begin', baron, night, need, gust }],
  };
  // Sets the first thrower and adds the turn event, which therefore follows the begin event.
  callUp(state);
  return state;
}

/** Gives up the rest of the visit. */
function skipVisit(state: LampState): void {
  const { vi } = state;
  // Fills up with misses, so the visit ends by the usual way with its moth, clock and turn. After
  // one dart it adds two, and it stops when vi moves on.
  while (state.phase === 'play' && state.vi === vi) playDart(state, MISS);
}

function reduce(before: LampState, { type, dart }: GameAction): LampState {
  if (before.over) return before;
  // Events start empty, so they tell of this step alone. The lamps and players are changed in
  // place later, which must happen on a copy to keep the earlier state fit for undo.
  const state = LabCommon.clone<LampState>({ ...before, events: [] });
  if (type === 'dart' && state.throwoff) playThrowOff(state, state.throwoff, LabCommon.norm(dart));
  else if (type === 'dart') playDart(state, LabCommon.norm(dart));
  else if (type === 'next' && state.phase === 'play') skipVisit(state);
  else return before;
  return state;
}

export const DuduzAvuredevLogic = { init, reduce } satisfies Logic<LampState>;
