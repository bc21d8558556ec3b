/*
 * Plays 501 with four people and two computer players on a test board, taking the troubles in
 * turn, one for each visit of a person. The test throws the darts, keeps its own chalk of what
 * really landed, and compares that with the app's record between visits and at the end of a match.
 * Page, board and pauses run at the same speed, so waits written in game seconds stay in
 * proportion. A misread dart makes record and chalk differ on purpose until a later visit puts it
 * right.
 */
import type { Page } from '@playwright/test';
import { hitAt, pointAt } from '../src/common/board';
import { points, shotLabel } from '../src/common/dart';
import { sum } from '../src/common/numbers';
import { mulberry32 } from '../src/common/random';
import { sleep } from '../src/common/time';
import type { Hit } from '../src/contract/dart';
import { startTestBoard } from './board/test-board';
import { expect, type Game, launchGame, openApp, test } from './kit';
import { button, fixKey, openFix, storedJson } from './kit/app';
import { BOARD_OWNER, boardSettled, linkBoard } from './kit/board';

/** `npm run soak` plays ten hours, which takes one; the ordinary run ends once each trouble has come. */
const HOURS = Number(process.env.PLIX_SOAK_HOURS ?? 0);
const SPEED = HOURS ? 10 : 5;
const COMPUTER = { cpu: 'easy' as const };
const ROSTER = ['Ann', 'Bob', { name: 'Rusty', ...COMPUTER }, 'Cy', 'Dee', { name: 'Dusty', ...COMPUTER }];
const MATCH = { x01: 501, legs: 1, out: 'Straight' };
const T19: Hit = { segment: 19, multiplier: 3 };

/** One for each visit of a person, in turn: a short run sees them all, and in a long one everybody does. */
const TROUBLES = ['misread', 'corrected', 'pulled early', 'phantom', 'link lost', 'app closed', 'hand read'] as const;

interface Visit {
  seat: number;
  darts: Hit[];
}

/**
 * Runs inside the page before the app's code, so it can use nothing from this module but its
 * argument.
 */
function speedUpClock(speed: number): void {
  for (const clock of [Date, performance]) {
    const real = clock.now.bind(clock);
    // The fast clock starts from the real reading instead of jumping: at speed 5, two real seconds
    // later it shows ten seconds more.
    const start = real();
    clock.now = () => Math.round(start + (real() - start) * speed);
  }
  for (const name of ['setTimeout', 'setInterval'] as const) {
    const real = window[name].bind(window);
    Reflect.set(window, name, (action: () => void, ms = 0, ...args: []) => real(action, ms / speed, ...args));
  }
}

/** Somebody else puts the first dart of a player's latest visit right. Nobody waits until that is done. */
async function correct(page: Page, name: string, dart: Hit): Promise<void> {
  await openFix(page);
  // The board reported this dart as T19, so that is the label to look for, not the one that
  // landed.
  await button(page.locator('#gfix li', { hasText: name }).first(), shotLabel(T19))
    .first()
    .click();
  if (dart.multiplier > 1) await fixKey(page, dart.multiplier === 2 ? 'DOUBLE' : 'TREBLE').click();
  await fixKey(page, String(dart.segment)).click();
}

test('an evening of 501 on the board, whatever goes wrong, ends with every dart in its place', async ({ page }) => {
  const realMs = (HOURS * 3_600_000) / SPEED;
  test.setTimeout(realMs + 120_000);
  const board = await startTestBoard({ speed: SPEED });
  const random = mulberry32(9);
  const pause = (seconds: number) => sleep((seconds * 1000) / SPEED);
  const settled = () => boardSettled(page, board);
  await page.addInitScript(speedUpClock, SPEED);
  await openApp(page, { stored: { ...BOARD_OWNER, 'plix-cpu-fast': '1' } });
  await linkBoard(page, board);

  const endsAt = Date.now() + realMs;
  let game: Game;
  let played = 0;
  // Without PLIX_SOAK_HOURS the end time has come at once, and the run stops after the seventh
  // visit of a person.
  const goesOn = () => Date.now() < endsAt || played < TROUBLES.length;
  let misread: Visit | null = null;

  // The record counts seats from 1, so the computers at places 2 and 5 of the roster are seats 3
  // and 6, the multiples of three.
  const told = (darts: readonly (Hit & { seat: number })[]) =>
    darts.filter(({ seat }) => seat % 3 > 0).map((dart) => `${dart.seat} ${shotLabel(dart)}`);
  /** The players' own chalk. */
  const chalked = (visits: readonly Visit[]) =>
    told(visits.flatMap(({ seat, darts }) => darts.map((dart) => ({ ...dart, seat: seat + 1 }))));

  async function visit(seat: number, left: number): Promise<Visit> {
    const trouble = TROUBLES[played++ % TROUBLES.length];
    const mine: Visit = { seat, darts: [] };
    const rem = () => left - sum(mine.darts.map(points));
    while (mine.darts.length < 3 && rem() > 0) {
      await pause(2 + random() * 3);
      const landing = pointAt(random() * 172, random() * 2 * Math.PI);
      const hit = hitAt(landing);
      const first = mine.darts.length === 0;
      // Above 200 the visit can't end the leg, whichever dart is counted: from 201, T19 and two
      // T20s still leave 24. Misses and bulls are left out, so the correction is a plain number
      // key.
      if (first && trouble === 'misread' && left > 200 && hit.segment % 25 > 0) {
        board.throw([T19]);
        misread = mine;
      } else board.throwAt(landing);
      mine.darts.push(hit);
      // The troubles below strike between the first dart and the second, and not after a dart that
      // ends the visit.
      if (!first || rem() <= 0) continue;

      await settled();
      if (trouble === 'pulled early') break;
      if (trouble === 'corrected' && misread) {
        const [wrong] = misread.darts as [Hit];
        await correct(page, ROSTER[misread.seat] as string, wrong);
        misread = null;
      }
      if (trouble === 'phantom') {
        board.throw('S3');
        await settled();
        await page.evaluate(() => window.plixUndoDart?.());
        await expect.poll(() => game.turn()).toMatchObject({ seat, darts: 1 });
      }
      if (trouble === 'link lost') {
        board.setReachable(false);
        await pause(5 + random() * 30);
        board.setReachable(true);
        await page.waitForFunction(() => window.plixBoard?.state === 'connected');
      }
      if (trouble === 'app closed') {
        await page.reload();
        await page.waitForFunction(() => window.plixLaunch);
        // The old game went with the reload, so the later checks need the handle of the resumed
        // one.
        game = await launchGame(page, 'x01', ROSTER, { resume: true });
        await linkBoard(page, board);
        await settled();
      }
    }
    await pause(3);
    // A single 3 read as the hand reaches in. It isn't chalked, so scoring it would fail the
    // comparison.
    if (trouble === 'hand read') board.say({ messageType: 'info', responseType: 'throw', fieldHit: 3, multiplier: 1 });
    board.takeout();
    // The app books the darts not thrown as misses, so the chalk does too: T20 alone becomes T20,
    // MISS, MISS.
    if (trouble === 'pulled early') while (mine.darts.length < 3) mine.darts.push({ segment: 0, multiplier: 0 });
    await settled();
    await expect(page.locator('#gfix')).toBeHidden();
    return mine;
  }

  while (goesOn()) {
    game = await launchGame(page, 'x01', ROSTER, MATCH);
    await settled();
    const visits: Visit[] = [];
    const over = async () => (await game.heard('plix:record')).length > 0;
    while (goesOn() && !(await over())) {
      const turn = await game.turn();
      // A computer player throws by itself; the test only waits until a person is up.
      if (!turn || typeof ROSTER[turn.seat] !== 'string') {
        await sleep(20);
        continue;
      }
      visits.push(await visit(turn.seat, turn.rem ?? 0));
      // Until the correction the record has a T19 where the chalk has the real dart, so nothing is
      // compared.
      if (misread || (await over())) continue;
      const record = () => storedJson(page, 'plix-stats-live-x01') as Promise<{ darts: (Hit & { seat: number })[] }>;
      await expect.poll(async () => told((await record()).darts)).toEqual(chalked(visits));
      await pause(5);
    }
    if (await over()) expect(told((await game.record()).darts)).toEqual(chalked(visits));
  }
  console.log(`${played} visits`);
  await board.close();
});
