// `npm run art -- <key>`: photographs a game's card, hero and logo from its 3D scene, or from its 2D view where it has
// none. A hero that the workshop has made (tools/models/games/<key>/hero.py) stays, and the card shows it too. Needs
// ImageMagick.
import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { chromium, type Page } from '@playwright/test';
import type { LabEntry } from '../src/contract/lab';
import { cardSheet, logoSheet } from './art/lab-lettering';
import { GAMES, type GameRecord, readGames } from './build/games';
import { readLabRegistry } from './build/lab-registry';
import { launchOptions } from './chromium';
import { openGameScene } from './game-scene';
import { temporarySite } from './site';

/** Everything is taken at twice its size and scaled down, which smooths edges and fine grain. */
const VIEW = { viewport: { width: 1280, height: 720 }, deviceScaleFactor: 2 };
/** By then a 2D view has something to show. */
const DEMO_MS = 6000;
/** As much as 420 x 420, whatever the shape. */
const STILL = ['-resize', '176400@>', '-quality', '86'];
const BACKDROP = ['-resize', '1280x', '-quality', '80'];
const JPEG = ['-quality', '84', '-sampling-factor', '4:2:0', '-interlace', 'Plane'];

const key = process.argv[2] ?? '';
const lab = readLabRegistry().find((entry) => entry.key === key);
const row = readGames().find((game) => game.key === key && game.lettering);
if (!lab && !row) throw new Error('Name a lab or page game: npm run art -- <key>');

const magick = (png: Buffer, ...steps: string[]): Buffer =>
  execFileSync('convert', ['png:-', '-strip', ...steps], { input: png, maxBuffer: Number.POSITIVE_INFINITY });

/** The page as its demo has left it, without the HUD. A 2D game's logo is its name alone. */
async function photographFlat(page: Page, kind: string): Promise<Buffer> {
  if (kind === 'logo') return execFileSync('convert', ['-size', '8x8', 'xc:none', 'png:-']);
  return page.screenshot({ style: '.pl-hud { visibility: hidden !important }', timeout: 0 });
}

async function photograph(page: Page, kind: string): Promise<Buffer> {
  // In one task, because the canvas is wiped once it has been shown.
  const url = await page.evaluate(async (poster) => {
    await window.plixGameScene?.photograph(poster);
    return window.plixGameScene?.renderer.domElement.toDataURL();
  }, kind);
  return url ? Buffer.from(url.slice(url.indexOf(',') + 1), 'base64') : photographFlat(page, kind);
}

/** Further pictures from the scene, for the game's 2D view: cut-outs, and backdrops, which fill a TV. */
async function makeStills(page: Page, slug: string): Promise<void> {
  const names = await page.evaluate(() => window.plixGameScene?.listStills() ?? []);
  for (const name of names) {
    const photo = await photograph(page, name);
    const fills =
      execFileSync('identify', ['-format', '%[fx:p{0,0}.a]', 'png:-'], { input: photo, encoding: 'utf8' }) === '1';
    const picture = magick(photo, '-trim', '+repage', ...(fills ? BACKDROP : STILL), 'webp:-');
    writeFileSync(`src/games/lab/${slug}/${slug}-assets/${name}.webp`, picture);
  }
}

async function letter(page: Page, html: string): Promise<Buffer> {
  await page.setContent(html);
  await page.evaluate(() => document.fonts.ready);
  return page.screenshot({ omitBackground: true, timeout: 0 });
}

async function photographLab(stage: Page, desk: Page, game: LabEntry & { slug: string }): Promise<void> {
  const folder = `src/games/lab/${game.slug}/art`;
  const ownHero = existsSync(`tools/models/games/${game.key}/hero.py`);
  const made =
    ownHero && execFileSync('convert', [`${folder}/hero.jpg`, 'png:-'], { maxBuffer: Number.POSITIVE_INFINITY });
  const hero = made || (await photograph(stage, 'hero'));
  const card = made || (await photograph(stage, 'card'));
  const emblem = magick(await photograph(stage, 'logo'), '-trim', '+repage', 'png:-');
  await makeStills(stage, game.slug);
  mkdirSync(folder, { recursive: true });
  if (!made) magick(hero, '-resize', '1920x', ...JPEG, `${folder}/hero.jpg`);
  magick(await letter(desk, cardSheet(game, card)), '-resize', '1280x', ...JPEG, `${folder}/card.jpg`);
  magick(await letter(desk, logoSheet(game, emblem)), '-trim', '+repage', '-resize', '900x', `${folder}/logo.png`);
}

/** A page game's logo is letters alone, drawn with the menus' other pictures. */
async function photographPage(stage: Page, desk: Page, { title, lettering, folder }: GameRecord): Promise<void> {
  const { tint: accent = '', depth: ink = '' } = lettering ?? {};
  const art = `${GAMES}/${folder}/art`;
  mkdirSync(art, { recursive: true });
  const card = cardSheet({ title, accent, ink }, await photograph(stage, 'card'));
  magick(await photograph(stage, 'hero'), '-resize', '1280x', ...JPEG, `${art}/hero.jpg`);
  magick(await letter(desk, card), '-resize', '640x', '-quality', '84', `${art}/card.webp`);
}

process.env.PLIX_ONLY = lab ? `lab/${lab.slug}/` : `${row?.folder}/`;
const site = await temporarySite();
const browser = await chromium.launch(launchOptions);
try {
  const stage = await browser.newPage(VIEW);
  const desk = await browser.newPage(VIEW);
  const hasScene = await openGameScene(stage, site.url + encodeURI((lab ?? row)?.file ?? ''));
  if (!hasScene) await stage.waitForTimeout(DEMO_MS);
  if (lab) await photographLab(stage, desk, lab);
  else if (row) await photographPage(stage, desk, row);
  console.log(`Made the pictures of ${(lab ?? row)?.title}`);
} finally {
  await browser.close();
  await site.close();
}
