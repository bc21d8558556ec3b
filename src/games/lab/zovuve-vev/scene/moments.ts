import type { KitScene } from '../../../show/types';
import type { Medal } from '../state';

/** Called when a moment's light has arrived, or its boat. */
export type Lands = () => void;

/** The harbour's moments. Each answers how long it takes, in milliseconds. */
export interface HarbourMoments extends KitScene {
  lobby(): number;
  play(): number;
  setGoals(goals: Record<Medal, number>): void;
  setTeams(colors: readonly string[]): void;
  /** Who throws, and what this round's numbers must be. The board turns over to a new rule. */
  setTask(team: number, rule: string): void;
  newRule(): number;
  /** `total` is the class's after this light. */
  beam(light: number, total: number, lands?: Lands): number;
  spark(total: number, lands?: Lands): number;
  outerBull(total: number, lands?: Lands): number;
  stormBull(total: number, lands?: Lands): number;
  noLight(): number;
  fullBeam(total: number, lands?: Lands): number;
  /** 0 for a boat that isn't out at sea. */
  boatHome(boat: number, lands?: Lands): number;
  medalRing(medal: Medal): number;
  celebrate(medal: Medal | null, record: boolean): number;
  /** At once, after an undo. */
  setState(now: { total: number; boats: number; medal: Medal | null }): number;
}
