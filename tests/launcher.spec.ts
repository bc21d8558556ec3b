/*
 * Follows one visit to the launcher with a dartboard connected, from its cameras to the
 * disconnect. A dart thrown at the board goes through the launcher into the game's frame as a
 * message, and the game's own button takes it back. The order matters, as each step starts from
 * the screen the last one left.
 */
import { expect, siteUrl, titleOf } from './kit';
import { button } from './kit/app';
import { test } from './kit/board';
import { refuse3D } from './kit/lab';

test('the launcher finds its board’s cameras, and hands a game darts, which its own UNDO takes back', async ({
  page,
  board,
}) => {
  // The third camera is off, yet the fourth must still be found.
  board.cameras = [true, true, false, true];
  // Stored before the page loads, so the launcher has the address when it starts.
  await page.addInitScript((ip) => localStorage.setItem('plix-board-ip', ip), board.ip);
  await page.addInitScript(refuse3D);
  await page.clock.install();
  await page.goto(siteUrl('launcher.html'));
  await expect(page.getByText('CAM 4')).toHaveClass('on');
  await page.clock.fastForward(7000);
  await expect(page.getByText('not every camera has answered')).toBeVisible();
  await button(page, 'Let’s play').click();

  await page.getByText(titleOf('derby')).click();
  const game = await (await page.locator('#gframe').elementHandle())?.contentFrame();
  if (!game) throw new Error('no game');
  const thrown = game.getByText('T20');
  await button(game, /OFF$/).click();
  // Listens before the board throws, or the message would be gone. T20 must arrive as segment 20
  // with multiplier 3.
  await game.evaluate(() =>
    addEventListener('message', ({ data }) => data.type === 'dart' && Reflect.set(window, 'heard', data.dart)),
  );
  board.throw('T20');
  await expect
    .poll(() => game.evaluate(() => Reflect.get(window, 'heard')))
    .toMatchObject({ segment: 20, multiplier: 3, src: 'board' });
  await expect(thrown).toBeVisible();
  await button(game, 'UNDO').click();
  await expect(thrown).toBeHidden();
  await button(page, 'Back').click();
  await expect(page.getByText(titleOf('golf'))).toBeVisible();

  await button(page, 'Board').click();
  const said = page.locator('#l-settings').getByRole('status');
  await expect(said).toHaveText(`Connected to ${board.ip}`);
  await button(page, 'Disconnect').click();
  await expect(said).toHaveText('No board');
});
