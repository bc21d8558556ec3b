// Keeps the running game's history from what passes the gate and what the game answers.
import { signal } from '@preact/signals';
import type { GameInput } from '../../contract/messages';
import { gameTurn, onGameMessage } from '../frame';
import { inputSent } from '../gate';
import { route, throwerOf } from '../router/router';
import { nameAt } from '../seats';
import { fixBusy, gameReset } from '../session';
import { EMPTY, type Entry, type FixInput, type HistoryEvent, remember, turnOf, type Visit, visitsOf } from './history';

const ANSWER_MS = 1500;

export const history = signal(EMPTY);
let lastId = 0;

/** The name of a seat counted from 1. */
export const playerName = (seat: number): string => nameAt(seat - 1);

/**
 * It reads the darts that people throw here, as the latest visit of all shows. Before the first, whatever could is taken
 * to. For `seat` (from 0), its own tells first: whom it has just read it reads, and whom it never has scores by hand.
 * Misses by hand may have passed somebody over, and a corrected dart may have been read: neither shows anything.
 */
export function readsDarts(source: 'board' | 'camera', seat?: number): boolean {
  const isRead = ({ entry }: FixInput) => entry.type === 'dart' && (entry.src ?? entry.dart.src) === source;
  const isTyped = ({ entry }: FixInput) => entry.type === 'visit' || (entry.dart.src === 'tap' && !!entry.dart.segment);
  const telling = visitsOf(history.value.inputs).filter(
    (visit) => throwerOf(visit.seat) === 'person' && visit.inputs.some((input) => isRead(input) || isTyped(input)),
  );
  const wasRead = (visit: Visit) => visit.inputs.some(isRead);
  const own = telling.filter((visit) => visit.seat - 1 === seat);
  const latest = own.at(-1);
  if (latest && (wasRead(latest) || !own.some(wasRead))) return wasRead(latest);
  return telling.slice(-1).every(wasRead);
}

function note(event: HistoryEvent): void {
  history.value = remember(history.peek(), event);
}

function noteSent(input: GameInput): void {
  const id = ++lastId;
  const part = gameTurn()?.part;
  const entry: Entry =
    input.type === 'dart'
      ? { type: 'dart', dart: input.dart, src: input.src, part }
      : { type: 'visit', total: input.total, part };
  note({ type: 'sent', id, entry, at: Date.now() });
  setTimeout(() => note({ type: 'unanswered', id }), ANSWER_MS);
}

export function startKeepingHistory(): void {
  inputSent.on(noteSent);
  gameReset.on((why) => {
    if (why === 'start') note({ type: 'start', at: Date.now() });
    else history.value = EMPTY;
  });
  onGameMessage('plix:dart', ({ seat, segment, multiplier }) =>
    note({ type: 'counted', id: ++lastId, ack: { seat, segment: segment || 0, multiplier: multiplier || 0 } }),
  );
  const stepBack = (event: HistoryEvent) => {
    note(event);
    if (!fixBusy.value) route({ type: 'turn-rebuilt', turn: turnOf(history.value) });
  };
  onGameMessage('plix:undo', () => stepBack({ type: 'undone' }));
  onGameMessage('plix:visit-open', () => stepBack({ type: 'visit-open' }));
  onGameMessage('plix:visit-end', () => note({ type: 'visit-end' }));
  onGameMessage('plix:entry', ({ on }) => note({ type: 'play-screen', on }));
  onGameMessage('plix:record', () => note({ type: 'record' }));
  onGameMessage('plix:reopened', () => note({ type: 'reopened' }));
}
