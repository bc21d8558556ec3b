import type { KitContext } from '../kit/types';
import { view } from './logic';
import type { OrchardScene } from './scene';
import type { OrchardState, PublicOrchard } from './state';

export const GREEN = '#8bd65a';
export const GOLD = '#ffcf3a';
export const GOOSE = '#ff8a3d';
export const SKY = '#7cc6f2';
export const PALE = '#f4efe2';
export const GREY = '#c9c4b8';

/** What the 2D view acts out. A new `id` plays it anew. */
export type Act = { id: number; seat: number } & (
  | { t: 'pick' | 'windfall'; n: number; apples: number }
  | { t: 'goosed'; n: number; lost: number }
  | { t: 'bull' | 'miss' | 'full' | 'bank' }
);

/** What the screen shows. It follows the events; the rules are already at the end of the step. */
export interface OrchardView extends PublicOrchard {
  act: Act | null;
  /** The number whose bush the gardener stands at; none while the gardener waits at the front. */
  at: number | null;
  /** What lights up the whole 3D picture. */
  flash?: 'golden' | 'goose';
}

export type Context = KitContext<OrchardState, OrchardScene, OrchardView>;

/** "T19" was at 19. */
const numberOf = (label = ''): number | null => Number(/^[SDT](\d+)$/.exec(label)?.[1]) || null;

export const restingView = (state: OrchardState): OrchardView => ({
  ...view(state),
  // In the end all looks at the winner.
  cur: state.winner ?? state.cur,
  act: null,
  at: state.over ? null : numberOf(state.throws.at(-1)),
});
