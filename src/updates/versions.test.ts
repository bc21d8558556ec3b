/*
 * Checks how a version is labelled, when a minimum rule holds a build back, and which stored
 * account is dropped after an update. Each rule goes through parseRule first, so the tables cover
 * parsing and judging together.
 */
import { expect, test } from 'vitest';
import { memoryStore } from '../common/storage';
import { signOutVenueAccount } from './clean-up';
import { androidIsStale, iosIsStale, parseRule, type Rule } from './minimum';
import { versionLabel } from './version';

/**
 * The cast drops the null that parseRule answers for an address it refuses.
 */
const rule = (fields: object) => parseRule({ url: 'itms-beta://plix', ...fields }) as Rule;

test('version labels', () => {
  expect(['20261118-120948', 'dev', ''].map(versionLabel)).toEqual(['v2026.11.18-1209', 'vdev', 'v built-in']);
});

// Parts compare as numbers, so 9 is below 10; the x decides nothing and leaves 1 against 2 to
// settle it.
test.each([
  ['1.9', '1.10', true],
  ['0', '0.1', true],
  ['1.4', '1.4.0', false],
  ['2', '1.10', false],
  ['1.x.1', '1.5.2', true],
  ['0', undefined, false],
])('Android %s against the minimum %s is held: %s', (version, minVersion, held) => {
  expect(androidIsStale(rule({ minVersion }), version)).toBe(held);
});

// Null, unlike false, means no verdict, as for a build of 0 or one without the testFlight mark.
test.each([
  [{ build: 120, testFlight: true }, 121, true],
  [{ build: 120, testFlight: true }, 120, false],
  [{ build: 120, testFlight: true }, undefined, false],
  [{ build: 120 }, 121, null],
  [{ build: 120, testFlight: true, developer: true }, 121, null],
  [{ build: 0, testFlight: true }, 121, null],
])('iOS %o against the minimum %s is held: %s', (build, minBuild, held) => {
  expect(iosIsStale(rule({ minBuild }), build)).toBe(held);
});

test.each([undefined, '', ' Java\tScript:steal()'])('a rule whose address is %j holds nobody', (url) => {
  expect(rule({ url, minBuild: 9 })).toBeNull();
});

test.each([
  [' Grelling PUB ', null, false],
  ['Grelling Pub', '20261112-235959', false],
  ['Grelling Pub', '20261113-000000', true],
  ['Grelling Pub', 'dev', true],
  ['Ann', null, true],
])('"%s", last on build %s, stays signed in: %s; and always after the first start', (name, version, stays) => {
  const store = memoryStore();
  if (version) store.set('plix-version', version);
  const staysSignedIn = () => {
    store.setJson('plix-account', { player: { name } });
    signOutVenueAccount(store);
    return store.get('plix-account') !== null;
  };
  // The account is stored afresh before each call, so staying the second time shows that the first
  // call left its mark in the store.
  expect([staysSignedIn(), staysSignedIn()]).toEqual([stays, true]);
});
