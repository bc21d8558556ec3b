// Sign-in by phone: this device shows a code and waits until the player has confirmed it there.
import { batch, computed, signal } from '@preact/signals';
import { get, hasService } from '../../../common/api';
import { MINUTE_MS } from '../../../common/calendar';
import { isTv } from '../../../common/device';
import { isOwnDevice } from '../../../common/edition';
import { isRecord } from '../../../common/guard';
import { account, mustSignIn, parseAccount, playerId } from '../../../service/account';
import { clearLineup, takeSeat } from '../../players/lineup';
import { screen, show } from '../navigation';
import { openPhoneCode, type PhoneCode } from '../phone-code';
import { poll } from '../poll';
import { deferred, guest, signIn } from './gate';

const POLL_MS = 2000;
const RENEW_MS = 14 * MINUTE_MS;

export const link = signal<PhoneCode | null>(null);

export function signInByPhone(): void {
  link.value = null;
  show('link');
}

async function askAboutLink(): Promise<void> {
  const opened = link.value;
  if (!opened?.code || Date.now() - opened.at > RENEW_MS) {
    link.value = await openPhoneCode('/link');
    return;
  }
  const answer = await get('/link', { code: opened.code });
  if (!answer?.ok || link.value !== opened || !mustSignIn.value) return;
  const { status, session } = answer.body;
  const record = status === 'approved' && isRecord(session) && parseAccount(answer.body);
  if (status === 'expired' || record) link.value = null;
  if (!record) return;
  // Whoever only signs in again goes on with the same players.
  const again = playerId() === record.player.id;
  // Nor does a start that has waited for this lose the players who were named for it.
  const startWaits = deferred.value !== null;
  batch(() => {
    if (!again && !startWaits) clearLineup();
    signIn(record);
    // On a venue's tablet a new line-up has guests only.
    if (!again && (startWaits || !isOwnDevice())) takeSeat();
  });
}

export function startPhoneSignIn(): void {
  // Typing with a remote is a chore, so a TV's first screen offers the phone.
  if (isTv() && isOwnDevice() && hasService() && !account.value && !guest.value) show('link');
  const linkShown = computed(() => screen.value === 'link' || null);
  poll(POLL_MS, linkShown, askAboutLink);
}
