// The way to the career, which loads right after the app's first screen.
import { signal } from '@preact/signals';

/** It is on its way: whoever asks for a career's summary gets none yet. */
export const careerAwaited = signal(true);

let loading: Promise<void> | undefined;

/** Resolves once `window.PlixCareer` is there, or can't be had. */
export function loadCareer(): Promise<void> {
  loading ??= import('./screens')
    .then(({ startCareer }) => startCareer())
    .catch((error) => console.warn('[career]', error))
    .finally(() => (careerAwaited.value = false));
  return loading;
}
