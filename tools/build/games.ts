import { existsSync, readdirSync, readFileSync } from 'node:fs';
import type { GameEntry, GameMeta, GameWords } from '../../src/contract/games.ts';

export const GAMES = 'src/games';

export type GameRecord = GameMeta & GameEntry & GameWords & { folder: string };

/** The pictures in a game's `art` folder, and where they are served: among the menus' own. */
const PICTURES = [
  ['hero', 'jpg', 'assets/hero-'],
  ['card', 'webp', 'assets/phone/card-'],
  ['logo', 'webp', 'assets/phone/logo-'],
] as const;

const picturesOf = (folder: string, key: string) =>
  PICTURES.map(([name, type, address]) => ({
    name,
    file: `${GAMES}/${folder}/art/${name}.${type}`,
    address: `${address}${key}.${type}`,
  })).filter(({ file }) => existsSync(file));

/** Address to file. */
export const listPictures = (): [address: string, file: string][] =>
  readGames().flatMap(({ folder, key }) =>
    picturesOf(folder, key).map(({ address, file }): [string, string] => [address, file]),
  );

function read(folder: string): GameRecord {
  const meta: GameMeta = JSON.parse(readFileSync(`${GAMES}/${folder}/meta.json`, 'utf8'));
  const { key, title, min, max } = meta;
  return {
    folder,
    file: `games/${title}${folder.startsWith('page/') ? '.dc' : ''}.html`,
    mode: min === 2 && max === 2 ? 'vs' : 'party',
    players: min === max ? `${max} players` : `${min}–${max} players`,
    ...Object.fromEntries(picturesOf(folder, key).map(({ name, address }) => [name, address])),
    ...meta,
  };
}

/** Every game outside the lab and the drills, in the tablet's order. Those that it doesn't list come first. */
export const readGames = (): GameRecord[] =>
  readdirSync(GAMES)
    .concat(readdirSync(`${GAMES}/page`).map((name) => `page/${name}`))
    .filter((folder) => existsSync(`${GAMES}/${folder}/meta.json`))
    .map(read)
    .sort((a, b) => (a.places?.tablet ?? 0) - (b.places?.tablet ?? 0));
