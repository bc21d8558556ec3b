import { effect } from '@preact/signals';
import { isTv, urlParam } from '../common/device';
import { keepAwake, startKeepingAwake } from '../native/keep-awake';
import { platform } from '../native/platform';
import { inGame, running } from './session';

const RING_CHECK_MS = 700;

/** Android and TV devices do without blur and endless decoration. Chosen before anything draws. */
export function chooseLook(): void {
  const { classList } = document.documentElement;
  classList.toggle('plix-lite', platform() === 'android' || isTv() || urlParam('lite') !== null);
  classList.toggle('plix-tv', isTv());
}

export function stayLitInGames(): void {
  startKeepingAwake();
  effect(() => keepAwake('game', running.value !== null));
}

/** The prize draw's ring animations run only while they can be seen. */
export function pauseHiddenRings(): void {
  const told = new WeakMap<HTMLIFrameElement, boolean>();
  setInterval(() => {
    for (const ring of document.querySelectorAll<HTMLIFrameElement>('#compRing, #compRing2')) {
      const screen = window.plixScreen?.() ?? 'home';
      const ringPaused = inGame() || screen === 'players' || (ring.id === 'compRing' && screen !== 'home');
      if (told.get(ring) !== ringPaused) ring.contentWindow?.postMessage({ ringPaused }, '/');
      told.set(ring, ringPaused);
    }
  }, RING_CHECK_MS);
}
