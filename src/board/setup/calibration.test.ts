/*
 * Runs whole calibrations on fake timers against a small board object. Cameras are heard through a
 * real `Emitter`, and `seconds` moves the clock while letting promises settle. The cases cover a
 * blind camera, a silent board, a lost link and a run left early.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Emitter } from '../../common/emitter';
import { Calibration } from './calibration';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

/**
 * Each argument is the word of one camera, in order. With none, `lastReport` stays 0, which makes
 * the board look silent and sets off the relink.
 */
function calibrate(...cameras: boolean[]) {
  const board = {
    connected: true,
    // Read afresh each time, so the board counts as just heard from however far the clock moves.
    get lastMsgAt() {
      return Date.now();
    },
    lastReport: cameras.length ? Date.now() : 0,
    calLogUntil: 0,
    camera: new Emitter<[number, boolean]>(''),
    calibrate: vi.fn(),
    reconnect: vi.fn(),
    waitConnected: async () => board.connected,
  };
  const onReady = vi.fn();
  const run = new Calibration(board, onReady);
  for (const [index, ready] of cameras.entries()) board.camera.emit(index + 1, ready);
  return { board, onReady, run };
}

test('a blind camera is never called ready: the fallback offers a test dart, which settles it', async () => {
  // Camera 2 is blind, so the ready check can't finish the run, and the fallback comes at 25 s.
  const { run, onReady } = calibrate(true, false, true, true);
  await seconds(24);
  expect(run.message.value).toBe(
    '3 of 4 cameras ready · camera 2 can’t see the board: clear it and check the ring light',
  );
  await seconds(10);
  expect([run.fallback.value, onReady.mock.calls.length]).toEqual(['test-dart', 0]);
  run.testDart({ segment: 0, multiplier: 0 });
  expect(run.message.value).toBe('The board saw something but couldn’t place it. Throw again.');
  run.testDart({ segment: 0, multiplier: 1 });
  expect([run.message.value, run.fallback.value]).toEqual([
    'A miss proves nothing. Throw one that scores.',
    'test-dart',
  ]);
  run.testDart({ segment: 20, multiplier: 3 });
  expect(run.message.value).toBe('A dart scored T20: the cameras are working. Take it out before you play.');
  await seconds(1.4);
  expect(onReady).toHaveBeenCalledOnce();
});

test('a board that says nothing of its cameras is reclaimed once, asked again, and taken as ready', async () => {
  const { board, run } = calibrate();
  // The relink falls at 6 s. One `calibrate` call is the constructor's, the other follows the
  // reconnect.
  await seconds(6.8);
  expect([board.reconnect.mock.calls.length, board.calibrate.mock.calls.length]).toEqual([1, 2]);
  // This reaches 10 s. The check at 9 s doesn't pass yet, because more than 9000 ms must have gone
  // by.
  await seconds(3.2);
  expect(run.message.value).toBe('Board connected and ready — your darts will score.');
});

test('a board lost on the way is named as such', async () => {
  const { board, run } = calibrate();
  board.connected = false;
  await seconds(25);
  expect(run.fallback.value).toBe('lost');
});

// With four ready cameras the run has already finished, so `stop` must also cancel the pending
// `onReady`.
test.each([[[]], [[true, true, true, true]]])('a run that was left does nothing more (cameras %j)', async (cameras) => {
  const { board, run, onReady } = calibrate(...cameras);
  run.stop();
  await seconds(60);
  expect(board.reconnect).not.toHaveBeenCalled();
  expect(onReady).not.toHaveBeenCalled();
});
