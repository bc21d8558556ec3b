// From the readings to the screen's state, and to the lock that ends it.
import { clamp } from '../../common/numbers';
import { allGood, boardFound, type Live, longerThan, type ScreenState, type View, within } from './live';

/** A tap that the player feels. */
export type Tap = 'light' | 'success';

const LOCK_MS = 1200;
const STILL_MS = 300;
const DARK = { afterOpeningMs: 3000, forMs: 2500 };
const TAPS_AT = [33, 66];
/** Full, but the camera itself has yet to say that it can score. */
const WAITING = 99.5;

const isDark = ({ reading, darkMs, openedMs }: Live, ms: number): boolean =>
  !!reading?.dark && darkMs !== null && ms - openedMs > DARK.afterOpeningMs && ms - darkMs > DARK.forMs;

function lockOf(live: Live, ms: number, sinceMs: number, { native }: View): number {
  const { reading, good, lock, movedMs } = live;
  if (reading?.lock !== undefined) return clamp(reading.lock, 0, 100);
  const canScore = native && !!reading?.ready;
  const grows = (allGood(good) || canScore) && longerThan(movedMs, ms, STILL_MS);
  const next = clamp(lock + (sinceMs / LOCK_MS) * (grows ? 100 : -200), 0, 100);
  return native && next === 100 && !canScore ? WAITING : next;
}

/** Chooses the state, and locks on when all has been well for long enough. */
export function judged(live: Live, ms: number, sinceMs: number, view: View): { live: Live; taps: Tap[] } {
  const held = (state: ScreenState, lock: number) => ({ live: { ...live, state, lock }, taps: [] });
  if (live.forced) return held(live.forced, 0);
  if (live.lockedMs !== null) return held('locked', 100);
  if (isDark(live, ms)) return held('dark', 0);
  if (!boardFound(live, ms, view)) return held('noboard', 0);
  const lock = lockOf(live, ms, sinceMs, view);
  const taps: Tap[] = TAPS_AT.filter((mark) => live.lock <= mark && lock > mark).map(() => 'light');
  if (lock === 100) return { live: { ...live, state: 'locked', lock, lockedMs: ms }, taps: [...taps, 'success'] };
  return { live: { ...live, state: lock > 0 ? 'locking' : live.hero ? 'position' : 'setup', lock }, taps };
}

const ZOOM = { least: 1, most: 4 };
/** One look may miss the board, and a hand may pass before it. */
const GONE_MS = 2200;
const ZOOM_TAP_HOLDS_MS = 10_000;

/** Finds the board, or brings it nearer, by the camera's own zoom. */
export function zoomed(live: Live, ms: number, view: View): Live {
  const { reading, state, zoom, zoomMs, zoomTapMs, openedMs, foundMs } = live;
  if (!view.native || !['noboard', 'setup', 'position'].includes(state)) return live;
  if (within(zoomTapMs, ms, ZOOM_TAP_HOLDS_MS)) return live;
  let next = zoom;
  if (state === 'noboard') {
    const gone = longerThan(Math.max(openedMs, foundMs ?? 0), ms, GONE_MS) && (reading?.boardPoints ?? 0) < 3;
    if (gone && longerThan(zoomMs, ms, 2600)) next = zoom >= 3 ? 1 : zoom >= 2 ? 3 : 2;
  } else if (!within(zoomMs, ms, 1800)) {
    if (reading?.frameHint === 'closer') next = zoom * 1.3;
    if (reading?.frameHint === 'back') next = zoom / 1.25;
  }
  next = clamp(Math.round(next * 10) / 10, ZOOM.least, ZOOM.most);
  return next === zoom ? live : { ...live, zoom: next, zoomMs: ms };
}
