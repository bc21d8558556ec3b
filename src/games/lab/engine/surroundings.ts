import type { Store } from '../../../common/storage';
import type { Thrower } from '../../../contract/launch';
import type { GameMessage } from '../../../contract/messages';
import type { Bridge } from '../../bridge';
import type { Recipe } from '../../sound/recipe';

/** All that the runner knows of the page, the device and the app around it. */
export interface Surroundings {
  bridge: Pick<Bridge, 'start' | 'counted' | 'dart' | 'visitEnd' | 'undo' | 'stepUndone' | 'finish' | 'rematchTurn'>;
  /** Nobody can throw: the app has stopped play, or the page is hidden. */
  paused(): boolean;
  /** Who throws for a seat; undefined outside the app. */
  throwerOf(seat: number): Thrower | undefined;
  /** Asked afresh at every use: a match that ends on the host's side leaves the page offline. */
  online(): boolean;
  /** The host's shared seed; 0 outside a match. */
  hostSeed(): number;
  post(message: GameMessage): void;
  sound(recipe: Recipe): void;
  /** For what lasts until the app is closed, as tonight's leaderboard. */
  store: Store;
  /** For what a game keeps on the device. */
  keep: Store;
  /** The device's own day, as "2025-03-09". */
  today(): string;
  weak: boolean;
  shot: string | null;
}
