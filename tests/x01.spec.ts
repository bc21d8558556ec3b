/*
 * Plays x01 matches in a real page and checks what a player sees, what the game posts to the app
 * and what the record holds. A match is opened through hostGame or launchGame, moved on by darts
 * (throw), typed totals (visit) or clicks, and then read back. Seats throw in turn, so a list of
 * totals is shared out among the players in rotation. The expected points, averages and clips
 * follow from the exact darts, so a changed total shifts the figures below it as well.
 */
import type { Locator, Page } from '@playwright/test';
import { shotLabel } from '../src/common/dart';
import { range } from '../src/common/numbers';
import { savedMatch } from '../src/common/saved-match';
import { memoryStore } from '../src/common/storage';
import type { GameRecord } from '../src/contract/record';
import { X01_LIVE_KEY } from '../src/contract/x01';
import { expect, type Game, hostGame, launchGame, openApp, SCREENS, test } from './kit';
import { button, nextFrame, stopClock } from './kit/app';

const PAIR = ['Ann', 'Bob'];

const pointsLeft = (game: Game) => game.frame.locator('.x01-left');
const banner = (game: Game) => game.frame.locator('.pl-banner');
const clips = async (game: Game) => (await game.heard('plix:announce')).flatMap((message) => message.clips);

/** Each visit as its seat and darts: "1 T20 S5 MISS". */
function visitsOf({ darts }: GameRecord): string[] {
  const visits: string[] = [];
  // The index is the dart's own visit number, so both players' visits stand in playing order. A
  // visit's first dart finds no entry and begins with the seat; the later ones are appended.
  for (const dart of darts) visits[dart.visit] = `${visits[dart.visit] ?? dart.seat} ${shotLabel(dart)}`;
  return visits;
}

/**
 * Clicks a dart already thrown, then presses the keys of its dialog in order. The multiplier stays
 * unless a key changes it: T19 with just 20 becomes T20, while S5 needs DOUBLE before 10 to become
 * D10.
 */
async function fixDart(game: Game, thrown: string, ...keys: string[]): Promise<void> {
  await button(game.frame, thrown).click();
  for (const name of keys) await button(game.frame.getByRole('dialog'), name).click();
}

/** What the menus would offer to resume. */
async function offeredMatch(page: Page) {
  // Node can't reach the page's localStorage, so the one key is copied into a memory store for
  // savedMatch to read.
  const store = memoryStore();
  store.set(X01_LIVE_KEY, await page.evaluate((key) => localStorage.getItem(key) ?? '', X01_LIVE_KEY));
  return savedMatch('', store);
}

test('darts and typed visits, mixed and undone, play through a leg sheet to the review and the record', async ({
  page,
}) => {
  const game = await hostGame(page, 'x01', PAIR, { x01: 301, mode: 'best', legs: 3 });
  await game.throw('T20 T20 T20');
  await game.visit(100);
  await game.undo();
  await game.visit(45);
  await game.throw('T20 T11 D14');
  await expect(game.frame.getByText('Checked out 121 in 6 darts')).toBeVisible();
  // Undo reaches back through the leg sheet and takes off D14 alone: Ann has 28 again, and Bob 301
  // - 45 = 256.
  await game.undo();
  await expect(pointsLeft(game)).toHaveText(['28', '256']);
  await game.throw('D14');
  // Nobody is up while the sheet shows. The T20 that follows just closes it: both stand at 301
  // afterwards, and the record has no such visit.
  expect(await game.turn()).toBeNull();
  await game.throw('T20');
  await expect(pointsLeft(game)).toHaveText(['301', '301']);
  // Bob starts this leg, so 26 and 0 are his, while Ann's 177 + 124 make 301.
  for (const total of [26, 177, 0, 124]) await game.visit(total);

  const record = await game.record();
  // A typed total is recorded as darts that add up to it: 45 as T15 and two misses, 124 as T20 T16
  // D8, which ends on a double.
  expect(visitsOf(record)).toEqual([
    '1 T20 T20 T20',
    '2 T15 MISS MISS',
    '1 T20 T11 D14',
    '2 D13 MISS MISS',
    '1 T20 T20 T19',
    '2 MISS MISS MISS',
    '1 T20 T16 D8',
  ]);
  // Ann's 602 points took 12 darts, which makes the 150.5 of the table (602 / 12 × 3). Bob's 45 +
  // 26 + 0 over nine darts make 23.7.
  expect(record.players).toMatchObject([
    { placed: 1, score: 2, best_leg: 6, high_checkout: 124, f9_points: 602, f9_darts: 12, co_attempts: 2, co_hits: 2 },
    { placed: 2, score: 0, best_leg: null, high_checkout: null },
  ]);
  expect((await clips(game)).slice(-3)).toEqual(['score-000', 'require-124', 'game-shot-match']);
  await expect(game.frame.getByRole('row', { name: 'MATCH AVERAGE' }).getByRole('cell')).toHaveText(['150.5', '23.7']);
  await expect(game.frame.locator('figcaption')).toHaveText(['ANN']);
  expect(await game.undo()).toBe(false);
  expect(await offeredMatch(page)).toBeNull();
  await button(game.frame, /ALL GAMES/).click();
  await expect.poll(() => game.heard('plix:goto')).toMatchObject([{ to: 'games' }]);
});

test('totals that cannot be are refused, and a finish is pointed out once the last banner has gone', async ({
  page,
}) => {
  await page.clock.install();
  const game = await hostGame(page, 'x01', ['Ann'], { x01: 168 });
  await stopClock(page);
  // Three darts can't score 169. They can score 168 (T20 T20 T16), but here that would have to be
  // a finish, and none of that size ends on a double.
  await game.visit(169);
  await nextFrame(page);
  await expect(banner(game)).toContainText("169 can't be scored with 3 darts");
  await game.visit(168);
  await nextFrame(page);
  await expect(banner(game)).toContainText("168 can't be finished on a double");
  await page.clock.runFor(1600);
  // With one dart in, a total for the whole visit is refused, and the points stay at 168 - 20 =
  // 148.
  await game.throw('20');
  await game.visit(60);
  await nextFrame(page);
  await expect(banner(game)).toContainText('ONE DART AT A TIME');
  await expect(pointsLeft(game)).toHaveText('148');
  await page.clock.runFor(1500);
  // 148 - 48 leaves 100, and the miss ends the visit. The clock must run on before the finish is
  // expected.
  await game.throw('T16 M');
  await page.clock.runFor(1200);
  await nextFrame(page);
  await expect(banner(game)).toHaveText("YOU'RE ON 100Ann · throw T20 · D20");
});

test('the widest finish is whole beside the points, above a phone’s open pad', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 420 });
  const { frame } = await hostGame(page, 'x01', PAIR, { x01: 170 });
  const last = frame.locator('.x01-route b').last();
  await expect(last).toHaveText('BULL');
  // Widths change once the fonts arrive, so measuring waits for them. The empty then keeps the
  // font set itself from being sent back to Node.
  await frame.evaluate(() => document.fonts.ready.then(() => {}));
  const right = (part: Locator) => part.evaluate((element) => element.getBoundingClientRect().right);
  expect(await right(last)).toBeLessThanOrEqual(await right(frame.locator('.up .x01-lower')));
});

test('Fix dart replays the later darts, and drops those after a checkout', async ({ page }) => {
  const game = await hostGame(page, 'x01', PAIR, { x01: 50, legs: 1 });
  // S5 S1 leaves 44. With D10 for S5, the S1 still counts: 50 - 20 - 1 = 29. BULL takes all 50, so
  // the S1 after it goes.
  await game.throw('S5 S1');
  await fixDart(game, 'S5', 'DOUBLE', '10');
  await expect(pointsLeft(game)).toHaveText(['29', '50']);
  await fixDart(game, 'D10', 'BULL');
  expect(visitsOf(await game.record())).toEqual(['1 BULL']);
});

test('the setup sheet’s rows follow each other, and twelve players in teams play sets', async ({ page }) => {
  const names = range(1, 14).map((seat) => `P${seat}`);
  const game = await hostGame(page, 'x01', names, { autostart: false });
  await expect(button(game.frame, 'BEST OF')).toBeHidden();
  // The order matters: BEST OF is hidden until 2 TEAMS has been chosen.
  for (const name of ['2 TEAMS', 'BEST OF', 'SETS', 'BEST OF 3', '301']) await button(game.frame, name).click();
  await button(game.frame, '1').first().click();
  await game.frame.getByPlaceholder('Player 3').fill('Cy');
  await game.throw('T20 25');
  await expect(game.frame.getByText('301 TEAMS · BEST OF 1 SET · SETS BEST OF 3 LEGS')).toBeVisible();
  await expect(game.frame.getByText('SET 1 · LEG 1 · DOUBLE IN · DOUBLE OUT')).toBeVisible();
  // Player 1 has the 180, the other team the 0, and Cy, third in line, the remaining 121. So the
  // six darts are the team's, not Cy's alone.
  for (const total of [180, 0, 121]) await game.visit(total);
  await expect(game.frame.getByText('Checked out 121 by Cy in 6 darts')).toBeVisible();
  await button(game.frame, /NEXT LEG/).click();
  // The other team starts this leg, hence the 0 in front.
  for (const total of [0, 180, 0, 121]) await game.visit(total);
  const record = await game.record();
  expect(record.game_title).toBe('301 Teams');
  // Seats belong to the two teams alternately, so the places run 1, 2, 1, 2. Fourteen names went
  // in, and twelve play.
  expect(record.players.map(({ placed }) => placed)).toEqual(range(0, 11).map((seat) => 1 + (seat % 2)));
  await expect(game.frame.getByText('Heat map shows when each dart is scored')).toBeVisible();
});

test('a match cut off carries on with its roster and every dart, whatever was played online since', async ({
  page,
}) => {
  const roster = [{ name: 'Ann' }, { name: 'Bot', cpu: 'hard' as const }];
  let game = await hostGame(page, 'x01', roster, { x01: 101, legs: 2 });
  await game.throw('T19 S9');

  // A finished online match in between must leave the saved one as it was.
  game = await hostGame(page, 'x01', ['Cy', 'Dee'], { x01: 40, legs: 1, onlineStart: true });
  await game.throw('D20');
  expect((await offeredMatch(page))?.roster).toEqual(roster);

  const resume = () => hostGame(page, 'x01', ['Cy'], { resume: true, autostart: false });
  game = await resume();
  // Without S9, Ann has 101 - 57 = 44. Once S9 is back and T19 has become T20, 101 - 60 - 9 leaves
  // 32 for D16.
  await game.undo();
  await expect(pointsLeft(game)).toHaveText(['44', '101']);
  await game.throw('S9');
  await fixDart(game, 'T19', '20');
  await expect(game.frame.getByRole('dialog')).toBeHidden();
  await expect(pointsLeft(game)).toHaveText(['32', '101']);
  await game.throw('D16');

  game = await resume();
  expect((await offeredMatch(page))?.roster).toEqual(roster);
  // The second leg is Bot's to start, so the 20 is Bot's and the 101 wins Ann the match.
  await game.visit(20);
  await game.visit(101);
  expect(visitsOf(await game.record())).toEqual(['1 T20 S9 D16', '2 D10 MISS MISS', '1 T20 S9 D16']);
  expect(await game.heard('plix:start')).toEqual([]);
});

test('online, only darts move the match on', async ({ page }) => {
  // The app throws the one for a button.
  await page.addInitScript(() => (window.plixGoOn = () => true));
  const game = await hostGame(page, 'x01', PAIR, { x01: 40, legs: 2, autostart: false, onlineStart: true });
  await game.throw('S20');
  await button(game.frame, 'S20').click();
  await expect(game.frame.getByRole('dialog')).toBeHidden();
  await game.throw('D10');
  // The click moves nothing: the turn is still between legs, with Bob next.
  await button(game.frame, /NEXT LEG/).click();
  expect(await game.turn()).toEqual({ seat: 1, aim: { segment: 20, multiplier: 3 }, between: true });
  // The miss is spent on the sheet, T20 is too many for Bob's 40, and D20 wins Ann her second leg.
  await game.throw('M T20 D20');
  await button(game.frame, /PLAY AGAIN/).click();
  expect(await game.turn()).toEqual({ seat: 0, aim: { segment: 25, multiplier: 2 }, between: true });
  await game.throw('BULL');
  expect(await game.heard('plix:start')).toHaveLength(2);
});

test('a career opponent remarks on a 180, and the result reaches the career before the record', async ({ page }) => {
  await page.clock.install();
  const career = { id: 'm1', key: 'save', bg: '', label: 'PUB FINAL', opp: 'Big Bob', lines: { p180: ['Lucky.'] } };
  const game = await hostGame(page, 'x01', PAIR, { x01: 301, mode: 'best', legs: 1, career });
  await stopClock(page);
  await expect(game.frame.getByText('PUB FINAL · FIRST TO 1')).toBeVisible();
  await game.visit(180);
  await expect(game.frame.locator('.x01-remark')).toHaveText('BIG BOBLucky.');
  await game.visit(26);
  await game.throw('T20 T11 D14');
  await game.record();
  // The messages keep the order they were sent in, so the first two matches show whether the
  // result came before the record.
  const [result, record] = (await game.messages()).filter(({ type }) => /result|record/.test(type));
  expect(result).toMatchObject({
    id: 'm1',
    key: 'save',
    legs: [1, 0],
    avg: [150.5, 26],
    t180: 1,
    hiCo: 121,
    f9: 150.5,
  });
  expect(record?.type).toBe('plix:record');
  // A list of one pattern also demands that there is just one button. Nor does the bull below
  // start a new match, as it does online: plix:start stays at one.
  await expect(game.frame.getByRole('button')).toHaveText([/CONTINUE/]);

  await game.throw('BULL');
  await expect(game.frame.getByRole('button')).toHaveText([/CONTINUE/]);
  expect(await game.heard('plix:start')).toHaveLength(1);
});

test.describe('upright on a phone', () => {
  test.use({ viewport: SCREENS.phone, hasTouch: true });

  test('a match is typed on the docked keypad, which makes way for the review', async ({ page }) => {
    await openApp(page);
    const game = await launchGame(page, 'x01', PAIR, { x01: 301, legs: 1 });
    const pad = page.locator('#qmanual');
    for (const total of ['180', '60', '121']) {
      await expect(pointsLeft(game).last()).toBeInViewport({ ratio: 0.8 });
      // Each digit is a key of its own, so 180 is tapped as 1, 8, 0, OK.
      for (const name of [...total, 'OK']) await button(pad, name).tap();
    }
    expect((await game.record()).players[0]).toMatchObject({ placed: 1, high_checkout: 121 });
    await expect(pad).toBeHidden();
    await expect(game.frame.getByText('HIGH CHECKOUT *')).toBeInViewport();
  });
});
