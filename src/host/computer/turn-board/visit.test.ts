/*
 * Plays one computer visit under fake timers and checks that a tap during the ending closes the
 * board at once.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { aimOnTurnBoard, endTurnBoard, landOnTurnBoard, openTurnBoard, skipTurnBoard, turnBoardVisit } from './visit';

vi.mock('./sounds', () => ({ thud() {}, whoosh() {} }));
afterEach(() => vi.useRealTimers());

test('a tap skips the total too, which covers the next player’s pad', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  openTurnBoard('Rusty', { seat: 1 });
  const landing = aimOnTurnBoard();
  // The aim settles after 1150 + 560 + 420 = 2130 ms.
  await vi.advanceTimersByTimeAsync(3000);
  expect(await landing).toBe(true);
  landOnTurnBoard({ segment: 20, multiplier: 1, x: 0, y: 130 });
  endTurnBoard('Tess');
  // Past the total at 300, but before the board leaves at 1450.
  await vi.advanceTimersByTimeAsync(500);
  expect(turnBoardVisit.value?.verdict?.text).toBe('20');
  skipTurnBoard();
  expect(turnBoardVisit.value).toBeNull();
});
