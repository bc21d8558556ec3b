import { BUILT_KEYS } from 'virtual:built-games';
import { PLIX_GAMES, PLIX_LAB } from 'virtual:catalogue';
import { DRILL_PAGES, type GameEntry, type Menu } from '../contract/games';

const allGames = [...PLIX_GAMES, ...DRILL_PAGES, ...PLIX_LAB];

/** Game key to its document. A key without a row is "Coming soon". */
export const FILE = new Map(allGames.filter(({ key }) => BUILT_KEYS.includes(key)).map(({ key, file }) => [key, file]));
export const NAMES = new Map(allGames.map(({ key, title }) => [key, title]));
export const DRILL = new Set(DRILL_PAGES.map(({ key }) => key));
const LOCAL_ONLY = new Set([...PLIX_GAMES, ...PLIX_LAB].filter(({ online }) => online === false).map(({ key }) => key));
/** The games whose outcome depends on the darts alone, so that any stretch of them can be played again. */
export const FX_FULL = new Set(PLIX_GAMES.filter(({ replays }) => replays).map(({ key }) => key));
/** The games whose computer visits are shown on the turn board. */
export const CC_GAMES = new Set(PLIX_GAMES.filter(({ turnBoard }) => turnBoard).map(({ key }) => key));
export const playedOnline = (key: string): boolean => !LOCAL_ONLY.has(key) && !DRILL.has(key);
export const LAB = new Map(PLIX_LAB.map((entry) => [entry.key, entry]));
export const GAMES = new Map(PLIX_GAMES.map((entry) => [entry.key, entry]));

/** Lower-case card title to game key, in the order in which titles are tried. */
export const TITLE_KEY = new Map(
  [...PLIX_GAMES.filter(({ places }) => places), ...PLIX_LAB].map(({ key, title }) => [title.toLowerCase(), key]),
);

export const gameName = (key: string): string => NAMES.get(key) ?? key;

export function coverPicture(key: string): string | undefined {
  const { hero, cover } = GAMES.get(key) ?? {};
  return LAB.get(key)?.hero ?? (cover === false ? undefined : hero);
}

/** The games outside the lab that a menu lists, in its order. */
export const listedIn = (menu: Menu): GameEntry[] =>
  PLIX_GAMES.filter(({ places }) => places?.[menu]).sort((a, b) => (a.places?.[menu] ?? 0) - (b.places?.[menu] ?? 0));
