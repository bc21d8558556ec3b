// A replay takes seconds, and the running match is saved at each of its steps. Should the app or the game be closed
// meanwhile, the match can be resumed as it was before.
import { listOf } from '../../common/fields';
import { storage } from '../../common/storage';
import { LIVE_RECORD_PREFIX } from '../../contract/record';
import { X01_LIVE_KEY } from '../../contract/x01';

const SAVED_KEYS = [X01_LIVE_KEY, `${LIVE_RECORD_PREFIX}x01`];
const BEFORE_KEY = 'plix-before-fix';

export const keepSavedCopy = (): void => void storage.setJson(BEFORE_KEY, SAVED_KEYS.map(storage.get));
export const replayDone = (): void => storage.remove(BEFORE_KEY);

export function restoreSavedCopy(): void {
  const before = listOf(storage.getJson(BEFORE_KEY));
  for (const [index, key] of SAVED_KEYS.entries()) {
    if (typeof before[index] === 'string') storage.set(key, before[index]);
  }
  replayDone();
}
