/*
 * Plays the practice drills on their screens, by hand or with a test board, and compares what is
 * read there with the tables of goes and with what the app stores. openHub gives most tests a page
 * whose clock stands still, so a timed change comes only when a test moves the clock.
 * playEveryDrill feeds the same scripts to two ways of entering a dart: taps on the buttons, or
 * throwerAt, which throws at the board and waits until the drill's state has changed.
 */
import type { Page } from '@playwright/test';
import { DAY_MS } from '../src/common/calendar';
import type { PracticeLogEntry } from '../src/common/practice-store';
import { startTestBoard, type TestBoard } from './board/test-board';
import { DrillsPage, END_DELAY_MS, matching } from './drills/drills-page';
import { blank, GOES, MOMENTS } from './drills/goes';
import { expect, GUEST, hostGame, launchGame, openApp, SCREENS, test } from './kit';
import { button, nextFrame, stopClock, storedJson } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard, pullDarts } from './kit/board';
import { MOMENT_MS } from './kit/remote';

const LONG_TEST_MS = 600_000;
/**
 * GOES plays Bull Run until three visits fall short; without this setting it runs on a five-minute
 * clock.
 */
const THREE_LIVES = { 'plix-practice-opts': '{"bullEnd":"lives"}' };

test.use({ contextOptions: { reducedMotion: 'reduce' } });

/** Pulling darts skips the page's time on, so the board's heartbeat has to keep up. */
const boardTest = test.extend<{ board: TestBoard }>({
  // biome-ignore lint/correctness/noEmptyPattern: a fixture names what it needs in this pattern
  board: async ({}, use) => {
    const board = await startTestBoard({ speed: 500 });
    await use(board);
    await board.close();
  },
});

/** Time then stands still until the test moves it. */
async function openHub(page: Page, stored: Record<string, string> = {}, board?: TestBoard) {
  // The clock has to be in place before the app sets its first timer. It runs on until stopClock,
  // so loading and launching are not held up.
  await page.clock.install();
  await openApp(page, { stored: { ...(board ? BOARD_OWNER : GUEST), ...stored } });
  const game = await launchGame(page, 'practice-hub', ['Ann']);
  await stopClock(page);
  if (board) await linkBoard(page, board);
  return { game, drills: new DrillsPage(game.frame) };
}

/**
 * A log that was never written reads as an empty one, so a test expecting [] passes in both cases.
 */
const log = async (page: Page) => ((await storedJson(page, 'plix-practice-log')) ?? []) as PracticeLogEntry[];

/** Throws at the board, and pulls the darts after each visit. */
const throwerAt = (board: TestBoard, drills: DrillsPage) => async (word: string) => {
  const before = await drills.go();
  if (word === '>') await drills.tap(word);
  else board.throw(word);
  await expect.poll(() => drills.go(), { intervals: [5] }).not.toEqual(before);
  const { inVisit, over } = await drills.go();
  // The last visit's darts stay in, because pulling them moves the clock on and could bring the
  // end screen before the last phase is read. playEveryDrill pulls them afterwards.
  if (over) return;
  const page = drills.frame.page();
  if (inVisit === 0) await pullDarts(page, board);
  // An undone dart puts the board's count ahead of the visit, until the app restarts it.
  while (board.count === 3) await page.clock.fastForward(50).then(() => boardSettled(page, board));
};

/** Every drill from its tile to its end screen and back, turning the phone between one and the next. */
async function playEveryDrill(page: Page, board?: TestBoard): Promise<void> {
  const { drills } = await openHub(page, THREE_LIVES, board);
  // The keys change with the target, and a tap at once on the same spot would be taken for a double tap.
  const tapInTime = async (word: string) => {
    await nextFrame(page);
    await page.clock.fastForward(500);
    await drills.tap(word);
  };
  const enter = board ? throwerAt(board, drills) : tapInTime;
  for (const [index, { name, setUp = [], phases, end, best }] of Object.values(GOES).entries()) {
    await test.step(name, async () => {
      // By hand the first drill gets the phone upright, on the board sideways, so the two tests
      // together show each drill both ways.
      await page.setViewportSize((index + Number(!board)) % 2 ? SCREENS.phone : SCREENS.sideways);
      await drills.open(name);
      for (const choice of setUp) await drills.button(choice).click();
      await expect(drills.frame.locator('.drill-board')).toHaveText(board ? 'BOARD 1 · AUTO' : 'BY HAND');

      const fresh = await drills.read();
      // Just one word is played, for the single Undo below to take back. So a first script has to
      // start with a plain shot: a leading space would give an empty word and no dart, and TRY can
      // stand for several.
      await drills.play(phases[0]?.[0].split(' ')[0] ?? '', enter);
      expect(await drills.read()).not.toEqual(fresh);
      await drills.press('Undo');
      // The board won't tell of that dart again.
      await drills.expectToRead(board ? { ...fresh, keys: /MISS$|^the number pad$/ } : fresh);

      for (const [script, reading] of phases) {
        await page.clock.fastForward(1000);
        await drills.play(script, enter);
        await drills.expectToRead(board ? { ...reading, keys: 'Undo Miss Next visit' } : reading);
      }
      // No script step skips time after the last dart, so the last phase was still on screen to be
      // read; endScreen now skips the delay.
      expect(await drills.endScreen()).toEqual(matching(end));
      if (board) await pullDarts(page, board);
      await drills.backToHub();
      await expect(drills.tile(name).locator('.hub-best')).toHaveText(best);
    });
  }
  expect((await log(page)).map(({ game }) => game)).toEqual(Object.keys(GOES));
  // The darts of all goes, as their end screens count them: 22 + 32 + 7 + 11 + 36 + 35 + 6 + 10 +
  // 11 + 7 + 11 + 13 + 32 + 46. Adding or taking away a dart in GOES changes this sum.
  expect(await storedJson(page, 'plix-practice-total')).toBe(279);
  // From the Level Test: 60 and a Triple Crown of 100 on the 10s, twenty doubles at 50, and 25 for
  // the outer bull.
  expect(await storedJson(page, 'plix-skill')).toMatchObject({ level: 8, score: 1185 });
  // Bests are kept per settings, which are part of these keys. The tiles of these three still say
  // "No best yet" afterwards, so the hub cannot show that they were stored.
  expect(await storedJson(page, 'plix-practice-pb')).toMatchObject({
    'lockdown-3-1': { value: 22 },
    'highscore-15': { value: 200 },
    'target99-16-33-doubles': { value: 1 },
  });
  // Thirteen bests in fourteen goes, as the bust in Bob’s 27 sets none.
  await expect(drills.frame.locator('.hub-week')).toHaveText(/279practice darts · 14 sessions · 13 personal bests/);
}

test('every drill is played through by hand', ({ page }) => {
  test.setTimeout(LONG_TEST_MS);
  return playEveryDrill(page);
});

boardTest('every drill is played through on the board', ({ page, board }) => {
  test.setTimeout(LONG_TEST_MS);
  return playEveryDrill(page, board);
});

for (const [key, settings, shots, reading] of MOMENTS) {
  test(`${key} at ${JSON.stringify(settings)} has its own words`, async ({ page }) => {
    const game = await hostGame(page, key, ['Ann'], {}, { stored: { 'plix-practice-opts': JSON.stringify(settings) } });
    await game.throw(shots);
    await new DrillsPage(game.frame).expectToRead(reading);
  });
}

test('an undone dart takes its banner with it', async ({ page }) => {
  await page.clock.install();
  const game = await hostGame(page, 'bigdoubles', ['Ann']);
  // With time stopped the banner cannot run out by itself, so its going is the undo's doing.
  await stopClock(page);
  const banners = game.frame.locator('.drill-banners');
  await game.throw('D4');
  await nextFrame(page);
  await expect(banners).toHaveText(/^FREE DARTS/);
  expect(await game.undo()).toBe(true);
  await nextFrame(page);
  await expect(banners).toHaveText('');
});

// Power Play's loading visit makes 1 + 2 + 3 = 6, and the next visit opens at 0. In Checkout Climb
// two T20s from 121 leave 1, which no double can finish, so the visit scores 0 and not 120.
for (const [key, visit, told, then] of [
  ['powerplay', 'S7 D7 T7', 'MULTIPLIER ×6', 'SCORED 0'],
  ['climb', 'T20 T20', 'SCORED 0', 'SCORED 0'],
] as const) {
  test(`${key}: a visit’s figure stays as long as its darts`, async ({ page }) => {
    await page.clock.install();
    const game = await hostGame(page, key, ['Ann']);
    await stopClock(page);
    const figure = game.frame.locator('.drill-visit-figure');
    await game.throw(visit);
    await nextFrame(page);
    await expect(figure).toHaveText(told);
    await page.clock.fastForward(2000);
    await nextFrame(page);
    await expect(figure).toHaveText(then);
  });
}

boardTest('the board’s next visit counts in full after a go is dropped with darts in it', async ({ page, board }) => {
  const { drills } = await openHub(page, {}, board);
  await drills.open('Checkout Climb');
  const fromMenu = (name: string) => async () => {
    await drills.button('Menu').click();
    await drills.button(name).click();
  };
  const leaveAndReturn = async () => {
    await drills.button('Close').click();
    await drills.backToHub('Leave');
    await drills.open('Checkout Climb');
  };
  for (const drop of [fromMenu('Restart'), fromMenu('9 · easier'), leaveAndReturn]) {
    board.throw('S1 S1');
    await drills.expectToRead({ visit: '1 1 SCORED 2' });
    await drop();
    await expect(page.locator('#gremove')).toBeVisible();
    await pullDarts(page, board);
    // Three S5s take 121 down to 106 only if all of them count; with the two dropped darts still
    // in the visit, the first S5 would fill it.
    await drills.play('S5 S5 S5', throwerAt(board, drills));
    await drills.expectToRead({ card: /^CHECK OUT 106 / });
    await fromMenu('Restart')();
  }
  expect(await log(page)).toEqual([]);
});

boardTest('a visit’s last dart can be undone while the darts are still in', async ({ page, board }) => {
  const { drills } = await openHub(page, {}, board);
  await drills.open('Bob’s 27');
  board.throw('S1 S1 D1');
  // A trial click makes Playwright's checks, such as whether the button is covered, but presses
  // nothing, so the dart is still there to be undone at the next size.
  for (const screen of Object.values(SCREENS)) {
    await page.setViewportSize(screen);
    await expect(page.locator('#gremove')).toBeVisible();
    await drills.button('Undo').click({ trial: true });
  }
  await drills.button('Undo').click();
  await drills.expectToRead({ visit: '1 1 SCORE 27' });
});

boardTest('the buttons follow the board, unless the player scores by hand', async ({ page, board }) => {
  const { drills } = await openHub(page, BOARD_OWNER);
  await drills.open('Bob’s 27');
  await drills.expectToRead({ keys: 'HIT D1 MISS' });
  await drills.button('Menu').click();
  const byHand = drills.frame.getByRole('switch', { name: 'Score by hand' });
  await expect(byHand).toBeChecked();
  await expect(byHand).toBeDisabled();
  await linkBoard(page, board);
  await page.clock.fastForward(1500);
  await drills.expectToRead({ keys: 'Undo Miss Next visit' });
  await expect(byHand).not.toBeChecked();
  await byHand.click();
  await expect(byHand).toBeChecked();
  await drills.expectToRead({ keys: 'HIT D1 MISS' });
  await expect(drills.frame.locator('.drill-board')).toHaveText('BOARD 1 · AUTO');
});

test('the Bull Run clock waits for a dart, runs out once, and the recorded go stays as it is', async ({ page }) => {
  const { drills, game } = await openHub(page);
  const clock = drills.frame.locator('.drill-clock');
  await drills.open('Bull Run');
  await page.clock.fastForward('10:00');
  await expect(clock).toHaveText('05:00');
  await drills.play('BULL > 25');
  await page.clock.fastForward('04:31');
  await expect(clock).toHaveText('00:29');
  await expect(clock).toHaveClass(/warning/);
  // The 25 stands in a visit that was never closed, so it counts as a dart but adds nothing to the
  // streak of 50.
  await page.clock.fastForward('00:29');
  expect(await drills.endScreen()).toMatch(/^TIME UP · BEST STREAK 50 /);

  expect(await game.undo()).toBe(false);
  // Each timer due on the way fires, so a second ending would add a second entry, and the log has
  // to match in length too.
  await page.clock.runFor(2 * END_DELAY_MS);
  expect(await log(page)).toMatchObject([{ game: 'bullrun', darts: 2, result: 50 }]);
  await drills.button('Go again').click();
  await expect(clock).toHaveText('05:00');
});

test('the Pairs clock runs from the first dart to the last, and on again when that is undone', async ({ page }) => {
  const { drills } = await openHub(page, { 'plix-practice-pb': '{"pairs":{"value":60000,"at":1}}' });
  const expectAfter = async (wait: string | number, time: string) => {
    await page.clock.fastForward(wait);
    await expect(drills.frame.locator('.drill-clock')).toHaveText(time);
  };
  await drills.open('Pairs');
  await expectAfter('01:00', '00:00');
  await drills.play('S20');
  await expectAfter('01:05', '01:05');
  // These are 35 darts, which with the one before make the 36 of the whole go.
  await drills.play(`${'S20 '.repeat(5)} ${[19, 18, 17, 16, 15].map((n) => `S${n} `.repeat(6)).join('')}`);
  await expectAfter(END_DELAY_MS - 1, '01:05');
  await drills.press('Undo');
  // Once the last dart is undone, the wait after it counts as well: 65 s + 0.699 s + 10 s is
  // 75.699 s, shown as 01:16. Had the clock stood still meanwhile, it would read 01:15.
  await expectAfter('00:10', '01:16');
  expect(await log(page)).toEqual([]);
  await drills.play('S15');
  expect(await drills.endScreen()).toMatch(/^ALL SIX CLEARED 01:16 Personal best: 01:00 /);
});

test('a go is asked about while it runs, and kept when it is left in the moment after its end', async ({ page }) => {
  const { drills } = await openHub(page);
  await drills.open('Bob’s 27');
  // Four blank visits take 2, 4, 6 and 8 off 27 and leave 7, so the go still runs. A fifth takes
  // off 10 and ends it at −3.
  await drills.play(blank(4));
  const question = drills.frame.getByRole('dialog', { name: 'Leave Bob’s 27?' });
  await drills.button('Close').click();
  await expect(question).toBeVisible();
  await drills.button('Keep going').click();
  await page.keyboard.press('Escape');
  await expect(question).toBeVisible();
  await page.clock.runFor(MOMENT_MS);
  await page.keyboard.press('Escape');
  await expect(question).toBeHidden();
  await page.clock.runFor(MOMENT_MS);
  await drills.play(blank(1));
  // The clock has not been moved since the go ended, so this is before the end screen, and Close
  // leads out without the question.
  await drills.backToHub('Close');
  expect(await log(page)).toHaveLength(1);

  await drills.open('Bob’s 27');
  await drills.play(blank(5));
  await page.keyboard.press('Escape');
  await expect(drills.tile('Bob’s 27')).toBeVisible();
  await expect.poll(() => log(page)).toHaveLength(2);
});

test('two darts are shown the way out through the bull', async ({ page }) => {
  const { drills } = await openHub(page);
  await drills.open('Checkout Climb');
  // This uses up the first of two visits, so one more dart leaves two. From 121, S20 leaves 101:
  // T17 for 51 and the bull for 50.
  await drills.play(blank(1));
  for (const [dart, route] of Object.entries({ S20: '101 .* T17', S17: '104 .* T18', S14: '107 .* T19' })) {
    await drills.play(dart);
    await drills.expectToRead({ card: new RegExp(`${route} · BULL 2 DARTS LEFT`) });
    await drills.press('Undo');
  }
});

test('a second Level Test in a week says that it is practice, even with the sound off', async ({ page }) => {
  const skill = { level: 9, score: 1250, counted: Date.now() - 6 * DAY_MS };
  const { drills } = await openHub(page, { 'plix-skill': JSON.stringify(skill) });
  const banners = drills.frame.getByRole('status');
  await drills.open('Level Test');
  await page.clock.fastForward('00:03');
  await drills.play('S10 D10 T10');
  await expect(banners).toHaveText('TRIPLE CROWN +100 on the 10s');

  await drills.button('Menu').click();
  await drills.frame.getByRole('switch', { name: 'Sound' }).click();
  expect(await page.evaluate(() => ({ ...localStorage }))).toMatchObject({ 'plix-sound': 'off', 'plix-caller': 'off' });
  await drills.button('Restart').click();
  await drills.play('S10 D10 T10');
  await expect(banners).toHaveText('PRACTICE GO Your counted test this week is done');
  // Nothing more scores: five visits for the 11s to 15s, one dart for each of twenty doubles and
  // the bull, six visits for the 15s to 20s. It stays at 60 + 100.
  await drills.play(`${blank(5)} ${'MISS '.repeat(21)} ${blank(6)}`);
  expect(await drills.endScreen()).toMatch(/^LEVEL TEST · POINTS 160 Practice go · your Skill level stays as it was /);
  expect(await storedJson(page, 'plix-skill')).toEqual(skill);
});

test('the hub counts the last seven days, starts the other two games and closes', async ({ page }) => {
  const go = (daysAgo: number, darts: number) => ({
    game: 'climb',
    at: Date.now() - daysAgo * DAY_MS,
    darts,
    pb: daysAgo > 0,
  });
  // The entry from eight days ago drops out, and its best with it: 999 + 251 = 1,250 darts in two
  // sessions.
  const { drills } = await openHub(page, { 'plix-practice-log': JSON.stringify([go(8, 50), go(6, 999), go(0, 251)]) });
  await expect(drills.frame.locator('.hub-week')).toHaveText(/1,250practice darts · 2 sessions · 1 personal best$/);
  await drills.button('Board scores').click();
  expect(await page.evaluate(() => localStorage.getItem('plix-board-mode'))).toBe('doza');

  // From here a launch is recorded and not carried out, so the hub stays up for the next click.
  // The handle points to the page's own array, which jsonValue reads after both clicks.
  const launches = await page.evaluateHandle(() => {
    const calls: unknown[] = [];
    window.plixLaunch = (key, players, options) => void calls.push({ key, players, ...options });
    return calls;
  });
  await drills.tile('Rivare Vezariv').click();
  await drills.frame.getByRole('button', { name: /^Free throw/ }).click();
  const players = [{ name: 'Ann' }];
  expect(await launches.jsonValue()).toEqual([
    { key: 'rize-zev', players, title: 'Rivare Vezariv', autostart: true, mode: 'practice' },
    { key: 'practice', players, title: 'Practice', autostart: true },
  ]);
  await drills.button('Back').click();
  await expect(page.locator('#gover')).toBeHidden();
});

for (const [device, query] of Object.entries({ tablet: '', phone: 'portrait=1' })) {
  test(`on a ${device}, Back to practice leads there from a drill that was opened elsewhere`, async ({ page }) => {
    if (query) await page.setViewportSize(SCREENS.phone);
    await openApp(page, { query });
    const drill = await launchGame(page, 'bobs27', ['Ann']);
    await drill.throw('MISS '.repeat(15).trim());
    await button(drill.frame, 'Back to practice').click();
    if (query) await expect.poll(() => page.evaluate(() => window.plixScreen?.())).toBe('practice');
    else await expect(page.frameLocator('#gframe').locator('.hub')).toBeVisible();
  });
}
