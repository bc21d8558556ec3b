// The way into sign-in and out of it again, with the launch that waits meanwhile.
import { batch, signal } from '@preact/signals';
import { hasService } from '../../../common/api';
import { isHomeEdition, isOwnDevice } from '../../../common/edition';
import { storage } from '../../../common/storage';
import { type AccountRecord, account, playerId, storedAccount } from '../../../service/account';
import { changePlayer, startPlayer } from '../../../service/sign-in';
import { clearLineup } from '../../players/lineup';
import { isSignIn, type Screen, screen, show } from '../navigation';

const GUEST_KEY = 'plix-guest';
const DEFERRED_MS = 250;

export const guest = signal(false);

/** What the player was about to do when sign-in stepped in. */
export const deferred = signal<(() => void) | null>(null);
let authFrom: Screen = 'home';

function setGuest(on: boolean): void {
  guest.value = on;
  if (on) storage.set(GUEST_KEY, '1');
  else storage.remove(GUEST_KEY);
}

export function openSignIn(then: (() => void) | null = null): void {
  if (!isSignIn(screen.value)) authFrom = screen.value;
  deferred.value = then;
  show('login');
}

export function plixAuthGate(then: () => void): boolean {
  if (!isOwnDevice() || !hasService() || account.value || guest.value || storedAccount()) return true;
  openSignIn(then);
  return false;
}

/** Runs `action` now, or once the player is through sign-in. */
export function gated(action: () => void): void {
  if (plixAuthGate(action)) action();
}

export const leaveSignIn = (): void => show(authFrom);

function finishSignIn(change: () => void): void {
  const action = deferred.value;
  batch(() => {
    const stillHere = isSignIn(screen.value);
    change();
    if (stillHere) leaveSignIn();
  });
  if (action) setTimeout(action, DEFERRED_MS);
}

function changeTo(record: AccountRecord | null): void {
  const left = playerId();
  setGuest(false);
  changePlayer(record);
  if (left && left !== record?.player.id) clearLineup();
}

export const playAsGuest = (): void => finishSignIn(() => setGuest(true));

export const signIn = (record: AccountRecord): void => finishSignIn(() => changeTo(record));

export function signOut(): void {
  batch(() => {
    changeTo(null);
    show('home');
  });
}

export function startAccount(): void {
  // However sign-in is left, its launch must not go off by itself some other time.
  screen.subscribe((now) => {
    if (isSignIn(now)) return;
    deferred.value = null;
    authFrom = 'home';
  });
  if (!isHomeEdition()) return;
  guest.value = storage.get(GUEST_KEY) === '1';
  startPlayer();
}
