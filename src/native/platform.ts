import { Capacitor, registerPlugin } from '@capacitor/core';

export type Platform = 'ios' | 'android' | 'web';

export const platform = (): Platform => Capacitor.getPlatform() as Platform;
export const isNative = (): boolean => Capacitor.isNativePlatform();

/** The typed door to a native plugin: each call answers the plugin, or null where the app does not carry it. */
export function pluginDoor<Plugin>(name: string): () => Plugin | null {
  let plugin: Plugin | undefined;
  return () => {
    if (!Capacitor.isPluginAvailable(name)) return null;
    plugin ??= registerPlugin<Plugin>(name);
    return plugin;
  };
}
