import type { KitScene } from '../../show/types';
import type { Stop } from './state';

/** What the events show in 3D. Each answers its length in ms. */
export interface PostScene extends KitScene {
  gotoStop(stop: Stop, order: readonly number[]): number;
  setThrower(seat: number): number;
  glow(on: boolean | 'flash'): number;
  deliver(seat: number, dart: number): number;
  extraPost(seat: number): number;
  nextDoor(hit: number): number;
  wrong(hit: number, arrow: boolean): number;
  returnToSender(seat: number): number;
  depot(seat: number, multiplier: number): number;
  halfway(): number;
  celebrate(winner: number): number;
}
