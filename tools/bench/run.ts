// `npm run bench`: the app's weight and speed beside their budgets. Fails when one is over by more than a tenth.
// `npm run bench -- <key>` measures one game alone.
import { existsSync } from 'node:fs';
import { chromium, type Page } from '@playwright/test';
import { checkout } from '../../src/common/checkout';
import { range } from '../../src/common/numbers';
import { DRILL_PAGES } from '../../src/contract/games';
import { GUEST, openApp, SCREENS } from '../../tests/kit';
import { gameEntry } from '../build/documents';
import { readGames } from '../build/games';
import { readLabRegistry } from '../build/lab-registry';
import { launchOptions } from '../chromium';
import { temporarySite } from '../site';
import type { Figure } from './figure';
import { calledUpMs, dartMs, heapGrowthKb, launchMs } from './play';
import { fullLogDartMs } from './practice';
import { sceneFigures } from './scene';
import { weightOf, weightWithout3d } from './weight';

const FRAME_MS = 1000 / 60;
const LATEST_MS = 600_000;
/** The classic games, and one each of the drills, the page games and the lab games. */
const TIMED_GAMES = ['x01', 'clock', 'shanghai-classic', 'target99', 'connect', 'dazirererede'];
/** The latest that somebody else is called up, as the call's own test has it. */
const CALL_MS = 4000;
/** What the collector leaves lying about; one game kept alive would be several times this. */
const HEAP_NOISE_KB = 300;
/** A budget is a guide: players notice nothing of the last tenth, and figures vary by about as much. */
const TOLERATED = 1.1;

const site = await temporarySite();
process.env.PLIX_TEST_URL = site.url;
const browser = await chromium.launch(launchOptions);

function verdictOn(value: number, budget: number): string {
  if (value <= budget) return 'within';
  if (value <= budget * TOLERATED) return 'near  ';
  process.exitCode = 1;
  return 'OVER  ';
}

function report({ what, value, unit, budget }: Figure): void {
  const amount = (number: number) => `${Number(number.toFixed(number < 10 ? 2 : 1)).toLocaleString('en-GB')} ${unit}`;
  const verdict = budget === undefined ? '' : `${verdictOn(value, budget)} ${amount(budget)}`;
  console.log(what.padEnd(56), amount(value).padStart(18), ' ', verdict);
}

function reportDart(game: string, value: number): void {
  report({ what: `Dart to new score, CPU 4x slower: ${game}`, value, unit: 'ms', budget: FRAME_MS });
}

async function onPage<T>(measure: (page: Page) => Promise<T>): Promise<T> {
  const page = await browser.newPage({ viewport: SCREENS.tablet });
  // A script in the page has no limit of its own, and would wait for ever for a dart that got lost.
  const latest = setTimeout(() => page.close(), LATEST_MS);
  // The TypeScript runner names functions through this helper, also those that are sent to the page.
  await page.addInitScript('globalThis.__name = (fn) => fn');
  return measure(page).finally(() => {
    clearTimeout(latest);
    return page.close();
  });
}

const inApp = <T>(measure: (page: Page) => Promise<T>, stored = {}) =>
  onPage(async (page) => {
    await openApp(page, { stored: { ...GUEST, 'plix-x01-dbd': '1', ...stored } });
    return measure(page);
  });

function checkoutMs(): number {
  const began = performance.now();
  for (const left of range(2, 170)) checkout(left, 3, true);
  return (performance.now() - began) / 169;
}

const [only] = process.argv.slice(2);
const wanted = ({ key }: { key: string }) => !only || key === only;
const drills = DRILL_PAGES.slice(0, 1).map((drill) => ({ ...drill, folder: 'drills' }));
const games = [...readGames(), ...drills].filter(({ folder }) => existsSync(gameEntry(folder))).filter(wanted);
const labGames = readLabRegistry()
  .map((game) => ({ ...game, folder: `lab/${game.slug}` }))
  .filter(wanted);
const allGames = [...games, ...labGames];
if (!allGames.length) throw new Error(`No game has the key ${only}`);

if (!only) {
  const value = await onPage(async (page) => {
    // Or the board's set-up comes up next, now and then soon enough to be weighed too.
    await page.addInitScript(() => localStorage.setItem('plix-onboarded', '1'));
    return weightOf(page, site.url);
  });
  report({ what: 'The app’s first screen', value, unit: 'KB', budget: 150 });
}
for (const { key, file } of allGames) {
  const value = await onPage((page) => weightWithout3d(page, site.url + encodeURI(file)));
  report({ what: `Page without 3D: ${key}`, value, unit: 'KB', budget: 60 });
}
for (const { key } of games) {
  report({
    what: `Launch to painted: ${key}`,
    value: await inApp((page) => launchMs(page, key)),
    unit: 'ms',
    budget: 300,
  });
}
for (const key of only ? [only] : TIMED_GAMES) reportDart(key, await inApp((page) => dartMs(page, key)));
if (!only) reportDart('practice, full log', await inApp(fullLogDartMs));
for (const { key, file, folder } of allGames) {
  if (!['scene.ts', 'scene/index.ts'].some((scene) => existsSync(`src/games/${folder}/${scene}`))) continue;
  for (const figure of await onPage((page) => sceneFigures(page, key, site.url + encodeURI(file)))) report(figure);
}
for (const { key } of labGames) {
  const value = await inApp((page) => calledUpMs(page, key));
  report({ what: `Called up after three computers: ${key}`, value, unit: 'ms', budget: CALL_MS });
}
if (!only) {
  report({ what: 'A first checkout lookup', value: checkoutMs(), unit: 'ms', budget: 1 });
  const keys = games.map(({ key }) => key);
  const heap = await inApp((page) => heapGrowthKb(page, keys));
  report({ what: 'Heap growth over fifty launches', value: heap, unit: 'KB', budget: HEAP_NOISE_KB });
}

await browser.close();
await site.close();
