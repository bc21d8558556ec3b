/*
 * Plays Connect Four with darts in the ways it can be reached: from the menus, by the pad on a
 * phone, on two devices sharing a seed, as a page of its own, through a scorer's socket and by
 * pressing the 3D board. Darts go in as text, key presses or messages, and the tests read back the
 * slots of the visit, the column numbers and the final record. Since those numbers can be
 * shuffled, tests look them up through columns or the current turn and do not assume them.
 */
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import type { Frame, Page } from '@playwright/test';
import { WebSocketServer } from 'ws';
import { angleOf, pointAt } from '../src/common/board';
import { shotLabel } from '../src/common/dart';
import { expect, Game, GUEST, hostGame, launchGame, openApp, SCREENS, siteUrl, test, titleOf } from './kit';
import { button, fixKey, padKey } from './kit/app';
import { hurry, stopPainting } from './kit/lab';
import { goTo, tile } from './kit/menus';

const ALONE = 'games/Connect%20Four.dc.html';

/** Most of what follows is about the game, which is also played on a device that cannot draw in 3D. */
const without3d = (page: Page) =>
  page.addInitScript(() => Reflect.set(HTMLCanvasElement.prototype, 'getContext', () => null));

async function columns(frame: Frame): Promise<string[]> {
  // The label is the word Columns followed by the numbers from left to right. Cutting off the
  // first word leaves them as text, and a missing label gives an empty list.
  const label = await frame.getByRole('img', { name: /^Columns/ }).getAttribute('aria-label');
  return label?.split(' ').slice(1) ?? [];
}

/**
 * Leaves out the slots still waiting for a dart, so the texts found are the darts of the visit in
 * order.
 */
const slots = (frame: Frame, name: string) => frame.getByRole('region', { name }).locator('li:not(.empty)');
const counted = async (game: Game) => (await game.heard('plix:dart')).map(shotLabel);

async function winGame(game: Game): Promise<void> {
  const [first] = await columns(game.frame);
  // A treble drops two counters, so two of them stack four in one column and win. The column needs
  // room for all four, and the player needs two darts left in the visit.
  await game.throw(`T${first} T${first}`);
}

test('from the menus, a match against the computer is played to its record', async ({ page }) => {
  await without3d(page);
  const lineup = JSON.stringify([{ t: 'guest', name: 'Ann' }]);
  await openApp(page, { stored: { ...GUEST, 'plix-cpu-fast': '1', 'plix-lineup': lineup } });
  await goTo(page, 'Games');
  await tile(page, titleOf('connect')).click();
  await page.getByRole('button', { name: '+ CPU' }).click();
  await button(page, 'Pro').click();
  await page.getByRole('group', { name: 'First to' }).getByRole('button', { name: '1 game' }).click();
  await page.getByRole('group', { name: 'Throws first' }).getByRole('button', { name: 'Ann' }).click();
  const game = await Game.open(page, () => button(page, `Start ${titleOf('connect')}`).click());
  await hurry(game);
  await expect(game.frame.getByText('GAME 1 · FIRST TO 1')).toBeVisible();
  await expect(game.frame.getByText('Test board', { exact: true })).toBeHidden();
  await game.expectUp(0);

  // Ann misses whenever she is up, looked at every 50 ms, so she never drops a counter and the
  // computer is left to win while the test just waits for the result.
  await game.frame.evaluate(() => setInterval(() => window.plixTurn?.()?.seat === 0 && window.onDart?.('MISS'), 50));
  await expect(game.frame.getByText('Ann 0 – 1 CPU Pro · first to 1')).toBeVisible({ timeout: 60_000 });
  await expect(game.frame.locator('.pl-result')).toHaveText(['1stCPU Pro1 game', '2ndAnn0 games']);
  expect(await game.record()).toMatchObject({
    game_key: 'connect',
    game_title: titleOf('connect'),
    players: [
      { name: 'Ann', placed: 2, score: 0 },
      { name: 'CPU Pro', placed: 1, score: 1 },
    ],
  });
});

test('on an upright phone, the pad scores and undoes, and a fixed dart wins the game', async ({ page }) => {
  await without3d(page);
  await page.setViewportSize(SCREENS.phone);
  await openApp(page);
  // Seats count from 0 here, so firstPick 1 lets Bob begin. A bestOf of 2 means first to two
  // games, not the better of two.
  const game = await launchGame(page, 'connect', ['Ann', 'Bob'], { bestOf: 2, firstPick: 1 });
  const pad = (name: string) => padKey(page, name).click();
  const [first = ''] = await columns(game.frame);
  // TREBLE holds for one number, so these keys enter a treble and then a single. UNDO, pressed
  // from the dartboard view, takes the single back and leaves Bob with the treble.
  for (const key of ['Keypad', 'TREBLE', first, first, 'Dartboard', 'UNDO', 'Keypad']) await pad(key);
  await expect(slots(game.frame, 'Bob')).toHaveText([`T${first}DOUBLE DROP`]);
  await pad(first);
  // Two counters from the treble and one from the single.
  await expect(game.frame.locator('.c4-disc')).toHaveCount(3);
  await expect(game.frame.getByText('AIM FOR A COLUMN · DART 3')).toBeInViewport({ ratio: 1 });

  await button(page, 'Undo / Fix').click();
  // The single is picked and turned into a treble. That makes 2 + 2 counters in one column, so the
  // corrected dart wins game 1 and game 2 begins.
  for (const name of [`S${first}`, 'TREBLE', first]) {
    await fixKey(page, name).click();
  }
  await expect(game.frame.getByText('GAME 2 · FIRST TO 2')).toBeVisible();
  await game.expectUp(0);
  await hurry(game);
  await winGame(game);
  await game.expectUp(1);
  await winGame(game);
  const record = await game.record();
  expect(record.players.map(({ score }) => score)).toEqual([1, 2]);
  // The corrected dart is recorded as the treble it became, and each game takes two darts. Bob,
  // Ann and Bob win in turn, which gives the score of 1 to 2.
  expect(record.darts.map(({ seat, multiplier }) => `${seat}×${multiplier}`).join(' ')).toBe('2×3 2×3 1×3 1×3 2×3 2×3');
  await game.frame.getByRole('button', { name: 'REMATCH' }).click();
  await game.expectUp(0);
});

test('online, two devices with one seed play the same match, and only a bull starts the next', async ({ context }) => {
  const join = async () => {
    const page = await context.newPage();
    await without3d(page);
    // The app throws the dart for a button.
    await page.addInitScript(() => (window.plixGoOn = () => true));
    return hostGame(
      page,
      'connect',
      ['Ann', 'Bob'],
      { autostart: false, bestOf: 3 },
      { globals: { plixOnlineSeed: 42 } },
    );
  };
  const games = [await join(), await join()] as const;
  const seen = [];
  for (const game of games) {
    await expect.poll(() => game.turn()).not.toBeNull();
    // A bull shuffles the column numbers. One is undone and thrown again here, and both devices
    // must still end up with the same numbers.
    await game.throw('BULL 25');
    await game.undo();
    await game.throw('25 MISS');
    // The three darts above pass game 1 to the other player, who wins it and, as starts alternate,
    // begins and wins game 2 as well. Games 3 and 4 go one each, so the match ends 3 to 1 after
    // four.
    for (let played = 0; played < 4; played++) {
      // The number is read anew for each game, because a column's number may have changed since
      // the last one.
      const number = (await game.turn())?.aim?.segment;
      await game.throw(`T${number} T${number}`);
    }
    const { darts, players } = await game.record();
    seen.push({ darts, players, columns: await columns(game.frame) });
  }
  // Three opening darts and two for each of four games make 11. The undone bull is not among them.
  expect(seen[0]?.darts).toHaveLength(11);
  expect(seen[1]).toEqual(seen[0]);

  const [game] = games;
  await game.frame.getByRole('button', { name: 'REMATCH' }).click();
  // Neither the button nor a 20 starts a match: the count of starts stays at one until the bull
  // below.
  await game.throw('S20');
  expect(await game.heard('plix:start')).toHaveLength(1);
  await game.throw('25');
  expect(await game.heard('plix:start')).toHaveLength(2);
});

test('on its own, the page is set up by hand and played on its test board', async ({ page }) => {
  await without3d(page);
  await page.goto(siteUrl(ALONE));
  const listed = await page.evaluate(() => Object.keys(window.plixProps?.schema ?? {}));
  expect(listed).toEqual(['wsUrl', 'showTestBoard', 'columnNumbers', 'oneDropPerTurn', 'sound']);
  // With fixed numbers, the 4 thrown below is sure to belong to a column.
  await page.evaluate(() => window.plixProps?.set({ columnNumbers: 'fixed' }));
  await page.getByPlaceholder('Yellow').fill(' <b>Cy</b>');
  for (const name of ['3 GAMES', '<B>CY</B>', 'DROP IN']) await button(page, name).click();
  await expect(page.getByText('GAME 1 · FIRST TO 3')).toBeVisible();

  const target = page.locator('.pg-target');
  const size = (await target.boundingBox())?.width ?? 0;
  // The drawn board scales with its box, so the point is worked out from the measured width. At
  // 400 px it lies about 94.5 px from the middle, inside the treble ring, as the T4 below
  // confirms.
  const { x, y } = pointAt((103 / 170) * 0.39 * size, angleOf(4));
  await target.click({ position: { x: size / 2 + x, y: size / 2 - y } });
  // A click without a position lands in the middle, which is the bull.
  await target.click();
  await expect(slots(page.mainFrame(), '<b>Cy</b>')).toHaveText(['T4DOUBLE DROP', 'BULLSHUFFLE']);
  for (const name of ['UNDO', 'MISS', 'HIDE BOARD']) await button(page, name).click();
  await expect(slots(page.mainFrame(), '<b>Cy</b>')).toHaveText(['T4DOUBLE DROP', 'MISS']);
  await expect(target).toBeHidden();
});

test('a scorer link delivers darts in every form, and comes back after a drop', async ({ page }) => {
  // Port 0 lets the system pick a free port, which can be read from the server once it listens.
  const server = new WebSocketServer({ host: '127.0.0.1', port: 0 });
  await once(server, 'listening');
  const send = (...frames: string[]) => {
    for (const socket of server.clients) for (const frame of frames) socket.send(frame);
  };
  const hangUp = () => {
    // The sockets are cut without a closing handshake, as when a connection drops.
    for (const socket of server.clients) socket.terminate();
  };
  try {
    await without3d(page);
    const query = `ws=ws://127.0.0.1:${(server.address() as AddressInfo).port}`;
    const game = await hostGame(page, 'connect', ['Ann', 'Bob'], {}, { query, globals: { plixOnlineSeed: 42 } });
    const link = game.frame.locator('.pg-link');
    await expect(link).toHaveText('Doza connected');
    // Seven messages give six darts, since T21 is no dart and is passed over. A bare 18 counts as
    // a single, and small letters are accepted.
    send('{"dart":"D20"}', '{"hit":"bull"}', 'T21', '18', '{"dart":{"segment":19,"multiplier":3}}', 'MISS', '"d1"');
    await expect.poll(() => counted(game)).toEqual(['D20', 'BULL', 'S18', 'T19', 'MISS', 'D1']);

    hangUp();
    await expect(link).toHaveText('Doza offline, retrying');
    await expect(link).toHaveText('Doza connected');
    send('{"number":5,"mult":"double"}');
    // The first six darts are those from before the drop. Just one may follow, so nothing was
    // delivered twice.
    await expect.poll(async () => (await counted(game)).slice(6)).toEqual(['D5']);

    await game.frame.evaluate(() => window.plixProps?.set({ wsUrl: 'ftp://scorer' }));
    await expect.poll(() => server.clients.size).toBe(0);
    await expect(link).toHaveText('Bad scorer URL');
  } finally {
    // This runs even when an expectation fails, so neither the sockets nor the port outlive the
    // test.
    hangUp();
    server.close();
  }
});

test('on the 3D board, a press on a column drops a counter that clacks, but not beside it or for the computer', async ({
  page,
}) => {
  await page.addInitScript(stopPainting);
  await page.addInitScript(() => {
    const { start } = OscillatorNode.prototype;
    // Notes the wave of each sound on the page's body before playing it as usual. It has to be a
    // plain function, as an arrow function would not get the oscillator as this.
    OscillatorNode.prototype.start = function (at) {
      document.body.dataset.wave = this.type;
      start.call(this, at);
    };
  });
  const game = await hostGame(page, 'connect', ['Ann', 'Bob'], { firstPick: 0 });
  // The flat board gives way once the 3D one is ready, which can take long on a slow machine.
  await expect(game.frame.locator('.c4-flat')).toHaveCount(0, { timeout: 60_000 });
  const numbers = await columns(game.frame);
  const { x = 0, y = 0, width = 0, height = 0 } = (await game.frame.locator('.c4-slot').boundingBox()) ?? {};
  // The slot's shape changes as play begins, and the board glides there.
  await expect(async () => {
    // Takes back what an earlier attempt may have dropped, so that a repeated press cannot leave
    // two counters.
    await game.undo();
    await page.mouse.click(x + 0.15 * width, y + height / 2);
    await expect(slots(game.frame, 'Ann')).toHaveText([`S${numbers[0]}DROP`], { timeout: 1000 });
  }).toPass();
  // This press is left of the board and the next one just under the upper edge of the slot, so
  // neither may drop a counter.
  await page.mouse.click(x - 20, y + height / 2);
  await page.mouse.click(x + width / 2, y + 5);
  await page.evaluate(() => Object.assign(window, { plixCpuTurn: () => true }));
  // The same spot dropped a counter before, but must not while the page says that the computer is
  // up.
  await page.mouse.click(x + 0.15 * width, y + height / 2);
  await page.evaluate(() => Object.assign(window, { plixCpuTurn: () => false }));
  // The middle of the board is the fourth of seven columns, hence index 3 below. Only this press
  // and the first one may show in the slots.
  await page.mouse.click(x + width / 2, y + height / 2);
  await expect(slots(game.frame, 'Ann')).toHaveText([`S${numbers[0]}DROP`, `S${numbers[3]}DROP`]);
  await expect(game.frame.locator('body')).toHaveAttribute('data-wave', 'square');
});
