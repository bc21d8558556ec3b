/*
 * Checks when an overlay is worth sending: at once if it is the first or anything but the lock
 * differs, otherwise only for a large enough step after a long enough wait.
 */
import { expect, test } from 'vitest';
import type { CameraOverlay } from '../../contract/camera';
import { dueOverlay, overlayOf } from './overlay';

const overlay = (lock: number, mode: CameraOverlay['mode'] = 'locking', cameras = 1) =>
  overlayOf(mode, lock, { upright: true, cameras, safeTop: 47 });

// 120 and 119 ms lie on either side of the shortest wait. 40.3 counts as the same because
// overlayOf rounds it to 40.
test.each<[string, CameraOverlay, CameraOverlay | null, number, boolean]>([
  ['the first', overlay(0), null, 0, true],
  ['the same', overlay(40), overlay(40.3), 900, false],
  ['a small step', overlay(42), overlay(40), 900, false],
  ['a step', overlay(44), overlay(40), 120, true],
  ['a step too soon', overlay(44), overlay(40), 119, false],
  ['the full lock', overlay(100), overlay(98), 120, true],
  ['an empty lock', overlay(0), overlay(2), 120, true],
  ['another mode', overlay(41, 'locked'), overlay(40), 10, true],
  ['another camera', overlay(41, 'locking', 2), overlay(40), 10, true],
])('%s goes out as it should', (_, now, last, sinceMs, due) => {
  expect(dueOverlay(now, last, sinceMs)).toBe(due);
});
