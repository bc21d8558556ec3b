/*
 * Browser tests for correcting darts and typed visits after they were thrown, through the panel
 * that openFix opens and whose list has the newest visit on top. A match is launched and darts
 * come from the pad, the test board or the Game helper. Then press picks a dart by its label and
 * gives its replacement, and the outcome is read from the toast, the score of whoever is up and
 * the darts the game heard. Seats are counted in two ways: expectUp takes 0 for the first player,
 * while a recorded dart carries 1 for the same player.
 */
import type { Page } from '@playwright/test';
import { shortLabel, shotLabel } from '../src/common/dart';
import type { TestBoard } from './board/test-board';
import { darts, expect, type Game, GUEST, launchGame, openApp, SCREENS } from './kit';
import { button, expectToast, fixKey, openFix, padKey, storedJson } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard, pullDarts, test } from './kit/board';

/**
 * The extra key makes the x01 pad take single darts. With GUEST alone, as in the typed-visit test,
 * the pad takes visit totals.
 */
const BY_DART = { ...GUEST, 'plix-x01-dbd': '1' };

/**
 * Enters labels such as 'S20 D10' dart by dart. The multiplier key goes down before its number, so
 * D10 is two presses and S20 is one. dispatchEvent skips the checks a click waits for, so a run of
 * darts goes in quickly.
 */
async function tapDarts(page: Page, labels: string): Promise<void> {
  for (const { segment, multiplier } of darts(labels)) {
    if (multiplier > 1) await padKey(page, multiplier === 2 ? 'Double' : 'Treble').dispatchEvent('pointerdown');
    await padKey(page, shortLabel({ segment, multiplier })).dispatchEvent('pointerdown');
  }
}

/**
 * Clicks in the order given, so the names must follow the panel's own steps: the dart to change,
 * its multiplier, then the number, which saves it. A number without a multiplier gives a single,
 * so 'T20', '10' ends as S10. A typed visit needs SAVE at the end.
 */
async function press(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) await fixKey(page, name).click();
}

async function match(page: Page, x01: number, stored: Record<string, string> = BY_DART): Promise<Game> {
  await openApp(page, { stored });
  return launchGame(page, 'x01', ['Ann', 'Bob'], { x01, legs: 2 });
}

/** On the test board, after a visit each. */
async function boardMatch(page: Page, board: TestBoard, x01: number): Promise<Game> {
  // The clock has to be installed before the app loads, or timers already started would run on
  // real time.
  await page.clock.install();
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01, legs: 1 });
  // Ann scores 26 and Bob 9, so a 301 match goes on with Ann up on 275 and Bob on 292. The darts
  // are pulled after each visit, so the next ones belong to the next player.
  for (const visit of ['S20 S1 S5', 'S2 S3 S4']) {
    await boardSettled(page, board);
    board.throw(visit);
    await expect(page.locator('#gremove')).toBeVisible();
    await pullDarts(page, board);
  }
  return game;
}

test('a board dart three visits back is changed, while the board waits and its hold is kept', async ({
  page,
  board,
}) => {
  const game = await boardMatch(page, board, 301);
  await openFix(page);
  // This dart arrives while the panel is open and is refused, so it is missing from the list and
  // from the record further down.
  board.throw('D9');
  await expectToast(page, 'Close Fix a score to keep playing');
  await press(page, 'Close');
  board.count = 0;
  board.throw('T19 T19 T17');
  await expect(page.locator('#gremove')).toBeVisible();

  await openFix(page);
  // Each entry is the name, the badge, the darts and the total run together: T19 T19 T17 is 57 +
  // 57 + 51 = 165.
  await expect(page.locator('#gfix li')).toHaveText(['AnnLATESTT19T19T17165', 'BobS2S3S49', 'AnnS20S1S526']);
  await press(page, 'S20', 'TREBLE', '20');
  await expectToast(page, 'Fixed: Ann’s S20 is now T20');
  await expect(page.locator('#gfix')).toBeHidden();
  // Ann's darts are still in the board, so the replay must end in the same wait for them to be
  // pulled, with Bob next on his untouched 292.
  await expect(page.locator('#gremove')).toBeVisible();
  await game.expectUp(1, 292);

  // With T20 for S20 Ann has 301 - 66 - 165 = 70 left, which T10 D20 takes out exactly. On the old
  // score she would still need 110.
  await game.throw('MISS MISS MISS T10 D20');
  expect((await game.record()).darts.map((dart) => `${dart.seat}${shotLabel(dart)}`).join(' ')).toBe(
    '1T20 1S1 1S5 2S2 2S3 2S4 1T19 1T19 1T17 2MISS 2MISS 2MISS 1T10 1D20',
  );
  await openFix(page);
  await expect(page.locator('#gfix')).toContainText('This game has finished');
});

test('a dart thrown while an old visit is corrected counts for who threw it, and the next player’s for them', async ({
  page,
  board,
}) => {
  const game = await boardMatch(page, board, 501);
  board.throw('S5 S5');
  await boardSettled(page, board);
  await openFix(page);
  await press(page, 'S20', 'TREBLE', '20');
  // Lands while the replay is running. It must count after Ann's S5 S5 as her third dart, which
  // ends the visit and calls for the darts to be pulled.
  board.throw('T20');
  await expect(page.locator('.fx-busy')).toBeVisible();
  await expect(page.locator('#gremove')).toBeVisible();
  await pullDarts(page, board);
  board.throw('T19');
  // Bob stood on 501 - 9 = 492, and his T19 leaves 435.
  await game.expectUp(1, 435);
  expect((await game.heard('plix:dart')).slice(-4).map((dart) => `${dart.seat}${shotLabel(dart)}`)).toEqual([
    '1S5',
    '1S5',
    '1T20',
    '2T19',
  ]);
});

test('a fix that makes or unmakes a bust leaves the other player’s darts with them', async ({ page }) => {
  const game = await match(page, 50);
  await tapDarts(page, 'S20 S1 S5 S2 S3');
  await openFix(page);
  // 60 from 50 is a bust with the first dart, so Ann's S1 and S5 fall away. Bob's S2 S3 must not
  // slide into her visit: he stays up on 50 - 5 = 45 with his third dart to come.
  await press(page, 'S20', 'TREBLE', '20');
  await expectToast(page, 'Fixed — that ended the turn, so the 2 darts after it didn’t count');
  await game.expectUp(1, 45);
  await expect(page.locator('#qmanual h2')).toHaveText('Dart 3');

  await openFix(page);
  await press(page, 'T20', '10');
  await expectToast(page, 'Fixed: Ann’s T20 is now S10');
  await openFix(page);
  // Taking back the bust does not bring S1 and S5 back. Two misses fill Ann's visit, because Bob's
  // darts follow and would otherwise count as hers.
  await expect(page.locator('#gfix li')).toHaveText(['BobLATESTS2S35', 'AnnS10MISSMISS10']);
  await press(page, 'S2', 'Remove this dart — it wasn’t a throw');
  await expectToast(page, 'Removed Bob’s S2');
  await game.expectUp(1, 47);
});

test('a fix can win a leg and take it back, but never reaches into the leg before', async ({ page }) => {
  const game = await match(page, 40);
  await tapDarts(page, 'S20 S1 S5');
  await openFix(page);
  // D20 takes all 40 and wins the leg, so nobody is up and turn gives null.
  await press(page, 'S20', 'DOUBLE', '20');
  await expectToast(page, 'Fixed — that ended the turn, so the 2 darts after it didn’t count');
  expect(await game.turn()).toBeNull();

  await openFix(page);
  await press(page, 'D20', 'DOUBLE', '10');
  await expectToast(page, 'Fixed: Ann’s D20 is now D10');
  // D10 leaves 20. No dart of Bob's follows here, so no misses are filled in and Ann throws on in
  // the same visit.
  await game.expectUp(0, 20);
  await tapDarts(page, 'D10');
  await game.frame.getByRole('button', { name: /NEXT LEG/ }).click();
  await game.expectUp(1, 40);
  await openFix(page);
  await expect(page.locator('#gfix')).toContainText('No darts to fix yet.');
  await expect(fixKey(page, 'Undo last dart')).toBeDisabled();
});

test('a dart corrected on the scoreboard is corrected in Fix a score too, which still reaches the visits before', async ({
  page,
}) => {
  const game = await match(page, 501);
  await tapDarts(page, 'S20 S1 S5 S2 S3');
  // The first dart offered is Bob's S2, as he is the one throwing. Made S19, his visit is 22, and
  // the panel must know the new dart, or its own replay would bring S2 back and miss the 479
  // below.
  await game.frame.getByTitle('Tap to fix this dart').first().click();
  await game.frame.getByRole('button', { name: '19', exact: true }).click();
  await expectToast(page, 'Fixed: Bob’s S2 is now S19');
  await openFix(page);
  await expect(page.locator('#gfix li')).toHaveText(['BobLATESTS19S322', 'AnnS20S1S526']);
  await press(page, 'S20', 'TREBLE', '20');
  await game.expectUp(1, 479);
});

test('a typed visit is retyped in silence; a total that cannot be, or cannot finish, changes nothing', async ({
  page,
}) => {
  // The panel's button is where it will stay.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const game = await match(page, 159, GUEST);
  const clips: string[] = [];
  // The caller's clips are noticed by their requests, so the listener has to be in place before
  // the first total is typed.
  page.on('request', (request) => clips.push(...(request.url().match(/score-\d+/) ?? [])));
  for (const total of ['60', '45']) await padKey(page, total).click();
  await openFix(page);
  // 179 is under the maximum of 180, but no three darts add up to it.
  await press(page, 'Typed 60', '1', '7', '9', 'SAVE');
  await expectToast(page, '179 can’t be scored with 3 darts');
  // Two deletes leave the 1, so this enters 159. Three darts can score that, as T20 T20 T13, but
  // Ann has exactly 159 to go and no three darts ending on a double take it out. The old 60
  // stands, and she keeps 99.
  await press(page, 'Delete', 'Delete', '5', '9', 'SAVE');
  await expectToast(page, 'This game didn’t take that score — nothing changed');
  await game.expectUp(0, 99);

  await openFix(page);
  await press(page, 'Typed 60', '1', '0', '0', 'SAVE');
  await expectToast(page, 'Fixed: Ann’s visit of 60 is now 100');
  await game.expectUp(0, 59);
  await openFix(page);
  const undo = fixKey(page, /^Undo last dart/);
  // Hovering first brings the button into view and waits until it has stopped moving. The undo
  // shortens the list, yet the button must keep its height on the screen, so that a second tap
  // would land on it again.
  const middle = async () => {
    await undo.hover();
    const { y = 0, height = 0 } = (await undo.boundingBox()) ?? {};
    return Math.round(y + height / 2);
  };
  const before = await middle();
  await press(page, 'Undo last dart · Bob 45');
  // A typed visit is undone whole: Bob gets all 45 back and is up on 159.
  await game.expectUp(1, 159);
  await expect(page.locator('#gfix li')).toHaveText(['AnnLATESTTyped 100100']);
  expect(await middle()).toBe(before);

  await press(page, 'Close');
  await padKey(page, '26').click();
  // Waiting for the clip of the new 26 shows that clips are requested at all, and gives a late one
  // for 100 time to turn up before its absence is checked.
  await expect.poll(() => clips, { timeout: 60_000 }).toContain('score-026');
  expect(clips).not.toContain('score-100');
});

test('Undo says only what happened, and the pad counts on from the right dart', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann', 'Bob']);
  await padKey(page, 'Undo').click();
  await expect.poll(() => game.heard('plix:undo-done')).toHaveLength(1);
  await expectToast(page, '');

  // Real taps: without them the next Undo would be a quick second tap on the one before.
  for (const key of ['1', '2', '3', '1']) await padKey(page, key).click();
  // On a busy device the game's answer to a dart is heard only after the Undo that follows it.
  await padKey(page, '2').evaluate((key) => {
    // The dart and the undo run in one evaluate, which leaves no gap for a message from the game
    // to be handled between them.
    key.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    window.plixUndoDart?.();
  });
  await expect.poll(() => game.heard('plix:undo')).toHaveLength(1);
  // Bob has one dart left after his 2 is taken back, so Dart 2 is next. The two undos below step
  // to his Dart 1, then across the turn to Ann's Dart 3.
  await expect(page.locator('#qmanual h2')).toHaveText('Dart 2');
  for (const heading of ['Dart 1', 'Dart 3']) {
    await padKey(page, 'Undo').click();
    await expect(page.locator('#qmanual h2')).toHaveText(heading);
  }
  await expectToast(page, 'Last dart undone');

  // Without this function in its frame, the game is treated as one that can neither undo nor
  // change scores.
  await game.frame.evaluate(() => delete window.plixUndo);
  await padKey(page, 'Undo').click();
  await expectToast(page, "This game can't undo");
  await openFix(page);
  await expectToast(page, 'This game can’t change scores');
});

test('in a game that cannot be replayed and names no turns, only the last dart can be changed', async ({
  page,
  board,
}) => {
  await page.clock.install();
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);
  const game = await launchGame(page, 'bobs27', ['Ann']);
  await boardSettled(page, board);
  board.throw('S1 S5');
  await boardSettled(page, board);
  await openFix(page);
  await press(page, 'S1');
  await expectToast(page, 'Only the last dart can be changed in this game — Undo to go further back');
  // The last dart is swapped by one undo and one new dart. Nothing else is thrown again, which is
  // why the game hears just S1, S5 and D1.
  await press(page, 'S5', 'DOUBLE', '1');
  await expectToast(page, 'Fixed: Ann’s S5 is now D1');
  expect((await game.heard('plix:dart')).map(shotLabel)).toEqual(['S1', 'S5', 'D1']);
  expect(await game.heard('plix:undo')).toHaveLength(1);

  // Her next visit has yet to begin, not the last one's darts to be pulled.
  board.throw('S1');
  await pullDarts(page, board);
  board.throw('S5');
  await boardSettled(page, board);
  await openFix(page);
  await press(page, 'S5', 'Remove this dart — it wasn’t a throw');
  await expectToast(page, 'Removed Ann’s S5');
  board.throw('D2');
  await expect.poll(async () => (await game.heard('plix:dart')).map(shotLabel).at(-1)).toBe('D2');
});

test('an app that is closed in the middle of a replay resumes the match with every dart', async ({ page }) => {
  const game = await match(page, 501);
  await tapDarts(page, 'S1 S2 S3 S4 S5 S6');
  await game.expectUp(0, 495);
  await openFix(page);
  await press(page, 'S1', '20');
  // The reload cuts in after 2 of 6 darts. The saved match must still be the one from before the
  // fix: Ann on 501 - 6 = 495, not the 476 that S20 would give, with all six darts kept.
  await expect(page.locator('.fx-busy')).toHaveText('Fixing… 2 / 6');
  await page.reload();
  await page.waitForFunction(() => window.plixLaunch);
  const resumed = await launchGame(page, 'x01', ['Ann', 'Bob'], { resume: true });
  await resumed.expectUp(0, 495);
  expect(await storedJson(page, 'plix-stats-live-x01')).toMatchObject({ darts: { length: 6 } });
});

test('Back cannot cut a replay short; a launch in the middle of one gets none of its darts, and a fresh history', async ({
  page,
}) => {
  const first = await match(page, 501);
  await tapDarts(page, 'S1 S2 S3 S4 S5 S6');
  await openFix(page);
  // With nobody reported as up, the replay cannot get past its first dart, so it stands at 1 / 6
  // while the keys are tried.
  await first.frame.evaluate(() => (window.plixTurn = () => null));
  await press(page, 'S1', '20');
  await expect(page.locator('.fx-busy')).toHaveText('Fixing… 1 / 6');
  for (const key of ['Escape', 'Escape']) await page.keyboard.press(key);
  await expect(page.locator('.fx-busy')).toBeVisible();

  // The launch has to end the hanging replay. Just S7 in the list and 501 - 7 = 494 show that none
  // of the old darts went into the new match.
  const game = await launchGame(page, 'x01', ['Cy'], { x01: 501 });
  await expect(page.locator('#gfix')).toBeHidden();
  await tapDarts(page, 'S7');
  await openFix(page);
  await expect(page.locator('#gfix li')).toHaveText(['CyLATESTS77']);
  await game.expectUp(0, 494);
});

test('upright, a miss by the page’s own button is a dart like the pad’s, and those before it can still be changed', async ({
  page,
}) => {
  await page.setViewportSize(SCREENS.phone);
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann', 'Bob']);
  await padKey(page, '25').click();
  // This button is in the game's frame and not on the pad. Waiting until two darts are heard makes
  // sure the miss is known before the panel opens.
  await button(game.frame, 'MISS').click();
  await expect.poll(() => game.heard('plix:dart')).toHaveLength(2);
  await openFix(page);
  await press(page, '25', 'SINGLE', '1');
  await expectToast(page, 'Fixed: Ann’s 25 is now S1');
});
