/*
 * Mounts the panel and the wizard once, in an element of their own, when the module first loads.
 */
import './setup.css';
import { render } from 'preact';
import { Panel } from './panel';
import { goTo, type WizardStep } from './state';
import { Wizard } from './wizard';

export { showPanel } from './panel';

export const showWizard = (step: WizardStep): void => goTo(step, step);

render(
  <>
    <Panel />
    <Wizard />
  </>,
  document.body.appendChild(document.createElement('div')),
);
