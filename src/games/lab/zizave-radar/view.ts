import { isFull } from './logic';
import type { Appetite, Gull, RadarState } from './state';

export const GOLD = '#ffc83a';
export const SEA = '#7cc6f2';
export const PALE_GOLD = '#ffe066';
/** Scarves by seat, for players without a colour of their own. */
const GULL_COLORS = ['#2f7bff', '#ff3b5c', '#22c55e', '#ffb000', '#a855f7', '#00b8d4', '#ff7a1a', '#f052b0'] as const;
export const APPETITE_WORD: Record<Appetite, string> = { chick: 'CHICK', gull: 'GULL', big: 'BIG GULL' };

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface RadarView {
  /** Eaten so far, by seat. */
  chips: readonly number[];
  /** What a gull of the 2D picture is at. A new `id` plays it anew. */
  act: { id: number; seat: number; kind: 'eat' | 'gulp' | 'splash' | 'burp'; figure: string } | null;
  won: number | null;
}

export const restingView = (state: RadarState): RadarView => ({
  chips: state.players.map(({ chips }) => chips),
  act: null,
  won: state.winner,
});

/** The seats of a peck-off. */
export const pecking = ({ phase, peck }: RadarState): readonly number[] | null =>
  phase === 'peck' ? (peck?.ids ?? null) : null;

export const scarf = (color: string | null | undefined, seat: number): string =>
  color || (GULL_COLORS[seat % GULL_COLORS.length] ?? GOLD);
export const colorOf = ({ players }: RadarState, seat: number): string => scarf(players[seat]?.color, seat);
/** The gull as the screen shows it now. */
export const shown = (gull: Gull, seat: number, { chips }: RadarView): Gull => ({
  ...gull,
  chips: chips[seat] ?? gull.chips,
});
export const isStuffed = (state: RadarState, seat: number, view: RadarView): boolean => {
  const gull = state.players[seat];
  return !!gull && isFull(shown(gull, seat, view));
};
