import type { Page } from '@playwright/test';
import { expect, Game, openApp, SCREENS } from './kit';
import { button, expectToast, padKey, storedJson } from './kit/app';
import { test } from './kit/service';

const tab = (page: Page, name: string) => page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name });

/** Types a visit's total on the pad. */
async function score(page: Page, total: number): Promise<void> {
  for (const digit of String(total)) await padKey(page, digit).tap();
  await padKey(page, 'OK').tap();
}

test.use({ viewport: SCREENS.phone, hasTouch: true, isMobile: true, contextOptions: { reducedMotion: 'reduce' } });

test('a newcomer gets from Welcome to a finished 501 alone', async ({ page, service }) => {
  await openApp(page, { query: 'portrait=1', stored: {}, globals: { PLIX_API: service.api } });
  await button(page, 'Play as a guest').tap();
  await page.getByRole('button', { name: /^Manual/ }).tap();

  await tab(page, 'Games').tap();
  await button(page, '501').tap();
  await button(page, 'Remove Player 2').tap();
  await button(page, 'Fewer legs').tap();
  const match = await Game.open(page, () => button(page, 'Start 501').tap());
  for (const total of [180, 180, 141]) await score(page, total);
  expect((await match.record()).players).toMatchObject([{ name: 'Player 1', placed: 1 }]);

  await match.frame.getByRole('button', { name: 'CHANGE PLAYERS' }).tap();
  await expect(page.getByRole('heading', { name: 'Match' })).toBeVisible();
  await expect(page.getByText('First to 1')).toBeVisible();
});
