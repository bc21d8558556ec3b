import { signal } from '@preact/signals';
import { get, isFinal, post } from '../common/api';
import { numberOf, recordsOf, textOf } from '../common/fields';
import { askAs, playerId } from './account';
import { deviceId } from './device-id';

/** Somebody with an account. `avg` is the 3-dart average, 0 for a new player. */
export interface Person {
  id: string;
  name: string;
  avg: number;
}

export const parsePeople = (list: unknown, idField: string): Person[] =>
  recordsOf(list)
    .map((entry) => ({ id: textOf(entry[idField]), name: textOf(entry.name), avg: numberOf(entry.avg) ?? 0 }))
    .filter(({ id }) => id);

export const friends = signal<Person[]>([]);

let asked = 0;

/** False when it is worth asking again later. */
export async function loadFriends(): Promise<boolean> {
  const mine = ++asked;
  const player = playerId();
  const { answer, signedIn } = await askAs(player, (token) => get('/friends', {}, token));
  // An older list that comes late doesn't have the friend just added.
  if (mine !== asked) return false;
  if (!signedIn) return !player;
  const list = answer?.ok && answer.body.friends;
  if (Array.isArray(list)) friends.value = parsePeople(list, 'id');
  // Neither an answer cut short nor a refused sign-in is the last word.
  return Array.isArray(list) || (isFinal(answer) && !answer.ok && answer.status !== 401);
}

/** False when nobody was asked or has answered, so that it is worth another try. */
export async function befriend(ids: readonly string[]): Promise<boolean> {
  const own = playerId();
  const others = ids.filter((id) => id !== own);
  const add = (friend_id: string) =>
    askAs(own, (token) => post('/friends', { action: 'add', friend_id, device_id: deviceId() }, token));
  const replies = await Promise.all(others.map(add));
  await loadFriends();
  return replies.every(({ answer }) => isFinal(answer));
}
