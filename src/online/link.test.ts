/*
 * Runs real links against a test realtime server and checks what becomes of messages when a join
 * is pending, a socket drops, a topic is refused or the server falls silent. Links come from
 * `device`, which lists them for the teardown to close. Traffic is real while timers are faked, so
 * the tests wait for a visible effect, such as the count on a topic, before they go on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { TestRealtime } from '../../tests/realtime/test-realtime';
import { RealtimeLink } from './link';

let server: TestRealtime;
let links: RealtimeLink[];

beforeEach(async () => {
  // Only what waits for an answer takes real time; the pauses between two tries are skipped.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  server = await new TestRealtime().listen();
  links = [];
});

afterEach(async () => {
  for (const link of links) link.close();
  await server.close();
  vi.useRealTimers();
});

function device(): RealtimeLink {
  const link = new RealtimeLink({ url: server.url, key: 'public' }, WebSocket);
  links.push(link);
  return link;
}

async function listener(topic: string): Promise<unknown[]> {
  const heard: unknown[] = [];
  device().rtJoin(topic, (message) => void heard.push(message));
  // Expects this listener alone, so it must be the topic's first. A message sent before it has
  // joined would be missed.
  await vi.waitFor(() => expect(server.on(topic)).toBe(1));
  return heard;
}

/** Until it holds, half a second passes at each look. */
const eventually = (check: () => void) =>
  vi.waitFor(() => {
    // The link tries again after 2000 ms, so a retry falls due within four looks.
    vi.advanceTimersByTime(500);
    check();
  });

test('the first message on a topic joins it first, and its sender does not hear it', async () => {
  const heard = await listener('bob');
  const own: unknown[] = [];
  const ann = device();
  ann.rtSend('bob', { n: 1 });
  ann.rtSend('bob', { n: 2 });
  // The topic opened by sending now gets a handler, while both messages still wait on it. The join
  // asks for `self: false`, so neither comes back here.
  ann.rtJoin('bob', (message) => void own.push(message));
  await vi.waitFor(() => expect(heard).toEqual([{ n: 1 }, { n: 2 }]));
  expect(own).toEqual([]);
});

test('what was sent while the link was down arrives after it, but for what would be stale', async () => {
  const heard = await listener('match');
  const ann = device();
  ann.rtJoin('match', () => {});
  await vi.waitFor(() => expect(server.on('match')).toBe(2));
  server.cut();
  // Until the link knows that it is down, the next message could go into the dead socket instead
  // of waiting.
  await vi.waitFor(() => expect(ann.up).toBe(false));
  ann.rtSend('match', { n: 1 });
  ann.rtSend('match', { ping: true }, false);
  // Who is not back yet misses it: that is for the match to mend.
  await eventually(() => expect(server.heard.map(({ message }) => message)).toEqual([{ n: 1 }]));
  await eventually(() => expect(server.on('match')).toBe(2));
  ann.rtSend('match', { n: 2 });
  await vi.waitFor(() => expect(heard).toContainEqual({ n: 2 }));
});

test('a topic that the service closes or refuses is joined again', async () => {
  let asked = 0;
  // The count is never below zero, so each join is refused, and `asked` shows that one was tried.
  server.admits = () => ++asked < 0;
  const heard: unknown[] = [];
  device().rtJoin('match', (message) => void heard.push(message));
  await vi.waitFor(() => expect(server.connections).toBe(1));
  await vi.waitFor(() => expect(asked).toBeGreaterThan(0));
  server.admits = () => true;
  await eventually(() => expect(server.on('match')).toBe(1));
  server.closeTopic('match');
  expect(server.on('match')).toBe(0);
  await eventually(() => expect(server.on('match')).toBe(1));
  // Joining again keeps the same topic entry, so the first handler still hears this.
  device().rtSend('match', { n: 1 });
  await vi.waitFor(() => expect(heard).toEqual([{ n: 1 }]));
});

test('a topic is left once its last message is out', async () => {
  const heard = await listener('match');
  const ann = device();
  ann.rtJoin('match', () => {});
  ann.rtSend('match', { t: 'quit' });
  // The join is still unanswered, so leaving is put off until the flush that sends the message.
  ann.rtLeave('match');
  await vi.waitFor(() => expect(heard).toEqual([{ t: 'quit' }]));
  await vi.waitFor(() => expect(server.on('match')).toBe(1));
});

test('a connection that only looks alive is given up when checked', async () => {
  const heard = await listener('match');
  const ann = device();
  ann.rtJoin('match', () => {});
  await vi.waitFor(() => expect(server.on('match')).toBe(2));
  server.silent = true;
  for (const link of links) link.check();
  // The ping goes unanswered, so after 4000 ms each link disconnects and starts anew.
  await eventually(() => expect(server.on('match')).toBe(0));
  server.silent = false;
  await eventually(() => expect(server.on('match')).toBe(2));
  ann.rtSend('match', { n: 1 });
  await vi.waitFor(() => expect(heard).toEqual([{ n: 1 }]));
});
