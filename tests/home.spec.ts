/*
 * Browser tests for the home screen: its carousel of sections, the rails of tiles inside them, the
 * figures bar, resuming a match and the news cards. The locators at the top find the front card,
 * the open section, a rail in it and the bar. openSection goes through expectAtRest, because a tap
 * on a card beside the front one brings it forward without opening it. The first tests run with
 * motion, while the group after them asks for reduced motion. Data comes from the test service, or
 * from page.route where a test needs an odd or delayed answer.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, Game, GUEST, launchGame, openApp, SCREENS } from './kit';
import { ANY_ORIGIN, button, storedJson } from './kit/app';
import { goTo } from './kit/menus';
import { choose, expectRingOn, steerTo } from './kit/remote';
import { openWithService, test } from './kit/service';

/**
 * Given to test.use, so the preference is set before a page in the group first loads.
 */
const STILL = { contextOptions: { reducedMotion: 'reduce' } } as const;

/**
 * The track repeats its cards, so a name can match several. The selected option is the one in
 * front.
 */
const frontCard = (page: Page) => page.getByRole('option', { selected: true });
const section = (page: Page) => page.locator('.z-screen');
const rail = (page: Page, name: string) => section(page).getByRole('region', { name, exact: true });
const statsBar = (page: Page) => page.locator('.z-bar');

/**
 * boundingBox gives null for an element that is not drawn. Throwing here names the target, where a
 * missing coordinate later would not.
 */
async function boxOf(target: Locator) {
  const box = await target.boundingBox();
  if (!box) throw new Error(`${target} is not drawn`);
  return box;
}

/**
 * The first click brings the card forward and the second opens it. The wait between them matters,
 * since the second goes to whichever card is in front by then.
 */
async function openSection(page: Page, name: string): Promise<void> {
  await button(page, name).click();
  await expectAtRest(page, name);
  await frontCard(page).click();
  await expect(section(page)).toHaveAccessibleName(name);
}

/** The section's card stands in the middle of the screen, with a whole set of cards on either side. */
async function expectAtRest(page: Page, name: string): Promise<void> {
  // Polled in the page until all three values fit. A set has five cards, so index 7 is the third
  // card of copy 1, while copy 0 or 2 means the track has yet to wrap round. With no card selected
  // the index is -1, which keeps the poll waiting.
  const front = () =>
    page.getByRole('listbox').evaluate((track) => {
      const cards = [...track.querySelectorAll('button')];
      const index = cards.findIndex((card) => card.ariaSelected === 'true');
      // Compares the horizontal middles of card and track. Less than 3 pixels apart counts as
      // centred, which leaves room for rounding.
      const [card = 0, whole = 0] = [cards[index], track].map((element) => {
        const box = element?.getBoundingClientRect();
        return box && box.left + box.width / 2;
      });
      return { name: cards[index]?.ariaLabel, copy: Math.floor(index / 5), centred: Math.abs(card - whole) < 3 };
    });
  await expect.poll(front).toEqual({ name, copy: 1, centred: true });
}

for (const name of ['phone', 'sideways', 'tv'] as const) {
  test.describe(`on a ${name} screen`, () => {
    test.use({ viewport: SCREENS[name], hasTouch: true });

    test('the carousel goes round and round, but never moves under a finger', async ({ page }) => {
      await openApp(page, { query: 'lowpower' });
      await expectAtRest(page, 'Arcade Games');
      const card = await boxOf(frontCard(page));
      // Playwright's touchscreen can only tap, so a drag that is held goes through a Chromium
      // debugging session.
      const input = await page.context().newCDPSession(page);
      // Shares are fractions of the front card's width where it stood at the start, so 0.2 to 0.8
      // drags 0.6 of a card to the right. touchEnd gets no shares, because the protocol wants no
      // points with it.
      const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...shares: number[]) =>
        input.send('Input.dispatchTouchEvent', {
          type,
          touchPoints: shares.map((share) => ({ x: card.x + card.width * share, y: card.y + card.height / 2 })),
        });
      const scrolled = () => page.getByRole('listbox').evaluate((track) => track.scrollLeft);

      // A touch scrolls only what has been painted.
      await page.screenshot();
      await touch('touchStart', 0.2);
      // A busy browser drops a move now and then, so the drag is long enough to spare one.
      for (const share of [0.3, 0.4, 0.5, 0.6, 0.7, 0.8]) await touch('touchMove', share);
      // Dragging right brings in the card before Arcade Games while the finger is still down.
      await expect(frontCard(page)).toHaveAccessibleName('Rud ir Izi');
      await page.screenshot();
      const held = await scrolled();
      // Longer than settling and wrapping take together.
      await page.waitForTimeout(500);
      // Turning reduced motion on and off makes the page react under the resting finger, and the
      // class shows that it noticed. The scroll position must come out exactly the same.
      await page.emulateMedia({ reducedMotion: 'reduce' });
      await expect(page.locator('.reduced-motion')).toBeVisible();
      await page.emulateMedia({ reducedMotion: 'no-preference' });
      expect(await scrolled()).toBe(held);
      await touch('touchEnd');
      await expectAtRest(page, 'Rud ir Izi');

      // 1.08 widths is just past the right edge of the front card, so the tap lands on its
      // neighbour. That one comes forward, and no section opens.
      await page.touchscreen.tap(card.x + card.width * 1.08, card.y + card.height / 2);
      await expectAtRest(page, 'Arcade Games');
      await expect(section(page)).toBeHidden();
      // A new size moves the middle of the screen, and the front card has to find it again.
      await page.setViewportSize({ width: 820, height: 1180 });
      await expectAtRest(page, 'Arcade Games');
    });
  });
}

test('a section flies open, filters its rails and starts a drill for a player who is not seated', async ({ page }) => {
  // An init script runs in every frame, so the game's frame keeps the roster it is sent and the
  // test can read it there later.
  await page.addInitScript(() =>
    addEventListener(
      'message',
      ({ data }) => data.type === 'plix:roster' && Reflect.set(window, 'seated', data.players),
    ),
  );
  await openApp(page, {
    query: 'lowpower',
    stored: { ...GUEST, 'plix-lineup': '[{"t":"cpu","cpu":"pro","name":"CPU Pro"}]' },
  });
  await page.getByRole('button', { name: 'Level 1, 0% to the next' }).click();
  await expect(section(page)).toContainText('Take the Level Test to set it');
  await page.getByRole('tab', { name: 'Doubles' }).click();
  await expect(rail(page, 'Scoring')).toBeHidden();

  const doubles = rail(page, 'Doubles');
  const caption = doubles.locator('.z-caption');
  // The runner's own click would first scroll the tile into the frame, where a tap plays it.
  await button(page, 'Doubles Lockdown').hover();
  // Measured after the hover has brought the rail into view, because neither boundingBox nor a
  // mouse click scrolls anything.
  const third = await boxOf(button(page, 'Big Doubles'));
  await page.mouse.click(third.x + third.width / 2, third.y + third.height / 2);
  await expect(caption).toContainText('Big Doubles');
  await expect(page.locator('#gover')).toBeHidden();
  // The tap brought Big Doubles forward without starting it, so one step back is Bob’s 27.
  await doubles.getByRole('button', { name: 'Previous' }).click();
  await expect(caption).toContainText('Bob’s 27');
  await page.getByRole('tab', { name: 'Other' }).click();
  await page.getByRole('tab', { name: 'All' }).click();
  const drill = await Game.open(page, () => button(page, 'Bob’s 27').click());
  await expect(drill.frame.getByRole('heading', { name: 'Bob’s 27' })).toBeVisible();
  // The saved line-up holds just a computer player, yet the drill must get the person.
  // toMatchObject compares the array's length too, so nobody else may be seated.
  expect(await drill.frame.evaluate(() => Reflect.get(window, 'seated'))).toMatchObject([{ name: 'Player 1' }]);
  await drill.leave();

  await button(page, 'Back').click();
  await expect(frontCard(page)).toBeFocused();
  await expectAtRest(page, 'Training Zone');
});

test.describe('without motion', () => {
  test.use(STILL);

  test('the arcade leads with a game that plays, and the career begins in the mode chosen', async ({ page }) => {
    await openApp(page);
    await openSection(page, 'Arcade Games');
    await section(page).locator('.z-tile').first().click();
    await page.getByRole('dialog', { name: 'Add players' }).getByRole('button', { name: 'Close' }).click();
    await expect(page.getByRole('dialog', { name: 'Add players' })).toBeHidden();
    await goTo(page, 'Home');
    await expect(section(page)).toBeHidden();
    await openSection(page, 'Rud ir Izi');
    await page.getByRole('button', { name: /^Real Career/ }).click();
    await expect(page.getByRole('heading', { name: 'How do you want to play?' })).toBeVisible();
    // The mode tapped in the section must arrive already pressed on the page that asks for it.
    await expect(page.getByRole('button', { name: /^Real Career/, pressed: true })).toBeVisible();
  });

  test('the remote steps past the last card, into a section and back to its card', async ({ page }) => {
    await page.setViewportSize(SCREENS.tv);
    await openApp(page);
    await steerTo(frontCard(page));
    // Arcade Games is in front at first, so stepping left crosses the edge of the set and goes on
    // from its other end.
    for (const name of ['Rud ir Izi', 'Training Zone']) {
      await page.keyboard.press('ArrowLeft');
      await expectAtRest(page, name);
    }
    await page.keyboard.press('Enter');
    await steerTo(button(page, 'Power Play'));
    await page.keyboard.press('ArrowRight');
    await expect(rail(page, 'Scoring').locator('.z-caption')).toContainText('Alternative Targets');
    // An earlier tile is out of sight, and the side menu nearer.
    await steerTo(button(page, 'Doubles Lockdown'));
    // Two steps reach the end of the rail. The third press to the right must leave the ring on Big
    // Doubles and not send it elsewhere.
    for (const [key, drill] of [
      ['ArrowRight', 'Bob’s 27'],
      ['ArrowRight', 'Big Doubles'],
      ['ArrowRight', 'Big Doubles'],
      ['ArrowLeft', 'Bob’s 27'],
      ['ArrowLeft', 'Doubles Lockdown'],
    ] as const) {
      await page.keyboard.press(key);
      await expectRingOn(button(page, drill));
      await expect(rail(page, 'Doubles').locator('.z-caption')).toContainText(drill);
    }
    await page.keyboard.press('Escape');
    // Focus has to be back on the card, or the Enter that follows would not open the section
    // again.
    await expect(frontCard(page)).toBeFocused();
    await page.keyboard.press('Enter');
    await Game.open(page, () => choose(button(page, 'Take it')));
  });

  test('a finished game shows in the figures as soon as the service has it', async ({ page, service }) => {
    const ann = service.signIn('ann@example.com', 'Ann Lee');
    let letUploadThrough = () => {};
    // A promise runs its function at once, so letUploadThrough is the real release before a
    // request can arrive. Until it is called, requests to /api/session wait.
    const held = new Promise<void>((resolve) => (letUploadThrough = resolve));
    await page.route('**/api/session', (route) => held.then(() => route.continue()));
    await openWithService(page, service, { 'plix-account': ann });
    await expect(statsBar(page)).toContainText(/, AnnReady to throw\?.*no games yet/);

    const roster = [{ name: 'Ann Lee', player_id: ann.player.id }, 'Bob'];
    const game = await launchGame(page, 'x01', roster, { x01: 301, title: '301', legs: 1, inn: 'Straight' });
    // Ann takes 180, then 121 with T20 T11 D14. That is 301 in six darts, an average of 301 / 6 ×
    // 3 = 150.5, with one 180 and a best checkout of 121, as the bar and the profile must show.
    await game.throw('T20 T20 T20 S1 S1 S1 T20 T11 D14');
    await game.record();
    await game.leave();
    // Released after the game has been left, so the bar has to pick up the figures while it is
    // already on the screen.
    letUploadThrough();
    await expect(statsBar(page)).toContainText(/150\.5steady.*100%Checkout1180s.*1–0Last 1.*1 day/);
    await openSection(page, 'Recently Played');
    await expect(rail(page, 'Recently played')).toContainText('301Won · Just now');
    await goTo(page, 'Profile');
    await expect(page.getByRole('main')).toContainText(/Best 121.*6darts · 501.*Wv Bob301 · Today1–0/);

    await button(page, 'Sign out').click();
    await expect(statsBar(page)).toContainText('not kept for guestsSign up to track your form');
  });

  test('a match against the computer is offered at once, and resumes after a reload', async ({ page }) => {
    await openApp(page);
    const left = await launchGame(page, 'x01', ['Ann', { name: 'CPU Pro', cpu: 'pro' }], { title: '501' });
    await left.throw('T20 T20');
    await left.leave();
    await expect(page.getByRole('option', { name: 'Recently Played' }).first()).toContainText('1 recent');

    // Another line-up is saved before the reload. The match to resume must still show its own
    // players, Ann and CPU Pro, and not Cy and Di.
    await page.evaluate(() => localStorage.setItem('plix-x01-roster', '[{"name":"Cy"},{"name":"Di"}]'));
    await page.reload();
    await openSection(page, 'Recently Played');
    await expect(rail(page, 'Recently played')).toContainText('501 · Ann v CPU ProIn progress');
    const resumed = await Game.open(page, () => button(page, 'Resume').click());
    // 501 - 120 = 381, with one dart left in Ann's visit. Her S1 ends it, and a dart from seat 2
    // proves that the computer still plays after the resume.
    await resumed.expectUp(0, 381);
    await resumed.throw('S1');
    await expect.poll(async () => (await resumed.heard('plix:dart')).some(({ seat }) => seat === 2)).toBe(true);
  });

  test('bad values from the service or the device cost only themselves', async ({ page, service }) => {
    const good = { game_sessions: { game_key: 'x01' }, darts: 3, points: 45, created_at: 'some day', stats: 7 };
    // Just the last row can be counted: 45 points with 3 darts make the 45.0 expected in the bar.
    // Its unreadable date and wrong stats must not cost it that.
    const recent = [null, { game_sessions: 'x01' }, { game_sessions: { game_key: {} }, darts: 'many' }, good];
    const json = { player: { name: ['Ann'] }, stats: { games_played: '2', total_points: -9 }, games: [3], recent };
    await page.route('**/api/player?*', (route) => route.fulfill({ json, headers: ANY_ORIGIN }));
    // The stored values have the wrong types inside or, like the live match, break off in the
    // middle of the JSON.
    await openWithService(page, service, {
      'plix-account': service.signIn('ann@example.com', 'Ann'),
      'plix-practice-log': [null, { game: 'lockdown', at: 'now', pct: 'half' }],
      'plix-practice-pb': { climb: 'high' },
      'plix-skill': { level: 'top' },
      'plix-x01-live': '{"at":',
    });
    const main = page.getByRole('main');
    const nonsense = /NaN|undefined|null|object|Invalid/;
    // Waiting for 45.0 puts the service's answer on the page before the search for nonsense, which
    // would also pass on a page still empty.
    await expect(statsBar(page)).toContainText('45.0');
    for (const name of ['Recently Played', 'Training Zone']) {
      await openSection(page, name);
      await expect(main).not.toContainText(nonsense);
      await goTo(page, 'Home');
    }
    await goTo(page, 'Profile');
    // The count came as the text '2' and is still shown, while the negative points beside it must
    // leave no trace of nonsense.
    await expect(main).toContainText('2 games');
    await expect(main).not.toContainText(nonsense);
  });

  test('news cards act, stay dismissed and outlast the feed', async ({ page, service }) => {
    const banners = [
      null,
      { id: 'old', title: 'Shanghai night', action: 'game:shanghai-classic' },
      { title: '<b>Figures</b>', text: ['lost'], button: 'See', action: 'screen:profile' },
      { title: 'New rules', button: 'Play', action: 'game:shanghai-classic' },
      { title: 'Fourth', button: 'Nothing' },
    ];
    // Answered once. After the reload the address leads to no feed, so the cards must come from
    // what the page has kept.
    await page.route('**/app-news.json?*', (route) => route.fulfill({ json: { banners }, headers: ANY_ORIGIN }), {
      times: 1,
    });
    await openApp(page, { query: 'oldhome', globals: { PLIX_SITE: `${service.origin}/gone` } });
    const cards = page.getByRole('article');
    // The null entry is skipped and three cards are drawn, so Fourth has to wait. Tags in a title
    // appear as plain text, and a text that is a list is left out.
    await expect(cards).toHaveText(['Shanghai night', '<b>Figures</b>See', 'New rulesPlay']);
    await button(page, 'Hide').click();
    // The hidden card has an action of its own. Hide must not set it off, so the screen is still
    // home.
    expect(await page.evaluate(() => window.plixScreen?.())).toBe('home');
    expect(await storedJson(page, 'plix-news-hidden')).toEqual(['old']);

    await page.reload();
    // With the first card gone, Fourth moves up. Its button is not drawn, as it has no action to
    // carry out.
    await expect(cards).toHaveText(['<b>Figures</b>See', 'New rulesPlay', 'Fourth']);
    await cards.first().click();
    await expect(page.getByText('FAVOURITE GAMES')).toBeVisible();
    await goTo(page, 'Home');
    await cards.nth(1).click();
    await expect(button(page, 'Start Shanghai')).toBeVisible();
  });
});
