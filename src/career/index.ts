// The way to the career, which loads right after the app's first screen.
import { signal } from '@preact/signals';
import { urlParam } from '../common/device';

/** Until its pictures are in, the career is shown only to those who ask for it. */
const SHOWN = urlParam('careerlaunch') !== null;

/** It is on its way: whoever asks for a career's summary gets none yet. */
export const careerAwaited = signal(SHOWN);

let loading: Promise<void> | undefined;

/** Resolves once `window.PlixCareer` is there, or can't be had. */
export async function loadCareer(): Promise<void> {
  if (!SHOWN) return;
  loading ??= import('./screens')
    .then(({ startCareer }) => startCareer())
    .catch((error) => console.warn('[career]', error))
    .finally(() => (careerAwaited.value = false));
  await loading;
}
