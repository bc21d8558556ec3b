/*
 * Plays the app as a phone's user does, by touch, keyboard and arrow keys, from signing up and in
 * to playing, leaving and changing settings. A test opens the app with chosen stored values, which
 * decide whether it meets a newcomer, a guest or an account. Where an account matters, the app
 * talks to the service fixture, and the code to type is read from that fixture's mail. Reloading
 * the page stands for closing the app: what is still there afterwards must have come from storage.
 */
import type { Page } from '@playwright/test';
import { expect, Game, launchGame, openApp, SCREENS, siteUrl } from './kit';
import { button, expectToast, padKey, storedJson } from './kit/app';
import { goNative } from './kit/native';
import { choose, expectRingOn } from './kit/remote';
import { test } from './kit/service';

/**
 * The search stays inside the main navigation, so that a button of the same name elsewhere on the
 * page cannot match.
 */
const tab = (page: Page, name: string) => page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name });

/** The question how to score has been answered. */
const SCORING = { 'plix-board-mode': 'manual', 'plix-onboarded': '1' };

/** Within this, a remote's ring finds its place on a new screen. */
const RING_MS = 600;
/**
 * The time between touchStart and touchEnd when score() presses OK.
 */
const FINGER_MS = 100;

/** Types a visit's total on the pad. The finger stays down a moment, as a person's does. */
async function score(page: Page, total: number): Promise<void> {
  // A total of 180 becomes taps on 1, 8 and 0. The digits get ordinary taps; the held press is
  // kept for OK.
  for (const digit of String(total)) await padKey(page, digit).tap();
  // The touch below takes coordinates, not an element, so the middle of the key is worked out from
  // its box. This happens after the digits, when the pad is as OK will find it.
  const { x = 0, y = 0, width = 0, height = 0 } = (await padKey(page, 'OK').boundingBox()) ?? {};
  // Playwright's tap() lifts the finger at once. A press that lasts has to go through the
  // browser's own protocol, which Playwright offers in Chromium alone.
  const finger = await page.context().newCDPSession(page);
  await finger.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: x + width / 2, y: y + height / 2 }],
  });
  await page.waitForTimeout(FINGER_MS);
  // The list of points names the fingers still on the glass, so it has to be empty when the last
  // one lifts.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await finger.detach();
}

// Without hasTouch, Playwright's tap() throws.
test.use({ viewport: SCREENS.phone, hasTouch: true, isMobile: true, contextOptions: { reducedMotion: 'reduce' } });

test('a newcomer gets from Welcome to a finished 501 alone', async ({ page, service }) => {
  // Nothing is stored, not even SCORING, so both Welcome and the question how to score come up and
  // have to be answered.
  await openApp(page, { query: 'portrait=1', stored: {}, globals: { PLIX_API: service.api } });
  await button(page, 'Play as a guest').tap();
  await page.getByRole('button', { name: /^Manual/ }).tap();

  await tab(page, 'Games').tap();
  await button(page, '501').tap();
  await button(page, 'Remove Player 2').tap();
  await button(page, 'Fewer legs').tap();
  const match = await Game.open(page, () => button(page, 'Start 501').tap());
  // 501 less 180 is 321, less 180 is 141, and the last visit takes that to 0. With one player and
  // one leg, this ends the match.
  for (const total of [180, 180, 141]) await score(page, total);
  expect((await match.record()).players).toMatchObject([{ name: 'Player 1', placed: 1 }]);

  await match.frame.getByRole('button', { name: 'CHANGE PLAYERS' }).tap();
  await expect(page.getByRole('heading', { name: 'Match' })).toBeVisible();
  // The single leg chosen before the match must still be set when the player comes back to change
  // the seats.
  await expect(page.getByText('First to 1')).toBeVisible();
});

test('signing up outlives a closed app, seats the player, and keeps them out once they have left', async ({
  page,
  service,
}) => {
  // The mail is looked up at each call, so the answer is the code as it stands then. The key is
  // the address trimmed and in small letters, though the test types it with capitals and spaces.
  const sent = () => service.mail.get('ann@example.com') ?? '';
  const names = () => page.locator('.p-seat b').allTextContents();
  await openApp(page, { query: 'portrait=1', stored: SCORING, globals: { PLIX_API: service.api } });
  await button(page, 'Continue with email').tap();
  await page.getByLabel('Email').fill(' Ann@Example.com ');
  await page.keyboard.press('Enter');
  await page.getByLabel('Name').fill('Ann Lee');
  await page.keyboard.press('Enter');
  await expect(page.getByText(/Resend in 0:\d\d/)).toBeVisible();
  // A remote's ring would have taken the focus.
  await page.waitForTimeout(RING_MS);
  await expect(page.getByLabel('Code')).toBeFocused();

  // The app is closed between asking for the code and typing it. The address and the step reached
  // must come back without another mail being asked for.
  await page.reload();
  await expect(page.getByText('ann@example.com')).toBeVisible();
  // The wrong code must differ from the real one, even should that be 111111.
  const wrong = sent() === '111111' ? '222222' : '111111';
  for (const digit of wrong) await button(page, digit).tap();
  await expect(page.getByRole('alert')).toBeVisible();
  // Nothing is cleared or focused first: after the refusal, the field must be ready for a whole
  // new code.
  await page.keyboard.type(sent());
  await expectToast(page, 'Signed in. Welcome, Ann!');

  await tab(page, 'Games').tap();
  await button(page, '501').tap();
  expect(await names()).toEqual(['Ann Lee', 'Player 2']);
  await button(page, 'Remove Ann Lee').tap();
  // A seat given up must stay empty after a restart, although the account is still signed in.
  await page.reload();
  await tab(page, 'Games').tap();
  await button(page, '501').tap();
  expect(await names()).toEqual(['Player 2']);

  // Without a listener Playwright dismisses a dialog, which answers a confirmation with no. The
  // listener has to be there before the tap that may raise one.
  page.on('dialog', (dialog) => dialog.accept());
  await tab(page, 'You').tap();
  await button(page, 'Sign out').tap();
  await expectToast(page, 'Signed out');
  expect(await storedJson(page, 'plix-account')).toBeNull();
});

test('a player whom the service has signed out signs in again, though the app was closed meanwhile', async ({
  page,
  service,
}) => {
  const ann = service.signIn('ann@example.com', 'Ann');
  // The account keeps its player, but its tokens are ones the service did not give out.
  const session = { access_token: 'old', refresh_token: 'old', expires_at: null };
  const friend = { t: 'linked', name: 'Cat', player_id: 'cat' };
  const stored = {
    ...SCORING,
    'plix-account': JSON.stringify({ ...ann, session }),
    'plix-lineup': JSON.stringify([{ ...friend, name: 'Ann', player_id: ann.player.id }, friend]),
  };
  await openApp(page, { query: 'portrait=1', stored, globals: { PLIX_API: service.api } });
  await tab(page, 'You').tap();
  const notice = button(page, 'Sign in again to save your games');
  await notice.tap();
  await page.getByLabel('Email').fill('ann@example.com');
  await page.keyboard.press('Enter');
  await expect(page.getByText(/Resend in 0:\d\d/)).toBeVisible();

  await page.reload();
  await expect(page.getByText('ann@example.com')).toBeVisible();
  // The code is typed straight after the reload with no tap on the field, so the field must have
  // taken the focus by itself.
  await page.keyboard.type(service.mail.get('ann@example.com') ?? '');
  await expectToast(page, 'Signed in. Welcome, Ann!');
  await tab(page, 'You').tap();
  await expect(button(page, 'Sign out')).toBeVisible();
  await expect(notice).toBeHidden();
  expect(await storedJson(page, 'plix-lineup')).toMatchObject([{ name: 'Ann' }, friend]);
});

test('who signs up by arrow keys can type the code at once', async ({ page, service }) => {
  await openApp(page, { query: 'portrait=1', stored: SCORING, globals: { PLIX_API: service.api } });
  await choose(button(page, 'Continue with email'));
  await choose(page.getByLabel('Email'));
  await page.keyboard.type('ann@example.com');
  await page.keyboard.press('Enter');
  await choose(page.getByLabel('Name'));
  await page.keyboard.type('Ann');
  await choose(button(page, 'Email me a code'));
  // After touch and Enter the field has the focus without a ring. Here the arrow keys were in use,
  // so the ring has to land on the field, and typing must work all the same.
  await expectRingOn(page.getByLabel('Code'));
  await page.keyboard.type(service.mail.get('ann@example.com') ?? '');
  await expectToast(page, 'Signed in. Welcome, Ann!');
});

test('a phone turns for a game that is played sideways, and says so when it cannot', async ({ page }) => {
  const turns: string[] = [];
  await goNative(page, 'ios', { PlixOrientation: { lock: ({ to }: { to: string }) => turns.push(to) } });
  await openApp(page, { stored: { ...SCORING, 'plix-welcomed': '1' } });
  await expect(tab(page, 'Home')).toBeVisible();
  const start = () => page.evaluate(() => window.plixLaunch?.('connect', [{ name: 'Ann' }, { name: 'Bob' }]));
  const prompt = page.getByRole('alertdialog', { name: 'Turn your phone' });
  await start();
  await button(prompt, 'Back to games').tap();
  await expect(tab(page, 'Home')).toBeVisible();

  await start();
  await expect(prompt).toBeVisible();
  // Changing the window's size plays the part of the player turning the phone by hand, and the
  // prompt must go without a tap.
  await page.setViewportSize(SCREENS.sideways);
  await expect(prompt).toBeHidden();
  await expect(page.locator('#qmanual')).toBeHidden();
  await expect(button(page, 'Score by hand')).toBeVisible();

  await page.setViewportSize(SCREENS.phone);
  await page.evaluate(() => window.plixLaunch?.('lockdown', [{ name: 'Ann' }], { autostart: true }));
  await expect(prompt).toBeHidden();
  // Upright at first, sideways for the first connect, upright on the way back, sideways for the
  // second connect, upright for lockdown. A lock asked for twice in a row would fail this too.
  expect(turns).toEqual(['portrait', 'landscape', 'portrait', 'landscape', 'portrait']);
});

test('no tap loses what has been played', async ({ page }) => {
  await openApp(page, { query: 'portrait=1', stored: { ...SCORING, 'plix-welcomed': '1' } });
  const question = page.locator('#ch-modal');
  const leave = () => button(page, 'Back').tap();
  await launchGame(page, 'clock', ['Ann']);
  // No dart has been thrown yet, so Back must leave without a question. The same step after one
  // dart, below, has to ask.
  await leave();
  const clock = await launchGame(page, 'clock', ['Ann']);
  await clock.throw('S1');
  await leave();
  await expect(question).toContainText('It can’t be resumed');
  await button(question, 'Quit game').tap();

  const match = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
  // Ann goes from 301 to 121, which the last visit of the resumed match depends on.
  await match.visit(180);
  await leave();
  await button(page, '501').tap();
  await expect(question).toContainText('Carry on with Ann v Bob?');
  await expect(button(page, 'Start 501')).toBeHidden();
  const resumed = await Game.open(page, () => button(question, 'Resume').tap());
  // Seat 1 is Bob: Ann's visit was kept, so it is his turn, with his 301 untouched.
  await resumed.expectUp(1, 301);
  await resumed.visit(60);
  // Bob's 60 leaves him 241, then Ann's 121 takes her to 0 and wins the only leg.
  await resumed.visit(121);
  await button(resumed.frame, /^PLAY AGAIN/).tap();
  await resumed.expectUp(0, 301);
  // The new match has no darts in it, so Back has nothing to ask about.
  await leave();
  await expect(page.locator('#gover')).toBeHidden();
});

test('the phone’s and the tablet’s settings show and change the same things', async ({ page, service }) => {
  const row = (name: RegExp) => page.getByRole('switch', { name });
  const countdown = page.getByRole('button', { name: /^Darts out/ });
  // One function answers both start and getStatus, so the two always agree that the server runs.
  const start = () => ({ running: true, url: 'http://192.168.1.20:8080' });
  await goNative(page, 'ios', { WebServer: { start, getStatus: start } });
  await openApp(page, {
    query: 'portrait=1',
    stored: { ...SCORING, 'plix-welcomed': '1', 'plix-takeout': '7' },
    globals: { PLIX_API: service.api, PLIX_WEB_PAGE: 'https://site.test/web' },
  });
  await button(page, 'Menu').tap();
  await button(page, 'Settings').tap();
  await expect(countdown).toContainText('7 s countdown');
  await row(/^Caller voice/).tap();
  // Caller voice and Announcer are two switches over one choice: turning the first off must show
  // on the second.
  await expect(row(/^Announcer/)).not.toBeChecked();
  await countdown.tap();
  await expect(countdown).toContainText('5 s countdown');
  await row(/^Score by hand/).tap();
  await button(page, 'Back').tap();
  await expect(button(page, 'No board')).toBeVisible();

  // This address lacks portrait=1, which brings up the other layout. The browser's storage is the
  // same, so what was changed above must show here.
  await page.goto(siteUrl());
  await page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name: 'Settings' }).tap();
  await expect(countdown).toContainText('5 s countdown');
  await expect(row(/^Score by hand/)).not.toBeChecked();
  // Turning the sound effects off and on again must not bring back an announcer that was switched
  // off by itself.
  await row(/^Sound effects/).tap();
  await row(/^Sound effects/).tap();
  await expect(row(/^Announcer/)).not.toBeChecked();
  await row(/^Announcer/).tap();
  await expect(row(/^Announcer/)).toBeChecked();
  await button(page, 'Close').tap();
  await expect(page.getByRole('dialog', { name: 'Settings' })).toBeHidden();
});
