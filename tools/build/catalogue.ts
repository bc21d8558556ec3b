import { existsSync } from 'node:fs';
import type { Plugin } from 'vite';
import { GAME_ROWS } from '../../src/contract/games.ts';
import { gameEntry } from './documents.ts';
import { readLabRegistry } from './lab-registry.ts';

/** Two modules, since a game's page that only needs the keys would carry every game's texts. */
const MODULES = new Map([
  [
    '\0virtual:built-games',
    () => {
      const rows = GAME_ROWS.filter(({ folder }) => existsSync(gameEntry(folder)));
      return `export const BUILT_KEYS = ${JSON.stringify([...rows, ...readLabRegistry()].map(({ key }) => key))};`;
    },
  ],
  ['\0virtual:catalogue', () => `export const PLIX_LAB = ${JSON.stringify(readLabRegistry())};`],
]);

/** Tells the app which games this build holds, without the app importing any of them. */
export function catalogue(): Plugin {
  return {
    name: 'plix-catalogue',
    resolveId: (id) => (MODULES.has(`\0${id}`) ? `\0${id}` : null),
    load: (id) => MODULES.get(id)?.() ?? null,
  };
}
