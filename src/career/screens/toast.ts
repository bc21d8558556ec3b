/*
 * Publishes a short message through a signal, then hides it after 2.4 seconds, keeping its text.
 */
import { signal } from '@preact/signals';
import { Timer } from '../../common/time';

const SHOWN_MS = 2400;

export const notice = signal({ text: '', shown: false });
const timer = new Timer();

export function toast(text: string): void {
  notice.value = { text, shown: true };
  timer.start(SHOWN_MS, () => (notice.value = { text, shown: false }));
}
