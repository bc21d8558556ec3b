import { computed, signal } from '@preact/signals';
import { type Answer, askWithToken, isFinal, post, type Token } from '../common/api';
import { HOUR_MS } from '../common/calendar';
import { numberOf, recordOf, textOf } from '../common/fields';
import { inTurn } from '../common/locks';
import { storage } from '../common/storage';

const KEY = 'plix-account';
const REFRESH_AHEAD_MS = 60_000;
const LEAVING_MS = 12 * HOUR_MS;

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

/** The access token of the session that the service has refused to renew. */
const ended = signal<string | null>(null);

/** Stands wherever the screens tell that the player is signed in, once their session has ended. */
export const signInNotice = computed(() => (ended.value === null ? null : 'Sign in again to save your games'));
/** Instead for everybody else who plays signed in here: their games go up with the player's. */
export const othersNotice = computed(() => (ended.value === null ? null : 'Signed in · games waiting'));
export const mustSignIn = computed(() => !account.value || ended.value !== null);

/** Who has signed out: for hours, as the line may be down, their sessions still take along what they have played. */
const leaving = new Set<AccountRecord>();

export function setAccount(record: AccountRecord | null): void {
  const before = signedIn(playerId());
  if (before && before.player.id !== record?.player.id) {
    leaving.add(before);
    setTimeout(() => leaving.delete(before), LEAVING_MS);
  }
  unstored = null;
  // Where there is no room for a new player's, the last one's must not stay.
  storage.remove(KEY);
  if (record) store(record);
  ended.value = null;
  account.value = record;
}

/** Null unless window and storage both name the player: another window may have changed the account. */
function signedIn(player: string | undefined): AccountRecord | null {
  const stored = storedAccount();
  return player && player === playerId() && player === stored?.player.id ? stored : null;
}

const recordFor = (player: string | undefined): AccountRecord | null =>
  signedIn(player) ?? [...leaving].findLast((record) => record.player.id === player) ?? null;

/** Another window may have signed the player in again. */
export function noticeNewSession(): void {
  if (storedAccount()?.session.access_token !== ended.value) ended.value = null;
}

/** On its way, for all who ask: the service takes each refresh token only once. */
let renewing: { from: string; token: Promise<Token> } | null = null;

/** Renewed first when it is about to run out, or is the one that the service has refused, whatever the clock says. */
async function tokenOf(player: string | undefined, refused?: string): Promise<Token> {
  noticeNewSession();
  const { access_token, expires_at } = recordFor(player)?.session ?? {};
  if (!access_token || access_token === ended.value) return null;
  const lasts = expires_at == null || expires_at * 1000 > Date.now() + REFRESH_AHEAD_MS;
  if (refused ? access_token !== refused : lasts) return access_token;
  if (renewing?.from !== access_token) {
    renewing = { from: access_token, token: inTurn(KEY, () => renewed(player, access_token)) };
  }
  const mine = renewing;
  const token = await mine.token;
  if (renewing === mine) renewing = null;
  return token;
}

async function renewed(player: string | undefined, from: string): Promise<Token> {
  const asked = recordFor(player);
  // Another window has been quicker.
  if (asked?.session.access_token !== from) return asked?.session.access_token ?? null;
  const { refresh_token } = asked.session;
  const answer = refresh_token ? await post('/auth', { action: 'refresh', refresh_token }) : null;
  const current = recordFor(player);
  if (current?.session.access_token !== from) return current?.session.access_token ?? null;
  const session = parseSession(answer?.ok ? answer.body.session : null);
  if (session.access_token) {
    if (leaving.has(current)) current.session = session;
    else store({ ...current, session });
    return session.access_token;
  }
  // Neither an answer cut short nor a wrong address says anything against the session.
  if (refresh_token && (!isFinal(answer) || answer.ok || answer.status === 404)) return undefined;
  if (!leaving.delete(current)) ended.value = from;
  return null;
}

/** The signed-in player's token, for pages that ask the service themselves. */
export async function plixAuthToken(refused?: string): Promise<Token> {
  const player = playerId();
  const token = await tokenOf(player, refused);
  return signedIn(player) ? token : null;
}

export interface Reply {
  /** Null without a token, or without an answer. */
  answer: Answer | null;
  /** False once the player has left, or has to sign in again. */
  signedIn: boolean;
}

/** Asks the service in a player's name, as long as they are signed in. */
export async function askAs(
  player: string | undefined,
  call: (token: string) => Promise<Answer | null>,
): Promise<Reply> {
  const { token, answer } = await askWithToken((refused) => tokenOf(player, refused), call);
  return { answer, signedIn: token !== null && signedIn(player) !== null };
}
