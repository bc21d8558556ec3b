/*
 * Holds the rules of a battle in which players take visits of darts against one beastie. init
 * builds the state and settles or opens the choice of roles. reduce copies the state, lets one
 * action change the copy and records what happened as events in order. A dart runs through score
 * and playDart; the last one of a visit leads to endVisit, where the beastie attacks, the spots
 * move and the next player comes up. Weak points and the Stomp Zone are kept as positions round
 * the board, not as numbers.
 */
import { BULL, MISS, VISIT_DARTS } from '../../../common/dart';
import { numberOf, oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { type Award, awardsFor } from '../kit/awards';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import type { BeastieState, DartKind, Difficulty, Role } from './state';

/**
 * The fixed traits of one opponent. The state keeps just an index into the list, so these are
 * looked up whenever a turn needs them.
 */
interface Beastie {
  key: string;
  name: string;
  short: string;
  blurb: string;
  /** Weak points, the positions between them, and how far they move after its turn: anticlockwise below 0. */
  weak: number;
  gap: number;
  move: number;
  /** The Stomp Zone's width in numbers. */
  stomp: number;
  /** Every so many turns are Big Belches. */
  belch: number;
  /**
   * Hearts taken by a plain hit, before temper, Big Belch and a long battle add to it.
   */
  attack: number;
  /**
   * Health won back after each of its turns, 0 for none.
   */
  regrow: number;
}

const USUAL = { weak: 3, gap: 7, move: 3, stomp: 5, belch: 5, attack: 1, regrow: 0 };

/**
 * USUAL is spread first so that the fields after it win. The order matters, as the index is what a
 * state stores.
 */
export const BEASTIES: readonly Beastie[] = [
  {
    ...USUAL,
    key: 'wobblegob',
    name: 'The Wobblegob',
    short: 'Wobblegob',
    blurb: 'A giant jelly toad sitting on the village fete.',
  },
  {
    ...USUAL,
    key: 'goose',
    name: 'Sir Pecksalot',
    short: 'Sir Pecksalot',
    blurb: 'Weak points jump 5; a narrow Stomp Zone.',
    move: 5,
    stomp: 3,
  },
  {
    ...USUAL,
    key: 'cheese',
    name: 'Mouldilocks',
    short: 'Mouldilocks',
    blurb: '4 weak points; regrows 2 health every turn.',
    weak: 4,
    gap: 5,
    regrow: 2,
  },
  {
    ...USUAL,
    key: 'bin',
    name: 'The Bin Dragon',
    short: 'Bin Dragon',
    blurb: 'Big Belch every 3rd turn.',
    belch: 3,
  },
  {
    ...USUAL,
    key: 'cat',
    name: 'Gran’s Enormous Cat',
    short: 'Enormous Cat',
    blurb: 'Weak points creep anticlockwise; hits for 2.',
    move: -3,
    attack: 2,
  },
];

/** Also the order in which equals are dealt out. */
export const ROLES: readonly Role[] = ['basher', 'mender', 'warden', 'lookout'];
export const ROLE: Record<Role, { name: string; hint: string; color: string }> = {
  basher: { name: 'Basher', hint: 'All your damage is doubled', color: '#ff4b3e' },
  mender: { name: 'Mender', hint: 'Any dart on the board heals 1 heart', color: '#ffd400' },
  warden: { name: 'Warden', hint: 'Stomp Zone or either bull: +1 block token', color: '#3d7cff' },
  lookout: { name: 'Lookout', hint: 'Mark plain numbers as sore spots for the next player', color: '#c77dff' },
};

/**
 * Tokens in store for the whole team together, not for each Warden.
 */
export const MAX_BLOCKS = 3;
const MOST_MARKS = 3;
const HEARTS = [10, 12, 15];
const USUAL_HEARTS = 12;
const HEALTH: Record<Difficulty, number> = { easy: 30, normal: 40, hard: 50 };
const HEALTH_PER_PLAYER = 5;
const STOMP_MOVE = 7;
const BELCH_EXTRA = 2;
/** From the turn after this one, each hits harder than the one before. */
const PATIENT_TURNS = 24;

/**
 * The second remainder is for positions below 0: -3 % 20 is -3 in JavaScript, and adding 20 gives
 * 17.
 */
const wrapped = (position: number): number =>
  ((position % LabCommon.ORDER.length) + LabCommon.ORDER.length) % LabCommon.ORDER.length;
const numberAt = (position: number): number => LabCommon.ORDER[wrapped(position)] ?? 0;

/**
 * An index outside the list falls back to the first beastie.
 */
export const beastieOf = ({ beastie }: Pick<BeastieState, 'beastie'>): Beastie =>
  (BEASTIES[beastie] ?? BEASTIES[0]) as Beastie;

/**
 * Four players on normal face 40 + 5 × 4 = 60.
 */
const startHp = (difficulty: Difficulty, players: number): number => HEALTH[difficulty] + HEALTH_PER_PLAYER * players;
/**
 * Eight hearts or more earn 3 stars, four to seven earn 2, fewer earn 1.
 */
export const stars = (hearts: number): number => (hearts >= 8 ? 3 : hearts >= 4 ? 2 : 1);
/**
 * Each visit costs 10 points of a bonus of 500, which is used up at 50 visits and cannot go below
 * 0.
 */
export const teamScore = (hearts: number, visits: number): number => 100 * hearts + Math.max(0, 500 - 10 * visits);

export const weakNums = ({ weak }: BeastieState): number[] => weak.map(numberAt);

/** From its anticlockwise end. */
export const stompNums = ({ stompC, stompW }: BeastieState): number[] => {
  // The zone reaches equally far to both sides of its middle, so the width has to be odd: 5 gives
  // -2 to 2, while 4 would give five numbers as well.
  const reach = Math.floor(stompW / 2);
  return range(-reach, reach).map((step) => numberAt(stompC + step));
};

/**
 * Neighbours of weak points alone; a sore spot has none that count. Numbers that are weak or sore
 * themselves are left out, as they pay more.
 */
export function neighbourNums(state: BeastieState): number[] {
  const taken = [...weakNums(state), ...state.sore];
  const beside = weakNums(state).flatMap(LabCommon.neighbours);
  return [...new Set(beside)].filter((number) => !taken.includes(number));
}

/**
 * Cross from half health down, with the half rounded down: at 55 the limit is 27.
 */
const enragedNow = ({ hp, maxHp }: BeastieState): boolean => hp <= Math.floor(maxHp / 2);
const belches = (state: BeastieState, turn: number): boolean => turn % beastieOf(state).belch === 0;
/**
 * The state's turn counts the turns already taken, so the coming one is turn + 1.
 */
export const belchNext = (state: BeastieState): boolean => belches(state, state.turn + 1);

/**
 * The 25th turn of a beastie with the usual numbers, still calm, comes to 1 + 0 + 2 + 1 = 4.
 */
const attackFor = ({ attack, belch }: Beastie, turn: number, enraged: boolean): number =>
  attack + Number(enraged) + (turn % belch === 0 ? BELCH_EXTRA : 0) + Math.max(0, turn - PATIENT_TURNS);

/**
 * A forecast from the present health and stun. It leaves out the blocks, which may still take some
 * of it.
 */
export const nextAttack = (state: BeastieState): number =>
  state.stunned ? 0 : attackFor(beastieOf(state), state.turn + 1, enragedNow(state));

export const roleCount = ({ players }: BeastieState, role: Role): number =>
  players.filter((player) => player.role === role).length;

/** The role that fewest hold. The cap always leaves one open. */
function autoRole(state: BeastieState): Role {
  // The cap is a third of the players rounded up and there are four roles, so the places outnumber
  // the players and the role with fewest holders has room.
  const fewest = Math.min(...ROLES.map((role) => roleCount(state, role)));
  return ROLES.find((role) => roleCount(state, role) === fewest) ?? 'basher';
}

/**
 * What one dart is worth before it is applied. dmg may exceed the health left; playDart cuts it
 * down.
 */
interface Effect {
  kind: DartKind;
  dmg: number;
  crit: boolean;
  stun: boolean;
  heal: number;
  block: boolean;
  mark: number | null;
}

function damageOf(state: BeastieState, dart: LabDart): Pick<Effect, 'kind' | 'dmg' | 'crit'> {
  const { segment, multiplier } = dart;
  // Comes before the test for the plain bull, since both share the segment.
  if (LabCommon.isBull(dart)) return { kind: 'bullseye', dmg: 6, crit: true };
  if (segment === BULL) return { kind: 'bull', dmg: 3, crit: true };
  const weak = weakNums(state).includes(segment);
  // A number that is both weak and sore counts as weak and pays once, 2 × the multiplier.
  if (weak || state.sore.includes(segment)) {
    return { kind: weak ? 'weak' : 'sore', dmg: 2 * multiplier, crit: multiplier === 3 };
  }
  if (neighbourNums(state).includes(segment)) return { kind: 'nudge', dmg: 1, crit: false };
  return { kind: 'plain', dmg: 0, crit: false };
}

/** What a dart would do. */
export function score(state: BeastieState, seat: number, dart: LabDart): Effect {
  // Changes nothing in the state. A miss gets these empty gifts and leaves early, so it cannot
  // heal, block or mark.
  const nothing = { stun: false, heal: 0, block: false, mark: null };
  if (LabCommon.isMiss(dart)) return { kind: 'miss', dmg: 0, crit: false, ...nothing };
  const { segment } = dart;
  const { kind, dmg, crit } = damageOf(state, dart);
  const role = state.players[seat]?.role;
  const guards = segment === BULL || stompNums(state).includes(segment);
  // Weak points, sore spots and bulls cannot be marked, nor can a number twice, and three marks
  // fill a visit.
  const marks =
    (kind === 'plain' || kind === 'nudge') && !state.marked.includes(segment) && state.marked.length < MOST_MARKS;
  return {
    kind,
    dmg: role === 'basher' ? 2 * dmg : dmg,
    crit,
    stun: kind === 'bullseye',
    heal: role === 'mender' && !state.lastStand && state.hearts < state.heartsMax ? 1 : 0,
    block: role === 'warden' && guards && state.blocks.length < MAX_BLOCKS,
    mark: role === 'lookout' && marks ? segment : null,
  };
}

export const awards = ({ players }: BeastieState): Award[] =>
  awardsFor(players, [
    ['Biggest Wallop', 'most damage in one visit', 'bestVisit'],
    ['Team Medic', 'most hearts healed', 'healed'],
    ['Brick Wall', 'most damage blocked', 'blocked'],
    ['Eagle Eye', 'most sore spots hit', 'eagle'],
  ]);

/**
 * The draw is made just when the options name no position, so a named start leaves the random
 * source where it was. The result is a position, not a number: 0 puts the first weak point on 20.
 */
function firstPosition({ start, seedPos }: GameConfig['opts'], draw: () => number): number {
  const named = start === 'fixed' ? numberOf(seedPos) : numberOf(start);
  return wrapped(Math.floor(named ?? draw()));
}

// From here on, functions change the step's own copy of the state.

function giveRole(state: BeastieState, seat: number, role: Role, auto: boolean): void {
  const player = state.players[seat];
  if (!player) return;
  player.role = role;
  // The auto key is absent, not false, when a person chose.
  state.events.push({ t: 'pick', seat, role, ...(auto && { auto }) });
}

/** Whoever has no role yet is given one, and the battle begins. */
function begin(state: BeastieState): void {
  // Roles are given seat by seat, as autoRole counts the holders anew after each gift.
  for (const [seat, { role }] of state.players.entries()) if (!role) giveRole(state, seat, autoRole(state), true);
  Object.assign(state, { pick: -1, phase: 'play' });
  state.events.push({ t: 'begin' });
}

/** People choose one after another; computers take what is left. */
function passPick(state: BeastieState): void {
  // Looks from seat 0 each time, so an earlier person who was passed over still gets a turn to
  // choose. When no person is left, begin serves the computers.
  const next = state.players.findIndex(({ role, cpu }) => !role && !cpu);
  if (next < 0) begin(state);
  else state.pick = next;
}

function pickRole(state: BeastieState, { role: wanted, seat = state.pick }: GameAction): boolean {
  const role = oneOf(wanted, ROLES);
  // The seat comes with the action and may be anything: it must be a number, exist and still be
  // without a role. These refusals come before the first change.
  if (!role || typeof seat !== 'number' || !state.players[seat] || state.players[seat]?.role) return false;
  if (roleCount(state, role) >= state.roleCap) return false;
  giveRole(state, seat, role, false);
  passPick(state);
  return true;
}

/**
 * Tells of a change of temper, not of the temper itself. The first outburst is flagged before
 * crossShown is set; after the other order it would not count as the first.
 */
function checkTemper(state: BeastieState): void {
  const on = enragedNow(state);
  if (on === state.enraged) return;
  state.enraged = on;
  state.events.push(on ? { t: 'enrage', on, first: !state.crossShown } : { t: 'enrage', on });
  state.crossShown ||= on;
}

/**
 * Called at a regular end and by win, so a winning visit counts even when it is cut short.
 */
function closeVisit(state: BeastieState): void {
  const thrower = state.players[state.cur];
  if (thrower) thrower.bestVisit = Math.max(thrower.bestVisit, state.visitDmg);
  state.visits++;
}

function beastieTurn(state: BeastieState): void {
  const { stunned } = state;
  // Raised before the attack is worked out, so the first turn is 1 and Big Belches fall on
  // multiples. A stunned turn counts as well.
  const turn = ++state.turn;
  const cross = enragedNow(state);
  const attack = stunned ? 0 : attackFor(beastieOf(state), turn, cross);
  // Takes the oldest tokens, at most one for each heart of the attack, and credits the seat stored
  // in each. Against 3 with two tokens, both go and one heart is lost. An attack of 0 spends none.
  const spent = state.blocks.splice(0, attack);
  for (const seat of spent) {
    const warden = state.players[seat];
    if (warden) warden.blocked++;
  }
  // Capped at the hearts left, so the count stops at 0, which endVisit then looks for.
  const lost = Math.min(state.hearts, attack - spent.length);
  state.hearts -= lost;
  state.stunned = false;
  state.events.push({
    t: 'beastie',
    turn,
    attack,
    belch: belches(state, turn),
    enraged: cross,
    stunned,
    blocked: spent.length,
    lost,
    hearts: state.hearts,
    blocks: state.blocks.length,
  });
}

function moveSpots(state: BeastieState): void {
  // The new values are read before any is assigned, so the marks pass to sore before being
  // emptied. Sore spots of the visit just ended are dropped, which is why they last for one visit.
  Object.assign(state, { sore: state.marked, soreBy: state.markedBy, marked: [], markedBy: {}, soreHitDone: [] });
  state.weak = state.weak.map((position) => wrapped(position + beastieOf(state).move));
  state.stompC = wrapped(state.stompC + STOMP_MOVE);
  state.events.push({ t: 'move', weak: weakNums(state), stomp: stompNums(state), sore: [...state.sore] });
}

function regrow(state: BeastieState): void {
  // Stops at full health: with 59 of 60 a regrowth of 2 adds 1. Beasties without regrowth leave at
  // the next line.
  const amount = Math.min(beastieOf(state).regrow, state.maxHp - state.hp);
  if (amount <= 0) return;
  state.hp += amount;
  state.events.push({ t: 'regrow', amount, hp: state.hp });
}

function endVisit(state: BeastieState): void {
  closeVisit(state);
  // The Last Stand is a single visit. Coming here with it set means that the beastie has outlasted
  // it.
  if (state.lastStand) {
    Object.assign(state, { over: true, phase: 'over' });
    state.events.push({ t: 'lose', hp: state.hp });
    return;
  }
  // The order counts: the attack uses the temper before regrowing, the spots move for the next
  // thrower, and the temper is judged again after regrowing, which can calm the beastie.
  beastieTurn(state);
  moveSpots(state);
  regrow(state);
  checkTemper(state);
  state.cur = (state.cur + 1) % state.n;
  state.dart = state.visitDmg = 0;
  // Checked after cur has moved on, so the Last Stand belongs to the next player.
  if (state.hearts === 0) {
    state.lastStand = true;
    state.events.push({ t: 'laststand', seat: state.cur });
  }
  state.events.push({ t: 'turn', seat: state.cur });
}

function win(state: BeastieState): void {
  // Has to run before visits is read, so that the score includes this visit. A win in the Last
  // Stand at the first visit scores 0 + 490.
  closeVisit(state);
  const { hearts, visits, lastStand } = state;
  const won = { stars: lastStand ? 1 : stars(hearts), score: teamScore(hearts, visits) };
  Object.assign(state, { over: true, phase: 'over', won: true, ...won });
  state.events.push({ t: 'win', ...won });
}

function playDart(state: BeastieState, dart: LabDart): void {
  const { cur: seat } = state;
  const thrower = state.players[seat];
  if (!thrower) return;
  // Worked out in full before anything changes, so damage, heal, block and mark all judge the same
  // state.
  const { kind, dmg: blow, crit, heal, block, mark, stun } = score(state, seat, dart);
  // Overkill does not count: a blow of 12 against 5 health adds 5 to the thrower and brings the
  // beastie to exactly 0.
  const dmg = Math.min(blow, state.hp);
  const { segment } = dart;
  // The Lookout who marked the number gets the credit, not the thrower, and once a visit for each
  // spot, however often it is hit.
  const marker = state.soreBy[segment];
  if (marker !== undefined && state.sore.includes(segment) && !state.soreHitDone.includes(segment)) {
    state.soreHitDone.push(segment);
    const lookout = state.players[marker];
    if (lookout) lookout.eagle++;
  }
  state.hp -= dmg;
  state.visitDmg += dmg;
  thrower.dmg += dmg;
  state.hearts += heal;
  thrower.healed += heal;
  state.stunned ||= stun;
  // The token is the thrower's own seat, so beastieTurn can credit the right Warden later.
  if (block) state.blocks.push(seat);
  if (mark !== null) {
    state.marked.push(mark);
    state.markedBy[mark] = seat;
  }
  state.dart++;
  const label = LabCommon.label(dart);
  state.last = { seat, label, kind, dmg };
  // Carries the values after the dart. The two lists are copied, as later steps may go on changing
  // the state's own. number is null for a miss and for both bulls.
  state.events.push({
    t: 'dart',
    seat,
    role: thrower.role ?? 'basher',
    label,
    kind,
    dmg,
    crit,
    number: segment && segment !== BULL ? segment : null,
    heal,
    block,
    mark,
    stun,
    hp: state.hp,
    hearts: state.hearts,
    blocks: state.blocks.length,
    marked: [...state.marked],
    sore: [...state.sore],
  });
  // Comes before the temper and the end of the visit, so the winning dart brings no outburst and
  // no attack, even as the last of three.
  if (state.hp === 0) {
    win(state);
    return;
  }
  checkTemper(state);
  if (state.dart >= VISIT_DARTS) endVisit(state);
}

function init({ players, opts, seed }: GameConfig): BeastieState {
  const source = LabCommon.rng(seed >>> 0);
  const n = players.length;
  const difficulty = oneOf(opts.difficulty, ['easy', 'normal', 'hard']) ?? 'normal';
  // Fractions are cut off and indexes beyond the list are pulled to its nearest end; without a
  // number it is 0.
  const beastie = clamp(Math.floor(numberOf(opts.beastie) ?? 0), 0, BEASTIES.length - 1);
  const { weak, gap, stomp } = beastieOf({ beastie });
  // The first weak point's position, from which the others and the zone opposite are laid out: at
  // 0, with a gap of 7, the points are 0, 7 and 14 and the zone's middle is 10.
  const s = firstPosition(opts, () => source.int(LabCommon.ORDER.length));
  // A number of hearts that is not on the list is not rounded but replaced by 12.
  const hearts = oneOf(numberOf(opts.hearts), HEARTS) ?? USUAL_HEARTS;
  const hp = startHp(difficulty, n);
  const state: BeastieState = {
    players: players.map(({ name, color, cpu }, seat) => ({
      name: seatName(name, seat),
      color: color ?? null,
      cpu: !!cpu,
      role: null,
      dmg: 0,
      bestVisit: 0,
      healed: 0,
      blocked: 0,
      eagle: 0,
    })),
    n,
    roleCap: Math.ceil(n / 3),
    roleMode: opts.roles === 'auto' ? 'auto' : 'choose',
    glow: isOn(opts.glow),
    difficulty,
    beastie,
    s,
    group: typeof opts.group === 'string' ? opts.group : null,
    maxHp: hp,
    hp,
    heartsMax: hearts,
    hearts,
    blocks: [],
    weak: range(0, weak - 1).map((point) => wrapped(s + point * gap)),
    stompC: wrapped(s + LabCommon.ORDER.length / 2),
    stompW: stomp,
    sore: [],
    soreBy: {},
    soreHitDone: [],
    marked: [],
    markedBy: {},
    stunned: false,
    enraged: false,
    crossShown: false,
    turn: 0,
    phase: 'roles',
    pick: 0,
    cur: 0,
    dart: 0,
    visits: 0,
    visitDmg: 0,
    lastStand: false,
    over: false,
    won: false,
    stars: 0,
    score: 0,
    last: null,
    seed: source.seed(),
    events: [],
  };
  // Either way may begin the battle at once: passPick does so too when no person is playing.
  if (state.roleMode === 'auto') begin(state);
  else passPick(state);
  // Drops the events of roles dealt during set-up, so a fresh state reports at most the beginning.
  state.events = state.events.filter(({ t }) => t === 'begin');
  return state;
}

/** Gives up the rest of the visit. */
function skipVisit(state: BeastieState): void {
  const { visits } = state;
  // Plays real misses, so the beastie's turn and the Last Stand go their usual way. After one dart
  // thrown this adds two. It stops because the end of a visit raises visits.
  while (!state.over && state.visits === visits) playDart(state, MISS);
}

function reduce(before: BeastieState, action: GameAction): BeastieState {
  const { type, dart } = action;
  // Starts with no events, so the result lists those of this action alone, and the state passed in
  // stays untouched.
  const state = LabCommon.clone<BeastieState>({ ...before, events: [] });
  if (before.phase === 'roles') {
    // A refused pick returns the old object itself, so callers can tell by identity that nothing
    // happened. The same holds for unknown actions and for a battle that is over.
    if (type === 'autoRoles') begin(state);
    else if (type !== 'pick' || !pickRole(state, action)) return before;
    return state;
  }
  if (before.phase !== 'play') return before;
  if (type === 'dart') playDart(state, LabCommon.norm(dart));
  else if (type === 'next') skipVisit(state);
  else return before;
  return state;
}

export const RivezarUdevLogic = { init, reduce } satisfies Logic<BeastieState>;
