// WebKit is the engine of every iPad and iPhone. What people read, look at or press stands there as it does in Chromium.
import { setTimeout as sleep } from 'node:timers/promises';
import { test as base, expect } from '@playwright/test';
import { DRILL_PAGES } from '../../src/contract/games';
import { readGames } from '../../tools/build/games';
import { readLabRegistry } from '../../tools/build/lab-registry';
import { SCREENS, siteUrl } from '../kit';
import { type Browser, startChromium, startWebKit } from './browsers';
import { differences, placesShown } from './places';

/** To be run in the page, as are those below. */
async function appReady(): Promise<void> {
  while (!window.plixLaunch) await new Promise((resolve) => setTimeout(resolve, 50));
}

const tabs = (): string[] =>
  [...document.querySelectorAll(':is(.m-rail-items, .p-tabs) button')].map((tab) => tab.textContent ?? '');

function press(name: string): void {
  const says = (button: Element) =>
    button.checkVisibility() &&
    [button, ...button.querySelectorAll('*')].some(({ textContent }) => textContent === name);
  const found = [...document.querySelectorAll<HTMLElement>('button')].find(says);
  if (!found) throw new Error(`No button says ${name}`);
  found.click();
}

function launch(key: string): Promise<void> {
  return new Promise((resolve) => {
    window.addEventListener('message', ({ data }) => data.type === 'plix:painted' && setTimeout(resolve, 300));
    window.plixLaunch?.(key, [{ name: 'Ann' }, { name: 'Bob' }], { autostart: true });
  });
}

/** Settles once the dart has been shown. */
function throwDart(): Promise<void> {
  // So few points end no visit.
  const dart = { segment: 1, multiplier: 1, label: 'S1' };
  document.querySelector<HTMLIFrameElement>('#gframe')?.contentWindow?.postMessage({ type: 'dart', dart }, '/');
  return new Promise((resolve) => setTimeout(resolve, 1200));
}

/** Chromium and WebKit, doing the same. */
class Both {
  constructor(private readonly browsers: readonly [chromium: Browser, webkit: Browser]) {}

  async each<Answer>(work: (browser: Browser) => Promise<Answer>): Promise<readonly [Answer, Answer]> {
    const [chromium, webkit] = this.browsers;
    return Promise.all([work(chromium), work(webkit)]);
  }

  async open(path = ''): Promise<void> {
    await this.each(async ({ open, run }) => {
      await open(siteUrl(path));
      await run(appReady);
    });
  }

  async press(name: string): Promise<void> {
    await this.each(({ run }) => run(press, name));
    // Until then both may still show the last screen, and that alike.
    await sleep(500);
  }

  /** As soon as whatever was still on its way has arrived in both. */
  async expectAlike(): Promise<void> {
    await expect(async () => {
      const [expected, found] = await this.each(({ run }) => run(placesShown));
      expect(Object.keys(expected).length).toBeGreaterThan(4);
      expect(differences(expected, found)).toEqual([]);
    }).toPass({ timeout: 15_000 });
    expect(await this.each(({ run }) => run(() => window.complaints))).toEqual([[], []]);
  }

  async expectMenusAlike(): Promise<void> {
    await this.expectAlike();
    const [names] = await this.each(({ run }) => run(tabs));
    for (const name of names) {
      await this.press(name);
      await this.expectAlike();
    }
  }
}

const test = base.extend<object, { both: Both }>({
  both: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads what a fixture needs off its pattern.
    async ({}, use) => {
      const browsers = await Promise.all([startChromium(), startWebKit()]);
      await use(new Both(browsers));
      await Promise.all(browsers.map((browser) => browser.close()));
    },
    { scope: 'worker' },
  ],
});

for (const { width, height } of [SCREENS.tablet, SCREENS.sideways]) {
  test.describe(`${width} x ${height}`, () => {
    test.beforeEach(async ({ both }) => {
      await both.each((browser) => browser.size(width, height));
    });

    test('the menus', async ({ both }) => {
      await both.open();
      await both.expectMenusAlike();
    });

    test('who’s playing, with a name typed', async ({ both }) => {
      await both.open();
      await both.press('Games');
      await both.press('Shanghai');
      const name = () => document.querySelector('input')?.value;
      const expectNamed = (text: string) => expect.poll(() => both.each(({ run }) => run(name))).toEqual([text, text]);
      await expectNamed('Player 1');
      await both.expectAlike();
      await both.each(async ({ run, tap, type }) => {
        const [[, field] = []] = Object.entries(await run(placesShown))
          .filter(([, { what }]) => what === 'input')
          .sort();
        if (!field) throw new Error('No field for a name');
        await tap((field.left + field.right) / 2, (field.top + field.bottom) / 2);
        // Nobody types any sooner.
        await sleep(500);
        await type('Ann');
      });
      await expectNamed('Ann');
      await both.expectAlike();
    });

    for (const { key } of [...readGames(), ...DRILL_PAGES, ...readLabRegistry()]) {
      test(key, async ({ both }) => {
        await both.open();
        await both.each(({ run }) => run(launch, key));
        // At one moment: a quiz soon goes on by itself, and both are to stand at the same question.
        await both.each(({ run }) => run(throwDart));
        await both.expectAlike();
      });
    }
  });
}

// WebKit's window can't be made any narrower.
test('the phone’s menus', async ({ both }) => {
  await both.each((browser) => browser.size(450, 844));
  await both.open('?portrait=1');
  await both.expectAlike();
  await both.press('Play as a guest');
  await both.expectMenusAlike();
});
