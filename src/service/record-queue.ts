// Finished games wait on the device until the service has them.

import { post } from '../common/api';
import { Emitter } from '../common/emitter';
import { recordsOf } from '../common/fields';
import { appended } from '../common/lists';
import { storage } from '../common/storage';
import { accessToken } from './account';
import type { CompletedRecord } from './complete-record';

const KEY = 'plix-records';
const KEPT = 50;
const FIRST_TRY_MS = 3000;
const RETRY_MS = 60_000;
/** Timed out and too many requests: the only 4xx answers that say nothing against the record. */
const TRY_LATER = new Set([408, 429]);

/** The service has taken a record, so its players' figures have changed. */
export const recordAccepted = new Emitter('[service] record');

const waiting = () => recordsOf(storage.getJson(KEY));
const isRefusal = (status: number): boolean => status >= 400 && status < 500 && !TRY_LATER.has(status);

let uploading = false;

/** Uploads the waiting records, oldest first, until one has to wait. */
export async function flushQ(): Promise<void> {
  const [record] = waiting();
  if (uploading || !record) return;
  uploading = true;
  const token = await accessToken();
  // Sent without its token, the game would not count for its player.
  const answer = token === undefined ? null : await post('/session', record, token);
  uploading = false;
  if (!answer || !(answer.ok || isRefusal(answer.status))) return;
  const rest = waiting().filter(({ client_id }) => client_id !== record.client_id);
  const removed = storage.setJson(KEY, rest);
  if (answer.ok) recordAccepted.emit();
  // With storage failing, going on at once would send the same record in a loop.
  if (removed) await flushQ();
}

export function queueRecord(record: CompletedRecord): void {
  storage.setJson(KEY, appended<object>(waiting(), record, KEPT));
  void flushQ();
}

export function startUploads(): void {
  setTimeout(() => {
    void flushQ();
    setInterval(flushQ, RETRY_MS);
  }, FIRST_TRY_MS);
  window.addEventListener('online', flushQ);
}
