// Which of this device's windows this is. Several may be open, and each match is played in one of them.
import { launchStorage } from '../common/storage';
import { deviceId, randomDigits } from '../service/device-id';
import { savedMatch } from './saved-match';

const KEY = 'plix-window';

let own: string | null = null;

export const windowId = (): string => own ?? deviceId();

/** False while another window has this id. Otherwise it is this one's for as long as it is open. */
const take = (id: string): Promise<boolean> =>
  new Promise((resolve) => {
    if (!navigator.locks) return resolve(true);
    const held = (lock: Lock | null) => {
      resolve(lock !== null);
      return lock && new Promise(() => {});
    };
    navigator.locks.request(`plix-online-${id}`, { ifAvailable: true }, held).catch(() => resolve(true));
  });

/** The first window to open or reload takes up a match whose own has gone. Otherwise a reload keeps the id. */
export async function nameWindow(): Promise<void> {
  const [last, played] = [launchStorage.get(KEY), savedMatch()?.device];
  // Without locks nothing tells whether that window has gone.
  const known = navigator.locks ? [played, last] : [last, played];
  for (const id of [...known, deviceId(), `${deviceId()}-${randomDigits(6)}`]) {
    if (!id || !(await take(id))) continue;
    own = id;
    launchStorage.set(KEY, id);
    return;
  }
}
