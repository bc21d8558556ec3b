/*
 * Checks how partyTiles places lab games among the tablet's own and what it fills in for sparse
 * entries.
 */
import { expect, it } from 'vitest';
import type { LabEntry } from '../../contract/lab';
import { partyTiles } from './tiles';

/**
 * The cast allows entries that lack required fields.
 */
const lab = (key: string, rest: Partial<LabEntry> = {}) => ({ key, ...rest }) as LabEntry;

it('puts a lab game right after the one it names, else at the end', () => {
  // Both "a" and "c" name "captain"; the later one lands directly behind it, pushing "a" back. The
  // unknown "gone" sends "b" to the end.
  const entries = [
    lab('a', { slotAfter: 'captain' }),
    lab('b', { slotAfter: 'gone' }),
    lab('c', { slotAfter: 'captain' }),
  ];
  const keys = partyTiles(entries).map(({ key }) => key);
  const place = keys.indexOf('captain');
  expect([...keys.slice(place, place + 3), keys.at(-1)]).toEqual(['captain', 'c', 'a', 'b']);
});

it('fills in what a lab entry leaves out', () => {
  expect(
    partyTiles([lab('bare'), lab('kids', { cat: 'Kids', max: 6, players: '6–30 players' })]).slice(-2),
  ).toMatchObject([
    { tag: 'NEW', mode: 'party', max: 5, players: '' },
    { tag: 'KIDS', max: 6, players: '6–30 PLAYERS' },
  ]);
});
