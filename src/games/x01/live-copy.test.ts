/*
 * Writes live copies to a memory store and reads them back, both whole and damaged. The shared
 * match is a 301 between two teams of two in which one treble 20 has been thrown; read stores it
 * with some fields changed.
 */
import { expect, it } from 'vitest';
import { memoryStore } from '../../common/storage';
import { X01_LIVE_KEY } from '../../contract/x01';
import { readLiveCopy, writeLiveCopy } from './live-copy';
import { newMatch } from './rules/match';
import { throwDart } from './rules/scoring';
import { DEFAULT_SETTINGS, withPlayers } from './rules/settings';

const names = ['Ann', 'Bob', 'Cy', 'Dee'];
const settings = withPlayers({ ...DEFAULT_SETTINGS, x01: 301, count: 5, unit: 'sets', coRate: false, teams: 2 }, names);
const fresh = newMatch(settings);
const { match } = throwDart(settings, fresh, { segment: 20, multiplier: 3 });

function read(changes: object) {
  const store = memoryStore();
  store.setJson(X01_LIVE_KEY, { S: settings, G: { ...match, ...changes } });
  return readLiveCopy(store);
}

it('gives back what was written, with a summary for the menus', () => {
  const store = memoryStore();
  const roster = names.map((name) => ({ name }));
  // The leg numbers only tell the four steps apart. The copy keeps the last three, so the first is
  // missing when it is read back.
  const steps = [1, 1, 3, 1].map((darts, leg) => ({ before: { ...match, leg }, darts }));
  writeLiveCopy(store, { settings, match, roster, steps });
  expect(readLiveCopy(store)).toEqual({ settings, match, roster, steps: steps.slice(1) });
  expect(store.getJson(X01_LIVE_KEY)).toMatchObject({
    betweenLegs: false,
    summary: { title: '301', unit: 'sets', names: ['Ann & Cy', 'Bob & Dee'], score: '0–0' },
  });
});

it('keeps nothing of a match whose only dart was taken back', () => {
  const store = memoryStore();
  writeLiveCopy(store, { settings, match, steps: [] });
  // Here every player is back at 0 darts, so this write must remove what the first one stored.
  writeLiveCopy(store, { settings, match: fresh, steps: [] });
  expect(readLiveCopy(store)).toBeNull();
});

it('reads a copy that lacks the fields that are set late', () => {
  expect(read({ vDbl: undefined, setJustWon: undefined })?.match).toEqual(match);
});

// With two sides, cur may be 0 or 1 and rem needs two numbers; the last visit dart lacks its
// segment and multiplier.
it.each([{ over: true }, { cur: 2 }, { rem: [301] }, { players: match.players.slice(1) }, { visit: [{ v: 1 }] }])(
  'does not resume a match that is over or damaged (%#)',
  (changes) => expect(read(changes)).toBeNull(),
);
