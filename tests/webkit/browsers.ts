// Chromium and WebKit behind one door.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import type { Readable } from 'node:stream';
import { setTimeout as sleep } from 'node:timers/promises';
import { chromium } from '@playwright/test';
import { Builder } from 'selenium-webdriver';
import { launchOptions, NOWHERE } from '../../tools/chromium';

export interface Browser {
  size(width: number, height: number): Promise<void>;
  open(url: string): Promise<void>;
  /**
   * The function travels to the page as source text, so it can't use variables from around it.
   * Whatever it needs goes in as arguments, which have to survive the trip as plain data.
   */
  run<Args extends unknown[], Answer>(code: (...args: Args) => Answer, ...args: Args): Promise<Awaited<Answer>>;
  tap(x: number, y: number): Promise<void>;
  type(text: string): Promise<void>;
  close(): Promise<void>;
}

export async function startChromium(): Promise<Browser> {
  const browser = await chromium.launch(launchOptions);
  const page = await browser.newPage({ locale: 'en-GB' });
  return {
    size: (width, height) => page.setViewportSize({ width, height }),
    open: async (url) => void (await page.goto(url)),
    // The arguments are written into the call as JSON: a function given 3 and "a" is run as
    // (function)(...[3,"a"]).
    run: (code, ...args) => page.evaluate(`(${code})(...${JSON.stringify(args)})`),
    tap: (x, y) => page.mouse.click(x, y),
    type: (text) => page.keyboard.type(text),
    close: () => browser.close(),
  };
}

/**
 * Port 0 makes the system choose. The server is closed again before the number is passed on, so
 * that the driver can listen there itself.
 */
function freePort(): Promise<number> {
  return new Promise((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const address = server.address();
      server.close(() => resolve(typeof address === 'object' && address ? address.port : 0));
    });
  });
}

/** A screen of its own: a window that another one covers may stop drawing. */
async function startScreen() {
  // Xvfb picks a free display and writes its number to descriptor 3, which is the pipe in the
  // fourth place of stdio. Several screens can thus run side by side.
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1400x1100x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  // Waiting for the number also waits for the screen to start. An answer of "99" and a line break
  // becomes the display name ":99".
  const [number] = await once(screen.stdio[3] as Readable, 'data');
  return { name: `:${String(number).trim()}`, close: () => screen.kill() };
}

/** WebKitGTK's own small browser. */
export async function startWebKit(): Promise<Browser> {
  const [screen, port] = await Promise.all([startScreen(), freePort()]);
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    stdio: 'ignore',
    env: {
      ...process.env,
      DISPLAY: screen.name,
      // Neither a graphics card nor a sandbox is to be had everywhere.
      LIBGL_ALWAYS_SOFTWARE: '1',
      WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1',
      http_proxy: `http://${NOWHERE}`,
      https_proxy: `http://${NOWHERE}`,
      no_proxy: '127.0.0.1,localhost',
    },
  });
  // The driver and its screen are separate processes that closing the browser doesn't end. This
  // runs on a normal close and again when the process exits, which does no harm.
  const end = () => {
    driver.kill();
    screen.close();
  };
  // Whoever hangs is never closed.
  process.once('exit', end);
  const server = `http://127.0.0.1:${port}`;
  // The driver takes a moment to listen, and until then fetch rejects. The catch turns that into
  // another round.
  while (!(await fetch(`${server}/status`).catch(() => null))) await sleep(50);
  const browser = await new Builder().usingServer(server).withCapabilities({ browserName: 'MiniBrowser' }).build();
  const run: Browser['run'] = (code, ...args) => browser.executeScript(`return (${code})(...arguments)`, ...args);
  return {
    async size(width, height) {
      const frame = browser.manage().window();
      // Only the outer size can be set, so the difference is added to it. If 800 x 600 is wanted
      // and the page measures 800 x 560 in a window 600 high, the window is made 640 high and
      // measured again.
      for (let tries = 0; tries < 10; tries++) {
        // The toolbar takes some of the window, which is slow to follow.
        const [innerWidth, innerHeight] = await run(() => [window.innerWidth, window.innerHeight] as const);
        const [missingX, missingY] = [width - innerWidth, height - innerHeight];
        if (!missingX && !missingY) return;
        const outer = await frame.getRect();
        await frame.setRect({ width: outer.width + missingX, height: outer.height + missingY });
        await sleep(200);
      }
      throw new Error(`WebKit's window won't measure ${width} x ${height}`);
    },
    open: (url) => browser.get(url),
    run,
    // WebDriver takes whole pixels for pointer moves, while a measured middle may lie between two.
    tap: (x, y) =>
      browser
        .actions()
        .move({ x: Math.round(x), y: Math.round(y) })
        .click()
        .perform(),
    type: (text) => browser.actions().sendKeys(text).perform(),
    // A failure to quit is swallowed so that the driver and the screen are ended in any case.
    async close() {
      // It may have gone under already.
      await browser.quit().catch(() => {});
      end();
    },
  };
}
