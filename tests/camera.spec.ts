/*
 * Plays games that a fake camera scores, and checks how its darts mix with those entered by pad,
 * keyboard, voice or a linked board. A test sets what the camera sees, then lets it report darts,
 * pulled darts or an undo, and follows the turn and the remaining score. While the camera sees the
 * board its picture takes the pad's place; when it loses the board the pad comes back. Pulled
 * darts end a visit early, with misses for the darts not thrown, and several tests turn on when
 * that may not happen.
 */
import { mergeTests, type Page } from '@playwright/test';
import { sleep } from '../src/common/time';
import type { GameRecord } from '../src/contract/record';
import { expect, GUEST, launchGame, openApp, SCREENS } from './kit';
import { button, expectToast, openFix, padKey } from './kit/app';
import { BOARD_OWNER, test as boardTest, linkBoard } from './kit/board';
import { FakeCamera, SIGHT } from './kit/camera';
import { nativeEvent } from './kit/native';
import { test as serviceTest } from './kit/service';

/**
 * Joins both sets of fixtures, so that one test can ask for a board and an account service
 * together.
 */
const test = mergeTests(boardTest, serviceTest);

/** The camera has found the board on this device before. */
const KNOWN = { ...GUEST, 'plix-cam-ok': '1' };
const RUSTY = { name: 'Rusty', cpu: 'easy' as const };

/**
 * The camera has to be in place and have its view before the app opens. `picture` reads the area
 * anew on each call, which makes it fit for polling; a camera with no area counts as no picture.
 */
async function openWithCamera(page: Page, sees: keyof typeof SIGHT, setup: Parameters<typeof openApp>[1]) {
  const camera = await FakeCamera.install(page);
  await camera.sees(SIGHT[sees]);
  await openApp(page, setup);
  return { camera, picture: () => (camera.area?.height ?? 0) > 300 };
}

/**
 * A miss reads "0x0" and a treble 20 "20x3", so a whole game can be compared as one line.
 */
const thrown = ({ darts }: GameRecord) => darts.map(({ segment, multiplier }) => `${segment}x${multiplier}`).join(' ');

for (const screen of ['tablet', 'sideways', 'phone'] as const) {
  test(`${screen}: a 301 is scored by camera, and by hand while it has lost the board`, async ({ page }) => {
    await page.setViewportSize(SCREENS[screen]);
    const { camera, picture } = await openWithCamera(page, 'ready', { stored: KNOWN });
    const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
    await expect.poll(picture).toBe(true);
    await expect(padKey(page, '20')).toBeHidden();

    await camera.throws('T20 T20');
    // Two darts are in, so pulling them adds a miss: Ann has 301 - 120 = 181 and Bob is up.
    await camera.takeout();
    await game.expectUp(1, 301);

    await camera.sees(SIGHT.nothing);
    await expect(padKey(page, 'OK')).toBeVisible();
    await expect(page.locator('.g-notices')).toContainText('Can’t see the board');
    expect(picture()).toBe(false);
    // Bob's 60 goes in by hand while the camera is blind, which leaves him 241.
    for (const key of ['6', '0', 'OK']) await padKey(page, key).click();
    await game.expectUp(0, 181);

    await camera.sees(SIGHT.ready);
    await expect.poll(picture).toBe(true);
    await expect(padKey(page, '20')).toBeHidden();
    await camera.throws('T20 T20 S1');
    await camera.takeout();
    await game.expectUp(1, 241);
    await camera.throws('S1');
    await camera.takeout();
    await game.expectUp(0, 60);
    // Ann has 181 - 121 = 60 left, and S20 D20 takes exactly that. The double ends the match, so
    // no darts need to be pulled.
    await camera.throws('S20 D20');
    const record = await game.record();
    expect(record.players).toMatchObject([{ placed: 1 }, { placed: 2 }]);
    // The gap in the pattern stands for Bob's hand-entered 60. The misses around it are those that
    // the pulled darts filled in.
    expect(thrown(record)).toMatch(/^20x3 20x3 0x0 .*20x3 20x3 1x1 1x1 0x0 0x0 20x1 20x2$/);
  });
}

test('who plays on without the camera scores by hand, in the next game at once, until it sees the board', async ({
  page,
}) => {
  await page.setViewportSize(SCREENS.phone);
  const { camera, picture } = await openWithCamera(page, 'nothing', { stored: GUEST });
  const game = await launchGame(page, 'x01', ['Ann', RUSTY], { x01: 301 });
  // While it looks for the board, the app zooms in.
  await expect.poll(() => camera.calls).toContainEqual(['zoom', { z: 2 }]);
  await button(page, 'Play now').click();
  await expect(padKey(page, 'OK')).toBeVisible();
  // The search for the board ends there, and the picture is whole again.
  await expect.poll(() => camera.calls).toContainEqual(['zoom', { z: 1 }]);
  await game.leave();

  const next = await launchGame(page, 'x01', ['Ann', RUSTY], { x01: 301 });
  await expect(padKey(page, 'OK')).toBeVisible();
  await expect.poll(() => camera.running).toBe(true);
  // The camera finds the board when half of the total is typed. The pad has to stay until 0 and OK
  // have completed the 60, and the picture may come only after that.
  await padKey(page, '6').click();
  await camera.sees(SIGHT.ready);
  await expect(button(page, 'Camera on. Open camera setup')).toBeVisible();
  for (const key of ['0', 'OK']) await padKey(page, key).click();
  await expect.poll(picture).toBe(true);
  // Ann pulls her darts while the computer throws.
  await camera.takeout();
  await next.expectUp(0, 241);
  // Ann's pulled darts may not cut the computer's visit short, so seat 2 must have thrown all
  // three.
  const visits = (await next.heard('plix:dart')).filter(({ seat }) => seat === 2);
  expect(visits).toHaveLength(3);
});

test('pulled darts end a visit after a resume and under Fix a score, but not one that was undone', async ({ page }) => {
  const { camera } = await openWithCamera(page, 'ready', { stored: KNOWN });
  const first = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
  await expect.poll(() => camera.running).toBe(true);
  await camera.throws('T20');
  await first.expectUp(0, 241);
  await first.leave();
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { resume: true });
  await expect.poll(() => camera.running).toBe(true);
  // The dart was thrown before the game was left. The resumed visit has to know of it, or the
  // pulled darts would have nothing to end.
  await camera.takeout();
  await game.expectUp(1, 301);

  await camera.throws('S1');
  await game.expectUp(1, 300);
  // All that follows up to Escape happens beneath the open window: Bob's S5 makes 295, the pulled
  // darts end his visit, and Ann's S20 takes her from 241 to 221.
  await openFix(page);
  await camera.throws('S5');
  await camera.takeout();
  await camera.throws('S20');
  await page.keyboard.press('Escape');
  await game.expectUp(0, 221);

  // Takes back the S20, so Ann has 241 again. From here the number of darts in the visit and the
  // number that the camera has seen differ.
  await camera.event('undo');
  await game.expectUp(0, 241);
  await camera.throws('S5');
  await game.expectUp(0, 236);
  // After an undo the pulled darts don't end the visit by themselves; the player gets a hint
  // instead.
  await camera.takeout();
  await expectToast(page, 'No more darts? Tap Menu, then Next player');
  // Waits in real time, so that a turn passed on late would show in the check below.
  await sleep(600);
  expect(await game.turn()).toMatchObject({ seat: 0, darts: 1 });
  // One more dart, and pulling them ends the visit as usual. Bob is up with the 295 from before.
  await camera.throws('S6');
  await camera.takeout();
  await game.expectUp(1, 295);
});

test('the right dart in place of a misread one is tapped in, and the pulled darts then end the visit', async ({
  page,
}) => {
  await page.setViewportSize(SCREENS.phone);
  const { camera, picture } = await openWithCamera(page, 'ready', { stored: KNOWN, query: 'portrait=1' });
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301 });
  await expect.poll(picture).toBe(true);
  await camera.throws('S20');
  await game.expectUp(0, 281);
  await camera.event('undo');
  // The pad opens for this one dart. T20 replaces the S20, so Ann goes from 301 to 241.
  await button(page, 'Enter the right one').click();
  for (const key of ['TREBLE', '20']) await padKey(page, key).click();
  await game.expectUp(0, 241);
  await camera.throws('S1');
  await game.expectUp(0, 240);
  // Unlike an undo that is left open, a replaced dart keeps the visit's count right, and pulling
  // two darts ends it.
  await camera.takeout();
  await game.expectUp(1, 301);
  await expect.poll(picture).toBe(true);
});

test('the pad that was opened for one dart is there in the next leg if the camera has lost the board', async ({
  page,
}) => {
  const { camera, picture } = await openWithCamera(page, 'ready', { stored: KNOWN });
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 40, legs: 2 });
  await expect.poll(picture).toBe(true);
  await camera.throws('S20');
  await game.expectUp(0, 20);
  await camera.event('undo');
  await button(page, 'Enter the right one').click();
  await camera.sees(SIGHT.nothing);
  await expect(page.locator('.g-notices')).toContainText('Can’t see the board');
  // The undo has put Ann back on 40, so D20 wins the leg on the pad that was opened for a single
  // dart.
  for (const key of ['Double', 'D20']) await padKey(page, key).click();
  await button(game.frame, /NEXT LEG/).click();
  await game.expectUp(1, 40);
  // Bob starts the second leg with the camera still blind, so the pad has to be there for totals,
  // with its OK key.
  await expect(padKey(page, 'OK')).toBeVisible();
});

test('a first dart that the camera has missed is entered alone, by pad or keyboard', async ({ page }) => {
  const { camera } = await openWithCamera(page, 'ready', { stored: KNOWN });
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
  await expect.poll(() => camera.running).toBe(true);
  await button(page, 'Menu').click();
  // Opens the pad without an undo before it: the missed dart was never in the score.
  await page.locator('.ch-row', { hasText: 'Score by hand' }).click();
  await page.keyboard.press('Escape');
  for (const key of ['Treble', 'T20']) await padKey(page, key).click();
  await game.expectUp(0, 241);
  // With the T20 from the pad these make three darts and 301 - 62 = 239. The pad has to be gone
  // for Bob.
  await camera.throws('S1 S1');
  await camera.takeout();
  await game.expectUp(1, 301);
  await expect(padKey(page, 'Miss')).toBeHidden();

  // The letter makes it a single dart and not a total, so the camera can add Bob's S1 to the same
  // visit.
  await page.keyboard.type('t20\n');
  await game.expectUp(1, 241);
  await camera.throws('S1');
  await camera.takeout();
  await game.expectUp(0, 239);
});

test('a drill’s keys take the picture’s place on a phone until the right dart is tapped in', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  const { camera, picture } = await openWithCamera(page, 'ready', { stored: KNOWN, query: 'portrait=1' });
  const { frame } = await launchGame(page, 'climb', ['Ann']);
  const expectCard = (text: string) => expect(frame.locator('.drill-card')).toContainText(text);
  await expect.poll(picture).toBe(true);
  await expectCard('CAMERA · AUTO');
  await camera.throws('S20');
  // Removing the camera's dart brings up the drill's keys, and the 19 tapped in its place brings
  // the picture back.
  await button(frame, 'Undo').click();
  await expect.poll(picture).toBe(false);
  await button(frame, '19').click();
  await expect.poll(picture).toBe(true);
  await camera.throws('S1');
  await expectCard('4 DARTS LEFT');
  // Two of six darts are used, so four are left. Pulling them fills the visit up with a miss and
  // leaves three.
  await camera.takeout();
  await expectCard('3 DARTS LEFT');

  // The hand that pulled them was taken for a dart. The next visit is filled up all the same.
  await camera.throws('S5');
  await button(frame, 'Undo').click();
  // The only dart of this visit was undone, so pulling must not use any up: three are still left.
  await camera.takeout();
  await camera.throws('S1');
  await expectCard('2 DARTS LEFT');
  // The S1 left two darts, and the pulled ones use those up. That ends the six, and the next six
  // begin.
  await camera.takeout();
  await expectCard('6 DARTS LEFT');
});

test('a called score counts only while the camera is blind, and can’t be taken back once it has won', async ({
  page,
}) => {
  // The voice plugin does nothing by itself; what it "hears" comes from the events that `call`
  // sends.
  const camera = await FakeCamera.install(page, 'ios', { PlixVoice: { start: () => {}, stop: () => {} } });
  await camera.sees(SIGHT.ready);
  await openApp(page, { stored: { ...KNOWN, 'plix-voice': '1', 'plix-ann-v1': '1', 'plix-caller': 'off' } });
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 160, legs: 1 });
  await expect(page.locator('#qvglow')).toHaveClass('idle');
  const call = async (text: string) => {
    // Each call opens a session of its own before the final text arrives.
    await nativeEvent(page, 'session');
    await nativeEvent(page, 'heard', { text, final: true });
  };
  await expect.poll(() => camera.running).toBe(true);
  await call('one hundred');
  await expectToast(page, 'The camera counts your darts, no need to call them');
  // The same hundred thrown at the board does count, and leaves Ann 160 - 100 = 60.
  await camera.throws('T20 S20 S20');
  await game.expectUp(1, 160);
  await call('one hundred');
  await game.expectUp(1, 160);

  await camera.sees(SIGHT.nothing);
  await expect(padKey(page, 'OK')).toBeVisible();
  // Now nothing else can score, so Bob's call counts. Ann's "sixty" then takes her last 60 and
  // wins.
  await call('one hundred');
  await game.expectUp(0, 60);
  await call('sixty');
  // Waits for the finished game's record, so that the undo comes after the win.
  await game.record();
  await call('undo');
  await expectToast(page, 'That score can’t be undone by voice');
});

test('beside a board the camera only takes the team’s photos, of the darts that people throw', async ({
  page,
  board,
  service,
}) => {
  const account = service.signIn('ann@example.com', 'Ann');
  // Makes Ann one of those whose darts are photographed; this has to be set before the app opens
  // with her account.
  service.cameraTeam.set(account.player.id, 'both');
  await page.clock.install();
  const stored = { ...BOARD_OWNER, 'plix-cam-ok': '1', 'plix-account': JSON.stringify(account) };
  const { camera } = await openWithCamera(page, 'ready', { stored, globals: { PLIX_API: service.api } });
  await linkBoard(page, board);
  const game = await launchGame(page, 'x01', ['Ann', RUSTY], { x01: 501 });
  // Switches the taking of photos. With a board linked, the camera runs for these alone, so it has
  // to stop and start with the switch.
  const capture = (on: boolean) => page.evaluate((wanted) => window.plixTraining?.set(wanted), on);
  await expect.poll(() => camera.running).toBe(true);
  await capture(false);
  await expect.poll(() => camera.running).toBe(false);
  await capture(true);
  await expect.poll(() => camera.running).toBe(true);
  // The app hears of it a moment later.
  await page.evaluate(() => {});

  // The board reports all three darts and the camera only one. The score follows the board, so the
  // camera's T20 doesn't count a second time.
  board.throw('T20 S5 T19');
  await camera.throws('T20');
  await game.expectUp(1, 501);
  // Each try moves the page's clock on by a second before it reads the number of photos: one for
  // each of Ann's darts.
  await expect.poll(() => page.clock.runFor(1000).then(() => service.photos.length)).toBe(3);
  const { meta, by } = service.photos[2] ?? { meta: {} };
  expect(by).toBe('Ann');
  // The label comes from the board's report of the third dart, though the camera itself never
  // reported a T19.
  expect(meta).toMatchObject({ kind: 'dart', game_dart: { label: 'T19', src: 'doza' }, doza: { length: 3 } });

  // Ann being up again means that the computer has thrown. After one more second there are still
  // three photos, so its darts add none.
  await game.expectUp(0);
  await page.clock.runFor(1000);
  expect(service.photos).toHaveLength(3);
});
