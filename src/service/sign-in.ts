// Signing in with a code that the service e-mails, and what changes with the player.
import { post } from '../common/api';
import { isRecord } from '../common/guard';
import { type AccountRecord, account, noticeNewSession, parseAccount, setAccount, storedAccount } from './account';
import { failureText } from './failure';
import { friends, loadFriends } from './friends';
import { loadProfile, me } from './profile';
import { flushQ } from './record-queue';

export const CODE_DIGITS = 6;
export const BAD_EMAIL = 'Enter a valid email address.';
const LOAD_AGAIN_MS = 30_000;
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** As the service knows it; null for what is no address. */
export function emailOf(typed: string): string | null {
  const email = typed.trim().toLowerCase();
  return EMAIL.test(email) ? email : null;
}

/** Null when the service cannot tell. */
export async function isKnownEmail(email: string): Promise<boolean | null> {
  const answer = await post('/auth', { action: 'check', email });
  return answer?.ok ? answer.body.exists === true : null;
}

/** Answers what to tell the player when no code could be sent. */
export async function sendCode(details: { email: string; name: string; marketing?: boolean }): Promise<string | null> {
  const answer = await post('/auth', { action: 'start', ...details });
  return answer?.ok ? null : failureText(answer);
}

/** The account, or what to tell the player. */
export async function verifyCode(email: string, code: string, name: string): Promise<AccountRecord | string> {
  const answer = await post('/auth', { action: 'verify', email, code, name });
  const record = answer?.ok && isRecord(answer.body.session) && parseAccount({ ...answer.body, email });
  return record || failureText(answer);
}

/** What is still to be had of the player. */
const missing = new Set<() => Promise<boolean>>();

function loadMissing(): void {
  noticeNewSession();
  for (const load of missing) void load().then((known) => known && missing.delete(load));
}

function loadPlayer(): void {
  missing.add(loadProfile).add(loadFriends);
  loadMissing();
}

/** Null signs out. */
export function changePlayer(record: AccountRecord | null): void {
  setAccount(record);
  me.value = null;
  friends.value = [];
  loadPlayer();
  // What was waiting for the new player goes, and what the last one leaves behind.
  void flushQ();
}

/** Takes up the account of last time. The app may open before the Wi-Fi is up, so it asks until it has all. */
export function startPlayer(): void {
  account.value = storedAccount();
  loadPlayer();
  setInterval(loadMissing, LOAD_AGAIN_MS);
}
