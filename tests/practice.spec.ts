/*
 * Plays the practice page from the first dart to the exported log: by pad, by a linked board, by
 * remote and with an account's coach. Darts are given either as names such as T20 or as points in
 * millimetres from the board's middle, which dartFor turns into throws; the points let a test work
 * out beforehand what the page should measure. Where days or times matter, the clock is set before
 * the page opens, and earlier darts are put into storage under LOG_KEY. Results are read from
 * panels, dialogs, storage, the clipboard, spoken lines and the calls the service received.
 */
import { DAY_MS, dayKey, HOUR_MS } from '../src/common/calendar';
import { JOURNAL_KEY, LOG_KEY } from '../src/games/practice/log/journal';
import { aimPoint } from '../src/games/practice/target';
import { dartFor, fullLog, logOf, NOON, type Thrown } from '../src/games/practice/test-darts';
import { expect, Game, GUEST, hostGame, launchGame, openApp, SCREENS, test } from './kit';
import { ANY_ORIGIN, button, padKey, stopClock, storedJson } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard, test as withBoard } from './kit/board';
import { choose } from './kit/remote';
import { openWithService, test as withService } from './kit/service';

// The tests read the clipboard back, which the browser would otherwise refuse or ask about.
test.use({ contextOptions: { reducedMotion: 'reduce', permissions: ['clipboard-read', 'clipboard-write'] } });

const press = (game: Game, name: string) => button(game.frame, name).click();
const card = (game: Game, name: string) => game.frame.getByRole('region', { name });
const dialog = (game: Game) => game.frame.getByRole('dialog');
const panel = (game: Game, title: string) => game.frame.locator('.pr-panel', { hasText: title });
/**
 * The label has to match in full, so "Darts" does not find a longer label that contains it. The
 * value is the dd right after it.
 */
const figure = (game: Game, label: string) => game.frame.locator(`dt:text-is("${label}") + dd`);
const throwAll = (game: Game, darts: Thrown[]) => game.throw(darts.map(dartFor));

/** Three darts at each target, all `dx` and `dy` mm from its middle. */
const groupsAt = (targets: string, dx: number, dy: number): Thrown[] =>
  targets.split(' ').flatMap((key) => Array(3).fill([(aimPoint(key)?.x ?? 0) + dx, (aimPoint(key)?.y ?? 0) + dy]));

/**
 * These are the Sight Test's targets in the order it asks for them. Darts thrown in another order
 * would be measured against the wrong target.
 */
const ALL_FIVE = 'BULL T20 T6 T3 T11';
/** Enough darts round the board to have taught the page its angles. */
const calibrated = (from: number) =>
  JSON.stringify(logOf(groupsAt('T20 T6 T3 T11 '.repeat(16).trim(), 0, 0), { from }));

/** Keeps what the page says aloud. */
async function listen(game: Game): Promise<() => Promise<string[]>> {
  // The handle keeps the array alive inside the page, so the function returned reads whatever has
  // been said up to that call. Speech from before listen() is missed, and nothing is really
  // spoken.
  const said = await game.frame.evaluateHandle(() => {
    const lines: string[] = [];
    speechSynthesis.speak = ({ text }) => void lines.push(text);
    return lines;
  });
  return () => said.jsonValue();
}

withBoard('a session at a board is logged, corrected, drawn, coached and exported', async ({ page, board }) => {
  // Setting a fixed time freezes the date while timers go on running, so the board's traffic works
  // and each dart still has a known time.
  await page.clock.setFixedTime(NOON);
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);
  const hub = await launchGame(page, 'practice-hub', ['Ann']);
  const game = await Game.open(page, () => hub.frame.getByRole('button', { name: /Free throw/ }).click());
  await boardSettled(page, board);
  const dots = game.frame.locator('.pr-dots circle');
  const tags = panel(game, 'Last darts').locator('li');
  /** The app restarts the board's count after three darts; until then the board reads nothing. */
  const boardReady = () => expect.poll(() => board.count).toBeLessThan(3);
  await press(game, 'T20');
  await press(game, '3 DART COACH');

  // Thrown by name, these two come without a position, and their dots are drawn as estimates.
  board.throw('T20 S6');
  await expect(game.frame.locator('.pr-dots .estimated')).toHaveCount(2);
  // A point 60 mm straight below the middle is a single 3. The extra field has markup in its name,
  // which BOARD DATA must later show as plain text.
  board.throwAt({ x: 0, y: -60 }, { '<b>tilt</b>': 3 });
  await expect(game.frame.getByText('DOTS: EXACT BOARD POSITION')).toBeVisible();
  await expect(card(game, '3 Dart Coach')).toContainText('VISIT 1 · T20 S6 S3 · 69 (today 69.0)');
  // Upwards is positive: the S6 is drawn 135 mm to the right, the S3 at 60 mm below the middle.
  expect([Number(await dots.nth(1).getAttribute('cx')), Number(await dots.nth(2).getAttribute('cy'))]).toEqual([
    135, -60,
  ]);

  await boardReady();
  board.bounceOut();
  await expect(figure(game, "Board couldn't place")).toHaveText('1');
  // The board's report alone adds no dart. Pressing the button logs one that scores 0, and it
  // takes a place in the visit.
  await press(game, 'BOUNCE-OUT');
  await expect(card(game, '3 Dart Coach')).toHaveClass(/stale/);
  board.loseDart();
  board.throw('S1');
  await expect(figure(game, 'Missed by connection')).toHaveText('1');
  // T20, S6, S3, the bounce-out and S1 make five. The lost dart shows under the connection's
  // figure and is not counted here.
  await expect(figure(game, 'Darts')).toHaveText('5');
  await press(game, 'WRONG READ');
  await expect(game.frame.getByRole('status')).toHaveText('Board said S1. Tap what it really was');
  // The tap replaces the S1 in its place, so the dart keeps its time and becomes S20, marked as
  // corrected.
  await padKey(page, '20').click();
  await press(game, "DIDN'T REGISTER");
  // The pause also ends the visit: visit 2 stays at two darts, and the S5 below is logged as the
  // first dart of visit 3.
  await page.clock.setFixedTime(NOON + 31_000);
  // Without a word from the board after that leap, the watchdog would take it for deaf.
  await boardSettled(page, board);
  await padKey(page, '5').click();
  await padKey(page, '7').click();
  await expect(tags).toHaveText(['S7', 'S5', 'S20 ✎', 'BOUNCE', 'S3', 'S6', 'T20']);
  // Three darts by hand raise the watchdog's banner, which must keep out of the menu's way.
  const banner = page.locator('#ghealth');
  await expect(banner).toBeVisible();
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.locator('#ch-sheet').getByRole('button', { name: /^Undo/ }).click();
  await button(page, 'Undo last dart · Ann S7').click();
  await page.keyboard.press('Escape');
  await button(page, 'Help').click();
  await button(page, 'Dismiss').click();
  // With S7 undone, T20, S6, S3, the bounce-out, S20 and S5 remain. One in six is 17%.
  await expect(panel(game, 'Aiming at')).toContainText('1 of 6 on T20 today (17%).');
  // The board read T20, S6, S3 and S1. With the S5 it missed, that makes five; the S1 and the S5
  // needed the player's help, hence 2 of 5 or 40%.
  await expect(panel(game, 'How the board did')).toContainText(
    'The board read 4 of your darts today. 2 needed fixing (40%). 1 no-reads (a hand or a bounce-out) were ignored.',
  );
  await expect(figure(game, 'Connection')).toHaveText(/Live|Polling/);

  await press(game, 'DAILY LOG');
  // The average comes from 60 + 6 + 3 + 0 + 20 + 5 = 94 points in six darts: 94 / 6 × 3 = 47.0.
  await expect(dialog(game).locator('td')).toHaveText([/Mon,? 3 Mar/, ...'0:31 6 47.0 17% 0% 0% 1 1 1'.split(' ')]);
  await press(game, 'COPY ALL DARTS (CSV)');
  await expect(game.frame.getByRole('status')).toHaveText('Copied 6 darts');
  const at = (ms: number) => `${new Date(NOON + ms).toISOString()},2025-03-03`;
  // The last two columns are the distance from the middle in mm and the angle in radians, from 0
  // at the right to 1.5708, a quarter turn, at the top. Darts entered or corrected by hand leave
  // both empty.
  expect((await page.evaluate(() => navigator.clipboard.readText())).split('\n')).toEqual([
    'time,day,visit,dart_in_visit,segment,multiplier,ring,score,source,flag,aim,rho_mm,theta_rad',
    `${at(0)},1,1,20,3,,60,board,,T20,103,1.5708`,
    `${at(0)},1,2,6,1,outer,6,board,,T20,135,0`,
    `${at(0)},1,3,3,1,inner,3,board,,T20,60,-1.5708`,
    `${at(0)},2,1,0,0,,0,board,bounce,T20,,`,
    `${at(0)},2,2,20,1,outer,20,tap,fix,T20,,`,
    `${at(31_000)},3,1,5,1,outer,5,tap,,T20,,`,
  ]);
  await press(game, 'CLOSE');
  await press(game, 'BOARD DATA');
  await expect(dialog(game).locator('li.hit')).toHaveText('<b>tilt</b>');
  await boardReady();
  // A dart from the board closes an open dialog, so that the player sees the throw.
  board.throw('T20');
  await expect(dialog(game)).toBeHidden();
  // Practice has no end, so however many darts fall, no record goes out.
  expect(await game.heard('plix:record')).toEqual([]);
  expect(await storedJson(page, 'plix-practice-log')).toBeNull();
});

test('a dart leaves a full log unwritten, and outlives a page that is given no time to save', async ({ page }) => {
  await page.clock.setFixedTime(NOON);
  await openApp(page);
  // The darts in this log end a day earlier, which tells an old newest dart from the one thrown
  // below.
  const full = JSON.stringify({ ...fullLog(NOON - DAY_MS, 1000), aim: 'free' });
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [LOG_KEY, full] as const);
  const stored = () =>
    page.evaluate(
      ([log, journal]) => ({ newest: JSON.parse(localStorage[log]).darts.at(-1), journal: journal in localStorage }),
      [LOG_KEY, JOURNAL_KEY] as const,
    );
  const doomed = await launchGame(page, 'practice', ['<i>Ann</i>']);
  await expect(doomed.frame.getByText('<I>ANN</I> · EVERY DART IS LOGGED')).toBeVisible();
  // Both steps run in one task. As writing fails from then on, the dart can only survive if onDart
  // has stored it before it returns.
  await doomed.frame.evaluate(() => {
    window.onDart?.('D16');
    Storage.prototype.setItem = () => {
      throw new Error('Too late');
    };
  });
  await page.reload();
  await page.waitForFunction(() => window.plixLaunch);
  // The big log is untouched and still ends with yesterday's dart. The new one waits in the
  // journal.
  expect(await stored()).toMatchObject({ newest: { t: NOON - DAY_MS }, journal: true });

  const game = await launchGame(page, 'practice', ['Ann']);
  // The D16 has been read back from the journal: 32 points with one dart make an average of 96.
  await expect(figure(game, '3-dart avg')).toHaveText('96.0');
  await page.evaluate(() => document.getElementById('gback')?.click());
  // Leaving in good order moves the dart into the log and clears the journal, so it cannot be
  // counted twice at the next start.
  await expect.poll(stored).toMatchObject({ newest: { s: 16, m: 2 }, journal: false });
});

test('the panels turn over at midnight, and a visit across it gets no reading', async ({ page }) => {
  // Hour 24 is the midnight that ends the day of NOON, in local time.
  const midnight = new Date(NOON).setHours(24);
  await page.clock.install({ time: midnight - 3_600_000 });
  const game = await hostGame(page, 'practice', ['Ann']);
  await press(game, '3 DART COACH');
  // The clock runs on after install, and pauseAt can only go forward. Starting an hour early
  // leaves the page time to load before this jump.
  await page.clock.pauseAt(midnight - 2000);
  await game.throw('T20 T20');
  await page.clock.runFor(100);
  await expect(figure(game, 'Darts')).toHaveText('2');
  // From 1.9 seconds before midnight to 6.1 seconds after it, with no dart thrown: the panels must
  // notice the new day by themselves.
  await page.clock.runFor(8000);
  await expect(figure(game, 'Darts')).toHaveText('0');
  // This is the third dart of the visit but the first of the day. The day counts it, and the
  // coach, lacking a visit that lies within one day, stays silent.
  await game.throw('T20');
  await page.clock.runFor(100);
  await expect(figure(game, 'Darts')).toHaveText('1');
  await expect(card(game, '3 Dart Coach')).toBeHidden();
});

test('the Sight Test runs twice and compares, and leads on to its follow-ups', async ({ page }) => {
  await page.clock.setFixedTime(NOON);
  // Yesterday's log holds 4 targets × 16 rounds × 3 darts = 192 darts.
  const game = await hostGame(page, 'practice', ['Ann'], {}, { stored: { [LOG_KEY]: calibrated(NOON - DAY_MS) } });
  const said = await listen(game);
  await press(game, 'D16');
  await press(game, 'SIGHT TEST');
  await throwAll(game, groupsAt('BULL', 0, 0));
  await expect(card(game, 'Sight test')).toContainText('TREBLE 20TOPTarget 2 of 5 · dart 1 of 3');
  expect(await game.turn()).toEqual({ seat: 0, aim: { segment: 20, multiplier: 3 } });
  await press(game, 'STOP TEST');
  // Stopping gives back the aim chosen before the test, D16, and stores no result for a test left
  // halfway.
  expect(await game.turn()).toEqual({ seat: 0, aim: { segment: 16, multiplier: 2 } });
  expect(await storedJson(page, 'plix-sight-v1')).toBeNull();

  await press(game, 'SIGHT TEST');
  // The bounce-out must not use up a dart. The 15 that follow fill the five targets exactly, and
  // one too many would shift the later groups.
  await press(game, 'BOUNCE-OUT');
  // The misses are 10, 20, 10, 10 and 10 mm, on average 60 / 5 = 12 mm low.
  await throwAll(game, [...groupsAt('BULL', 0, -10), ...groupsAt('T20', 0, -20), ...groupsAt('T6 T3 T11', 0, -10)]);
  await expect(dialog(game)).toContainText('SIGHT SCORE 83 / 100 Run it again another time to see if you improve.');
  await expect(dialog(game)).toContainText(/you pull 12 mm low\..*You drop low on the high targets/);

  await press(game, 'FIX TREBLE 20');
  await expect(card(game, 'Sight test')).toContainText('AIM 20 MM HIGHER');
  await throwAll(game, groupsAt('T20', 0, -2));
  await expect(dialog(game)).toContainText('Better ✓TREBLE 20 was 20 mm off, now 2 mm.');
  await press(game, 'BACK TO MAP');
  await press(game, 'TRY A CHANGE');
  await press(game, 'Slow the throw down');
  // The first three darts are thrown as usual and the next three with the change. From 2 mm off to
  // 12 mm off is the "10 mm further".
  await throwAll(game, [...groupsAt('T20', 0, -2), ...groupsAt('T20', 0, -12)]);
  await expect(dialog(game)).toContainText('Slow the throw down made it worse. Group the same, and 10 mm further.');
  await press(game, 'BACK TO MAP');

  // An hour and a half later is shown as "2 hr ago".
  await page.clock.setFixedTime(NOON + 90 * 60_000);
  await press(game, 'RUN AGAIN');
  await throwAll(game, groupsAt(ALL_FIVE, 0, -3));
  await expect(dialog(game)).toContainText('96 / 100 ▲ 13Vs last time (2 hr ago): average pull 12 → 3 mm improving ✓');
  // Row 0 is the heading and row 1 the bull. The cells' texts run together without spaces, so the
  // 3 of one cell stands right before "3 mm" in the next.
  await expect(dialog(game).getByRole('row').nth(2)).toHaveText('TREBLE 2033 mm (was 20)dead on0 mm');
  // Two runs are stored. Neither the fix nor the tried change in between has added one or altered
  // the first.
  expect(await storedJson(page, 'plix-sight-v1')).toMatchObject([{ score: 83, targets: { T20: 20 } }, { score: 96 }]);
  expect((await said()).slice(6, 10)).toEqual([
    'Good. Now, treble eleven',
    'Sight test done. Here is your map.',
    'You were landing 20 mm low. So aim 20 mm higher. Throw three.',
    'Better.',
  ]);
});

test('a Sight Test by the pad counts hits, measures nothing, and recommends no change', async ({ page }) => {
  await page.clock.setFixedTime(NOON);
  // Earlier in the day there was a board.
  const stored = { [LOG_KEY]: calibrated(NOON - HOUR_MS) };
  const game = await hostGame(page, 'practice', ['Ann'], {}, { stored });
  const rows = (texts: string[]) => expect(dialog(game).locator('tbody tr')).toHaveText(texts);
  await press(game, 'SIGHT TEST');
  // In threes: one hit on the bull, where 25 counts, two on T20, one each on T6 and T3. The last
  // two darts open T11, and singles of the right number do not count there.
  await game.throw('MISS S5 25 T20 T20 S1 T6 S6 S10 T3 MISS MISS S11 S11');
  await press(game, 'UNDO');
  // Undo took one S11 back, so it takes two misses to reach the fifteenth dart.
  await game.throw('MISS MISS');
  await rows(['BULL1 of 3', 'TREBLE 202 of 3', 'TREBLE 61 of 3', 'TREBLE 31 of 3', 'TREBLE 110 of 3']);
  // Darts from the pad have no position. Hits can be counted, but there is no pull to measure and
  // so no run to keep for comparison.
  expect(await storedJson(page, 'plix-sight-v1')).toBeNull();
  await press(game, 'FIND MY SETUP');
  await press(game, 'TEMPO');
  await game.throw('S11 S11 S11 MISS MISS T11 MISS MISS MISS');
  await rows(['Your normal tempo0 of 3', 'Slower and smoother1 of 3', 'A touch quicker0 of 3']);
});

test('the 3 Dart Coach reads its tip out while VOICE is on', async ({ page }) => {
  await page.clock.setFixedTime(NOON);
  const game = await hostGame(page, 'practice', ['Ann'], {}, { stored: { [LOG_KEY]: calibrated(NOON - DAY_MS) } });
  const said = await listen(game);
  const lowVisit = () => throwAll(game, groupsAt('T20', 0, -20));
  await expect(button(game.frame, 'VOICE')).toBeHidden();
  await press(game, 'T20');
  await press(game, '3 DART COACH');
  // The same visit is thrown three times, with VOICE off, on and off again. The single line
  // expected at the end belongs to the second.
  await lowVisit();
  await press(game, 'VOICE');
  await lowVisit();
  await press(game, 'VOICE');
  await lowVisit();
  await expect(card(game, '3 Dart Coach')).toContainText('VISIT 3');
  await press(game, 'UNDO');
  await expect(card(game, '3 Dart Coach')).toBeHidden();
  // Taken back before the device found the time to speak of it.
  await game.frame.evaluate(() => {
    const dart = { segment: 20, multiplier: 3 };
    // Dispatching the event by hand handles the dart at once, so the undo follows in the same
    // task. A posted message would arrive only after it.
    window.dispatchEvent(new MessageEvent('message', { data: { type: 'dart', dart }, source: window.parent }));
    window.plixUndo?.();
    return new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 100)));
  });
  // Three visits make nine darts and one was undone. The dart taken back at once must leave the
  // count at eight and bring no card back.
  await expect(figure(game, 'Darts')).toHaveText('8');
  await expect(card(game, '3 Dart Coach')).toBeHidden();
  // 20 mm below the middle of the treble the darts land 83 mm out, in the single 20: three of them
  // score 60.
  expect(await said()).toEqual([
    "60. Tight group, but 20 millimetres low of T20. Your throw repeated, so don't change it: aim 20 mm higher.",
  ]);
});

test('SHARE hands the log to the share sheet, and without one to the clipboard', async ({ page }) => {
  const game = await hostGame(page, 'practice', ['Ann']);
  const toast = game.frame.getByRole('status');
  // The heading comes first, then a row for the D16: segment 16, multiplier 2, an empty ring and
  // 32 points.
  const csv = expect.stringMatching(/^time,day,.*\n.*,16,2,,32,/);
  await game.throw('D16');
  await press(game, 'DAILY LOG');
  const shared = await game.frame.evaluateHandle(() => {
    const sheets: unknown[] = [];
    navigator.share = (data) => {
      sheets.push(data);
      // Browsers reject with AbortError when the user closes the share sheet. That is no failure,
      // so the page must show no message.
      return Promise.reject(new DOMException('Cancelled', 'AbortError'));
    };
    return sheets;
  });
  await press(game, 'SHARE');
  expect(await shared.jsonValue()).toEqual([{ title: 'PLIX practice log', text: csv }]);
  await expect(toast).toBeEmpty();

  await game.frame.evaluate(() => Object.assign(navigator, { share: undefined }));
  await press(game, 'SHARE');
  await expect(toast).toHaveText('Copied 1 darts');
  expect(await page.evaluate(() => navigator.clipboard.readText())).toEqual(csv);
  // navigator.clipboard is a getter without a setter, so a plain assignment would not replace it.
  await game.frame.evaluate(() => Object.defineProperty(navigator, 'clipboard', { value: undefined }));
  await press(game, 'COPY ALL DARTS (CSV)');
  await expect(toast).toHaveText('Copy not available here, try SHARE');
});

test('the activity log can tell the start of a Sight Test from the trainer’s', async ({ page }) => {
  const game = await hostGame(page, 'practice', ['Ann']);
  // The log function belongs to the page around the game, not to the game's frame. Its first
  // argument is ignored here.
  const logged = await page.evaluateHandle(() => {
    const details: unknown[] = [];
    window.plixLog = (_, detail) => void details.push(detail);
    return details;
  });
  await press(game, 'SIGHT TEST');
  await press(game, 'CHECKOUTS');
  expect(await logged.jsonValue()).toEqual([
    { step: 'sighttest', phase: 'start' },
    { step: 'checkout', phase: 'start' },
  ]);
});

test('above a phone’s score pad, the board, the visit and the average are in sight together', async ({ page }) => {
  await page.setViewportSize(SCREENS.phone);
  await page.clock.install();
  // Left on from another game, it would add misses here that nobody threw.
  await openApp(page, { stored: { ...GUEST, 'plix-one-dart': '1' } });
  const game = await launchGame(page, 'practice', ['Ann']);
  // One bull is 50 points with one dart, an average of 150.
  await button(page, 'BULL').click();
  await page.clock.runFor(1000);
  await expect(figure(game, '3-dart avg')).toHaveText('150.0');
  // None of these checks scrolls, so the three parts have to be in sight at the same moment.
  for (const part of [game.frame.locator('.pr-board'), game.frame.locator('.pr-visit'), figure(game, '3-dart avg')])
    await expect(part).toBeInViewport({ ratio: 0.99 });
});

test('the checkout trainer keeps its tally across visits to the page', async ({ page }) => {
  await page.clock.install();
  // Two attempts without a hit are on record, so the first checkout below makes it 1 of 3.
  const stored = { 'plix-checkout-v1': JSON.stringify({ 1: { a: 2, h: 0 } }) };
  const game = await hostGame(page, 'practice', ['Ann'], {}, { stored });
  await stopClock(page);
  const trainer = card(game, 'Checkout trainer');
  await press(game, 'CHECKOUTS');
  // The trainer's own suggestion, without its arrows, is a list of darts. Throwing it finishes
  // whatever number was asked for.
  await game.throw((await trainer.locator('.pr-where').innerText()).replaceAll('→', ''));
  // These fall while the success is still on show. They must not count as an attempt, so the tally
  // stays at 1/3.
  await game.throw('MISS MISS MISS');
  await expect(trainer).toContainText('✓ CHECKOUT!SESSION 1/3 · 33%');
  await page.clock.runFor(1900);
  await expect(trainer).toContainText('Dart 1 of');
  await game.throw('MISS MISS MISS');
  await expect(trainer).toContainText('✗ missed');
  await press(game, 'STOP');
  // The pause after a miss was still running when STOP was pressed. Letting it run out shows that
  // it does not bring the trainer back.
  await page.clock.runFor(1900);
  await expect(trainer).toBeHidden();

  // The clock was stopped above, and a page opened now would wait on timers that never fire.
  await page.clock.resume();
  const again = await hostGame(page, 'practice', ['Ann']);
  await press(again, 'CHECKOUTS');
  await expect(card(again, 'Checkout trainer')).toContainText('SESSION 1/4 · 25%');
});

withService('the account’s coach keeps the days, debriefs and answers, until it is gone', async ({ page, service }) => {
  await page.clock.install({ time: NOON });
  const account = service.signIn('ann@example.com', 'Ann');
  const elsewhere = { action: 'sync', days: [{ day: '2025-02-28', summary: { darts: 300, avg3: 41.5 } }] };
  // This day goes to the service directly, as if from another device. The page can only learn of
  // it through the account.
  service.answer({ method: 'POST', path: '/coach', fields: elsewhere, token: account.session.access_token }, '');
  // Without its first dart the log has 14, one short of what a debrief asks for.
  const log = logOf(groupsAt(ALL_FIVE, 0, 0).slice(1), { from: NOON - 60_000 });
  await openWithService(page, service, { 'plix-account': account, [LOG_KEY]: log });
  const game = await launchGame(page, 'practice', ['Ann']);
  const box = panel(game, 'AI DEBRIEF').locator('.pr-ai');
  // The calls are filtered anew each time, so a poll sees those that arrive later.
  const sent = (action: string) => service.calls.map(({ fields }) => fields).filter((call) => call.action === action);
  const ask = async (question: string) => {
    await game.frame.getByLabel('Ask the coach').pressSequentially(question);
    await page.keyboard.press('Enter');
  };

  await press(game, 'AI DEBRIEF');
  await expect(box).toContainText('Throw at least 15 darts today first');
  await page.clock.fastForward(4000);
  await expect.poll(() => sent('sync')).toMatchObject([{ days: [{ day: dayKey(NOON), summary: { darts: 14 } }] }]);
  await game.throw('T20 T20 T20');
  await page.clock.fastForward(60_000);
  await expect.poll(() => sent('sync')[1]).toMatchObject({ days: [{ summary: { darts: 17 } }] });
  await press(game, 'AI DEBRIEF');
  // 41.5 is the average of the day from the other device, so this shows that synced days reach the
  // debrief.
  await expect(box).toContainText(
    /17 darts at .*Last time you averaged 41.5.*Next session · Thirty at the 20.*2\. Count/,
  );
  await ask('<b>t20</b> or 19?');
  await expect(box).toContainText('my answer to “<b>t20</b> or 19?”');

  await press(game, 'SIGHT TEST');
  await throwAll(game, [...groupsAt('BULL', 0, 9), ...groupsAt('T20 T6 T3 T11', 0, 0)]);
  await press(game, 'FIND MY SETUP');
  await press(game, 'TEMPO');
  // On the bull, 9 mm off is the normal throw, 2 the slower and 5 the quicker one. The best beats
  // the normal by 9 − 2 = 7 mm.
  await throwAll(
    game,
    [9, 2, 5].flatMap((dy) => groupsAt('BULL', 0, dy)),
  );
  await expect(dialog(game)).toContainText('That’s 7 mm better than your normal');
  await press(game, 'ASK THE COACH');
  // The coach gets the ways of throwing from best to worst, not in the order they were thrown.
  await expect(dialog(game)).toContainText(
    'Slower and smoother (0, 2); A touch quicker (0, 5); Your normal tempo (0, 9)',
  );
  await press(game, 'DONE');
  // The device's clock takes a token for good that the service refuses.
  await page.evaluate(() => {
    const { session, ...player } = JSON.parse(localStorage.getItem('plix-account') ?? '{}');
    localStorage.setItem('plix-account', JSON.stringify({ ...player, session: { ...session, access_token: 'old' } }));
  });
  await ask('And now?');
  await expect(box).toContainText('my answer to “And now?”');
  const again = { chat: [{ q: '<b>t20</b> or 19?' }] };
  // The first question and the one about the setup start without a history. "And now?" was sent
  // twice, once with the refused token and once more after it was renewed, and its history holds
  // the typed question but not the one about the setup.
  expect(sent('ask')).toMatchObject([{ chat: [] }, { chat: [] }, again, again]);
  await press(game, 'DAILY LOG');
  // The cells run together: 0m, 300 darts, 41.5. The cloud marks the day that came from the
  // service.
  await expect(dialog(game).getByRole('row').last()).toContainText('28 Feb ☁0m30041.5');
  await press(game, 'CLOSE');

  // The answer arrives but is not what the coach sends. Without the headers the browser would
  // withhold it, and the page would see a lost connection instead.
  await page.route('**/coach', (route) => route.fulfill({ body: 'Down', headers: ANY_ORIGIN }));
  await ask('Hello?');
  await expect(box).toHaveText('The coach is unavailable right now.');
  // Playwright tries the newest route first, so this one takes over from the one above.
  await page.route('**/coach', (route) => route.abort());
  await ask('Hello?');
  await expect(box).toHaveText('No connection. Check the Wi-Fi and try again.');
  // An expiry long past makes the page renew the session before it asks. When that call fails for
  // want of a connection, the player must hear so and not be told to sign in.
  const lapsed = JSON.stringify({ ...account, session: { ...account.session, expires_at: 1 } });
  await page.route('**/auth', (route) => route.abort());
  await page.evaluate((text) => localStorage.setItem('plix-account', text), lapsed);
  await ask('Anybody?');
  await expect(box).toHaveText('No connection. Check the Wi-Fi and try again.');
  await page.evaluate(() => localStorage.removeItem('plix-account'));
  await ask('Hello?');
  await expect(box).toContainText('Sign in on the home screen to use the AI coach.');
});

test('on a TV, the remote reaches the last panel, and Back closes a sheet before the page', async ({ page }) => {
  await page.setViewportSize(SCREENS.tv);
  await openApp(page);
  const game = await launchGame(page, 'practice', ['Ann']);
  await page.keyboard.press('Escape');
  await expect(button(page, 'Score by hand')).toBeVisible();
  await choose(button(game.frame, 'Aiming at'));
  await choose(button(game.frame, 'Last darts'));
  // The remote must have scrolled the panel into view, since this check does not scroll by itself.
  await expect(game.frame.getByText('Throw a dart to start.')).toBeInViewport();
  await choose(button(game.frame, 'DAILY LOG'));
  await expect(dialog(game)).toContainText('Nothing logged yet.');
  await page.keyboard.press('Escape');
  await expect(dialog(game)).toBeHidden();
  // The same key that could close the page has closed the sheet alone, and the page behind is
  // still there.
  await expect(button(game.frame, 'DAILY LOG')).toBeVisible();
});
