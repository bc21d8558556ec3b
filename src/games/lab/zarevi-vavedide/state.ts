import type { PlayOff } from '../kit/play-off-rules';
import type { Ending } from '../kit/ranking';
import type { LabState } from '../kit/types';
import type { Growth } from './zone';

export interface Sneaker {
  name: string;
  color: string | null;
  /** Keeps half of the sack when the dragon wakes. */
  little: boolean;
  /** Gems that are safe. */
  bank: number;
  /** Brave badges, not yet swapped. */
  badges: number;
  wakes: number;
  darts: number;
  /** Gems that went into the sack over the game, banked or not. */
  grabbed: number;
  eggs: number;
  lullabies: number;
  /** Sacks banked, empty ones too, and the largest of them. */
  tiptoes: number;
  best: number;
  swaps: number;
}

export type DartKind = 'miss' | 'egg' | 'lullaby' | 'wake' | 'grab';

/** Numbers of the board under `tiles`, `zone`, `next` and `after` are creaky ones. */
export type CaveEvent =
  | { t: 'round'; round: number; total: number }
  | { t: 'visit'; vid: number; seat: number; round: number; creaky: number; tiles: number[]; next: number[] }
  | {
      t: 'dart';
      seat: number;
      /** The dart's number in its visit. */
      k: number;
      label: string;
      /** 0 for a miss, 25 for either bull. */
      tile: number;
      zone: number[];
      kind: DartKind;
      /** Won with it: in the sack, or an egg's in the bank. */
      gems: number;
      /** Of the sack, when the dragon wakes. */
      keep: number;
      lost: number;
      /** After the dart. */
      sack: number;
      bank: number;
      /** Before any swap. */
      badges: number;
      badge: boolean;
      /** For the next dart and the one after it, where the visit still has them. */
      next: number[] | null;
      after: number[] | null;
    }
  | { t: 'badges'; seat: number; gems: number; bank: number }
  | { t: 'stop'; seat: number; darts: number }
  | { t: 'bank'; seat: number; gems: number; auto: boolean; darts: number; bank: number }
  | { t: 'end'; round: number }
  /** `value` is the best score of the round before, which several had. */
  | { t: 'off'; ids: number[]; n: number; creaky: number; tiles: number[]; again: boolean; value: number | null }
  | { t: 'offVisit'; vid: number; seat: number; creaky: number; tiles: number[] }
  | { t: 'offDart'; seat: number; label: string; tile: number; score: number; kind: DartKind }
  | ({ t: 'win' } & Ending);

export interface CaveState extends LabState, Ending {
  game: 'zarevi-vavedide';
  players: Sneaker[];
  rounds: number;
  growth: Growth;
  badgesOn: boolean;
  /** What a golden egg holds. */
  egg: number;
  round: number;
  /** Counts visits, and turns of a tiptoe-off. */
  vid: number;
  visitDart: number;
  sack: number;
  /** A lullaby has shrunk the zone for the rest of the visit. */
  shrunk: boolean;
  /** Where the tail lies. */
  creaky: number;
  /** Every creaky number so far. */
  creakyLog: number[];
  vdarts: string[];
  phase: 'play' | 'off' | 'over';
  /** The tiptoe-off. `order` has the seats of its last round, the best first, once it is decided. */
  off: (PlayOff & { order: readonly number[] }) | null;
  winner: number | null;
  events: CaveEvent[];
}
