// The way to the career, which loads when there is something of it to show.
import { signal } from '@preact/signals';
import { attempt } from '../common/guard';
import { afterPaint } from '../common/time';
import { gameLaunched } from '../host/session';

/** It has not been loaded: whoever asks for a career's summary gets none yet. */
export const careerAwaited = signal(true);

let loading: Promise<boolean> | undefined;

/** Resolves once `window.PlixCareer` is there, or with false when it can't be had. */
export function loadCareer(): Promise<boolean> {
  loading ??= import('./screens').then(
    ({ startCareer }) => {
      startCareer();
      careerAwaited.value = false;
      return true;
    },
    (error) => {
      console.warn('[career]', error);
      // Without a connection the code itself can't be had: the next wish tries again.
      loading = undefined;
      return false;
    },
  );
  return loading;
}

/** Somebody on this device has a career, which Home shows. */
const begun = (): boolean =>
  attempt(() => Object.keys(localStorage).some((key) => key.startsWith('plix-career:'))) ?? false;

export function startCareers(): void {
  if (begun()) afterPaint(loadCareer);
  // A career's opponent throws as the career says, which also takes the result. The match may be a resumed one.
  gameLaunched.on(({ roster }) => void (roster.some(({ cpu }) => typeof cpu === 'object' && cpu) && loadCareer()));
}
