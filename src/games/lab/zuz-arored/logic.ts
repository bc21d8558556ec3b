/*
 * Runs the game as a chain of states: reduce copies the state, empties its events and throws one
 * dart or passes the rest of the visit. throwDart scores a dart against the line that targets
 * names, and after the last dart of a section endVisit moves on to the next seat or section. When
 * the sections are used up, resolve ranks the drivers and either finishes or opens a sudden death,
 * which afterSuddenVisit then steers. The helpers change the copy in place and log events in the
 * order in which things happen.
 */
import { BULL } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp, percent, range } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import { rankBy } from '../kit/ranking';
import type { GameConfig, GameOptions, Logic } from '../kit/types';
import type { Decided, Difficulty, Driver, JunctionState, Line, Section, Shot } from './state';

export const LINES: readonly Line[] = [20, 19, 18];
/** With the miles of a perfect section. */
export const DIFF: Record<Difficulty, { name: string; max: number }> = {
  branch: { name: 'Branch Line', max: 10 },
  main: { name: 'Main Line', max: 10 },
  express: { name: 'Express', max: 11 },
};
/**
 * Looked up by the number of players less one, so three players get 7 sections. Its length also
 * limits how many seats init fills.
 */
const AUTO = [15, 10, 7, 5];
const MOST_SECTIONS = 60;
const SUDDEN: Section = [20, 19, 18];
/**
 * The clean mile comes on top of the hit: after a change a single is worth 1 + 1 = 2 and a treble
 * 3 + 1 = 4.
 */
const MILES = { treble: 3, single: 1, clean: 1, stale: -1 };

export function sectionsFor({ sections }: GameOptions, players: number): number {
  // A word such as 'auto' or a missing option becomes NaN, which is not above 0 and so falls
  // through to AUTO, as 0 does. A wish for 100 is cut to 60.
  const chosen = Math.floor(Number(sections));
  if (chosen > 0) return Math.min(chosen, MOST_SECTIONS);
  return AUTO[clamp(players, 1, AUTO.length) - 1] ?? 0;
}

/** Everybody meets the same signals, drawn once from the game's seed. */
export function schedule(diff: Difficulty, count: number, seed: number): Section[] {
  // The draws come from one sequence, so changing their number or order changes the signals that a
  // seed gives.
  const { f } = LabCommon.rng(seed || 1);
  const another = (line: Line): Line => {
    const [higher, lower] = LINES.filter((other) => other !== line) as [Line, Line];
    return f() < 0.5 ? higher : lower;
  };
  let line: Line = 20;
  return range(1, count).map((section): Section => {
    if (diff === 'branch') return section % 2 ? [20, 20, 19] : [19, 19, 20];
    if (diff === 'main') {
      // The line is carried over, so a section starts where the last one ended. From 20 to 19 an
      // early change gives 20-19-19 and a late one 20-20-19.
      const start = line;
      const early = f() < 0.5;
      line = another(start);
      return [start, early ? line : start, line];
    }
    // The line of the previous section is avoided as well, so the signal also changes between two
    // visits.
    const first = section === 1 ? line : another(line);
    const second = another(first);
    line = another(second);
    return [first, second, line];
  });
}

export const targets = ({ phase, sched, sec }: JunctionState): Section =>
  (phase === 'sudden' ? undefined : sched[sec]) ?? SUDDEN;

/** The line that shows green for the next dart. */
export const target = (state: JunctionState): Line | null =>
  state.over ? null : (targets(state)[state.visit.length] ?? null);

/** Clean switches of all darts thrown right after a change, in whole per cent. */
export const switchRate = ({ swHit, swThrown }: Driver): number => percent(swHit, swThrown);

/**
 * The rate is compared unrounded, and the check of swThrown makes it 0 instead of NaN for a driver
 * who has thrown no switch.
 */
const ranking = ({ players }: JunctionState) =>
  rankBy(
    players.map(({ miles, swHit, swThrown, trebles }) => ({ miles, rate: swThrown && swHit / swThrown, trebles })),
    ['miles', 'rate', 'trebles'],
  );

/** Every seat, the winner first. */
export function standings(state: JunctionState): number[] {
  // After a sudden death the ranking still has its players level, so the winner has to be put in
  // front by hand.
  const { order } = ranking(state);
  return state.winner === null ? order : [state.winner, ...order.filter((seat) => seat !== state.winner)];
}

export const cpuAim = (state: JunctionState): Hit => ({ segment: target(state) ?? 20, multiplier: 3 });

// From here on, functions change the step's own copy of the state.

function beginVisit(state: JunctionState): void {
  // In a sudden death pos counts through those still in it: with ids 0 and 2, position 1 is seat
  // 2. Otherwise pos is the seat itself.
  const seat = state.sd?.ids[state.pos] ?? state.pos;
  Object.assign(state, { cur: seat, vid: state.vid + 1, visit: [], secMiles: 0 });
  const section = targets(state);
  const { sec, sections, sd, players } = state;
  const event = { t: 'section' as const, seat, sec: sec + 1, sections, line: section[0], targets: section };
  state.events.push({ ...event, sudden: !!sd, total: players[seat]?.miles ?? 0 });
}

function beginSudden(state: JunctionState, seats: readonly number[], n: number): void {
  // Phase, sd and pos must be set before beginVisit, which finds the seat and the signals from
  // them.
  Object.assign(state, { phase: 'sudden', sd: playOffAmong(seats, n), pos: 0 });
  state.events.push({ t: 'sudden', seats: [...seats], n });
  beginVisit(state);
}

function finish(state: JunctionState, winner: number, how: Decided): void {
  Object.assign(state, { winner, how, over: true, phase: 'over', visit: [] });
  state.events.push({ t: 'over', winner, how, miles: state.players.map(({ miles }) => miles) });
}

function resolve(state: JunctionState): void {
  const { order, level, decidedBy } = ranking(state);
  if (decidedBy) finish(state, order[0] ?? 0, decidedBy);
  else beginSudden(state, level, 1);
}

function afterSuddenVisit(state: JunctionState): void {
  // secMiles still holds the visit just ended; beginVisit would set it to 0.
  const outcome = throwOff(state.sd ?? playOffAmong([]), state.secMiles);
  if (outcome.type === 'won') finish(state, outcome.winners[0] ?? 0, 'sudden');
  else if (outcome.type === 'again') beginSudden(state, outcome.playOff.ids, outcome.playOff.rounds);
  else {
    state.sd = outcome.playOff;
    beginVisit(state);
  }
}

function endVisit(state: JunctionState, player: Driver): void {
  const { cur: seat, secMiles, max, sd } = state;
  const perfect = secMiles === max;
  const sudden = !!sd;
  if (perfect) state.events.push({ t: 'perfect', seat, miles: secMiles, sudden });
  if (!sudden) {
    // Sudden-death visits stay out of the log and the perfect count, so the figures remain those
    // of the scheduled sections.
    player.log.push(secMiles);
    player.perfect += Number(perfect);
  }
  state.events.push({ t: 'end', seat, secMiles, total: player.miles, sudden, perfect });
  // The array is handed over, not copied. That works because beginVisit and finish put a new array
  // in its place rather than empty this one.
  state.lastVisit = state.visit;
  state.pos++;
  // The section moves on only when the last seat has had it.
  if (!sudden && state.pos === state.players.length) {
    state.pos = 0;
    state.sec++;
  }
  if (sudden) afterSuddenVisit(state);
  else if (state.sec < state.sections) beginVisit(state);
  else resolve(state);
}

function count(player: Driver, { target: line, miles, clean, treble, stale, bell, sw }: Shot, hit: boolean): void {
  player.miles += miles;
  player.swThrown += Number(sw);
  player.swHit += Number(clean);
  player.swTrebles += Number(clean && treble);
  player.stale += Number(stale);
  player.trebles += Number(treble);
  player.bells += Number(bell);
  // Counted for the line that was green, wherever the dart landed.
  player.lines[line].thrown++;
  player.lines[line].hit += Number(hit);
  player.run = hit ? player.run + 1 : 0;
  player.bestRun = Math.max(player.bestRun, player.run);
}

function throwDart(state: JunctionState, thrown: unknown, unthrown = false): void {
  const { cur: seat, visit, sd, penalty } = state;
  const player = state.players[seat];
  const line = target(state);
  // Nothing is scored once target has no line to give, as when the game is over.
  if (!player || !line) return;
  const dart = LabCommon.norm(thrown);
  const section = targets(state);
  // The first dart of a visit has no line before it, so it is neither a switch nor stale, even if
  // the signal changed since the last player.
  const prev = section[visit.length - 1] ?? null;
  const sw = prev !== null && prev !== line;
  const hit = dart.segment === line;
  const treble = hit && dart.multiplier === 3;
  const stale = sw && dart.segment === prev;
  let miles = 0;
  if (hit) miles = (treble ? MILES.treble : MILES.single) + (sw ? MILES.clean : 0);
  // Nobody falls below 0 by it.
  else if (stale && penalty && (sd ? state.secMiles : player.miles) > 0) miles = MILES.stale;
  const bell = dart.segment === BULL;
  const shot = { code: LabCommon.label(dart), target: line, miles, clean: hit && sw, treble, stale, bell, sw };
  state.secMiles += miles;
  // A sudden death adds to secMiles alone and leaves the driver's totals as they were.
  if (!sd) count(player, shot, hit);
  // The length is this dart's index until here and the next dart's index afterwards, so target is
  // read above and next below.
  visit.push(shot);
  const { secMiles } = state;
  const next = section[visit.length] ?? null;
  const event = { t: 'dart' as const, seat, n: visit.length, prev, unthrown, sudden: !!sd, ...shot };
  state.events.push({ ...event, total: player.miles, secMiles, next });
  if (!next) endVisit(state, player);
}

/** The darts that are left count as misses. */
function passOn(state: JunctionState): void {
  // The visit's number is kept because the last miss may start the next visit at once; without it
  // the loop would go on to throw that player's darts.
  const { vid } = state;
  while (!state.over && state.vid === vid) throwDart(state, null, true);
}

const newDriver = (name: string): Driver => ({
  name,
  miles: 0,
  log: [],
  swHit: 0,
  swThrown: 0,
  swTrebles: 0,
  stale: 0,
  trebles: 0,
  bells: 0,
  lines: { 20: { hit: 0, thrown: 0 }, 19: { hit: 0, thrown: 0 }, 18: { hit: 0, thrown: 0 } },
  run: 0,
  bestRun: 0,
  perfect: 0,
});

export const ZuzAroredLogic: Logic<JunctionState> = {
  init({ players, opts, seed: given }: GameConfig) {
    // Without players there is one unnamed seat, so that the game has somebody to throw.
    const seated = players.length ? players.slice(0, AUTO.length) : [undefined];
    const diff = (Object.keys(DIFF) as Difficulty[]).find((each) => each === opts.diff) ?? 'main';
    const sections = sectionsFor(opts, seated.length);
    // The shift makes a whole number from 0 to 4294967295 out of what is given, with NaN becoming
    // 0; 0 is then replaced by 1.
    const seed = given >>> 0 || 1;
    const state: JunctionState = {
      diff,
      max: DIFF[diff].max,
      sections,
      seed,
      sched: schedule(diff, sections, seed),
      penalty: isOn(opts.penalty),
      call: isOn(opts.call),
      lefty: isOn(opts.lefty, false),
      players: seated.map((player, seat) => newDriver(seatName(player?.name, seat))),
      phase: 'play',
      sec: 0,
      pos: 0,
      cur: 0,
      vid: 0,
      visit: [],
      lastVisit: [],
      secMiles: 0,
      sd: null,
      over: false,
      winner: null,
      how: null,
      events: [],
    };
    beginVisit(state);
    return state;
  },

  reduce(before, action) {
    // The same object comes back for an action that changes nothing, so a caller can tell by
    // identity.
    if (before.over || !['dart', 'next'].includes(action?.type)) return before;
    const state = { ...LabCommon.clone(before), events: [] };
    if (action.type === 'dart') throwDart(state, action.dart);
    else passOn(state);
    return state;
  },
};
