import type { KitContext } from '../kit/types';
import type { LampScene } from './scene';
import type { Lamp, LampState } from './state';

export type Context = KitContext<LampState, LampScene, LampView>;

/** The Baron's own colour, whoever plays him. */
export const BARON = '#a98bff';
export const GOLD = '#ffcf5a';
export const PINK = '#ff8fb4';
export const GLASS = '#8ff0ff';
export const NOBODY = '#c9cdc8';

/** What somebody does in the 2D view. */
export interface Moment {
  /** A new one plays it anew. */
  id: number;
  kind: 'light' | 'gust' | 'slump' | 'saved' | 'blackout';
  /** The numbers it is about, in their order. */
  lamps: readonly number[];
}

/** What the screen shows of the town, which follows the events while the rules are already at the step's end. */
export interface LampView {
  lamps: readonly Lamp[];
  /** By seat: lamps lit, and for the Baron lamps put out. */
  figures: readonly number[];
  /** Visits whose darts have all shown: with the last one the fog lifts. */
  vi: number;
  moment: Moment | null;
}

export const restingView = ({ lamps, players, baron, vi, winner }: LampState): LampView => ({
  lamps,
  figures: players.map(({ lit, out }, seat) => (seat === baron ? out : lit)),
  vi,
  moment: winner ? { id: 0, kind: winner === 'heroes' ? 'saved' : 'blackout', lamps: [] } : null,
});

export const colorOf = ({ players, baron }: LampState, seat: number): string =>
  seat === baron ? BARON : (players[seat]?.color ?? NOBODY);
