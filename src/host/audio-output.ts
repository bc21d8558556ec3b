import { attempt } from '../common/guard';

/** A browser lets sound start only from one of these. */
const GESTURES = ['touchend', 'pointerup', 'click'];

let output: AudioContext | undefined;

/** Settles once the output runs or has refused to, which a phone call may put off until it is over. */
export async function wake(): Promise<void> {
  if (output?.state !== 'running') await output?.resume().catch(() => {});
}

/** The app's one sound output, made when first needed and woken by any touch; null on a device without audio. */
export function audioOutput(): AudioContext | null {
  if (!output) {
    output = attempt(() => new AudioContext());
    for (const gesture of GESTURES) window.addEventListener(gesture, wake, true);
  }
  return output ?? null;
}
