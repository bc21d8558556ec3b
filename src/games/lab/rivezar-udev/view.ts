import type { KitContext } from '../kit/types';
import { BEASTIES, ROLE } from './logic';
import type { BeastieScene } from './scene';
import type { BeastieState } from './state';

export type Context = KitContext<BeastieState, BeastieScene, BeastieView>;

export const GREEN = '#5fdc84';
export const CROSS = '#ff9a4a';
export const BELCH = '#b9f24a';
export const HURT = '#ff6a5e';
export const CALM = '#cfe8ff';
export const STEEL = '#bfe2ff';
export const SORE = '#ff7ab8';
export const GOLD = '#ffd21f';

/** What the beastie does in the 2D view. */
export type Moment = 'hit' | 'wallop' | 'bonk' | 'flop' | 'thwarted' | 'belch' | 'snore' | 'cross' | 'beaten' | 'sits';

/** What the screen shows of the battle, which follows the events while the rules are already at the step's end. */
export interface BeastieView {
  hp: number;
  hearts: number;
  blocks: number;
  /** Damage by seat. */
  dmg: readonly number[];
  cross: boolean;
  stunned: boolean;
  lastStand: boolean;
  /** A new `id` plays it anew. */
  moment: { id: number; kind: Moment; seat?: number; text?: string } | null;
}

export const restingView = (state: BeastieState): BeastieView => ({
  hp: state.hp,
  hearts: state.hearts,
  blocks: state.blocks.length,
  dmg: state.players.map(({ dmg }) => dmg),
  cross: state.enraged,
  stunned: state.stunned,
  lastStand: state.lastStand,
  moment: state.over ? { id: 0, kind: state.won ? 'beaten' : 'sits' } : null,
});

export const roleOf = ({ players }: BeastieState, seat: number) => ROLE[players[seat]?.role ?? 'basher'];
export const shortName = (beastie: number): string => BEASTIES[beastie]?.short ?? '';
