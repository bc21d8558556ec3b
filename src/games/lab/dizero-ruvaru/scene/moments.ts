import type { KitScene } from '../../../show/types';
import type { Card, Kind, Ranked, Size } from '../state';

export interface Entrance {
  wild?: boolean;
  bull?: boolean;
  dropped?: boolean;
  /** Already there, as the thousands that nobody throws. */
  snap?: boolean;
  /** The digit stands in its place. */
  lands?(): void;
}

export type ShownCard = Pick<Card, 'round' | 'kind' | 'target'>;
export type ShownEntry = Pick<Ranked, 'team' | 'value' | 'rank'>;

/** The theatre's moments. Each answers how long it takes, in milliseconds. */
export interface PlacesMoments extends KitScene {
  lobby(): number;
  setTeams(teams: { names: string[]; colors: string[] }): number;
  setLayout(layout: { size: Size }): number;
  play(): number;
  /** The curtains close, and open on a new card. */
  curtainUp(card: ShownCard): number;
  visit(team: number): number;
  /** `slot` counts the places from the left. Of two tries, the first digit goes to both. */
  place(slot: number, digit: number, entrance?: Entrance): number;
  secondTry(keep: 0 | 1): number;
  /** Bang on. */
  rozoVi(): number;
  castBoard(entries: readonly ShownEntry[], fresh?: number): number;
  roundBow(show: { kind: Kind; target: number; entries: readonly ShownEntry[] }): number;
  celebrate(winner: { team: number; name?: string; value: number }): number;
  /** At once, after an undo. `digits` are the visit's, with the starter first. */
  setState(now: {
    size: Size;
    team: number;
    card: ShownCard | null;
    digits: readonly number[];
    board: readonly ShownEntry[];
  }): number;
}
