import type { KitContext } from '../kit/types';
import { GOLD, type Part, PLAIN, type Robot, SHINE, SHINY, STYLE } from './robot';
import type { OdezScene } from './scene';
import type { OdezState } from './state';

export const ORANGE = '#ff8f1f';
export const TEAL = '#2fb3a6';
export const PINK = '#ff5fa8';
export const GREY = '#9a958a';
export const PALE = '#c9cfd1';
export const GOLDEN = '#ffc93c';
/** By slot. */
export const SLOT_COLORS = ['#ff8f1f', '#3d9df3', '#3ddc84', '#c77dff', '#ffd400'] as const;
export const SLOT_WORDS = ['head', 'right arm', 'legs', 'chest', 'left arm'] as const;
const SHINE_COLORS: Record<number, string> = { [PLAIN]: PALE, [SHINY]: '#9fe6ff', [GOLD]: GOLDEN };

/** What the 2D view acts out. A new `id` plays it anew. */
export type Act = { id: number; seat: number } & (
  | { t: 'fit' | 'shine' | 'spanner' | 'bullseye'; slot: number }
  /** `old` flies off. */
  | { t: 'swap'; slot: number; old: Part }
  | { t: 'bolt' | 'jetpack' | 'alive' }
);

export interface RobotView extends Robot {
  bolts: number;
}

/** What the screen shows. It follows the events; the rules are already at the end of the step. */
export interface OdezView {
  robots: readonly RobotView[];
  /** Seats, once they are known. */
  winners: readonly number[];
  act: Act | null;
}

export type Context = KitContext<OdezState, OdezScene, OdezView>;

export const restingView = ({ players, winners }: OdezState): OdezView => ({
  robots: players,
  winners,
  act: null,
});

export const shineColor = (shine: number): string => SHINE_COLORS[shine] ?? PALE;
/** "GOLD teapot". */
export const partName = ({ style, shine }: Part): string => `${SHINE[shine]} ${STYLE[style]}`;
