import { pluginDoor } from './platform';

const app = pluginDoor<{ openSettings(): Promise<void> }>('App');
const IOS_SETTINGS = 'app-settings:';

/** Opens this app's page in the iOS settings; rejects when there is no way to. */
export async function openAppSettings(): Promise<void> {
  const openByAddress = () => window.open(IOS_SETTINGS, '_system') || location.assign(IOS_SETTINGS);
  await (app()?.openSettings().catch(openByAddress) ?? openByAddress());
}
