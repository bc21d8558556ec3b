/*
 * Checks that finished games pile up by name, that old ones make room, and that unusable storage
 * counts as empty.
 */
import { expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { sessionsOf, withSessions } from './sessions';

it('keeps the last 60 games of each name, whatever the name is, beside what else is stored', () => {
  const games = range(1, 61).map((points) => [
    { name: 'Ann', record: { points } },
    { name: '__proto__', record: { points: -points } },
  ]);
  const before = { carry: 7, players: { Ann: { best: 9, sessions: 'spoilt' }, Bo: { sessions: [{ points: 1 }] } } };
  // The trip through JSON shows that `__proto__` is kept as a key of its own, as a plain
  // assignment would not.
  const stored = JSON.parse(JSON.stringify(games.reduce<unknown>(withSessions, before)));
  const points = (name: string) => sessionsOf(stored, name).map((session) => session.points);
  // Of 61 games only the first has gone, and Ann's 'spoilt' sessions gave way to a new list.
  expect(points('Ann')).toEqual(range(2, 61));
  expect([points('__proto__').at(-1), points('Bo'), points('Cy')]).toEqual([-61, [1], []]);
  expect(stored).toMatchObject({ carry: 7, players: { Ann: { best: 9 } } });
});

it.each([null, 'spoilt', { players: [] }])('starts afresh from %o', (stored) => {
  expect(sessionsOf(withSessions(stored, [{ name: 'Ann', record: { points: 3 } }]), 'Ann')).toMatchObject([
    { points: 3 },
  ]);
});
