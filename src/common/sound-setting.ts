/*
 * Stores the sound switch; an absent or unreadable value counts as on.
 */
import { storage } from './storage';

const KEY = 'plix-sound';

export const soundOn = (): boolean => storage.get(KEY) !== 'off';
export const storeSound = (on: boolean): void => void storage.set(KEY, on ? 'on' : 'off');
