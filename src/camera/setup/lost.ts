// The watch over the board while a game is played, and what the Camera buttons say.
import { computed, effect, signal } from '@preact/signals';
import { Timer } from '../../common/time';
import { cameraFace } from '../../host/camera-button';
import type { SetupReading } from '../guide';
import { lostNotice } from '../lost-notice';
import { host } from './host';
import { open, show } from './shown';
import { UNWATCHED, type Watch, watched } from './watch';

const NOTICE_MS = 6000;

const watch = signal(UNWATCHED);
/** What the demo wants the buttons to say. */
export const demoButton = signal<boolean | null>(null);

export const cameraOn = computed(
  () => demoButton.value ?? (!!host.value.running?.() && watch.value.everReady && !watch.value.lost),
);

effect(() => {
  const { rings } = cameraFace.peek();
  cameraFace.value = { on: cameraOn.value, rings };
});

/** The camera has just locked on. */
export function ring(): void {
  const { on, rings } = cameraFace.peek();
  cameraFace.value = { on, rings: rings + 1 };
}

export const boardLost = (): boolean => watch.peek().lost;

const hiding = new Timer();

function hideNotice(): void {
  hiding.cancel();
  lostNotice.value = false;
}

function keep(next: Watch): void {
  const before = watch.peek();
  show(watch, next);
  if (next.lost === before.lost) return;
  host.value.onLost?.(next.lost);
  if (next.lost) {
    lostNotice.value = true;
    hiding.start(NOTICE_MS, hideNotice);
  } else {
    hideNotice();
  }
}

export function watchBoard(reading: SetupReading, ms: number): void {
  if (!host.peek().running?.()) return;
  if (!open.peek()) keep(watched(watch.peek(), reading, ms));
  else if (reading.ready) show(watch, { ...watch.peek(), everReady: true });
}

/** The set-up screen takes over. */
export const endLost = (): void => keep({ ...watch.peek(), lost: false, missingMs: null });

export const lockedOn = (): void => keep({ everReady: true, lost: false, missingMs: null });

export const loseBoard = (): void => keep({ everReady: true, lost: true, missingMs: null });

/** Without a word to the host: the camera has stopped, and the host knows. */
export function forgetBoard(): void {
  watch.value = UNWATCHED;
  hideNotice();
}
