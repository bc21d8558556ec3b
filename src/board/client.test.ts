/*
 * Runs a DozaBoard against a test board that records the commands it gets and can throw, lose a
 * dart or hang up. Darts, gaps, removals and takeouts land in `heard` in the order they are
 * emitted, so a test can compare one list. Every test begins linked, and expectations on messages
 * are polled because they arrive in their own time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startTestBoard, type TestBoard } from '../../tests/board/test-board';
import { shotLabel } from '../common/dart';
import { sleep } from '../common/time';
import { DozaBoard } from './client';
import { verify } from './discovery';

let wall: TestBoard;
let client: DozaBoard;
let heard: string[];

const until = (check: () => void) => vi.waitFor(check, 10_000);
/**
 * The client sends StartGame on every connect, so counting them counts the links: 2 means it has
 * linked a second time.
 */
const linked = (times = 1) => until(() => expect(wall.commands.filter((c) => c === 'StartGame')).toHaveLength(times));

beforeEach(async () => {
  wall = await startTestBoard();
  client = new DozaBoard();
  heard = [];
  client.thrown.on((dart) => heard.push(shotLabel(dart)));
  client.gap.on((lost, index) => heard.push(`lost ${lost} before ${index}`));
  client.removeDarts.on(() => heard.push('remove'));
  client.takeout.on(() => heard.push('takeout'));
  client.connect(wall.ip);
  // A second call for the same address must change nothing while the first link is still being
  // made.
  client.connect(wall.ip);
  await linked();
});

afterEach(async () => {
  client.disconnect();
  await wall.close();
});

test('one link greets the board and moves up to WebSocket', async () => {
  await until(() => expect(client.stats?.transport).toBe('websocket'));
  expect(wall.commands.slice(0, 2)).toEqual(['info', 'StartGame']);
});

test('a jump in the dart index is a gap, but not at the start of a visit', async () => {
  wall.throw('T20');
  // T20 has index 0 and S5 index 2, so 2 - 0 - 1 = 1 dart is lost. The takeout resets the client's
  // index to -1, which is why the dart lost before BULL goes unnoticed.
  wall.loseDart();
  wall.throw('S5');
  wall.takeout();
  wall.loseDart();
  wall.throw('BULL');
  await until(() => expect(heard).toEqual(['T20', 'lost 1 before 2', 'S5', 'remove', 'takeout', 'BULL']));
  expect(client.stats?.gaps).toBe(1);
});

test('only a board that is not empty is answered', async () => {
  for (const is_empty of [true, false, false]) {
    wall.say({ messageType: 'info', responseType: 'board_empty_state', is_empty });
  }
  wall.throw('S1');
  await until(() => expect(heard).toEqual(['S1']));
  // Sent last as a marker: once it has reached the board, so have the answers sent before it, and
  // their count is final.
  client.calibrate();
  await until(() => expect(wall.commands).toContain('Calibrate'));
  expect(wall.commands.filter((command) => command === 'BoardEmpty')).toHaveLength(2);
});

test('verifying a board takes it, and reconnecting takes it back', async () => {
  expect(await verify(wall.ip)).toBe(true);
  // Goes to the connection that `verify` opened, the board's newest, so S1 must not turn up in
  // `heard`.
  wall.throw('S1');
  client.reconnect();
  await linked(2);
  wall.throw('S2');
  await until(() => expect(heard).toEqual(['S2']));
});

test('a disconnect calls off a pending reconnect, and a link that is still loading', async () => {
  client.reconnect();
  client.disconnect();
  // Longer than the 400 ms pause before a reconnect, so one that was not called off would show by
  // now.
  await sleep(600);
  expect(client.state).toBe('idle');
  client.connect(wall.ip);
  // The socket is still being made here. The disconnect raises the link count, and the socket is
  // dropped when it arrives late.
  client.disconnect();
  await sleep(200);
  expect([client.state, wall.linked]).toEqual(['idle', false]);
});

test('the link comes back by itself after the board has hung up', async () => {
  wall.hangUp();
  await linked(2);
  expect(client.state).toBe('connected');
});
