// A venue's tablet has two modes. In pub mode it shows the venue's offers and keeps its settings behind a PIN.
import { batch, computed, signal } from '@preact/signals';
import { isHomeEdition } from '../../../common/edition';
import { setting } from '../../../common/settings';

export const PIN_DIGITS = 4;

/** Null until it is switched in the app. It is not kept: a restart returns to the setting. */
const chosen = signal<boolean | null>(null);

export const pubMode = computed(() => !isHomeEdition() && (chosen.value ?? setting('PLIX_VENUE_PUB') !== 'off'));

export const staffUnlocked = signal(false);
export const pin = signal('');
export const pinError = signal('');

export function setPubMode(on: boolean): void {
  batch(() => {
    chosen.value = on;
    staffUnlocked.value = false;
  });
}

/** Without a PIN in the settings every code is refused. */
export function typePin(digit: string): void {
  if (pin.value.length >= PIN_DIGITS) return;
  const typed = pin.value + digit;
  const whole = typed.length === PIN_DIGITS;
  const right = whole && typed === setting('PLIX_VENUE_PIN');
  batch(() => {
    pin.value = whole ? '' : typed;
    pinError.value = whole && !right ? 'Wrong PIN, try again' : '';
    if (right) staffUnlocked.value = true;
  });
}

export const erasePin = (): void => void (pin.value = pin.value.slice(0, -1));
