import { storage } from '../../common/storage';
import type { Switch } from '../../contract/hooks';

const KEY = 'plix-voice';

/** Off until the player turns it on. */
export const voiceSwitch: Switch = {
  on: () => storage.get(KEY) === '1',
  set: (on) => void storage.set(KEY, on ? '1' : '0'),
};
