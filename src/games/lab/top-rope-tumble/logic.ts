/*
 * Holds the rules as a step from state to state: `init` deals the corners, and `reduce` clones the
 * state, applies one dart to the copy and returns it with that step's events. The dart goes to the
 * ring, the climb back or the throw-off. Afterwards the game is finished or the turn passes on,
 * and passing seat 0 opens a round, which may bring Sudden Death or the final bell.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { clamp, range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { type PlayOff, playOffAmong, throwOff } from '../kit/play-off-rules';
import type { GameAction, GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import type { Blow, Place, RingState, Settings, Sweep, WinBy, Wrestler } from './state';

const NUMBERS = LabCommon.ORDER.length;
/** Corner sizes by number of players, from 2 to 12, and the steps that "One smaller" takes. */
const CORNER_SIZE = [7, 5, 4, 3, 3, 2, 2, 2, 2, 1, 1];
const SIZES = [7, 5, 4, 3, 2, 1];
const BULL_RUNGS = 3;
const SUDDEN_DEATH_ROUNDS = 2;

/**
 * 7 becomes 5; 1 has nothing after it and stays 1.
 */
const smaller = (size: number): number => SIZES[SIZES.indexOf(size) + 1] ?? 1;

export function settings(players: number, opts: GameOptions): Settings {
  const n = clamp(players, 2, 12);
  const usual = CORNER_SIZE[n - 2] ?? 1;
  const choice = (key: string, least: number, most: number, auto: number) => {
    // `Number` would turn null and an empty string into 0, which is a valid count of comebacks, so
    // they are made NaN by hand. NaN fails both comparisons below and yields the default. Rounding
    // comes before the range check.
    const value = opts[key] === null || opts[key] === '' ? Number.NaN : Math.round(Number(opts[key]));
    return value >= least && value <= most ? value : auto;
  };
  // An `sdRound` of 0 switches Sudden Death off, because rounds count from 1 and never equal it.
  return {
    stamina: choice('stamina', 2, 8, n <= 4 ? 6 : n <= 6 ? 5 : n <= 8 ? 4 : 3),
    size: opts.corners === 'smaller' ? smaller(usual) : usual,
    rungTarget: choice('rungs', 2, 5, n >= 9 ? 2 : 3),
    comebacks: choice('comebacks', 0, 2, 1),
    sdRound: opts.sd === 'off' ? 0 : choice('sd', 2, 10, n <= 4 ? 6 : n <= 8 ? 4 : 3),
  };
}

/** Spreads `n` corners evenly round the board, each a run of neighbouring numbers. */
const cornerLayout = (n: number, size: number) =>
  range(0, n - 1).map((corner) => {
    // Three corners of 5 start at 0, 6 and 13 on the board, and the numbers between the runs go to
    // the ropes. For 2 to 12 players no size exceeds 20 / n rounded down, so runs never overlap; a
    // larger size would break that.
    const start = Math.floor((corner * NUMBERS) / n);
    return { start, nums: range(start, start + size - 1).map((at) => LabCommon.ORDER[at % NUMBERS] ?? 0) };
  });

/**
 * Leads from the seat through the deal to its corner; an unknown seat gets an empty list.
 */
export const cornerOf = (state: RingState, seat: number): readonly number[] =>
  state.layout[state.deal[seat] ?? -1]?.nums ?? [];

const wrestler = (state: RingState, seat: number): Wrestler => state.w[seat] as Wrestler;
const seatsWhere = (state: RingState, test: (wrestler: Wrestler) => boolean): number[] =>
  [...state.w.keys()].filter((seat) => test(wrestler(state, seat)));

export const inRing = (state: RingState): number[] => seatsWhere(state, ({ where }) => where === 'ring');

/** Whether the seat still takes turns. */
const eligible = ({ sd }: RingState, { where, comebacks }: Wrestler): boolean =>
  where === 'ring' || (where === 'side' && comebacks > 0 && !sd);

export const dartsPerTurn = ({ phase, kind }: RingState): number =>
  phase === 'tiebreak' || kind === 'runin' ? 1 : VISIT_DARTS;

/** 1 or 2 in Sudden Death. */
export const suddenDeathRound = ({ sd, round, set }: RingState): number => (sd ? round - set.sdRound + 1 : 0);

/**
 * Lasts until the wrestler's first visit is over; meanwhile `hurt` keeps its Stamina at 1 or more.
 */
export const makingEntrance = ({ where, entered }: Wrestler): boolean => where === 'ring' && !entered;

/**
 * Both bulls give 3 rungs, a double gives 2.
 */
const rungsFor = ({ segment, multiplier }: LabDart): number => (segment === BULL ? BULL_RUNGS : multiplier);

// From here on, functions change the step's own copy of the state.

function hurt(state: RingState, by: number, victim: number, amount: number): Blow {
  const attacker = wrestler(state, by);
  const target = wrestler(state, victim);
  const damage = amount * (state.sd ? 2 : 1);
  // The floor is 1 during the entrance: from 2 Stamina a treble removes 1, not 3.
  const stamina = Math.max(target.entered ? 0 : 1, target.stamina - damage);
  const removed = target.stamina - stamina;
  target.stamina = stamina;
  // Credits what was really lost: a doubled treble of 6 against 3 Stamina counts 3.
  attacker.dmg += removed;
  if (stamina === 0) {
    attacker.kos++;
    // Everybody felled by one dart gets the same number, which lets `finish` rank them as equals
    // in time.
    target.outAt = state.koN;
    target.rungs = 0;
    // The comeback is not used up here but in `runInDart`, once the climb succeeds.
    target.where = target.comebacks > 0 && !state.sd ? 'side' : 'gone';
  }
  // Only the entrance floor can leave a wrestler standing with less taken than was dealt.
  const held = removed < damage && stamina > 0;
  return { stamina, removed, out: stamina === 0, gone: target.where === 'gone', held };
}

/**
 * The lists run parallel to `victims`. Each victim is hit for 1, or 2 in Sudden Death.
 */
function sweep(state: RingState, by: number, victims: number[]): Sweep {
  const blows = victims.map((victim) => hurt(state, by, victim, 1));
  const each = <Key extends keyof Blow>(key: Key) => blows.map((blow) => blow[key]);
  return { by, victims, stamina: each('stamina'), out: each('out'), gone: each('gone'), removed: each('removed') };
}

function ringDart(state: RingState, dart: LabDart): void {
  const by = state.cur;
  const { segment: n, multiplier: mult } = dart;
  const others = inRing(state).filter((seat) => seat !== by);
  // Raised before any blow, so the first dart is 1 and later falls have higher numbers.
  state.koN++;
  // The order matters: the inner bull has to be caught before the test on the segment, which
  // leaves the outer bull to that branch.
  if (LabCommon.isMiss(dart)) state.events.push({ t: 'nothing', by, why: 'miss' });
  else if (LabCommon.isBull(dart)) state.events.push({ t: 'splash', ...sweep(state, by, others) });
  else if (n === BULL) {
    // All who share the top are struck: with 6, 6 and 4, the two at 6. There is always an opponent
    // here, because the game ends as soon as one is left standing.
    const most = Math.max(...others.map((seat) => wrestler(state, seat).stamina));
    const strongest = others.filter((seat) => wrestler(state, seat).stamina === most);
    state.events.push({ t: 'clothesline', ...sweep(state, by, strongest) });
  } else {
    const victim = state.owner[n];
    if (victim === undefined) state.events.push({ t: 'nothing', by, why: 'ropes', n });
    else if (victim === by) state.events.push({ t: 'nothing', by, why: 'own', n });
    else if (!others.includes(victim)) state.events.push({ t: 'nothing', by, why: 'ringside', n, victim });
    else state.events.push({ t: 'slam', by, victim, mult, n, ...hurt(state, by, victim, mult) });
  }
}

function runInDart(state: RingState, dart: LabDart): void {
  const seat = state.cur;
  const target = state.set.rungTarget;
  const climber = wrestler(state, seat);
  const got = rungsFor(dart);
  climber.rungs += got;
  if (!got) state.events.push({ t: 'nothing', by: seat, why: 'miss', runin: true });
  else if (climber.rungs < target) state.events.push({ t: 'climb', seat, rungs: climber.rungs, target, got });
  else {
    climber.cbs++;
    climber.comebacks--;
    // Being `entered` already, the returned wrestler has no floor, and a single is enough to fell
    // it again. Rungs beyond the target are lost.
    Object.assign(climber, { where: 'ring', stamina: 1, rungs: 0, entered: true });
    state.events.push({ t: 'runin', seat, stamina: 1, got, comebacks: climber.comebacks });
  }
}

type Order = (a: number, b: number) => number;

/** Places from 1, in groups: within one, seats that the order calls equal share a place. */
function placed(groups: readonly { seats: readonly number[]; order: Order }[]): Place[] {
  const places: Place[] = [];
  for (const { seats, order } of groups) {
    const before = places.length;
    for (const [index, seat] of [...seats].sort(order).entries()) {
      const last = places.at(-1);
      // Compares only within the group, so its first seat never shares a place with the group
      // before. After one winner, two equals are both 2nd and the next is 4th.
      const shares = index > 0 && last && order(last.seat, seat) === 0;
      places.push({ seat, place: shares ? last.place : before + index + 1 });
    }
  }
  return places;
}

function finish(state: RingState, winner: number, how: WinBy): void {
  const figure = (seat: number, key: 'stamina' | 'dmg' | 'outAt') => wrestler(state, seat)[key] ?? 0;
  const byStamina: Order = (a, b) => figure(b, 'stamina') - figure(a, 'stamina') || figure(b, 'dmg') - figure(a, 'dmg');
  // Whoever fell later ranks higher; if one dart felled both, damage decides.
  const byFall: Order = (a, b) => figure(b, 'outAt') - figure(a, 'outAt') || figure(b, 'dmg') - figure(a, 'dmg');
  const thrownOff = state.tbOut.flat();
  const threw = (seat: number) => thrownOff.find((one) => one.seat === seat)?.value ?? 0;
  // Seats placed by the throw-off are left out of the ring group, so that nobody is listed twice.
  const told = [winner, ...thrownOff.map(({ seat }) => seat)];
  const ring = inRing(state);
  // The winner comes first, then the throw-off's losers with the latest round ahead, then the rest
  // of the ring, and last those outside it.
  state.places = placed([
    { seats: [winner], order: () => 0 },
    ...[...state.tbOut].reverse().map((round) => ({
      seats: round.map(({ seat }) => seat),
      order: (a: number, b: number) => threw(b) - threw(a),
    })),
    { seats: ring.filter((seat) => !told.includes(seat)), order: byStamina },
    { seats: seatsWhere(state, ({ where }) => where !== 'ring'), order: byFall },
  ]);
  Object.assign(state, { over: true, phase: 'over', winner, how });
  state.events.push({ t: 'win', winner, how, places: state.places });
}

function openThrowOff(state: RingState, playOff: PlayOff): void {
  const { ids, rounds: round } = playOff;
  // Leaving 'play' is also what stops the loop in `endTurn`.
  state.phase = 'tiebreak';
  state.tb = playOff;
  state.cur = ids[0] ?? 0;
  state.events.push({ t: 'tiebreak', seats: [...ids], round, ...(round > 1 && { again: true }) });
}

/** The final bell: most Stamina wins, then most damage. */
function ringFinalBell(state: RingState): void {
  const standing = ({ stamina, dmg }: Wrestler) => [stamina, dmg] as const;
  const ring = inRing(state).sort((a, b) => {
    const [[staminaA, dmgA], [staminaB, dmgB]] = [standing(wrestler(state, a)), standing(wrestler(state, b))];
    return staminaB - staminaA || dmgB - dmgA;
  });
  const first = ring[0] ?? 0;
  // Compared as text such as `6,4`, because two arrays with equal contents are not equal to `===`.
  const best = String(standing(wrestler(state, first)));
  const level = ring.filter((seat) => String(standing(wrestler(state, seat))) === best);
  state.events.push({ t: 'cap', ring, tied: level.length > 1 ? level : null });
  if (level.length > 1) openThrowOff(state, playOffAmong(level));
  else finish(state, first, 'cap');
}

function throwOffDart(state: RingState, tb: PlayOff, dart: LabDart): void {
  const value = LabCommon.value(dart);
  const outcome = throwOff(tb, value);
  state.events.push({ t: 'tbdart', seat: state.cur, value, label: LabCommon.label(dart) });
  if (outcome.type === 'next') {
    state.tb = outcome.playOff;
    state.cur = outcome.seat;
    return;
  }
  const left = outcome.type === 'again' ? outcome.playOff.ids : outcome.winners;
  // A seat without a value in `tb.vals` is the one throwing now: with 60 and 60 stored, the third
  // seat gets this dart's 25.
  const beaten = tb.ids.map((seat, index) => ({ seat, value: tb.vals[index] ?? value }));
  // Has to come before `finish`, which reads these groups for the places.
  state.tbOut.push(beaten.filter(({ seat }) => !left.includes(seat)));
  if (outcome.type === 'again') openThrowOff(state, outcome.playOff);
  else finish(state, left[0] ?? state.cur, 'tiebreak');
}

function openRound(state: RingState): void {
  const { sdRound } = state.set;
  // With Sudden Death from round 6, rounds 6 and 7 are played and the bell rings in place of round
  // 8.
  if (state.sd && state.round >= sdRound + SUDDEN_DEATH_ROUNDS - 1) {
    ringFinalBell(state);
    return;
  }
  state.round++;
  state.events.push({ t: 'round', round: state.round });
  if (state.round !== sdRound) return;
  // Listed before anyone is changed, since the event names those sent home.
  const gone = seatsWhere(state, ({ where }) => where === 'side');
  for (const seat of gone) wrestler(state, seat).where = 'gone';
  state.sd = true;
  state.events.push({ t: 'sudden', round: state.round, gone });
}

function endTurn(state: RingState): void {
  // A climber is left out, as `runInDart` marks it on its return.
  if (state.kind === 'visit') wrestler(state, state.cur).entered = true;
  let seat = state.cur;
  do {
    seat = (seat + 1) % state.w.length;
    // The round opens on passing seat 0 even if that seat is out, and before the eligibility test,
    // because Sudden Death may just have ended a climber's chance.
    if (seat === 0) openRound(state);
    // The bell has finished the game or seated the first of the throw-off, so `cur` must not be
    // overwritten.
    if (state.phase !== 'play') return;
  } while (!eligible(state, wrestler(state, seat)));
  state.cur = seat;
  state.kind = wrestler(state, seat).where === 'ring' ? 'visit' : 'runin';
  state.dart = 0;
  state.events.push({ t: 'turn', seat, kind: state.kind, round: state.round });
}

function init({ players, opts, seed }: GameConfig): RingState {
  const n = players.length;
  const set = settings(n, opts);
  const layout = cornerLayout(n, set.size);
  // The seed is made an unsigned 32-bit number, and 0 is replaced by 1.
  const source = LabCommon.rng(seed >>> 0 || 1);
  const deal = source.shuffle([...layout.keys()]);
  // The deal turned round: from a number to the seat that owns it. Numbers missing here are the
  // ropes.
  const owner = Object.fromEntries(
    deal.flatMap((corner, seat) => (layout[corner]?.nums ?? []).map((number) => [number, seat])),
  );
  // Holds plain numbers only, so spreading it gives each wrestler figures of its own.
  const fresh = { stamina: set.stamina, max: set.stamina, comebacks: set.comebacks, rungs: 0, dmg: 0, kos: 0, cbs: 0 };
  return {
    game: 'top-rope-tumble',
    seed: source.seed(),
    players: players.map(({ name, color }, seat) => ({ name: name || `Player ${seat + 1}`, color })),
    set,
    layout,
    deal,
    owner,
    ropes: LabCommon.ORDER.filter((number) => owner[number] === undefined),
    w: players.map(() => ({ ...fresh, where: 'ring', entered: false, outAt: null })),
    cur: 0,
    kind: 'visit',
    dart: 0,
    round: 1,
    sd: false,
    koN: 0,
    phase: 'play',
    tb: null,
    tbOut: [],
    over: false,
    winner: null,
    how: null,
    places: [],
    events: [
      { t: 'begin', n, set },
      { t: 'turn', seat: 0, kind: 'visit', round: 1 },
    ],
  };
}

function reduce(before: RingState, action: GameAction): RingState {
  // Returns the very same object when nothing happens, so callers can tell by identity.
  if (before.over || action.type !== 'dart') return before;
  const state = LabCommon.clone<RingState>({ ...before, events: [] });
  const dart = LabCommon.norm(action.dart);
  if (state.phase === 'tiebreak' && state.tb) {
    throwOffDart(state, state.tb, dart);
    return state;
  }
  // Counted before the dart, to tell afterwards how many it felled.
  const standing = inRing(state).length;
  const perTurn = dartsPerTurn(state);
  if (state.kind === 'runin') runInDart(state, dart);
  else ringDart(state, dart);
  state.dart++;
  const left = inRing(state);
  // Tested before the turn passes. From three to one is a wipe, from two to one is 'last'.
  if (left.length <= 1) finish(state, left[0] ?? state.cur, standing - left.length > 1 ? 'wipe' : 'last');
  else if (state.dart >= perTurn) endTurn(state);
  return state;
}

export const TopRopeTumbleLogic = { init, reduce } satisfies Logic<RingState>;
