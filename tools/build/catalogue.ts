import { existsSync } from 'node:fs';
import type { Plugin } from 'vite';
import { GAME_ROWS } from '../../src/contract/games.ts';
import { gameEntry } from './documents.ts';
import { readLabRegistry } from './lab-registry.ts';

const ID = 'virtual:catalogue';

/** Tells the app which games this build holds, without the app importing any of them. */
export function catalogue(): Plugin {
  return {
    name: 'plix-catalogue',
    resolveId: (id) => (id === ID ? `\0${ID}` : null),
    load(id) {
      if (id !== `\0${ID}`) return null;
      const built = GAME_ROWS.filter((row) => existsSync(gameEntry(row.folder))).map((row) => row.key);
      return [
        `export const BUILT_KEYS = ${JSON.stringify(built)};`,
        `export const PLIX_LAB = ${JSON.stringify(readLabRegistry())};`,
      ].join('\n');
    },
  };
}
