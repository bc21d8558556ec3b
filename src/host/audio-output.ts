import { attempt } from '../common/guard';

/** A browser lets sound start only from one of these. */
const GESTURES = ['touchend', 'pointerup', 'click'];

let output: AudioContext | undefined;

function wake(): void {
  if (output?.state !== 'running') output?.resume().catch(() => {});
}

/** The app's one sound output, made when first needed and woken by any touch; null on a device without audio. */
export function audioOutput(): AudioContext | null {
  if (!output) {
    output = attempt(() => new AudioContext());
    for (const gesture of GESTURES) window.addEventListener(gesture, wake, true);
  }
  return output ?? null;
}
