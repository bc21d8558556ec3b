import { listOf } from '../common/fields';
import { appended } from '../common/lists';
import { storage } from '../common/storage';

const KEY = 'plix-events';
const KEPT = 300;

export interface ActivityEntry {
  type: string;
  detail: unknown;
  at: string;
}

export function plixLog(type: string, detail: unknown = null): void {
  const entry: ActivityEntry = { type, detail, at: new Date().toISOString() };
  storage.setJson(KEY, appended(listOf(storage.getJson(KEY)), entry, KEPT));
}
