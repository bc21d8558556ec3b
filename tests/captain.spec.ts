/*
 * Plays two turns on a phone-sized screen and checks that a long player name stays inside its box.
 */
import { expect, hostGame, SCREENS, test } from './kit';

test('a long name is shown whole when its turn comes', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  const names = ['Al', 'Bartholomew Featherstone'];
  const game = await hostGame(page, 'captain', names, {}, { query: 'flat' });
  const name = game.frame.locator('h1 b');
  await expect(name).toHaveText('AL');
  await game.throw('MISS MISS MISS');
  await expect(name).toHaveText(/^BARTHOLOMEW/);
  // Zero means that no part of the name runs out sideways.
  await expect.poll(() => name.evaluate((line) => line.scrollWidth - line.clientWidth)).toBe(0);
});
