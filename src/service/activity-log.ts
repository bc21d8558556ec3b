import { listOf } from '../common/fields';
import { appended } from '../common/lists';
import { storage } from '../common/storage';

const KEY = 'plix-events';
const KEPT = 300;

interface ActivityEntry {
  type: string;
  detail: unknown;
  at: string;
}

export const activityLog = (): unknown[] => listOf(storage.getJson(KEY));

export function plixLog(type: string, detail: unknown = null): void {
  const entry: ActivityEntry = { type, detail, at: new Date().toISOString() };
  storage.setJson(KEY, appended(activityLog(), entry, KEPT));
}

/** Drops entries from the log's head that the service has taken. A full log may have dropped some of them already. */
export function forgetActivity(sent: readonly unknown[]): void {
  if (sent.length === 0) return;
  const last = JSON.stringify(sent.at(-1));
  const log = activityLog();
  const gone = log.slice(0, sent.length).findLastIndex((entry) => JSON.stringify(entry) === last);
  storage.setJson(KEY, log.slice(gone + 1));
}
