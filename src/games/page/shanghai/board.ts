import type { State, Way } from './state';

/** The board as a view shows it: the 3D valley, or the painted scroll. Each moment answers its length in ms. */
export interface Board {
  /** How fast its moments run. */
  speed: number;
  /** Puts all in place at once, whatever was going on. */
  restore(state: State): void;
  turn(seat: number): void;
  /** Something is about to happen to this player's lantern. */
  watch?(seat: number): void;
  round(round: number): void;
  envelope(stone: number | null): void;
  /** One stone on, of so many in a row; the last of them `lands`. */
  hop(seat: number, stone: number, hops: number, lands: boolean): number;
  climb(seat: number, ladder: number): number;
  slide(seat: number, serpent: number, to: number): number;
  swallow(seat: number, to: number): number;
  flyToTemple(seat: number): number;
  newSerpent(way: Way): number;
  firework(colour: string, seat?: number): void;
  celebrate(seat: number): void;
}
