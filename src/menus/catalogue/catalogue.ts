import { PLIX_LAB } from 'virtual:catalogue';
import { X01_SEATS } from '../../contract/x01';
import { FILE, gameName } from '../../host/game-table';
import type { GameChoice } from './tiles';
import { CLOCK_ART, MATCH_TILES, partyTiles, type Tile } from './tiles';

export const PARTY: readonly Tile[] = partyTiles(PLIX_LAB);

export const X01: GameChoice = { key: 'x01', title: '501', max: X01_SEATS };
export const CLOCK: GameChoice = { key: 'clock', title: 'Around the Clock', max: 8 };

export const partyTile = (key: string): Tile | undefined => PARTY.find((tile) => tile.key === key);

/** False for a game that this build only announces. */
export const isPlayable = (key: string): boolean => FILE.has(key);

export const playableFirst = (tiles: readonly Tile[]): Tile[] =>
  [...tiles].sort((a, b) => Number(isPlayable(b.key)) - Number(isPlayable(a.key)));

export const gameTitle = (key: string): string => (key === 'x01' ? '501 / 301' : gameName(key));

/** The CSS background of a game's tile. `title` tells 501 from 301. */
export function artOf(key: string, title = X01.title): string | undefined {
  if (key === CLOCK.key) return CLOCK_ART;
  return (key === X01.key ? MATCH_TILES.find((tile) => tile.title === title) : partyTile(key))?.bg;
}
