import type { Dialect } from '../../../common/dart-reader';
import type { GameMeta } from '../../../contract/games';
import type { ScoreOrder } from '../../../contract/record';
import { STRICT } from './dialects';

/** All that the frame does differently from one page to the next. */
export interface PageSettings {
  /** A page without one tells the host nothing and is told no roster. */
  key: string | null;
  title: string;
  /** Marks its console warnings. */
  tag: string;
  scoreOrder: ScoreOrder;
  dialect: Dialect;
  undoDepth: number;
  /** No undo from its end screen. */
  endIsFinal?: boolean;
  /** `usual` until the roster or the players choose. */
  seats: { least: number; usual: number; most: number };
  nameLength: number;
  /** Offline, on the setup screen: any dart starts, or a number sets how many play and a bull starts. */
  setupDart: 'starts' | 'sets-players' | 'ignored';
  /** Offline, on the end screen: a bull plays again, and with "bull-or-miss" a miss goes back to the setup. */
  endDart: 'bull' | 'bull-or-miss' | 'ignored';
  /** Which of its own controls still throw in online play. Null: the page has no online rules. */
  online: readonly ('board' | 'miss')[] | null;
  /** Its picks come from a stream of its own in online play, which an undo winds back when `rewinds`. */
  stream?: { salt: number; rewinds: boolean };
  scorer: 'Doza' | 'scorer';
  /** What the test board's panel holds beside MISS; the rest stands in the tools row. */
  inPanel: readonly ('undo' | 'toggle')[];
  bannerMs: number;
  /** Every film is played, faster when they queue up; else only the newest waits for the one that is on. */
  showsAll?: boolean;
}

export const DUEL = {
  scoreOrder: 'high',
  dialect: STRICT,
  undoDepth: 80,
  nameLength: 14,
  setupDart: 'starts',
  endDart: 'ignored',
  online: ['board'],
  scorer: 'Doza',
  inPanel: [],
  bannerMs: 1700,
} as const;

export const PARTY = {
  ...DUEL,
  setupDart: 'sets-players',
  endDart: 'bull-or-miss',
  scorer: 'scorer',
  bannerMs: 1600,
} as const;

/** A page's settings, with what its game's record says. */
export const pageOf = (
  { key, title, min, def, max }: Pick<GameMeta, 'key' | 'title' | 'min' | 'max'> & { def: number },
  settings: Omit<PageSettings, 'key' | 'title' | 'seats'>,
): PageSettings => ({ ...settings, key, title, seats: { least: min, usual: def, most: max } });
