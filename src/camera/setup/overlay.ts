// What the camera's live view draws over its picture.
import type { CameraOverlay } from '../../contract/camera';
import type { ScreenState } from './live';

type Mode = CameraOverlay['mode'];

const MODES = new Map<ScreenState, Mode>([
  ['noboard', 'search'],
  ['setup', 'adjust'],
  ['position', 'adjust'],
  ['locking', 'locking'],
  ['locked', 'locked'],
  ['dark', 'dark'],
]);

export const STATUS: Record<Mode, string> = {
  search: 'Looking for the board…',
  adjust: 'Board found',
  locking: 'Hold still',
  locked: 'Locked on',
  dark: 'Too dark',
};

export const modeOf = (state: ScreenState): Mode | null => MODES.get(state) ?? null;

/** How much of the picture's foot lies under the rounded top of the panel. */
export const LIP = 22;

interface Around {
  upright: boolean;
  cameras: number;
  safeTop: number;
}

export const overlayOf = (mode: Mode, lock: number, { upright, cameras, safeTop }: Around): CameraOverlay => ({
  mode,
  lock: Math.round(lock),
  status: STATUS[mode],
  chip: upright ? 'bottom' : 'top',
  lip: upright ? LIP : 0,
  header: upright,
  cams: cameras,
  top: safeTop,
});

const LOCK_STEP = 4;
const LOCK_EVERY_MS = 120;

/** The view eases its lock between two of them, so a lock that moves on goes out in steps. */
export function dueOverlay(now: CameraOverlay, last: CameraOverlay | null, sinceMs: number): boolean {
  if (!last) return true;
  const { lock, ...rest } = now;
  const { lock: lastLock, ...before } = last;
  if (JSON.stringify(rest) !== JSON.stringify(before)) return true;
  if (lock === lastLock) return false;
  const arrived = lock === 0 || lock === 100;
  return (arrived || Math.abs(lock - lastLock) >= LOCK_STEP) && sinceMs >= LOCK_EVERY_MS;
}
