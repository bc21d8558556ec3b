/*
 * Plays whole games of Shanghai in the hosted frame and checks scores, banners, speech and the
 * record sent at the end. Darts are thrown as text, and the page's clock is then stopped so that
 * banners and pauses can be observed at chosen moments. The clock has to be installed before the
 * game is hosted, or the game's timers would run on real time.
 */
import { range } from '../src/common/numbers';
import { expect, type Game, hostGame, test } from './kit';
import { nextFrame, stopClock } from './kit/app';

const KEY = 'shanghai-classic';
const said = async (game: Game) => (await game.heard('plix:say')).map(({ text }) => text);

test('twenty rounds with a halving and the lucky 8 end in a draw', async ({ page }) => {
  await page.clock.install();
  const game = await hostGame(page, KEY, ['Ann Lee', 'Bob']);
  const banner = game.frame.getByRole('status');
  // Both players hit one single in each of rounds 1 to 6, which gives them 1 + 2 + 3 + 4 + 5 + 6 =
  // 21 points.
  await game.throw(
    range(1, 6)
      .map((round) => `${round} M M ${round} M M`)
      .join(' '),
  );
  await stopClock(page);
  // Round 7 is missed by both, so 21 is halved and rounded down to 10.
  await game.throw('M M M M M M');
  await nextFrame(page);
  await expect(banner).toHaveText('HALVEDBob · 21 → 10');
  await page.clock.runFor(1400);
  await nextFrame(page);
  await expect(banner).toHaveText('LUCKY 8Double points · Ann Lee to throw');
  // Both finish round 8, where a single counts 16, and Ann has thrown in round 9. That leaves Bob
  // to throw when the next banner comes.
  await game.throw('8 M M 8 M M 9 M M');
  await nextFrame(page);
  await expect(banner).toBeHidden();
  await page.clock.runFor(1500);
  await nextFrame(page);
  await expect(banner).toHaveText('ROUND 9Aim for the 9s · Bob to throw');
  const rest = range(10, 20).map((round) => `${round} M M ${round} M M`);
  await game.throw(`9 M M ${rest.join(' ')}`);

  const record = await game.record();
  // From 10 the score goes to 26 after the lucky 8 and 35 after round 9. Rounds 10 to 20 add 165,
  // which makes 200 for both.
  expect(record).toMatchObject({ game_title: 'Shanghai', players: Array(2).fill({ placed: 1, score: 200 }) });
  // Twenty rounds of three darts for two players.
  expect(record.darts).toHaveLength(120);
  await expect(game.frame.getByRole('heading', { name: 'ANN LEE & BOB' })).toBeVisible();
  expect(await said(game)).toEqual(expect.arrayContaining(['Ann. No score. Halved to 10.', "It's a draw, with 200."]));
});

test('a Shanghai wins after a pause in which only undo counts', async ({ page }) => {
  await page.clock.install();
  const game = await hostGame(page, KEY, ['Ann', 'Mohammed']);
  await stopClock(page);
  // Ann scores 9 with three trebles. Mohammed's treble, single and double make the Shanghai, and
  // the bull falls into the pause after it.
  await game.throw('T1 T1 T1 T1 S1 D1 BULL');
  expect(await game.turn()).toBeNull();
  // Undo takes back the D1 and not the bull, as the turn below shows, so the bull was never
  // counted. The five seconds that follow prove that the pending win went with it.
  expect(await game.undo()).toBe(true);
  await page.clock.runFor(5000);
  expect(await game.turn()).toEqual({ seat: 1, aim: { segment: 1, multiplier: 2 } });
  await game.throw('D1');
  await page.clock.runFor(1600);

  const record = await game.record();
  // Mohammed wins with 6 points against 9, because a Shanghai beats the score.
  expect(record.players).toMatchObject([
    { placed: 2, score: 9 },
    { placed: 1, score: 6 },
  ]);
  expect(record.darts).toHaveLength(6);
  await expect(game.frame.getByText('Single, double and treble 1 in one visit')).toBeVisible();
  // A range over the text yields a rectangle for each line it takes up, so 1 means that the name
  // did not wrap.
  const linesOf = (element: Element) => {
    const text = document.createRange();
    text.selectNodeContents(element);
    return text.getClientRects().length;
  };
  expect(await game.frame.getByText('MOHAMMED', { exact: true }).evaluate(linesOf)).toBe(1);
  expect(await game.undo()).toBe(false);
});

test('online, a bull during that pause sends the record once and starts the rematch', async ({ page }) => {
  await page.clock.install();
  const game = await hostGame(page, KEY, ['Ann', 'Bob'], { onlineStart: true });
  await stopClock(page);
  await game.throw('S1 D1 T1 T20');
  // The T20 in the pause changed nothing: the game still waits between two games and aims at the
  // bull.
  expect(await game.turn()).toEqual({ seat: 0, aim: { segment: 25, multiplier: 2 }, between: true });
  await game.throw('BULL');
  // Well past the end of the pause, so a timer that still ran would send a second record.
  await page.clock.runFor(5000);
  expect(await game.turn()).toEqual({ seat: 0, aim: { segment: 1, multiplier: 3 } });
  expect(await game.heard('plix:record')).toHaveLength(1);
});
