import type { Aim, Bowler, LanesState, Pin } from './state';

export const GOLD = '#ffd23f';
export const PINK = '#ff4fd8';
export const GREY = '#9a8fb8';

/** A ball on its way through the 2D picture. A new `id` rolls it anew. */
export interface Ball {
  id: number;
  aim: Aim;
  lucky: boolean;
  color: string;
}

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface LanesView {
  standing: readonly Pin[];
  players: readonly Bowler[];
  /** The roll-off's pins so far this round, by seat. */
  taken: Partial<Record<number, number>> | null;
  /** How much longer than its roll the bowler's joy over the frame lasts. */
  joyMs: number;
  ball: Ball | null;
  /** What the 2D picture celebrates. */
  party: 'strike' | 'turkey' | 'win' | null;
}

export const restingView = ({ rolloff, ...state }: LanesState): LanesView => ({
  standing: state.standing,
  players: state.players,
  taken: rolloff?.vals ?? null,
  joyMs: 0,
  ball: null,
  party: state.phase === 'over' ? 'win' : null,
});
