/*
 * Keeps one random id for this device in storage; where that fails, all such devices share
 * `kiosk-unknown`.
 */
import { storage } from '../common/storage';

const KEY = 'plix-device';

export const randomDigits = (most: number): string =>
  Math.random()
    .toString(36)
    .slice(2, 2 + most);

export function deviceId(): string {
  const stored = storage.get(KEY);
  if (stored) return stored;
  const fresh = `kiosk-${randomDigits(8)}`;
  return storage.set(KEY, fresh) ? fresh : 'kiosk-unknown';
}
