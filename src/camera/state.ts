// Whether the camera should run, and whether it sees the board.
import { computed, signal } from '@preact/signals';
import { urlParam } from '../common/device';
import { storage } from '../common/storage';
import { Timer } from '../common/time';
import type { CamSetup } from '../contract/camera';
import { boardConnected, boardState } from '../host/board-state';
import type { Place } from '../host/camera-state';
import { coversGame } from '../host/covers';
import { portraitGame, windowIsTall } from '../host/layout';
import { gameKey, inDrill } from '../host/session';
import { cameraPlugin } from '../native/camera';
import { allowed, capturing } from './team';

const SWITCH_KEY = 'plix-camera';
/** Written by the set-up screen. */
const LOCKED_ON_KEY = 'plix-cam-ok';
const TABLET_PX = 600;
/** A board that drops out is nearly always back by then. */
const BOARD_AWAY_MS = 12_000;

export const cameraOn = signal(storage.get(SWITCH_KEY) !== '0');

export function setCameraOn(on: boolean): void {
  storage.set(SWITCH_KEY, on ? '1' : '0');
  cameraOn.value = on;
}

/** The camera has found the board on this device before. */
export const hasLockedOn = (): boolean => storage.get(LOCKED_ON_KEY) === '1';

/** In a browser the set-up screen can show itself, without a camera. */
export const inDemo = urlParam('camdemo') !== null && !cameraPlugin();

export interface Device {
  available: boolean;
  /** Why not. */
  reason: string;
  /** Camera access is refused. */
  denied: boolean;
}

export const device = signal<Device>({ available: false, reason: '', denied: false });
/** It would not start, so it is left alone for the rest of the run. */
export const broken = signal(false);
export const cameraUsable = computed(() => device.value.available && !broken.value);
export const unsupported = computed(() => device.value.reason.includes('iOS 17'));

/** Once it has been loaded. */
export const setupScreen = signal<CamSetup | null>(null);
export const setupOpen = coversGame(computed(() => setupScreen.value?.isOpen() ?? false));

export const takesCamera = computed(() => inDrill.value || gameKey.value === 'x01' || gameKey.value === 'practice');

export const isTablet = ({ width, height }: { width: number; height: number }): boolean =>
  Math.min(width, height) >= TABLET_PX;

export const cameraPlace = computed<Place | null>(() => {
  if (portraitGame.value) return 'top';
  return !windowIsTall.value || isTablet(screen) ? 'side' : null;
});

const boardScores = signal(false);
const boardAway = new Timer();
boardState.subscribe((state) => {
  boardAway.cancel();
  boardScores.value = state !== 'idle';
  if (boardScores.value && !boardConnected.value) boardAway.start(BOARD_AWAY_MS, () => (boardScores.value = false));
});

/** The game on screen could be the camera's, were it able and switched on. Beside a board it only takes photos. */
export const cameraGame = computed(
  () => takesCamera.value && !!cameraPlace.value && allowed.value && (!boardScores.value || capturing.value),
);

export const wantsCamera = computed(
  () => cameraGame.value && cameraOn.value && cameraUsable.value && !device.value.denied,
);

/** What is known since the camera started. */
export const sight = {
  /** It could score at least once. */
  proven: signal(false),
  /** The set-up screen has had its chance to open by itself. */
  greeted: signal(false),
  /** It was ready, and sees the board no longer. */
  lost: signal(false),
  /** It takes long to start. */
  stalled: signal(false),
};

/** The player has chosen to play without waiting for it, so the set-up screen opens only when asked for. */
export const playedOn = signal(false);
/** A camera that tells nothing of what it sees is trusted to see the board. */
export const tellsSight = signal(true);

/** Beside a board nobody depends on it. */
export const blind = computed(() => {
  const { proven, greeted, lost, stalled } = sight;
  const unproven = (greeted.value || playedOn.value) && tellsSight.value && !proven.value && !setupOpen.value;
  return !boardConnected.value && (lost.value || stalled.value || unproven);
});

export function forgetSight(): void {
  for (const known of Object.values(sight)) known.value = false;
}
