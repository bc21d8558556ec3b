/*
 * Plays Around the Clock by touch, by thrown darts and from its setup sheet, and checks turns,
 * results and the record handed over at the end. Tests of the whole app launch the game from it
 * and use the pad, while the others host the game directly and send it darts as text.
 */
import type { Page } from '@playwright/test';
import { angleOf, pointAt } from '../src/common/board';
import { range } from '../src/common/numbers';
import { expect, hostGame, launchGame, openApp, SCREENS, test } from './kit';
import { button, padKey } from './kit/app';

/**
 * Both ends are included, so a bull is still missing after these twenty darts.
 */
const ROUND = range(1, 20).join(' ');

async function tapDrawnBoard(page: Page, segment: number): Promise<void> {
  // The point is 73.75 px from the board's centre at 118, 118. Its y grows upwards and the page's
  // downwards, hence the minus below: 20 is tapped at about 118, 44.
  const { x, y } = pointAt((70 / 224) * 236, angleOf(segment));
  await page.locator('.qm-board').tap({ position: { x: 118 + x, y: 118 - y } });
}

for (const screen of ['tablet', 'tv', 'phone'] as const) {
  test.describe(screen, () => {
    test.use({ viewport: SCREENS[screen], hasTouch: true });

    test('Around the Clock is played from the pad to its record by touch alone', async ({ page }) => {
      await openApp(page);
      const game = await launchGame(page, 'clock', ['Ann', 'Bob'], { clock: 'Singles' });
      const upright = screen === 'phone';
      for (const target of range(1, 21)) {
        if (target === 21) await padKey(page, 'BULL').tap();
        else await (upright ? tapDrawnBoard(page, target) : padKey(page, String(target)).tap());
        // Ann's 21 hits make seven visits, each answered by three misses, even after her bull.
        // That gives the 42 darts below, and with visits counted from 0, Bob's seventh is number
        // 13.
        if (target % 3 === 0) for (const _ of range(1, 3)) await padKey(page, upright ? 'MISS' : 'Miss').tap();
      }
      const record = await game.record();
      expect(record.players).toEqual([
        { seat: 1, name: 'Ann', placed: 1, score: 21 },
        { seat: 2, name: 'Bob', placed: 2 },
      ]);
      expect(record.darts).toHaveLength(42);
      expect(record.darts.at(-1)).toEqual({ seat: 2, segment: 0, multiplier: 0, visit: 13 });
      await expect(game.frame.getByText('Round the clock in 21 darts')).toBeVisible();
    });
  });
}

test('undo works during a game and fails under its results, where a bull plays again', async ({ page }) => {
  const game = await hostGame(page, 'clock', ['Ann']);
  await game.throw(ROUND);
  expect(await game.undo()).toBe(true);
  expect(await game.turn()).toEqual({ seat: 0, aim: { segment: 20, multiplier: 1 } });
  // The 20 that was undone is thrown again, then the bull ends the game. The record has 21 darts,
  // not 22, as the undone one is gone.
  await game.throw('20 25');
  expect((await game.record()).darts).toHaveLength(21);
  expect(await game.undo()).toBe(false);
  await game.throw('T20');
  expect(await game.turn()).toBeNull();
  await game.throw('BULL');
  expect(await game.heard('plix:start')).toHaveLength(2);
});

test('without autostart the setup sheet holds the roster and options, and names stay text', async ({ page }) => {
  const game = await hostGame(page, 'clock', ['<i>Ann</i>', 'Bob'], { autostart: false, clock: 'Doubles' });
  // Three players are asked for while two names were given, so the third gets the default name
  // seen in the start message.
  await button(game.frame, '3').click();
  await game.frame.getByPlaceholder('Player 2').fill('Cy');
  await game.frame.getByRole('button', { name: 'START' }).click();
  // Were the name inserted as markup, its tags would vanish and this text would not be found.
  await expect(game.frame.getByText('<I>ANN</I> · AIM FOR')).toBeVisible();
  await expect(game.frame.locator('.clock-aim')).toHaveText('D1');
  expect((await game.heard('plix:start'))[0]?.players).toEqual(['<i>Ann</i>', 'Cy', 'Player 3']);
});

test('online, only a bull after the game starts the rematch, and the host seat throws it', async ({ page }) => {
  const roster = [
    { name: 'Bot', cpu: 'easy', dev: 'host' },
    { name: 'Ann', dev: 'guest' },
    { name: 'Bob', dev: 'host' },
  ] as const;
  const game = await hostGame(page, 'clock', [...roster], { autostart: false }, { globals: { plixOnlineSeed: 5 } });
  for (const first of [1, 4, 7, 10, 13, 16]) {
    const hits = `${first} ${first + 1} ${first + 2}`;
    await game.throw(`${hits} M M M ${hits}`);
  }
  // Seat 0 is done first, but the round is played out, so Bob draws level and both are named as
  // winners.
  await game.throw('19 20 25 M M M 19 20 25');
  await expect(game.frame.getByRole('heading', { name: 'BOT & BOB' })).toBeVisible();
  // Seat 0 is a computer and Ann plays on the guest's device, which leaves Bob to throw for the
  // host.
  expect(await game.turn()).toMatchObject({ seat: 2, aim: { segment: 25, multiplier: 2 } });
  await game.throw('BULL');
  expect((await game.turn())?.seat).toBe(0);
});
