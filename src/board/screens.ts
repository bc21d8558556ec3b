// The doors to the wizard and the connection panel, which load when first opened.
import { toast } from '../host/toast';
import type { WizardStep } from './setup/state';

export const loadSetup = () => import('./setup');

function withSetup(show: (setup: typeof import('./setup')) => void): void {
  loadSetup().then(show, () => toast('Something went wrong. Try again.'));
}

export const openWizard = (step: WizardStep = 'choose'): void => withSetup((setup) => setup.showWizard(step));
export const openConn = (notFound = false): void => withSetup((setup) => setup.showPanel(notFound === true));
