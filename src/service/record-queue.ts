// Finished games wait on the device until the service has them.

import { isFinal, post } from '../common/api';
import { MINUTE_MS } from '../common/calendar';
import { Emitter } from '../common/emitter';
import { recordsOf, textOf } from '../common/fields';
import { appended } from '../common/lists';
import { storage } from '../common/storage';
import { plixAuthToken } from './account';
import type { CompletedRecord } from './complete-record';

const KEY = 'plix-records';
const KEPT = 50;
const FIRST_TRY_MS = 3000;
const RETRY_MS = 60_000;

/** The service has taken a record, so its players' figures have changed. */
export const recordAccepted = new Emitter('[service] record');

/** The list as it should be, while storage is too full to take it. */
let unwritten: object[] | null = null;
/** The running game's record, whose end may yet be undone: it is not sent, and holds up no other. */
let held: CompletedRecord | null = null;
/** The ends that this window has seen. Another one's may be undone there for a minute. */
const seen = new Set<unknown>();
let uploading = false;

const waiting = () => recordsOf(unwritten ?? storage.getJson(KEY));
const without = (id: unknown) => waiting().filter(({ client_id }) => client_id !== id);
const isNew = (ended_at: unknown): boolean => Math.abs(Date.now() - Date.parse(textOf(ended_at))) < MINUTE_MS;
const stands = ({ client_id, ended_at }: Record<string, unknown>): boolean =>
  seen.has(client_id) ? client_id !== held?.client_id : !isNew(ended_at);

function keep(list: object[]): void {
  unwritten = storage.setJson(KEY, list) ? null : list;
}

/** Uploads the waiting records, oldest first, until one has to wait. */
export async function flushQ(): Promise<void> {
  if (unwritten) keep(unwritten);
  const record = waiting().find(stands);
  if (uploading || !record) return;
  uploading = true;
  const token = await plixAuthToken();
  // Sent without its token, the game would not count for its player.
  const answer = token === undefined ? null : await post('/session', record, token);
  uploading = false;
  if (!isFinal(answer)) return;
  keep(without(record.client_id));
  if (answer.ok) recordAccepted.emit();
  await flushQ();
}

/** Keeps the record of a game that has ended, in place of an earlier end's. */
export function holdRecord(record: CompletedRecord): void {
  const client_id = held?.started_at === record.started_at ? held.client_id : record.client_id;
  held = { ...record, client_id };
  seen.add(client_id);
  keep(appended<object>(without(client_id), held, KEPT));
}

/** The end has been undone. */
export function withdrawRecord(): void {
  if (held) keep(without(held.client_id));
}

/** The end stands, so its record may go. */
export function releaseRecord(): void {
  held = null;
  void flushQ();
}

export function startUploads(): void {
  setTimeout(() => {
    void flushQ();
    setInterval(flushQ, RETRY_MS);
  }, FIRST_TRY_MS);
  window.addEventListener('online', flushQ);
}
