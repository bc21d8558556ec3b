/*
 * Walks the ways into an account in a browser, against a service whose mail, calls, records and
 * phone codes the tests read directly. A test fills that service first, opens the app with chosen
 * stored values, then reaches the form by way of a game, the Profile page or window.plixGo. Codes
 * come from service.mail, or for a phone from the QR code on the screen. What counts in the end is
 * the stored account and line-up, and what has reached the service.
 */
import type { Page } from '@playwright/test';
import { expect, Game, openApp } from './kit';
import { button, storedJson } from './kit/app';
import { goTo, tile } from './kit/menus';
import { confirmOnPhone, openWithService, scanQr, test } from './kit/service';

const TV_AGENT = 'Mozilla/5.0 (Linux; Android 11; AFTKA) AppleWebKit/537.36 Chrome/120.0 Safari/537.36';

/**
 * Works where the form asks for a name after the email. Each wait for focus comes before text that
 * goes through page.keyboard, which types into whatever has the focus; the last one lets callers
 * enter the code the same way.
 */
async function askForCode(page: Page, email: string, name: string): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Email').press('Enter');
  await expect(page.getByLabel('Your name')).toBeFocused();
  await page.keyboard.type(name);
  await page.keyboard.press('Enter');
  await expect(page.getByLabel('6-digit code')).toBeFocused();
}

test('a player who signs up at Start is credited with that very game', async ({ page, service }) => {
  await openWithService(page, service);
  await goTo(page, 'Games');
  await tile(page, '501').click();
  // The seat is called ann and the account below Ann. Signing up takes over that seat despite the
  // different case, and the record further down has the account's spelling and id there, not at
  // Player 1.
  await page.getByLabel('Name of player 2').fill('ann');
  await page.getByRole('group', { name: 'First to' }).getByRole('button', { name: '1' }).click();
  await button(page, 'Start 501').click();

  await expect(page.getByText('FREE ACCOUNT · TO PLAY')).toBeVisible();
  await askForCode(page, ' Ann@Example.com ', 'Ann');
  await expect(page.getByText('We sent a 6-digit code to ann@example.com.')).toBeVisible();
  const code = service.mail.get('ann@example.com') ?? '';
  // If the real code happens to be 000000, 111111 is entered, so this one is wrong in either case.
  // Nothing is pressed after it: six digits submit themselves.
  await page.keyboard.insertText(code === '000000' ? '111111' : '000000');
  await expect(page.getByRole('alert')).toHaveText('That code is not right.');
  // The code goes in as two groups of three with a space, as in 123 456, and has to be accepted
  // like that. Filling it is what opens the waiting 501, so Game.open wraps it.
  const game = await Game.open(page, () =>
    page.getByLabel('6-digit code').fill(`${code.slice(0, 3)} ${code.slice(3)}`),
  );
  expect(service.calls.filter(({ fields }) => fields.action === 'verify')).toHaveLength(2);

  // Visits alternate. Player 1 scores 3 each time, while Ann takes 180, 180 and 60 + 57 + 24 =
  // 141, which brings 501 to 0 in nine darts. Her average per three darts is 501 / 9 * 3 = 167.0,
  // the figure expected below.
  await game.throw('S1 S1 S1 T20 T20 T20 S1 S1 S1 T20 T20 T20 S1 S1 S1 T20 T19 D12');
  await expect.poll(() => service.records.length).toBe(1);
  const { id } = service.signIn('ann@example.com', '').player;
  expect(service.records[0]?.players.map(({ name, player_id }) => [name, player_id])).toEqual([
    ['Player 1', undefined],
    ['Ann', id],
  ]);

  await game.frame.evaluate(() => parent.postMessage({ type: 'plix:goto', to: 'players' }));
  await expect(page.getByText('Signed in · avg 167.0 · saving')).toBeVisible();
});

test('the form says what is wrong, and a sent code outlasts a reload for fifteen minutes', async ({
  page,
  service,
}) => {
  service.signIn('bob@example.com', 'Bob');
  await page.clock.install();
  await openWithService(page, service);
  await goTo(page, 'Games');
  await tile(page, 'Shanghai').click();
  const send = async (email: string) => {
    await page.getByLabel('Email').fill(email);
    await button(page, 'Send my code').click();
  };

  await button(page, 'Log in').click();
  await send('bob@example');
  await expect(page.getByRole('alert')).toHaveText('Enter a valid email address.');
  await page.route('**/api/**', (route) => route.abort());
  await send('bob@example.com');
  await expect(page.getByRole('alert')).toHaveText('No internet connection. Check your Wi-Fi and try again.');
  await page.unrouteAll();
  await send('new@example.com');
  await expect(page.getByRole('alert')).toHaveText('New to PLIX: add your name, then send your code.');
  await expect(page.getByLabel('Your name')).toBeFocused();
  await send('bob@example.com');
  await expect(page.getByText('Check your email')).toBeVisible();

  // Fourteen minutes leave the code within its fifteen, so the reload returns to the code step.
  // Two more make sixteen: the next reload drops the pending sign-in together with its stored
  // entry.
  await page.clock.fastForward('14:00');
  await page.reload();
  await expect(page.getByText('We sent a 6-digit code to bob@example.com.')).toBeVisible();
  await page.clock.fastForward('02:00');
  await page.reload();
  await expect(page.getByRole('navigation', { name: 'Main' })).toBeVisible();
  expect(await storedJson(page, 'plix-auth-pending-tab')).toBeNull();
});

test('whoever takes over the form neither inherits a name nor is signed in as the one before', async ({
  page,
  service,
}) => {
  const toForm = () => page.evaluate(() => window.plixGo?.('login'));
  await openWithService(page, service);
  await toForm();
  await askForCode(page, 'ann@example.com', 'Ann');
  let answer = () => {};
  // A promise runs its executor at once, so answer is the real resolve before anything calls it.
  // Once resolved it stays so, and Bob's later requests pass through the same route without a
  // wait.
  const held = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/api/auth', (route) => held.then(() => route.continue()));
  const asked = page.waitForRequest('**/api/auth');
  await page.keyboard.insertText(service.mail.get('ann@example.com') ?? '');
  await asked;
  await button(page, 'Back to games').click();

  await toForm();
  await button(page, 'Log in').click();
  await page.getByLabel('Email').pressSequentially('bob@example.com');
  const answered = page.waitForResponse('**/api/auth');
  // Ann's verification is let through only now, with Bob's address in the form. It must change
  // nothing: the form goes on working for Bob, and his name field is empty although Ann had filled
  // in hers.
  answer();
  await answered;
  await button(page, 'Send my code').click();
  await expect(page.getByRole('alert')).toHaveText('New to PLIX: add your name, then send your code.');
  await expect(page.getByLabel('Your name')).toHaveValue('');
  await page.getByLabel('Your name').fill('Bob');
  await button(page, 'Send my code').click();
  await expect(page.getByLabel('6-digit code')).toBeFocused();
  await page.keyboard.insertText(service.mail.get('bob@example.com') ?? '');
  await expect.poll(() => storedJson(page, 'plix-account')).toMatchObject({ player: { name: 'Bob' } });
});

test('a player whom the service has signed out is told, and their games wait until they are back', async ({
  page,
  service,
}) => {
  const ann = service.signIn('ann@example.com', 'Ann');
  // The service knows neither token, so this session can be neither used nor renewed. Below,
  // session comes after the spread of ann and so replaces the one she got from signIn.
  const session = { access_token: 'unknown', refresh_token: 'used', expires_at: null };
  const record = { client_id: 'hers', players: [], darts: [], player: ann.player.id };
  await openWithService(page, service, { 'plix-account': { ...ann, session }, 'plix-records': [record] });
  const notice = page.getByText('Sign in again to save your games');
  await goTo(page, 'Games');
  await tile(page, 'Shanghai').click();
  await expect(notice).toBeVisible();
  // She leaves the line-up before signing in again, which gives the last check its meaning: coming
  // back to the same account must not seat her again.
  await button(page, 'Remove Ann').click();
  await page.keyboard.press('Escape');
  await goTo(page, 'Profile');
  await expect(notice).toBeVisible();
  // Gives the app an occasion to upload while the session is over. The record has to stay waiting,
  // as the empty service.records below shows, until the code has been accepted.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));

  await button(page, 'Sign up or log in').click();
  await page.getByLabel('Email').fill('ann@example.com');
  await button(page, 'Send my code').click();
  await expect(page.getByLabel('6-digit code')).toBeFocused();
  expect(service.records).toEqual([]);
  await page.keyboard.insertText(service.mail.get('ann@example.com') ?? '');
  await expect(button(page, 'Sign out')).toBeVisible();
  await expect(notice).toBeHidden();
  await expect.poll(() => [...service.senders]).toEqual([['hers', 'Ann']]);
  // Only the session was missing: who plays stays as it was.
  expect(await storedJson(page, 'plix-lineup')).toEqual([{ t: 'guest', name: 'Player 2' }]);
});

test('who signs in once another player’s session has ended plays without that player and their friends', async ({
  page,
  service,
}) => {
  const [ann, cat] = ['Ann', 'Cat'].map((name) => service.signIn(`${name}@example.com`, name));
  const session = { access_token: 'unknown', refresh_token: 'used', expires_at: null };
  const lineup = [ann, cat].map((account) => ({ t: 'linked', ...account?.player, player_id: account?.player.id }));
  await openWithService(page, service, { 'plix-account': { ...ann, session }, 'plix-lineup': lineup });
  await goTo(page, 'Games');
  await tile(page, 'Shanghai').click();
  await expect(page.getByText('Signed in · games waiting')).toBeVisible();
  await page.keyboard.press('Escape');
  await goTo(page, 'Profile');
  await button(page, 'Sign up or log in').click();
  await askForCode(page, 'bob@example.com', 'Bob');
  await page.keyboard.insertText(service.mail.get('bob@example.com') ?? '');
  await expect(button(page, 'Sign out')).toBeVisible();
  // toMatchObject wants arrays of equal length, so Ann and Cat are both gone. Bob's is a different
  // account from the one whose session ended, so he gets a new line-up; a player who returns to
  // the same account keeps theirs.
  expect(await storedJson(page, 'plix-lineup')).toMatchObject([{ name: 'Bob' }, { name: 'Player 2' }]);
});

test('a waiting launch survives a change of method, but not leaving sign-in', async ({ page, service }) => {
  await openWithService(page, service);
  await page.evaluate(() => window.plixLaunch?.('clock'));
  await button(page, 'Use your phone instead').click();
  await button(page, 'Use email on this tablet').click();
  await expect(page.getByText('FREE ACCOUNT · TO PLAY')).toBeVisible();

  await button(page, 'Use your phone instead').click();
  await goTo(page, 'Games');
  await page.evaluate(() => window.plixGo?.('login'));
  // Without exact the text would also match FREE ACCOUNT · TO PLAY, and a launch that was still
  // waiting would go unnoticed.
  await expect(page.getByText('FREE ACCOUNT', { exact: true })).toBeVisible();
});

test('without a service a guest plays, and nothing asks them to sign up', async ({ page }) => {
  await openApp(page, { stored: { 'plix-board-mode': 'manual' } });
  await goTo(page, 'Match');
  await button(page, 'Trebles').click();
  await button(page, 'Choose players').click();
  await expect(page.getByText(/^Around the Clock · .*trebles$/)).toBeVisible();
  // An absence holds at once on an empty page, so the heading above has to be visible before this
  // check says anything.
  await expect(page.getByText(/SCAN TO JOIN|Sign up/)).toHaveCount(0);

  await page.reload();
  await goTo(page, 'Profile');
  await expect(page.getByText('This copy of the app has no accounts.')).toBeVisible();
  await expect(page.getByText('Sign up')).toHaveCount(0);
  await goTo(page, 'Games');
  await tile(page, 'Shanghai').click();
  await Game.open(page, () => button(page, 'Start Shanghai').click());
});

test.describe('on a TV', () => {
  test.use({ userAgent: TV_AGENT });

  test('the first screen signs in from a phone, with a new code when one runs out', async ({ page, service }) => {
    await openWithService(page, service, { 'plix-lineup': [{ t: 'guest', name: 'Stranger' }] });
    const first = await scanQr(page);
    // Once the service has forgotten its codes, the one on the screen has run out, and the app has
    // to ask for another by itself. With one key in the map, join() gives just that code.
    service.phoneCodes.clear();
    await expect.poll(() => service.phoneCodes.size).toBe(1);
    await expect(page.getByText([...service.phoneCodes.keys()].join())).toBeVisible();
    const second = await scanQr(page);
    expect(second).not.toBe(first);

    await confirmOnPhone(page, service, second, 'Cy Young', 'Sign in on the tablet');
    await expect(button(page, 'Your level: 1')).toContainText('CY');
    expect(await storedJson(page, 'plix-account')).toMatchObject({ email: 'cy@example.com' });
    expect(await storedJson(page, 'plix-lineup')).toBeNull();
  });

  test('whoever signs in again by phone goes on with the same players', async ({ page, service }) => {
    const { player, email } = service.signIn('cy@example.com', 'Cy Young');
    const ended = { email, player, session: { access_token: 'unknown', refresh_token: 'used', expires_at: null } };
    // The first seat is linked to the account that signs in again, so both seats stay, the guest
    // included. In the test above, a first sign-in cleared the guest who had been stored.
    const lineup = [
      { t: 'linked', name: player.name, player_id: player.id },
      { t: 'guest', name: 'Ben' },
    ];
    await openWithService(page, service, { 'plix-account': ended, 'plix-lineup': lineup });
    await goTo(page, 'Profile');
    await button(page, 'Sign up or log in').click();
    await button(page, 'Use your phone instead').click();
    await confirmOnPhone(page, service, await scanQr(page), 'Cy Young', 'Sign in on the tablet');
    await expect(page.getByText('Sign in again to save your games')).toBeHidden();
    await expect(button(page, 'Sign out')).toBeVisible();
    expect(await storedJson(page, 'plix-lineup')).toMatchObject([{ name: 'Cy Young' }, { name: 'Ben' }]);
  });
});
