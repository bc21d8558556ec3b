// The lab kit's page, played through Dazirererede.
import { expect, Game, GUEST, hostGame, launchGame, openApp, SCREENS, siteUrl, test } from './kit';
import { button, fixKey, openFix, padKey, stopClock } from './kit/app';
import { hurry, labState, stopPainting } from './kit/lab';
import { goTo, tile } from './kit/menus';

const KEY = 'dazirererede';
const PAGE = `games/lab/${KEY}/index.html`;
const FLAT = { query: 'flat' };
/**
 * A BULL pushes 5 here, so two of them reach the end of a track of 10.
 */
const SHORT = { track: 10, sweet: 'off' };
const SEVEN = ['Ann', 'Bob', 'Cy', 'Dee', 'Eve', 'Fay', 'Gus'];
const TV = 'Mozilla/5.0 (Linux; Android 9; AFTMM) AppleWebKit/537.36 Chrome/120 Safari/537.36';

const leaders = ({ frame }: Game) => frame.locator('#lk-v-b li');

test('on its own, a game is set up, played, undone and played again by hand', async ({ page }) => {
  // Opened without a host, so darts come from the page's own buttons and from window.onDart.
  await page.goto(siteUrl(`${PAGE}?flat`));
  await expect(page).toHaveTitle('Dazirererede · Plix Games');
  await expect(page.locator('#lk-tags span')).toHaveText(['PARTY', 'TEAMS', '2–12 PLAYERS', '12 MIN']);
  await page.locator('[data-f="__n"] [data-v="3"]').click();
  // The tag has to come out as plain text wherever the name is shown, which the later checks of
  // "<b>Ann" prove.
  await page.getByPlaceholder('Player 1').fill('<b>Ann');
  await page.keyboard.press('Enter');
  await page.locator('[data-f="track"] [data-v="10"]').press('Enter');
  await expect(page.locator('.lk-chip.on')).toHaveText(['3', 'Auto', '10', 'On', '2 rounds', '+2']);
  // Index 2 is the third player, who is on the red team with the first, as the result further down
  // shows.
  await expect(page.locator('.lk-name i').nth(2)).toHaveCSS('background-color', 'rgb(255, 75, 62)');

  await page.locator('#lk-help-s').click();
  await expect(page.locator('#lk-how li')).toHaveCount(6);
  // This dart only closes the help. It isn't kept for the game, whose first slot is still free for
  // the MISS.
  await page.evaluate(() => window.onDart?.('BULL'));
  await expect(page.locator('#lk-help')).toBeHidden();
  await page.locator('.lk-line').click();
  await page.keyboard.press('Enter');

  await expect(page.locator('#lk-who-n')).toHaveText('<b>Ann to throw');
  await expect(page.locator('#gc-top .lk-board text')).toHaveCount(3);
  await page.locator('#lk-miss').click();
  await expect(page.locator('#lk-slots .pl-slot')).toHaveText(['MISS', '•', '']);
  await expect(page.locator('.lk-tile')).toHaveText('CLEAN ✕○○0 · ·');
  await page.locator('#lk-undo').click();
  await expect(page.locator('#lk-slots .pl-slot')).toHaveText(['•', '', '']);

  // Installed only now, so the steps above ran in real time. From here runFor gets through nine
  // seconds of show at once.
  await page.clock.install();
  await page.evaluate(() => ['BULL', 'BULL'].map((dart) => window.onDart?.(dart)));
  await page.clock.runFor(9000);
  await expect(page.locator('#lk-v-k')).toHaveText('DAZIREREREDE · GATE SMASHED');
  // The parts are read without gaps: place 1, "RED team", the names up to "Player 3", then "10
  // push".
  await expect(page.locator('#lk-v-r .first')).toHaveText('1RED team<b>Ann, Player 310 push');
  await page.locator('#lk-new').click();
  // A new game goes back to the setup with the names kept, and its score starts from nothing.
  await expect(page.getByPlaceholder('Player 1')).toHaveValue('<b>Ann');
  await page.locator('#lk-start').click();
  await expect(page.locator('#lk-flat .gc-ram')).toHaveText('0');
});

test('a figure shrinks rather than lose a digit, and a name rather than a letter', async ({ page }) => {
  const game = await hostGame(page, KEY, ['Ann', 'Bob'], SHORT, FLAT);
  await expect(game.frame.locator('.lk-readout b')).toHaveText('0');
  for (const selector of ['.lk-readout b', '#lk-who-n']) {
    const text = game.frame.locator(selector);
    await text.evaluate((line) => {
      // The width is set in em and then frozen in pixels. Left in em it would shrink along with
      // the font, and the text would never come to fit.
      line.style.width = '5em';
      line.style.width = `${line.clientWidth}px`;
      line.append('20 1 18 4 13');
    });
    const overhang = () => text.evaluate((line) => line.scrollWidth - line.clientWidth);
    // Both widths are rounded to whole pixels, so a text that fits may still seem one too wide.
    await expect.poll(overhang).toBeLessThanOrEqual(1);
  }
});

test('a name that a narrow screen made smaller grows again with the screen', async ({ page }) => {
  await page.setViewportSize(SCREENS.sideways);
  // Christopher and the five names from Cy on make six players.
  const game = await hostGame(page, 'steal', ['Christopher', ...SEVEN.slice(2)], {}, FLAT);
  const name = game.frame.getByRole('listitem').getByText('Christopher', { exact: true });
  const sizePx = () => name.evaluate((line) => Number.parseFloat(getComputedStyle(line).fontSize));
  const before = await sizePx();
  await page.setViewportSize({ width: 390, height: 419 });
  await expect.poll(sizePx).toBeLessThan(before);
  await page.setViewportSize(SCREENS.sideways);
  // The very size from before has to come back, so the shrinking must start from the full size and
  // not from the last one.
  await expect.poll(sizePx).toBe(before);
});

test('a 2D view and its news keep between the bars, however many rows of players there are', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  // Six players, from Bob to Gus, so that their names need several rows on a narrow screen.
  const game = await hostGame(page, 'revo-vaz-izaz', SEVEN.slice(1), {}, FLAT);
  const { frame } = game;
  const edge = (selector: string, side: 'top' | 'bottom') =>
    frame.locator(selector).evaluate((element, at) => element.getBoundingClientRect()[at], side);
  await expect(frame.locator('.ll-stall')).toBeVisible();
  // Polled because the layout may still be settling after the stall first shows.
  await expect.poll(() => edge('.ll-stall', 'top')).toBeGreaterThan(await edge('#lk-pills', 'bottom'));
  await game.throw('T20');
  // Measured inside the page at the moment the banner has a height, since it may be gone by a
  // later call. The distance is wrapped in an object because a bare 0 would count as "not yet" and
  // wait on, while the object ends the wait whatever the distance is.
  const above = await frame.waitForFunction(() => {
    const [news, bar] = ['#lk-banner', '.lk-bot'].map((part) => document.querySelector(part)?.getBoundingClientRect());
    return bar && news?.height ? { px: bar.top - news.bottom } : null;
  });
  expect((await above.jsonValue())?.px).toBeGreaterThan(0);
});

test('a text that a small screen leaves out sends no banner over the header', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 420 });
  const game = await hostGame(page, 'didor-arozuriv', ['Ann', 'Bob'], {}, FLAT);
  await game.throw('T20 T20 T20');
  // A title without height is one the screen leaves out, so the wait goes on until a banner with a
  // visible title comes. Its top must then be below the header.
  const below = await game.frame.waitForFunction(() => {
    const [header, title] = ['.lk-who', '#lk-bn-t'].map((part) =>
      document.querySelector(part)?.getBoundingClientRect(),
    );
    return header && title?.height ? { px: title.top - header.bottom } : null;
  });
  expect((await below.jsonValue())?.px).toBeGreaterThan(0);
});

test('a press meant for the last visit’s button doesn’t end the next one', async ({ page }) => {
  await page.clock.install();
  const game = await hostGame(page, 'vuvir-32', ['Ann', 'Bob', 'Cy'], {}, FLAT);
  // From here on time passes only through runFor, so the moments of the presses are exact.
  await stopClock(page);
  await game.throw('MISS MISS MISS');
  const up = game.frame.locator('#lk-who-n');
  // Small steps, so that the start of Bob's visit is known to within 50 ms.
  while ((await up.textContent()) !== 'Bob to throw') await page.clock.runFor(50);
  const anchor = button(game.frame, /^DROP ANCHOR/);
  // A press about 1000 ms into the visit is ignored and Bob, seat 1 counted from 0, stays up. The
  // one about 600 ms later counts, and Cy is up.
  await page.clock.runFor(1000);
  await anchor.click();
  await game.expectUp(1);
  await page.clock.runFor(600);
  await anchor.click();
  await game.expectUp(2);
});

test('in the app, a game is on screen while its scene loads, and the leaderboard outlives the launch', async ({
  page,
}) => {
  let giveUp = () => {};
  // The promise runs its function at once, so giveUp is the real resolver before anything can call
  // it.
  const givenUp = new Promise<void>((resolve) => (giveUp = resolve));
  // Holds the request for the scene until giveUp is called and then fails it. In the second round
  // the promise is already settled, so the scene fails at once.
  await page.route('**/scene-*.js', (route) => givenUp.then(() => route.abort()));
  await openApp(page);
  // Ann wins the first game with two BULLs. In the second she misses three times and Bob's two
  // BULLs win. "1Ann2 games1 win" is place 1, Ann, 2 games and 1 win read without gaps.
  for (const [darts, standing] of [
    ['BULL BULL', ['1Ann1 game1 win', '2Bob1 game0 wins']],
    ['MISS MISS MISS BULL BULL', ['1Ann2 games1 win', '2Bob2 games1 win']],
  ] as const) {
    const game = await launchGame(page, KEY, ['Ann', 'Bob'], SHORT);
    await hurry(game);
    // In the first round the scene's request is still held here, so these checks show that the
    // game doesn't wait for it.
    await expect(game.frame.locator('#lk-setup')).toBeHidden();
    await expect(game.frame.locator('#lk-who-n')).toHaveText('Ann to throw');
    await game.throw(darts);
    giveUp();
    expect((await game.record()).darts).toHaveLength(darts.split(' ').length);
    // The gate is looked for in the 2D view, which has to carry the game once the scene has
    // failed.
    await expect(game.frame.locator('#lk-flat .gc-gate.down')).toHaveCount(1);
    await expect(leaders(game)).toHaveText([...standing]);
  }
});

test('from the menus, seven play in 3D with the pad, Fix a score and a computer seat', async ({ page }) => {
  await page.addInitScript(stopPainting);
  // Six guests from storage, so the computer added below takes seat 7.
  const lineup = SEVEN.slice(0, 6).map((name) => ({ t: 'guest', name }));
  await openApp(page, { stored: { ...GUEST, 'plix-lineup': JSON.stringify(lineup) } });
  await goTo(page, 'Games');
  await tile(page, 'Dazirererede').click();
  await page.getByRole('button', { name: '+ CPU' }).click();
  await button(page, 'Hard').click();
  await page.getByRole('group', { name: 'Track length' }).getByRole('button', { name: '20' }).click();
  await page.getByRole('group', { name: 'Sweet Spot' }).getByRole('button', { name: 'Off' }).click();
  const game = await Game.open(page, () => button(page, 'Start Dazirererede').click());
  await hurry(game);

  await padKey(page, 'BULL').click();
  await expect(game.frame.locator('.lk-readout b')).toHaveText('+5', { timeout: 30_000 });
  // The score falls from +5 to +1, so the fixed dart replaces the BULL and isn't added to it.
  await openFix(page);
  for (const name of ['BULL', '7']) await fixKey(page, name).click();
  await expect(game.frame.locator('.lk-readout b')).toHaveText('+1');

  // The fixed dart, these 20 and the computer's three make 24 darts, or 8 visits. With two teams
  // that is four rounds, so the fifth is next.
  await game.throw(Array(20).fill('MISS').join(' '));
  await expect.poll(() => labState(game), { timeout: 30_000 }).toMatchObject({ round: 5 });
  await game.frame.evaluate(() => ['BULL', 'BULL', 'BULL'].map((dart) => window.onDart?.(dart)));
  const { players, darts } = await game.record();
  // Seats in the record count from 1, so 7 is the computer, which threw one visit of its own.
  expect(darts.filter(({ seat }) => seat === 7)).toHaveLength(3);
  // Odd seats are one team and even seats the other, and team mates share a place.
  expect(players.map(({ placed }) => placed)).toEqual([1, 2, 1, 2, 1, 2, 1]);
  // Seven played but six are listed, as the computer gets no row.
  await expect(leaders(game)).toHaveCount(6);
  await expect(game.frame.locator('#lk-m canvas')).toBeVisible();
});

test('two apps on one online seed stay in step through an undo and a rematch', async ({ context }) => {
  const states = [];
  for (const page of [await context.newPage(), await context.newPage()]) {
    // It is the online start that sets the game going here, with autostart off.
    const online = { autostart: false, onlineStart: true, track: 10 };
    const game = await hostGame(page, KEY, SEVEN, online, { ...FLAT, globals: { plixOnlineSeed: 4242 } });
    await hurry(game);
    await game.throw('MISS MISS MISS MISS MISS MISS');
    await game.undo();
    await game.throw('MISS BULL BULL');
    const finished = await labState(game);
    // After an online game a rematch is offered, but no way back to a new setup.
    await expect(game.frame.locator('#lk-again')).toBeVisible();
    await expect(game.frame.locator('#lk-new')).toBeHidden();
    expect((await game.record()).players.map(({ placed }) => placed)).toEqual([2, 1, 2, 1, 2, 1, 2]);
    // A dart after the end starts the rematch, so the second state saved is no longer over.
    await game.throw('25');
    states.push([finished, await labState(game)]);
  }
  // Whole states are compared, so whatever the game draws by chance must come from the seed, in
  // the rematch too.
  expect(states[0]).toEqual(states[1]);
  expect(states[0]).toMatchObject([{ over: true }, { over: false }]);
});

// In real time: by a hurried clock every sound comes too late to be played.
test('sound follows the app’s switch', async ({ page }) => {
  const game = await hostGame(page, KEY, ['Ann', 'Bob'], SHORT, { ...FLAT, stored: { 'plix-sound': 'off' } });
  await game.frame.evaluate(() => {
    const { start } = OscillatorNode.prototype;
    // A plain function and not an arrow, because it needs the oscillator as its "this". The tones
    // are noted on the body, where the test can read them, and are still started.
    OscillatorNode.prototype.start = function (at) {
      document.body.dataset.tones = `${document.body.dataset.tones ?? ''}${this.type} `;
      start.call(this, at);
    };
  });
  const readout = game.frame.locator('.lk-readout b');
  await game.throw('S1');
  // Waits until the S1 has scored, or its sounds might only be due after the switch is on.
  await expect(readout).toHaveText('+1');
  await game.send({ type: 'plix:sound', on: true });
  await game.throw('MISS');
  // Both tones belong to the MISS. Any tone of the S1, thrown with the sound off, would make the
  // list longer.
  await expect(game.frame.locator('body')).toHaveAttribute('data-tones', 'triangle triangle ');
});

test('screenshot mode plays the demo on a fixed seed', async ({ page }) => {
  await page.clock.install();
  const states = [];
  for (const _ of ['first', 'second']) {
    await page.goto(siteUrl(`${PAGE}?flat&shot=game`));
    await expect(page.locator('#lk-play')).toBeVisible();
    // Enough pretended time for the demo to play several darts, and the same amount in both runs.
    await page.clock.runFor(14_000);
    states.push(await page.evaluate(() => window.plixLabDebug?.state()));
  }
  expect(states[0]).toEqual(states[1]);
  // Two equal runs could both have stood still or both have changed, so fixed values are checked
  // as well.
  expect(states[0]).toMatchObject({ push: [8, 6, 0, 0], cur: 1 });
});

test.describe('a TV', () => {
  test.use({ userAgent: TV, viewport: { width: 560, height: 340 } });

  // A TV shows the scene only when the query asks for it, and not for seven players even then.
  for (const [seats, query, scene] of [
    [2, '', false],
    [2, 'tv3d', true],
    [7, 'tv3d', false],
  ] as const) {
    test(`shows ${seats} players ${scene ? 'the scene' : 'the 2D view'} with "${query}"`, async ({ page }) => {
      await page.addInitScript(stopPainting);
      const game = await hostGame(page, KEY, SEVEN.slice(0, seats), {}, { query });
      expect(await game.frame.evaluate(() => window.plixLabDebug?.ready())).toBe(scene);
      // One check for both cases: with a scene, the 2D view must be hidden.
      await expect(game.frame.locator('#lk-flat')).toBeVisible({ visible: !scene });
    });
  }
});
