import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { memoryStore, storage } from '../common/storage';
import type { Handler, RealtimeLink } from './link';
import { Match } from './match';
import { keepStep, savedMatch, savedSteps } from './saved-match';

vi.mock('../host/frame', () => ({ onGameMessage: () => () => {}, hearLastWords: vi.fn(), gameWindow: () => null }));
vi.mock('../host/gate', () => ({ gameSend: vi.fn() }));
vi.mock('../host/launch', () => ({ launch: vi.fn(), closeGame: vi.fn() }));
vi.mock('../host/board-state', () => ({ boardSetupOpen: { peek: () => false } }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('window', {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function linkFor(sent: { t?: string }[], listen: (handler: Handler) => void = () => {}): RealtimeLink {
  const link: Partial<RealtimeLink> = {
    up: true,
    rtJoin: (_topic, handler) => listen(handler),
    rtLeave: () => {},
    rtSend: (_topic, message) => void sent.push(message),
    check: () => {},
  };
  return link as RealtimeLink;
}

const [me, peer] = [
  { id: 'ann', name: 'Ann' },
  { id: 'bob', name: 'Bob' },
];

test.each([
  ['an app that answers it', true, 3],
  ['an older app, which would begin anew,', false, 1],
])('the start is said to %s this often in three seconds of silence', (_, agrees, times) => {
  const sent: { t?: string }[] = [];
  let hear: Handler = () => {};
  const link = linkFor(sent, (handler) => (hear = handler));
  const match = new Match({ id: 'm', role: 'host', me, peer, link, title: '501', onAccept: () => {} });
  match.accept({ agrees });
  match.start({ key: 'x01', roster: [{ name: 'Bob', dev: 'guest' }], options: {}, seed: 7 });
  vi.advanceTimersByTime(3000);
  expect(sent.filter(({ t }) => t === 'start')).toHaveLength(times);

  hear({ t: 'have', n: 0, from: 'bob' });
  vi.advanceTimersByTime(20_000);
  expect(sent.filter(({ t }) => t === 'start')).toHaveLength(times);
  match.end();
});

test('an invitation that comes to nothing leaves alone what another window keeps of its match', () => {
  Object.assign(storage, memoryStore());
  const running = new Match({ id: 'running', role: 'guest', me, peer, link: linkFor([]), title: '501' });
  running.save();
  keepStep({ t: 'back' });
  new Match({ id: 'other', role: 'host', me, peer, link: linkFor([]), title: '501', onAccept: () => {} }).end();
  expect([savedMatch()?.id, savedSteps()]).toEqual(['running', [{ t: 'back' }]]);
  running.end();
  expect([savedMatch(), savedSteps()]).toEqual([null, []]);
});

test('a match is not taken up again once the storage had no room for one of its darts', () => {
  Object.assign(storage, memoryStore());
  const { setJson } = storage;
  const match = new Match({ id: 'm', role: 'guest', me, peer, link: linkFor([]), title: '501' });
  match.save();
  keepStep({ t: 'back' });
  storage.setJson = (key, value) => !key.includes('step') && setJson(key, value);
  keepStep({ t: 'back' });
  match.save();
  expect(savedMatch()).toBeNull();
  storage.setJson = setJson;
  match.end();
  new Match({ id: 'next', role: 'guest', me, peer, link: linkFor([]), title: '501' }).save();
  expect(savedMatch()?.id).toBe('next');
});
