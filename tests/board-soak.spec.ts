import { hitAt, pointAt } from '../src/common/board';
import { points } from '../src/common/dart';
import { mulberry32 } from '../src/common/random';
import { sleep } from '../src/common/time';
import { startTestBoard } from './board/test-board';
import { expect, launchGame, openApp, test } from './kit';
import { BOARD_OWNER, boardSettled, linkBoard } from './kit/board';

/** `npm run soak` plays ten hours, which takes one; the ordinary run plays three minutes. */
const HOURS = Number(process.env.PLIX_SOAK_HOURS ?? 0.05);
const SPEED = 10;

function speedUpClock(speed: number): void {
  for (const clock of [Date, performance]) {
    const real = clock.now.bind(clock);
    const start = real();
    clock.now = () => Math.round(start + (real() - start) * speed);
  }
  for (const name of ['setTimeout', 'setInterval'] as const) {
    const real = window[name].bind(window);
    Reflect.set(window, name, (action: () => void, ms = 0, ...args: []) => real(action, ms / speed, ...args));
  }
}

test('a long night on the board ends with the same score on both sides', async ({ page }) => {
  const realMs = (HOURS * 3_600_000) / SPEED;
  test.setTimeout(realMs + 120_000);
  const board = await startTestBoard({ speed: SPEED });
  const random = mulberry32(9);
  const pause = (seconds: number) => sleep((seconds * 1000) / SPEED);
  await page.addInitScript(speedUpClock, SPEED);
  await openApp(page, { stored: BOARD_OWNER });
  await linkBoard(page, board);

  // The players' own chalk: straight out, so that only going below zero is a bust.
  const thrown: string[] = [];
  const counted: string[] = [];
  const endsAt = Date.now() + realMs;
  while (Date.now() < endsAt) {
    const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 501, legs: 1, out: 'Straight' });
    const left = [501, 501];
    await boardSettled(page, board);
    for (let seat = 0; !left.includes(0) && Date.now() < endsAt; seat = 1 - seat) {
      const before = left[seat] ?? 0;
      let rem = before;
      expect(await game.turn()).toMatchObject({ seat, rem });
      for (let dart = 0; dart < 3 && rem > 0; dart++) {
        await pause(2 + random() * 3);
        const landing = pointAt(random() * 190, random() * 2 * Math.PI);
        const hit = hitAt(landing);
        board.throwAt(landing);
        thrown.push(`${seat + 1} ${points(hit)}`);
        rem -= points(hit);
      }
      left[seat] = rem < 0 ? before : rem;
      await pause(3);
      // Now and then a hand is read as a dart, or the Wi-Fi drops while the players change over.
      if (random() < 0.2) board.say({ messageType: 'info', responseType: 'throw', fieldHit: 3, multiplier: 1 });
      board.takeout();
      await boardSettled(page, board);
      if (random() < 0.03) {
        board.setReachable(false);
        await pause(5 + random() * 40);
        board.setReachable(true);
        await page.waitForFunction(() => window.plixBoard?.state === 'connected');
      }
      await pause(5);
    }
    counted.push(...(await game.heard('plix:dart')).map((dart) => `${dart.seat} ${points(dart)}`));
    expect(counted).toEqual(thrown);
    if (left.includes(0)) expect((await game.record()).players[left.indexOf(0)]?.placed).toBe(1);
  }
  console.log(`${counted.length} darts in ${HOURS} hours`);
  await board.close();
});
