// The games that the menus offer, as tiles.
import type { LabEntry } from '../../contract/lab';
import { X01_SEATS } from '../../contract/x01';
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
const PARTY_SEATS = 5;

function art(picture: string, rgb: string, clearTo = 30, shade = 0.92): string {
  const veil = `linear-gradient(rgba(${rgb},0) ${clearTo}%, rgba(${rgb},${shade}))`;
  return `${veil}, url("${picture}") center / cover, rgb(${rgb})`;
}

function fixed(
  key: string,
  title: string,
  max: number,
  minutes: number,
  tag: string,
  accent: string,
  rgb: string,
): Tile {
  return {
    key,
    title,
    max,
    tag,
    accent,
    rgb,
    ink: INK,
    mode: max === 2 ? 'vs' : 'party',
    players: max === 2 ? '2 PLAYERS' : `1–${max} PLAYERS`,
    time: `${minutes} MIN`,
    bg: art(`assets/hero-${key}.jpg`, rgb),
  };
}

const pictured = (tile: Tile, picture: string, clearTo: number, shade?: number): Tile => ({
  ...tile,
  bg: art(picture, tile.rgb, clearTo, shade),
});

const FIXED_TILES: readonly Tile[] = [
  fixed('steal', 'Raruz ov Ad Uraze', 6, 20, 'NEW', GOLD, '52,10,18'),
  fixed('derby', 'Duvid Ade', 8, 15, 'NEW', '#7ee08a', '12,44,24'),
  fixed('duck', 'Vizo Zezuz', PARTY_SEATS, 10, 'ARCADE', '#ffa63d', '14,40,58'),
  fixed('golf', 'Vade Zari', PARTY_SEATS, 20, 'CLASSIC', '#b6e86a', '14,46,26'),
  fixed('shanghai', 'Direzive Zeduzavo', PARTY_SEATS, 25, '3D', '#ff8a6a', '54,14,16'),
  pictured(
    fixed('shanghai-classic', 'Shanghai', 8, 10, 'CLASSIC', '#ff8a6a', '46,8,32'),
    'assets/cards/shanghai.svg',
    40,
    0.9,
  ),
  fixed('balloon', 'Zevuruv Avavo', 2, 10, 'PAINT', '#ff8ad0', '44,16,62'),
  fixed('captain', 'Vuvevov Ururodid', 2, 15, 'PIRATES', '#5fd6e8', '8,36,58'),
  fixed('lava', 'Ravov iz Ezud', 2, 10, 'HOT', '#ff7a3d', '52,14,6'),
  fixed('cricket', 'Zizo Vovurad', 2, 15, '1 V 1', '#8fe0a8', '12,40,28'),
  fixed('connect', 'Connect Four', 2, 10, 'CLASSIC', '#ffd23f', '10,30,90'),
];

function matchTile(x01: MatchSettings['x01'], minutes: number, rgb: string): Tile {
  const tile = fixed('x01', String(x01), X01_SEATS, minutes, 'MATCH', GOLD, rgb);
  return { ...pictured(tile, `assets/cards/card-${x01}.jpg`, 45), over: startingOn(x01) };
}

export const MATCH_TILES: readonly Tile[] = [matchTile(501, 20, '34,26,8'), matchTile(301, 15, '44,8,12')];

/** Around the Clock has no tile of its own: it is chosen on the Match screen. */
export const CLOCK_ART = art('assets/cards/clock.svg', '8,26,58');

function labTile(entry: LabEntry): Tile {
  const rgb = entry.rgb || '13,15,14';
  const mode = entry.mode || 'party';
  return {
    key: entry.key,
    title: entry.title,
    max: entry.max || (mode === 'vs' ? 2 : PARTY_SEATS),
    players: (entry.players || '').toUpperCase(),
    time: (entry.time || '').toUpperCase(),
    tag: entry.tag || entry.cat?.toUpperCase() || 'NEW',
    accent: entry.accent || GOLD,
    ink: entry.ink || INK,
    rgb,
    mode,
    bg: art(entry.card, rgb, 55, 0.85),
  };
}

export const partyTiles = (lab: readonly LabEntry[]): Tile[] => withLabGames(FIXED_TILES, lab, labTile);
