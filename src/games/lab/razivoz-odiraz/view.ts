import type { KitContext } from '../kit/types';
import type { KitchenScene } from './scene';
import type { KitchenState, Station } from './state';

export type Context = KitContext<KitchenState, KitchenScene, KitchenView>;

export const GREEN = '#a8e063';
export const HEAT = '#ff8a2a';
export const GOLD = '#ffd27a';
export const ALARM = '#ff7a5c';
export const WOBBLY = '#ffcf5a';
export const HELP = '#c9e6a0';
export const DOG = '#d9a86c';
export const GREY = '#9a958a';

export const STATION: Record<Station, { name: string; verb: string; color: string; hint: string }> = {
  chop: {
    name: 'Chop',
    verb: 'chop',
    color: GREEN,
    hint: 'Any hit chops: single 1, double 2, treble 3, outer bull 2, bullseye 3',
  },
  cook: {
    name: 'Cook',
    verb: 'cook',
    color: HEAT,
    hint: 'Hit the glowing heat quarter (or a bull) to cook portions. A miss feeds the dog',
  },
  serve: {
    name: 'Serve',
    verb: 'serve',
    color: GOLD,
    hint: 'Hit a table number to serve it. Outer bull: lowest table. Bullseye: two lowest',
  },
};

/** What the 2D kitchen does. */
export type Moment =
  'chop' | 'cook' | 'flambe' | 'served' | 'wobbly' | 'dropped' | 'dog' | 'nothing' | 'cleared' | 'won' | 'lost';

/** What the screen shows of the banquet, which follows the events while the rules are already at the step's end. */
export interface KitchenView {
  /** The tables served, by course. */
  served: readonly (readonly number[])[];
  chopped: number;
  cooked: number;
  /** A new `id` plays it anew. */
  moment: { id: number; kind: Moment; station?: Station; text?: string } | null;
}

export const restingView = (state: KitchenState): KitchenView => ({
  served: state.courses.map(({ served }) => served),
  chopped: state.chopped,
  cooked: state.cooked,
  moment: state.over ? { id: 0, kind: state.won ? 'won' : 'lost' } : null,
});
