// The player's side of online play at the service: their @username and figures, their friends, and who else is there.
import { signal } from '@preact/signals';
import { type Answer, get, NO_CONNECTION, post } from '../common/api';
import { numberOf, recordOf, recordsOf, textOf } from '../common/fields';
import { storage } from '../common/storage';
import type { OnlineProfile } from '../contract/hooks';
import { askAs, playerId } from './account';

const KEY = 'plix-online-me';
const PATH = '/online';
const FAILED = 'Something went wrong';

export interface OnlinePerson {
  id: string;
  name: string;
  /** Empty until they have picked one. */
  username: string;
  /** The 3-dart average, 0 for a new player. */
  avg: number;
  friend: boolean;
}

interface Cached {
  me: OnlineProfile | null;
  friends: OnlinePerson[];
}

function parseMe(value: unknown): OnlineProfile | null {
  const { id, name, username, online } = recordOf(value);
  const { games, wins, darts } = recordOf(online);
  const amount = (figure: unknown) => Math.max(0, numberOf(figure) ?? 0);
  if (!textOf(id)) return null;
  return {
    id: textOf(id),
    name: textOf(name),
    username: textOf(username),
    online: { games: amount(games), wins: amount(wins), darts: amount(darts) },
  };
}

const parsePeople = (list: unknown, friends: boolean): OnlinePerson[] =>
  recordsOf(list)
    .map(({ id, name, username, avg, friend }) => ({
      id: textOf(id),
      name: textOf(name),
      username: textOf(username),
      avg: Math.max(0, numberOf(avg) ?? 0),
      friend: friends || friend === true,
    }))
    .filter(({ id }) => id);

function readCache(): Cached {
  const { me, friends } = recordOf(storage.getJson(KEY));
  return { me: parseMe(me), friends: parsePeople(friends, true) };
}

const cached = signal(readCache());

function keep(next: Cached): void {
  cached.value = next;
  storage.setJson(KEY, { ...next, at: Date.now() });
}

/** As last loaded, for whoever was signed in then. */
export const cachedProfile = (): OnlineProfile | null => cached.value.me;

const isOwn = (profile: OnlineProfile | null): boolean => !!profile && profile.id === playerId();

export const ownProfile = (): OnlineProfile | null => (isOwn(cached.value.me) ? cached.value.me : null);
export const onlineFriends = (): OnlinePerson[] => (isOwn(cached.value.me) ? cached.value.friends : []);

/** Rejects with a text for the player. */
async function onlApi(call: (token: string) => Promise<Answer | null>): Promise<Answer['body']> {
  const { answer, signedIn } = await askAs(playerId(), call);
  if (!signedIn) throw new Error('Sign in to play online');
  if (!answer) throw new Error(NO_CONNECTION);
  if (!answer.ok) throw new Error(textOf(answer.body.error) || FAILED);
  return answer.body;
}

async function ask(query: Record<string, string>): Promise<Answer['body']> {
  const body = await onlApi((token) => askOnline(token, query));
  // Cut short on its way, an answer says neither yes nor no.
  if (Object.keys(body).length === 0) throw new Error(FAILED);
  return body;
}

/** How often the player has changed something here. */
let changes = 0;

export async function loadOnline(): Promise<void> {
  const before = changes;
  const { me, friends } = await ask({});
  // The answer may not know of the friend just added.
  if (changes !== before) return loadOnline();
  const profile = parseMe(me);
  if (isOwn(profile)) keep({ me: profile, friends: parsePeople(friends, true) });
}

/** Why the name can't be had; null when it can. */
export async function whyTaken(name: string): Promise<string | null> {
  const { available, reason } = await ask({ check: name });
  return available === true ? null : textOf(reason) || 'That name is taken';
}

export async function findPlayers(name: string): Promise<OnlinePerson[]> {
  const { players } = await ask({ q: name });
  return parsePeople(players, false).filter(({ id }) => id !== playerId());
}

/** Answers the name as the service saved it. */
export async function saveUsername(name: string): Promise<string> {
  const answer = await onlApi((token) => post(PATH, { action: 'username', username: name }, token));
  changes++;
  const username = textOf(answer.username) || name;
  const { me, friends } = cached.value;
  if (me && isOwn(me)) keep({ me: { ...me, username }, friends });
  window.plixOnlineChanged?.();
  return username;
}

export async function addOnlineFriend(person: OnlinePerson): Promise<void> {
  await onlApi((token) => post(PATH, { action: 'friend', friend_id: person.id }, token));
  changes++;
  const { me, friends } = cached.value;
  keep({ me, friends: [...friends.filter(({ id }) => id !== person.id), { ...person, friend: true }] });
}

export interface OnlineResult {
  match: string;
  key: string;
  opponent_id: string;
  darts: number;
  /** Null when the game gave no place. */
  won: boolean | null;
  points: number;
}

export const askOnline = (token: string, query: Record<string, string> = {}): Promise<Answer | null> =>
  get(PATH, query, token);

export const reportResult = (result: object, token: string): Promise<Answer | null> =>
  post(PATH, { action: 'result', ...result }, token);
