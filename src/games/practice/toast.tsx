/*
 * Shows a short message for TOAST_MS and then blanks it; toast() sets the shared text and the
 * component draws it.
 */
import { signal } from '@preact/signals';
import { Timer } from '../../common/time';

const TOAST_MS = 2200;

const shown = signal('');
const timer = new Timer();

export function toast(text: string): void {
  shown.value = text;
  timer.start(TOAST_MS, () => (shown.value = ''));
}

/**
 * The status element stays on the page even when empty, since screen readers announce changes
 * inside a region they already know. Keying by text makes a new paragraph for a different message.
 */
export function Toast() {
  return (
    <div class="pr-toast" role="status">
      {shown.value && <p key={shown.value}>{shown.value}</p>}
    </div>
  );
}
