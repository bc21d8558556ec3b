import type { KitScene } from '../kit/types';
import type { Counts, ReviewRow } from './state';

export interface ShipScene extends KitScene {
  lobby(): void;
  setPlayers(players: readonly { name: string; color: string }[]): void;
  restore(standing: { puffs: number; target: number; sits: number | null; up: number | null }): void;
  play(): void;
  setPuffs(total: number, target: number): void;
  turn(seat: number | null): number;
  pump(seat: number, amount: number, total: number): number;
  deal(): void;
  tick(seat: number): void;
  leak(leaks: number, total: number): number;
  patch(patched: number, total: number): number;
  ballast(total: number): number;
  review(rows: readonly ReviewRow[]): number;
  vote(only: readonly number[] | null): number;
  voteResult(result: { counts: Counts; nobody: number; out: number | null }): number;
  launch(): number;
  fizzle(): number;
  reveal(fizzlers: readonly { id: number; leak: number }[]): number;
}
