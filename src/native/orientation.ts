import { pluginDoor } from './platform';

export const orientationPlugin = pluginDoor<{ lock(options: { to: 'portrait' | 'landscape' }): Promise<void> }>(
  'PlixOrientation',
);

/** Does nothing where the device cannot be locked. */
export const lockOrientation = (to: 'portrait' | 'landscape'): void =>
  void orientationPlugin()
    ?.lock({ to })
    .catch(() => {});
