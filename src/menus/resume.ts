// The match that was left part-way, as every menu offers it.
import { ownerOf } from '../career/owner';
import { saveKeyOf } from '../career/save-key';
import { type SavedMatch, savedMatch } from '../common/saved-match';
import { type Store, storage } from '../common/storage';
import { launch } from '../host/launch';
import { refreshed } from './refreshed';

/** The ordinary match. The player's career match has its place in the career, and shows where there is no other. */
export const matchToResume = (store: Store = storage, now = Date.now()): SavedMatch | null =>
  savedMatch('', store, now) ?? savedMatch(saveKeyOf(ownerOf()), store, now);

export function resumeMatch(): void {
  const saved = matchToResume();
  if (saved) launch('x01', saved.roster, saved.options);
  else refreshed.value++;
}
