import { expect, siteUrl, titleOf } from './kit';
import { button } from './kit/app';
import { test } from './kit/board';
import { refuse3D } from './kit/lab';

test('the launcher finds its board’s cameras, and hands a game the darts', async ({ page, board }) => {
  board.cameras = [true, true, false, true];
  await page.addInitScript((ip) => localStorage.setItem('plix-board-ip', ip), board.ip);
  await page.addInitScript(refuse3D);
  await page.clock.install();
  await page.goto(siteUrl('launcher.html'));
  await expect(page.getByText('CAM 4')).toHaveClass('on');
  await page.clock.fastForward(7000);
  await expect(page.getByText('not every camera has answered')).toBeVisible();
  await button(page, 'Let’s play').click();

  await page.getByText(titleOf('duck')).click();
  const game = await (await page.locator('#gframe').elementHandle())?.contentFrame();
  await game?.waitForFunction(() => window.onDart);
  await game?.evaluate(() =>
    addEventListener('message', ({ data }) => data.type === 'dart' && Reflect.set(window, 'heard', data.dart)),
  );
  board.throw('T20');
  await expect
    .poll(() => game?.evaluate(() => Reflect.get(window, 'heard')))
    .toMatchObject({ segment: 20, multiplier: 3, src: 'board' });
  await button(page, 'Back').click();
  await expect(page.getByText(titleOf('golf'))).toBeVisible();

  await button(page, 'Board').click();
  const said = page.locator('#l-settings').getByRole('status');
  await expect(said).toHaveText(`Connected to ${board.ip}`);
  await button(page, 'Disconnect').click();
  await expect(said).toHaveText('No board');
});
