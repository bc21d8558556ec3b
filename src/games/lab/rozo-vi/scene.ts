import type { KitScene } from '../kit/types';

export interface RozoViScene extends KitScene {
  lobby(): number;
  setThrower(side: number): number;
  targetSet(start: number, target: number): number;
  charge(side: number, kind: string, after: number): number;
  rozoVi(side: number): number;
  soClose(side: number): number;
  flatBattery(side: number): number;
  overload(side: number): number;
  celebrate(winners: readonly number[]): number;
}
