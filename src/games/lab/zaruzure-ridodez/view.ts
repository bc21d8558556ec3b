import { skinOf, treatsIn } from './logic';
import type { RidodezState, Treat } from './state';

/** Until a roster brings colours of its own. */
const SEAT_COLORS = ['#ff4040', '#3d9bff', '#ffd23a', '#3ddc84', '#ff6fb5', '#b383ff', '#ff8c2a', '#2fe0d8'];
export const GOLD = '#ffd23a';
export const RED = '#ff4b5c';

export interface Flight {
  /** A new one plays anew. */
  id: number;
  treat: Treat | 'star';
  /** A number, or 25 for the bull. */
  from: number;
  /** The seats on its way; after them it is thrown away. */
  via: number[];
  away?: boolean;
  ms: number;
}

/** What the screen shows of the players, which follows the events while the rules are already at the end of the step. */
export interface RidodezView {
  stocks: Treat[][];
  scores: number[];
  fulls: number[];
  flight: Flight | null;
  /** The stocking that something happens to: it bulges, glows when full, or bursts with its cracker's prize. */
  moment: { seat: number; kind: 'in' | 'full' | 'cracker'; id: number; prize?: number } | null;
  won: boolean;
}

export const restingView = ({ players, winner }: RidodezState): RidodezView => ({
  stocks: players.map(treatsIn),
  scores: players.map(({ score }) => score),
  fulls: players.map(({ fulls }) => fulls),
  flight: null,
  moment: null,
  won: winner !== null,
});

export const colorOf = ({ players }: RidodezState, seat: number): string =>
  players[seat]?.color ?? SEAT_COLORS[seat % SEAT_COLORS.length] ?? GOLD;

/** "Last cracker". */
export const tieName = (state: RidodezState): string => {
  const tie = skinOf(state).banners.tie.toLowerCase();
  return tie.charAt(0).toUpperCase() + tie.slice(1);
};
