/*
 * Checks which id a reloaded window takes when the saved match was played in "playing" and its own
 * last id is "mine". Every case starts from fresh stores and runs nameWindow against a faked
 * navigator.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { launchStorage, memoryStore, storage } from '../common/storage';
import { saveMatch } from './saved-match';
import { nameWindow, windowId } from './window-id';

beforeEach(() => {
  Object.assign(storage, memoryStore());
  Object.assign(launchStorage, memoryStore());
});

test.each([
  ['takes up a match whose window has gone', [], 'playing'],
  ['leaves a match to the window that plays it', ['playing'], 'mine'],
  ['leaves a match alone where nothing tells whether its window has gone', null, 'mine'],
])('a reloaded window %s', async (_, held, id) => {
  // Like the browser's locks, hands the callback null when the id is held. It must return a
  // promise, since the caller chains catch on it.
  const request = async (name: string, __: object, then: (lock: object | null) => unknown) =>
    void then(held?.includes(name.replace('plix-online-', '')) ? null : {});
  vi.stubGlobal('navigator', held ? { locks: { request } } : {});
  const peer = { id: 'bob', name: 'Bob' };
  saveMatch({
    id: 'm',
    role: 'guest',
    me: 'ann',
    device: 'playing',
    peer,
    peerApp: {},
    title: '',
    start: null,
    told: 0,
  });
  launchStorage.set('plix-window', 'mine');
  await nameWindow();
  expect(windowId()).toBe(id);
});
