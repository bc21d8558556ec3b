/*
 * Moves live on by one frame: placed, judged, zoomed, then instructed, each working on the one
 * before; instructed also gets the state before the frame.
 */
import { instructed } from './advice';
import { type Live, placed, type View } from './live';
import { judged, type Tap, zoomed } from './lock';

/** One frame of the open screen. */
export function stepped(live: Live, ms: number, sinceMs: number, view: View): { live: Live; taps: Tap[] } {
  const { live: now, taps } = judged(placed(live, ms, sinceMs, view), ms, sinceMs, view);
  return { live: instructed(zoomed(now, ms, view), live.state, ms, view), taps };
}
