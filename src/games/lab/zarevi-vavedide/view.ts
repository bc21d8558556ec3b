import { counted } from '../../../common/wording';
import type { KitContext } from '../kit/types';
import type { CaveScene } from './scene';
import type { CaveState, DartKind } from './state';

export const PINK = '#ff4fd8';
export const GOLD = '#ffd76a';
export const RED = '#ff5a3a';
export const LILAC = '#b9a3ff';
export const GREY = '#9a958a';

/** What the 2D view acts out. A new `id` plays it anew. */
export interface Act {
  id: number;
  t: DartKind | 'creak' | 'bank';
  /** The board's number, where it has to do with one. */
  tile: number;
  gems: number;
}

/** What the screen shows. It follows the events; the rules are already at the end of the step. */
export interface CaveView {
  sack: number;
  /** The dart on show, by its number in the visit. 0 before the first. */
  k: number;
  /** What it did. */
  kind: DartKind | null;
  banks: readonly number[];
  badges: readonly number[];
  wakes: readonly number[];
  act: Act | null;
  party: boolean;
}

export type Context = KitContext<CaveState, CaveScene, CaveView>;

export const restingView = (state: CaveState): CaveView => ({
  sack: state.sack,
  k: state.visitDart,
  kind: null,
  banks: state.players.map(({ bank }) => bank),
  badges: state.players.map(({ badges }) => badges),
  wakes: state.players.map(({ wakes }) => wakes),
  act: null,
  party: state.over,
});

export const gemsText = (gems: number): string => counted(gems, 'gem');

/** "5, 20 and 1". */
export const numbersText = (numbers: readonly number[]): string =>
  numbers.length > 1 ? `${numbers.slice(0, -1).join(', ')} and ${numbers.at(-1)}` : numbers.join('');
