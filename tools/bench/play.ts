// Timings of the running app.
import type { Page } from '@playwright/test';
import { VISIT_DARTS } from '../../src/common/dart';
import { range } from '../../src/common/numbers';
import type {} from '../../src/games/lab/kit/types';
import { launchGame } from '../../tests/kit';
import { stopPainting } from '../../tests/kit/lab';
import { median } from './figure';

const PLAYERS = [{ name: 'Ann' }, { name: 'Bob' }];

function launchUntilPainted(page: Page, key: string): Promise<number> {
  return page.evaluate(
    ([game, players]) =>
      new Promise<number>((resolve) => {
        const began = performance.now();
        const listening = new AbortController();
        window.addEventListener(
          'message',
          ({ data }) => {
            if (data.type !== 'plix:painted') return;
            listening.abort();
            resolve(performance.now() - began);
          },
          listening,
        );
        window.plixLaunch?.(game, [...players], { autostart: true });
      }),
    [key, PLAYERS] as const,
  );
}

export async function launchMs(page: Page, key: string): Promise<number> {
  const times = [];
  for (const _ of range(1, 7)) times.push(await launchUntilPainted(page, key));
  return median(times);
}

/** Enough for a median at each place in a visit, and too few to finish a match. */
const VISITS = 12;
/** The longest that a game takes to load or to pass the turn on. */
const TURN_MS = 60_000;
const LONG_MATCH = { bestOf: 9 };
const NEXT_DART_MS = 400;
/** A game that says nothing of its shows has cleared the last visit's darts away by then. */
const NEXT_VISIT_MS = 2500;

/**
 * Taps the number that the thrower needs, since a hit changes more of the screen than a miss; in a drill, types it.
 * Answers the time from the gate until the changed screen has been styled and laid out.
 */
const enterAim = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const frame = document.querySelector<HTMLIFrameElement>('#gframe');
        const game = frame?.contentDocument?.body as HTMLElement;
        const aim = String(frame?.contentWindow?.plixTurn?.()?.aim?.segment ?? 20);
        const padKey = [...document.querySelectorAll('#qmanual button')].find((key) => key.textContent === aim);
        let atGate = Number.NaN;
        // The gate shows every dart to this hook first.
        window.plixTrainDart = () => (atGate = performance.now());
        new MutationObserver((_, observer) => {
          observer.disconnect();
          game.getBoundingClientRect();
          resolve(performance.now() - atGate);
        }).observe(game, { subtree: true, characterData: true, childList: true });
        if (padKey) padKey.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
        else for (const key of [...aim, 'Enter']) document.body.dispatchEvent(new KeyboardEvent('keydown', { key }));
      }),
  );

/** To be run in a game's page. Some wait for roles to be taken before the first dart; the last step offered ends that. */
const settleIn = (): void => {
  const step = window.plixTurn?.() ? undefined : window.plixLabDebug?.offers().at(-1);
  if (step) window.plixLabDebug?.act(step);
};

/** The dearest of a visit's three darts on a CPU four times slower: the last one passes the turn on as well. */
export async function dartMs(page: Page, key: string): Promise<number> {
  const { frame } = await launchGame(page, key, PLAYERS, LONG_MATCH);
  // Without a graphics card each drawn picture is read back while the page waits, which no player's device does.
  await frame.evaluate(stopPainting);
  await frame.evaluate(settleIn);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const times: number[] = [];
  for (const dart of range(0, VISITS * VISIT_DARTS - 1)) {
    const opens = dart % VISIT_DARTS === 0;
    await page.waitForTimeout(opens ? NEXT_VISIT_MS : NEXT_DART_MS);
    // A game takes no darts while it passes the turn on, and a short one is over before the last visit. While the last
    // visit's darts still show, one of the same label would change nothing in its own frame.
    const isUp = (whole: boolean) => {
      const turn = window.plixTurn?.();
      return turn !== null && !(whole && turn?.showing);
    };
    const up = frame.waitForFunction(isUp, opens, { polling: 100, timeout: TURN_MS });
    if (!(await up.catch(() => null))) break;
    times.push(await enterAim(page));
  }
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const atPlace = (place: number) => median(times.filter((_, index) => index % VISIT_DARTS === place));
  return Math.max(...range(0, VISIT_DARTS - 1).map(atPlace));
}

/** With three computers at the table: how long after the rules the screen calls a person up again. */
export async function calledUpMs(page: Page, key: string): Promise<number> {
  const computers = range(1, 3).map((seat) => ({ name: `CPU ${seat}`, cpu: 'easy' as const }));
  const { frame } = await launchGame(page, key, ['Ann', ...computers]);
  await frame.evaluate(stopPainting);
  await frame.evaluate(settleIn);
  return frame.evaluate(async () => {
    const turn = () => window.plixTurn?.() ?? null;
    const moment = () => new Promise((resolve) => setTimeout(resolve, 20));
    // Between questions, as in a quiz, nobody is up in a game that goes on.
    const over = () => window.plixLabDebug?.state()?.over ?? true;
    const until = async (reached: () => boolean) => {
      while (!reached() && !over()) {
        // A secret card is looked at in mid-game too. What comes by itself, as a quiz's next question does, is left alone.
        const step = !turn() && window.plixLabDebug?.idle() ? window.plixLabDebug.offers().at(-1) : undefined;
        if (step) window.plixLabDebug?.act(step);
        await moment();
      }
    };
    const annsTurn = () => turn()?.seat === 0;
    const computersTurn = () => (turn()?.seat ?? 0) > 0;
    do {
      // A lucky computer may have ended the game before Ann was up again.
      if (over()) window.plixLabDebug?.start();
      await until(() => {
        // A hit could win: three perfect darts smash a gate, and the computers would never be up.
        if (annsTurn() && !turn()?.showing) window.plixLabDebug?.dart('MISS');
        return computersTurn();
      });
      await until(annsTurn);
    } while (over());
    const up = performance.now();
    await until(() => window.plixLabDebug?.called() ?? true);
    return performance.now() - up;
  });
}

/** KB by which the heap has grown after fifty launches. The first ones fill the engine's own caches, and go uncounted. */
export async function heapGrowthKb(page: Page, keys: string[]): Promise<number> {
  const session = await page.context().newCDPSession(page);
  const heapAfter = async (launches: number) => {
    for (const count of range(1, launches)) await launchUntilPainted(page, keys[count % keys.length] ?? '');
    await page.evaluate(() => document.getElementById('gback')?.click());
    for (const _ of range(1, 3)) {
      await page.waitForTimeout(300);
      await session.send('HeapProfiler.collectGarbage');
    }
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1024;
  };
  const before = await heapAfter(20);
  return (await heapAfter(50)) - before;
}
