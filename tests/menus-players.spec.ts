/*
 * Tests the menu where players are chosen: how seats are filled, renamed, emptied and handed to
 * the game, and what is kept for next time. The line-up lives in the browser's storage, so many
 * tests set it there first and read it back after the presses. What a game is really given is
 * caught from the message sent to its frame. Tests with accounts and phones use the service
 * fixture, whose calls, codes and records can be read directly.
 */
import type { Page } from '@playwright/test';
import { expect, Game, GUEST, launchGame, openApp, SCREENS, titleOf } from './kit';
import { ANY_ORIGIN, button, expectToast, storedJson } from './kit/app';
import { goTo, tile } from './kit/menus';
import { confirmOnPhone, openWithService, scanQr, test } from './kit/service';

/**
 * Both names are matched whole, since a text is otherwise found as part of a longer one too.
 */
const choose = (page: Page, row: string, text: string) =>
  page.getByRole('group', { name: row, exact: true }).getByRole('button', { name: text, exact: true }).click();

/** Presses Start and answers what the menus asked the host for. */
async function start(page: Page, title: string) {
  await page.evaluate(() => {
    const slot = document.getElementById('gslot');
    if (!slot) return;
    // The game's frame comes only with the press on Start, so the slot is watched and the listener
    // added as soon as the frame is there.
    new MutationObserver(() => {
      slot.querySelector('iframe')?.contentWindow?.addEventListener('message', ({ data }) => {
        // Kept on the menus' own window, where it stays, so one page is good for one call.
        if (data.type === 'plix:roster') Object.assign(window, { launched: data });
      });
    }).observe(slot, { childList: true });
  });
  await Game.open(page, () => button(page, `Start ${title}`).click());
  return (await page.waitForFunction(() => Reflect.get(window, 'launched'))).jsonValue();
}

test('friends, a phone, a guest and the computer set up a team match', async ({ page, service }) => {
  const ann = service.signIn('ann@example.com', 'Ann Lee');
  await page.clock.install();
  await openWithService(page, service, { 'plix-account': ann });
  await goTo(page, 'Games');
  await tile(page, '301').click();

  // Ann has seat 1 through her account, so whoever scans the code gets seat 2.
  await confirmOnPhone(page, service, await scanQr(page), 'Bob Marsh', 'Join the game');
  await expect(page.getByLabel('Name of player 2')).toHaveValue('Bob Marsh');
  await button(page, 'Add friend').click();
  await expect(button(page, 'Bob')).toHaveAttribute('aria-pressed', 'true');

  await button(page, 'Remove Bob Marsh').click();
  const polls = () => service.calls.filter(({ method, path }) => method === 'GET' && path === '/join').length;
  const before = polls();
  // Each try lets 2.5 seconds pass. With 4 polls before, 6 are needed, so at least one was sent
  // well after the removal, and Bob must not be seated again by its answer.
  await expect.poll(() => page.clock.runFor(2500).then(polls)).toBeGreaterThan(before + 1);
  await expect(page.getByText('1 of 12 players')).toBeVisible();
  await expect(button(page, 'Add friend')).toBeHidden();

  // The window opens with a new code, and who scans that wants to play.
  const old = await scanQr(page);
  await button(page, 'Close').click();
  await tile(page, '301').click();
  // Reading fails while no code is drawn. The old one then stands in for it, which keeps the poll
  // going until a new code can be read.
  await expect.poll(() => scanQr(page).catch(() => old)).not.toBe(old);
  await confirmOnPhone(page, service, await scanQr(page), 'Bob Marsh', 'Join the game');
  await expect(page.getByText('2 of 12 players')).toBeVisible();

  // Pressing the chip of a seated player takes them out. With both gone, Ann and then Bob come
  // back in the order that the roster below expects.
  await button(page, 'Bob').click();
  await button(page, 'Remove Ann Lee').click();
  await button(page, 'Ann').click();
  await button(page, 'Bob').click();
  await page.getByRole('button', { name: '+ CPU' }).click();
  await button(page, 'Hard').click();
  await page.getByRole('button', { name: 'Guest No stats saved' }).click();
  await page.getByLabel('Name of player 4').click();
  // The tag must reach the roster and the stored names as typed.
  await page.keyboard.type('<b>Di</b> Jones');
  await choose(page, 'Teams', '2 teams');
  await choose(page, 'Match', 'Best of');
  await choose(page, 'Game', '501');
  // One code for each of the two times the window opened for 301, and a third because the game was
  // changed to 501.
  await expect.poll(() => [...service.phoneCodes.values()].map(({ game }) => game)).toEqual(['301', '301', '501']);

  // Signing in again by Bob's address is how the test gets his id. The guest's is null, so nothing
  // is saved under an account.
  expect(await start(page, '501')).toMatchObject({
    players: [
      { name: 'Ann Lee', player_id: ann.player.id },
      { name: 'Bob Marsh', player_id: service.signIn('bob@example.com', '').player.id },
      { name: 'CPU Hard', cpu: 'hard' },
      { name: '<b>Di</b> Jones', player_id: null, cpu: null },
    ],
    options: { title: '501', x01: 501, inn: 'Straight', mode: 'best', legs: 3, teams: 2, autostart: true },
  });
  // Only the typed guest is remembered, not the friends or the computer.
  expect(await storedJson(page, 'plix-guest-names')).toEqual(['<b>Di</b> Jones']);
  expect(await storedJson(page, 'plix-last-game')).toEqual({
    key: 'x01',
    title: '501',
    max: 12,
    x01: 501,
    inn: 'Straight',
  });
});

test('a name typed over a friend’s plays as a guest, and their chip gives the seat back', async ({ page, service }) => {
  const [ann, cat] = ['Ann', 'Cat'].map((name) => service.signIn(`${name}@example.com`, name));
  if (!ann || !cat) throw new Error('Nobody signed in');
  // Makes Cat a friend of Ann straight at the service, without the menus.
  service.answer(
    { method: 'POST', path: '/friends', fields: { friend_id: cat.player.id }, token: ann.session.access_token },
    '',
  );
  const seat = ({ player }: typeof ann) => ({ t: 'linked', name: player.name, player_id: player.id });
  const waiting = { t: 'guest', name: 'Fay' };
  // This game seats two, so Fay waits in third place.
  await openWithService(page, service, { 'plix-account': ann, 'plix-lineup': [seat(ann), seat(cat), waiting] });
  await goTo(page, 'Games');
  await tile(page, titleOf('connect')).click();
  const name = page.getByLabel('Name of player 2');
  const card = page.locator('.m-seat', { has: name });

  await name.click();
  // The first letter replaces the whole name, and from then on the seat is a guest's.
  await page.keyboard.type('C');
  await expect(card).toContainText('Guest · stats not saved');
  // Emptying the field gives the seat back to Cat, although the field stays empty.
  await page.keyboard.press('Backspace');
  await expect(card).toContainText('Signed in · stats saving');
  await expect(name).toHaveValue('');
  // Fay is already waiting, so the two change places and nobody is listed twice. The field keeps
  // its focus for more typing.
  await page.keyboard.type('Fay');
  await expect(name).toBeFocused();
  expect(await storedJson(page, 'plix-lineup')).toMatchObject([{ name: 'Ann' }, waiting, { name: 'Cat' }]);
  // "Faye" is nobody in the line-up, so Cat's chip can claim the seat again.
  await page.keyboard.type('e');
  await button(page, 'Cat').click();
  await expect(name).toHaveValue('Cat');

  await name.fill('Eve');
  expect(await start(page, titleOf('connect'))).toMatchObject({
    players: [{ player_id: ann.player.id }, { name: 'Eve', player_id: null }],
  });
  // Eve has taken Cat's place for good, and Fay still waits behind the two.
  expect(await storedJson(page, 'plix-lineup')).toMatchObject([{ name: 'Ann' }, { name: 'Eve' }, waiting]);

  // Eve has played by now, and the friend is one more.
  await page
    .frameLocator('#gframe')
    .locator('body')
    .evaluate(() => parent.postMessage({ type: 'plix:goto', to: 'games' }));
  // 501 has room for all, so Cat is added as the fourth and replaces nobody.
  await tile(page, '501').click();
  await button(page, 'Cat').click();
  const names = [{ name: 'Ann' }, { name: 'Eve' }, waiting, { name: 'Cat' }];
  expect(await storedJson(page, 'plix-lineup')).toMatchObject(names);
});

test('a friend is added once the service has answered, and may join again after a change of account', async ({
  page,
  service,
}) => {
  await openWithService(page, service, { 'plix-account': service.signIn('ann@example.com', 'Ann Lee') });
  const open = async () => {
    await goTo(page, 'Games');
    await tile(page, '501').click();
    await confirmOnPhone(page, service, await scanQr(page), 'Bob Marsh', 'Join the game');
    await expect(button(page, 'Remove Bob Marsh')).toBeVisible();
  };
  await open();
  // Only the friends' address fails, so joining by phone still works.
  await page.route('**/api/friends*', (route) => route.fulfill({ status: 503, headers: ANY_ORIGIN }));
  await button(page, 'Add friend').click();
  await expectToast(page, 'Couldn’t add Bob. Try again.');
  await page.unrouteAll();
  await button(page, 'Add friend').click();
  // The chip may appear only after the second answer, and the question about adding Bob goes with
  // it.
  await expect(button(page, 'Bob')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByText('Add Bob as a friend?')).toBeHidden();

  await button(page, 'Close').click();
  await goTo(page, 'Profile');
  // Another account, or none, starts afresh: Bob's earlier joining mustn't keep him from being
  // seated again.
  await button(page, 'Sign out').click();
  await open();
});

test('the join card says when it is offline, and recovers', async ({ page, service }) => {
  await page.clock.install();
  // Without a code from the service the card can only offer guests.
  await page.route('**/api/join', (route) => route.fulfill({ status: 503 }));
  await openWithService(page, service);
  await goTo(page, 'Games');
  await tile(page, '501').click();
  await expect(page.getByText('GUESTS ONLY')).toBeVisible();
  await page.unrouteAll();
  // Long enough for the card to ask again by itself, with no press.
  await page.clock.fastForward(18_000);
  // With a single code, join gives just that code. Two would be joined by a comma and not be
  // found, so this also proves that only one was made.
  expect(await scanQr(page)).toContain([...service.phoneCodes.keys()].join());

  // The service forgets the code while the card still shows it, and the card has to notice and
  // fetch another.
  service.phoneCodes.clear();
  await page.clock.fastForward(18_000);
  await expect.poll(() => page.clock.runFor(2500).then(() => service.phoneCodes.size)).toBe(1);
  expect(await scanQr(page)).toContain([...service.phoneCodes.keys()].join());
});

test('players beyond a game’s limit wait for the next game, and nobody at all starts nothing', async ({
  page,
  service,
}) => {
  const lineup = [...'ABCDEFGHIJ'].map((name) => ({ t: 'guest', name }));
  await openWithService(page, service, { 'plix-guest': '1', 'plix-lineup': lineup });
  await goTo(page, 'Games');
  await tile(page, 'Shanghai').click();
  await expect(page.getByText('2 more in your line-up, kept for the next game')).toBeVisible();
  await button(page, 'Remove A').click();
  await expect(page.getByLabel('Name of player 8')).toHaveValue('I');
  expect(await storedJson(page, 'plix-lineup')).toEqual(lineup.slice(1));

  // J has no seat at first, but gets one as the others leave.
  for (const { name } of lineup.slice(1)) await button(page, `Remove ${name}`).click();
  await button(page, 'Start Shanghai').click();
  // Both are read in one go: no game is running and the players' screen is still open.
  expect(await page.evaluate(() => [window.plixInGame?.(), window.plixScreen?.()])).toEqual([false, 'players']);
});

for (const viewport of [SCREENS.tablet, SCREENS.phone]) {
  test(`a name being typed stays in view above the keyboard, ${viewport.width} wide`, async ({ page }) => {
    // Twelve players, so that the name being typed is the last and lowest one.
    const lineup = [...'ABCDEFGHIJKL'].map((name) => ({ t: 'guest', name }));
    await page.setViewportSize(viewport);
    await openApp(page, { stored: { ...GUEST, 'plix-lineup': JSON.stringify(lineup) } });
    await goTo(page, 'Games');
    await tile(page, '501').click();
    const name = page.getByLabel('Name of player 12');
    await name.click();
    // The lower window does what an opening keyboard would. Start makes way, and the field must
    // scroll into view without losing its focus.
    await page.setViewportSize({ ...viewport, height: 420 });
    await expect(button(page, 'Start 501')).toBeHidden();
    await expect(name).toBeInViewport({ ratio: 0.99 });
    await expect(name).toBeFocused();
  });
}

test('a tapped name is typed over whole, and a second tap places the cursor', async ({ page }) => {
  // As WebKit does.
  await page.addInitScript(() =>
    addEventListener('mouseup', ({ target }) => target instanceof HTMLInputElement && target.setSelectionRange(4, 4)),
  );
  await openApp(page, { stored: { ...GUEST, 'plix-lineup': '[{"t":"guest","name":"Player 1"}]' } });
  await goTo(page, 'Games');
  await tile(page, '501').click();
  const name = page.getByLabel('Name of player 1');
  // The mouse button's release puts the cursor after "Play". Unless the menu selects the whole
  // name after that, the result would be "PlayAnna Leeer 1".
  await name.click();
  // Nobody types any sooner.
  await page.waitForTimeout(100);
  await page.keyboard.type('Anna Lee');
  // The field already has the focus, so the cursor stays at 4, after "Anna", and "bel" makes it
  // "Annabel Lee".
  await name.click();
  await page.keyboard.type('bel');
  await expect(name).toHaveValue('Annabel Lee');

  await page.keyboard.press('Tab');
  // Focus that came without a tap counts too: the next click places the cursor and selects
  // nothing, so the "!" goes in at 4.
  await name.focus();
  await name.click();
  await page.keyboard.type('!');
  await expect(name).toHaveValue('Anna!bel Lee');
});

test('every tile either sets its game up or says that it is coming', async ({ page }) => {
  // Every tile is opened in one test, which needs three times the usual limit.
  test.slow();
  await openApp(page);
  await goTo(page, 'Games');
  // The list of tiles below is taken at once and waits for none, so they must be on screen first.
  await expect(tile(page, titleOf('connect'))).toBeVisible();
  for (const each of await page.locator('.m-tile').all()) {
    // Read before the press, which may take the tile off the screen.
    const title = await each.locator('b').innerText();
    const coming = (await each.innerText()).includes('Coming soon');
    await each.click();
    if (coming) {
      await expect(page.locator('#qtoast.on')).toHaveText('Coming soon');
      await expect(page.getByRole('dialog', { name: 'Add players' })).toBeHidden();
    } else {
      await expect(button(page, `Start ${title}`)).toBeVisible();
      // Goes back to the tiles, or the next one couldn't be pressed.
      await button(page, 'Change game').click();
    }
  }
});

test('games finished through a day offline arrive once each, in order', async ({ page, context, service }) => {
  const ann = service.signIn('ann@example.com', 'Ann');
  await page.clock.install();
  // Set on the context and before the page opens, so no call gets through, not even the first.
  await context.route('**/api/**', (route) => route.abort());
  await openWithService(page, service, { 'plix-account': ann });
  // In the second game the guest is called Ann as well, so only the id tells the two apart.
  for (const rival of ['Bob', 'Ann']) {
    const game = await launchGame(page, 'shanghai-classic', [rival, { name: 'Ann', player_id: ann.player.id }]);
    // A Shanghai in the first visit, so the rival wins with three darts.
    await game.throw('S1 D1 T1');
    await game.record();
    // Twelve hours after each game add up to a day, and the reload shows that the records outlast
    // the page.
    await page.clock.fastForward('12:00:00');
    await page.reload();
  }
  expect(await storedJson(page, 'plix-records')).toHaveLength(2);
  expect(await storedJson(page, 'plix-events')).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ type: 'dart', detail: { player: 'Bob', dart: 'D1', game: 'Shanghai' } }),
      expect.objectContaining({ type: 'game_end', detail: expect.objectContaining({ winner: 'Bob', darts: 3 }) }),
    ]),
  );

  await context.unrouteAll();
  // A try from before may still be dying down, and then the next one is a minute later.
  await expect(async () => {
    await page.clock.fastForward(60_000);
    await expect.poll(() => storedJson(page, 'plix-records'), { timeout: 5000 }).toEqual([]);
  }).toPass();
  const uploads = service.calls.filter(({ path }) => path === '/session');
  // Each upload carries a token, but not the one from the sign-in, so it was renewed before the
  // first of them.
  expect(uploads.map(({ token }) => token !== '' && token !== ann.session.access_token)).toEqual([true, true]);
  // Exactly two records, oldest first. The guest Ann appears by name and the account by its id, so
  // they haven't been merged.
  expect(service.records.map(({ players }) => players.map(({ name, player_id }) => player_id ?? name))).toEqual([
    ['Bob', ann.player.id],
    ['Ann', ann.player.id],
  ]);
});
