// A venue's tablet that runs the home edition signs itself in as the venue.
import { post } from '../../../common/api';
import { isHomeEdition } from '../../../common/edition';
import { isRecord } from '../../../common/guard';
import { parseAccount, storedAccount } from '../../../service/account';
import { signIn } from './gate';

const VENUE_MS = 1500;
const RETRY_MS = 30_000;

async function venueSignIn(): Promise<void> {
  const key = window.PLIX_VENUE?.key;
  const name = window.PLIX_VENUE_HOME?.name;
  if (!key || !name || storedAccount()) return;
  const answer = await post('/auth', { action: 'venue', venue_key: key, name });
  // Somebody may have signed in by hand meanwhile.
  if (storedAccount()) return;
  const record = answer?.ok && isRecord(answer.body.session) && parseAccount(answer.body);
  if (record) signIn(record);
  else setTimeout(venueSignIn, RETRY_MS);
}

export function startVenueSignIn(): void {
  if (!isHomeEdition() || !window.PLIX_VENUE_HOME) return;
  // A native shell may set the venue a moment after the app has started.
  if (window.PLIX_VENUE) void venueSignIn();
  else setTimeout(venueSignIn, VENUE_MS);
}
