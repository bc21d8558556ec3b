// What a phone says of each game, and which of its settings it offers.
import { GAME_WORDS } from 'virtual:game-words';
import type { GameWords } from '../../contract/games';
import type { OptionRow } from '../../contract/lab';
import { GAMES, LAB } from '../../host/game-table';
import { partyTile } from '../catalogue/catalogue';
import { optionsOf } from '../settings/chosen';

export interface GamePage {
  key: string;
  title: string;
  max: number;
  /** "1–6 PLAYERS", "20 MIN", "PARTY · NERVE", and "NEW" where that is due. */
  chips: string[];
  line: string;
  how: readonly string[];
  rows: readonly OptionRow[];
  picture: string;
  /** Lettering that stands for the title; empty without one. */
  logo: string;
}

/** All but those that name the seats. */
export const ownRows = (key: string): OptionRow[] =>
  optionsOf(key).rows.filter(([, , choices]) => typeof choices !== 'string');

/** Undefined for a key that is not among the party games. */
export function gamePage(key: string): GamePage | undefined {
  const tile = partyTile(key);
  if (!tile) return undefined;
  const { title, max, players, time, tag } = tile;
  const lab = LAB.get(key);
  const words: GameWords = lab ?? GAME_WORDS.get(key) ?? {};
  const { hero, card = '' } = lab ?? GAMES.get(key) ?? {};
  const kind = words.kind || lab?.cat || 'Party';
  return {
    key,
    title,
    max,
    chips: [players, time, kind.toUpperCase(), ...(tag === 'NEW' ? [tag] : [])],
    line: words.line ?? '',
    how: words.how ?? [],
    rows: words.phoneOpts ?? ownRows(key),
    picture: hero ?? card,
    logo: words.logo ?? '',
  };
}
