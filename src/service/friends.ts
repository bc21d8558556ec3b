import { signal } from '@preact/signals';
import { get, isFinal, post } from '../common/api';
import { numberOf, recordsOf, textOf } from '../common/fields';
import { playerId, plixAuthToken } from './account';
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

/** False when it is worth asking again later. */
export async function loadFriends(): Promise<boolean> {
  const id = playerId();
  const token = id && (await plixAuthToken());
  if (!token) return token === null;
  const answer = await get('/friends', {}, token);
  if (playerId() !== id) return false;
  if (answer?.ok && Array.isArray(answer.body.friends)) friends.value = parsePeople(answer.body.friends, 'id');
  return isFinal(answer);
}

/** False when nobody was asked or has answered, so that it is worth another try. */
export async function befriend(ids: readonly string[]): Promise<boolean> {
  const own = playerId();
  const others = ids.filter((id) => id !== own);
  if (others.length === 0) return true;
  const token = own && (await plixAuthToken());
  if (!token) return false;
  const add = (friend_id: string) => post('/friends', { action: 'add', friend_id, device_id: deviceId() }, token);
  const answers = await Promise.all(others.map(add));
  await loadFriends();
  return answers.every(isFinal);
}
