// Vezorivad's placement screen: the one thing in the lab that is played by hand on the game's own page.
import type { Locator } from '@playwright/test';
import { expect, hostGame, launchGame, openApp, SCREENS, test } from './kit';
import { button } from './kit/app';
import { labState, stopPainting } from './kit/lab';
import { choose } from './kit/remote';

const OWN = { place: 'own' };
/**
 * Each entry is a zone letter and a number, so O20 is the cell with zone O and number 20. The
 * order matters to the first test, which leaves out the last cell.
 */
const FLEET = 'O20 O1 O18 O4 O2 O17 O3 I7 I16 O9 I9'.split(' ');

const cellOf = (sea: Locator, cell: string) => sea.locator(`g[data-zone="${cell[0]}"][data-number="${cell.slice(1)}"]`);

/**
 * Gives a point on the page itself, even for a cell inside the game's frame, which is what the
 * touchscreen expects. A cell without a box would otherwise fail later with a less helpful error.
 */
async function middleOf(cell: Locator) {
  const box = await cell.boundingBox();
  if (!box) throw new Error('The cell is not on screen');
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}

test.describe('on a sideways phone', () => {
  test.use({ viewport: SCREENS.sideways, hasTouch: true });

  test('a fleet is laid out by finger, a cell at a time', async ({ page }) => {
    const game = await hostGame(page, 'vididavad', ['Ann', 'Ben'], OWN, { query: 'flat' });
    await game.frame.getByText('BEN, LOOK AWAY').tap();
    const sea = game.frame.locator('#bs-pb');
    // Ten of the eleven cells are laid. Without I9 the submarine is one cell short, so DONE has to
    // refuse and keep what is there.
    for (const cell of FLEET.slice(0, -1)) {
      const { x, y } = await middleOf(cellOf(sea, cell));
      await page.touchscreen.tap(x, y);
    }
    await button(game.frame, 'DONE').tap();
    await expect(game.frame.getByText('Submarine needs 2 cells')).toBeVisible();
    const last = await middleOf(cellOf(sea, 'I9'));
    await page.touchscreen.tap(last.x, last.y);
    await button(game.frame, 'DONE').tap();
    await expect(game.frame.getByText('ANN, LOOK AWAY')).toBeVisible();
    // Ann's fleet is accepted and the other side is up, which is why she is now the one to look
    // away.
    expect(await labState(game)).toMatchObject({ placing: 'blue' });
  });
});

test.describe('on a TV', () => {
  test.use({ viewport: SCREENS.tv, contextOptions: { reducedMotion: 'reduce' } });

  test('a fleet is laid out with the remote', async ({ page }) => {
    await openApp(page);
    const game = await launchGame(page, 'vididavad', ['Ann'], OWN);
    await game.frame.evaluate(stopPainting);
    await choose(game.frame.locator('#lk-cover'));
    // The same fleet, complete this time, is reached by moving the remote's focus from cell to
    // cell, with no pointer involved.
    for (const cell of FLEET) await choose(cellOf(game.frame.locator('#bs-pb'), cell));
    await choose(button(game.frame, 'DONE'));
    await game.expectUp(0);
  });
});
