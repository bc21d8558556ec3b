import type { KitScene } from '../kit/types';

/** Every moment answers its length in ms. */
export interface OrchardScene extends KitScene {
  newRound(): number;
  turn(seat: number, shown: { total: number }): number;
  pick(number: number, apples: number, shown: { feather: boolean; basket: number }): number;
  windfall(number: number, shown: { basket: number }): number;
  goosed(number: number, shown: { keep: number }): number;
  bull(kind: 'bull' | 'outer', shown: { reveal: readonly number[]; apples: number; basket: number }): number;
  miss(): number;
  fullBasket(shown: { basket: number }): number;
  bank(total: number): number;
  celebrate(winner: { player: number; total: number }): number;
}
