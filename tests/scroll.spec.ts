/*
 * Feeds darts straight to the page's own `onDart` and moves a fake clock by hand, so that
 * animations end when the test says so. The clock has to be installed before the page loads.
 */
import { expect, siteUrl, test } from './kit';
import { button, nextFrame, stopClock } from './kit/app';

test('the painted scroll is played to its end by darts alone, with no app behind it', async ({ page }) => {
  await page.clock.install();
  await page.goto(siteUrl('scroll.html'));
  const throwDarts = async (darts: string) => {
    await page.evaluate((list) => {
      for (const dart of list.split(' ')) window.onDart?.(dart);
    }, darts);
  };
  await throwDarts('3 5');
  await expect(button(page, '3 PLAYERS')).toHaveAttribute('aria-pressed', 'true');
  await stopClock(page);
  await throwDarts('BULL');
  await page.clock.runFor(3000);
  await throwDarts('S1');
  await page.clock.runFor(300);
  await nextFrame(page);
  await expect(page.getByRole('status')).toHaveText('SINGLE 1一+1 STONESPLAYER 1 hops start → 1');

  await throwDarts('M');
  // Takes the miss back, so that the visit is S1, T1, D1: a single, treble and double of one
  // number, which wins at once.
  await button(page, 'UNDO').click();
  await throwDarts('T1 D1');
  await page.clock.runFor(20_000);
  await expect(page.getByText('SHANGHAI · INSTANT WIN')).toBeVisible();
  await throwDarts('M');
  await page.clock.runFor(100);
  await expect(page.getByText('THROW TO START')).toBeVisible();
  expect(await page.evaluate(() => 'PlixStats' in window)).toBe(false);
});
