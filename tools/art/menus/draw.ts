// Draws the menus' cards and heroes, and the page games' logos: `npx tsx tools/art/menus/draw.ts`.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, extname } from 'node:path';
import { chromium, type Page } from '@playwright/test';
import { GAMES, readGames } from '../../build/games';
import { launchOptions } from '../../chromium';
import { lava } from './adventures';
import { card301, card501, cardClock, cardPractice, cardShanghai } from './boards';
import { drillCards } from './drills';
import { connect, pubLeague } from './indoors';
import { title } from './props';
import { down, rect, type Shape, svgDocument } from './svg';

/**
 * Embedded in the SVG because one loaded as an image cannot fetch a font file. The path is
 * relative, so the script must be run from the repository root.
 */
const FONT = readFileSync(
  'node_modules/@fontsource/archivo-black/files/archivo-black-latin-400-normal.woff2',
  'base64',
);
const CARD_PX = 640;
const DRILL_PX = 960;
const HERO_PX = 1280;
const LOGO_PX = 560;
/** The carousel shows a third of these pictures' width at full height. */
const SECTION_PX = 1600;
/**
 * Applies to both the JPEG and the WebP files.
 */
const QUALITY = 0.82;

/** The page games whose pictures are drawn. The rest are photographed: `npm run art -- <key>`. */
const DRAWN: Record<string, () => Shape> = {
  connect,
};

/**
 * Games without lettering drop out here and get no pictures from this script.
 */
const NAMED = readGames().flatMap(({ key, folder, title, lettering }) =>
  lettering ? [{ key, art: `${GAMES}/${folder}/art`, name: title, ...lettering }] : [],
);
type Named = (typeof NAMED)[number];

function lettered({ name, tint, depth }: Named, scene: () => Shape): Shape {
  // Names of up to ten letters keep size 190; one of fourteen gets 1960 / 14 = 140.
  const size = Math.min(190, Math.floor(1960 / name.length));
  // Opacity is added as two hex digits after the colour, so depth must be written as # and six
  // digits.
  return [
    scene(),
    rect(0, 540, 1600, 360, down(`${depth}00`, `${depth}d0`)),
    title([name], { x: 800, y: 820, size, tint, depth, centred: true }),
  ];
}

/** The title alone, in two lines, on clear ground. */
function logo({ art, name, tint, depth }: Named): Picture {
  // Splits at a space with one or two words after it, so the last two words go below: four words
  // become two and two, three become one and two. A three-word name is cut at both spaces, which
  // is why the rest is joined again. A single word leaves the second line empty, and the filter
  // drops it.
  const [first = '', ...rest] = name.split(/ (?=\S+(?: \S+)?$)/);
  const lines = [first, rest.join(' ')].filter(Boolean);
  const size = Math.min(150, Math.floor(1000 / Math.max(...lines.map((line) => line.length))));
  const shape = title(lines, { x: 30, y: size * 0.86, size, tint, depth });
  // The ground is 840 wide whatever the name; photograph trims what is left over on the right.
  return [`${art}/logo.webp`, svgDocument(shape, FONT, 840, Math.ceil(size * 1.98)), LOGO_PX];
}

type Picture = [file: string, svg: string, widthPx: number];
const MENUS = 'public/assets';
/**
 * The width counts for photographed files alone, as an .svg is written as it stands.
 */
const wide = (file: string, shape: Shape, widthPx = CARD_PX): Picture => [file, svgDocument(shape, FONT), widthPx];

const PICTURES: Picture[] = [
  wide(`${MENUS}/cards/clock.svg`, cardClock()),
  wide(`${MENUS}/cards/shanghai.svg`, cardShanghai()),
  wide(`${MENUS}/cards/card-501.jpg`, card501(), SECTION_PX),
  wide(`${MENUS}/cards/card-301.jpg`, card301(), HERO_PX),
  wide(`${MENUS}/cards/card-practice.jpg`, cardPractice(), SECTION_PX),
  wide(`${MENUS}/phone/hero-lava.jpg`, lava(), SECTION_PX),
  wide(`${MENUS}/rud-ir-izi/pub-league.jpg`, pubLeague(), SECTION_PX),
  ...NAMED.flatMap((game) => {
    // A named game without a scene still gets its logo from the last entry of the list.
    const scene = DRAWN[game.key];
    if (!scene) return [];
    return [wide(`${game.art}/card.webp`, lettered(game, scene)), wide(`${game.art}/hero.jpg`, scene(), HERO_PX)];
  }),
  ...drillCards().map(([file, card]) => wide(`${MENUS}/cards/${file}`, card, DRILL_PX)),
  ...NAMED.map(logo),
];

/**
 * The callback runs inside the browser and cannot see this module's constants, so what it needs
 * travels in the job object.
 */
async function photograph(page: Page, [file, svg, widthPx]: Picture): Promise<Buffer> {
  const type = extname(file) === '.webp' ? 'image/webp' : 'image/jpeg';
  const dataUrl = await page.evaluate(
    async (job) => {
      // The encoding matters because a bare # in a colour would end the data URL.
      const image = Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(job.svg)}` });
      // Drawing before the image is decoded could leave the canvas blank.
      await image.decode();
      const size = { width: job.widthPx, height: (job.widthPx * image.height) / image.width };
      const canvas = Object.assign(document.createElement('canvas'), size);
      const pen = canvas.getContext('2d', { willReadFrequently: true });
      if (!pen) return '';
      pen.drawImage(image, 0, 0, size.width, size.height);
      // Lettering on clear ground ends where its last letter does.
      let { width } = canvas;
      // Looks at the alpha byte of each pixel in the last column and steps left while the column
      // is fully transparent. A picture painted to its right edge stops at the first look.
      while (pen.getImageData(width - 1, 0, 1, canvas.height).data.every((part, at) => at % 4 < 3 || part === 0))
        width--;
      // Setting a canvas's width wipes it, so the trimmed part is copied to a second one.
      const cut = Object.assign(document.createElement('canvas'), { width, height: canvas.height });
      cut.getContext('2d')?.drawImage(canvas, 0, 0);
      return cut.toDataURL(job.type, job.quality);
    },
    { svg, widthPx, type, quality: QUALITY },
  );
  return Buffer.from(dataUrl.slice(dataUrl.indexOf(',') + 1), 'base64');
}

const browser = await chromium.launch(launchOptions);
const page = await browser.newPage();
// One page serves the whole list in turn, and the extension decides whether it is needed.
for (const picture of PICTURES) {
  const [file, svg] = picture;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, extname(file) === '.svg' ? svg : await photograph(page, picture));
}
await browser.close();
