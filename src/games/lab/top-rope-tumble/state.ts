import type { PlayOff } from '../kit/play-off-rules';
import type { LabState } from '../kit/types';

/** Everything that the number of players and the options settle at the start. */
export interface Settings {
  stamina: number;
  /** Numbers to a corner. */
  size: number;
  rungTarget: number;
  comebacks: number;
  /** Sudden Death begins in this round; 0 for never. */
  sdRound: number;
}

/** In the ring; at ringside, from where there may be a way back; out for good. */
export type Where = 'ring' | 'side' | 'gone';

export interface Wrestler {
  stamina: number;
  max: number;
  where: Where;
  /** Climbed so far on the way back. */
  rungs: number;
  /** Left to make. */
  comebacks: number;
  /** Has finished a first visit or run back in. Until then nothing takes the last point of Stamina. */
  entered: boolean;
  /** Stamina taken off others. */
  dmg: number;
  kos: number;
  /** Comebacks made. */
  cbs: number;
  /** The game's ring darts when this wrestler last fell to 0. */
  outAt: number | null;
}

export interface Place {
  seat: number;
  place: number;
}

export type WinBy = 'last' | 'wipe' | 'cap' | 'tiebreak';
type WhyNothing = 'miss' | 'ropes' | 'own' | 'ringside';

/** What one blow did: the Stamina left and taken, and whether it threw the victim out, perhaps for good. */
export interface Blow {
  stamina: number;
  removed: number;
  out: boolean;
  gone: boolean;
  /** Making an entrance kept the victim at 1. */
  held: boolean;
}

/** The lists go by victim. */
export interface Sweep {
  by: number;
  victims: number[];
  stamina: number[];
  removed: number[];
  out: boolean[];
  gone: boolean[];
}

export type RingEvent =
  | { t: 'begin'; n: number; set: Settings }
  | { t: 'turn'; seat: number; kind: 'visit' | 'runin'; round: number }
  | { t: 'round'; round: number }
  | { t: 'sudden'; round: number; gone: number[] }
  | { t: 'nothing'; by: number; why: WhyNothing; n?: number; victim?: number; runin?: true }
  | ({ t: 'slam'; by: number; victim: number; mult: number; n: number } & Blow)
  | ({ t: 'clothesline' | 'splash' } & Sweep)
  | { t: 'climb'; seat: number; rungs: number; target: number; got: number }
  | { t: 'runin'; seat: number; stamina: number; got: number; comebacks: number }
  | { t: 'cap'; ring: number[]; tied: number[] | null }
  | { t: 'tiebreak'; seats: number[]; round: number; again?: true }
  | { t: 'tbdart'; seat: number; value: number; label: string }
  | { t: 'win'; winner: number; how: WinBy; places: Place[] };

export interface RingState extends LabState {
  game: 'top-rope-tumble';
  players: { name: string; color: string }[];
  set: Settings;
  /** The corners in board order, and which of them each seat was dealt. */
  layout: { start: number; nums: number[] }[];
  deal: number[];
  /** Board number to seat. The numbers that nobody owns are the ropes. */
  owner: Record<number, number>;
  ropes: number[];
  w: Wrestler[];
  kind: 'visit' | 'runin';
  /** Thrown in this turn. */
  dart: number;
  round: number;
  sd: boolean;
  /** Ring darts thrown so far. */
  koN: number;
  phase: 'play' | 'tiebreak' | 'over';
  /** The throw-off after a level final bell, and who has dropped out of it, round by round. */
  tb: PlayOff | null;
  tbOut: { seat: number; value: number }[][];
  winner: number | null;
  how: WinBy | null;
  places: Place[];
  events: RingEvent[];
}
