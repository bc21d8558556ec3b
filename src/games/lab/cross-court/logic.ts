/*
 * Holds the rules as a pure step from one state to the next. Each dart goes to a copy of the
 * state, first to the serve or the return, and from there either on as a shot or to winPoint,
 * which scores, checks for the end and sets up the next serve. In solo, Vudur answers within the
 * same step. Along the way events are added in the order in which they happen, and they describe
 * that step alone.
 */
import { BULL } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import { aimOf, ballOn, finalWidth, LEVELS, MIDDLE, opposite, otherOf, sideOf, VUDUR, WIDTHS } from './court';
import type { CourtEvent, CourtState, Level, PointBy, Side, TennisPlayer } from './state';

const SHOT_NAME = { single: 'DRIVE', line: 'SMASH', middle: 'DOWN THE MIDDLE' };

const MOST_PLAYERS = 6;
const MOST_FAULTS = 2;
/**
 * These apply when an option is absent or unusable. A holdLimit of 0 is a valid choice and means
 * that the winner may stay on for good.
 */
const USUAL = { holdLimit: 3, longShot: 7 };
const LONG_SHOTS = [5, 7, 9];
/** Win by two goes on until somebody is so far past the target. */
const LONGEST_DEUCE = 3;

const autoTarget = (players: number): number => (players <= 2 ? 7 : players <= 4 ? 5 : 4);

/**
 * Any number on the board is a good serve, whatever the multiplier. The bull passes too, but
 * serveDart has dealt with the bullseye by then, so here it stands for the outer ring.
 */
const isServed = ({ segment, multiplier }: LabDart): boolean =>
  multiplier > 0 && (segment === BULL || LabCommon.idx(segment) >= 0);
/**
 * The bull is left out because a bullseye may carry a multiplier of 2 without being a double on
 * the line.
 */
const isLine = ({ segment, multiplier }: LabDart): boolean => segment !== BULL && multiplier > 1;

// From here on, functions change the step's own copy of the state.

const playerAt = (state: CourtState, seat: number): TennisPlayer | undefined => state.players[seat];
const placeOf = (state: CourtState, seat: number) => ({ side: sideOf(state, seat), seat });

/**
 * Vudur's seat has no entry among the players, so its figures are silently skipped.
 */
function count(state: CourtState, seat: number, figure: 'aces' | 'winners' | 'smashes' | 'dfs'): void {
  const player = playerAt(state, seat);
  if (player) player[figure]++;
}

/**
 * The vid goes up for a second serve too, which makes it a new visit although the same player
 * throws.
 */
function getReady(state: CourtState, second = false): void {
  state.vid++;
  state.cur = state.server;
  state.events.push({ t: 'ready', ...placeOf(state, state.server), second });
}

/** The ball is on its way: the next shot of the rally is thrown by its receiver. */
function send(state: CourtState, target: number, width: number, toSide: Side) {
  // The ball and the phase change here, so callers that need the old phase must read it first. The
  // labels are a copy, which keeps the event apart from the zone in the state.
  state.ball = ballOn(target, width);
  state.phase = 'return';
  return { T: target, width, labels: [...state.ball.zone], aim: aimOf(target), shot: state.shot, toSide };
}

function passTo(state: CourtState, seat: number): void {
  state.cur = seat;
  state.vid++;
}

/** Whoever was on court stays on their side. */
function fillCourt(state: CourtState, seats: readonly [holder: number, challenger: number]): void {
  // Seats that leave become null, and newcomers fill the gaps from side 0 upwards. Going from
  // court [0, 1] to holder 2 and challenger 1 leaves 1 where it is and puts 2 on side 0.
  const court = state.court.map((seat) => (seats.includes(seat) ? seat : null));
  const entered: CourtEvent[] = [];
  for (const [index, seat] of seats.entries()) {
    if (court.includes(seat)) continue;
    const side: Side = court[0] === null ? 0 : 1;
    court[side] = seat;
    entered.push({ t: 'enter', side, seat, role: index ? 'challenger' : 'holder' });
  }
  state.court = court as CourtState['court'];
  state.events.push(...entered);
}

/**
 * The loser joins the line before anybody is taken from it, and a winner who steps off joins
 * behind the loser. With line [2], a limit of 3 and seat 0 beating seat 1 for the third time, the
 * line grows to [2, 1, 0]; then 2 becomes holder, 1 challenger, and [0] is left.
 */
function nextOnCourt(state: CourtState, winner: number, loser: number): void {
  const champion = playerAt(state, winner);
  const run = champion ? ++champion.run : 0;
  state.line.push(loser);
  const stepsOff = state.holdLimit > 0 && run >= state.holdLimit;
  if (stepsOff) {
    state.line.push(winner);
    state.events.push({ t: 'stepOff', seat: winner, run });
  }
  state.holder = stepsOff ? (state.line.shift() ?? winner) : winner;
  state.challenger = state.line.shift() ?? loser;
  // Only those who come in start again from zero. A holder who stays keeps the run, and one who
  // steps off keeps it until the next time on court.
  for (const seat of stepsOff ? [state.holder, state.challenger] : [state.challenger]) {
    const player = playerAt(state, seat);
    if (player) player.run = 0;
  }
  fillCourt(state, [state.holder, state.challenger]);
  state.server = state.challenger;
  state.receiver = state.holder;
}

/**
 * Reaching the target is enough outside a duel with winBy2. There, with a target of 7, 7-6 goes
 * on, 8-6 wins, and 10-9 wins because it is three past the target.
 */
function wins({ mode, winBy2, target }: CourtState, points: number, others: number): boolean {
  if (points < target) return false;
  return mode !== 'duel' || !winBy2 || points - others >= 2 || points >= target + LONGEST_DEUCE;
}

/**
 * Loser and rally length are read first, since the reset clears the shot count and nextOnCourt may
 * replace both seats. The score is taken after the point is added and before anybody changes, so
 * it belongs to the two who played.
 */
function winPoint(state: CourtState, winner: number, why: PointBy): void {
  const loser = otherOf(state, winner);
  const { shot: shots } = state;
  const pointsOf = (seat: number) => (seat === VUDUR ? state.vudur.pts : (playerAt(state, seat)?.pts ?? 0));

  const scorer = winner === VUDUR ? state.vudur : playerAt(state, winner);
  if (scorer) scorer.pts++;
  for (const seat of state.court) {
    const player = playerAt(state, seat);
    if (player) player.best = Math.max(player.best, shots);
  }
  state.longest = Math.max(state.longest, shots);
  state.played++;
  Object.assign(state, { ball: null, phase: 'serve', faults: 0, shot: 0, mine: 0, vudurRet: 0 });
  const score: [number, number] = [pointsOf(state.court[0]), pointsOf(state.court[1])];
  state.events.push({ t: 'point', ...placeOf(state, winner), loser, why, shots, score });

  if (wins(state, pointsOf(winner), pointsOf(loser))) {
    // A win by Vudur leaves winner at -1, but cur must stay a real seat, so it falls back to 0.
    Object.assign(state, { over: true, winner, cur: Math.max(0, winner) });
    state.events.push({ t: 'match', ...placeOf(state, winner) });
    return;
  }
  if (state.mode === 'duel') {
    // The serve changes hands after every second point: played 0 and 1 give seat 0, 2 and 3 give
    // seat 1, 4 gives seat 0 again. This relies on played having been raised already.
    const server = Math.floor(state.played / 2) % 2;
    if (server !== state.server) state.events.push({ t: 'serveChange', seat: server });
    state.server = server;
    state.receiver = 1 - server;
  } else if (state.mode === 'wso') nextOnCourt(state, winner, loser);
  getReady(state);
}

/** Vudur reaches every serve. A smash is too much for it, and so is a long rally. */
function vudurTurn(state: CourtState, line: boolean): void {
  const { mine, shot } = state;
  // Mine counts the player's own shots, the serve included. With N at 4 the fourth one breaks the
  // machine, and a smash does so at once.
  if (line || mine >= state.N) {
    state.events.push(line ? { t: 'breakdown', why: 'reach', shot } : { t: 'breakdown', why: 'tired', shot, n: mine });
    winPoint(state, 0, line ? 'beaten' : 'breakdown');
    return;
  }
  const n = ++state.vudurRet;
  state.shot++;
  // The answer keeps the number that the player's shot was sent to. After a serve on 3 that is 20,
  // 5 wide the first time and 3 wide from the second answer on.
  const sent = send(state, state.ball?.T ?? MIDDLE, n === 1 ? WIDTHS.single : WIDTHS.line, 0);
  state.events.push({ t: 'vudur', side: 1, quality: n === 1 ? 3 : 2, n, ...sent });
  passTo(state, 0);
}

/** A dart that is in, as a serve or as a return. */
function playShot(state: CourtState, dart: LabDart): void {
  // The phase is kept from before the shot, because send sets it to return even for a serve.
  const { cur: seat, phase } = state;
  const receiver = otherOf(state, seat);
  const line = isLine(dart);
  const middle = dart.segment === BULL;
  // The count goes up before the width is worked out and the ball is sent, as both use the number
  // of this shot.
  state.shot++;
  if (state.mode === 'solo') state.mine++;
  const target = middle ? MIDDLE : opposite(dart.segment);
  const width = finalWidth(state, state.shot, line ? WIDTHS.line : WIDTHS.single, receiver);
  const place = placeOf(state, seat);
  const shot = {
    ...place,
    hit: dart.segment,
    mult: dart.multiplier,
    middle,
    line,
    ...send(state, target, width, place.side === 0 ? 1 : 0),
  };
  if (phase === 'serve') state.events.push({ t: 'serve', ...shot });
  else {
    if (line) count(state, seat, 'smashes');
    const name = SHOT_NAME[line ? 'line' : middle ? 'middle' : 'single'];
    state.events.push({ t: 'return', quality: line ? 1 : 2, name, ...shot });
    // Equality makes the event come once in a rally, on the shot that reaches the limit and not on
    // those after it.
    if (state.mode !== 'solo' && state.shot === state.longShot) {
      state.events.push({ t: 'longRally', shot: state.shot });
    }
  }
  // A double or treble as a serve narrows nothing for Vudur and does not beat it; only a line shot
  // in the return does.
  if (state.mode === 'solo') vudurTurn(state, line && phase === 'return');
  else passTo(state, receiver);
}

function serveDart(state: CourtState, dart: LabDart): void {
  const { server } = state;
  const place = placeOf(state, server);
  // The bullseye has to be tested first, since isServed would accept it and turn an ace into an
  // ordinary serve.
  if (LabCommon.isBull(dart)) {
    count(state, server, 'aces');
    state.events.push({ t: 'ace', ...place });
    winPoint(state, server, 'ace');
  } else if (isServed(dart)) playShot(state, dart);
  else {
    // The first fault gives another try. The second reaches MOST_FAULTS and hands the point to the
    // receiver, and winPoint then clears the count.
    state.faults++;
    state.events.push({ t: 'fault', ...place, n: state.faults });
    if (state.faults < MOST_FAULTS) getReady(state, true);
    else {
      count(state, server, 'dfs');
      state.events.push({ t: 'doubleFault', ...place });
      winPoint(state, otherOf(state, server), 'df');
    }
  }
}

/**
 * A return is in with any multiplier as long as its number lies in the zone, and the outer bull is
 * in wherever the zone is. With the ball on 20 and 5 wide, T5 counts and S6 loses the point.
 */
function returnDart(state: CourtState, dart: LabDart): void {
  const { cur: seat, ball } = state;
  const place = placeOf(state, seat);
  if (LabCommon.isBull(dart)) {
    count(state, seat, 'winners');
    state.events.push({ t: 'winner', ...place, dart: 1 });
    winPoint(state, seat, 'winner');
  } else if (LabCommon.isOuterBull(dart) || (dart.multiplier && ball?.zone.includes(dart.segment))) {
    playShot(state, dart);
  } else {
    state.events.push({ t: 'waste', ...place, dart: 1, left: 0 }, { t: 'miss', ...place });
    winPoint(state, otherOf(state, seat), 'miss');
  }
}

/** Options may come from a launch with any value, or none. */
function whole(option: unknown, usual: number): number {
  // Number would turn an empty string or null into 0, which for holdLimit means no limit. NaN
  // fails both comparisons below and so leads to the usual value; 3.7 becomes 3, and 100 is
  // refused.
  const value = option === '' || option === null ? Number.NaN : Number(option);
  return value >= 0 && value < 100 ? Math.floor(value) : usual;
}

function readOptions(opts: GameConfig['opts'], players: number) {
  // Comparing with the listed keys, and not looking the option up directly, keeps inherited names
  // from passing as levels.
  const level = (Object.keys(LEVELS) as Level[]).find((key) => key === opts.vudur) ?? 'normal';
  const longShot = whole(opts.long, USUAL.longShot);
  // A target of 0 counts as not given and is replaced by one that suits the number of players.
  return {
    target: whole(opts.target, 0) || autoTarget(players),
    winBy2: players === 2 && isOn(opts.winBy2, false),
    holdLimit: whole(opts.holder, USUAL.holdLimit),
    level,
    N: LEVELS[level].n,
    longShot: LONG_SHOTS.includes(longShot) ? longShot : USUAL.longShot,
    wide: String(opts.wide ?? 'off'),
  };
}

function init(config?: Partial<GameConfig>): CourtState {
  const { players = [], opts = {}, seed = 0 } = config ?? {};
  // Without any players a single unnamed entry stands in, so there is a seat 0 in all cases.
  // Entries past the sixth are dropped.
  const entries: Partial<GameConfig['players'][number]>[] = players.length ? players.slice(0, MOST_PLAYERS) : [{}];
  // One entry picks solo and two pick duel; a larger count runs off the end of the pair and falls
  // through to wso.
  const mode = (['solo', 'duel'] as const)[entries.length - 1] ?? 'wso';
  const other = mode === 'solo' ? VUDUR : 1;
  const server = mode === 'wso' ? 1 : 0;
  const state: CourtState = {
    seed: seed >>> 0 || 1,
    mode,
    players: entries.map(({ name, color }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      pts: 0,
      run: 0,
      aces: 0,
      winners: 0,
      smashes: 0,
      dfs: 0,
      best: 0,
    })),
    ...readOptions(opts, entries.length),
    vudur: { pts: 0 },
    court: [0, other],
    line: [...entries.keys()].slice(2),
    holder: 0,
    challenger: other,
    server,
    receiver: server ? 0 : other,
    cur: server,
    phase: 'serve',
    faults: 0,
    ball: null,
    shot: 0,
    mine: 0,
    vudurRet: 0,
    vid: 0,
    played: 0,
    longest: 0,
    over: false,
    winner: null,
    events: [{ t: 'start', mode }],
  };
  // The event needs the side of the server, which is read from the finished state, so it cannot be
  // part of the literal above.
  state.events.push({ t: 'ready', ...placeOf(state, server), second: false });
  return state;
}

function reduce(before: CourtState, { type, dart }: GameAction): CourtState {
  if (before.over || type !== 'dart') return before;
  // Events are emptied before the copy is made, so those of the step before are neither copied nor
  // reported again.
  const state = LabCommon.clone<CourtState>({ ...before, events: [] });
  const thrown = LabCommon.norm(dart);
  if (state.phase === 'serve') serveDart(state, thrown);
  else returnDart(state, thrown);
  return state;
}

export const CrossCourtLogic = { init, reduce } satisfies Logic<CourtState>;
