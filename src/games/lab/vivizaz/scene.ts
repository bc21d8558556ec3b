import type { BySide, Mode, Ring, Side } from './state';
export interface VivizazScene {
  dispose(): void;
  lobby(options: { vacant: boolean }): number;
  startDuel(mode: Mode): number;
  headStart(points: number): number;
  setThrower(side: Side): number;
  dart(side: Side, score: number, ring: Ring): number;
  setScores(...scores: BySide<number>): number;
  decompression(on: boolean): number;
  clockWarning(left: false | number): number;
  result(winner: Side): number;
  celebrate(legend: { name: string; wins: number }): number;
  setDuel(duel: {
    mode: Mode;
    scores: BySide<number>;
    thrower: Side;
    decompression: boolean;
    headStart: number;
  }): number;
}
export const createVivizaz = (_mount: HTMLElement, _options: object): Promise<VivizazScene> =>
  Promise.reject(new Error('soon'));
