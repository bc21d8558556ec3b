import { fileURLToPath } from 'node:url';
import { test as base, expect, type Page } from '@playwright/test';
import { DRILL_PAGES } from '../../src/contract/games';
import type { LaunchOptions, RosterEntry } from '../../src/contract/launch';
import { readGames } from '../../tools/build/games';
import { readLabRegistry } from '../../tools/build/lab-registry';
import { Game } from './game';

export { darts } from './darts';
export { expect, Game };

export const SCREENS = {
  tablet: { width: 1180, height: 820 },
  phone: { width: 390, height: 844 },
  sideways: { width: 844, height: 390 },
  tv: { width: 1920, height: 1080 },
};

const GAMES = new Map([...readGames(), ...DRILL_PAGES, ...readLabRegistry()].map((game) => [game.key, game]));

function gameNamed(key: string): { file: string; title: string } {
  const game = GAMES.get(key);
  if (!game) throw new Error(`No game has the key ${key}`);
  return game;
}

export const titleOf = (key: string): string => gameNamed(key).title;

export const siteUrl = (path = ''): string => process.env.PLIX_TEST_URL + path;

/** Fails any test whose pages throw. */
export const test = base.extend<{ pageErrors: Error[] }>({
  pageErrors: [
    async ({ context }, use) => {
      const errors: Error[] = [];
      context.on('weberror', (error) => errors.push(error.error()));
      await use(errors);
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
});

type Roster = (string | RosterEntry)[];
const entries = (roster: Roster): RosterEntry[] =>
  roster.map((entry) => (typeof entry === 'string' ? { name: entry } : entry));

interface Setup {
  /** Stored before the page loads, unless the key is there already: what the page wrote outlives a reload. */
  stored?: Record<string, string>;
  /** Set on the top window before the page loads: settings such as PLIX_API, or plixOnlineSeed. */
  globals?: Record<string, unknown>;
  /** Added to the page's address, as "flat" or "a=1&b=2". */
  query?: string;
}

async function prepare(page: Page, { stored = {}, globals = {} }: Setup): Promise<void> {
  await page.addInitScript(
    (setup) => {
      if (window !== window.top || location.protocol === 'about:') return;
      Object.assign(window, setup.globals);
      for (const [key, text] of Object.entries(setup.stored)) {
        if (localStorage.getItem(key) === null) localStorage.setItem(key, text);
      }
    },
    { stored, globals },
  );
}

/** Loads a game in the fake host, which only answers its roster. Starts it unless `options` say otherwise. */
export async function hostGame(
  page: Page,
  key: string,
  roster: Roster,
  options: LaunchOptions = {},
  setup: Setup = {},
) {
  const url = siteUrl('fake-host.html');
  await page.route(url, (route) => route.fulfill({ path: fileURLToPath(new URL('fake-host.html', import.meta.url)) }));
  await prepare(page, setup);
  await page.goto(url);
  const file = gameNamed(key).file;
  const address = encodeURI(file) + (setup.query ? (file.includes('?') ? '&' : '?') + setup.query : '');
  const load = [address, entries(roster), { autostart: true, ...options }];
  return Game.open(page, () => page.evaluate((args) => Reflect.get(window, 'loadGame')(...args), load));
}

/** A guest who scores by hand: nothing stands between opening the app and a game. */
export const GUEST = { 'plix-guest': '1', 'plix-board-mode': 'manual', 'plix-onboarded': '1' };

/** Opens the real app, as `GUEST` unless `stored` is given. */
export async function openApp(page: Page, setup: Setup = {}): Promise<void> {
  await prepare(page, { stored: GUEST, ...setup });
  await page.goto(siteUrl(setup.query ? `?${setup.query}` : ''));
  await page.waitForFunction(() => window.plixLaunch);
}

/** Launches a game in the opened app and waits until its cover has gone. */
export async function launchGame(page: Page, key: string, roster: Roster, options: LaunchOptions = {}): Promise<Game> {
  const launch = { key, roster: entries(roster), options: { autostart: true, ...options } };
  const game = await Game.open(page, () =>
    page.evaluate((l) => window.plixLaunch?.(l.key, l.roster, l.options), launch),
  );
  await expect(page.locator('#gload')).toBeHidden();
  return game;
}
