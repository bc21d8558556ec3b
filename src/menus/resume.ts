// The match that was left part-way, as every menu offers it.
import { ownerOf } from '../career/owner';
import { saveKeyOf } from '../career/save-key';
import { isOwnDevice } from '../common/edition';
import { type SavedMatch, savedMatch } from '../common/saved-match';
import { type Store, storage } from '../common/storage';
import type { RosterEntry } from '../contract/launch';
import { ask } from '../host/chrome/ask';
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

/**
 * Does `begin`, which launches a new game. A new 501 or 301 takes the place of one that was left part-way, so the player
 * may go on with that one instead.
 */
export function beginNew(key: string, players: readonly RosterEntry[], begin: () => void): void {
  // A match online isn't kept, so it takes nobody's place. On a pub's tablet the one that waits is another party's.
  const takesPlace = key === 'x01' && isOwnDevice() && !players.some(({ online }) => online);
  const waiting = takesPlace && savedMatch();
  if (!waiting) {
    begin();
    return;
  }
  ask(`Carry on with ${waiting.summary.names.join(' v ')}?`, 'A new match takes its place.', [
    { label: 'Resume', style: 'gold', main: true, action: resumeMatch },
    { label: 'New match', style: 'plain', action: begin },
  ]);
}
