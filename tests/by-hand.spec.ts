/*
 * Plays whole games in a browser through the number pad, the keyboard and the game's own buttons,
 * and checks who is up and what has been scored. Most checks read the turn and the remaining
 * score, or the list of darts that the game has reported. Two helpers produce hasty taps: one on a
 * page clock that the test moves by hand, the other in real time on a page that is kept busy.
 * Seats count from 0 in `expectUp` but from 1 in the reported darts.
 */
import type { Locator } from '@playwright/test';
import { shotLabel } from '../src/common/dart';
import { sum } from '../src/common/numbers';
import { sleep } from '../src/common/time';
import { expect, type Game, GUEST, launchGame, openApp, SCREENS, test, titleOf } from './kit';
import { button, expectToast, padKey, stopClock, storedJson } from './kit/app';
import { goTo, tile } from './kit/menus';
import { MOMENT_MS } from './kit/remote';

/**
 * Gives one string in the order thrown, such as "1T20 1MISS 1MISS" when the first player enters a
 * total of 60: a total is reported as three darts.
 */
const counted = async (game: Game) =>
  (await game.heard('plix:dart')).map((dart) => `${dart.seat}${shotLabel(dart)}`).join(' ');

/** On the same spot, faster than anybody can read a screen. Needs `page.clock.install()`. */
async function tapTwice(target: Locator, taps = 2): Promise<void> {
  const page = target.page();
  // Measured once, before the first tap, so that later taps hit the same spot even when the target
  // has moved or gone.
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  await stopClock(page);
  for (let tap = 0; tap < taps; tap++) {
    await page.mouse.click(x + width / 2, y + height / 2);
    // The page's time moves 150 ms per tap, however slow the test machine is. Two taps are
    // therefore 150 ms apart for the app, and five span 600 ms.
    await page.clock.runFor(150);
  }
  await page.clock.resume();
}

/** One tap after another on the same spot, however long the page is busy with each. */
async function tapWhileBusy(target: Locator, busyMs: number, gapsMs: number[]): Promise<void> {
  const page = target.page();
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {};
  const spot = { x: x + width / 2, y: y + height / 2 };
  // The listener sits on the window, so it runs after the handlers of the tapped element and then
  // blocks the page's thread for `busyMs`. Taps made meanwhile have to queue.
  await page.evaluate((ms) => {
    addEventListener('click', () => {
      for (const until = performance.now() + ms; performance.now() < until; );
    });
  }, busyMs);
  // Touches go straight to the browser's debugging protocol. Start and end are sent together
  // without waiting for the blocked page to answer the first, so the taps keep to their times.
  const fingers = await page.context().newCDPSession(page);
  const tap = () =>
    Promise.all([
      fingers.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [spot] }),
      fingers.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
    ]);
  // Each gap counts from the tap before it, so the sums give the start times: gaps of 0, 150 and
  // 700 put the taps at 0, 150 and 850 ms.
  await Promise.all(gapsMs.map((_, index) => sleep(sum(gapsMs.slice(0, index + 1))).then(tap)));
}

test('after a slip on MISS the pad takes the rest of the visit dart by dart, then totals again', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 501, legs: 1 });
  await expect(padKey(page, 'OK')).toBeVisible();
  // This miss is the first dart of Ann's visit. The keys 20 and 5 must then count as single darts
  // and end it, which leaves her 501 - 25 = 476.
  await button(game.frame, 'MISS').click();
  await padKey(page, '20').click();
  await padKey(page, '5').click();
  await game.expectUp(1, 501);
  // With a new visit the pad takes totals again: 6, 0 and OK are Bob's 60, not two darts.
  for (const key of ['6', '0', 'OK']) await padKey(page, key).click();
  await game.expectUp(0, 476);
  // A visit total arrives when one dart of the visit is already in, and the game answers with a
  // hint instead of taking it.
  await game.send({ type: 'dart', dart: { segment: 1, multiplier: 1 } }, { type: 'visit', total: 60 });
  await expect(game.frame.getByText('ONE DART AT A TIME')).toBeVisible();
});

test('a double tap scores once, and chooses nothing on the screen that it has brought up', async ({ page }) => {
  await page.clock.install();
  await openApp(page);
  await goTo(page, 'Games');
  // The second tap lands on the player screen that the first has opened. Had it hit a name there,
  // the count of chosen players would differ.
  await tapTwice(tile(page, '301'));
  await expect(page.getByText('2 of 12 players')).toBeVisible();

  const game = await launchGame(page, 'x01', ['Ann', 'Bob', 'Cy'], { x01: 501, legs: 1 });
  // Five quick taps reach into Bob's turn and may not score for him.
  await tapTwice(padKey(page, '60'), 5);
  await game.expectUp(1);
  await padKey(page, '45').click();
  await game.expectUp(2);
  await tapTwice(button(page, 'Menu'));
  await button(page, 'Enter dart by dart').click();
  await page.keyboard.press('Escape');
  for (const key of ['1', '20']) await padKey(page, key).click();
  // The 5 is Cy's third dart, so the second tap already falls into Ann's turn. She still has 501 -
  // 60 = 441, and her next dart is the 7.
  await tapTwice(padKey(page, '5'));
  await game.expectUp(0, 441);
  await padKey(page, '7').click();
  await expect.poll(() => counted(game)).toMatch(/ 3S1 3S20 3S5 1S7$/);
});

test('a double tap on a busy device starts no game with other players', async ({ page }) => {
  await openApp(page);
  await goTo(page, 'Games');
  // The window that it opens has "Guest" right there.
  await tapWhileBusy(tile(page, titleOf('duck')), 700, [0, 150]);
  await button(page, 'Close').click();
  await tile(page, titleOf('duck')).click();
  await expect(page.getByText('2 of 5 players')).toBeVisible();
});

test('on a busy device a double tap scores once, and the next player’s tap on the same key counts', async ({
  page,
}) => {
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob', 'Cy'], { x01: 501, legs: 1 });
  // The page gets to the second tap some 500 ms after the first, though it was made after 150 ms.
  // It has to be dropped as a double all the same, while the tap at 850 ms is Bob's own 60.
  await tapWhileBusy(padKey(page, '60'), 500, [0, 150, 700]);
  await game.expectUp(2);
  expect(await counted(game)).toBe('1T20 1MISS 1MISS 2T20 2MISS 2MISS');
});

test('who taps all through the computer’s turn is heard as soon as it is over', async ({ page }) => {
  await page.clock.install();
  await openApp(page, { stored: { ...GUEST, 'plix-cpu-cam': 'off' } });
  const game = await launchGame(page, 'clock', [{ name: 'Rusty', cpu: 'easy' }, 'Ann']);
  // Sixty taps cover nine seconds of page time. Rusty has seat 1, so the three misses looked for
  // below are Ann's.
  await tapTwice(padKey(page, 'Miss'), 60);
  expect(await counted(game)).toContain(' 2MISS 2MISS 2MISS');
});

test('nobody scores for the computer', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  await page.clock.install();
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', { name: 'Rusty', cpu: 'easy' }], { x01: 501, legs: 1 });
  // With the clock stopped, the computer's turn can't pass while the keys are being typed.
  await stopClock(page);
  // The 60 is Ann's and brings Rusty up; the 45 then falls into his turn and must be refused.
  await page.keyboard.type('60\n45\n');
  await expectToast(page, 'Rusty is throwing');
  await button(page, 'Menu').click();
  await button(page, 'Next player').click();
  await button(game.frame, 'MISS').click();
  await game.expectUp(1, 501);
  expect(await counted(game)).toBe('1T20 1MISS 1MISS');
});

test('what covers the game keeps the keys from it', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 501, legs: 1 });
  for (const row of ['Quit game', 'Rovevur', 'Connect a board']) {
    await button(page, 'Menu').click();
    await button(page, row).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    await page.keyboard.type('60\n');
    // Gives a score that slipped through time to reach the game before the window closes.
    await page.waitForTimeout(MOMENT_MS);
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toBeHidden();
  }
  await game.expectUp(0, 501);
  await page.keyboard.type('60\n');
  await game.expectUp(1);
});

test('a person who takes the computer’s seat throws for themselves', async ({ page }) => {
  await openApp(page, { stored: { ...GUEST, 'plix-cpu-fast': '1' } });
  const game = await launchGame(page, 'clock', ['Ann', { name: 'Rusty', cpu: 'easy' }]);
  // Seven visits hit 1 to 20 and then the bull, 21 darts in all. Waiting for Ann at the top of the
  // loop lets the computer finish its turn first.
  for (let first = 1; first <= 19; first += 3) {
    await game.expectUp(0);
    await game.throw(`S${first} S${first + 1} ${first === 19 ? 'BULL' : `S${first + 2}`}`);
  }
  await button(game.frame, /^NEW GAME/).click();
  await game.frame.getByPlaceholder('Player 2').fill('Bob');
  await button(game.frame, 'START').click();
  await game.throw('MISS MISS MISS');
  await game.expectUp(1);
  // The seat was the computer's in the last game. If that were remembered, Bob's tap on the pad
  // would be refused.
  expect(await page.evaluate(() => window.plixCpuTurn?.())).toBe(false);
  await padKey(page, '1').click();
  await expect.poll(() => counted(game)).toMatch(/ 1MISS 1MISS 1MISS 2S1$/);
});

test('a saved match outlives a new one that nobody threw in', async ({ page }) => {
  await openApp(page);
  const saved = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
  await padKey(page, '60').click();
  await saved.expectUp(1);
  await saved.leave();
  const next = await launchGame(page, 'x01', ['Cy'], { x01: 501, legs: 1 });
  // Cy leaves without a dart, so the match of Ann and Bob must still be there to resume, with Bob
  // up.
  await next.leave();
  const resumed = await launchGame(page, 'x01', ['Ann', 'Bob'], { resume: true });
  await resumed.expectUp(1, 301);
  expect(await storedJson(page, 'plix-stats-live-x01')).toMatchObject({ darts: { length: 3 } });

  await resumed.leave();
  await launchGame(page, 'x01', ['Cy'], { x01: 501, legs: 1 });
  // Once Cy has scored, his game takes over the stored record; its three darts are the one total
  // of 60.
  await padKey(page, '60').click();
  await expect
    .poll(() => storedJson(page, 'plix-stats-live-x01'))
    .toMatchObject({ players: [{ name: 'Cy' }], darts: { length: 3 } });
});
