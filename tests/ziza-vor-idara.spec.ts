// Ziza vor Idara's BANK button, under a finger.
import { expect, hostGame, SCREENS, test } from './kit';
import { button } from './kit/app';
import { labState } from './kit/lab';

test.use({ viewport: SCREENS.phone, hasTouch: true });

test('BANK takes the apples home as soon as it shows, and nothing from the next player', async ({ page }) => {
  const game = await hostGame(page, 'ziza-vor-idara', ['Ann', 'Ben'], {}, { query: 'flat' });
  const pickSafely = () =>
    game.frame.evaluate(() => {
      const { apples } = Reflect.get(window.plixLabDebug?.state() ?? {}, 'orchard') as { apples: object };
      window.plixLabDebug?.dart(`S${Object.keys(apples)[0]}`);
    });
  await pickSafely();
  const bank = button(game.frame, /^BANK/);
  await bank.tap();
  await game.expectUp(1);
  await pickSafely();
  await bank.tap();
  await game.expectUp(0);
  expect(await labState(game)).toMatchObject({ round: 2, players: [{ visits: 1 }, { visits: 1 }] });
});
