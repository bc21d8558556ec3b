import { signal } from '@preact/signals';

/** Counts up whenever storage or the clock may have moved on. A screen that reads either reads this too. */
export const refreshed = signal(0);
