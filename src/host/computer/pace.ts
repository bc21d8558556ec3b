import { dartPause } from './throw-model';

/** A dart this soon after the last belongs to the same visit. */
const SAME_VISIT_MS = 2500;
const FIRST_DART_MS = 1300;
const NEXT_DART_MS = 800;

/** How long the computer takes over its next dart, `sinceMs` after its last. */
export function pauseMs(gameKey: string, sinceMs: number, drawnMs = dartPause()): number {
  if (gameKey !== 'x01') return sinceMs > SAME_VISIT_MS ? FIRST_DART_MS : NEXT_DART_MS;
  return sinceMs < SAME_VISIT_MS ? Math.max(0, drawnMs - sinceMs) : drawnMs;
}
