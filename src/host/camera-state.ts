// What the host knows of camera scoring. The camera itself lives in ../camera and writes these.
import { computed, signal } from '@preact/signals';
import type { CameraArea } from '../contract/camera';

/** The camera is started. */
export const cameraRunning = signal(false);
/** The game on screen is the camera's to score, also while it starts. */
export const cameraWanted = signal(false);
/** It has lost the board, or has yet to find it: scores come by hand meanwhile, in the picture's place. */
export const cameraBlind = signal(false);

/** In the game on screen. */
export type CameraRole = 'none' | 'blind' | 'scores';
export const cameraRole = computed<CameraRole>(() =>
  cameraWanted.value ? (cameraBlind.value ? 'blind' : 'scores') : 'none',
);

/** The score pad stands aside. */
export const cameraScores = computed(() => cameraRole.value === 'scores');

export type Place = 'side' | 'top';

/** Where the live picture belongs, beside or above the game; null while no room is kept for it. */
export const picture = signal<{ place: Place; area: CameraArea } | null>(null);

/** What a tap on a Camera button does; null where the game has none. */
export const pressCamera = signal<((button: HTMLElement) => void) | null>(null);
