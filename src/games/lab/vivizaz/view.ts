import { counted } from '../../../common/wording';
import type { BySide, Duel, Side, VivizazState } from './state';

export const GOLD = '#ffc531';
export const WHITE = '#f2f6ff';
export const BLUE = '#9fd0ff';
export const RED = '#ff2a1a';
export const GREEN = '#3ddc84';
export const ACCENT = '#ff4d4a';

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface VivizazView {
  /** A finished duel stays until its events have played. None between duels. */
  duel: Duel | null;
  /** The totals so far. */
  scores: BySide<number>;
  /** The 2D picture. A new `id` plays it anew. */
  act: {
    id: number;
    kind: 'hit' | 'miss' | 'blast' | 'defended' | 'crowned' | 'airlock';
    side: Side;
    text?: string;
  } | null;
  /** Cuts the show on screen short. */
  skip: (() => void) | null;
}

export function restingView(state: VivizazState): VivizazView {
  const { duel } = state;
  return { duel, scores: duel ? [...duel.scores] : [0, 0], act: null, skip: null };
}

export const inWins = (count: number): string => counted(count, 'win');

export const sideColor = ({ mode }: Duel, side: Side): string => (side ? WHITE : mode === 'title' ? GOLD : BLUE);

export function roleOf({ mode }: Duel, side: Side): string {
  if (mode === 'title') return side ? 'CHALLENGER' : 'CHAMPION';
  return side ? 'FIRST NAME' : 'SECOND NAME';
}
