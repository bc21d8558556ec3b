/*
 * Plays a career from its first screens through several matches, and compares what the app shows
 * with what it has stored. The helpers follow one another: begin sets a career up and ends on the
 * map, walkOn goes from there into a game, winLegs throws for both seats, and next or quit leads
 * out again. Each of them presses buttons of the screen the one before it left open, so their
 * order matters. The outcome is read back from the page's storage through saved.
 */
import type { Page } from '@playwright/test';
import type { CareerState } from '../src/career/state';
import { expect, Game, launchGame, openApp, test } from './kit';
import { button, storedJson } from './kit/app';

const SAVE = 'plix-career:player';

const career = (page: Page) => page.locator('#rir');
/**
 * The cast checks nothing when the tests run: stored JSON of another shape shows up in the
 * expectations further down, not here.
 */
const saved = (page: Page) => storedJson(page, SAVE) as Promise<CareerState>;

/** Quicker than the app lets a finger tap the same place again. */
const press = (page: Page, name: string | RegExp) => button(career(page), name).dispatchEvent('click');

async function begin(page: Page): Promise<void> {
  await button(page, 'Rud ir Izi').click();
  await page.getByRole('option', { name: 'Rud ir Izi', selected: true }).click();
  await button(page, 'Start your career').click();
  // The strings say which step a press passes, but the loop uses just their number, so another
  // step in the set-up needs another entry.
  for (const _ of ['mode', 'tier', 'name', 'nickname']) await press(page, 'Next');
  await press(page, 'Start my career');
  await press(page, 'Let’s go');
  for (const _ of ['Kai', 'Dave']) await press(page, 'Continue');
}

/** From the map, without the show. */
async function walkOn(page: Page): Promise<Game> {
  await press(page, 'Next match');
  await press(page, 'Walk on');
  return Game.open(page, () => press(page, 'Skip'));
}

/** The player wins the legs; the opponent's visits are typed before the computer can throw them. */
async function winLegs(game: Game, legs: number): Promise<void> {
  // A leg is counted when the visit takes all that remains. From 501 the visits are 180, 180 and
  // 141, and the third one, with rem at 141, raises the count.
  for (let leg = 0; leg < legs; ) {
    const { seat, rem = 501 } = (await game.turn()) ?? {};
    // With nobody up there is no visit to type, so a single dart is thrown and the loop asks
    // again.
    if (seat === undefined) await game.throw('S1');
    else if (seat === 1) await game.visit(26);
    else {
      await game.visit(Math.min(rem, 180));
      if (rem <= 180) leg++;
    }
  }
}

/** By the menu, which says where the match can be taken up again. */
async function quit(page: Page, place: string): Promise<void> {
  const question = page.locator('#ch-modal');
  await page.getByRole('button', { name: 'Menu' }).click();
  // Two buttons share this name: the one in the sheet opens the question, and the one inside the
  // question confirms it.
  await button(page.locator('#ch-sheet'), 'Quit game').click();
  await expect(question).toContainText(place);
  await button(question, 'Quit game').click();
  await expect(page.locator('#gover')).toBeHidden();
}

const next = (game: Game) => button(game.frame, /^CONTINUE/).click();

test.use({ contextOptions: { reducedMotion: 'reduce' } });

test('a match counts once, though the app was closed half-way, and nothing is lost to full storage', async ({
  page,
}) => {
  await openApp(page);
  await begin(page);
  const first = await walkOn(page);
  await winLegs(first, 1);
  await first.leave();
  // The match that was left stays, until a dart is thrown in the one begun again.
  await press(page, 'Start again');
  const again = await Game.open(page, () => press(page, 'Skip'));
  await again.leave();
  await expect(button(career(page), 'Resume')).toBeVisible();
  // A game that begins during the walk-on is not thrown out by its end.
  await press(page, 'Start again');
  const other = await launchGame(page, 'x01', ['Ann', 'Bob']);
  // A timeout of one millisecond asks about this very moment: Skip must be gone already once the
  // other game is open, not some time later.
  await expect(button(career(page), 'Skip')).toHaveCount(0, { timeout: 1 });
  await other.leave();

  // The career's code can't be had before the match is over.
  let refused = 0;
  await page.route('**/screens-*.js', (route) => {
    refused++;
    return route.abort();
  });
  await page.reload();
  await page.getByRole('button', { name: 'Recently Played' }).click();
  await page.getByRole('option', { name: 'Recently Played', selected: true }).click();
  const resumed = await Game.open(page, () => button(page, 'Resume').click());
  // Two legs are enough because the resumed match is the first one, left with a leg won. No dart
  // was thrown in those begun again, so 1 + 2 gives the 3 to 0 stored below.
  await winLegs(resumed, 2);
  const [result] = await resumed.heard('plix:career-result');
  // Had nothing been requested, the blocked route would prove nothing about a result that arrives
  // without the career's code.
  expect(refused).toBeGreaterThan(0);
  await page.unrouteAll();
  await next(resumed);
  await expect(career(page)).toContainText('Round 2 of 8');
  expect(await saved(page)).toMatchObject({ coins: 20, pending: null, matches: [{ won: true, legs: [3, 0] }] });

  await page.evaluate(() => {
    // The real method is kept for two uses: other keys are still written through it, and makeRoom
    // puts it back.
    const write = Storage.prototype.setItem;
    Storage.prototype.setItem = function (key, text) {
      if (key.startsWith('plix-career:')) throw new Error('full');
      write.call(this, key, text);
    };
    Reflect.set(window, 'makeRoom', () => (Storage.prototype.setItem = write));
  });
  const second = await walkOn(page);
  // The first match's result is sent once more from the second match's frame. It must not be
  // counted as the second's, nor add a third match or another 20 coins.
  await second.frame.evaluate((again) => parent.postMessage(again), result);
  await winLegs(second, 3);
  await next(second);
  await expect(career(page)).toContainText('WIN');
  await expect(career(page)).toContainText('+20 coins');
  await press(page, 'Continue');
  await expect(career(page)).toContainText('Round 3 of 8');
  await expect(career(page).getByRole('alert')).toContainText('couldn’t be saved');
  // The screen is at round 3 while the store still holds one match, so until a later write
  // succeeds the second win exists in the open page alone.
  expect((await saved(page)).matches).toHaveLength(1);
  await page.evaluate(() => Reflect.get(window, 'makeRoom')());
  await press(page, 'Shop');
  await press(page, /^Pub singalong/);
  // The win that could not be saved has now been written along with the rest: 20 + 20 coins and
  // both matches.
  expect(await saved(page)).toMatchObject({ coins: 40, matches: [{ won: true }, { won: true }] });
});

test('the next match is in view on a large tablet, held upright or on its side', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 1366 });
  await openApp(page);
  await begin(page);
  // A ratio of 1 asks for the whole button, not just an edge of it.
  await expect(button(career(page), 'Next match')).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 1366, height: 1024 });
  await expect(button(career(page), 'Next match')).toBeInViewport({ ratio: 1 });
});

test('what was won in one window shows in the other, and nothing there takes it back', async ({ page, context }) => {
  await openApp(page);
  await begin(page);
  const other = await context.newPage();
  await openApp(other);
  await button(other, 'Rud ir Izi').click();
  await other.getByRole('option', { name: 'Rud ir Izi', selected: true }).click();
  await button(other, 'Continue career').click();
  // This window now waits with the career as it was before the win, so anything it stored from
  // that old state would wipe the win out.
  await press(other, 'Next match');

  const match = await walkOn(page);
  await winLegs(match, 3);
  await next(match);
  await expect(career(other)).toContainText('Round 2 of 8');
  await press(other, 'Walk on');
  const second = await Game.open(other, () => press(other, 'Skip'));
  await second.leave();
  // What one window stores reaches the other a moment later.
  await expect.poll(() => saved(page)).toMatchObject({ coins: 20, pending: { round: 1 }, matches: [{ won: true }] });
});

test('a career’s match and an ordinary one are kept beside each other, each with its own darts', async ({ page }) => {
  await openApp(page);
  await begin(page);
  const match = await walkOn(page);
  await winLegs(match, 1);
  await quit(page, 'from its match card in your career');
  const other = await launchGame(page, 'x01', ['Ann', 'Bob']);
  await other.throw('T20 S5 S1');
  await quit(page, 'from “Recently Played” on Home');

  const resumed = await Game.open(page, () => press(page, 'Resume'));
  // One leg was won before quitting, so two more end the match. A leg takes three visits of three
  // darts, which makes 27 over three legs but only 18 over the two played here.
  await winLegs(resumed, 2);
  const { players, darts } = await resumed.record();
  expect(players[0]).toMatchObject({ name: 'Player', placed: 1 });
  // Of all three legs.
  expect(darts.filter(({ seat }) => seat === 1).length).toBeGreaterThanOrEqual(27);
  await next(resumed);
  await press(page, 'Continue');
  await press(page, 'Back');
  await page.keyboard.press('Escape');
  // Where the match's last button was tapped.
  await button(page, 'Recently Played').dispatchEvent('click');
  await page.getByRole('option', { name: 'Recently Played', selected: true }).click();
  const ordinary = await Game.open(page, () => button(page, 'Resume').click());
  // Ann's three darts ended her visit, so Bob is up with his full 501, untouched by the career
  // match played in between.
  expect(await ordinary.turn()).toMatchObject({ seat: 1, rem: 501 });
});
