/*
 * Holds the rules as two pure functions: init deals a first state, and reduce turns a state and an
 * action into the next. In between, a dart or a stop runs through helpers that change one copy and
 * push events in the order they are to be told: the dart, then bank or badges, then the next
 * visit, round or ending. Level leaders go on to a tiptoe-off of one dart each. The random
 * generator's seed travels in the state, so the same start and actions give the same game.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { LabCommon, type Rng } from '../../show/common';
import { isOn } from '../kit/options';
import { playOffAmong, throwOff } from '../kit/play-off-rules';
import { endingOf, rankBy } from '../kit/ranking';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import type { CaveState, DartKind, Sneaker } from './state';
import { GROWTH, type Growth, OFF_SIZE, sizeAt, zone, zoneNext, zoneNow } from './zone';

const SEATS = { least: 2, most: 6 };
const OFF_MAX = 3;
const BADGE_SWAP = 3;
const BADGE_GEMS = 3;
const LULLABY_GEMS = 2;

/** Whoever woke him less often is the better of two with as many gems. */
export const ranking = ({ players, off }: Pick<CaveState, 'players' | 'off'>) =>
  rankBy(
    players.map(({ bank, wakes }) => ({ gems: bank, calm: -wakes })),
    ['gems', 'calm'],
    off?.order,
  );

/**
 * The bull is settled before the zone is asked, as no zone contains it: the bullseye is an egg,
 * the outer bull a lullaby. Both playDart and offDart judge by this.
 */
function kindOf(dart: LabDart, creaky: readonly number[]): DartKind {
  if (LabCommon.isMiss(dart)) return 'miss';
  if (dart.segment === BULL) return LabCommon.isBull(dart) ? 'egg' : 'lullaby';
  return creaky.includes(dart.segment) ? 'wake' : 'grab';
}

/** What a dart is worth in a tiptoe-off. */
function offScore(dart: LabDart, creaky: readonly number[]): number {
  const kind = kindOf(dart, creaky);
  if (kind === 'grab') return dart.multiplier;
  // Only a grab depends on the multiplier. The outer bull equals a double and the bullseye a
  // treble, whatever the gem options say.
  return { miss: 0, wake: 0, lullaby: 2, egg: 3 }[kind];
}

// From here on, functions change the step's own copy of the state.

const thrower = ({ players, cur }: CaveState): Sneaker => players[cur] as Sneaker;

/** Never the number of the visit before. */
function dropTail(state: CaveState, random: Rng): void {
  // Draws again until the number differs from the last one logged. On the first visit the log is
  // empty, so any number will do.
  do state.creaky = 1 + random.int(20);
  while (state.creaky === state.creakyLog.at(-1));
  state.creakyLog.push(state.creaky);
}

function startVisit(state: CaveState, seat: number, random: Rng): void {
  // Reset before the zones are read for the event below, because their size depends on the darts
  // thrown and on shrunk.
  Object.assign(state, { cur: seat, visitDart: 0, sack: 0, shrunk: false, vdarts: [] });
  state.vid++;
  dropTail(state, random);
  const { vid, round, creaky } = state;
  state.events.push({ t: 'visit', vid, seat, round, creaky, tiles: zoneNow(state), next: zoneNext(state) });
}

function finish(state: CaveState, winners: readonly number[]): void {
  const result = endingOf(winners, ranking(state).order);
  Object.assign(state, { ...result, over: true, phase: 'over', winner: winners[0] ?? null });
  // Cloned so that the event and the state do not share their lists.
  state.events.push({ t: 'win', ...LabCommon.clone(result) });
}

/**
 * The tail is left where it is, so all who throw in one tiptoe-off round face the same creaky
 * numbers.
 */
function offTurn(state: CaveState, seat: number): void {
  Object.assign(state, { cur: seat, visitDart: 0, vdarts: [] });
  state.vid++;
  state.events.push({ t: 'offVisit', vid: state.vid, seat, creaky: state.creaky, tiles: zoneNow(state) });
}

/**
 * Moves the tail once for the whole round and calls the first seat. value is the score on which
 * the last round was level, or null for the first round, when again is false too.
 */
function offRound(state: CaveState, value: number | null, random: Rng): void {
  dropTail(state, random);
  const { ids = [], rounds: n = 1 } = state.off ?? {};
  const { creaky } = state;
  state.events.push({ t: 'off', ids: [...ids], n, creaky, tiles: zone(creaky, OFF_SIZE), again: n > 1, value });
  offTurn(state, ids[0] ?? 0);
}

function endGame(state: CaveState, random: Rng): void {
  Object.assign(state, { sack: 0, visitDart: 0, vdarts: [] });
  state.events.push({ t: 'end', round: state.round });
  // Everyone who ties for first place by gems and then wakes; a single seat wins outright.
  const { level } = ranking(state);
  if (level.length === 1) {
    finish(state, level);
    return;
  }
  // Phase and off have to stand before offRound, which reads the seats from off and the creaky
  // zone from the state.
  state.phase = 'off';
  state.off = { ...playOffAmong(level), order: [] };
  offRound(state, null, random);
}

/**
 * Seats go in order. After the last seat the round number rises, or the game ends if this was the
 * last round.
 */
function endVisit(state: CaveState, random: Rng): void {
  const next = state.cur + 1;
  if (next < state.players.length) {
    startVisit(state, next, random);
  } else if (state.round === state.rounds) {
    endGame(state, random);
  } else {
    state.round++;
    state.events.push({ t: 'round', round: state.round, total: state.rounds });
    startVisit(state, 0, random);
  }
}

/**
 * Moves the sack to the bank for a stop or after a third dart that did not wake him. An empty sack
 * still counts as a tiptoe. It must run before endVisit, which changes cur and clears the sack.
 */
function bankSack(state: CaveState, auto: boolean): void {
  const player = thrower(state);
  const { sack: gems, visitDart: darts, cur: seat } = state;
  player.bank += gems;
  player.tiptoes++;
  player.best = Math.max(player.best, gems);
  state.sack = 0;
  state.events.push({ t: 'bank', seat, gems, auto, darts, bank: player.bank });
}

function playDart(state: CaveState, dart: LabDart, random: Rng): void {
  const player = thrower(state);
  // Measured before visitDart goes up: the zone that counts is the one the player saw when
  // throwing.
  const creaky = zone(state.creaky, sizeAt(state, state.visitDart));
  const kind = kindOf(dart, creaky);
  const k = ++state.visitDart;
  const label = LabCommon.label(dart);
  player.darts++;
  state.vdarts.push(label);

  const wakes = kind === 'wake';
  // Half the sack, rounded up, for a little tiptoer: of 5 gems 3 are kept and 2 lost. Others keep
  // nothing.
  const keep = wakes && player.little ? Math.ceil(state.sack / 2) : 0;
  const lost = wakes ? state.sack - keep : 0;
  let gems = 0;
  if (wakes) {
    player.wakes++;
    player.bank += keep;
    state.sack = 0;
    if (state.badgesOn) player.badges++;
  } else if (kind === 'egg') {
    // An egg goes straight to the bank and not into the sack, so a later wake cannot take it.
    gems = state.egg;
    player.bank += gems;
    player.eggs++;
  } else if (kind !== 'miss') {
    // A treble with the third dart gives 3 × 3 = 9, a lullaby with the second 2 × 2 = 4.
    gems = k * (kind === 'lullaby' ? LULLABY_GEMS : dart.multiplier);
    state.sack += gems;
    player.grabbed += gems;
  }
  if (kind === 'lullaby') {
    // Set before the coming zones are read below, so that the event already tells of the smaller
    // ones.
    state.shrunk = true;
    player.lullabies++;
  }

  const goesOn = !wakes && k < VISIT_DARTS;
  const after = zoneNext(state);
  // Pushed before the bank and the badge swap, so its figures are those of the dart alone: a third
  // badge shows as 3 here and is taken away afterwards.
  state.events.push({
    t: 'dart',
    seat: state.cur,
    k,
    label,
    tile: dart.segment,
    zone: creaky,
    kind,
    gems,
    keep,
    lost,
    sack: state.sack,
    bank: player.bank,
    badges: player.badges,
    badge: wakes && state.badgesOn,
    next: goesOn ? zoneNow(state) : null,
    after: goesOn && after.length ? after : null,
  });
  if (goesOn) return;
  // The third dart banks by itself. After a wake the sack is gone already and only the badges
  // remain to be looked at; with badges off their count stays 0 and never reaches the swap.
  if (!wakes) bankSack(state, true);
  else if (player.badges === BADGE_SWAP) {
    player.badges = 0;
    player.swaps++;
    player.bank += BADGE_GEMS;
    state.events.push({ t: 'badges', seat: state.cur, gems: BADGE_GEMS, bank: player.bank });
  }
  // Comes last, as it hands cur to the next seat while the steps above still speak of this
  // thrower.
  endVisit(state, random);
}

function offDart(state: CaveState, dart: LabDart, random: Rng): void {
  if (!state.off) return;
  const creaky = zoneNow(state);
  const score = offScore(dart, creaky);
  const label = LabCommon.label(dart);
  thrower(state).darts++;
  // One dart makes a whole turn here, so the list is replaced rather than added to.
  state.vdarts = [label];
  const kind = kindOf(dart, creaky);
  state.events.push({ t: 'offDart', seat: state.cur, label, tile: dart.segment, score, kind });

  // Takes the score and says whether the tiptoe-off is won, passes to the next seat, or goes into
  // another round because the best are level.
  const outcome = throwOff(state.off, score, { mostRounds: OFF_MAX });
  if (outcome.type === 'won') {
    // Stored before finish, whose ranking reads this order to part players level on gems and
    // wakes.
    state.off.order = outcome.order;
    finish(state, outcome.winners);
    return;
  }
  state.off = { ...outcome.playOff, order: [] };
  if (outcome.type === 'next') offTurn(state, outcome.seat);
  else offRound(state, outcome.value, random);
}

/**
 * Compared as text, so '8' and 8 both match. The result is taken from the list and never from the
 * option, or is undefined when nothing fits.
 */
const oneOf = (choices: readonly number[], option: unknown): number | undefined =>
  choices.find((choice) => String(choice) === String(option));

/**
 * A number n makes the first n seats little, 'all' makes everyone so; anything that is not a
 * number counts as 0.
 */
function isLittle(option: unknown, seat: number): boolean {
  return option === 'all' || seat < (Number(option) || 0);
}

function init(config?: Partial<GameConfig>): CaveState {
  const { players = [], opts = {}, seed = 0 } = config ?? {};
  // Seats beyond six are dropped, and empty entries fill up to two.
  const entries: Partial<GameConfig['players'][number] & { little: unknown }>[] = players.slice(0, SEATS.most);
  while (entries.length < SEATS.least) entries.push({});
  const rounds = oneOf([4, 6, 8], opts.rounds) ?? (entries.length > 4 ? 5 : 6);
  const state: CaveState = {
    game: 'zarevi-vavedide',
    seed: seed >>> 0 || 1,
    players: entries.map(({ name, color, little }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      little: typeof little === 'boolean' ? little : isLittle(opts.little, seat),
      bank: 0,
      badges: 0,
      wakes: 0,
      darts: 0,
      grabbed: 0,
      eggs: 0,
      lullabies: 0,
      tiptoes: 0,
      best: 0,
      swaps: 0,
    })),
    rounds,
    growth: (oneOf(Object.keys(GROWTH).map(Number), opts.growth) ?? 135) as Growth,
    badgesOn: isOn(opts.badges),
    egg: oneOf([5, 10, 15], opts.egg) ?? 10,
    round: 1,
    cur: 0,
    vid: 0,
    visitDart: 0,
    sack: 0,
    shrunk: false,
    creaky: 0,
    creakyLog: [],
    vdarts: [],
    phase: 'play',
    off: null,
    over: false,
    winners: [],
    winner: null,
    shared: false,
    ranking: [],
    events: [{ t: 'round', round: 1, total: rounds }],
  };
  const random = LabCommon.rng(state.seed);
  startVisit(state, 0, random);
  // Saved after the first tail has been drawn, so the next step goes on from there and does not
  // repeat that number.
  state.seed = random.seed();
  return state;
}

function reduce(before: CaveState, { type, dart }: GameAction): CaveState {
  const stops = type === 'stop' || type === 'next';
  // A finished game, an unknown action, or a stop outside play changes nothing and gives back the
  // same object.
  if (before.over || (type !== 'dart' && !(stops && before.phase === 'play'))) return before;
  // Works on a clone so that before stays as it was, for an undo for example. Events start empty
  // and tell of this step only.
  const state = LabCommon.clone<CaveState>({ ...before, events: [] });
  const random = LabCommon.rng(state.seed);
  if (stops) {
    state.events.push({ t: 'stop', seat: state.cur, darts: state.visitDart });
    bankSack(state, false);
    endVisit(state, random);
  } else if (state.phase === 'off') offDart(state, LabCommon.onBoard(dart), random);
  else playDart(state, LabCommon.onBoard(dart), random);
  state.seed = random.seed();
  return state;
}

export const ZareviVavedideLogic = { init, reduce } satisfies Logic<CaveState>;
