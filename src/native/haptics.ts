import { attempt } from '../common/guard';
import { pluginDoor } from './platform';

/** iPhones vibrate only through the plugin. */
const haptics = pluginDoor<{
  impact(options: { style: 'LIGHT' }): Promise<void>;
  notification(options: { type: 'SUCCESS' }): Promise<void>;
}>('Haptics');

export const vibrate = (ms: number | number[]): void => void attempt(() => navigator.vibrate?.(ms));

/** The short tick of a control that snaps into place. */
export function tick(): void {
  const plugin = haptics();
  if (plugin) plugin.impact({ style: 'LIGHT' }).catch(() => {});
  else vibrate(6);
}

/** Something has worked out. */
export function cheer(): void {
  const plugin = haptics();
  if (plugin) plugin.notification({ type: 'SUCCESS' }).catch(() => {});
  else vibrate([10, 60, 18]);
}
