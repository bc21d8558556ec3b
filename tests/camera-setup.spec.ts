/*
 * Walks through the camera set-up screen with a fake camera in place of the device's own. A test
 * sets what the camera sees, refuses or reports, and then checks the advice on the screen, the
 * area given to the live picture and the calls that the app has made. The fake is installed before
 * the app opens, because the app looks for a camera as it starts. Most checks poll, since the
 * app's calls follow a change with some delay.
 */
import type { Page } from '@playwright/test';
import { expect, GUEST, launchGame, openApp, SCREENS, test } from './kit';
import { button } from './kit/app';
import { FakeCamera, SIGHT } from './kit/camera';
import { goTo } from './kit/menus';

/**
 * The markup in the second name has to appear as plain text, tags included. If the app parsed it
 * as HTML, the lookups by that name would fail.
 */
const TWO_CAMERAS = [
  { id: 'back', name: 'Back camera', kind: 'back' },
  { id: 'usb', name: 'Webcam <b>2</b>', kind: 'usb' },
];

const screenOf = (page: Page) => page.getByRole('dialog', { name: 'Camera setup' });

test('a first camera game leads to the best spot, on either side of a turn, and goes on once locked on', async ({
  page,
}) => {
  await page.setViewportSize(SCREENS.phone);
  const camera = await FakeCamera.install(page);
  camera.devices = TWO_CAMERAS;
  await openApp(page, { stored: GUEST });
  // The stored data has no `plix-cam-ok`, so the game opens the set-up screen first.
  await launchGame(page, 'x01', ['Ann']);
  const setup = screenOf(page);
  await expect(setup).toContainText('Point the camera at the board');
  await expect.poll(() => camera.area).toMatchObject({ top: 0, height: 380 });

  // The live view's own button: the page can't draw over it.
  await camera.event('setup', { action: 'camera' });
  await page.getByRole('menuitemradio', { name: 'Webcam <b>2</b>' }).click();
  await expect.poll(() => camera.calls).toContainEqual(['setDevice', { id: 'usb' }]);

  await camera.sees(SIGHT.askew);
  await expect(setup).toContainText('Move closer to the board');
  // The camera still sees the same thing. Turning the device alone changes the advice and moves
  // the picture to the left.
  await page.setViewportSize(SCREENS.sideways);
  await expect(setup).toContainText('Let the board fill most of the picture');
  await expect.poll(() => camera.area).toEqual({ top: 0, left: 0, width: 490, height: 390 });
  // The full ratio demands that no part of the button is cut off on the low screen.
  await expect(button(setup, 'Play now')).toBeInViewport({ ratio: 1 });

  // All is well in the picture but the lock isn't confirmed yet: the screen may show 100% and
  // still has to stay open.
  await camera.sees({ ...SIGHT.ready, ready: false });
  await expect(setup.getByRole('status')).toHaveText('Hold still…Locking on · 100%');
  await camera.sees(SIGHT.ready);
  await expect(setup).toContainText('Camera ready');
  await expect(setup).toBeHidden();
  await expect(button(page, 'Camera on. Open camera setup')).toBeVisible();
  // This mark is what spares later games the set-up screen.
  expect(await page.evaluate(() => localStorage.getItem('plix-cam-ok'))).toBe('1');
});

test('Back leaves the set-up screen and not the game, also under the live view’s own header', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  const camera = await FakeCamera.install(page);
  let start = () => {};
  // A promise runs its function at once, so `start` is the real resolver before the app opens.
  // Until it is called, the camera hangs in starting.
  camera.startsAfter = new Promise((resolve) => (start = resolve));
  await openApp(page, { stored: GUEST });
  await launchGame(page, 'x01', ['Ann']);
  await expect(screenOf(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(screenOf(page)).toBeHidden();
  // One step back may close the set-up screen alone; the game underneath has to be running still.
  expect(await page.evaluate(() => window.plixGameKey?.())).toBe('x01');
  // The view starts with the screen's drawing, though the screen has gone.
  start();
  // The empty overlay has to follow the late start, or the drawing would stay on the picture with
  // no screen to remove it.
  await expect.poll(() => camera.calls).toContainEqual(['setOverlay', {}]);
});

test('refused access is explained once, and found again after a visit to the settings', async ({ page }) => {
  const camera = await FakeCamera.install(page);
  camera.refuses = { code: 'denied' };
  await openApp(page, { stored: GUEST });
  await launchGame(page, 'x01', ['Ann']);
  const setup = screenOf(page);
  // Returning from the system settings reaches a page as this event, so sending it is enough to
  // make the app look again.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(setup).toContainText('Camera access is off');
  await button(setup, 'Open Settings').click();
  await expect.poll(() => camera.calls.map(([method]) => method)).toContain('openSettings');

  // First a return with nothing changed: the explanation has to stay.
  camera.status = { available: true, permission: 'denied' };
  await comeBack();
  await expect(setup).toContainText('Camera access is off');
  // Both answers change together: the status that the app can ask for, and the refusal that it
  // gets when it starts the camera.
  camera.status = { available: true };
  camera.refuses = null;
  await comeBack();
  await expect(setup).toContainText('Point the camera at the board');
  await expect.poll(() => camera.running).toBe(true);
});

test('a browser shows any state of the set-up screen', async ({ page }) => {
  // No fake camera is installed here; the query alone picks the state to show.
  await openApp(page, { stored: GUEST, query: 'camdemo=position' });
  await launchGame(page, 'x01', ['Ann']);
  const setup = screenOf(page);
  await expect(setup).toContainText('Raise it to the height of the 11');
  await expect(setup.getByRole('img', { name: 'Camera at 38 degrees on the 11 side.' })).toBeVisible();
  await button(setup, 'Make the diagram smaller').click();
  await expect(button(setup, 'Make the diagram bigger')).toBeVisible();
});

test('the Settings panel steps through the cameras', async ({ page }) => {
  const camera = await FakeCamera.install(page);
  camera.devices = TWO_CAMERAS;
  await openApp(page, { stored: GUEST });
  await goTo(page, 'Settings');
  const choice = page.getByRole('button', { name: 'Which camera' });
  await expect(choice).toContainText('Back camera');
  await choice.click();
  await expect(choice).toContainText('Webcam <b>2</b>');
  // With two cameras the second click wraps round to the first.
  await choice.click();
  await expect(choice).toContainText('Back camera');
  // Compares the whole list, so a choice made merely by opening the panel would fail the test too.
  expect(camera.calls.filter(([method]) => method === 'setDevice')).toEqual([
    ['setDevice', { id: 'usb' }],
    ['setDevice', { id: 'back' }],
  ]);
});
