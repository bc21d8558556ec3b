import type { Ending } from '../kit/ranking';
import type { LabState } from '../kit/types';
import type { Robot } from './robot';

export interface Tinkerer extends Robot {
  name: string;
  color: string | null;
  /** Less than the price of a part, until there is nothing left to buy. */
  bolts: number;
  darts: number;
  /** Parts bought with bolts. */
  spares: number;
}

export type DartKind = 'miss' | 'hit' | 'spanner' | 'bullseye';
/** What fitted or polished a part. */
export type Cause = 'dart' | 'spare' | 'spanner' | 'bullseye';

/** `score` is the player's right after the change. */
type OdezEvent =
  | { t: 'round'; round: number; total: number }
  | { t: 'visit'; vid: number; seat: number; round: number }
  /** `k` is the dart's number in its visit. A miss has no slot, and a bull with nothing left to fix has -1. */
  | { t: 'dart'; seat: number; k: number; label: string; kind: DartKind; slot: number | null }
  | { t: 'fit'; seat: number; slot: number; style: number; shine: number; cause: Cause; score: number }
  | { t: 'swap'; seat: number; slot: number; style: number; from: number; shine: number; score: number }
  | { t: 'shine'; seat: number; slot: number; shine: number; style: number; cause: Cause; score: number }
  | { t: 'bolt'; seat: number; bolts: number }
  /** `bolts` have been spent. */
  | { t: 'spare'; seat: number; slot: number; kind: 'fit' | 'raise'; bolts: number }
  | { t: 'spanner'; seat: number; slot: number; kind: 'spanner' | 'bullseye' }
  | { t: 'nothing'; seat: number; kind: 'spanner' | 'bullseye' }
  | { t: 'jetpack'; seat: number; score: number }
  | { t: 'alive'; seat: number; round: number; dart: number; score: number }
  | { t: 'spark'; seats: number[]; round: number; dart: number; scores: number[] }
  | { t: 'roundEnd'; round: number }
  | { t: 'skip'; seat: number; darts: number }
  | { t: 'parade'; order: number[] }
  | ({ t: 'win'; scores: number[] } & Ending);

export interface OdezState extends LabState, Ending {
  game: 'darod-odez';
  players: Tinkerer[];
  rounds: number;
  /** The price of a spare part. */
  boltsAt: number;
  swapOn: boolean;
  sparkOn: boolean;
  round: number;
  turn: number;
  /** Counts the visits. */
  vid: number;
  visitDart: number;
  vdarts: { label: string; kind: DartKind; slot: number | null }[];
  /** The robots that have come alive in this round. */
  roundDone: { seat: number; dart: number }[];
  /** First Spark is decided once, at the end of the first round in which a robot came alive. */
  sparkSettled: boolean;
  sparkSeats: number[];
  winner: number | null;
  events: OdezEvent[];
}
