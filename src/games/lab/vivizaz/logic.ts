/*
 * Holds the rules around the duels: who may join the queue, when a duel may begin, what can be
 * undone and when the session closes. An action goes through reduce, which asks planned for a
 * step, copies the state and runs the step on the copy. A refused action returns the state it was
 * given, and callers rely on that identity to see that nothing happened. The course of a duel
 * itself is handed to startDuel, playOn and wait.
 */
import { isRecord } from '../../../common/guard';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, GameOptions, Logic } from '../kit/types';
import { decompActive, headStart, needs, ringOf, visitInfo } from './duel';
import { aliases, cleaned, cut, NAME_MAX, same } from './names';
import { playOn, startDuel, wait } from './play';
import type { Options, VivizazState } from './state';

export const QUEUE_MAX = 12;

/** The device's records and date, which the page adds. */
export type SessionConfig = GameConfig & {
  saved?: Partial<Pick<VivizazState, 'champ' | 'allTime' | 'hof'>>;
  today?: string;
};

function normOpts(given?: GameOptions | null): Options {
  const opts = given ?? {};
  // Number('') is 0, so an empty field has to be caught before the conversion. A real 0 is kept,
  // and "20" becomes 20.
  const number = (value: unknown, usual: number) =>
    value == null || value === '' || !Number.isFinite(Number(value)) ? usual : Number(value);
  return {
    head: number(opts.head, 5),
    cap: number(opts.cap, 40),
    decomp: isOn(opts.decomp) ? 'on' : 'off',
    retire: number(opts.retire, 10),
    clock: number(opts.clock, 45),
    carry: isOn(opts.carry, false) ? 'on' : 'off',
    visits: Number(opts.visits) === 1 ? 1 : 2,
  };
}

const inDuel = ({ phase }: VivizazState): boolean => phase === 'duel' || phase === 'tb';

/**
 * A Champion needs one challenger, a vacant title needs two people from the queue.
 */
export const canStart = ({ phase, champ, queue }: VivizazState): boolean =>
  phase === 'idle' && queue.length >= (champ ? 1 : 2);

/**
 * dstep counts the darts and time-outs of the duel, so it is 0 until the first of them.
 */
export const canUndo = (state: VivizazState): boolean => inDuel(state) && state.dstep > 0;

/** Why this name can't join, as the players are told. */
export function joinError({ champ, queue }: VivizazState, typed: string): string | null {
  const name = cleaned(typed);
  if (!name) return 'Type a name';
  // A typed name that is too long is refused here, whereas a carried Champion's name is shortened
  // in init.
  if (cut(name) !== name) return `Up to ${NAME_MAX} letters`;
  if (champ && same(champ.name, name)) return `${name} is the Champion`;
  if (queue.some((waiting) => same(waiting, name))) return `${name} is already in the queue`;
  return queue.length >= QUEUE_MAX ? 'Queue full' : null;
}

/**
 * Players come first and guests are added behind them, so a seat number, once given, stays the
 * same for the session. Leaving the queue doesn't free a seat.
 */
export const seatNames = ({ players, guests }: VivizazState): string[] => [
  ...players.map(({ alias }) => alias),
  ...guests,
];

// From here on, functions change the step's own copy of the state.

function seatGuest(state: VivizazState, name: string): void {
  // Coming back under a known name takes the old seat.
  if (!seatNames(state).some((seated) => same(seated, name))) state.guests.push(name);
}

/**
 * Expects a name that joinError has let through, and cleans it again so that the queue holds the
 * tidy form.
 */
function join(state: VivizazState, typed: string): void {
  const name = cleaned(typed);
  state.queue.push(name);
  seatGuest(state, name);
  state.events.push({ t: 'join', name, pos: state.queue.length });
}

/**
 * The place was looked up in the state before the step. It still fits, because the copy has the
 * same queue.
 */
function remove(state: VivizazState, place: number): void {
  const [name = ''] = state.queue.splice(place, 1);
  state.events.push({ t: 'remove', name });
}

function close(state: VivizazState): void {
  // From over on, reduce turns down each further action, so the Champion saved here is final.
  state.saved = state.champ;
  state.phase = 'closed';
  state.over = true;
  state.events.push({ t: 'close' });
}

/** What the action does, or null when it can't be taken now. */
function planned(state: VivizazState, action: GameAction): ((next: VivizazState) => void) | null {
  // Decides on the old state alone and changes nothing. What it returns is run later on the copy.
  const { type, dart } = action;
  const name = typeof action.name === 'string' ? action.name : '';
  if (type === 'join') return joinError(state, name) ? null : (next) => join(next, name);
  if (type === 'remove') {
    const place = state.queue.findIndex((waiting) => same(waiting, name));
    return place < 0 ? null : (next) => remove(next, place);
  }
  if (type === 'challenge') return canStart(state) ? startDuel : null;
  if (type === 'close') return state.phase === 'idle' ? close : null;
  if (!inDuel(state) || (type !== 'dart' && type !== 'timeout')) return null;
  // A time-out goes on as undefined in place of a dart, which is how playOn can tell the two
  // apart.
  const thrown = type === 'dart' ? LabCommon.norm(dart) : undefined;
  return (next) => playOn(next, thrown);
}

function reduce(before: VivizazState, action: GameAction): VivizazState {
  const step = before && !before.over && isRecord(action) ? planned(before, action) : null;
  if (!step) return before;
  // The copy starts with no events, so the list afterwards belongs to this one step. The state
  // passed in stays as it was, which undo and comparisons of before and after depend on.
  const state = LabCommon.clone<VivizazState>({ ...before, events: [] });
  // Queue moves don't count, or undo would be offered before a dart has been thrown.
  if (action.type === 'dart' || action.type === 'timeout') state.dstep++;
  step(state);
  return state;
}

function init({ players, opts: given, seed, saved = {}, today = '' }: SessionConfig): VivizazState {
  const opts = normOpts(given);
  // Works on a copy, so play doesn't alter the stored records that were passed in.
  const { champ, allTime, hof } = LabCommon.clone(saved);
  const carried = opts.carry === 'on' && champ?.name ? cut(champ.name) : '';
  const names = aliases(players);
  const state: VivizazState = {
    players: players.map(({ name }, seat) => ({ name: cleaned(name), alias: names[seat] ?? '' })),
    guests: [],
    opts,
    seed: seed >>> 0 || 1,
    today,
    phase: 'idle',
    champ: carried ? { name: carried, reign: Math.max(0, Math.floor(Number(champ?.reign)) || 0) } : null,
    queue: [],
    tonight: null,
    allTime: allTime?.name ? allTime : null,
    hof: Array.isArray(hof) ? hof : [],
    duel: null,
    last: null,
    duels: 0,
    stats: [],
    dstep: 0,
    cur: -1,
    over: false,
    saved: null,
    events: [],
  };
  // The Champion gets a guest's seat unless the line-up already has one under that name.
  if (carried) seatGuest(state, carried);
  // The Champion is set by now, so joinError keeps that name out of the queue. It also drops empty
  // names, an alias that occurs twice, and whoever comes after the twelfth.
  for (const name of names) if (!joinError(state, name)) state.queue.push(name);
  if (canStart(state)) startDuel(state);
  else wait(state);
  return state;
}

export const VivizazLogic = {
  QUEUE_MAX,
  NAME_MAX,
  init,
  reduce,
  joinError,
  canStart,
  canUndo,
  needs,
  visitInfo,
  decompActive,
  headStart,
  normOpts,
  ringOf,
} satisfies Logic<VivizazState> & Record<string, unknown>;
