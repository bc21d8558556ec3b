import type { LabDart, LabState } from '../kit/types';

/** Each side hides its fleet in its own sea, where the other side fires. */
export type Side = 'red' | 'blue';
export type BySide<T> = Record<Side, T>;

/** A number's outer cell (its double and outer single) or inner one (its treble and inner single), as "O20" or "I20". */
export type Cell = `${'O' | 'I'}${number}`;

export type ShipType = 'flagship' | 'battleship' | 'destroyer' | 'submarine';
export interface Ship {
  type: ShipType;
  cells: Cell[];
}

export interface Sea {
  /** In the order in which the cells were first fired at. */
  fired: Partial<Record<Cell, 'hit' | 'miss'>>;
  /** Numbers whose lane the spotter plane has lit. */
  spotted: number[];
  sunk: ShipType[];
}

/** A "rookie" side's torpedoes also fire the neighbours' outer cells; a "sharp" side has no spotter plane. */
export type Level = 'rookie' | 'standard' | 'sharp';
export type AdmiralLevel = 'cadet' | 'captain' | 'admiral';

/** What a dart turns into. */
export type ShotKind = 'short' | 'grounded' | 'spot' | 'air' | 'vididavad' | 'torpedo' | 'single';

/** "already": fired at before, which changes nothing. */
export type ShotResult = 'hit' | 'miss' | 'already';
export interface Landing {
  cell: Cell;
  result: ShotResult;
}

export interface Shot {
  by: Side;
  kind: ShotKind;
  label: string;
  cells: Landing[];
  /** The lane that a spotter plane has lit, if any. */
  n?: number;
}

export type WinBy = 'fleet' | 'laststand' | 'cap' | 'sudden';

/** Seat -1 is the Admiral's. */
interface Thrower {
  side: Side;
  seat: number;
}

export type FireEvent = Shot & {
  t: 'fire';
  sea: Side;
  dart: LabDart;
  /** The cell that an air strike hits, if any is left. */
  cell?: Cell;
  /** The single came without its ring. */
  assumedOuter?: true;
};

export type SeaEvent =
  | { t: 'place'; side: Side }
  | { t: 'invalid'; side: Side; why: string }
  | { t: 'start'; first: Side }
  | FireEvent
  | { t: 'sunk'; sea: Side; type: ShipType; cells: Cell[] }
  | { t: 'unspot'; sea: Side; n: number }
  | { t: 'admiral'; k: number; aimed?: Cell; sudden?: true }
  | ({ t: 'turn'; sudden?: true } & Thrower)
  | { t: 'fleet'; by: Side }
  | ({ t: 'laststand' } & Thrower)
  | { t: 'cap'; hits: BySide<number>; sunk: BySide<number> }
  | ({ t: 'sudden' } & Thrower)
  | { t: 'duel'; side: Side; value: number; label: string }
  | { t: 'tie'; value: number }
  | { t: 'win'; side: Side; how: WinBy };

export interface SeaState extends LabState {
  game: 'vididavad';
  mode: '1v1' | 'teams' | 'solo';
  /** 0 for none. */
  cap: number;
  place: 'random' | 'own';
  hc: BySide<Level>;
  level: AdmiralLevel;
  players: { name: string; side: Side }[];
  /** Each side's seats; none for the Admiral. */
  teams: BySide<number[]>;
  /** Sides that no person throws for. */
  unmanned: BySide<boolean>;
  /** Visits that each side has finished: picks its next thrower. */
  turnIdx: BySide<number>;
  /** Throws first in every round. */
  first: Side;
  side: Side;
  round: number;
  visitDart: number;
  fleets: BySide<Ship[] | null>;
  seas: BySide<Sea>;
  phase: 'place' | 'play' | 'laststand' | 'sudden' | 'over';
  placing: Side | null;
  /** What each side has thrown in the running duel. */
  sd: { vals: Partial<BySide<number>> } | null;
  winner: Side | null;
  how: WinBy | null;
  /** The players' last shot outside Sudden Death. */
  last: Shot | null;
  events: SeaEvent[];
}
