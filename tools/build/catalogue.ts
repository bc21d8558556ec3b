import { existsSync } from 'node:fs';
import type { Plugin } from 'vite';
import { DRILL_PAGES } from '../../src/contract/games.ts';
import { gameEntry } from './documents.ts';
import { readGames } from './games.ts';
import { readLabRegistry } from './lab-registry.ts';

const exported = (name: string, value: unknown) => `export const ${name} = ${JSON.stringify(value)};`;

const builtKeys = (): string[] =>
  [...readGames().filter(({ folder }) => existsSync(gameEntry(folder))), ...DRILL_PAGES, ...readLabRegistry()].map(
    ({ key }) => key,
  );

/** What the app always needs, and what it can fetch when somebody wants to read it. */
function parted() {
  return readGames().map((game) => {
    const { kind, line, how, logo, phoneOpts, help, folder, min, def, setup, lettering, ...entry } = game;
    return { entry, words: [entry.key, { kind, line, how, logo, phoneOpts, help }] };
  });
}

/** Apart, so that nobody loads more of the games' texts than they show. */
const MODULES = new Map([
  ['\0virtual:built-games', () => exported('BUILT_KEYS', builtKeys())],
  [
    '\0virtual:catalogue',
    () =>
      exported('PLIX_LAB', readLabRegistry()) +
      exported(
        'PLIX_GAMES',
        parted().map(({ entry }) => entry),
      ),
  ],
  [
    '\0virtual:game-words',
    () => `export const GAME_WORDS = new Map(${JSON.stringify(parted().map(({ words }) => words))});`,
  ],
]);

/** Tells the app which games this build holds, without the app importing any of them. */
export function catalogue(): Plugin {
  return {
    name: 'plix-catalogue',
    resolveId: (id) => (MODULES.has(`\0${id}`) ? `\0${id}` : null),
    load: (id) => MODULES.get(id)?.() ?? null,
  };
}
