// Tells the camera's live view where it lies and what it draws, each only when that has changed.
import type { CameraArea, CameraOverlay } from '../../contract/camera';
import { host, native } from './host';
import type { ScreenState } from './live';
import { dueOverlay, modeOf, overlayOf } from './overlay';
import { cameras, lock, state, upright } from './shown';

/** The states with a picture share one height, so that the live view needn't be resized. */
const UPRIGHT = { of: 844, picture: 380, blocked: 300 };
const SIDE_SHARE = 0.58;

export const isBlocked = (of: ScreenState): boolean => of === 'denied' || of === 'unsupported';

function cameraArea(of: ScreenState, width: number, height: number): Required<CameraArea> {
  const area = { top: 0, left: 0, width, height };
  if (width >= height) return { ...area, width: Math.round(SIDE_SHARE * width) };
  return { ...area, height: Math.round(((isBlocked(of) ? UPRIGHT.blocked : UPRIGHT.picture) / UPRIGHT.of) * height) };
}

export const areaNow = (): Required<CameraArea> => cameraArea(state.peek(), innerWidth, innerHeight);

let sentArea = '';
let sentOverlay: { overlay: CameraOverlay; ms: number } | null = null;
/** The system's own bar at the top. */
let safeTop = 0;

export function measureSafeTop(): void {
  safeTop = document.getElementById('pls-safe')?.offsetHeight ?? 0;
}

export function sendArea(): void {
  const area = areaNow();
  const text = JSON.stringify(area);
  if (!native() || text === sentArea) return;
  sentArea = text;
  host.value.setFrame?.(area);
}

export function overlayNow(): CameraOverlay {
  const around = { upright: upright.peek(), cameras: cameras.peek().length, safeTop };
  return overlayOf(modeOf(state.peek()) ?? 'search', lock.peek(), around);
}

export function sendOverlay(ms: number): void {
  if (!native() || !modeOf(state.peek())) return;
  const overlay = overlayNow();
  if (sentOverlay && !dueOverlay(overlay, sentOverlay.overlay, ms - sentOverlay.ms)) return;
  sentOverlay = { overlay, ms };
  host.value.setOverlay?.(overlay);
}

/** The camera has started afresh, or is another one. */
export function forgetSent(): void {
  sentArea = '';
  sentOverlay = null;
}

export function clearOverlay(): void {
  sentOverlay = null;
  if (native()) host.value.setOverlay?.(null);
}
