import { BUILT_KEYS } from 'virtual:built-games';
import { PLIX_LAB } from 'virtual:catalogue';
import { GAME_ROWS } from '../contract/games';

const allGames = [...GAME_ROWS, ...PLIX_LAB];

/** Game key to its document. A key without a row is "Coming soon". */
export const FILE = new Map(allGames.filter(({ key }) => BUILT_KEYS.includes(key)).map(({ key, file }) => [key, file]));
export const NAMES = new Map(allGames.map(({ key, title }) => [key, title]));
export const DRILL = new Set(GAME_ROWS.filter(({ drill }) => drill).map(({ key }) => key));
const LOCAL_ONLY = new Set(
  [...GAME_ROWS.filter(({ localOnly }) => localOnly), ...PLIX_LAB.filter(({ online }) => online === false)].map(
    ({ key }) => key,
  ),
);
export const playedOnline = (key: string): boolean => !LOCAL_ONLY.has(key);
export const LAB = new Map(PLIX_LAB.map((entry) => [entry.key, entry]));

/** Lower-case card title to game key, in the order in which titles are tried. */
export const TITLE_KEY = new Map(
  [...GAME_ROWS.filter(({ card }) => card), ...PLIX_LAB].map(({ key, title }) => [title.toLowerCase(), key]),
);

export const gameName = (key: string): string => NAMES.get(key) ?? key;

export function coverPicture(key: string): string | undefined {
  const hasCover = GAME_ROWS.some((row) => row.key === key && row.cover);
  return LAB.get(key)?.hero ?? (hasCover ? `assets/hero-${key}.jpg` : undefined);
}
