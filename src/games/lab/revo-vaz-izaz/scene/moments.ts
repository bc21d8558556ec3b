import type { KitScene } from '../../../show/types';
import type { Order } from '../state';

/** An order as the scene shows it. */
export type OrderCard = Pick<Order, 'key' | 'k' | 'd' | 'n' | 'u' | 'as' | 'bar'>;

/** How a dart's trays come. */
export interface Delivery {
  /** Buns in the box after it. */
  total: number;
  /** It shows the one-part number. */
  reveal: boolean;
  /** On the house. */
  hand: boolean;
  perfect?: boolean;
}

/** The cake stall's moments. Each answers how long it takes, in milliseconds. */
export interface StallMoments extends KitScene {
  lobby(): number;
  setTeams(teams: { names: string[]; colors: string[] }): number;
  play(): number;
  /** A new order comes with an empty box. */
  setTask(team: number, order: OrderCard): void;
  reveal(): number;
  trayIn(num: number, mult: number, delivery: Delivery): number;
  serve(num: number, mult: number, delivery: Delivery): number;
  tooMany(num: number, mult: number, delivery: Delivery): number;
  special(): number;
  miss(): number;
  clearBox(): number;
  celebrate(winner: { name: string; color: string } | { team: number }): number;
  /** At once, after an undo. */
  setState(now: {
    team: number;
    order: OrderCard | null;
    revealed: boolean;
    trays: readonly (readonly [number, number])[];
    total: number;
  }): number;
}
