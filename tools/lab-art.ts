// `npm run art -- <key>`: photographs a lab game's card, hero and logo from its scene. Needs ImageMagick.
import { execFileSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { chromium, type Page } from '@playwright/test';
import type { Poster } from '../src/games/scene/lab-scene';
import { cardSheet, logoSheet } from './art/lab-lettering';
import { readLabRegistry } from './build/lab-registry';
import { launchOptions } from './chromium';
import { openLabScene } from './lab-scene';
import { temporarySite } from './site';

/** Everything is taken at twice its size and scaled down, which smooths edges and fine grain. */
const VIEW = { viewport: { width: 1280, height: 720 }, deviceScaleFactor: 2 };
const STILL = ['-resize', '420x420>', '-quality', '86'];
const JPEG = ['-quality', '84', '-sampling-factor', '4:2:0', '-interlace', 'Plane'];

const game = readLabRegistry().find(({ key }) => key === process.argv[2]);
if (!game) throw new Error('Name a lab game: npm run art -- <key>');
const { slug } = game;
const folder = `src/games/lab/${slug}/art`;

const magick = (png: Buffer, ...steps: string[]): Buffer =>
  execFileSync('convert', ['png:-', '-strip', ...steps], { input: png, maxBuffer: Number.POSITIVE_INFINITY });

async function photograph(page: Page, kind: Poster | string): Promise<Buffer> {
  // In one task, because the canvas is wiped once it has been shown.
  const url = await page.evaluate((poster) => {
    window.plixLabScene?.photograph(poster);
    return window.plixLabScene?.renderer.domElement.toDataURL() ?? '';
  }, kind);
  return Buffer.from(url.slice(url.indexOf(',') + 1), 'base64');
}

/** Further cut-outs from the scene, for the game's 2D view. */
async function makeStills(page: Page): Promise<void> {
  const names = await page.evaluate(() => window.plixLabScene?.stills ?? []);
  for (const name of names) {
    const picture = magick(await photograph(page, name), '-trim', '+repage', ...STILL, 'webp:-');
    writeFileSync(`src/games/lab/${slug}/${slug}-assets/${name}.webp`, picture);
  }
}

async function letter(page: Page, html: string): Promise<Buffer> {
  await page.setContent(html);
  await page.evaluate(() => document.fonts.ready);
  return page.screenshot({ omitBackground: true, timeout: 0 });
}

process.env.PLIX_ONLY = `lab/${slug}/`;
const site = await temporarySite();
const browser = await chromium.launch(launchOptions);
try {
  const stage = await browser.newPage(VIEW);
  await openLabScene(stage, site.url + game.file);
  const hero = await photograph(stage, 'hero');
  const card = await photograph(stage, 'card');
  const emblem = magick(await photograph(stage, 'logo'), '-trim', '+repage', 'png:-');
  await makeStills(stage);
  await stage.close();

  const desk = await browser.newPage(VIEW);
  mkdirSync(folder, { recursive: true });
  magick(hero, '-resize', '1920x', ...JPEG, `${folder}/hero.jpg`);
  magick(await letter(desk, cardSheet(game, card)), '-resize', '1280x', ...JPEG, `${folder}/card.jpg`);
  magick(await letter(desk, logoSheet(game, emblem)), '-trim', '+repage', '-resize', '900x', `${folder}/logo.png`);
  console.log(`Made card.jpg, hero.jpg and logo.png in ${folder}`);
} finally {
  await browser.close();
  await site.close();
}
