import { existsSync, readdirSync, readFileSync } from 'node:fs';
import type { GameEntry, GameMeta, GameWords } from '../../src/contract/games.ts';

export const GAMES = 'src/games';

/** Pictures that a game may bring along, and where the menus' own stand. */
const PICTURES = {
  hero: (key: string) => `assets/hero-${key}.jpg`,
  card: (key: string) => `assets/phone/card-${key}.webp`,
  logo: (key: string) => `assets/phone/logo-${key}.webp`,
};

type Told = GameMeta & GameEntry & GameWords & { folder: string };

function read(folder: string): Told {
  const meta: GameMeta = JSON.parse(readFileSync(`${GAMES}/${folder}/meta.json`, 'utf8'));
  const { key, title, min, max } = meta;
  const pictures = Object.entries(PICTURES).map(([name, of]) => [name, of(key)]);
  return {
    folder,
    file: `games/${title}${folder.startsWith('page/') ? '.dc' : ''}.html`,
    mode: min === 2 && max === 2 ? 'vs' : 'party',
    players: min === max ? `${max} players` : `${min}–${max} players`,
    ...Object.fromEntries(pictures.filter(([, file]) => existsSync(`public/${file}`))),
    ...meta,
  };
}

/** Every game outside the lab and the drills, in the tablet's order. Those that it doesn't list come first. */
export const readGames = (): Told[] =>
  readdirSync(GAMES)
    .concat(readdirSync(`${GAMES}/page`).map((name) => `page/${name}`))
    .filter((folder) => existsSync(`${GAMES}/${folder}/meta.json`))
    .map(read)
    .sort((a, b) => (a.places?.tablet ?? 0) - (b.places?.tablet ?? 0));
