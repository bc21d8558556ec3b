// Signing up and in with an e-mailed code, and out again.
import { batch, signal } from '@preact/signals';
import { MINUTE_MS } from '../../../common/calendar';
import { numberOf, recordOf, textOf } from '../../../common/fields';
import { firstName } from '../../../common/names';
import { storage } from '../../../common/storage';
import { Timer } from '../../../common/time';
import { toast } from '../../../host/toast';
import { account } from '../../../service/account';
import * as service from '../../../service/sign-in';
import { clearLineup } from '../../players/lineup';
import { enter, go, replace, screen, visit } from '../navigation';
import { seatNewPlayer } from '../players/lineup';

const WELCOMED_KEY = 'plix-welcomed';
const PENDING_KEY = 'plix-auth-pending';
/**
 * A stored form older than this is dropped at the next start.
 */
const PENDING_MS = 15 * MINUTE_MS;
const RESEND_MS = 30_000;
/**
 * Within this delay deleteDigit can still call off the check of a full code.
 */
const VERIFY_AFTER_MS = 120;

interface Form {
  mode: 'signup' | 'login';
  email: string;
  name: string;
  adult: boolean;
  /**
   * Goes out as `marketing` with a sign-up, and is on from the start.
   */
  news18: boolean;
  code: string;
  error: string;
  /**
   * Held while a request runs; the steps that send something and the typing of digits do nothing
   * meanwhile.
   */
  busy: boolean;
  /** When the next code may be asked for. */
  resendAt: number;
}

const EMPTY: Form = {
  mode: 'signup',
  email: '',
  name: '',
  adult: false,
  news18: true,
  code: '',
  error: '',
  busy: false,
  resendAt: 0,
};

export const form = signal(EMPTY);
const autoVerify = new Timer();

/**
 * Puts a new object in place, as a signal tells its readers of a new value and not of a change
 * inside the old one.
 */
export function edit(change: Partial<Form>): void {
  form.value = { ...form.value, ...change };
}

/**
 * Lets go of `busy` as well, or the form would take no further try.
 */
const fail = (error: string): void => edit({ error, busy: false });

export function playAsGuest(): void {
  storage.set(WELCOMED_KEY, '1');
  go('home');
}

/** The e-mail comes first: a known one just signs in. */
export function toSignUp(): void {
  edit({ mode: 'signup' });
  enter('email');
}

export function toLogIn(): void {
  edit({ mode: 'login' });
  if (screen.value === 'signup') replace('login');
  else enter('login');
}

export async function submitEmail(): Promise<void> {
  if (form.value.busy) return;
  const email = service.emailOf(form.value.email);
  if (!email) return fail(service.BAD_EMAIL);
  edit({ email, busy: true, error: '' });
  const known = await service.isKnownEmail(email);
  // `busy` has to be let go here, because sendCode below returns at once while it is held.
  edit({ busy: false, mode: known ? 'login' : 'signup' });
  // The answer may come after the player has moved on; the mode is kept then, but no screen opens
  // and no code is sent.
  if (screen.value !== 'email') return;
  if (known) await sendCode();
  else enter('signup');
}

/**
 * Serves the first code and each new one. Only a sign-up needs a name, and that is tested before
 * the address, so with both missing the player is asked for the name first.
 */
export async function sendCode(): Promise<void> {
  const { busy, mode, adult, news18, ...typed } = form.value;
  if (busy) return;
  const email = service.emailOf(typed.email);
  const name = mode === 'signup' ? typed.name.trim() : '';
  if (mode === 'signup' && !name) return fail('Enter your name.');
  if (!email) return fail(service.BAD_EMAIL);
  edit({ busy: true, error: '' });
  const from = screen.value;
  const failure = await service.sendCode({ email, name, ...(mode === 'signup' && { marketing: news18 }) });
  // Whoever has gone elsewhere meanwhile does not want to be fetched back.
  if (screen.value !== from) return edit({ busy: false });
  if (failure) return fail(failure);
  // Kept as a moment and not as seconds left, so it still holds after a restart: a code sent at
  // 12:00:00 allows the next at 12:00:30.
  const resendAt = Date.now() + RESEND_MS;
  edit({ busy: false, email, code: '', resendAt });
  storage.setJson(PENDING_KEY, { email, name, mode, adult, news18, resendAt, at: Date.now() });
  // A new code is asked for on the code screen itself, which must not be entered a second time.
  if (from !== 'code') enter('code');
}

/**
 * Runs from the timer that the last digit starts. A string from the service is an error and
 * empties the boxes for another try; a record means that the player is signed in.
 */
async function verify(): Promise<void> {
  const { email, code, name, mode, adult, busy } = form.value;
  autoVerify.cancel();
  if (busy || code.length !== service.CODE_DIGITS) return;
  edit({ busy: true, error: '' });
  const record = await service.verifyCode(email, code, mode === 'signup' ? name.trim() : '');
  if (typeof record === 'string') return edit({ busy: false, code: '', error: record });
  // Reached only after success, so a wrong code leaves the pending form in place for a restart.
  for (const key of [PENDING_KEY, 'plix-guest']) storage.remove(key);
  storage.set(WELCOMED_KEY, '1');
  if (adult) storage.set('plix-adult', '1');
  // The batch lets the screens see player, line-up and form change at once. The ids are compared
  // before changePlayer, while the account is still the former one.
  batch(() => {
    // Whoever only signs in again goes on with the same players.
    if (account.value?.player.id !== record.player.id) seatNewPlayer();
    service.changePlayer(record);
    form.value = EMPTY;
    go('home');
  });
  toast(`Signed in. Welcome, ${firstName(record.player.name)}!`);
}

/** Takes single keys, and whole codes that the system fills in. */
export function typeCode(typed: string): void {
  const { busy, code } = form.value;
  if (busy) return;
  const digits = typed.replace(/\D/g, '');
  // A whole code replaces what was typed, fewer digits are added: after '12', a '3' gives '123',
  // but '654321' gives '654321'.
  const next = digits.length >= service.CODE_DIGITS ? digits : code + digits;
  edit({ code: next.slice(0, service.CODE_DIGITS), error: '' });
  if (form.value.code.length === service.CODE_DIGITS) autoVerify.start(VERIFY_AFTER_MS, verify);
}

/**
 * The timer is stopped first, so a code that is being corrected is not sent.
 */
export function deleteDigit(): void {
  autoVerify.cancel();
  if (!form.value.busy) edit({ code: form.value.code.slice(0, -1), error: '' });
}

/**
 * The pending form goes too, or a restart would lead back to the code for the old address. The
 * address stays in the field to be corrected.
 */
export function changeEmail(): void {
  storage.remove(PENDING_KEY);
  edit({ code: '' });
  go('email', ['welcome']);
}

export function signOut(): void {
  if (!confirm('Sign out of PLIX on this phone?')) return;
  batch(() => {
    service.changePlayer(null);
    clearLineup();
    go('home');
  });
  toast('Signed out');
}

/** The system may have closed the app while the player was reading the e-mail. */
function takeUpPending(): boolean {
  const pending = recordOf(storage.getJson(PENDING_KEY));
  const email = textOf(pending.email);
  // A missing time counts as 0, which is far older than the limit, so such a form is dropped as
  // well.
  if (!email || Date.now() - (numberOf(pending.at) ?? 0) > PENDING_MS) {
    storage.remove(PENDING_KEY);
    return false;
  }
  // What is missing falls back to the values of EMPTY: `adult` needs a stored true, `news18` a
  // stored false to be off. The code is not stored and has to be typed.
  edit({
    email,
    name: textOf(pending.name),
    mode: pending.mode === 'login' ? 'login' : 'signup',
    adult: pending.adult === true,
    news18: pending.news18 !== false,
    resendAt: numberOf(pending.resendAt) ?? 0,
  });
  return true;
}

/**
 * Belongs at the start and runs once, as each call adds another subscription. A pending code goes
 * before the home screen, even for somebody who is signed in.
 */
export function chooseFirstScreen(): void {
  if (takeUpPending()) go('code', ['welcome']);
  else go(account.value || storage.get(WELCOMED_KEY) ? 'home' : 'welcome');
  visit.subscribe(() => edit({ error: '' }));
}
