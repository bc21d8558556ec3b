// Timings of the running app.
import type { Page } from '@playwright/test';
import { range } from '../../src/common/numbers';
import { launchGame } from '../../tests/kit';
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

export interface DartTimes {
  /** From the gate until the game's text has changed. */
  scriptMs: number;
  /** Styling and laying out that change, which is the next frame's work. */
  layoutMs: number;
}

const tapTwenty = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<DartTimes>((resolve) => {
        const game = document.querySelector<HTMLIFrameElement>('#gframe')?.contentDocument?.body as HTMLElement;
        const twenty = [...document.querySelectorAll('#qmanual button')].find((key) => key.textContent === '20');
        let atGate = Number.NaN;
        // The gate shows every dart to this hook first.
        window.plixTrainDart = () => (atGate = performance.now());
        new MutationObserver((_, observer) => {
          observer.disconnect();
          const changed = performance.now();
          game.getBoundingClientRect();
          resolve({ scriptMs: changed - atGate, layoutMs: performance.now() - changed });
        }).observe(game, { subtree: true, characterData: true, childList: true });
        twenty?.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
      }),
  );

/** What a dart from the pad costs on a CPU four times slower. */
export async function dartTimes(page: Page, key: string): Promise<DartTimes> {
  await launchGame(page, key, PLAYERS);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const taps: DartTimes[] = [];
  for (const _ of range(1, 25)) {
    await page.waitForTimeout(400);
    taps.push(await tapTwenty(page));
  }
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  return { scriptMs: median(taps.map((tap) => tap.scriptMs)), layoutMs: median(taps.map((tap) => tap.layoutMs)) };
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
