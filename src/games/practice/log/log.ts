// The free-throw log and the changes it can undergo. The short field names are the stored format.
import { points, shotLabel, VISIT_DARTS } from '../../../common/dart';
import { appended } from '../../../common/lists';
import type { Dart, Hit } from '../../../contract/dart';

/** Of darts, and of events. */
export const LOG_LIMIT = 20_000;
const READINGS_KEPT = 50;
const VISIT_PAUSE_MS = 12_000;
const CLAIM_WITHIN_MS = 10_000;

export interface LoggedDart {
  /** When it was logged, in ms since the epoch. */
  t: number;
  /** Segment and multiplier. */
  s: number;
  m: number;
  ring?: Dart['ring'];
  /** Where the board measured it: mm from the centre, and radians in the board's own convention. */
  rho?: number;
  th?: number;
  src: NonNullable<Dart['src']>;
  /** The target selected at the time. */
  aim?: string;
  /** The visit, counting on across days, and the dart's place in it. */
  v: number;
  k: number;
  f?: 'bounce' | 'fix';
}

export const EVENT_KINDS = ['noreg', 'misread', 'noread', 'takeout', 'gap', 'undo'] as const;

export interface BoardEvent {
  t: number;
  k: (typeof EVENT_KINDS)[number];
  /** The label of the dart that was taken away. */
  was?: string;
  bounce?: boolean;
  /** A no-read that BOUNCE-OUT has claimed. */
  used?: boolean;
}

/** What the 3 Dart Coach said of a visit: a headline and things to try. */
export interface Reading {
  t: number;
  h: string;
  tries: string[];
}

export type Hand = 'right' | 'left';
type RawReport = Record<string, unknown>;

export interface Choices {
  aim: string;
  name: string;
  hand: Hand;
  /** The 3 Dart Coach, and whether it speaks. */
  c3?: boolean;
  voice?: boolean;
}

export interface FreeThrowLog extends Choices {
  darts: readonly LoggedDart[];
  ev: readonly BoardEvent[];
  /** How many darts have carried each of the board's own fields. */
  rawKeys: Record<string, number>;
  lastRaw: RawReport | null;
  c3log?: readonly Reading[];
}

export type Change =
  | { type: 'dart'; dart: LoggedDart; raw?: RawReport }
  | { type: 'take-back' }
  | { type: 'event'; event: BoardEvent }
  | { type: 'claim'; index: number }
  | { type: 'reading'; reading: Reading }
  | { type: 'choice'; choices: Partial<Choices> };

export const hitOf = ({ s, m }: LoggedDart): Hit => ({ segment: s, multiplier: m });
export const isBounce = (dart: LoggedDart): boolean => dart.f === 'bounce';
export const isOffScoring = (dart: LoggedDart): boolean => dart.s === 0 || isBounce(dart);
export const scoreOf = (dart: LoggedDart): number => (isBounce(dart) ? 0 : points(hitOf(dart)));
export const labelOf = (dart: LoggedDart): string => (isBounce(dart) ? 'BOUNCE' : shotLabel(hitOf(dart)));

/**
 * Logged as it landed. What a hand enters only tells how fast the hand is, and a miss without a position is made up as the
 * darts are pulled.
 */
export const isTimed = (dart: LoggedDart): boolean =>
  dart.src === 'board' && !isBounce(dart) && (dart.s > 0 || dart.rho !== undefined);

/** The entry that `dart` gets when it is logged at `t`. */
export function entryFor(log: FreeThrowLog, dart: Dart, t: number, flag?: LoggedDart['f']): LoggedDart {
  const last = log.darts.at(-1);
  const sameVisit = last && last.k < VISIT_DARTS && t - last.t <= VISIT_PAUSE_MS;
  const { ring, pos } = dart;
  return {
    t,
    s: dart.segment,
    m: dart.multiplier,
    ...(ring && { ring }),
    ...(pos && pos.rho > 0 && { rho: Number(pos.rho.toFixed(1)), th: Number(pos.theta.toFixed(4)) }),
    src: dart.src ?? 'board',
    aim: log.aim,
    ...(sameVisit ? { v: last.v, k: last.k + 1 } : { v: (last?.v ?? 0) + 1, k: 1 }),
    ...(flag && { f: flag }),
  };
}

/** The index of the recent no-read that a bounce-out at `now` explains; null when there is none. */
export function claimableNoRead(events: readonly BoardEvent[], now: number): number | null {
  const isOld = ({ t }: BoardEvent) => now - t >= CLAIM_WITHIN_MS;
  const index = events.findLastIndex((event) => isOld(event) || (event.k === 'noread' && !event.used));
  const event = events[index];
  return event && !isOld(event) ? index : null;
}

/** The darts of the newest visit in the list. */
export const lastVisit = (darts: readonly LoggedDart[]): LoggedDart[] =>
  darts.slice(-VISIT_DARTS).filter(({ v }) => v === darts.at(-1)?.v);

function withReport(log: FreeThrowLog, raw: RawReport): FreeThrowLog {
  const counts = new Map(Object.entries(log.rawKeys));
  for (const name of Object.keys(raw)) counts.set(name, (counts.get(name) ?? 0) + 1);
  return { ...log, rawKeys: Object.fromEntries(counts), lastRaw: raw };
}

/** What a change leaves alone stays the very same object, which is how the screen knows not to redraw it. */
export function apply(log: FreeThrowLog, change: Change): FreeThrowLog {
  switch (change.type) {
    case 'dart':
      return {
        ...(change.raw ? withReport(log, change.raw) : log),
        darts: appended(log.darts, change.dart, LOG_LIMIT),
      };
    case 'take-back': {
      const taken = log.darts.at(-1);
      // What was said of a visit goes with its last dart.
      const c3log = log.c3log?.filter(({ t }) => t !== taken?.t);
      return { ...log, darts: log.darts.slice(0, -1), ...(c3log && { c3log }) };
    }
    case 'event':
      return { ...log, ev: appended(log.ev, change.event, LOG_LIMIT) };
    case 'claim':
      return { ...log, ev: log.ev.map((event, index) => (index === change.index ? { ...event, used: true } : event)) };
    case 'reading':
      return { ...log, c3log: appended(log.c3log ?? [], change.reading, READINGS_KEPT) };
    case 'choice':
      return { ...log, ...change.choices };
  }
}
