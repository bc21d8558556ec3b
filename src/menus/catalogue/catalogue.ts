/*
 * Answers the menus' questions about a game by its key: its title, seat limit, tile, artwork and
 * whether it can be opened. It joins the host's game table with the party tiles, which are built
 * once on loading from the lab's catalogue.
 */
import { PLIX_LAB } from 'virtual:catalogue';
import { FILE, GAMES, gameName } from '../../host/game-table';
import { type GameChoice, MATCH_TILES, pageArt, partyTiles, type Tile } from './tiles';

export const PARTY: readonly Tile[] = partyTiles(PLIX_LAB);

/**
 * A key missing from the table gets one seat.
 */
export const choiceOf = (key: string): GameChoice => ({ key, title: gameName(key), max: GAMES.get(key)?.max ?? 1 });
export const X01 = choiceOf('x01');
export const CLOCK = choiceOf('clock');

export const partyTile = (key: string): Tile | undefined => PARTY.find((tile) => tile.key === key);

/** False for a game that this build only announces. */
export const isPlayable = (key: string): boolean => FILE.has(key);

/**
 * Sorts a copy, leaving the caller's list alone. The sort is stable, so each half keeps its order.
 */
export const playableFirst = (tiles: readonly Tile[]): Tile[] =>
  [...tiles].sort((a, b) => Number(isPlayable(b.key)) - Number(isPlayable(a.key)));

export const gameTitle = (key: string): string => (key === 'x01' ? '501 / 301' : gameName(key));

/** The CSS background of a game's tile. `title` tells 501 from 301. */
export function artOf(key: string, title = X01.title): string | undefined {
  if (key === X01.key) return MATCH_TILES.find((tile) => tile.title === title)?.bg;
  // The clock game takes its picture straight from its table entry; other keys use their party
  // tile, and an unknown one gives undefined.
  const clock = key === CLOCK.key && GAMES.get(key);
  return clock ? pageArt(clock) : partyTile(key)?.bg;
}
