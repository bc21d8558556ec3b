// Finished games wait on the device until the service has them.

import { isFinal, post } from '../common/api';
import { MINUTE_MS } from '../common/calendar';
import { Emitter } from '../common/emitter';
import { askAs, playerId, type Reply } from './account';
import type { CompletedRecord } from './complete-record';
import { Outbox } from './outbox';

const FIRST_TRY_MS = 3000;
/** One game that the service chokes on must not hold up the others, and a service in trouble needs no rush. */
const MOST_TROUBLES = 2;

/** The service has taken a record, so its players' figures have changed. */
export const recordAccepted = new Emitter('[service] record');

const outbox = new Outbox('plix-records');
let uploading = false;

const upload = (record: object, token?: string) => post('/session', record, token);

async function uploadFor(player: unknown, record: object): Promise<Reply> {
  const owner = player === undefined ? playerId() : player;
  if (typeof owner === 'string') return askAs(owner, (token) => upload(record, token));
  return { answer: await upload(record), signedIn: true };
}

/** Uploads the waiting records, oldest first. Those of players who aren't signed in wait for them. */
export async function flushQ(): Promise<void> {
  if (uploading) return;
  uploading = true;
  const tried = new Set<unknown>();
  let troubles = 0;
  while (troubles < MOST_TROUBLES) {
    const waiting = outbox.next(tried);
    if (!waiting) break;
    const { player, ...record } = waiting;
    tried.add(record.client_id);
    const { answer, signedIn } = await uploadFor(player, record);
    if (answer && answer.status >= 500) {
      troubles++;
      outbox.moveLast(record.client_id);
    } else if (isFinal(answer)) {
      troubles = 0;
      outbox.remove(record.client_id);
      if (answer.ok) recordAccepted.emit();
    } else if (answer || signedIn) break;
  }
  uploading = false;
}

/** Keeps the record of a game that has ended, in place of an earlier end's. */
export function holdRecord(record: CompletedRecord): void {
  // What the full list has no room for has one try left, and nobody to go with.
  for (const { player, ...oldest } of outbox.hold({ ...record, player: playerId() ?? null })) void upload(oldest);
}

/** The end has been undone. */
export const withdrawRecord = (): void => outbox.withdraw();

/** The end stands, so its record may go. */
export function releaseRecord(): void {
  outbox.release();
  void flushQ();
}

export function startUploads(): void {
  setTimeout(() => {
    void flushQ();
    setInterval(flushQ, MINUTE_MS);
  }, FIRST_TRY_MS);
  window.addEventListener('online', flushQ);
}
