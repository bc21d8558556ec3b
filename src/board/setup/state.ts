import { effect, signal } from '@preact/signals';
import { boardSetupOpen } from '../../host/board-state';
import { toast } from '../../host/toast';
import { setNoBoard } from '../link';

export type WizardStep = 'choose' | 'wifi' | 'disconnect' | 'search' | 'configure' | 'done';

/** `run` changes with every step shown, also the same one afresh: a step's timers and searches end with it. */
export const wizard = signal<{ step: WizardStep; entry: WizardStep; run: number } | null>(null);
export const panel = signal<{ notFound: boolean } | null>(null);

effect(() => {
  boardSetupOpen.value = !!(wizard.value || panel.value);
});

let runs = 0;

export function goTo(step: WizardStep, entry = wizard.value?.entry ?? step): void {
  wizard.value = { step, entry, run: ++runs };
}

export function closeWizard(): void {
  wizard.value = null;
  window.plixRefresh?.();
}

/** Where the menus keep the board: the phone's call it something else. */
export const anyTime = (): string => `any time ${window.plixPhoneOn ? 'under “You”' : 'in Profile'}`;

export function scoreByHand(): void {
  setNoBoard(true);
  closeWizard();
  toast(`Tap to score · set up a board ${anyTime()}`);
}
