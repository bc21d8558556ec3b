import { afterEach, expect, test, vi } from 'vitest';
import { aimOnBoard, boardVisit, endBoard, landOnBoard, openBoard, skipBoard } from './visit';

vi.mock('./sounds', () => ({ thud() {}, whoosh() {} }));
afterEach(() => vi.useRealTimers());

test('a tap skips the total too, which covers the next player’s pad', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  openBoard('Rusty', { seat: 1 });
  const landing = aimOnBoard();
  await vi.advanceTimersByTimeAsync(3000);
  expect(await landing).toBe(true);
  landOnBoard({ segment: 20, multiplier: 1, x: 0, y: 130 });
  endBoard('Tess');
  await vi.advanceTimersByTimeAsync(500);
  expect(boardVisit.value?.verdict?.text).toBe('20');
  skipBoard();
  expect(boardVisit.value).toBeNull();
});
