import { counted } from '../../../common/wording';
import type { KitContext } from '../kit/types';
import type { DartKind } from './craving';
import type { FeastScene } from './scene';
import type { FeastState, Fed } from './state';

export const PURPLE = '#b98cff';
export const GOLD = '#ffc93c';
export const ORANGE = '#ff8a2a';
export const YELLOW = '#fff07a';
export const PINK = '#ff5fa8';
export const CRUMB = '#d39a52';
export const GREY = '#9a958a';

/** What the 2D view acts out. A new `id` plays it anew. */
export interface Act {
  id: number;
  /** Food in the air, eaten, or another moment. */
  t: 'flies' | DartKind | 'burp' | 'fulltum' | 'butterfingers' | 'spoon';
  /** What flies. */
  kind?: DartKind;
  yums?: number;
}

/** What the screen shows. It follows the events; the rules are already at the end of the step. */
export interface FeastView {
  fed: readonly Fed[];
  yums: readonly number[];
  crumbs: readonly number[];
  spoons: readonly number[];
  act: Act | null;
  party: boolean;
}

export type Context = KitContext<FeastState, FeastScene, FeastView>;

export const restingView = (state: FeastState): FeastView => ({
  fed: state.vdarts,
  yums: state.players.map(({ yums }) => yums),
  crumbs: state.players.map(({ crumbs }) => crumbs),
  spoons: state.players.map(({ spoons }) => spoons),
  act: null,
  party: state.over,
});

export const yumsText = (yums: number): string => counted(yums, 'yum');

/** Whether the seat is out of a feed-off that runs, or that has decided the game. */
export const sitsOut = ({ off }: FeastState, seat: number): boolean => off !== null && !off.ids.includes(seat);
