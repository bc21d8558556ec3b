// What the host has handed the game and what the game made of it: all that Fix a score knows of any game.
import { sameHit, VISIT_DARTS } from '../../common/dart';
import type { Dart, Hit } from '../../contract/dart';
import type { Turn } from '../router/rules';

const MOST_INPUTS = 300;
/** Some games report their start on their first dart, just ahead of counting it. */
const OUTLIVES_START_MS = 1000;

/** `part` is what its player was up to, in a game where that changes. */
export type Entry = ({ type: 'dart'; dart: Dart; src?: 'camera' | 'act' } | { type: 'visit'; total: number }) & {
  part?: string;
};

/** One dart as the game counted it; `seat` counts from 1. */
interface Ack extends Hit {
  seat: number;
}

/** An entry that the game counted: one step of its undo. */
export interface FixInput {
  id: number;
  entry: Entry;
  acks: readonly [Ack, ...Ack[]];
  endsVisit: boolean;
}

export interface History {
  inputs: readonly FixInput[];
  /** The first input that can be sent again: before it, something other than the host moved the game on. */
  boundary: number;
  /** Handed to the game and not yet answered, oldest first. */
  waiting: readonly { id: number; entry: Entry; at: number }[];
  /** The game has left its play screen, as it does between legs. */
  away: boolean;
  over: boolean;
}

export const EMPTY: History = { inputs: [], boundary: 0, waiting: [], away: false, over: false };

export type HistoryEvent =
  | { type: 'sent'; id: number; entry: Entry; at: number }
  /** `id` names the input should the dart turn out to have been entered in the game's own page. */
  | { type: 'counted'; id: number; ack: Ack }
  | { type: 'unanswered'; id: number }
  | { type: 'start'; at: number }
  | { type: 'play-screen'; on: boolean }
  | { type: 'undone' | 'visit-end' | 'visit-open' | 'record' | 'reopened' };

const sealed = (history: History): History => ({ ...history, boundary: history.inputs.length });

function appended(history: History, id: number, entry: Entry, ack: Ack): History {
  const inputs = [...history.inputs, { id, entry, acks: [ack] as const, endsVisit: false }];
  const excess = Math.max(0, inputs.length - MOST_INPUTS);
  return { ...history, inputs: inputs.slice(excess), boundary: Math.max(0, history.boundary - excess) };
}

function withLast(history: History, change: Partial<FixInput>): History {
  const last = history.inputs.at(-1);
  return last ? { ...history, inputs: [...history.inputs.slice(0, -1), { ...last, ...change }] } : history;
}

function counted(history: History, id: number, ack: Ack): History {
  const last = history.inputs.at(-1);
  if (last?.entry.type === 'visit' && !last.endsVisit && last.acks.length < VISIT_DARTS) {
    return withLast(history, { acks: [...last.acks, ack] });
  }
  // Several darts can be on their way at once, and the game may have refused the earlier ones.
  const { waiting } = history;
  const alike = waiting.findIndex(({ entry }) => entry.type === 'dart' && sameHit(entry.dart, ack));
  const place = alike >= 0 ? alike : waiting.length - 1;
  const answered = waiting[place];
  if (!answered) {
    const dart = { segment: ack.segment, multiplier: ack.multiplier };
    return sealed(appended(history, id, { type: 'dart', dart }, ack));
  }
  const before = place > 0 ? sealed(history) : history;
  return appended({ ...before, waiting: waiting.slice(place + 1) }, answered.id, answered.entry, ack);
}

export function remember(history: History, event: HistoryEvent): History {
  switch (event.type) {
    case 'sent':
      return { ...history, waiting: [...history.waiting, event] };
    case 'counted':
      return counted(history, event.id, event.ack);
    case 'unanswered': {
      // It may still have moved the game on, as the dart that starts a new leg does.
      const waiting = history.waiting.filter(({ id }) => id !== event.id);
      return waiting.length < history.waiting.length ? sealed({ ...history, waiting }) : history;
    }
    case 'start':
      return { ...EMPTY, waiting: history.waiting.filter(({ at }) => event.at - at < OUTLIVES_START_MS) };
    case 'play-screen':
      // Back on it without an undo, a new leg has begun, and any dart that began it is used up.
      if (event.on && history.away) return sealed({ ...history, waiting: [], away: false });
      return { ...history, away: !event.on };
    case 'undone': {
      const inputs = history.inputs.slice(0, -1);
      return { ...history, inputs, boundary: Math.min(history.boundary, inputs.length), away: false };
    }
    case 'visit-end':
      return withLast(history, { endsVisit: true });
    case 'visit-open':
      return { ...withLast(history, { endsVisit: false }), away: false };
    case 'record':
    case 'reopened':
      return { ...history, over: event.type === 'record' };
  }
}

export interface Visit {
  seat: number;
  inputs: FixInput[];
  /** A typed visit counts as three. */
  darts: number;
  ended: boolean;
}

export const dartsOf = (entry: Entry): number => (entry.type === 'visit' ? VISIT_DARTS : 1);

export function visitsOf(inputs: readonly FixInput[]): Visit[] {
  const visits: Visit[] = [];
  for (const input of inputs) {
    const { seat } = input.acks[0];
    let visit = visits.at(-1);
    if (!visit || visit.ended || visit.seat !== seat || input.entry.type === 'visit') {
      visit = { seat, inputs: [], darts: 0, ended: false };
      visits.push(visit);
    }
    visit.inputs.push(input);
    visit.darts += dartsOf(input.entry);
    visit.ended = input.endsVisit || visit.darts >= VISIT_DARTS;
  }
  return visits;
}

export function turnOf({ inputs, over }: History): Turn {
  const visit = visitsOf(inputs).at(-1);
  return { seat: visit?.seat ?? null, count: visit?.darts ?? 0, ended: over || (visit?.ended ?? true) };
}

/**
 * How many inputs an undo takes back to reach a person's own last one: the computer's go with it, which it would only
 * throw again, and so do misses that were made up. Just one where no such input is near.
 */
export function undoReach({ inputs, boundary }: History, isComputer: (seat: number) => boolean): number {
  const own = inputs.findLastIndex(
    ({ entry, acks }) => !isComputer(acks[0].seat) && !(entry.type === 'dart' && entry.dart.src === 'fill'),
  );
  // A dart entered in the game's own page stands right before the boundary, and can be undone as well.
  return own >= Math.max(0, boundary - 1) ? inputs.length - own : 1;
}

export const replayable = ({ inputs, boundary }: History): FixInput[] => inputs.slice(boundary);
