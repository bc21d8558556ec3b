// What every drill's rules are made of. No screen, clock or storage in this folder: the time comes in on each action.
import { points, VISIT_DARTS } from '../../../common/dart';
import { rounded, sum } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';

export type DrillEvent =
  | { t: 'hit' | 'miss'; v?: number }
  | { t: 'advance' | 'lock'; idx: number }
  | { t: 'again'; idx: number; left: number }
  | { t: 'drop'; to: number; from: number }
  | { t: 'bust'; at?: string }
  | { t: 'checkout'; target: number; darts?: number; banked?: boolean }
  | { t: 'fail'; target: number; back?: number }
  | { t: 'milestone'; at: number; name: string }
  | { t: 'runover'; streak: number; visit: number }
  | { t: 'life'; lives: number }
  | { t: 'zero' | 'cleared' | 'crown'; num: number }
  | { t: 'loaded'; mult: number }
  | { t: 'scored'; worth: number; num?: number; mult?: number; total?: number }
  | { t: 'mark'; num: number; add: number }
  | { t: 'part'; part: number }
  | { t: 'stage'; round: number }
  | { t: 'free' | 'max' }
  | { t: 'session'; why?: string; best?: number }
  | { t: 'finish'; time?: number; score?: number };

/** A dart of a visit and what the drill counted it as: 0 when it was no use. */
export interface Thrown {
  d: Hit;
  v: number;
}

/** The fields that every drill's state begins with. */
export interface Go<Key extends string = string> {
  game: Key;
  v: 1;
  /** Thrown; darts given up with "next" are not among them. */
  darts: number;
  visit: Thrown[];
  /** The visit that closed last. */
  lastVisit: Thrown[];
  over: boolean;
  startedAt: number;
  endedAt: number | null;
  /** Of the step that made this state. */
  events: DrillEvent[];
}

export interface DrillResult {
  value: number;
  better: 'low' | 'high';
  text: string;
  bust?: boolean;
  parts?: number[];
}

export type DrillOptions = Readonly<Record<string, unknown>>;

/** `dart`, `endVisit` and `tick` change the copy that `reduce` hands them. */
export interface DrillRules<State extends Go> {
  init(opts: DrillOptions, at: number): State;
  dart(state: State, dart: Hit, at: number): void;
  /** After a visit's third dart, or sooner when the player gives the rest up. */
  endVisit(state: State, at: number): void;
  /** False when nothing happened. */
  tick?(state: State, at: number): boolean;
  result(state: State): DrillResult;
}

export const newGo = <Key extends string>(game: Key, at: number): Go<Key> => ({
  game,
  v: 1,
  darts: 0,
  visit: [],
  lastVisit: [],
  over: false,
  startedAt: at,
  endedAt: null,
  events: [],
});

/** The accepted value that an option names; a number may come as its digits. */
export const option = <Value extends string | number>(given: unknown, accepted: readonly Value[], fallback: Value) =>
  accepted.find((value) => value === given || String(value) === given) ?? fallback;

/** The entry in play; once a drill has run through its list, the last. */
export const current = <Entry>(list: readonly Entry[], idx: number): Entry =>
  list[Math.min(idx, list.length - 1)] as Entry;

export const visitValue = (state: Go): number => sum(state.visit.map(({ v }) => v));
export const dartsLeftInVisit = (state: Go): number => VISIT_DARTS - state.visit.length;

/** Adds a dart to the visit, with a "hit" event when it counts. */
export function countDart(state: Go, d: Hit, v: number): void {
  state.visit.push({ d, v });
  if (v > 0) state.events.push({ t: 'hit', v });
}

/** Empties the visit and answers what it was worth. */
export function closeVisit(state: Go): number {
  const value = visitValue(state);
  state.lastVisit = state.visit;
  state.visit = [];
  return value;
}

export function finish(state: Go, event: DrillEvent = { t: 'finish' }): void {
  state.over = true;
  state.events.push(event);
}

/** On the bull, that is the bullseye. */
export const isDouble = (dart: Hit, segment: number): boolean => dart.segment === segment && dart.multiplier === 2;

/** Single 1, double 2, treble 3; 0 outside the number. */
export const marksIn = (dart: Hit, segment: number): number => (dart.segment === segment ? dart.multiplier : 0);

export const pointsIn = (dart: Hit, segment: number): number => (dart.segment === segment ? points(dart) : 0);

/** A finish must land on a double, so 1 left is as lost as less than none. */
function busts(rem: number, dart: Hit): boolean {
  const left = rem - points(dart);
  return left < 0 || left === 1 || (left === 0 && dart.multiplier !== 2);
}

/** Throws a dart at a finish. A bust leaves the points as they were. */
export function throwAtFinish(state: Go & { rem: number }, dart: Hit): 'bust' | 'checkout' | 'on' {
  const bust = busts(state.rem, dart);
  state.visit.push({ d: dart, v: bust ? 0 : points(dart) });
  if (bust) {
    state.events.push({ t: 'bust' });
    return 'bust';
  }
  state.rem -= points(dart);
  return state.rem === 0 ? 'checkout' : 'on';
}

export const r1 = (value: number): number => rounded(value, 1);

export const pointsResult = (value: number): DrillResult => ({ value, better: 'high', text: `${value} points` });
