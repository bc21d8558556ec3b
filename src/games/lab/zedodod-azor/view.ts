import { at } from '../../../common/lists';
import { lights, rowAt } from './road';
import type { AzorState, Hedgehog, Square, Steer } from './state';

/** Also the ring's, the arrows' on the ground and the keys'. */
export const STEER_COLOR: Record<Steer, string> = { [-1]: '#5aa9ff', 0: '#ffd22e', 1: '#ff8a3d' };
export const STEER_WORD: Record<Steer, string> = { [-1]: 'left', 0: 'straight', 1: 'right' };
export const COLOR = { bubble: '#9fe6ff', water: '#5aa9ff', warning: '#ff8a3d', quiet: '#9a958a', gold: '#ffd22e' };

export type Act = 'hop' | 'leap' | 'back' | 'shake' | 'boing' | 'splash' | 'float' | 'cheer';

export type HedgehogView = Pick<Hedgehog, 'row' | 'col' | 'shield' | 'lives' | 'out' | 'finished'>;

/** What the screen shows of the road, which follows the events while the rules are already at the end of the step. */
export interface AzorView {
  /** The traffic stands as this seat's clock has it. */
  seat: number;
  clock: number;
  hogs: readonly HedgehogView[];
  /** What a hedgehog does just now. A new `id` plays it anew. */
  act: { id: number; seat: number; kind: Act } | null;
  won: readonly number[] | null;
}

export const restingView = ({ players, cur, over, winners }: AzorState): AzorView => {
  const seat = over ? (winners[0] ?? cur) : cur;
  return {
    seat,
    clock: at(players, seat).t,
    hogs: players.map(({ row, col, shield, lives, out, finished }) => ({ row, col, shield, lives, out, finished })),
    act: null,
    won: over ? winners : null,
  };
};

/** A lone player who ran out of rounds has beaten nobody. */
export const isLost = ({ players, how }: AzorState): boolean => players.length === 1 && how === 'cap';

/** Whether a train is about to cross in sight of this square. */
export function hearsTrain(state: AzorState, [row]: Square, clock: number): boolean {
  for (let near = Math.max(0, row - 2); near <= row + 9; near++) if (lights(rowAt(state, near), clock)) return true;
  return false;
}
