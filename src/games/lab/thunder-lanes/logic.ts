/*
 * Keeps the rules and the score of a bowling match played with darts. init builds the opening
 * state, and reduce answers a dart with the state that follows. A dart goes to playDart or, once
 * the match is in a roll-off, to rollOffDart; playDart ends a frame through closeFrame, which
 * scores it and then passes the turn or calls finish. The helpers write to one shared LanesState
 * and queue events as they go, so the order of their steps is also the order in which things are
 * told.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { clamp } from '../../../common/numbers';
import type { Aim as BoardAim } from '../../../contract/launch';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, Logic } from '../kit/types';
import { ALL, knock } from './pins';
import type { Bowler, Frame, FrameKind, LanesState } from './state';

export const POINTS = { strike: 30, spare: 20, sweep: 15 };
const TURKEY = { strikes: 3, bonus: 10 };
/** By the dart that clears the rack. */
const KINDS: readonly FrameKind[] = ['strike', 'spare', 'sweep'];
const MOST_PLAYERS = 6;
const MOST_FRAMES = 10;
const FEW_PINS = 3;

export const autoFrames = (players: number): number => (players <= 2 ? 10 : players <= 4 ? 6 : 5);

/** What a player who never needs a second dart ends on. */
export function perfectScore({ framesEach, turkeyBonus }: LanesState): number {
  // Ten frames hold three full runs of three strikes, so the best with the bonus is 10 × 30 + 3 ×
  // 10 = 330, and 300 without it.
  const turkeys = turkeyBonus ? Math.floor(framesEach / TURKEY.strikes) : 0;
  return framesEach * POINTS.strike + turkeys * TURKEY.bonus;
}

const MARKS: Partial<Record<FrameKind, string>> = { strike: 'X', spare: '/', sweep: 'S' };

/**
 * An open frame has no letter in MARKS, so it shows its pins, with a dash for none.
 */
export const mark = ({ kind, down }: Frame): string => MARKS[kind] ?? (down ? String(down) : '-');

/** The total after each frame. */
export function running({ frames }: Pick<Bowler, 'frames'>): number[] {
  let total = 0;
  // Only a frame that completed a paid turkey carries a bonus: three opening strikes give 30, 60,
  // 100.
  return frames.map(({ score, bonus = 0 }) => {
    total += score + bonus;
    return total;
  });
}

/**
 * Negative puts a first. Zero means level on points, strikes and spares alike, which finish takes
 * as a tie.
 */
const compare = (a: Bowler, b: Bowler): number => b.total - a.total || b.strikes - a.strikes || b.spares - a.spares;

/** Seats, the best first. */
export function standings({ players, winner }: LanesState): number[] {
  const won = (seat: number) => Number(seat === winner);
  const rank = (a: number, b: number) => compare(players[a] as Bowler, players[b] as Bowler);
  // The winner goes first whatever the figures say, because a roll-off is won by a player whose
  // figures equal another's. The seat number settles what is left, so the order never depends on
  // the sort.
  return [...players.keys()].sort((a, b) => won(b) - won(a) || rank(a, b) || a - b);
}

/** The computer's aim: with few pins left, the double that takes the whole rack. */
export const bestAim = ({ standing, phase }: LanesState): BoardAim =>
  phase === 'play' && standing.length <= FEW_PINS ? { segment: 1, multiplier: 2 } : { segment: 20, multiplier: 3 };

function readFrames(value: unknown, players: number): number {
  // 'auto' and other text become NaN and then 0, which asks for the automatic number. A 0 does the
  // same, while 15 is cut to 10 and -3 raised to 1.
  const wanted = Math.floor(Number(value ?? 'auto')) || 0;
  return wanted ? clamp(wanted, 1, MOST_FRAMES) : autoFrames(players);
}

// From here on, functions change the step's own copy of the state.

function setRack(state: LanesState): void {
  state.standing = [...ALL];
  state.dart = 0;
  // A new array, not an emptied one: the frame just closed still holds the old one as its darts.
  state.frameDarts = [];
}

function giveRollOff(state: LanesState, seat: number): void {
  state.cur = seat;
  state.events.push({ t: 'frame', seat, rolloff: true });
}

function win(state: LanesState, seat: number, how: 'total' | 'rolloff'): void {
  state.winner = seat;
  state.how = how;
  state.over = true;
  state.phase = 'over';
  // Must follow the setting of winner, which standings reads to put that seat first.
  state.rank = standings(state);
  const { name, perfect, total } = state.players[seat] as Bowler;
  state.events.push({ t: 'win', seat, how, name, perfect, total });
}

function finish(state: LanesState): void {
  const [best = 0] = standings(state);
  const leader = state.players[best] as Bowler;
  // Both lists break ties by the lower seat, so best is also the first of top and begins the
  // roll-off.
  const top = [...state.players.keys()].filter((seat) => compare(state.players[seat] as Bowler, leader) === 0);
  if (top.length === 1) {
    win(state, best, 'total');
    return;
  }
  state.phase = 'rolloff';
  state.rolloff = { seats: top, vals: {}, rounds: [] };
  state.events.push({ t: 'rolloff', seats: top });
  giveRollOff(state, best);
}

/** The last frame's strike: every third in a row is a turkey. */
function countRun(state: LanesState, bowler: Bowler, frame: Frame): void {
  bowler.run = frame.kind === 'strike' ? bowler.run + 1 : 0;
  // The test for zero is needed because 0 % 3 is 0 too, and a frame without a strike would pass
  // for a turkey. A run of 6 counts as a second turkey.
  if (!bowler.run || bowler.run % TURKEY.strikes) return;
  // With the bonus off, the turkey is still counted and told, worth 0.
  const bonus = state.turkeyBonus ? TURKEY.bonus : 0;
  bowler.turkeys++;
  bowler.total += bonus;
  if (bonus) frame.bonus = bonus;
  const { turkeys: n, run, total } = bowler;
  state.events.push({ t: 'turkey', seat: state.cur, n, run, bonus, total });
}

/**
 * Runs after playDart has stored the pins left and counted the dart, and relies on both.
 */
function closeFrame(state: LanesState, bowler: Bowler): void {
  const { cur: seat, frame: number, framesEach, players } = state;
  const down = ALL.length - state.standing.length;
  // The dart count is already raised, so a rack cleared by the first dart reads KINDS[0], a
  // strike. Pins left standing make the frame open, worth one point a pin.
  const kind = state.standing.length ? 'open' : (KINDS[state.dart - 1] ?? 'open');
  const score = kind === 'open' ? down : POINTS[kind];
  const frame: Frame = { darts: state.frameDarts, down, kind, score };
  bowler.frames.push(frame);
  bowler.total += score;
  if (kind !== 'open') bowler[`${kind}s`]++;
  // Told before countRun adds a bonus: a third opening strike reports 90 here, and the turkey
  // event then reports 100.
  state.events.push({ t: 'result', seat, frame: number, kind, score, down, total: bowler.total });
  countRun(state, bowler, frame);
  // Comes after countRun, so that the total told with a perfect game includes the last bonus.
  if (bowler.frames.length === framesEach && bowler.strikes === framesEach) {
    bowler.perfect = true;
    state.events.push({ t: 'perfect', seat, total: bowler.total });
  }
  state.vid++;
  setRack(state);

  const next = (seat + 1) % players.length;
  // The frame number rises when the turn comes back to seat 0: of three players, seat 2 in frame 4
  // hands over to seat 0 in frame 5.
  const nextFrame = next === 0 ? number + 1 : number;
  if (nextFrame > framesEach) {
    finish(state);
    return;
  }
  state.cur = next;
  state.frame = nextFrame;
  state.events.push({ t: 'frame', seat: next, frame: nextFrame });
}

function playDart(state: LanesState, bowler: Bowler, thrown: unknown): void {
  const hit = knock(state.standing, thrown, { lucky: state.lucky, bumper: bowler.bumpers });
  const { label, lucky, fallen } = hit;
  const count = fallen.length;
  const standing = state.standing.filter((pin) => !fallen.includes(pin));
  // The dart isn't counted yet, hence the + 1. A frame ends with an empty rack or with the last
  // dart of the visit.
  const ends = !standing.length || state.dart + 1 === VISIT_DARTS;
  state.standing = standing;
  state.dart++;
  state.frameDarts.push({ label, count, lucky });
  state.last = { seat: state.cur, label, count };
  state.events.push({ t: 'roll', seat: state.cur, dart: state.dart, ...hit, count, standing, ends });
  if (ends) closeFrame(state, bowler);
}

function rollOffDart(state: LanesState, bowler: Bowler, thrown: unknown): void {
  const { cur: seat, rolloff } = state;
  if (!rolloff) return;
  const hit = knock(ALL, thrown, { lucky: state.lucky, bumper: bowler.bumpers });
  const count = hit.fallen.length;
  // Everyone in the roll-off throws one dart at a full rack; state.standing is neither read nor
  // changed.
  const standing = ALL.filter((pin) => !hit.fallen.includes(pin));
  rolloff.vals[seat] = count;
  state.last = { seat, label: hit.label, count, rolloff: true };
  state.events.push({ t: 'roll', seat, ...hit, count, standing, rolloff: true });
  state.vid++;

  // Compared with undefined because 0 pins is a valid throw, and its thrower must not be asked
  // again.
  const next = rolloff.seats.find((waiting) => rolloff.vals[waiting] === undefined);
  if (next !== undefined) {
    giveRollOff(state, next);
    return;
  }
  rolloff.rounds.push(rolloff.vals);
  const pins = Math.max(...rolloff.seats.map((each) => rolloff.vals[each] ?? 0));
  // Those with the most pins stay in: 6, 6 and 3 send the first two into another round, while 6, 4
  // and 3 end it.
  const level = rolloff.seats.filter((each) => rolloff.vals[each] === pins);
  const [first = 0] = level;
  if (level.length === 1) {
    win(state, first, 'rolloff');
    return;
  }
  rolloff.seats = level;
  // A new object, since the round just stored in rounds is the old one.
  rolloff.vals = {};
  state.events.push({ t: 'level', pins, seats: level });
  giveRollOff(state, first);
}

function init({ players, opts, seed }: GameConfig): LanesState {
  // With no players at all, one nameless seat is made, so that seat 0 exists for the code that
  // reads it. Players past the sixth are left out.
  const seated = players.length ? players.slice(0, MOST_PLAYERS) : [{ name: '', color: '' }];
  // Either 'all' or the number of one seat, counted from 1: '2' gives bumpers to seat 1.
  const { bumpers } = opts;
  return {
    game: 'thunder-lanes',
    seed: seed >>> 0 || 1,
    solo: seated.length === 1,
    lucky: isOn(opts.lucky),
    turkeyBonus: isOn(opts.turkeyBonus, false),
    pinNumbers: isOn(opts.pinNumbers),
    framesEach: readFrames(opts.frames, seated.length),
    players: seated.map(({ name, color }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      frames: [],
      total: 0,
      strikes: 0,
      spares: 0,
      sweeps: 0,
      turkeys: 0,
      run: 0,
      bumpers: bumpers === 'all' || Number(bumpers) === seat + 1,
      perfect: false,
    })),
    cur: 0,
    frame: 1,
    dart: 0,
    standing: [...ALL],
    frameDarts: [],
    phase: 'play',
    rolloff: null,
    vid: 0,
    winner: null,
    how: null,
    rank: [],
    over: false,
    last: null,
    events: [{ t: 'start' }, { t: 'frame', seat: 0, frame: 1 }],
  };
}

function reduce(before: LanesState, action: GameAction): LanesState {
  // Other actions, and darts after the end, give back the very same object.
  if (before.over || action.type !== 'dart') return before;
  // Events are emptied before cloning, so a state carries just those of its own step.
  const state = LabCommon.clone<LanesState>({ ...before, events: [] });
  const bowler = state.players[state.cur] as Bowler;
  // The phase is read before the dart counts: the dart that ties the match is still played as a
  // frame dart, and the next one is the first of the roll-off.
  (state.phase === 'rolloff' ? rollOffDart : playDart)(state, bowler, action.dart);
  return state;
}

export const ThunderLanesLogic = { init, reduce } satisfies Logic<LanesState>;
