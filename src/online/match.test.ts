import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MINUTE_MS } from '../common/calendar';
import { memoryStore, storage } from '../common/storage';
import { closeGame } from '../host/launch';
import type { Handler, RealtimeLink } from './link';
import { Match } from './match';
import { keepStep, savedMatch, savedSteps } from './saved-match';

/**
 * Mock factories run before ordinary constants exist, so this must be hoisted. `start` becomes the
 * listener that the match registers when its game begins; calling it plays the page that has
 * loaded.
 */
const page = vi.hoisted(() => ({ start: () => {} }));
vi.mock('../host/frame', () => ({
  onGameMessage: (_: string, listener: () => void) => {
    page.start = listener;
    return () => {};
  },
  hearLastWords: vi.fn(),
  gameAnswered: async () => {},
  gameWindow: () => null,
}));
vi.mock('../host/fix/keeper', () => ({ history: { peek: () => ({ inputs: [] }) } }));
vi.mock('../host/fix/undo', () => ({ undoable: { peek: () => true } }));
vi.mock('../host/gate', () => ({ gameSend: vi.fn() }));
vi.mock('../host/pad/state', () => ({ offerDart: vi.fn() }));
vi.mock('../host/launch', () => ({ launch: vi.fn(), closeGame: vi.fn() }));
vi.mock('../host/board-state', () => ({ boardSetupOpen: { peek: () => false } }));

beforeEach(() => {
  vi.useFakeTimers();
  // A match writes its seed to `window` when a game begins and when it stops.
  vi.stubGlobal('window', {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function linkFor(sent: { t?: string }[], listen: (handler: Handler) => void = () => {}): RealtimeLink {
  // Holds just what these tests reach. A live match whose peer is silent for over 30 seconds would
  // also ask `joined`.
  const link: Partial<RealtimeLink> = {
    up: true,
    // Each join hands over its handler, so after `quit` the test speaks to the one that answers
    // goodbyes.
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

// With an app that agrees, the start goes out at 0 ms, then with the pings at 1000 ms and, as the
// pause doubles, at 3000 ms: three times. Otherwise the pings leave it out, and it is said once.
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

  // Any word but a ping, start or quit counts as the guest's answer and ends the repeats. The
  // sender must be the peer, or the match ignores it.
  hear({ t: 'have', n: 0, from: 'bob' });
  vi.advanceTimersByTime(20_000);
  expect(sent.filter(({ t }) => t === 'start')).toHaveLength(times);
  match.end();
});

const dart = { type: 'dart', dart: { segment: 20, multiplier: 3 } } as const;
const start = { key: 'x01', roster: [{ name: 'Bob', dev: 'guest' as const }], options: {}, seed: 7 };

test('whoever has left says again for ten minutes, ahead of each "quit", what the other has not confirmed', () => {
  const sent: { t?: string }[] = [];
  let hear: Handler = () => {};
  const link = linkFor(sent, (handler) => (hear = handler));
  const match = new Match({ id: 'm', role: 'host', me, peer, link, title: '501' });
  match.start(start);
  match.sendIn(dart, null);
  hear({ t: 'have', n: 1, from: 'bob' });
  match.sendIn(dart, null);
  // Emptied in place, because the link goes on pushing to this same array.
  sent.length = 0;
  match.quit();
  // Still within the ten minutes of goodbye. The match's own timers have stopped, so only the ping
  // brings the second pair.
  vi.advanceTimersByTime(9 * MINUTE_MS);
  hear({ t: 'ping', from: 'bob' });
  const words = [
    { t: 'in', n: 2 },
    { t: 'quit', sent: 2 },
  ];
  expect(sent).toMatchObject([...words, ...words]);
});

test('a game whose other player has left closes once, with all that they threw', async () => {
  const sent: { t?: string }[] = [];
  let hear: Handler = () => {};
  const link = linkFor(sent, (handler) => (hear = handler));
  new Match({ id: 'm', role: 'guest', me, peer, peerApp: { device: 'phone' }, link, title: '501' });
  const quit = { t: 'quit', sent: 1, from: 'bob', device: 'phone' };
  const closed = () => vi.mocked(closeGame).mock.calls.length;
  hear({ t: 'start', from: 'bob', ...start });
  page.start();
  await vi.advanceTimersByTimeAsync(5000);
  sent.length = 0;
  // Claims one dart that has not arrived, so the match holds off closing and pings within a second
  // to ask for it.
  hear(quit);
  await vi.advanceTimersByTimeAsync(1000);
  expect([closed(), sent.map(({ t }) => t)]).toEqual([0, ['ping']]);
  hear({ t: 'in', n: 1, msg: dart, tape: [], from: 'bob' });
  // They hold the match on another device too, and leave it there.
  hear({ ...quit, device: 'tablet' });
  // The dart is here now, so only the differing device keeps this "quit" from closing the game.
  await vi.advanceTimersByTimeAsync(0);
  expect(closed()).toBe(0);
  hear(quit);
  hear(quit);
  // Closing first awaits the game's last answer, so it cannot have happened yet; the second "quit"
  // finds the peer already gone.
  expect(closed()).toBe(0);
  await vi.advanceTimersByTimeAsync(0);
  expect(closed()).toBe(1);
});

test('an invitation that comes to nothing leaves alone what another window keeps of its match', () => {
  Object.assign(storage, memoryStore());
  const running = new Match({ id: 'running', role: 'guest', me, peer, link: linkFor([]), title: '501' });
  running.save();
  keepStep({ t: 'back' });
  // Still invited, so it has saved nothing, and on ending it finds another match's id in storage.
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
  // Refuses the steps alone: the match itself could still be written, but without its second step
  // it must not come back.
  storage.setJson = (key, value) => !key.includes('step') && setJson(key, value);
  keepStep({ t: 'back' });
  match.save();
  expect(savedMatch()).toBeNull();
  storage.setJson = setJson;
  // Ending the match also ends that refusal, so the next one can be saved.
  match.end();
  new Match({ id: 'next', role: 'guest', me, peer, link: linkFor([]), title: '501' }).save();
  expect(savedMatch()?.id).toBe('next');
});
