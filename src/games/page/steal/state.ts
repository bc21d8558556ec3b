import type { RosterEntry } from '../../../contract/launch';

type Cpu = RosterEntry['cpu'];

/** How a player's game ended. All money is whole pence. */
export interface StealResult {
  amount: number;
  /** Took an offer, ended with their own box, or swapped it for the last one. */
  how: 'deal' | 'keep' | 'steal';
  round: number;
  /** The box they end with. */
  box: number;
  /** What the box held that was theirs up to the end; after a steal, the one that they gave away. */
  ownHeld: number;
  /** Another player's deal ended the game while they still held their box. */
  ended?: true;
}

export interface StealPlayer {
  name: string;
  /** A computer's nerve for this game: above 1 it wants more than the boxes are worth on average. */
  risk: number | null;
  /** Index of the figure that stands for the player. */
  hero: number;
  color: string;
  cpu: Cpu;
  /** The number of their box. */
  own: number | null;
  /** 1 at first, and one more for every offer declined. */
  round: number;
  phase: 'pick' | 'open' | 'offer' | 'final' | 'done';
  /** Darts left in the visit that opens boxes. */
  toOpen: number;
  /** Darts thrown in it. */
  thrown: number;
  offer: number | null;
  /** All that the banker has offered them. */
  offers: number[];
  /** Stays null for a player who never picked a box. */
  result: StealResult | null;
}

export interface StealState {
  v: 2;
  /** The seat in turn. */
  cur: number;
  /** "handover": the turn has passed to another player, who hasn't begun yet. */
  mode: 'turn' | 'handover' | 'over';
  /** All darts of the game, wasted ones too. */
  darts: number;
  /** What box n holds, at n − 1. */
  boxes: number[];
  open: boolean[];
  players: StealPlayer[];
  /** What the step that made this state did, in order. */
  events: StealEvent[];
}

type Wasted = 'miss' | 'bull' | 'open' | 'taken' | 'own' | 'answer' | 'final';

/** `p` is a seat, `n` a box's number. */
export type StealEvent =
  | { t: 'turn' | 'handover'; p: number }
  | { t: 'pick'; n: number }
  /** `by` holds the box; -1 for nobody. */
  | { t: 'wasted'; why: Wasted; n?: number; by?: number }
  | { t: 'open'; n: number; value: number }
  | { t: 'offer'; amount: number; round: number }
  | { t: 'deal'; amount: number; by: 'tap' | 'cpu' | 'dart'; p: number }
  | { t: 'nodeal'; amount: number; by: 'tap' | 'cpu' | 'dart' | 'timeout' }
  /** The dart that declined also opens the next visit. */
  | { t: 'carry' }
  | { t: 'swap'; a: number; b: number }
  | { t: 'keep'; n: number; p?: number }
  /** `held`: given up for an offer. `won`: what a player ends with. */
  | { t: 'reveal'; n: number; value: number; held?: true; won?: true; p?: number }
  | { t: 'over' };

export interface NewPlayer {
  name: string;
  hero?: number;
  color?: string;
  cpu?: Cpu;
  risk?: number;
}

export type StealAction =
  /** Box n holds the amount whose index is `shuffle[n - 1]`. */
  | { type: 'start'; players: readonly NewPlayer[]; shuffle: readonly number[] }
  | { type: 'dart'; dart?: { segment: number; multiplier: number } }
  | { type: 'answer'; deal: boolean; by?: 'tap' | 'cpu' }
  | { type: 'timeout' }
  | { type: 'next' };

/** A box as one seat sees it. */
export interface WallSlot {
  open: boolean;
  /** Not to be shown before the box is open. */
  label: string;
  red: boolean;
  /** It is the seat's own, still sealed. */
  seat: boolean;
  /** Another player has it, still sealed. */
  holder: { name: string; color: string } | null;
}

export interface StealStanding {
  seat: number;
  name: string;
  amount: number;
  result: StealResult | null;
  placed: number;
}
