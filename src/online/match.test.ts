import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Handler, RealtimeLink } from './link';
import { Match } from './match';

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

test.each([
  ['an app that answers it', true, 3],
  ['an older app, which would begin anew,', false, 1],
])('the start is said to %s this often in three seconds of silence', (_, agrees, times) => {
  const sent: { t?: string }[] = [];
  let hear: Handler = () => {};
  const link = {
    up: true,
    rtJoin: (_topic: string, handler: Handler) => void (hear = handler),
    rtLeave: () => {},
    rtSend: (_topic: string, message: object) => void sent.push(message),
    check: () => {},
  } as Partial<RealtimeLink> as RealtimeLink;
  const [me, peer] = [
    { id: 'ann', name: 'Ann' },
    { id: 'bob', name: 'Bob' },
  ];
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
