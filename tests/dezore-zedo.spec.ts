// Dezore Zedo's secret screen: a card shows to the one who holds its button, and to nobody else.
import { expect, hostGame, test } from './kit';
import { button } from './kit/app';
import { hurry, labState } from './kit/lab';

test('a card shows only while its button is held, and no undo follows', async ({ page }) => {
  const game = await hostGame(page, 'dezore-zedo', ['Ann', 'Ben', 'Cat', 'Dan'], {}, { query: 'flat' });
  await game.throw(Array(12).fill('S5').join(' '));
  const card = game.frame.getByText(/You are (a FIZZLER|CREW)/);
  const peek = button(game.frame, /PEEK/);
  const look = async (ms: number) => {
    await expect(game.frame.locator('.fresh')).toHaveCount(0);
    await peek.hover();
    await page.mouse.down();
    await expect(card).toHaveCount(1);
    await page.waitForTimeout(ms);
    await page.mouse.up();
    await expect(card).toHaveCount(0);
  };
  /** What the app has last been told, and dims its UNDO by. */
  const undoable = async () => (await game.heard('plix:undoable')).at(-1)?.on;
  const call = game.frame.getByRole('heading', { name: /^Pass to/ });
  await expect(call).toHaveText('Pass to Ann');
  await expect(card).toHaveCount(0);
  expect(await game.undo()).toBe(true);
  await game.throw('S5');

  await expect(call).toHaveText('Pass to Ann');
  await expect(game.frame.locator('.fresh')).toHaveCount(0);
  // By a slip.
  await peek.hover();
  await page.mouse.down();
  await page.mouse.up();
  await expect(card).toHaveCount(0);
  await expect(call).toHaveText('Pass to Ann');
  await expect.poll(undoable).toBe(false);
  expect(await game.undo()).toBe(false);
  for (const next of ['Ben', 'Cat']) {
    await look(400);
    await expect(call).toHaveText(`Pass to ${next}`);
    // Still the last player's finger.
    await peek.dispatchEvent('click');
    await expect(card).toHaveCount(0);
  }

  // Who reads slowly loses sight of the card, and nobody else is called until they are done with the button.
  await hurry(game, 5);
  const fresh = game.frame.locator('.fresh');
  await expect(fresh).toHaveCount(0);
  await peek.dispatchEvent('click');
  const hide = button(game.frame, /Press again to hide/);
  await expect(hide).toBeVisible();
  await expect(card).toHaveCount(0);
  await expect(call).toHaveText('Pass to Cat');
  await hide.dispatchEvent('click');
  await expect(call).toHaveText('Pass to Dan');
  await expect(fresh).toHaveCount(0);
  await peek.hover();
  await page.mouse.down();
  await expect(button(game.frame, /Let go when you have read it/)).toBeVisible();
  await expect(card).toHaveCount(0);
  await expect(call).toHaveText('Pass to Dan');
  await page.mouse.up();
  await expect(call).toHaveCount(0);
  expect(await labState(game)).toMatchObject({ phase: 'throw', round: 1 });
  await game.throw('S5');
  await expect.poll(undoable).toBe(true);
});
