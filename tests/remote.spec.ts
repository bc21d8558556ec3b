/*
 * Plays the app as a television remote does, with arrows, Enter and Back, and checks where the
 * ring stands after a step. A test opens the app, mostly launches a game, moves with steerTo or
 * choose, and then compares the ring, the dialogs or the player who is up. Timing matters
 * throughout: quick presses stand for one press that a remote doubled or held, while a wait of
 * MOMENT_MS marks the next one as meant. What changes the page from its start, such as a fake
 * clock, an init script or a blocked route, has to be in place before openApp.
 */
import { expect, launchGame, openApp, SCREENS, test } from './kit';
import { button, expectToast, fixKey, padKey, stopClock } from './kit/app';
import { refuse3D } from './kit/lab';
import { choose, expectRingOn, MOMENT_MS, pressTwice, steerTo } from './kit/remote';

// Without motion, the ring and what it points at are at once where they will stay.
test.use({ viewport: SCREENS.tv, contextOptions: { reducedMotion: 'reduce' } });

test('a game is set up, played and quit with arrows, Enter and Back alone', async ({ page }) => {
  await openApp(page);
  await choose(button(page, 'Games'));
  await choose(button(page, /Shanghai/));
  // A locator looks for its element anew at each use, so this one also finds the dialog that Match
  // opens further down.
  const setup = page.getByRole('dialog', { name: 'Add players' });
  await expect(setup).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(setup).toBeHidden();

  // Without the wait this Back could pass for an echo of the one that closed the dialog.
  await page.waitForTimeout(MOMENT_MS);
  await page.keyboard.press('Escape');
  await expectRingOn(button(page, 'Home'));

  await choose(button(page, 'Match'));
  await choose(button(page, 'Choose players for 501'));
  await choose(setup.getByRole('button', { name: /^Start/ }));
  await expect(page.locator('#gload')).toBeHidden();

  // Select on a digit types it once, however long it is held; Backspace takes it back rather than closing the pad.
  const total = page.locator('#kp-val');
  await choose(button(page, '1'));
  await steerTo(button(page, '6'));
  // A press while the key is already down arrives as a repeat, and its end lets the key go. The
  // total must read 16, not 166.
  await page.keyboard.down('Enter');
  await page.keyboard.press('Enter');
  await expect(total).toHaveText('16');
  // Backspace leaves 1, the 0 makes it 10, and OK takes that from 501, hence 491 below.
  await page.keyboard.press('Backspace');
  await choose(button(page, '0'));
  await choose(button(page, 'OK'));
  await expect(page.frameLocator('#gframe').getByText('491').first()).toBeVisible();

  await page.waitForTimeout(MOMENT_MS);
  await choose(button(page, 'Menu'));
  await expect(page.locator('#ch-sheet')).toBeVisible();
  // Back closes the sheet and leaves the game running, so the menu has to be opened again to quit.
  await page.keyboard.press('Escape');
  await expect(page.locator('#ch-sheet')).toBeHidden();
  await choose(button(page, 'Menu'));
  await choose(button(page, 'Quit game'));
  await choose(page.locator('#ch-modal').getByRole('button', { name: 'Quit game' }));
  await expect(page.locator('#gover')).toBeHidden();
});

test('every new screen has the ring where it begins', async ({ page }) => {
  await page.addInitScript(refuse3D);
  await openApp(page, { stored: { 'plix-guest': '1' } });
  // The first arrow only brings up the ring, at the place where this screen begins.
  await page.keyboard.press('ArrowDown');
  await expectRingOn(button(page, /^Target Doza/));
  await choose(button(page, /^Manual/));
  await expectRingOn(button(page, 'Home'));
  await choose(button(page, 'Games'));
  await choose(button(page, /Shanghai/));
  await expectRingOn(button(page, /^Start/));
  // Goes to the login screen directly, without a button that the ring could have followed.
  await page.evaluate(() => window.plixGo?.('login'));
  await expectRingOn(button(page, 'Keep playing as guest'));

  const drill = await launchGame(page, 'leveltest', ['Ann']);
  // A dart is scored first, so that there is a drill in progress for Back to ask about. The ring
  // then begins on the answer that loses nothing.
  await choose(button(drill.frame, 'MISS'));
  await page.keyboard.press('Escape');
  await expectRingOn(button(drill.frame, 'Keep going'));
  const sea = await launchGame(page, 'vididavad', ['Ann', 'Ben'], { place: 'own' });
  await expectRingOn(sea.frame.locator('#lk-cover'));
});

test('the ring leaves the pad for the answer to a question that its keys would answer too', async ({ page }) => {
  await page.addInitScript(refuse3D);
  await openApp(page);
  const game = await launchGame(page, 'steal', ['Ann', 'Bob']);
  // The fourth box brings up the question. The pad is still there, but Enter on it would answer
  // too, so the ring has to move to the game's own button and return to the pad afterwards.
  for (const box of ['5', '6', '7', '8']) {
    await choose(padKey(page, box));
    await page.waitForTimeout(MOMENT_MS);
  }
  await expectRingOn(button(game.frame, /^DECLINE/));
  await choose(button(game.frame, /^DECLINE/));
  await expectRingOn(padKey(page, '1'));
});

test('an Enter that is held without saying so scores once, and a typed total leads back to the usual ones', async ({
  page,
}) => {
  // Has to be installed before the app loads, so that the app's timers run on the clock that the
  // test controls.
  await page.clock.install();
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob', 'Cy'], { x01: 501, legs: 1 });
  // Six complete presses, 150 ms apart, none marked as a repeat, as some remotes send while Enter
  // is held. The clock stands still in between, so a slow machine cannot stretch the gaps.
  const hold = async () => {
    await stopClock(page);
    for (let press = 0; press < 6; press++) {
      await page.keyboard.press('Enter');
      await page.clock.runFor(150);
    }
    await page.clock.resume();
  };
  await choose(padKey(page, '8'));
  await steerTo(padKey(page, 'OK'));
  await hold();
  // Ann's 8 went in once and Bob is up with his full 501. Had a second press counted, the turn
  // would have moved past him.
  await game.expectUp(1, 501);
  await expectRingOn(padKey(page, '60'));
  await steerTo(padKey(page, '60'));
  await hold();
  await game.expectUp(2, 501);

  // Others say nothing of the key until it comes up, and begin to repeat it later.
  const remote = await page.context().newCDPSession(page);
  // Sent through the browser's protocol, because keyboard.press would add a key-up each time, and
  // keyboard.down would mark the later ones as repeats.
  const send = (type: 'rawKeyDown' | 'keyUp') =>
    remote.send('Input.dispatchKeyEvent', { type, key: 'Enter', windowsVirtualKeyCode: 13 });
  await stopClock(page);
  // The first repeat comes after 500 ms, far later than the 150 ms above, and must still belong to
  // the same press.
  for (const waitMs of [500, 50, 50]) {
    await send('rawKeyDown');
    await page.clock.runFor(waitMs);
  }
  await send('keyUp');
  await page.clock.resume();
  // Cy has scored once, so it is Ann's turn again, with 501 - 8 = 493.
  await game.expectUp(0, 493);
});

test('a doubled Enter scores one visit and takes back one, from the key where the ring begins', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob', 'Cy'], { x01: 501, legs: 1 });
  await page.keyboard.press('ArrowDown');
  await expectRingOn(padKey(page, '60'));
  // One visit for Ann, then one for Bob. If both halves of a doubled Enter counted, player 2 would
  // be up after the first round already.
  for (const next of [1, 2]) {
    await pressTwice(page, 'Enter');
    await game.expectUp(next, 501);
  }
  await choose(button(page, 'Menu'));
  await choose(button(page, 'Undo / fix a score'));
  const undo = fixKey(page, /^Undo last dart/);
  await expectRingOn(undo);
  await steerTo(undo);
  // Takes back Bob's visit alone. Ann's goes with the single Enter below, which shows that a
  // separate press does count.
  await pressTwice(page, 'Enter');
  await game.expectUp(1, 501);
  await expectRingOn(undo);
  await page.keyboard.press('Enter');
  await game.expectUp(0, 501);
  await page.keyboard.press('Escape');
  await expectRingOn(padKey(page, '60'));
});

test('a doubled Enter skips no step of a new career, and a name that is typed replaces the old one', async ({
  page,
}) => {
  await openApp(page);
  await button(page, 'Rud ir Izi').click();
  await page.getByRole('option', { name: 'Rud ir Izi', selected: true }).click();
  await button(page, 'Start your career').click();
  await steerTo(button(page, 'Next'));
  // One step forward, from the first to the second. The ring stays on Next, which is why an echo
  // could skip a step.
  await pressTwice(page, 'Enter');
  await expect(page.getByText('Step 2 of 5')).toBeVisible();
  await expectRingOn(button(page, 'Next'));
  await choose(button(page, 'Next'));
  const name = page.getByLabel('Your name');
  await choose(name);
  // Typed straight after choosing the field, with nothing cleared by hand: the value must be ANN
  // alone, not ANN added to the old name.
  await page.keyboard.type('ANN');
  await expect(name).toHaveValue('ANN');
});

test('the ring begins on the pad, also while a game offers to end the visit', async ({ page }) => {
  // Played in 2D: without a graphics card a scene takes ages.
  await page.route('**/scene-*.js', (route) => route.abort());
  await openApp(page);
  const game = await launchGame(page, 'rozo-vi', ['Ann', 'Bob']);
  // A number might hit the robot's Target, which ends the visit.
  await game.throw('MISS');
  // Makes sure that the game really offers to end the visit by now; otherwise the ring on the pad
  // would prove nothing.
  await expect(button(game.frame, /^END VISIT/)).not.toHaveClass(/ghost/);
  await page.keyboard.press('ArrowDown');
  await expectRingOn(padKey(page, '1'));
  // Back closes the pad, and the ring goes to the button that opens it again.
  await page.keyboard.press('Escape');
  await expectRingOn(button(page, 'Score by hand'));
});

test('a hurried Enter chooses for nobody else', async ({ page }) => {
  await page.clock.install();
  // Played in 2D: without a graphics card a scene takes ages.
  await page.route('**/scene-*.js', (route) => route.abort());
  await openApp(page);
  const { frame } = await launchGame(page, 'rivezar-udev', ['Ann', 'Bob', 'Cy']);
  await expect(button(frame, /Basher/)).toBeVisible();
  // With no ring on the screen yet, this Enter just shows it and chooses nothing.
  await page.keyboard.press('Enter');
  await expectRingOn(button(frame, /Basher/));
  await stopClock(page);
  // Eight presses over 1.2 seconds: the first gives Ann the Basher and moves the ring to the
  // Mender. The rest must not pick that for the next player.
  for (let press = 0; press < 8; press++) {
    await page.keyboard.press('Enter');
    await page.clock.runFor(150);
  }
  await page.clock.resume();
  await expectRingOn(button(frame, /Mender/));
  await expect(button(frame, /Basher/)).toContainText('Ann');
  await expect(button(frame, /Mender/)).toContainText('Nobody yet');
});

test('Enter pressed on and on starts a game and goes no further', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann'], { autostart: false });
  // The first presses show the ring and start the game. The later ones find it on key 1 of the
  // pad, where they must not score, so no dart may have been heard.
  for (let presses = 0; presses < 20; presses++) {
    await page.keyboard.press('Enter');
    await page.waitForTimeout(100);
  }
  await game.expectUp(0);
  await expectRingOn(padKey(page, '1'));
  expect(await game.heard('plix:dart')).toHaveLength(0);
});

test('the ring goes into the game’s own page, and leaves it at a real click', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann'], { autostart: false });
  const name = game.frame.getByPlaceholder('Player 1');
  // Enter has to put the focus into a field inside the game's frame, not just draw the ring around
  // it.
  await choose(name);
  await expect(name).toBeFocused();
  await choose(game.frame.getByRole('button', { name: 'START' }));
  await game.expectUp(0);

  await steerTo(button(page, 'BULL'));
  // A pointer click, unlike Enter on the remote, hides the ring. The corner is used to keep clear
  // of the game's controls.
  await game.frame.locator('body').click({ position: { x: 5, y: 5 } });
  await expect(page.locator('#tv-ring')).toBeHidden();
});

test('the ring waits where it was while something covers the pad, as the computer’s visit does', async ({ page }) => {
  await openApp(page);
  await launchGame(page, 'clock', ['Ann']);
  await steerTo(button(page, 'BULL'));
  // Lays a cover over the lower half of the screen once the next key is released, so that Enter
  // still reaches BULL first. The 1.5 seconds count from here, not from that key.
  await page.evaluate(() => {
    const cover = document.createElement('div');
    cover.style.cssText = 'position: fixed; inset: 50% 0 0; z-index: 999';
    addEventListener('keyup', () => document.body.append(cover), { once: true });
    setTimeout(() => cover.remove(), 1500);
  });
  await page.keyboard.press('Enter');
  await expect(page.locator('#tv-ring')).toBeHidden();
  // Pressed while the cover is up: neither press may send the ring elsewhere, and it returns to
  // BULL once the cover is gone.
  for (const _ of [1, 2]) await page.keyboard.press('Enter');
  await expectRingOn(button(page, 'BULL'));
});

test('the ring stands on Home’s cards where boxes are reported as if nothing were zoomed', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 768 });
  // As WebKit does, and a little short.
  await page.addInitScript(() => {
    // The browser's own method is kept and called for the real box, then divided by the zoom. At a
    // zoom of 0.5, a box 100 wide is reported as 198.97.
    const { getBoundingClientRect } = Element.prototype;
    Element.prototype.getBoundingClientRect = function () {
      const { x, y, width, height } = getBoundingClientRect.call(this);
      const zoom: number = Reflect.get(this, 'currentCSSZoom');
      return new DOMRect(x / zoom, y / zoom, width / zoom - 1.03, height / zoom);
    };
  });
  await openApp(page);
  await page.keyboard.press('ArrowDown');
  await expectRingOn(button(page, 'Home'));
  await page.keyboard.press('ArrowRight');
  await expectRingOn(button(page, /^Level 1/));
});

test('the first arrow on a game’s sheet finds its main button', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann'], { autostart: false });
  // Enter works on what the arrow found, so the game starts only if the ring went to the start
  // button.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await game.expectUp(0);

  // Two legs are needed here: a visit of 40 from 40 wins the first, and the sheet then offers the
  // next one instead of ending the match.
  const match = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 40, legs: 2 });
  await match.visit(40);
  await page.keyboard.press('Enter');
  await expectRingOn(button(match.frame, /NEXT LEG/));
});

test('the ring follows into a game’s own dialog, not to the score pad beside it', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 501 });
  await game.throw('S20');
  await choose(game.frame.getByTitle('Tap to fix this dart'));
  await expectRingOn(button(game.frame, 'CLOSE'));
  // The pad is still in view beside the dialog, so the ring had a choice and took the dialog.
  await expect(padKey(page, '1')).toBeVisible();
});

test('the ring goes to a section’s own button, and to a drill’s', async ({ page }) => {
  // The section's picture flies in first.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await openApp(page);
  await steerTo(page.getByRole('option', { selected: true }));
  await page.keyboard.press('ArrowLeft');
  await choose(page.getByRole('option', { name: 'Rud ir Izi', selected: true }));
  await expectRingOn(button(page, 'Start your career'));
  // A drill has a button of its own for a hit, and the ring begins there.
  const drill = await launchGame(page, 'lockdown', ['Ann']);
  await expectRingOn(button(drill.frame, 'HIT D20'));
});

test('a doubled Back closes one thing, and asks before a game that can’t be resumed', async ({ page }) => {
  await openApp(page);
  await launchGame(page, 'clock', ['Ann']);
  const question = page.locator('#ch-modal');
  // Each doubled Back does one thing: the first closes the pad, the second asks, the third takes
  // the question away again and leaves the game open. Counted twice, the first would already have
  // asked.
  await pressTwice(page, 'Escape');
  await expect(page.locator('#qmanual')).toBeHidden();
  await expect(question).toBeHidden();
  await pressTwice(page, 'Escape');
  await expect(question).toContainText('It can’t be resumed');
  await pressTwice(page, 'Escape');
  await expect(question).toBeHidden();
  await expect(page.locator('#gover')).toBeVisible();
});

test('a history Back closes the pad, then a match that is kept, and never leaves the app', async ({ page }) => {
  await openApp(page);
  const match = await launchGame(page, 'x01', ['Ann'], { x01: 501 });
  // A scored visit gives the match something to keep, so the second Back leaves without asking and
  // Quick 501 then offers to resume.
  await match.visit(60);
  // Goes back in the browser's history instead of pressing Escape, as some remotes do. The wait
  // keeps two of these from counting as one.
  const back = async () => {
    await page.waitForTimeout(MOMENT_MS);
    await page.evaluate(() => history.back());
  };
  await back();
  await expect(page.locator('#qmanual')).toBeHidden();
  await expect(page.locator('#gover')).toBeVisible();
  await back();
  await expect(page.locator('#gover')).toBeHidden();

  await choose(button(page, 'Quick 501'));
  const resume = button(page, 'Resume');
  await expectRingOn(resume);
  await back();
  await expect(resume).toBeHidden();

  await page.locator('#qstage').evaluate((stage) => stage.toggleAttribute('hidden'));
  // Nothing is left to close. The message appears inside the app, which also shows that Back has
  // not left the page.
  await back();
  await expectToast(page, 'Press Home on the remote to leave');
});

test('on a short screen the ring scrolls a list to reach its end', async ({ page }) => {
  await page.setViewportSize({ width: 568, height: 320 });
  await openApp(page);
  await launchGame(page, 'clock', ['Ann']);
  await choose(button(page, 'Menu'));
  // Checks first that the button really lies below the edge at this height; if it were in view,
  // the test would say nothing about scrolling.
  await expect(button(page, 'Quit game')).not.toBeInViewport();
  await choose(button(page, 'Quit game'));
  await expect(page.locator('#ch-modal')).toBeVisible();
});

test('Up and Down scroll what has nothing to press', async ({ page }) => {
  await openApp(page);
  // Covers the app with a page that has one button at the top and 3000 pixels without any, so the
  // arrows have no next button to go to.
  await page.evaluate(() => {
    const table = document.createElement('main');
    table.style.cssText = 'position: fixed; inset: 0; z-index: 999; overflow: auto; background: #000';
    table.innerHTML = '<button>Table</button><p style="height: 3000px">Rows</p><p id="last">The last row</p>';
    document.body.append(table);
  });
  await steerTo(button(page, 'Table'));
  for (const _ of [1, 2, 3, 4]) await page.keyboard.press('ArrowDown');
  await expect(page.locator('#last')).toBeInViewport();
  // The ring's button has scrolled out of view, so the ring hides with it, and comes back when Up
  // has brought the button back.
  await expect(page.locator('#tv-ring')).toBeHidden();
  for (const _ of [1, 2, 3, 4]) await page.keyboard.press('ArrowUp');
  await expect(page.locator('#tv-ring')).toBeVisible();
  await steerTo(button(page, 'Table'));
});
