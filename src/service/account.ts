import { signal } from '@preact/signals';
import { isFinal, post } from '../common/api';
import { numberOf, recordOf, textOf } from '../common/fields';
import { storage } from '../common/storage';

const KEY = 'plix-account';
const REFRESH_AHEAD_MS = 60_000;

interface Session {
  access_token: string;
  refresh_token: string;
  /** Unix time in seconds. Without it the token is good for ever. */
  expires_at: number | null;
}

export interface AccountRecord {
  email: string;
  player: { id: string; name: string; handle?: string };
  session: Session;
}

function parseSession(value: unknown): Session {
  const { access_token, refresh_token, expires_at } = recordOf(value);
  return { access_token: textOf(access_token), refresh_token: textOf(refresh_token), expires_at: numberOf(expires_at) };
}

/** Null without a player id. */
export function parseAccount(value: unknown): AccountRecord | null {
  const { email, player, session } = recordOf(value);
  const { id, name, handle } = recordOf(player);
  if (!textOf(id)) return null;
  return {
    email: textOf(email),
    player: { id: textOf(id), name: textOf(name), handle: textOf(handle) || undefined },
    session: parseSession(session),
  };
}

/** The one that the storage had no room for. */
let unstored: AccountRecord | null = null;

function store(record: AccountRecord): void {
  unstored = storage.setJson(KEY, record) ? null : record;
}

export function storedAccount(): AccountRecord | null {
  if (unstored) store(unstored);
  return unstored ?? parseAccount(storage.getJson(KEY));
}

/** Who is signed in, for the screens. Tokens are always read anew: another window may have fetched them. */
export const account = signal<AccountRecord | null>(null);

export const playerId = (): string | undefined => account.value?.player.id;

export function setAccount(record: AccountRecord | null): void {
  unstored = null;
  // Where there is no room for a new player's, the last one's must not stay.
  storage.remove(KEY);
  if (record) store(record);
  account.value = record;
}

/** On its way, for all who ask: a service may take each refresh token only once. */
let refreshing: { from: string; token: Promise<string | null | undefined> } | null = null;

/**
 * The access token, refreshed first when it is about to run out. Null when none can be had, and undefined when only the
 * service's silence or trouble stands in the way: it is worth asking again later.
 */
export async function plixAuthToken(): Promise<string | null | undefined> {
  const asked = storedAccount();
  if (!asked?.session.access_token) return null;
  const { access_token, refresh_token, expires_at } = asked.session;
  if (expires_at === null || expires_at * 1000 > Date.now() + REFRESH_AHEAD_MS) return access_token;
  if (!refresh_token) return null;
  if (refreshing?.from !== refresh_token) refreshing = { from: refresh_token, token: refreshed(asked) };
  const mine = refreshing;
  const token = await mine.token;
  if (refreshing === mine) refreshing = null;
  return token;
}

async function refreshed({ player, session }: AccountRecord): Promise<string | null | undefined> {
  const { refresh_token } = session;
  const answer = await post('/auth', { action: 'refresh', refresh_token });
  if (!isFinal(answer)) return undefined;
  const current = storedAccount();
  // Somebody else may have signed in while the answer was on its way.
  if (current?.player.id !== player.id) return null;
  const fresh = parseSession(answer.ok ? answer.body.session : null);
  if (fresh.access_token) {
    store({ ...current, session: fresh });
    return fresh.access_token;
  }
  // Another window may have been quicker.
  return current.session.refresh_token === refresh_token ? null : current.session.access_token;
}
