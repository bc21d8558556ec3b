import type { Hit } from '../../../contract/dart';
import type { PageState } from '../frame/types';

export const ROUNDS = 20;
/** The stone of the temple. */
export const TEMPLE = 100;
export const BONUS = 5;
export const LUCKY_ROUND = 8;

/** A ladder from its foot to its top, or a serpent from its head to its tail. */
export interface Way {
  from: number;
  to: number;
}

const ways = (...ends: [from: number, to: number][]): readonly Way[] => ends.map(([from, to]) => ({ from, to }));

export const LADDERS = ways([4, 25], [13, 46], [33, 49], [42, 63], [50, 69], [62, 81], [74, 92]);
export const BASE_SERPENTS = ways([31, 9], [47, 26], [56, 37], [71, 52], [87, 64], [98, 78]);
/** They join in this order, one every fifth round. */
export const EXTRA_SERPENTS = ways([68, 44], [95, 73], [83, 60]);

export interface Entry {
  label: string;
  /** The multiplier of a hit on the round's number, 0 for any other dart. */
  hit: number;
}

export interface Player {
  name: string;
  /** The stone under the lantern, 0 at the start. */
  stone: number;
  /** The visit before. */
  last: readonly Entry[];
}

export type WinHow = 'temple' | 'shanghai' | 'rounds';

export interface State extends PageState {
  players: readonly Player[];
  /** 1 to 20; the number to aim for. */
  round: number;
  turn: number;
  darts: readonly Entry[];
  serpents: readonly Way[];
  /** The red envelope's stone. */
  envelope: number | null;
  /** Known from the deciding dart on, while the phase is still "play" and the show goes on. */
  winner: { seat: number; how: WinHow } | null;
  /** The round in which the game was broken off. */
  endedAt: number | null;
}

/** In the order in which they are to be seen. A later one may already have changed the state that comes with them. */
export type Event =
  | { type: 'start' | 'shanghai'; seat: number }
  | { type: 'too-far'; seat: number; dart: Hit; needs: number }
  | { type: 'move'; seat: number; dart: Hit; from: number; to: number }
  | { type: 'envelope-taken'; seat: number; from: number; to: number }
  /** Nothing was hit in this round's number. */
  | { type: 'swallowed'; seat: number; round: number; from: number; to: number }
  | { type: 'serpent-waits'; seat: number; round: number }
  /** `index` is the ladder's or serpent's place in its list. */
  | { type: 'ladder' | 'serpent'; seat: number; index: number; from: number; to: number }
  /** One dart from a Shanghai: `missing` is its multiplier. */
  | { type: 'near'; seat: number; missing: number }
  | { type: 'new-serpent'; head: number; tail: number }
  | { type: 'envelope-placed'; stone: number }
  | { type: 'round'; seat: number; round: number }
  | { type: 'festival-ends'; seat: number; early: boolean }
  | { type: 'win'; seat: number; how: WinHow };
