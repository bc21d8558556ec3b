// A replay takes seconds, and the running match is saved at each of its steps. Should the app or the game be closed
// meanwhile, the match can be resumed as it was before.
import { listOf } from '../../common/fields';
import { savedKeys } from '../../common/saved-match';
import { storage } from '../../common/storage';

const BEFORE_KEY = 'plix-before-fix';

/** `career`: the storage key of the career that the running match belongs to. */
export const keepSavedCopy = (career = ''): void =>
  void storage.setJson(BEFORE_KEY, [...savedKeys(career).map(storage.get), career]);
export const replayDone = (): void => storage.remove(BEFORE_KEY);

export function restoreSavedCopy(): void {
  const before = listOf(storage.getJson(BEFORE_KEY));
  for (const [index, key] of savedKeys(String(before[2] ?? '')).entries()) {
    if (typeof before[index] === 'string') storage.set(key, before[index]);
  }
  replayDone();
}
