/*
 * Checks when a dart entered by hand reaches the game around the end of an online leg. The turn is
 * faked through `turn`, and a dart counts if `gameSend` was called exactly once for it.
 */
import { expect, test, vi } from 'vitest';
import type { TurnHint } from '../../contract/launch';
import { gameSend, inputSent } from '../gate';
import { manualDart } from './entry';
import { resting } from './state';

const REMATCH: TurnHint = { seat: 0, aim: { segment: 25, multiplier: 2 }, between: true };
let turn: TurnHint;
vi.mock('../layout', () => ({}));
vi.mock('../frame', () => ({ gameTurn: () => turn, gameAnswered: async () => {}, onGameMessage: () => {} }));
vi.mock('../gate', async (original) => ({ ...(await original<object>()), gameSend: vi.fn() }));

test('online, the winning visit’s next dart begins no rematch before the result, unless that never comes', () => {
  vi.useFakeTimers();
  const counts = () => {
    vi.mocked(gameSend).mockClear();
    manualDart({ segment: 25, multiplier: 1 });
    return vi.mocked(gameSend).mock.calls.length === 1;
  };
  turn = { seat: 0 };
  expect(counts()).toBe(true);
  turn = REMATCH;
  // Emitted by hand because the mocked `gameSend` does not do it. It marks the time from which the
  // wait for the result is measured.
  inputSent.emit({ type: 'visit', total: 0 });
  expect(counts()).toBe(false);
  resting.value = true;
  expect(counts()).toBe(true);
  turn = { ...REMATCH, showing: true };
  expect(counts()).toBe(false);
  resting.value = false;
  // Goes past the 30 s limit, so the dart counts although `showing` is still set.
  vi.advanceTimersByTime(60_000);
  expect(counts()).toBe(true);
});
