// Ziza vor Idara's BANK button, under a finger.
import { BOARD_ORDER } from '../src/common/board';
import { expect, type Game, hostGame, launchGame, openApp, SCREENS, test } from './kit';
import { button, padKey } from './kit/app';
import { labState, refuse3D } from './kit/lab';

test.use({ viewport: SCREENS.phone, hasTouch: true });

/** For the thrower, across the board from the goose: beside it lies a feather, of which the aim speaks instead. */
const pickSafely = ({ frame }: Game) =>
  frame.evaluate((order) => {
    // Read afresh for each dart, as the goose's place belongs to the current state. The board's
    // order comes in as an argument because code run in the page can't see this module's imports.
    // Ten places on in a ring of twenty is straight across: index 15 gives 25 % 20 = 5.
    const { centre } = Reflect.get(window.plixLabDebug?.state() ?? {}, 'orchard') as { centre: number };
    window.plixLabDebug?.dart(`S${order[(order.indexOf(centre) + 10) % 20]}`);
  }, BOARD_ORDER);

test('BANK takes the apples home as soon as it shows, and nothing from the next player', async ({ page }) => {
  const game = await hostGame(page, 'ziza-vor-idara', ['Ann', 'Ben'], {}, { query: 'flat' });
  await pickSafely(game);
  const bank = button(game.frame, /^BANK/);
  await bank.tap();
  await game.expectUp(1);
  await pickSafely(game);
  await bank.tap();
  await game.expectUp(0);
  // One visit each and round 2 show that Ann's BANK ended her own visit and cost Ben none of his.
  expect(await labState(game)).toMatchObject({ round: 2, players: [{ visits: 1 }, { visits: 1 }] });
});

test('the aim speaks of BANK only while the button is there', async ({ page }) => {
  const game = await hostGame(page, 'ziza-vor-idara', ['Ann', 'Ben'], {}, { query: 'flat' });
  const bank = button(game.frame, /^BANK/);
  const speaks = game.frame.getByText('Press BANK to keep them');
  for (const _ of [1, 2]) {
    await pickSafely(game);
    await expect(speaks).toBeVisible();
    await expect(bank).toBeVisible();
  }
  // The third dart ends the visit by itself, so there is nothing left to press. The short timeout
  // makes the words go with the button, not some seconds later.
  await pickSafely(game);
  await expect(bank).toBeHidden();
  await expect(speaks).toBeHidden({ timeout: 100 });
  await game.expectUp(1);
});

test('on a phone held sideways, the open pad has BANK too', async ({ page }) => {
  await page.setViewportSize(SCREENS.sideways);
  // Init scripts reach only pages loaded afterwards, so this has to come before openApp.
  await page.addInitScript(refuse3D);
  await openApp(page);
  const game = await launchGame(page, 'ziza-vor-idara', ['Ann', 'Ben']);
  await button(page, 'Score by hand').tap();
  const bank = padKey(page, 'BANK');
  await expect(bank).toBeHidden();
  await pickSafely(game);
  await bank.tap();
  await game.expectUp(1);
  await expect(bank).toBeHidden();
});
