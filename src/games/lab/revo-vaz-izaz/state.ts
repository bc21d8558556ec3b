import type { ClassState, RaisedEvent } from '../kit/class/teams';

export type OrderType = 'fraction' | 'percent' | 'decimal' | 'mixed';
export type Wording = Exclude<OrderType, 'mixed'>;

/** k parts out of d of the amount n, where one part is u buns. */
export interface Order {
  k: number;
  d: number;
  u: number;
  n: number;
  /** The buns that fill the box exactly. */
  a: number;
  as: Wording;
  /** Whether the bar model helps. */
  bar: boolean;
  /** "3/4 of 20". */
  text: string;
  /** Tells two orders apart. */
  key: string;
}

/** An order that may still be dealt. */
export type PoolEntry = [k: number, d: number, u: number, as: Wording];

/** Special: the bullseye, which fills the box whatever is missing. */
export type Delivered = 'in' | 'served' | 'too' | 'special' | 'miss';

export interface Judgement {
  kind: Delivered;
  /** What stands on the trays, how many of them come, and their buns. */
  num: number;
  mult: number;
  v: number;
  /** An outer bull: one lot on the house. */
  hand: boolean;
  /** Perfect lots: only trays of u are in the box. */
  perfect: boolean;
  points: number;
  /** Buns in the box after it. */
  total: number;
}

export type StallEvent =
  | { t: 'fixed'; msg: string }
  | RaisedEvent
  | { t: 'visit'; team: number; round: number; throwers: number[]; first?: boolean; newRound?: boolean }
  /** `dart` counts from 0. `again`: it follows a serve within the visit. */
  | { t: 'order'; order: Order; team: number; dart: number; thrower: number; again?: boolean }
  | ({
      t: 'dart';
      team: number;
      before: number;
      order: Order;
      /** The first dart at this order, which shows its one-part number. */
      reveal: boolean;
      dart: number;
      thrower: number;
      label: string;
      skipped: boolean;
      /** The team's points after it. */
      score: number;
    } & Judgement)
  /** The buns that go back, of an order that nobody has filled. */
  | { t: 'clear'; team: number; total: number; order: Order }
  | { t: 'over'; winners: number[]; round: number };

export interface StallState extends ClassState {
  type: OrderType;
  dens: number[];
  /** The largest part. */
  big: number;
  bar: boolean;
  // By seat.
  points: number[];
  served: number[];
  perfect: number[];
  trayIns: number[];
  tooMany: number[];
  specials: number[];
  pool: PoolEntry[];
  /** How often it has been filled. */
  pools: number;
  orders: number;
  order: Order | null;
  box: number;
  /** What each dart put into the box. */
  trays: [number: number, multiplier: number][];
  /** Everything in the box came in trays of u. */
  pure: boolean;
  /** A dart has been thrown at this order. */
  revealed: boolean;
  last: { team: number; kind: Delivered; points: number; label: string; text: string; a: number } | null;
  winners: number[] | null;
  events: StallEvent[];
}
