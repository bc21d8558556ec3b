/*
 * Drives the app against a test board that throws, loses and miscounts darts, and checks the
 * linking of a board, the scoring of a visit and the recovery from a lost link. Most tests start
 * from match(), which installs the page's clock, links the board and opens a 501. Before the clock
 * is moved or the darts come out, a test often waits with boardSettled, because board and page
 * talk over a real connection that fake time does not hurry. Scores are checked through expectUp,
 * which takes the seat that is up, counted from 0, and what it has left.
 */
import type { Page } from '@playwright/test';
import { sleep } from '../src/common/time';
import type { TestBoard } from './board/test-board';
import { expect, GUEST, launchGame, openApp } from './kit';
import { button, expectToast, fixKey, openFix, padKey } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard, pullDarts, test } from './kit/board';

/** Keeps every search on the board's own loopback subnet. */
async function openOnSubnet(page: Page, board: TestBoard, setup: Parameters<typeof openApp>[1]): Promise<void> {
  // A busy machine can answer later than a search waits. Here an address without a board refuses at once anyway.
  await page.addInitScript(() => (AbortController.prototype.abort = () => {}));
  // The app learns its own address from this answer, and without RTCPeerConnection it has no
  // second way to find one, so the search stays on the board's subnet. A test's own globals are
  // spread last and add to these or win over them.
  await page.route('**/net', (route) => route.fulfill({ json: { ips: [board.ip] } }));
  await openApp(page, { ...setup, globals: { RTCPeerConnection: undefined, ...setup?.globals } });
}

async function match(
  page: Page,
  board: TestBoard,
  roster: Parameters<typeof launchGame>[2] = ['Ann', 'Bob'],
  x01 = 501,
) {
  // The clock has to be in place before the page loads, or the app's timers would be set on the
  // real one and fastForward would not move them.
  await page.clock.install();
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);
  return launchGame(page, 'x01', roster, { x01, legs: 1, out: 'Double' });
}

/** Lets the page's time pass, one look of the watchdog at a time. */
async function pass(page: Page, seconds: number): Promise<void> {
  // A jump fires a due timer at most once, so a single jump of 50 s would give a repeating check
  // one run where 25 steps give it 25. An odd number of seconds is rounded up to the next step.
  for (let second = 0; second < seconds; second += 2) await page.clock.fastForward(2000);
}

test('the wizard takes a new player from nothing to a calibrated board', async ({ page, board }) => {
  // The second camera is the blind one, which is why the wizard counts 3 of 4 and names camera 2.
  board.cameras = [true, false, true, true];
  await openOnSubnet(page, board, { stored: { 'plix-guest': '1' } });
  await button(page, /Target Doza/).click();
  await button(page, 'It’s on the same Wi-Fi').click();
  await button(page, 'Done, it’s disconnected').click();
  await expect(page.getByText('3 of 4 cameras ready · camera 2 can’t see the board')).toBeVisible();

  board.cameras = [true, true, true, true];
  await button(page, 'Go back').click();
  await button(page, 'Let’s play').click();
  await expect(page.locator('#qwiz')).toBeHidden();
  await expect(page.locator('#qstage')).toContainText(/Doza.*(Calibrated|connected)/i);
  expect(await page.evaluate(() => ({ ...localStorage }))).toMatchObject({
    'plix-board-ip': board.ip,
    'plix-board-mode': 'doza',
  });
});

test('the first question about a board waits for the end of a game that began while its code was loading', async ({
  page,
}) => {
  let arrive = () => {};
  const slow = new Promise<void>((resolve) => (arrive = resolve));
  await page.route('**/setup-*.js', (route) => slow.then(() => route.continue()));
  // Both waits in this test are set up before the thing they wait for can happen; a request or
  // response that came first would be missed.
  const asked = page.waitForRequest('**/setup-*.js');
  await openApp(page, { stored: { 'plix-guest': '1' } });
  await asked;
  const game = await launchGame(page, 'x01', ['Ann'], { x01: 501 });
  const loaded = page.waitForResponse('**/setup-*.js');
  arrive();
  await loaded;
  // Real time for the loaded code to act. Checked at once, the wizard would be hidden whether or
  // not it waits for the game.
  await sleep(1000);
  await expect(page.locator('#qwiz')).toBeHidden();
  await game.leave();
  await expect(page.locator('#qwiz')).toBeVisible();
});

test('a board that is not found is linked by its typed address', async ({ page, board }) => {
  board.setReachable(false);
  await openOnSubnet(page, board, { stored: { ...GUEST, 'plix-board-brand': 'doza' } });
  await page.evaluate(() => Reflect.get(window, 'plixOpenConn')());
  const panel = page.locator('#qconn');
  await expect(panel).toContainText('You’re tapping scores in.');
  await button(page, 'Find my Doza').click();
  await expect(panel).toContainText('Couldn’t find it');

  const field = panel.getByRole('textbox');
  // Three parts make no address: the panel asks for a full one and stays open for the next try.
  await field.fill('192.168.3');
  await field.press('Enter');
  await expect(panel).toContainText('Enter an IP like 192.168.3.42');
  board.setReachable(true);
  await field.fill(board.ip);
  await field.press('Enter');
  await expectToast(page, 'Doza connected');
  await expect(panel).toBeHidden();

  // The panel closed itself when the link came up, so it's opened again for the buttons of a
  // connected board.
  await page.evaluate(() => Reflect.get(window, 'plixOpenConn')());
  await button(panel, 'Re-calibrate').click();
  await expect(panel).toContainText('Calibrated: all 4 cameras ready.');
  await button(panel, 'Disconnect').click();
  await expect(panel).toContainText('Not connected');
  // The calibration message belongs to the link and has to go with it.
  await expect(panel).not.toContainText('Calibrated');
});

test('a venue’s tablet finds its board when it starts, and offers a search once that has gone', async ({
  page,
  board,
}) => {
  await page.clock.install();
  await openOnSubnet(page, board, { stored: {}, globals: { PLIX_EDITION: 'venue' } });
  await expectToast(page, '✓ Board connected');

  board.setReachable(false);
  await page.evaluate(() => Reflect.get(window, 'plixOpenConn')());
  const panel = page.locator('#qconn');
  await expect(panel).toContainText('This takes a few seconds');
  // Takes the page past the end of its search, which the unreachable board can't answer. The 11 s
  // further down do the same for the typed address.
  await page.clock.fastForward(10_000);
  await expect(button(panel, 'Search again')).toBeVisible();
  await panel.getByRole('textbox').fill(board.ip);
  await panel.getByRole('textbox').press('Enter');
  await expect(panel).toContainText('Connecting to');
  await page.clock.fastForward(11_000);
  await expect(panel).toContainText('Couldn’t reach');
  // Nothing is pressed after this: the app keeps trying the typed address, and the failure text
  // gives way once the board answers.
  board.setReachable(true);
  await expect(panel).toContainText('connected');
  await expect(panel).not.toContainText('Couldn’t reach');
});

test('a 501 is played on the board through gaps, bounce-outs and takeouts', async ({ page, board }) => {
  const game = await match(page, board);
  const strip = page.getByText('Remove your darts');
  const visit = async (shots: string) => {
    board.throw(shots);
    await expect(strip).toBeVisible();
    await pullDarts(page, board);
    await expect(strip).toBeHidden();
  };
  await visit('T20 T20 T20');
  expect(await page.evaluate(() => localStorage.getItem('plix-events'))).not.toContain('board ahead of game');
  // The device's clock is put right in the middle of play.
  await page.clock.setSystemTime((await page.evaluate(() => Date.now())) - 3_600_000);

  // The board has counted three and the game two, so the app restarts the board's count.
  board.throw('S20');
  board.bounceOut();
  board.throw('S5');
  await expectToast(page, 'Bounce-out? Tap MISS to count it');
  await expect.poll(() => board.count).toBe(0);
  // The tap stands for the dart that fell out and completes the visit: 20 + 5 + 0 takes Bob from
  // 501 to 476.
  await button(page, 'MISS').click();
  await expect(strip).toBeVisible();
  // Thrown before the darts are out, so it scores for nobody: Ann is up with the 321 that her
  // three T20s left.
  board.throw('T19');
  await pullDarts(page, board);
  await game.expectUp(0, 321);

  board.throw('T20');
  board.loseDart();
  board.throw('T20');
  await expect.poll(() => board.count).toBe(0);
  // Both T20s still stand in the game though the board counts from 0 again, so this one is the
  // third and ends the visit: 321 - 180 = 141.
  await visit('T20');
  await visit('MISS S1 MISS');
  // It goes with the visit: a tap would be the next player's.
  const question = page.locator('#qtoast.on', { hasText: 'Bounce-out?' });
  board.throw('T20');
  board.bounceOut();
  board.throw('T20');
  await expect(question).toBeVisible();
  await expect.poll(() => board.count).toBe(0);
  // The third dart ends the visit without the miss: 60 + 60 + 1 takes Ann from 141 to 20.
  board.throw('S1');
  await expect(strip).toBeVisible();
  await expect(question).toBeHidden({ timeout: 1500 });
  await pullDarts(page, board);
  // The board has missed the first dart.
  await page.keyboard.type('1\n');
  await visit('S1 S1');
  // A bust: Ann keeps her 20, and the D10 two visits later finishes it.
  await visit('T20');
  await game.expectUp(1, 472);
  await visit('MISS MISS MISS');
  board.throw('D10');

  const record = await game.record();
  await expect(page.getByText('Game over · clear the board')).toBeVisible();
  // The record counts seats from 1, so Ann is seat 1 here and seat 0 in expectUp. The tapped and
  // typed darts stand in the order of play, and the T19 thrown too early is in neither list.
  const thrown = (seat: number) => record.darts.filter((dart) => dart.seat === seat).map(({ segment }) => segment);
  expect(thrown(1)).toEqual([20, 20, 20, 20, 20, 20, 20, 20, 1, 20, 10]);
  expect(thrown(2)).toEqual([20, 5, 0, 0, 1, 0, 1, 1, 1, 0, 0, 0]);

  // On the results nobody is asked about a miss.
  await boardSettled(page, board);
  board.takeout();
  await boardSettled(page, board);
  await page.clock.fastForward(3000);
  board.throw('MISS');
  await boardSettled(page, board);
  // A single count, not a retrying check, which could pass by waiting until a toast had gone.
  expect(await page.locator('#qtoast.on').count()).toBe(0);
});

test('a phantom dart taken back leaves the board reading, and the next player with their own darts', async ({
  page,
  board,
}) => {
  const game = await match(page, board);
  await boardSettled(page, board);
  board.throw('S1 S1 S2');
  await expect(page.getByText('Remove your darts')).toBeVisible();
  await openFix(page);
  await fixKey(page, 'S2').click();
  await fixKey(page, 'Remove this dart — it wasn’t a throw').click();
  await expectToast(page, 'Removed Ann’s S2');
  await boardSettled(page, board);
  // Takes the place of the removed S2 as Ann's third dart, though the board had already seen
  // three: 501 - 1 - 1 - 60 = 439.
  board.throw('T20');
  await game.expectUp(1, 501);
  await pullDarts(page, board);
  board.throw('S5');
  await game.expectUp(1, 496);

  // Takes back Bob's S5, so the typed T5 counts from 501 again and leaves 486.
  await page.evaluate(() => window.plixUndoDart?.());
  await expectToast(page, 'Last dart undone');
  await page.keyboard.type('t5\n');
  await game.expectUp(1, 486);

  board.throw('S1 S1');
  await game.expectUp(0);
  await pullDarts(page, board);
  await page.keyboard.type('t15\nm\nm\n');
  await game.expectUp(1, 484);
  board.throw('S5');
  await game.expectUp(1, 479);
  // Four steps back cross from Bob's visit into Ann's: his S5 goes, then her two misses, which
  // change no score, then her T15, which brings 394 back to 439.
  for (const [seat, rem] of [
    [1, 484],
    [0, 394],
    [0, 394],
    [0, 439],
  ] as const) {
    await page.evaluate(() => window.plixUndoDart?.());
    await game.expectUp(seat, rem);
  }
  await page.keyboard.type('t18\nm\nm\n');
  await game.expectUp(1, 484);

  await button(page, 'Tuck the pad away').click();
  board.throw('S1 S1');
  await game.expectUp(1, 482);
  await page.evaluate(() => window.plixUndoDart?.());
  await expect.poll(() => board.count).toBe(0);
  // The darts come out while the undone one is still to be entered. The visit stays open, and the
  // 19 and the miss fill it up.
  board.takeout();
  await button(page, 'Enter the right one').click();
  await padKey(page, '19').click();
  await button(page.locator('#qtoast'), 'MISS').click();
  await game.expectUp(0);
  await expect(button(page, 'Tuck the pad away')).toBeHidden();
});

test('one player scores by hand, and what the board misses of the other’s visit is one dart', async ({
  page,
  board,
}) => {
  const game = await match(page, board);
  const strip = page.getByText('Remove your darts');
  await boardSettled(page, board);
  board.throw('S1 S1 S1');
  await expect(strip).toBeVisible();
  await pullDarts(page, board);
  // Three darts in one line each: t20 and two misses take Bob to 441.
  await page.keyboard.type('t20\nm\nm\n');
  await game.expectUp(0, 498);
  // One dart, not a visit: Ann stays up with 478, and the two the board sees next make it three.
  await page.keyboard.type('20\n');
  await game.expectUp(0, 478);
  board.throw('S1 S1');
  await expect(strip).toBeVisible();
  await pullDarts(page, board);
  // No single dart scores 45, and it counts as Bob's whole visit: 441 - 45 = 396, the figure read
  // from the turn below.
  await page.keyboard.type('45\n');
  await game.expectUp(0, 476);
  expect((await game.turn())?.ctx?.oppRem).toBe(396);
});

test('the pad that was opened for one dart comes back if that is undone, but not at the next leg', async ({
  page,
  board,
}) => {
  await page.clock.install();
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 40, legs: 2 });
  await boardSettled(page, board);
  board.throw('S1 S1 S1');
  await expect(page.getByText('Remove your darts')).toBeVisible();
  await boardSettled(page, board);
  board.takeout();
  await boardSettled(page, board);
  // This dart follows the takeout so closely that it isn't scored; the Fix button opens the pad to
  // enter it by hand.
  board.throw('D20');
  await button(page, 'Fix').click();
  const next = button(game.frame, /NEXT LEG/);
  const finish = async () => {
    for (const key of ['Double', 'D20']) await padKey(page, key).click();
    await expect(next).toBeVisible();
  };
  // Both rounds press keys on the pad, so the second can only work if the undo has brought it
  // back.
  await finish();
  await page.evaluate(() => window.plixUndoDart?.());
  await finish();
  await next.click();
  await game.expectUp(1, 40);
  await expect(page.locator('#qmanual')).toBeHidden();
});

test('a short visit whose darts are pulled while Fix a score is open ends all the same', async ({ page, board }) => {
  const game = await match(page, board);
  board.throw('T20 S5');
  await game.expectUp(0, 436);
  await openFix(page);
  // Two darts are no full visit, and the takeout that ends it arrives behind the open panel. Once
  // that is closed, Bob has to be up without another sign from the board.
  board.takeout();
  await boardSettled(page, board);
  await page.keyboard.press('Escape');
  await game.expectUp(1, 501);
});

test('a hand at the board is not scored when a stalled app hears of it together with the darts', async ({
  page,
  board,
}) => {
  const game = await match(page, board);
  // The page waits for this answer and does nothing else, while the board sends.
  await page.route('**/stall', async (route) => {
    board.throw('T20 T20 T20');
    board.say({ messageType: 'info', responseType: 'throw', fieldHit: 3, multiplier: 1 });
    // Gives the board's messages time to reach the blocked page, so that it finds the three darts
    // and the hand's reading together when it wakes.
    await sleep(300);
    await route.fulfill();
  });
  await page.evaluate(() => {
    const request = new XMLHttpRequest();
    // The false makes the request synchronous, which stops the page's own code until the route
    // answers.
    request.open('GET', 'stall', false);
    request.send();
  });
  await pullDarts(page, board);
  await game.expectUp(1, 501);
});

test('the dart that starts a leg or a rematch can be pulled out without costing a visit', async ({ page, board }) => {
  await page.clock.install();
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);
  const game = await launchGame(page, 'x01', ['Ann'], { x01: 40, legs: 2 });
  await boardSettled(page, board);
  // The first D20 wins leg one and the second wins the match, so S1 starts the next leg and BULL
  // the rematch. Each starter is only a signal: 40 is still to be scored, and the board's count
  // goes back to 0.
  for (const starter of ['S1', 'BULL']) {
    board.throw('D20');
    await expect(page.getByText('Remove your darts')).toBeVisible();
    await pullDarts(page, board);
    board.throw(starter);
    await game.expectUp(0, 40);
    await expect.poll(() => board.count).toBe(0);
    await pullDarts(page, board);
  }
  // Just the two finishing doubles were scored, neither of the starters.
  expect((await game.heard('plix:dart')).map(({ segment }) => segment)).toEqual([20, 20]);
});

test('a minute without the link in mid-visit loses and doubles no dart', async ({ page, board }) => {
  const game = await match(page, board);
  const banner = page.locator('#ghealth');
  board.throw('T20');
  await game.expectUp(0, 441);

  board.setReachable(false);
  await expect(page.locator('#ch-dotl')).toHaveText('NO BOARD');
  // These 10 s and the 50 below make up the minute. The pad comes out during the first part, so
  // that the game can go on by hand.
  await pass(page, 10);
  await expect(banner).toContainText('Lost the board. Getting it back…');
  await expect(page.locator('#qmanual')).toBeVisible();
  await pass(page, 50);
  await expect(banner).toContainText('Can’t reach the board');

  board.setReachable(true);
  await expect(banner).toBeHidden({ timeout: 30_000 });
  await expectToast(page, 'Board back ✓');
  await expect(page.locator('#qmanual')).toBeHidden();
  // The T20 from before the gap is still the first dart, so these two end the visit: 441 - 25 =
  // 416. Had it been read again on the new link, the visit would have ended a dart early and seven
  // darts would have been heard.
  board.throw('S20 S5');
  await game.expectUp(1, 501);
  await pullDarts(page, board);
  board.throw('S1 S1 S1');
  await game.expectUp(0, 416);
  expect(await game.heard('plix:dart')).toHaveLength(6);
});

test('a miss thrown right after the takeout counts as the darts are pulled, and a missed takeout costs nobody a dart', async ({
  page,
  board,
}) => {
  const game = await match(page, board, ['Mia', 'Gran']);
  const strip = page.getByText('Remove your darts');
  board.throw('S1 S1 S1');
  await expect(strip).toBeVisible();
  await pullDarts(page, board);
  board.throw('S1 S1 S1');
  await expect(strip).toBeVisible();
  await boardSettled(page, board);
  board.takeout();
  await boardSettled(page, board);
  await page.clock.fastForward(3000);
  // Not scored yet: after S5 and S1 Mia is still up with 498 - 6 = 492. The takeout shows that the
  // miss was hers, ends her visit, and lets the S19 count for Gran.
  board.throw('MISS');
  await expect.poll(() => board.count).toBe(0);
  board.throw('S5 S1');
  await game.expectUp(0, 492);
  await page.clock.fastForward(2000);
  await pullDarts(page, board);
  board.throw('S19');
  await game.expectUp(1, 479);

  board.throw('S1 S1');
  await expect(strip).toBeVisible();
  // The darts are pulled, and the board doesn't see it.
  await button(page, 'Darts out →').click();
  await expect.poll(() => board.count).toBe(0);
  await page.clock.fastForward(2500);
  board.throw('S20 S20');
  await boardSettled(page, board);
  await page.clock.fastForward(3000);
  await game.expectUp(0, 452);
});

test('a board taken by another app is taken back', async ({ page, board }) => {
  const game = await match(page, board);
  board.steal();
  // Nothing tells the app that the other one has taken over. It has to notice the silence by
  // itself, and logs it as deaf before it links again.
  await pass(page, 12);
  await expect.poll(() => board.linked).toBe(true);
  await expect(page.locator('#ghealth')).toBeHidden();
  expect(await page.evaluate(() => localStorage.getItem('plix-events'))).toContain('"reason":"deaf"');
  board.throw('T20');
  await game.expectUp(0, 441);
});

test('darts left in during the computer’s visit hold the next player up, for 45 s at most', async ({ page, board }) => {
  const game = await match(page, board, ['Ann', { name: 'Bot', cpu: 'easy' }]);
  board.throw('S1 S1 S1');
  await expect(page.getByText('Remove your darts')).toBeVisible({ timeout: 40_000 });
  // The computer has finished, and Ann is up again with her own three darts still in the board.
  await game.expectUp(0, 498);
  await page.clock.fastForward(45_000);
  await expect(page.getByText('Remove your darts')).toBeHidden();
});

test('who pulls the darts late throws for nobody, and without a word of it the next player’s miss counts', async ({
  page,
  board,
}) => {
  const game = await match(page, board, ['Ann', 'Bob'], 40);
  // From 40 a T20 busts, so the score stays and the turn passes on while the dart is left in. The
  // two jumps add up to the 45 s after which the app stops asking for it.
  const bustAndWait = async () => {
    await boardSettled(page, board);
    board.throw('T20');
    await expect(page.getByText('Remove your darts')).toBeVisible();
    for (const ms of [25_000, 20_000]) {
      // Without a heartbeat between the two, the link would count as dropped.
      await page.waitForTimeout(600);
      await page.clock.fastForward(ms);
      await boardSettled(page, board);
    }
    await expect(page.getByText('Remove your darts')).toBeHidden();
  };
  await bustAndWait();
  // A reading followed at once by the takeout is taken for the hand at the darts: Bob keeps his
  // 40, and the notice lets him enter a real one.
  board.throw('S5');
  await pullDarts(page, board);
  await expectToast(page, 'Ignored a reading as the darts came out — tap Fix if it was a real dart');
  await game.expectUp(1, 40);
  await button(page, 'Fix').click();
  await expect(padKey(page, '5')).toBeVisible();

  await bustAndWait();
  // No takeout follows this time, so both darts are Ann's: the miss counts as her first, and 40 -
  // 20 leaves 20.
  board.throw('MISS S20');
  await boardSettled(page, board);
  await page.clock.fastForward(3000);
  await game.expectUp(0, 20);
  // Two busts, then the miss and the S20. The S5 from the late pull is missing, as it was never
  // scored.
  expect((await game.heard('plix:dart')).map(({ seat, segment }) => [seat, segment])).toEqual([
    [1, 20],
    [2, 20],
    [1, 0],
    [1, 20],
  ]);

  // The notice goes with the visit that lacks the dart.
  const notice = page.locator('#qtoast.on', { hasText: 'tap Fix' });
  board.throw('T20');
  await game.expectUp(1, 40);
  board.takeout();
  board.throw('S5');
  await expect(notice).toBeVisible();
  await page.clock.fastForward(3000);
  // Bob's bust ends the visit the ignored S5 would have belonged to, so a tap on Fix would now
  // come too late.
  board.throw('T20');
  await game.expectUp(0, 40);
  await expect(notice).toBeHidden({ timeout: 1500 });
});
