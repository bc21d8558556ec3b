/*
 * Works the controls that surround a game, such as the menu, the side rail, the game bar and the
 * questions they open, and checks what reaches the game inside its frame. The tests open the app,
 * launch a game and act through the menu, then read the page or the messages the game has sent.
 * Where the pace of thrown darts matters, the page's clock is stopped and moved by hand.
 */
import type { Page } from '@playwright/test';
import { sleep } from '../src/common/time';
import { expect, type Game, launchGame, openApp, SCREENS, test } from './kit';
import { button, stopClock } from './kit/app';

async function fromMenu(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).click();
  await button(page.locator('#ch-sheet'), name).click();
}

/**
 * Gives one seat for each dart the game announced, oldest first. These seats count from 1, while
 * turn and expectUp count from 0.
 */
const seats = async (game: Game) => (await game.heard('plix:dart')).map(({ seat }) => seat);

test('Next player fills the visit with misses, and stops where the game ends it', async ({ page }) => {
  // The clock has to be in place before the app loads, or the app would set its timers on the real
  // one.
  await page.clock.install();
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann', 'Bob']);
  await stopClock(page);
  const nextPlayer = async (lookedFor = 0) => {
    await button(page, 'Menu').click();
    await page.clock.runFor(lookedFor);
    await button(page, 'Next player').click();
    // Messages between the page and the game are not run by this clock, so time moves in four
    // steps of 260 ms, 1040 ms in all, and not in one jump that would leave no room for an answer.
    for (let gap = 0; gap < 4; gap++) {
      await game.send({ type: 'plix:sound', on: true });
      await page.clock.runFor(260);
    }
  };
  // One miss by hand leaves Ann two darts, so Next player has to add two and not three.
  await fromMenu(page, 'Miss');
  await nextPlayer();
  expect(await seats(game)).toEqual([1, 1, 1]);
  await nextPlayer(2000);
  expect(await seats(game), 'Ann’s last dart still showed as the menu opened').toEqual([1, 1, 1]);
  await nextPlayer();
  expect(await seats(game)).toEqual([1, 1, 1, 2, 2, 2]);
  await page.clock.runFor(1500);

  // A game whose visits are one dart long.
  await game.frame.evaluate(() =>
    addEventListener('message', ({ data }) => data.dart && parent.postMessage({ type: 'plix:visit-end' }, '/')),
  );
  // The frame now answers a dart with the end of the visit, so one miss is added for Ann and the
  // two that would otherwise follow must not come.
  await nextPlayer();
  expect(await seats(game)).toEqual([1, 1, 1, 2, 2, 2, 1]);
});

test('on a leg’s result, no total can be typed, and Next player begins the next leg without a dart', async ({
  page,
}) => {
  await openApp(page);
  const pad = page.locator('#qmanual');
  // Online a game names who is up even there.
  for (const onlineStart of [false, true]) {
    // With 40 to score, D20 wins the leg at once, and the second leg needed keeps the match from
    // ending with it.
    const match = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 40, legs: 2, onlineStart });
    await match.throw('D20');
    await expect(pad).toBeHidden();
    await page.keyboard.type('60');
    expect(await pad.isVisible(), 'the total would be lost').toBe(false);
    await fromMenu(page, 'Next player');
    await match.expectUp(1, 40);
    // No clock is installed here, so this waits in real time for a stray miss to turn up. The list
    // must still hold the D20 alone.
    await sleep(600);
    expect(await seats(match)).toEqual([1]);
  }
});

test('the menu offers what the game can do, and Quit says what it costs', async ({ page }) => {
  await openApp(page);
  const rows = page.locator('.ch-row');
  const modal = page.locator('#ch-modal');
  const match = await launchGame(page, 'x01', ['Ann', 'Bob']);
  await match.throw('S1');
  await fromMenu(page, 'Enter dart by dart');
  await expect(page.locator('.qm-head h2')).toHaveText('Dart 2');
  await expect(rows.filter({ hasText: /Finish|Voice|Camera/ })).toHaveCount(0);
  await rows.last().click();
  await expect(modal).toContainText('resume it from “Recently Played” on Home');

  const game = await launchGame(page, 'clock', ['Ann']);
  await expect(modal).toBeHidden();
  await fromMenu(page, 'How to play');
  await expect(modal).toContainText('Hit 1 to 20 in order');
  await modal.getByText('Got it').click();
  // The function leaves its trace in the frame's title, so the title read below proves that the
  // menu row reached the game itself.
  await game.frame.evaluate(() => (window.plixFinish = () => (document.title = 'finished')));
  await fromMenu(page, 'Finish game now');
  await modal.getByText('Finish now').click();
  expect(await game.frame.title()).toBe('finished');

  await fromMenu(page, 'Quit game');
  await expect(modal).toContainText('won’t count towards your stats');
  // The corner lies outside the question's box, and a click there closes it without quitting: the
  // game is still visible afterwards.
  await modal.click({ position: { x: 5, y: 5 } });
  await expect(page.locator('#gover')).toBeVisible();
  await fromMenu(page, 'Quit game');
  await modal.getByRole('button', { name: 'Quit game' }).click();
  await expect(page.locator('#gover')).toBeHidden();
});

test('Sound reaches the game and the announcer; Full screen reaches the browser', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann']);
  // The test makes its own audio context inside the frame. That it gets suspended and resumed
  // shows that the Sound button acts on audio there, and not just on the two stored settings.
  const audio = await game.frame.evaluateHandle(() => new AudioContext());
  const state = async () => [
    await audio.evaluate((context) => context.state),
    ...(await page.evaluate(() => [localStorage['plix-sound'], localStorage['plix-caller']])),
  ];
  await fromMenu(page, 'Sound');
  await expect.poll(state).toEqual(['suspended', 'off', 'off']);
  await page.getByRole('button', { name: 'Sound', pressed: false }).click();
  await expect.poll(state).toEqual(['running', 'on', 'on']);

  await page.getByRole('button', { name: 'Full screen', pressed: false }).click();
  await expect(page.getByRole('button', { name: 'Full screen', pressed: true })).toBeVisible();
});

test('the rail, the floating button or the game bar makes room for the game, by the screen', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann']);
  // The four facts are gathered into one value, so a poll repeats until all of them fit together.
  // The left edge tells where the frame stands, and the inset how much room is kept free inside
  // it.
  const layout = async () => ({
    left: (await page.locator('#gframe').boundingBox())?.x,
    inset: await game.frame.evaluate(() => document.documentElement.style.getPropertyValue('--plL')),
    menu: await page.locator('#ch-menu').isVisible(),
    bar: await page.locator('#gbar').isVisible(),
  });
  await expect.poll(layout).toEqual({ left: 64, inset: '0px', menu: true, bar: false });
  await expect(page.locator('#ch-dotl')).toHaveText('BY HAND');
  await page.getByLabel('Tuck the pad away').click();
  await page.locator('#ch-tab').click();
  await expect(page.locator('#qmanual')).toBeVisible();

  await page.setViewportSize(SCREENS.sideways);
  // Here the frame starts at 0 and the game gets an inset of 52 px, whereas on the larger screen
  // above the frame itself starts 64 px in and needs none.
  await expect.poll(layout).toEqual({ left: 0, inset: '52px', menu: true, bar: false });
  await page.setViewportSize(SCREENS.phone);
  await expect.poll(layout).toEqual({ left: 0, inset: '0px', menu: false, bar: true });
  // A lookup by role passes over hidden elements, so on the phone this presses another Menu button
  // than the hidden #ch-menu.
  await fromMenu(page, 'Rovevur');
  await expect(page.getByRole('dialog', { name: 'Rovevur' })).toBeVisible();
});
