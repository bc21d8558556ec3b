// A venue's tablet that runs the home edition signs itself in as the venue.
import { post } from '../../../common/api';
import { isHomeEdition } from '../../../common/edition';
import { isRecord } from '../../../common/guard';
import { mustSignIn, parseAccount, signInNotice, storedAccount } from '../../../service/account';
import { isSignIn, screen } from '../navigation';
import { signIn } from './gate';

const VENUE_MS = 1500;
const RETRY_MS = 30_000;

async function venueSignIn(): Promise<void> {
  const key = window.PLIX_VENUE?.key;
  const name = window.PLIX_VENUE_HOME?.name;
  if (!key || !name || !mustSignIn.value) return;
  const answer = isSignIn(screen.value) ? null : await post('/auth', { action: 'venue', venue_key: key, name });
  const record = answer?.ok && isRecord(answer.body.session) && parseAccount(answer.body);
  // A customer who has meanwhile begun to sign in isn't put out of the form.
  if (!record || isSignIn(screen.value)) setTimeout(venueSignIn, RETRY_MS);
  // Whoever has signed in by hand stays, and signs in again by hand.
  else if (mustSignIn.value && [undefined, record.player.id].includes(storedAccount()?.player.id)) signIn(record);
}

export function startVenueSignIn(): void {
  if (!isHomeEdition() || !window.PLIX_VENUE_HOME) return;
  // Its session may end some day, or be refused at once. Whoever signs it out by hand wants to sign in as somebody else.
  const start = () => {
    void venueSignIn();
    signInNotice.subscribe((ended) => void (ended && setTimeout(venueSignIn, RETRY_MS)));
  };
  // A native shell may set the venue a moment after the app has started.
  if (window.PLIX_VENUE) start();
  else setTimeout(start, VENUE_MS);
}
