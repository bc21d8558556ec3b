import { effect } from '@preact/signals';
import { isTv, urlParam } from '../common/device';
import { keepAwake, startKeepingAwake } from '../native/keep-awake';
import { platform } from '../native/platform';
import { running } from './session';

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
