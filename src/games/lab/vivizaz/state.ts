// A session: a queue of names, a Champion, and duel after duel between the Champion and the queue's front.
import type { LabState } from '../kit/types';

/** 0 throws last: the Champion, or the second name of a duel for the vacant title. 1 throws first. */
export type Side = 0 | 1;
export type BySide<T> = [last: T, first: T];

export interface Options {
  /** Head-start points for each duel won in the Champion's reign, and the most there can be. */
  head: number;
  cap: number;
  /** Visit 2 counts double. */
  decomp: 'on' | 'off';
  /** The reign at which a Champion retires; 0 for never. */
  retire: number;
  /** Seconds for a visit. */
  clock: number;
  /** Last session's Champion defends. */
  carry: 'on' | 'off';
  visits: 1 | 2;
}

/** The duels won in one unbroken run as Champion. */
export interface Reign {
  name: string;
  reign: number;
}

export interface DatedReign extends Reign {
  /** Year-month-day. */
  date: string;
}

/** A Champion who retired undefeated. */
export interface Legend {
  name: string;
  wins: number;
  date: string;
}

interface CountedDart {
  segment: number;
  multiplier: number;
  /** Doubled in Decompression. */
  score: number;
  /** Lost to the visit clock. */
  timeout?: true;
}

export interface SuddenDeath {
  /** From 1. */
  round: number;
  darts: (CountedDart & { side: Side })[];
  /** 0 while side 1 is to throw, 1 while side 0 is. */
  i: 0 | 1;
}

export type Mode = 'title' | 'vacant';

export interface Duel {
  mode: Mode;
  /** From 1, in this session. */
  no: number;
  names: BySide<string>;
  /** The Champion's, as the duel began; 0 for a vacant title. */
  reign: number;
  /** Side 1's head start. */
  head: number;
  scores: BySide<number>;
  /** Whose visit each turn is, and which of that side's. */
  order: [side: Side, visit: number][];
  /** In `order`; past its end in sudden death. */
  turn: number;
  /** Darts thrown in this visit. */
  vdart: number;
  /** By turn. */
  darts: CountedDart[][];
  tb: SuddenDeath | null;
}

/**
 * How a duel was decided. By its last dart: "end". Sooner: the Champion drew level in the last visit ("a") or before it
 * ("c"), side 0 went ahead for the vacant title ("ahead"), or side 1 was out of reach ("b"). By sudden death: "tb".
 */
export type How = 'end' | 'a' | 'b' | 'c' | 'ahead' | 'tb';

export interface LastDuel extends Pick<Duel, 'no' | 'mode' | 'names' | 'scores' | 'head'> {
  winner: Side;
  how: How;
  newChamp: boolean;
  /** The reign that the loser held when the title changed hands. */
  reignEnded: number;
  /** The winner's, after the duel. */
  reign: number;
  retired: Legend | null;
  /** Rounds of sudden death. */
  tb: number;
}

export interface Figures {
  name: string;
  duels: number;
  wins: number;
  /** The longest reign. */
  best: number;
}

export type Ring = 'miss' | 'single' | 'double' | 'treble' | 'outer' | 'bull';

type VivizazEvent =
  | { t: 'duel'; mode: Mode; names: BySide<string>; head: number; reign: number }
  /** A visit begins, or with `tb` a dart of sudden death is due. `decomp` on the first visit that counts double. */
  | { t: 'visit'; side: Side; visit: number; turn?: number; decomp?: boolean; tb?: true }
  | {
      t: 'dart';
      side: Side;
      visit: number;
      score: number;
      /** What the dart counts outside Decompression. */
      face: number;
      ring: Ring;
      label: string;
      x2: boolean;
      scores: BySide<number>;
      tb?: true;
    }
  | { t: 'timeout'; side: Side; visit?: number; lost: number }
  | { t: 'tiebreak'; round: number; total?: number; again?: true; value?: number }
  | {
      t: 'result';
      winner: Side;
      how: How;
      mode: Mode;
      newChamp: boolean;
      name: string;
      loser: string;
      scores: BySide<number>;
      reign: number;
      reignEnded: number;
      /** The device's longest reign. */
      record: boolean;
    }
  | { t: 'retire'; name: string; wins: number }
  | { t: 'idle'; vacant: boolean }
  | { t: 'join'; name: string; pos: number }
  | { t: 'remove'; name: string }
  | { t: 'close' };

export interface VivizazState extends LabState {
  /** The roster, each with the name under which that seat plays in this session. */
  players: { name: string; alias: string }[];
  /** Whoever else has played or queued, each once. */
  guests: string[];
  opts: Options;
  today: string;
  phase: 'idle' | 'duel' | 'tb' | 'closed';
  champ: Reign | null;
  /** Front first. */
  queue: string[];
  /** The longest reigns: of this session, and of this device. */
  tonight: Reign | null;
  allTime: DatedReign | null;
  /** The Hall of Fame, oldest first. */
  hof: Legend[];
  duel: Duel | null;
  last: LastDuel | null;
  /** Finished in this session. */
  duels: number;
  /** In the order in which they first finished a duel. A list, because people choose the names. */
  stats: Figures[];
  /** Darts and time-outs since the duel began: undo goes no further back. */
  dstep: number;
  /** The side to throw; -1 between duels. */
  cur: Side | -1;
  /** The Champion at the close. */
  saved: Reign | null;
  events: VivizazEvent[];
}
