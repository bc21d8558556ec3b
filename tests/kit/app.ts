// What most tests reach for in the app's window.
import { expect, type Frame, type Locator, type Page } from '@playwright/test';
import { MINUTE_MS } from '../../src/common/calendar';

/** Lets the app read an answer that a test gives in the place of another address. */
export const ANY_ORIGIN = { 'Access-Control-Allow-Origin': '*' };

export const button = (within: Page | Frame | Locator, name: string | RegExp): Locator =>
  within.getByRole('button', { name, exact: true });

export const padKey = (page: Page, name: string): Locator => button(page.locator('#qmanual'), name);

export const fixKey = (page: Page, name: string | RegExp): Locator => button(page.locator('#gfix'), name);

export const openFix = (page: Page): Promise<void> => page.evaluate(() => window.plixFixOpen?.());

export const expectToast = (page: Page, text: string): Promise<void> =>
  expect(page.locator('#qtoast span')).toHaveText(text);

export const storedJson = (page: Page, key: string): Promise<unknown> =>
  page.evaluate((name) => JSON.parse(localStorage.getItem(name) ?? 'null'), key);

/** Jumps a minute ahead; from there, time passes only as the test lets it. Needs `page.clock.install()`. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + MINUTE_MS);
}

/** A stopped clock stops the frames too, and all of a screen but its score is drawn a frame late. */
export const nextFrame = (page: Page): Promise<void> => page.clock.runFor(17);
