// The games that the menus offer, as tiles.
import type { GameEntry } from '../../contract/games';
import type { LabEntry } from '../../contract/lab';
import { GAMES, listedIn } from '../../host/game-table';
import { withLabGames } from '../lab-order';
import { type MatchSettings, startingOn } from '../settings/match';

/** A game as the menus hand it around; `max` is its seat limit. */
export interface GameChoice {
  key: string;
  title: string;
  max: number;
}

export interface Tile extends GameChoice {
  players: string;
  time: string;
  tag: string;
  /** The tag's colour, and the ink that reads on it. */
  accent: string;
  ink: string;
  /** The tile's shade, as "8,40,72". */
  rgb: string;
  mode: 'party' | 'vs';
  /** A CSS background. Without its picture it leaves the shade. */
  bg: string;
  /** Match tiles only: what a tap sets. */
  over?: Partial<MatchSettings>;
}

const INK = '#0d0f0e';
const GOLD = '#f2c14e';
const SHADE = '13,15,14';
const PARTY_SEATS = 5;

function art(picture: string, rgb: string, clearTo = 30, shade = 0.92): string {
  const veil = `linear-gradient(rgba(${rgb},0) ${clearTo}%, rgba(${rgb},${shade}))`;
  return `${veil}, url("${picture}") center / cover, rgb(${rgb})`;
}

/** A game's record, which may leave out all but its name. */
type Told = Pick<LabEntry, 'key' | 'title'> & Partial<LabEntry>;

function tile(game: Told, bg: string): Tile {
  const mode = game.mode || 'party';
  return {
    key: game.key,
    title: game.title,
    max: game.max || (mode === 'vs' ? 2 : PARTY_SEATS),
    players: (game.players || '').toUpperCase(),
    time: (game.time || '').toUpperCase(),
    tag: game.tag || game.cat?.toUpperCase() || 'NEW',
    accent: game.accent || GOLD,
    ink: game.ink || INK,
    rgb: game.rgb || SHADE,
    mode,
    bg,
  };
}

export const pageArt = ({ hero, card = '', rgb = SHADE, veil }: GameEntry): string =>
  art(hero ?? card, rgb, ...(veil ?? []));

const labTile = (entry: LabEntry): Tile => tile(entry, art(entry.card, entry.rgb || SHADE, 55, 0.85));

export const partyTiles = (lab: readonly LabEntry[]): Tile[] =>
  withLabGames(
    listedIn('tablet').map((game) => tile(game, pageArt(game))),
    lab,
    labTile,
  );

function matchTile(x01: MatchSettings['x01'], time: string, rgb: string): Tile {
  const game = { ...GAMES.get('x01'), key: 'x01', title: String(x01), time, tag: 'MATCH', rgb };
  return { ...tile(game, art(`assets/cards/card-${x01}.jpg`, rgb, 45)), over: startingOn(x01) };
}

export const MATCH_TILES: readonly Tile[] = [matchTile(501, '20 min', '34,26,8'), matchTile(301, '15 min', '44,8,12')];
