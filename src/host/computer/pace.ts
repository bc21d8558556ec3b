// How long the computer takes over its darts.
import { clamp } from '../../common/numbers';

/** A dart this soon after the last belongs to the same visit. */
const SAME_VISIT_MS = 2500;
/** The shortest and longest pause between two darts of 501/301, in ms. */
export const PAUSE = [700, 1400] as const;
/** In all other games. */
const FIRST_DART_MS = 1300;
const NEXT_DART_MS = 800;

/** After each dart, before it is asked for another. */
export const RELEASE_MS = 350;
/** In less than this nobody has seen who is up. */
export const SEEN_MS = 1000;

export const FAST_PAUSE_MS = 20;
export const FAST_RELEASE_MS = 30;

export function dartPause(fraction = Math.random()): number {
  const [shortest, longest] = PAUSE;
  return Math.round(shortest + clamp(fraction, 0, 1) * (longest - shortest));
}

/** How long the computer takes over its next dart, `sinceMs` after its last. */
export function pauseMs(gameKey: string, sinceMs: number, drawnMs = dartPause()): number {
  if (gameKey !== 'x01') return sinceMs > SAME_VISIT_MS ? FIRST_DART_MS : NEXT_DART_MS;
  return sinceMs < SAME_VISIT_MS ? Math.max(0, drawnMs - sinceMs) : drawnMs;
}
