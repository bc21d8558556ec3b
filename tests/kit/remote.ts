// Drives the app by arrow keys and Enter. It needs reduced motion, so that nothing moves under the ring.
import { expect, type Locator, type Page } from '@playwright/test';
import { sleep } from '../../src/common/time';
import { type Box, centreOf } from '../../src/host/remote/geometry';

const MOST_STEPS = 40;
/** Where the ring has gone by itself, Select waits until it has been seen. */
const SEEN_MS = 800;
/** Sooner than this, a second press is taken for the other half of a doubled one. */
export const MOMENT_MS = 500;
const DOUBLED_MS = 150;

const ringBox = (page: Page): Promise<Box | null> =>
  page.evaluate(() => {
    const ring = document.getElementById('tv-ring');
    const px = (side: keyof Box) => Number.parseFloat(ring?.style[side] ?? '');
    return ring && !ring.hidden ? { left: px('left'), top: px('top'), width: px('width'), height: px('height') } : null;
  });

/** Presses arrow keys as a person would, towards the target and round what is in the way, until the ring is on it. */
export async function steerTo(target: Locator): Promise<void> {
  const page = target.page();
  const visits = new Map<string, number>();
  for (let step = 0; step < MOST_STEPS; step++) {
    const [box, ring] = [await target.boundingBox(), await ringBox(page)];
    if (!box || !ring) {
      await page.keyboard.press('ArrowDown');
      continue;
    }
    const { x, y } = centreOf(ring);
    const [dx, dy] = [Math.round(box.x + box.width / 2 - x), Math.round(box.y + box.height / 2 - y)];
    if (Math.hypot(dx, dy) < 3) return step ? undefined : page.waitForTimeout(SEEN_MS);
    const ways = [dx > 0 ? 'ArrowRight' : 'ArrowLeft', dy > 0 ? 'ArrowDown' : 'ArrowUp'];
    const before = visits.get(`${dx},${dy}`) ?? 0;
    visits.set(`${dx},${dy}`, before + 1);
    await page.keyboard.press(ways[(before + (Math.abs(dx) > Math.abs(dy) ? 0 : 1)) % 2] as string);
  }
  throw new Error(`The ring never reached ${target}`);
}

export async function expectRingOn(target: Locator): Promise<void> {
  const middle = async () => {
    const [box, ring] = [await target.boundingBox(), await ringBox(target.page())];
    const { x, y } = ring ? centreOf(ring) : { x: Number.NaN, y: 0 };
    return !!box && Math.hypot(box.x + box.width / 2 - x, box.y + box.height / 2 - y) < 3;
  };
  await expect.poll(middle).toBe(true);
}

/** As a worn key does, however busy the machine is. Waits until another press counts. */
export async function pressTwice(page: Page, key: 'Enter' | 'Escape'): Promise<void> {
  const remote = await page.context().newCDPSession(page);
  const windowsVirtualKeyCode = { Enter: 13, Escape: 27 }[key];
  const send = (type: 'rawKeyDown' | 'keyUp') =>
    remote.send('Input.dispatchKeyEvent', { type, key, windowsVirtualKeyCode });
  const press = () => Promise.all([send('rawKeyDown'), send('keyUp')]);
  await Promise.all([press(), sleep(DOUBLED_MS).then(press)]);
  await remote.detach();
  await page.waitForTimeout(MOMENT_MS);
}

export async function choose(target: Locator): Promise<void> {
  await steerTo(target);
  await target.page().keyboard.press('Enter');
}
