/*
 * Takes a newcomer from a first guest game to an account, a counted game and back out, once for
 * each way of pressing. The steps are one long path: the guest game is resumed after a reload, the
 * mailed code completes the sign-up, and the later game must show among the recent matches. A
 * service fixture supplies the address, the mail and the records behind it.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, Game, openApp, SCREENS } from './kit';
import { button } from './kit/app';
import { tile } from './kit/menus';
import { choose } from './kit/remote';
import { test } from './kit/service';

/**
 * The same test runs for each entry, and only the screen and the way of pressing differ.
 */
const WAYS = [
  { way: 'touch', screen: SCREENS.tablet, press: (target: Locator) => target.tap() },
  { way: 'touch on an upright phone', screen: SCREENS.phone, press: (target: Locator) => target.tap() },
  { way: 'remote', screen: SCREENS.tv, press: choose },
];

const railItem = (page: Page, name: string) => page.locator('.m-rail').getByRole('button', { name });

for (const { way, screen, press } of WAYS) {
  test.describe(`by ${way}`, () => {
    test.use({ viewport: screen, hasTouch: true, contextOptions: { reducedMotion: 'reduce' } });

    test('a newcomer plays at once, resumes, signs up and sees the next game count', async ({ page, service }) => {
      // The keys go to whatever has the focus, so the press on the field has to come first.
      const type = async (label: string, text: string) => {
        await press(page.getByLabel(label));
        await page.keyboard.type(text);
      };
      // Nothing is stored, not even that a guest has played here.
      await openApp(page, { stored: {}, globals: { PLIX_API: service.api } });
      await press(page.getByRole('button', { name: /^Manual/ }));
      await press(page.getByRole('button', { name: /^(Quick )?501$/ }));
      const first = await Game.open(page, () => press(button(page, 'Keep playing as guest')));
      // Three T20 end the first visit, and the S5 is the second player's: 501 - 5 = 496, with seat
      // 1, counted from 0, still up after the resume.
      await first.throw('T20 T20 T20 S5');

      await page.reload();
      await press(button(page, 'Recently Played'));
      await press(page.getByRole('option', { name: 'Recently Played', selected: true }));
      const resumed = await Game.open(page, () => press(page.getByRole('button', { name: /Player 1 v Player 2/ })));
      await resumed.expectUp(1, 496);
      await resumed.leave();

      await press(railItem(page, 'Profile'));
      await press(button(page, 'Sign up or log in'));
      await type('Email', 'ann@example.com');
      await type('Your name', 'Ann');
      await page.keyboard.press('Enter');
      // The code is typed without pressing the field, so the focus must be there first.
      await expect(page.getByLabel('6-digit code')).toBeFocused();
      await page.keyboard.type(service.mail.get('ann@example.com') ?? '');
      await expect(button(page, 'Sign out')).toBeVisible();

      await press(railItem(page, 'Games'));
      await press(tile(page, 'Shanghai'));
      await press(page.getByRole('button', { name: '+ CPU' }));
      await press(button(page, 'Pro'));
      const counted = await Game.open(page, () => press(button(page, 'Start Shanghai')));
      // A single, a double and a triple of the round's number are a Shanghai, which wins at once.
      await counted.throw('S1 D1 T1');
      await counted.record();
      await counted.leave();
      await press(button(page, 'Close'));
      await expect(page.getByRole('dialog', { name: 'Add players' })).toBeHidden();
      await press(railItem(page, 'Match'));
      // "W" for the win and "v CPU Pro" are read without a gap.
      await expect(page.getByRole('region', { name: 'Recent matches' })).toContainText('Wv CPU Pro');

      await press(railItem(page, 'Profile'));
      await press(button(page, 'Sign out'));
      await press(page.getByRole('button', { name: /^(Quick )?501$/ }));
      await expect(page.getByText('FREE ACCOUNT · TO PLAY')).toBeVisible();
    });
  });
}
