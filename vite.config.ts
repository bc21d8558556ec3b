/*
 * Configures both the Vite build, which buildSite runs with its own output folder, and the Vitest
 * run.
 */
import { defineConfig } from 'vitest/config';
import { catalogue } from './tools/build/catalogue.ts';
import { documents } from './tools/build/documents.ts';
import { privateMembers } from './tools/build/private-members.ts';
import { screens } from './tools/build/screens.ts';
import { version } from './tools/build/version.ts';

/**
 * The relative base lets one build work under any path, such as the /some/path/ of temporarySite.
 * With appType mpa, Vite's own server answers unknown paths with 404 instead of index.html. Client
 * code sees only environment variables prefixed PLIX_, besides Vite's built-in ones.
 */
export default defineConfig({
  base: './',
  appType: 'mpa',
  envPrefix: 'PLIX_',
  plugins: [privateMembers(), documents(), catalogue(), screens(), version()],
  css: { transformer: 'lightningcss', lightningcss: { drafts: { customMedia: true } } },
  oxc: { assumptions: { setPublicClassFields: true } },
  build: {
    // public/assets holds the artwork, so the bundles get a folder of their own.
    assetsDir: 'bundle',
    assetsInlineLimit: 0,
    chunkSizeWarningLimit: 900,
    reportCompressedSize: false,
  },
  test: { include: ['{src,tools,tests}/**/*.test.{ts,tsx}'], testTimeout: 30_000 },
});
