// Reads what storage holds. A damaged entry is left out, so that it does not cost the rest.

import { listOf, recordOf } from '../../../common/fields';
import { isFiniteNumber, isRecord } from '../../../common/guard';
import { FREE, isTarget } from '../target';
import {
  type BoardEvent,
  type Change,
  type Choices,
  EVENT_KINDS,
  type FreeThrowLog,
  type LoggedDart,
  type Reading,
} from './log';

/**
 * The base that `readLog` spreads first, so a field that is absent or unreadable in storage keeps
 * its default.
 */
const EMPTY_LOG: FreeThrowLog = { darts: [], ev: [], rawKeys: {}, lastRaw: null, aim: FREE, name: '', hand: 'right' };

const isDart = (value: unknown): value is LoggedDart =>
  isRecord(value) && [value.t, value.s, value.m, value.v, value.k].every(isFiniteNumber);

const isEvent = (value: unknown): value is BoardEvent =>
  isRecord(value) && isFiniteNumber(value.t) && EVENT_KINDS.some((kind) => kind === value.k);

const isReading = (value: unknown): value is Reading =>
  isRecord(value) && isFiniteNumber(value.t) && typeof value.h === 'string';

const isCount = (field: [string, unknown]): field is [string, number] => isFiniteNumber(field[1]);

/**
 * A choice that fails its check is left out rather than set to undefined. Spread over a log,
 * undefined would overwrite the value already there.
 */
const readChoices = ({ aim, name, hand, c3, voice }: Record<string, unknown>): Partial<Choices> => ({
  ...(isTarget(aim) && { aim }),
  ...(typeof name === 'string' && { name }),
  ...((hand === 'right' || hand === 'left') && { hand }),
  ...(typeof c3 === 'boolean' && { c3 }),
  ...(typeof voice === 'boolean' && { voice }),
});

export function readLog(stored: unknown): FreeThrowLog {
  // Without a list of darts nothing else is read, not even the choices.
  if (!isRecord(stored) || !Array.isArray(stored.darts)) return EMPTY_LOG;
  return {
    ...EMPTY_LOG,
    darts: stored.darts.filter(isDart),
    ev: listOf(stored.ev).filter(isEvent),
    rawKeys: Object.fromEntries(Object.entries(recordOf(stored.rawKeys)).filter(isCount)),
    lastRaw: isRecord(stored.lastRaw) ? stored.lastRaw : null,
    ...readChoices(stored),
    ...(Array.isArray(stored.c3log) && { c3log: stored.c3log.filter(isReading) }),
  };
}

/**
 * Null tells the journal to drop the entry; the changes around it are still applied in their
 * order.
 */
export function readChange(stored: Record<string, unknown>): Change | null {
  const { type, dart, raw, event, index, reading, choices } = stored;
  // An unreadable `raw` costs only the report, and the dart is still logged.
  if (type === 'dart' && isDart(dart)) return { type, dart, ...(isRecord(raw) && { raw }) };
  if (type === 'take-back') return { type };
  if (type === 'event' && isEvent(event)) return { type, event };
  // The index is not compared with the events here. One that matches no event changes none, since
  // `apply` looks for an equal index.
  if (type === 'claim' && isFiniteNumber(index)) return { type, index };
  if (type === 'reading' && isReading(reading)) return { type, reading };
  // With no readable choice left this is still a change, but one that alters nothing.
  if (type === 'choice') return { type, choices: readChoices(recordOf(choices)) };
  return null;
}
