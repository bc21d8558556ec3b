import type { Page } from '@playwright/test';
import { startTestBoard, type TestBoard } from '../board/test-board';
import { test as base, expect, GUEST } from './index';

/** `test` with a running test board as the `board` fixture. */
export const test = base.extend<{ board: TestBoard }>({
  // biome-ignore lint/correctness/noEmptyPattern: a fixture names what it needs in this pattern
  board: async ({}, use) => {
    // Tests skip the page's clock ahead, and a link that seems to have gone 45 s without a heartbeat is dropped.
    const board = await startTestBoard({ speed: 50 });
    await use(board);
    await board.close();
  },
});

/** For `openApp`'s `stored`: a guest who has set a board up before. */
export const BOARD_OWNER = { ...GUEST, 'plix-board-mode': 'doza', 'plix-board-brand': 'doza' };

/** Links an app that was opened as `BOARD_OWNER` to the board, without the wizard. */
export async function linkBoard(page: Page, board: TestBoard): Promise<void> {
  const before = board.commands.length;
  await page.evaluate((ip) => Reflect.get(window.plixBoard ?? {}, 'connect').call(window.plixBoard, ip), board.ip);
  await expect.poll(() => board.commands.slice(before)).toContain('StartGame');
}

/**
 * Waits until the app has taken everything that the board has sent so far. Call it after a launch too: the app
 * restarts the board's count then.
 */
export async function boardSettled(page: Page, board: TestBoard): Promise<void> {
  const mark = `mark-${Math.random()}`;
  board.say({ state: mark });
  await page.waitForFunction((sent) => JSON.stringify(Reflect.get(window, 'plixBoardLog')).includes(sent), mark, {
    polling: 10,
  });
}

/** Pulls the darts, and lets the seconds pass in which the app takes any reading for a hand. Needs `page.clock.install()`. */
export async function pullDarts(page: Page, board: TestBoard): Promise<void> {
  await boardSettled(page, board);
  board.takeout();
  await boardSettled(page, board);
  await page.clock.fastForward(4600);
}
