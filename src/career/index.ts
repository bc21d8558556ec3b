// The way to the career, which loads when somebody turns to it. Until then a save tells enough for its card.
import { signal } from '@preact/signals';
import { afterPaint } from '../common/time';
import { onGameMessage } from '../host/frame';
import { gameLaunched } from '../host/session';
import { keepResult } from './untaken';

/** It has not been loaded, and can't sum up a career yet. */
export const careerAwaited = signal(true);

let loading: Promise<boolean> | undefined;

/** Resolves once `window.PlixCareer` is there, or with false when it can't be had. */
export function loadCareer(): Promise<boolean> {
  loading ??= import('./screens')
    .then(({ startCareer }) => {
      startCareer();
      careerAwaited.value = false;
      return true;
    })
    .catch((error) => {
      console.warn('[career]', error);
      // Without a connection the code itself can't be had: the next wish tries again.
      loading = undefined;
      return false;
    });
  return loading;
}

export function startCareers(): void {
  // A career's opponent throws as the career says, which also takes the result. The match may be a resumed one.
  gameLaunched.on(({ roster }) => void (roster.some(({ cpu }) => typeof cpu === 'object' && cpu) && loadCareer()));
  onGameMessage('plix:career-result', (result) =>
    afterPaint(() => {
      keepResult(result);
      void loadCareer();
    }),
  );
}
