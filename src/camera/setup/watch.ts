// Does the camera still see the board, while a game is played?
import type { SetupReading } from '../guide';

/** A player who stands before the board for a moment mustn't count. */
const LOST_MS = 2000;
const SEEN_MARKERS = 3;

export interface Watch {
  /** The camera has been ready since it started; before that, a missing board isn't a lost one. */
  everReady: boolean;
  lost: boolean;
  missingMs: number | null;
}

export const UNWATCHED: Watch = { everReady: false, lost: false, missingMs: null };

/** Only a camera that is ready again ends a lost board. */
export function watched(watch: Watch, { ready, found, boardPoints }: SetupReading, ms: number): Watch {
  if (ready) return { everReady: true, lost: false, missingMs: null };
  if (!watch.everReady || (found && boardPoints >= SEEN_MARKERS)) return { ...watch, missingMs: null };
  const missingMs = watch.missingMs ?? ms;
  return { ...watch, missingMs, lost: watch.lost || ms - missingMs > LOST_MS };
}
