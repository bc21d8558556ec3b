import type { Dart } from '../../contract/dart';

/** A miss is exactly segment 0, multiplier 0; only a single of a number has a `ring`. */
export type LabDart = Pick<Dart, 'segment' | 'multiplier' | 'ring'>;

/** All that a page itself asks of its 3D scene. */
export interface KitScene {
  dispose(): void;
  /** Settles when the scene can draw no more; the 2D view then takes over. */
  lost?: Promise<void>;
  /** Stops and goes on drawing, for a page that shows its 2D view meanwhile. */
  pause?(): void;
  resume?(): void;
  /** How fast its own time runs: 1 unless the show has fallen behind. */
  speed?: number;
}

/** How long something shows: milliseconds, a promise, or nothing for no time at all. */
// biome-ignore lint/suspicious/noConfusingVoidType: a hook that takes no time needs no return
export type Showing = number | Promise<unknown> | void;
