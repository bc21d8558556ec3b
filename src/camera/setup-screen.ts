/*
 * Loads the set-up screen once and shares the promise. The host is configured before the signal
 * publishes the screen.
 */
import type { CamSetup, CamSetupHost } from '../contract/camera';
import { setupScreen } from './state';

let loading: Promise<CamSetup> | undefined;

/** Loads the set-up screen when it is first needed. */
export function loadSetupScreen(host: CamSetupHost): Promise<CamSetup> {
  loading ??= import('./setup').then(
    ({ camSetup }) => {
      camSetup.configure(host);
      setupScreen.value = camSetup;
      return camSetup;
    },
    (error) => {
      // Forgetting the failed load lets the next call try again.
      loading = undefined;
      throw error;
    },
  );
  return loading;
}
