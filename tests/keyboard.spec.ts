/*
 * Types scores and darts on a real keyboard and checks what reaches the game, what the announcer
 * plays and which keys must be left alone. In 501/301 the keys build a visit's total, in other
 * games a single dart, and Enter sends either. The results are read from the messages that the
 * game's frame has posted.
 */
import type { Request } from '@playwright/test';
import { shotLabel } from '../src/common/dart';
import { expect, launchGame, openApp, test } from './kit';
import { button, expectToast, openFix } from './kit/app';

test('a match is scored from the keyboard alone, and the announcer calls it', async ({ page }) => {
  // Two that are asked for together can arrive in any order.
  const requests: Request[] = [];
  // Listening starts before the app opens, so that no early clip is missed.
  page.on('request', (request) => requests.push(request));
  await openApp(page);
  // Each clip is really fetched, decoded and played, only faster.
  const ended = await page.evaluateHandle(() => {
    const clips = { count: 0 };
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function () {
      this.playbackRate.value = 20;
      // Buffers of a single sample are silent to the ear and are not counted as calls.
      if ((this.buffer?.length ?? 0) > 1) this.addEventListener('ended', () => clips.count++);
      start.call(this);
    };
    return clips;
  });
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
  // `calls` is the running total of clips that have ended since the start, not the number for this
  // visit. Waiting for it keeps one visit's calls from running into the next.
  const visit = async (keys: string, calls: number) => {
    for (const key of [...keys.split(' '), 'Enter']) await page.keyboard.press(key);
    await expect.poll(() => ended.evaluate(({ count }) => count)).toBe(calls);
  };
  await visit('1 8 1 0', 2);
  // Escape drops the 9, and Backspace turns 27 into 2, so 26 is entered. Two clips follow: Bob's
  // score and the 121 that Ann needs.
  await visit('9 Escape 2 7 Backspace 6', 4);
  // Moves the focus into the game's frame; the keys must still count from there.
  await game.frame.locator('body').click({ position: { x: 5, y: 5 } });
  await visit('1 2 1', 5);
  const called: string[] = [];
  for (const request of requests) {
    // Drops a `-b` or `-c` ending, so that any recording of a call gives the same name.
    const clip = /announcer\/(.*?)(-[bc])?\.mp3/.exec(request.url())?.[1];
    if (clip && (await request.response())?.ok()) called.push(clip);
  }
  expect(called).toEqual(['game-on', 'score-180', 'score-026', 'require-121', 'game-shot-match']);
  expect((await game.record()).players.map(({ placed }) => placed)).toEqual([1, 2]);
});

test('an empty Enter between two typed scores is nobody’s visit, and still goes on to the next leg', async ({
  page,
}) => {
  await page.clock.install();
  await openApp(page);
  const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 40, legs: 2 });
  const enterTwice = async () => {
    for (const _ of [1, 2]) {
      await page.clock.runFor(1000);
      await page.keyboard.press('Enter');
    }
  };
  await enterTwice();
  await game.expectUp(0, 40);
  await page.keyboard.type('40\n');
  await expect(button(game.frame, /NEXT LEG/)).toBeVisible();
  // The first Enter opens the next leg, where Bob begins; the second must not cost him a visit.
  await enterTwice();
  await game.expectUp(1, 40);
  await enterTwice();
  await page.keyboard.type('1\n');
  await game.expectUp(0, 40);
  // What the match still has to say would be taken for the drill's.
  const lastThree = async () => (await game.heard('plix:dart')).slice(-3).map(shotLabel);
  await expect.poll(lastThree).toEqual(['S1', 'MISS', 'MISS']);

  const drill = await launchGame(page, 'lockdown', ['Ann']);
  await enterTwice();
  await page.keyboard.type('m\n');
  await expect.poll(async () => (await drill.heard('plix:dart')).map(shotLabel)).toEqual(['MISS']);
});

test('darts are typed one by one, but not into text fields, shortcuts or Fix a score', async ({ page }) => {
  await openApp(page);
  const game = await launchGame(page, 'clock', ['Ann'], { autostart: false });
  const name = game.frame.getByPlaceholder('Player 1');
  await name.click();
  // B and 20 would both be valid darts, so a leak from the text field would show in the final
  // list.
  await page.keyboard.type('Bob 20');
  await expect(name).toHaveValue('Bob 20');
  await game.frame.getByRole('button', { name: 'START' }).click();

  await page.keyboard.press('Alt+5');
  await page.keyboard.type('t20');
  await expect(page.locator('#kbd-buf')).toHaveText('T20');
  // Enter sends the T20. There is no treble 25, so the second entry brings up the hint instead of
  // a dart.
  await page.keyboard.type('\nt25\n');
  await expectToast(page, 'Type T20, D16, 5, 25, B or M');
  await openFix(page);
  await page.keyboard.type('7');
  await page.keyboard.press('Escape');
  // One Backspace for each character of T25, in case the refused entry is still there.
  for (let again = 0; again < 3; again++) await page.keyboard.press('Backspace');
  await page.keyboard.type('b\n');
  await expect.poll(async () => (await game.heard('plix:dart')).map(shotLabel)).toEqual(['T20', 'BULL']);
});
