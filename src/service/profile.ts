import { signal } from '@preact/signals';
import { get } from '../common/api';
import { playerId } from './account';
import { type PlayerProfile, parseProfile } from './player-profile';

/** The signed-in player's profile as last loaded. */
export const me = signal<PlayerProfile | null>(null);

let loading = false;
let outdated = false;

/** One request at a time. Asked for meanwhile, it loads once more: the answer on its way may predate the reason. */
export async function loadProfile(): Promise<void> {
  outdated = loading;
  const id = playerId();
  if (loading || !id) return;
  loading = true;
  const answer = await get('/player', { id });
  loading = false;
  if (answer?.ok && playerId() === id) me.value = parseProfile(answer.body) ?? me.value;
  if (outdated) await loadProfile();
}
