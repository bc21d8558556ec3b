import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const NAMES = new URL('../../src/ui/screens.css', import.meta.url);

/** Gives every style sheet the names of the screens: a sheet knows only those that stand in it. */
export function screens(): Plugin {
  return {
    name: 'plix-screens',
    enforce: 'pre',
    transform: {
      filter: { id: /\.css(\?|$)/ },
      handler: (code) => ({ code: code + readFileSync(NAMES, 'utf8'), map: null }),
    },
  };
}
