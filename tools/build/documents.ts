/*
 * Turns the fixed pages and the games' records into HTML that exists only in memory, for a build
 * and for the dev server alike. In a build, config fills byPath and names its keys as the inputs,
 * resolveId and load then answer for those keys, and generateBundle puts the static files beside
 * the result. The dev server's middleware doesn't use the map: it lists the documents afresh for
 * each request, so a new game's record shows without a restart.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, relative, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';
import { DRILL_PAGES } from '../../src/contract/games.ts';
import { GAMES, listPictures, readGames } from './games.ts';
import { readLabRegistry } from './lab-registry.ts';

interface Document {
  file: string;
  title: string;
  entry: string;
  /** A 3D model that the document carries within itself. */
  model?: string;
}

export const gameEntry = (folder: string): string => `${GAMES}/${folder}/index.tsx`;

/** The app and every game that has code. PLIX_ONLY, a pattern over the entry paths, narrows a build for quick runs. */
function listDocuments(): Document[] {
  // The fixed pages come first, which matters when a path occurs twice. A record's query is cut,
  // so a.html?x and a.html?y both become a.html.
  const all = [
    { file: 'index.html', title: 'Plix Games', entry: 'src/app.tsx' },
    { file: 'launcher.html', title: 'Plix Games launcher', entry: 'src/launcher/index.tsx' },
    { file: 'ring.html', title: 'Plix Games Ring', entry: 'src/ring/index.tsx', model: 'src/ring/ring.glb' },
    { file: 'scroll.html', title: 'Shanghai · Plix Games', entry: 'src/games/page/shanghai/flat/index.tsx' },
    ...[
      ...readGames(),
      ...DRILL_PAGES.map((drill) => ({ ...drill, folder: 'drills' })),
      ...readLabRegistry().map((lab) => ({ ...lab, folder: `lab/${lab.slug}` })),
    ].map((game) => ({
      file: game.file.replace(/\?.*/, ''),
      title: `${game.title} · Plix Games`,
      entry: gameEntry(game.folder),
    })),
  ];
  const only = new RegExp(process.env.PLIX_ONLY ?? '');
  // Of several documents with one path, only the first in the list can stay. An unset PLIX_ONLY
  // gives an empty pattern, which matches any entry.
  return all.filter(
    (doc, i) => all.findIndex(({ file }) => file === doc.file) === i && existsSync(doc.entry) && only.test(doc.entry),
  );
}

/**
 * Base64 has no angle bracket, so the model can't close its script element early, and the type
 * text/plain keeps a browser from running it.
 */
const carried = (model: string): string =>
  `<script type="text/plain" id="qgModel">${readFileSync(model).toString('base64')}</script>`;

/**
 * In the title the ampersand is escaped before the angle bracket, or the second step's own
 * ampersand would be escaped again.
 */
const html = ({ title, entry, model }: Document): string => `<!doctype html>
<html lang="en-GB" style="background: #0d0f0e">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no, viewport-fit=cover">
    <meta name="theme-color" content="#0d0f0e">
    <title>${title.replaceAll('&', '&amp;').replaceAll('<', '&lt;')}</title>
    <link rel="icon" href="/icon.svg">
    <script type="module" src="/${entry}"></script>
  </head>
  <body>${model ? carried(model) : ''}</body>
</html>
`;

/** A game's `*-assets/`, and a lab game's `art/` and `meta.json`, are served as they are at the same path. */
const isShipped = (path: string): boolean =>
  /\/[^/]+-assets\/.*\.\w+$|\/lab\/[^/]+\/(art\/.*\.\w+|meta\.json)$/.test(path);

/** Makes the HTML documents from the games' records, so that none is kept as a file. */
export function documents(): Plugin {
  let byPath = new Map<string, Document>();
  return {
    name: 'plix-documents',
    enforce: 'pre',
    config() {
      // Forward slashes on Windows too, since resolveId compares ids as exact text.
      byPath = new Map(listDocuments().map((doc) => [resolve(doc.file).replaceAll(sep, '/'), doc]));
      return { build: { rolldownOptions: { input: [...byPath.keys()] } } };
    },
    resolveId: (id) => (byPath.has(id) ? id : null),
    load(id) {
      const doc = byPath.get(id);
      return doc ? html(doc) : null;
    },
    generateBundle() {
      for (const entry of readdirSync(GAMES, { recursive: true, withFileTypes: true })) {
        const path = join(entry.parentPath, entry.name);
        // Taken relative to src, so src/games/lab/x/meta.json is emitted as games/lab/x/meta.json.
        const fileName = relative('src', path).replaceAll(sep, '/');
        if (entry.isFile() && isShipped(fileName))
          this.emitFile({ type: 'asset', fileName, source: readFileSync(path) });
      }
      for (const [fileName, path] of listPictures())
        this.emitFile({ type: 'asset', fileName, source: readFileSync(path) });
    },
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        // Game files are named after titles, so /games/A%20B.html has to be decoded before it can
        // equal games/A B.html.
        const path = decodeURI(request.url?.split('?')[0] ?? '/');
        const doc = listDocuments().find(({ file }) => `/${file}` === path.replace(/\/$/, '/index.html'));
        if (doc) {
          response.setHeader('Content-Type', 'text/html').end(await server.transformIndexHtml(path, html(doc)));
          return;
        }
        const picture = listPictures().find(([address]) => path === `/${address}`);
        // Only the address changes here, and next passes the request on to be served from the
        // source folder. A picture loses its query by this, while a shipped file keeps it.
        if (picture) request.url = `/${picture[1]}`;
        else if (path.startsWith('/games/') && isShipped(path)) request.url = `/src${request.url}`;
        next();
      });
    },
  };
}
