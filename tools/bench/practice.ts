import type { Page } from '@playwright/test';
import { LOG_KEY } from '../../src/games/practice/log/journal';
import { fullLog } from '../../src/games/practice/test-darts';
import { dartMs } from './play';

/** Spreads the log over ten days of 2,000 darts, round the clock. */
const DART_GAP_MS = 43_200;

/** A dart's time to the screen on the Practice page, with as many darts and events in its log as it keeps. */
export async function fullLogDartMs(page: Page): Promise<number> {
  const log = JSON.stringify({ ...fullLog(Date.now(), DART_GAP_MS), c3: true });
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [LOG_KEY, log] as const);
  return dartMs(page, 'practice');
}
