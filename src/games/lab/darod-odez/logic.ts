/*
 * Plays a robot-building darts game as a reducer: init builds the first state, and reduce answers
 * each action with a fresh state whose events tell what just happened. playDart sends a dart to
 * bull, hit or gainBolt, and these change slots through fit and polish. The order of events is the
 * order in which things happen, and the score in an event is the one reached at that point.
 * endVisit moves the turn on and, after the last seat, closes the round or the game.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { seatName } from '../../../common/names';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import { endingOf, rankBy } from '../kit/ranking';
import type { GameAction, GameConfig, LabDart, Logic } from '../kit/types';
import { filled, GOLD, golds, type Part, PLAIN, SHINY, SLOT_OF, SPARE, score, upgradeSlot } from './robot';
import type { Cause, DartKind, OdezState, Tinkerer } from './state';

const SEATS = { least: 2, most: 6 };

/** Of two robots as good, the one that came alive sooner. */
const ranking = ({ players }: OdezState) =>
  rankBy(
    players.map((player) => {
      // Negated below, so that sooner counts as more: round 2, dart 1 gives -2 and -1, ahead of -2
      // and -3. A robot that never came alive gets minus infinity and falls behind.
      const { round, dart } = player.done ?? { round: Number.POSITIVE_INFINITY, dart: 0 };
      return { score: score(player), golds: golds(player), round: -round, dart: -dart };
    }),
    ['score', 'golds', 'round', 'dart'],
  );

// From here on, functions change the step's own copy of the state.

const thrower = ({ players, cur }: OdezState): Tinkerer => players[cur] as Tinkerer;

function put(player: Tinkerer, slot: number, part: Part): void {
  player.slots = player.slots.map((now, at) => (at === slot ? part : now));
}

function fit(state: OdezState, slot: number, part: Part, cause: Cause): void {
  const player = thrower(state);
  const { cur: seat, events, round, visitDart: dart } = state;
  put(player, slot, part);
  events.push({ t: 'fit', seat, slot, ...part, cause, score: score(player) });
  // Coming alive happens once, with the fit that fills the last gap; done then keeps that first
  // time.
  if (player.done || filled(player) < player.slots.length) return;
  // Set between the two events, so five plain parts report 5 with the fit and 8 with coming alive.
  player.done = { round, dart };
  state.roundDone.push({ seat, dart });
  events.push({ t: 'alive', seat, round, dart, score: score(player) });
}

function polish(state: OdezState, slot: number, part: Part, cause: Cause): void {
  const player = thrower(state);
  put(player, slot, part);
  state.events.push({ t: 'shine', seat: state.cur, slot, ...part, cause, score: score(player) });
}

/** A spare part where one is missing, else more shine. */
function upgrade(state: OdezState, slot: number, cause: Cause, { fits, adds }: { fits: number; adds: number }): void {
  const part = thrower(state).slots[slot];
  // The cap lets a bullseye add GOLD to anything: a plain part gives min(3, 1 + 3) = 3.
  if (part) polish(state, slot, { ...part, shine: Math.min(GOLD, part.shine + adds) }, cause);
  else fit(state, slot, { style: SPARE[slot] ?? 0, shine: fits }, cause);
}

function gainBolt(state: OdezState): void {
  const player = thrower(state);
  const { cur: seat, boltsAt, events } = state;
  // A full tray stays full only when all slots are gold, as it is otherwise spent at once; further
  // bolts then change nothing.
  if (player.bolts === boltsAt) return;
  player.bolts++;
  events.push({ t: 'bolt', seat, bolts: player.bolts });
  const slot = upgradeSlot(player);
  if (player.bolts < boltsAt || slot === null) return;
  // Pushed before the count goes back to 0, so the event still carries the full tray, and before
  // the fit or polish that it causes.
  events.push({ t: 'spare', seat, slot, kind: player.slots[slot] ? 'raise' : 'fit', bolts: player.bolts });
  player.bolts = 0;
  player.spares++;
  upgrade(state, slot, 'spare', { fits: PLAIN, adds: 1 });
}

function hit(state: OdezState, slot: number, { segment: style, multiplier: shine }: LabDart): void {
  const player = thrower(state);
  const old = player.slots[slot];
  if (!old) {
    fit(state, slot, { style, shine }, 'dart');
    return;
  }
  // A swap changes the style but keeps the shine. With swaps off the style stays too, and the
  // block below is skipped.
  const kept = { style: state.swapOn ? style : old.style, shine: old.shine };
  if (kept.style !== old.style) {
    put(player, slot, kept);
    state.events.push({ t: 'swap', seat: state.cur, slot, ...kept, from: old.style, score: score(player) });
  }
  // Only a higher multiplier polishes. A single on a shiny part leaves the shine at 2 and earns a
  // bolt, even if it has just swapped the style.
  if (shine > old.shine) polish(state, slot, { ...kept, shine }, 'dart');
  else gainBolt(state);
}

function bull(state: OdezState, slot: number | null, kind: 'spanner' | 'bullseye'): void {
  const player = thrower(state);
  const { cur: seat, events } = state;
  const bullseye = kind === 'bullseye';
  if (slot === null) events.push({ t: 'nothing', seat, kind });
  else {
    events.push({ t: 'spanner', seat, slot, kind });
    upgrade(state, slot, kind, bullseye ? { fits: GOLD, adds: GOLD } : { fits: SHINY, adds: 1 });
  }
  // The jetpack comes once per player, and also when all slots are gold and the bullseye had
  // nothing to upgrade.
  if (!bullseye || player.jetpack) return;
  player.jetpack = true;
  events.push({ t: 'jetpack', seat, score: score(player) });
}

function startVisit(state: OdezState): void {
  Object.assign(state, { cur: state.turn, visitDart: 0, vdarts: [] });
  state.vid++;
  state.events.push({ t: 'visit', vid: state.vid, seat: state.cur, round: state.round });
}

function settleSpark(state: OdezState): void {
  const { roundDone, players, round } = state;
  if (state.sparkSettled || !roundDone.length) return;
  // Settled in the first round that brings a robot to life, even with the option off, so later
  // rounds can't earn it.
  state.sparkSettled = true;
  if (!state.sparkOn) return;
  const best = Math.min(...roundDone.map(({ dart }) => dart));
  // Equal dart numbers share the spark: darts 2, 3 and 2 give it to the first and third of these
  // seats.
  const seats = roundDone.filter(({ dart }) => dart === best).map(({ seat }) => seat);
  for (const seat of seats) (players[seat] as Tinkerer).first = true;
  state.sparkSeats = seats;
  state.events.push({ t: 'spark', seats: [...seats], round, dart: best, scores: players.map(score) });
}

function endGame(state: OdezState): void {
  const { players, events } = state;
  // Ranked after settleSpark, whose points count towards the result.
  const { order, level } = ranking(state);
  const result = endingOf(level, order);
  Object.assign(state, { over: true, visitDart: 0, vdarts: [], winner: level[0] ?? null, ...result });
  events.push({ t: 'parade', order: [...players.keys()] });
  events.push({ t: 'win', ...LabCommon.clone(result), scores: players.map(score) });
}

function endVisit(state: OdezState): void {
  state.turn++;
  if (state.turn === state.players.length) {
    // Has to run before roundDone is emptied and before endGame ranks the scores.
    settleSpark(state);
    state.roundDone = [];
    state.events.push({ t: 'roundEnd', round: state.round });
    if (state.round === state.rounds) {
      endGame(state);
      return;
    }
    state.round++;
    state.turn = 0;
    state.events.push({ t: 'round', round: state.round, total: state.rounds });
  }
  startVisit(state);
}

function kindOf(dart: LabDart): DartKind {
  if (LabCommon.isMiss(dart)) return 'miss';
  if (dart.segment !== BULL) return 'hit';
  return LabCommon.isBull(dart) ? 'bullseye' : 'spanner';
}

function playDart(state: OdezState, dart: LabDart): void {
  const { cur: seat } = state;
  const player = thrower(state);
  const kind = kindOf(dart);
  const label = LabCommon.label(dart);
  const isBull = kind === 'spanner' || kind === 'bullseye';
  const slot = isBull ? upgradeSlot(player) : (SLOT_OF.get(dart.segment) ?? null);
  player.darts++;
  const k = ++state.visitDart;
  state.vdarts.push({ label, kind, slot });
  // A bull with nothing left to upgrade is told as slot -1, while a dart outside the slots keeps
  // null.
  state.events.push({ t: 'dart', seat, k, label, kind, slot: isBull ? (slot ?? -1) : slot });
  if (isBull) bull(state, slot, kind);
  else if (slot === null) gainBolt(state);
  else hit(state, slot, dart);
  // Comes last, because endVisit may move cur to the next seat while the dart's effects still need
  // the thrower.
  if (k === VISIT_DARTS) endVisit(state);
}

/**
 * Compared as text, so 8 and '8' both choose 8; a value outside the choices, or none, gives the
 * usual one.
 */
const oneOf = (choices: readonly number[], option: unknown, usual: number): number =>
  choices.find((choice) => String(choice) === String(option)) ?? usual;

function init(config?: Partial<GameConfig>): OdezState {
  const { players = [], opts = {}, seed = 0 } = config ?? {};
  // The slice is a new array, so filling up to two seats leaves the caller's list alone.
  const entries: Partial<GameConfig['players'][number]>[] = players.slice(0, SEATS.most);
  while (entries.length < SEATS.least) entries.push({});
  const rounds = oneOf([4, 6, 8], opts.rounds, 6);
  const state: OdezState = {
    game: 'darod-odez',
    seed: seed >>> 0 || 1,
    players: entries.map(({ name, color }, seat) => ({
      name: seatName(name, seat),
      color: color || null,
      slots: [null, null, null, null, null],
      bolts: 0,
      jetpack: false,
      done: null,
      first: false,
      darts: 0,
      spares: 0,
    })),
    rounds,
    boltsAt: oneOf([2, 3, 4], opts.bolts, 3),
    swapOn: isOn(opts.swap),
    sparkOn: isOn(opts.spark),
    round: 1,
    turn: 0,
    cur: 0,
    vid: 0,
    visitDart: 0,
    vdarts: [],
    roundDone: [],
    sparkSettled: false,
    sparkSeats: [],
    over: false,
    winners: [],
    winner: null,
    shared: false,
    ranking: [],
    events: [{ t: 'round', round: 1, total: rounds }],
  };
  startVisit(state);
  return state;
}

function reduce(before: OdezState, { type, dart }: GameAction): OdezState {
  const skips = type === 'next' || type === 'stop';
  // Hands back the same object when nothing changes: after the end, or for an unknown action.
  if (before.over || (type !== 'dart' && !skips)) return before;
  // The old events are dropped before the clone, so a state holds just those of its own step.
  const state = LabCommon.clone<OdezState>({ ...before, events: [] });
  if (skips) {
    state.events.push({ t: 'skip', seat: state.cur, darts: state.visitDart });
    endVisit(state);
  } else playDart(state, LabCommon.onBoard(dart));
  return state;
}

export const DarodOdezLogic = { init, reduce } satisfies Logic<OdezState>;
