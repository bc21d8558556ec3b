import { signal } from '@preact/signals';
import { get, isFinal } from '../common/api';
import { playerId } from './account';
import { type PlayerProfile, parseProfile } from './player-profile';

/** The signed-in player's profile as last loaded. */
export const me = signal<PlayerProfile | null>(null);

let loading = false;
let outdated = false;

/**
 * One request at a time. Asked for meanwhile, it loads once more: the answer on its way may predate the reason. False
 * when it is worth asking again later; a deleted account's profile never comes.
 */
export async function loadProfile(): Promise<boolean> {
  outdated = loading;
  const id = playerId();
  if (loading || !id) return false;
  loading = true;
  const answer = await get('/player', { id });
  loading = false;
  const profile = answer?.ok ? parseProfile(answer.body) : null;
  if (profile && playerId() === id) me.value = profile;
  if (outdated) return loadProfile();
  return profile !== null || (isFinal(answer) && !answer.ok);
}
