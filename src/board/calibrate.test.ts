/*
 * Checks the wording of a camera report when the board ignores the first calibration and has to be
 * linked afresh. The fake board keeps quiet until its second link, and fake timers run through the
 * waits.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Emitter } from '../common/emitter';
import { calibrateBoard, cameraReport } from './calibrate';

const board = vi.hoisted(() => ({
  connected: true,
  state: 'connected',
  lastReport: 0,
  camera: null as unknown as Emitter<[number, boolean]>,
  calibrate: () => {},
  reconnect: () => {},
  waitConnected: async () => true,
}));
vi.mock('./link', () => ({ board }));
vi.mock('../host/toast');
vi.mock('../service/activity-log');

beforeEach(() => {
  vi.useFakeTimers();
  board.camera = new Emitter('');
});
afterEach(() => vi.useRealTimers());

test.each([
  ['speaks once it is linked afresh', true, 'Calibrated: all 4 cameras ready.'],
  ['stays silent', false, 'The board didn’t report its cameras. Throw a dart: if it scores, you’re ready.'],
])('a board that %s is not called lost while that happens', async (_, speaks, expected) => {
  let linked = 1;
  board.calibrate = () => {
    if (linked > 1 && speaks) for (const camera of [1, 2, 3, 4]) board.camera.emit(camera, true);
  };
  board.reconnect = () => void (board.connected = false);
  board.waitConnected = async () => {
    // Keeps the board unlinked for a second of fake time. A report that did not wait for the
    // re-link would see `connected` false here and call the board lost.
    await vi.advanceTimersByTimeAsync(1000);
    linked++;
    board.connected = true;
    return true;
  };
  const report = cameraReport(() => calibrateBoard());
  // Outlasts the silent case: 10 s of listening, 1 s unlinked, 0.8 s of pause and 10 s of
  // listening again make 21.8 s.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await report).toBe(expected);
});
