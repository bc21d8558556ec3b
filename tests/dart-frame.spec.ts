/*
 * Checks what the screen shows within the very task a dart is thrown in, before the browser draws,
 * and what is stored when the game is replaced in that same task. throwOne sends the keys and
 * reads the game's document inside a single page call, since a second call from the test could let
 * a frame go by. The last test works with a stopped clock instead, and moves it on in steps.
 */
import type { Page } from '@playwright/test';
import { range } from '../src/common/numbers';
import { expect, Game, GUEST, launchGame, openApp, test } from './kit';
import { nextFrame, stopClock, storedJson } from './kit/app';

const DART_BY_DART = { stored: { ...GUEST, 'plix-x01-dbd': '1' } };

/** Types a single 1, and answers the text of `selector` before the browser has had a chance to draw or run a task. */
const throwOne = (page: Page, selector: string, thenResume = false) =>
  page.evaluate(
    async ([wanted, resume]) => {
      for (const key of ['1', 'Enter']) document.body.dispatchEvent(new KeyboardEvent('keydown', { key }));
      // One turn of the microtask queue: work that the key handlers put there runs first, while
      // timers and animation frames still wait.
      await Promise.resolve();
      const game = document.querySelector<HTMLIFrameElement>('#gframe')?.contentDocument;
      const text = game?.querySelector(wanted)?.textContent;
      // The text is read before this, so the relaunch cannot change what is returned.
      if (resume) window.plixLaunch?.('x01', [], { resume });
      return text;
    },
    [selector, thenResume] as const,
  );

test('the first frame after a dart has its score', async ({ page }) => {
  await openApp(page, DART_BY_DART);
  for (const [key, selector, text] of [
    ['x01', '.x01-left', '500'],
    ['clock', '.clock-aim', '2'],
    ['shanghai-classic', '.sh-card strong', '1'],
    ['highscore', '.drill-big strong', '1'],
    ['practice', '.pr-total', 'Visit1'],
  ] as const) {
    await launchGame(page, key, ['Ann', 'Bob']);
    expect(await throwOne(page, selector), key).toBe(text);
  }
});

test('a dart is kept by a game that is taken away before it has drawn again', async ({ page }) => {
  await openApp(page, DART_BY_DART);
  await launchGame(page, 'x01', ['Ann', 'Bob']);
  const resumed = await Game.open(page, () => throwOne(page, '.x01-left', true));
  await resumed.expectUp(0, 500);
  expect(await storedJson(page, 'plix-stats-live-x01')).toMatchObject({ darts: [{ segment: 1 }] });
});

test('a drill shows a visit’s last dart for a moment before it empties the places', async ({ page }) => {
  await page.clock.install();
  await openApp(page, DART_BY_DART);
  const { frame } = await launchGame(page, 'highscore', ['Ann']);
  await stopClock(page);
  for (const _ of range(1, 3)) await throwOne(page, '.pl-slots');
  await page.clock.runFor(1000);
  await expect(frame.locator('.pl-slot')).toHaveText(['1', '1', '1']);
  await page.clock.runFor(1000);
  await nextFrame(page);
  await expect(frame.locator('.pl-slot')).toHaveText(['•', '', '']);
});
