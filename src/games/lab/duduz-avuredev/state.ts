import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';

export const DARK = 0;
export const LIT = 1;
/** Lit behind glass. */
export const SHIELD = 2;
/** Dark under a cobweb. */
export const WEB = 3;
export type Lamp = typeof DARK | typeof LIT | typeof SHIELD | typeof WEB;

export type Side = 'hero' | 'baron';
export type BaronOrder = 'down' | 'random' | 'stays';

/** One visit of the plan. */
export interface Visit {
  side: Side;
  seat: number;
  /** Which of the Lamplighters, or -1 for the Baron. */
  hero: number;
  /** The Dawn Dash, which is the last. */
  dash: boolean;
}

export interface Townsman {
  name: string;
  color: string | null;
  /** As a Lamplighter: lamps lit, shields added, cobwebs swept. */
  lit: number;
  shields: number;
  sweeps: number;
  /** As the Baron: lamps put out, and the most with one dart. */
  out: number;
  bestGust: number;
}

/** A player's games in a row of games of the same people. */
export interface Standing {
  baronWins: number;
  /** Lamps left dark at dawn over the games as the Baron. */
  dark: number;
  heroWins: number;
  baronGames: number;
}

/** What one game hands to the next. */
export interface SessionRecord {
  names: string[];
  /** By seat. */
  session: Standing[];
  baron: number;
  heroesWon: boolean;
  gameNo: number;
}

/** What a gust did to one lamp. */
export type Blow = 'snuff' | 'crack' | 'web' | 'none';
export type GustStep = readonly [number: number, blow: Blow];

interface Thrown {
  seat: number;
  label: string;
  /** Its place in the visit. */
  dart: number;
}

export type LampEvent =
  | { t: 'begin'; baron: number; night: number; need: number; gust: number }
  | { t: 'turn'; vi: number; seat: number; side: Side; hero: number; dash: boolean; left: number }
  | ({ t: 'light'; n: number; hero: number; shielded: boolean; afterSweep?: true } & Thrown)
  | ({ t: 'shield'; n: number; hero: number } & Thrown)
  | ({ t: 'sweep'; n: number; hero: number; lights: boolean } & Thrown)
  | ({ t: 'bull'; hero: number; lamps: number[]; eye: boolean } & Thrown)
  | ({ t: 'gust'; steps: GustStep[]; out: number; cracks: number; webs: number; bull: boolean } & Thrown)
  | ({
      t: 'nothing';
      side: Side;
      hero?: number;
      why: 'miss' | 'nodark' | 'shielded' | 'calm' | 'nolit';
      n?: number;
      steps?: GustStep[];
    } & Thrown)
  | { t: 'tip'; up: boolean; lit: number; need: number; dart: number }
  | { t: 'moth'; n: number }
  | { t: 'clock'; done: number; total: number }
  | { t: 'end'; winner: 'heroes' | 'baron'; lit: number; need: number; margin: number }
  | { t: 'throwoff'; tied: number[]; seat: number; again: boolean }
  | { t: 'todart'; seat: number; value: number; label: string }
  | { t: 'botn'; seat: number; throwoff: boolean };

export interface LampState extends LabState {
  players: Townsman[];
  n: number;
  names: string[];
  baron: number;
  /** The other seats, in their order. */
  heroes: number[];
  night: number;
  order: BaronOrder;
  short: boolean;
  handicap: number;
  startN: number;
  /** Lamps that save the town. */
  need: number;
  gust: number;
  /** The lamp of number 1 stands first. */
  lamps: Lamp[];
  plan: Visit[];
  /** The visit under way, and the darts thrown in it. */
  vi: number;
  dart: number;
  /** Before this game, and with it once it has ended. */
  session: Standing[];
  sessionAfter: Standing[] | null;
  gameNo: number;
  /** Whose campaign this is. */
  group: string | null;
  phase: 'play' | 'throwoff' | 'over';
  throwoff: PlayOff | null;
  /** The Baron of the Night. */
  botn: number | null;
  winner: 'heroes' | 'baron' | null;
  lit: number;
  /** Lamps above the need, or short of it. */
  margin: number;
  events: LampEvent[];
}
