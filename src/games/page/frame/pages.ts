import type { ScoreOrder } from '../../../contract/record';
import { CAPTAIN, CONNECT, DERBY, type Dialect, DUCK, GOLF, LOOSE, STRICT } from './dialects';

/** All that the frame does differently from one page to the next. */
export interface PageSettings {
  /** Its key in the game table. A page without one tells the host nothing and is told no roster. */
  key: string | null;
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

const DUEL = {
  scoreOrder: 'high',
  dialect: STRICT,
  undoDepth: 80,
  seats: { least: 2, usual: 2, most: 2 },
  nameLength: 14,
  setupDart: 'starts',
  endDart: 'ignored',
  online: ['board'],
  scorer: 'Doza',
  inPanel: [],
  bannerMs: 1700,
} as const;

const PARTY = {
  ...DUEL,
  seats: { least: 1, usual: 2, most: 5 },
  setupDart: 'sets-players',
  endDart: 'bull-or-miss',
  scorer: 'scorer',
  bannerMs: 1600,
} as const;

export const PAGES = {
  balloon: {
    ...DUEL,
    key: 'balloon',
    tag: 'ZevuruvAvavo',
    dialect: { ...STRICT, keepsPosition: true },
    undoDepth: 12,
    online: null,
    inPanel: ['undo', 'toggle'],
    bannerMs: 1600,
  },
  lava: { ...DUEL, key: 'lava', tag: 'RavovIzEzud' },
  captain: {
    ...DUEL,
    key: 'captain',
    tag: 'VuvevovUrurodid',
    dialect: CAPTAIN,
    online: [],
    inPanel: ['undo', 'toggle'],
  },
  connect: {
    ...DUEL,
    key: 'connect',
    tag: 'ConnectFour',
    dialect: CONNECT,
    undoDepth: 120,
    stream: { salt: 0x2545f491, rewinds: false },
    bannerMs: 1500,
  },
  cricket: {
    ...DUEL,
    key: 'cricket',
    tag: 'ZizoVovurad',
    undoDepth: 60,
    setupDart: 'ignored',
    online: [],
    scorer: 'scorer',
    inPanel: ['toggle'],
    bannerMs: 1900,
  },
  golf: {
    ...PARTY,
    key: 'golf',
    tag: 'VadeZari',
    scoreOrder: 'low',
    dialect: GOLF,
    setupDart: 'ignored',
    endDart: 'ignored',
    inPanel: ['toggle'],
    bannerMs: 1800,
  },
  derby: {
    ...PARTY,
    key: 'derby',
    tag: 'Derby',
    dialect: DERBY,
    undoDepth: 120,
    seats: { least: 1, usual: 4, most: 8 },
    online: ['board', 'miss'],
  },
  duck: {
    ...PARTY,
    key: 'duck',
    tag: 'VizoZezuz',
    dialect: DUCK,
    undoDepth: 60,
    endIsFinal: true,
    seats: { least: 1, usual: 1, most: 5 },
    setupDart: 'starts',
    endDart: 'bull',
    stream: { salt: 0x5bd1e995, rewinds: true },
    inPanel: ['undo', 'toggle'],
  },
  shanghai: {
    ...PARTY,
    key: 'shanghai',
    tag: 'Shanghai',
    dialect: LOOSE,
    nameLength: 10,
    online: [],
    bannerMs: 1700,
    showsAll: true,
  },
  shanghaiFlat: {
    ...PARTY,
    key: null,
    tag: 'Shanghai',
    dialect: { ...LOOSE, outerBull: STRICT.outerBull },
    seats: { least: 1, usual: 2, most: 4 },
    nameLength: 10,
    online: null,
    showsAll: true,
  },
} satisfies Record<string, PageSettings>;
