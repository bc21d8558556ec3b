/*
 * Drives the app's outer window in a browser and checks what it does around a game: loading,
 * replacing and closing it, recording it, and giving it darts from the on-screen pad. Tests open
 * the app first and then launch a game; the `Game` handle they get back throws darts and lists the
 * messages the frame has posted. Two tests swap a game's page for a stub, so its route must be set
 * before the launch. Time limits are checked on a stopped clock, just before and just after they
 * fall due.
 */
import type { Page } from '@playwright/test';
import { mulberry32 } from '../src/common/random';
import { expect, hostGame, launchGame, openApp, SCREENS, test, titleOf } from './kit';
import { expectToast, padKey, stopClock, storedJson } from './kit/app';
import { MOMENT_MS } from './kit/remote';

/** Puts a page of the test's own in the place of Around the Clock. */
async function fakeClockPage(page: Page, script: string): Promise<void> {
  // The script goes into the markup as it stands, so it must not contain a closing script tag.
  await page.route('**/Around%20the%20Clock.html', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<div class="pl-testboard">Board</div><script>${script}</script>`,
    }),
  );
}

async function openWithStoppedClock(page: Page, setup?: Parameters<typeof openApp>[1]): Promise<void> {
  // The clock has to be installed before the app loads, so that the app's timers are set on it and
  // `stopClock` can pause them.
  await page.clock.install();
  await openApp(page, setup);
  await stopClock(page);
}

for (const [autostart, ms] of [
  [true, 4000],
  [false, 8000],
] as const) {
  test(`a game that never reports is revealed after ${ms} ms, without its test board`, async ({ page }) => {
    // With an empty script the page posts nothing, neither `plix:painted` nor `plix:start`, so
    // just the time limit can reveal it.
    await fakeClockPage(page, '');
    await openWithStoppedClock(page);
    // Launched directly, because `Game.open` would wait for a `plix:painted` that never comes.
    await page.evaluate((options) => window.plixLaunch?.('clock', [], options), { autostart });
    await page.clock.runFor(ms - 1);
    await expect(page.locator('#gload.shown')).toContainText('Around the Clock');
    // For a limit of 4000 this runs from 3999 to 4199, so the reveal has to fall in that gap.
    await page.clock.runFor(200);
    await expect(page.locator('#gload')).toBeHidden();
    await expect(page.frameLocator('#gframe').locator('.pl-testboard')).toHaveCSS('display', 'none');
  });
}

test('a key without a page says so, and leaves a running game alone', async ({ page }) => {
  await openApp(page);
  await launchGame(page, 'clock', ['Ann']);
  // Every plain object inherits `constructor`, so a careless lookup in a table of games would find
  // something under that name.
  for (const missing of ['nothing', 'constructor']) await page.evaluate((name) => window.plixLaunch?.(name), missing);
  await expectToast(page, 'Coming soon');
  expect(await page.evaluate(() => window.plixGameKey?.())).toBe('clock');
});

test('a game whose hooks throw still gets its darts, and only its own frame can close it', async ({ page }) => {
  // Both hooks throw when called. The stub answers a dart by asking for the games screen, so the
  // title checked below proves that the dart arrived.
  await fakeClockPage(
    page,
    `plixTurn = plixUndo = () => { throw new Error('broken'); };
     onmessage = ({ data }) => data.dart && parent.postMessage({ type: 'plix:goto', to: 'games' });
     for (const type of ['plix:painted', 'plix:start']) parent.postMessage({ type });`,
  );
  await openApp(page);
  await launchGame(page, 'clock', [{ name: 'Ann' }, { name: 'Bot', cpu: 'pro' }]);
  await page.evaluate(() => {
    // Puts both arguments into the page title, where the test can wait for them.
    window.plixAfterGame = (to, game) => (document.title = `${to} after ${game}`);
    // This close request comes from the app's own window, not from the game's frame. Were it
    // obeyed, the game would be gone before the 20 is pressed.
    window.postMessage({ type: 'plix:close' });
  });
  await padKey(page, '20').click();
  await expect(page).toHaveTitle('games after clock');
  await expect(page.locator('#gover')).toBeHidden();
});

test('a launch over a running game leaves nothing of it behind', async ({ page }) => {
  await openApp(page);
  await launchGame(page, 'clock', ['Ann']);
  // Builds up what could leak into the next game: a dart already counted, Treble chosen but not
  // used, an open pause screen and the present length of the history.
  await padKey(page, '1').click();
  await expect(page.locator('#qmanual')).toContainText('Dart 2');
  await padKey(page, 'Treble').click();
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Toilet break' }).click();
  await expect(page.getByText('GAME PAUSED')).toBeVisible();
  const steps = await page.evaluate(() => history.length);

  const game = await launchGame(page, 'clock', ['Bob'], { autostart: false });
  await expect(page.getByText('GAME PAUSED')).toBeHidden();
  await expect(page.locator('#qmanual')).toContainText('Dart 1');
  await padKey(page, 'BULL').click();
  await padKey(page, '1').click();
  // The 1 must come out as a single: had Treble survived the launch, its multiplier would be 3.
  // The BULL pressed before it is not among the darts heard.
  await expect.poll(() => game.heard('plix:dart')).toEqual([{ type: 'plix:dart', seat: 1, segment: 1, multiplier: 1 }]);
  // The page itself and one game frame; a third would be the old game still loaded.
  expect(page.frames()).toHaveLength(2);
  // Replacing a game must not add a step for the Back button.
  expect(await page.evaluate(() => history.length)).toBe(steps);
});

test('a game that has been won is recorded, however soon it is closed or replaced', async ({ page }) => {
  await openApp(page);
  const shanghai = await launchGame(page, 'shanghai-classic', ['Ann', 'Bob']);
  // Single, double and treble of the same number in one visit win at once. The next launch follows
  // without waiting for a record, which is the case under test.
  await shanghai.throw('S1 D1 T1');
  const ram = await launchGame(page, 'dazirererede', ['Ann', 'Bob'], { track: 10, sweet: 'off' });
  await ram.throw('BULL BULL');
  await ram.leave();
  // The list must hold exactly these two, oldest first: the game that was replaced, then the one
  // that was closed.
  expect(await storedJson(page, 'plix-records')).toMatchObject([
    { game_key: 'shanghai-classic', darts: { length: 3 } },
    { game_key: 'dazirererede', darts: { length: 2 } },
  ]);
});

test('until the player has chosen to score by hand, the pad gives a board five seconds', async ({ page }) => {
  // The stored mode says that a board is in use, so the pad has a reason to hold back.
  await openWithStoppedClock(page, { stored: { 'plix-guest': '1', 'plix-board-mode': 'doza' } });
  await page.evaluate(() => window.plixLaunch?.('clock'));
  // 4900 ms is still inside the five seconds, and the 200 ms added below make it 5100.
  await page.clock.runFor(4900);
  await expect(page.locator('#qmanual')).toBeHidden();
  await page.clock.runFor(200);
  await expect(page.locator('#qmanual')).toBeVisible();
});

test('on a phone held sideways the pad waits to be asked, and leaves once the visit is in', async ({ page }) => {
  await page.setViewportSize(SCREENS.sideways);
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann', 'Bob']);
  await expect(page.locator('#qmanual')).toBeHidden();
  await page.getByRole('button', { name: 'Score by hand' }).click();
  // Double changes the labels, so the next key is `D2`. It holds for one dart: the 25 after it has
  // multiplier 1 again. That third dart ends the visit and the pad goes.
  for (const name of ['1', 'Double', 'D2', '25']) await padKey(page, name).click();
  await expect(page.locator('#qmanual')).toBeHidden();
  expect((await game.heard('plix:dart')).map((dart) => dart.multiplier)).toEqual([1, 2, 1]);

  await page.setViewportSize(SCREENS.phone);
  await expect(page.locator('#qmanual')).toBeVisible();
});

test.describe('by touch', () => {
  test.use({ viewport: SCREENS.sideways, hasTouch: true });

  test('the tap beside an open pad closes it, and taps nothing in the game', async ({ page }) => {
    await page.clock.install();
    await openApp(page);
    const game = await launchGame(page, 'clock', ['Ann', 'Bob']);
    // The handle keeps pointing at the live array in the game's frame. Listening in the capture
    // phase notes a click even if the game stops it further down.
    const taps = await game.frame.evaluateHandle(() => {
      const heard: string[] = [];
      addEventListener('click', ({ type }) => heard.push(type), true);
      return heard;
    });
    await page.getByRole('button', { name: 'Score by hand' }).tap();
    await expect(page.locator('#qmanual')).toBeInViewport({ ratio: 1 });
    await page.touchscreen.tap(250, 200);
    await expect(page.locator('#qmanual')).toBeHidden();
    expect(await taps.jsonValue()).toEqual([]);
    await page.waitForTimeout(MOMENT_MS);
    // The same spot reaches the game once the pad has gone, which shows that the empty list above
    // was not due to a dead spot.
    await page.touchscreen.tap(250, 200);
    await expect.poll(() => taps.jsonValue()).toEqual(['click']);

    // The pad would have closed by itself before this finger lifts.
    await page.getByRole('button', { name: 'Score by hand' }).tap();
    await expect(page.locator('#qmanual')).toBeInViewport({ ratio: 1 });
    await stopClock(page);
    for (const _ of [1, 2, 3]) await padKey(page, 'Miss').dispatchEvent('pointerdown');
    await expect.poll(() => game.heard('plix:visit-end')).toHaveLength(1);
    // `touchscreen.tap` presses and lifts in one go. Raw touch events let a second of the page's
    // time pass while the finger is down.
    const finger = await page.context().newCDPSession(page);
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 250, y: 200 }] });
    await page.clock.runFor(1000);
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await page.clock.resume();
    await expect(page.locator('#qmanual')).toBeHidden();
    // Still the one click from before: lifting the finger where the pad used to be adds none.
    expect(await taps.jsonValue()).toEqual(['click']);
  });
});

test('upright, one dart a turn fills the visit with misses, and a tap on the rim is a miss', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann', 'Bob']);
  // Near the top edge of the drawn board, outside the scoring rings; the click at y 62 further
  // down is treble 20.
  await page.locator('.qm-board').click({ position: { x: 118, y: 9 } });
  await padKey(page, '1 dart a turn').click();
  await page.locator('.qm-board').click({ position: { x: 118, y: 62 } });
  await expect.poll(() => game.heard('plix:visit-end')).toHaveLength(1);
  // Leaves real time for a surplus dart to turn up. The visit is the rim miss, the 60 and one miss
  // filled in, so 0, 60, 0.
  await page.waitForTimeout(500);
  expect((await game.heard('plix:dart')).map((dart) => dart.segment * dart.multiplier)).toEqual([0, 60, 0]);

  // Sideways the pad has no such switch, so it takes every dart.
  await page.setViewportSize(SCREENS.sideways);
  await padKey(page, 'Tuck the pad away').click();
  await page.keyboard.type('5\n');
  await page.waitForTimeout(500);
  // Three darts from before plus the 5. Were the visit still filled up, there would be six.
  expect(await game.heard('plix:dart')).toHaveLength(4);
});

test('upright, the keypad of 501 takes totals and steps aside for the match’s own screens', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann'], { x01: 301, legs: 1 });
  // The second 1 would make 181, more than a visit can score, so it is refused and the 0 completes
  // 180. That leaves 301 - 180 = 121, which the last entry takes to zero.
  for (const name of ['OK', '1', '8', '1', '0', 'OK', '1', '2', '1', 'OK']) await padKey(page, name).click();
  await game.record();
  await expect(page.locator('#qmanual')).toBeHidden();
});

test('plain text that names a game opens it, but a button keeps its own tap', async ({ page }) => {
  await openApp(page);
  const opened = await page.evaluate(
    (title) => {
      const keys: string[] = [];
      window.plixOpenPicker = (game) => keys.push(game) > 0;
      for (const html of [title, '<p><b>NEW</b> Shanghai</p>', '<button><b>Shanghai</b></button>']) {
        const holder = Object.assign(document.createElement('div'), { innerHTML: html });
        document.getElementById('qstage')?.append(holder);
        // Clicks the first bold element. In the second case that is just NEW, so the game has to
        // be found from the text around it.
        holder.querySelector('b')?.click();
      }
      return keys;
    },
    `<p><b>${titleOf('shanghai')}</b></p>`,
  );
  expect(opened).toEqual(['shanghai', 'shanghai-classic']);
});

test('online, rules share one random stream that animation frames do not advance', async ({ page }) => {
  const game = await hostGame(page, 'clock', ['Ann'], {}, { globals: { plixOnlineSeed: 42 } });
  const draws = await game.frame.evaluate(async () => {
    const first = Math.random();
    // Draws a number inside an animation frame and throws it away. If it came from the shared
    // stream, the last draw would be the third value of seed 42 instead of the second.
    await new Promise((drawn) => requestAnimationFrame(() => drawn(Math.random())));
    return [first, Math.random()];
  });
  const shared = mulberry32(42);
  expect(draws).toEqual([shared(), shared()]);
});

test('a page’s audio follows the sound switch, and strangers’ darts are not taken', async ({ page }) => {
  const game = await hostGame(page, 'clock', ['Ann'], {}, { stored: { 'plix-sound': 'off' } });
  // Browsers hold audio back until the user has acted on the page. After this click, the sound
  // switch is what keeps the context suspended.
  await game.frame.locator('body').click();
  const audio = await game.frame.evaluateHandle(() => new AudioContext());
  await expect.poll(() => audio.evaluate(({ state }) => state)).toBe('suspended');
  await game.send({ type: 'plix:sound', on: true });
  await expect.poll(() => audio.evaluate(({ state }) => state)).toBe('running');

  // An event made inside the frame has no source window, so it does not come from the host. Just
  // the S5 may count.
  await game.frame.evaluate(() => window.dispatchEvent(new MessageEvent('message', { data: { dart: 'S1' } })));
  await game.throw('S5');
  expect(await game.heard('plix:dart')).toHaveLength(1);
});

test('the menus keep their size until the on-screen keyboard has gone', async ({ page }) => {
  await openWithStoppedClock(page);
  const stage = page.locator('#qstage');
  const zoom = () => stage.evaluate(({ style }) => style.zoom);
  const before = await zoom();
  await stage.evaluate((element) => element.appendChild(document.createElement('input')).focus());
  // Less height while a field has focus looks like an on-screen keyboard opening.
  await page.setViewportSize({ width: 1180, height: 460 });
  await expect(page.locator('html')).toHaveClass(/plix-kb/);
  await stage.evaluate(() => (document.activeElement as HTMLElement).blur());
  // The field has lost focus but the window is still small. At 400 ms the size must hold; by 800
  // ms it must have been worked out anew.
  await page.clock.runFor(400);
  expect(await zoom()).toBe(before);
  // It was no keyboard, then, but an app with half the screen.
  await page.clock.runFor(400);
  expect(await zoom()).not.toBe(before);
});
