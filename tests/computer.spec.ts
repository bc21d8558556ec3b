/*
 * Tests how the app throws for a computer player: what its turn board shows, which darts reach the
 * game, and what happens when a person interrupts. The function open loads the app with a scripted
 * thrower and has to run before a game is launched; computersTurn then starts a match and brings
 * the computer up. With the clock stopped, runUntil moves time on until a given part of the board
 * appears, and counted reads back the darts the game has taken.
 */
import type { Page } from '@playwright/test';
import { shotLabel } from '../src/common/dart';
import type { RosterEntry } from '../src/contract/launch';
import { darts, expect, type Game, GUEST, launchGame, openApp } from './kit';
import { button, openFix, stopClock } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard, test } from './kit/board';

/** A career opponent: its darts come from `throwCareer`, which the tests script. */
const BOT: RosterEntry = { name: 'Rusty', cpu: { avg: 60 } };

/**
 * Gives text such as 1S20 2T20, where the seat, counted from 1, stands before the dart.
 */
const counted = async (game: Game) =>
  (await game.heard('plix:dart')).map((dart) => `${dart.seat}${shotLabel(dart)}`).join(' ');

async function open(page: Page, throws: string, stored: Record<string, string> = GUEST): Promise<void> {
  // This comes before the app loads, so that the timers of the computer's turn run on the clock
  // the tests control.
  await page.clock.install();
  await openApp(page, { stored });
  await page.evaluate((script) => {
    let thrown = 0;
    // The script starts over when it runs out, so S1 alone serves for a whole match. Each dart
    // lands 10 further along x, unless the scripted dart brings its own x, which is spread last
    // and wins.
    const throwCareer = () => ({ x: 10 * thrown, y: 100, ...script[thrown++ % script.length] });
    Object.assign(window.PlixCPU ?? {}, { throwCareer });
  }, darts(throws));
}

async function runUntil(page: Page, selector: string): Promise<void> {
  // Time moves in steps of 100 ms, up to ten seconds, with a look at the page between them. The
  // clock thus stops close to the moment the element appears, before the next stage of the turn
  // can replace it.
  for (let waited = 0; waited < 10_000 && !(await page.locator(selector).count()); waited += 100) {
    await page.clock.runFor(100);
  }
  await expect(page.locator(selector)).toBeAttached();
}

/** Tess has typed a visit of 26, and the computer is up. */
async function computersTurn(page: Page, options: Record<string, unknown> = {}): Promise<Game> {
  const game = await launchGame(page, 'x01', ['Tess Day', BOT], { x01: 501, legs: 2, ...options });
  await stopClock(page);
  // The event goes straight to the key, without the checks and waiting that a real click brings.
  await page.locator('#qmanual').getByRole('button', { name: '26' }).dispatchEvent('pointerdown');
  await game.expectUp(1);
  return game;
}

test('the turn board shows each dart landing in the pad’s place, then the total and who is next', async ({ page }) => {
  await open(page, 'T20 S20 D10');
  const game = await computersTurn(page, { x01: 141 });
  await runUntil(page, '.cc-banner');
  await expect(page.locator('.cc-banner')).toHaveText('CPU TURNRusty · needs 141');
  await runUntil(page, '.cc-aim');
  await expect(page.locator('.cc-line b')).toHaveText('Going for T20');
  expect(await game.turn()).toMatchObject({ seat: 1, rem: 141 });
  const pad = await page.locator('#qmanual').boundingBox();
  await expect.poll(() => page.locator('.cc-panel').boundingBox()).toEqual(pad);

  await runUntil(page, '.cc-total');
  // The points are 60 + 20 + 20 = 100, and 141 − 100 leaves 41. A single shows its number alone, a
  // double or treble its points as well.
  await expect(page.locator('.cc-tag')).toHaveText(['T20 60', '20', 'D10 20']);
  await expect(page.locator('.cc-total.cc-gold')).toHaveText('100Leaves 41');
  await runUntil(page, '.cc-banner:not(.out)');
  await expect(page.locator('.cc-banner')).toHaveText('TESS’ TURN');
  // From here time runs by itself, so the wait for #gcam to hide can come to an end.
  await page.clock.resume();
  await expect(page.locator('#gcam')).toBeHidden();
  expect(await counted(game)).toMatch(/ 2T20 2S20 2D10$/);
});

test('with straight out, a skipped visit that finishes on a single is the game shot', async ({ page }) => {
  await open(page, 'T20 S1');
  // T20 and S1 make exactly 61, and a straight out lets the single finish the leg.
  await computersTurn(page, { x01: 61, out: 'Straight' });
  await runUntil(page, '.cc-panel.in');
  await page.locator('.cc-panel').click();
  await runUntil(page, '.cc-spot');
  await expect(page.locator('.cc-line')).not.toContainText('Tap to skip');
  await runUntil(page, '.cc-total');
  await expect(page.locator('.cc-total')).toHaveText('61GAME SHOT');
  await runUntil(page, '.cc-panel.gone');
  // After a game shot the board goes without announcing who is next, unlike after an ordinary
  // visit.
  await expect(page.locator('.cc-banner:not(.out)')).toHaveCount(0);
});

test('a dart in the air is dropped by Fix a score, and is not the person’s after an undo', async ({ page }) => {
  await open(page, 'T20');
  const game = await computersTurn(page);
  await runUntil(page, '.cc-aim');
  await openFix(page);
  // Five seconds are ample for the aimed dart to land, yet the computer must still be up with 501.
  await page.clock.runFor(5000);
  expect(await game.turn()).toMatchObject({ seat: 1, rem: 501 });

  await page.locator('#gfix').getByRole('button', { name: 'Close' }).click();
  await runUntil(page, '.cc-aim');
  await game.frame.evaluate(() => window.plixUndo?.());
  // The dart that was being aimed must not land now either, when it would be scored for Tess.
  await page.clock.runFor(5000);
  expect(await game.turn()).toMatchObject({ seat: 0, rem: 501 });
  await expect(page.locator('.cc-panel.in')).toHaveCount(0);
});

test('one Undo reaches past the computer’s darts to the person’s own', async ({ page }) => {
  await open(page, 'S1');
  const game = await computersTurn(page);
  await runUntil(page, '.cc-total');
  await page.clock.runFor(5000);
  expect(await game.turn()).toMatchObject({ seat: 0, rem: 475 });
  await openFix(page);
  await button(page, 'Undo last dart · Tess Day 26').click();
  await game.expectUp(0, 501);
  await page.clock.runFor(5000);
  // Three undos take back the computer's singles, and the fourth takes back Tess's 26 as one,
  // since it was typed as a total. That lifts her from 475 to 501.
  expect(await game.heard('plix:undo')).toHaveLength(4);
});

test('a break in mid-dart closes the board, and the computer throws afresh after it', async ({ page }) => {
  await open(page, 'T20');
  const game = await computersTurn(page);
  await runUntil(page, '.cc-aim');
  await page.locator('#gbreak').dispatchEvent('click');
  await page.clock.runFor(5000);
  expect(await game.turn()).toMatchObject({ seat: 1, rem: 501 });
  await page.getByRole('button', { name: 'I’m back' }).click();
  await runUntil(page, '.cc-total');
  // Three trebles make 180, and 501 − 180 leaves 321, so the dart broken off by the break was not
  // counted on top.
  await expect(page.locator('.cc-total')).toHaveText('180Leaves 321');
});

test('a press on END VISIT never ends the computer’s own', async ({ page }) => {
  await open(page, 'S1');
  const game = await launchGame(page, 'golf', ['Ann', BOT], { rule: 'last' });
  await stopClock(page);
  const endVisit = game.frame.getByRole('button', { name: 'END VISIT' });
  await endVisit.dispatchEvent('click');
  await game.expectUp(1);
  await endVisit.dispatchEvent('click');
  // The one message comes from the first press, in Ann's visit. The second press, with the
  // computer up, must add none.
  expect(await game.heard('plix:visit-end')).toHaveLength(1);
});

test('a computer that plays alone gets a clean board for each visit', async ({ page }) => {
  await open(page, 'S20');
  await launchGame(page, 'clock', [BOT]);
  await stopClock(page);
  await runUntil(page, '.cc-total');
  await expect(page.locator('.cc-total')).toHaveText('60');
  // No other player's turn lies between two visits here, so the marks of the last three darts must
  // be gone as the next visit comes.
  await runUntil(page, '.cc-panel.coming');
  await expect(page.locator('.cc-spot')).toHaveCount(0);
});

test('the board’s darts are ignored while the computer throws, and its visit ends under the hold', async ({
  page,
  board,
}) => {
  await open(page, 'S1', BOARD_OWNER);
  await linkBoard(page, board);
  const game = await launchGame(page, 'x01', ['Ann', BOT], { x01: 501 });
  await boardSettled(page, board);
  board.throw('S20 S20 S20');
  await page.locator('.cc-banner').waitFor();
  board.count = 0;
  // This treble comes from the linked board while the computer is up, and must be missing from the
  // list below for either seat.
  board.throw('T19');
  await expect(page.locator('.cc-total')).toHaveText('3Leaves 498');
  await expect(page.locator('#gremove')).toBeVisible();
  expect(await counted(game)).toBe('1S20 1S20 1S20 2S1 2S1 2S1');
});

test('in fast mode two levels play a leg to its record under the pill alone', async ({ page }) => {
  await openApp(page, { stored: { ...GUEST, 'plix-cpu-fast': '1' } });
  const roster: RosterEntry[] = [
    { name: 'Ace', cpu: 'pro' },
    { name: 'Hal', cpu: 'hard' },
  ];
  const game = await launchGame(page, 'x01', roster, { x01: 301, legs: 1, out: 'Straight' });
  await expect(page.locator('#gcpu')).toHaveText(/^CPU(Ace|Hal) is throwing$/);
  await expect(page.locator('#gcam')).toHaveCount(0);
  // Nothing scripts the darts here and either level may win, so the placings are sorted before
  // they are compared.
  expect((await game.record()).players.map(({ placed }) => placed).sort()).toEqual([1, 2]);
  await expect(page.locator('#gcpu')).toBeHidden();
});
