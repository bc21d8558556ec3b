// Sign-in with a code that the service e-mails.
import { batch, signal } from '@preact/signals';
import { MINUTE_MS } from '../../../common/calendar';
import { Emitter } from '../../../common/emitter';
import { numberOf, recordOf, textOf } from '../../../common/fields';
import { storage } from '../../../common/storage';
import { Timer } from '../../../common/time';
import { account, playerId } from '../../../service/account';
import * as service from '../../../service/sign-in';
import { takeSeat } from '../../players/lineup';
import { isSignIn, screen } from '../navigation';
import { openSignIn, playAsGuest, signIn } from './gate';

const PENDING_KEY = 'plix-auth-pending-tab';
const PENDING_MS = 15 * MINUTE_MS;
const AUTO_VERIFY_MS = 50;

interface Form {
  step: 'email' | 'code';
  /** Sign up or log in. */
  mode: 'up' | 'in';
  email: string;
  name: string;
  code: string;
  error: string;
  busy: boolean;
}

const EMPTY: Form = { step: 'email', mode: 'up', email: '', name: '', code: '', error: '', busy: false };

export const form = signal(EMPTY);

/** The on-screen keyboard covers part of the form. */
export const keyboardUp = signal(false);

/** The field that the player has to fill next. */
export const fieldWanted = new Emitter<[field: 'name' | 'code']>('[menus] sign-in');

const autoVerify = new Timer();

/** What people have typed so far. An answer to what stood there before is no longer waited for. */
let typings = 0;

export function editForm(change: Partial<Form>): void {
  form.value = { ...form.value, ...change };
}

export function typeIn(change: Partial<Form>): void {
  typings++;
  editForm({ ...change, busy: false });
}

export const backToEmail = (): void => editForm({ step: 'email', code: '', error: '' });
const fail = (error: string): void => editForm({ error: screen.value === 'login' ? error : '', busy: false });
/** None in the form's log-in half, which shows no name: one that stands there may be somebody else's. */
const givenName = ({ mode, name }: Form): string => (mode === 'up' ? name.trim() : '');

export async function sendCode(): Promise<void> {
  if (form.value.busy) return;
  const email = service.emailOf(form.value.email);
  if (!email) return fail(service.BAD_EMAIL);
  editForm({ busy: true, error: '' });
  const asked = typings;

  const known = (await service.isKnownEmail(email)) ?? form.value.mode === 'in';
  if (asked !== typings) return;
  const name = givenName(form.value);
  const mode = known ? 'in' : 'up';
  editForm({ mode });
  if (!known && !name) {
    fail('New to PLIX: add your name, then send your code.');
    return fieldWanted.emit('name');
  }

  const failure = await service.sendCode({ email, name: known ? '' : name });
  if (asked !== typings) return;
  if (screen.value !== 'login') return editForm({ busy: false });
  if (failure) return fail(failure);
  storage.setJson(PENDING_KEY, { email, name, mode, at: Date.now() });
  editForm({ step: 'code', mode, email, name, code: '', busy: false });
  fieldWanted.emit('code');
}

export async function verifyCode(): Promise<void> {
  const { email, code, busy } = form.value;
  autoVerify.cancel();
  if (busy) return;
  if (code.length !== service.CODE_DIGITS) return fail('Enter the 6-digit code from the email.');
  editForm({ busy: true, error: '' });
  const asked = typings;

  const record = await service.verifyCode(email, code, givenName(form.value));
  if (asked !== typings) return;
  if (typeof record === 'string') return fail(record);
  storage.remove(PENDING_KEY);
  // Whoever only signs in again goes on with the same players.
  const again = playerId() === record.player.id;
  batch(() => {
    editForm({ busy: false });
    signIn(record);
    if (!again) takeSeat();
  });
}

export function typeCode(typed: string): void {
  const code = typed.replace(/\D/g, '').slice(0, service.CODE_DIGITS);
  if (code === form.value.code) editForm({ error: '' });
  else typeIn({ code, error: '' });
  if (code.length === service.CODE_DIGITS) autoVerify.start(AUTO_VERIFY_MS, verifyCode);
  else autoVerify.cancel();
}

/** A code that was sent and then turned down must not greet the player at the next start. */
export function skipSignIn(): void {
  storage.remove(PENDING_KEY);
  playAsGuest();
}

/** The system may have reloaded the app while the player was reading the e-mail. */
function takeUpPending(): void {
  const { email, name, mode, at } = recordOf(storage.getJson(PENDING_KEY));
  if (account.value || !textOf(email) || Date.now() - (numberOf(at) ?? 0) >= PENDING_MS) {
    storage.remove(PENDING_KEY);
    return;
  }
  openSignIn();
  editForm({ step: 'code', email: textOf(email), name: textOf(name), mode: mode === 'up' ? 'up' : 'in' });
}

export function startEmailSignIn(): void {
  takeUpPending();
  screen.subscribe((now) => {
    // The next one to open it may be somebody else.
    if (!isSignIn(now)) form.value = EMPTY;
    else if (now !== 'login') backToEmail();
  });
}
