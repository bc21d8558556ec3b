import { recordOf, textOf } from '../common/fields';
import type { Store } from '../common/storage';
import { LAST_VERSION_KEY } from './version';

const DONE_KEY = 'plix-grelling-cleanup';
const ACCOUNT_KEY = 'plix-account';
const FIRST_SOUND_BUILD = '20261113';

/** Earlier builds could leave a player's device signed in as this venue. Runs once, before the account is read. */
export function signOutVenueAccount(store: Store): void {
  // Where the mark cannot be kept, this would sign the account out at every start.
  if (store.get(DONE_KEY) || !store.set(DONE_KEY, '1')) return;
  if ((store.get(LAST_VERSION_KEY) ?? '') >= FIRST_SOUND_BUILD) return;
  const { name } = recordOf(recordOf(store.getJson(ACCOUNT_KEY)).player);
  if (textOf(name).trim().toLowerCase() === 'grelling pub') store.remove(ACCOUNT_KEY);
}
