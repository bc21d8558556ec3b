import './version-label.css';
import { isOwnDevice } from '../common/edition';
import { storage } from '../common/storage';
import { liveUpdateFacility } from '../native/live-update';
import { isNative } from '../native/platform';
import { mount } from '../ui/mount';
import { signOutVenueAccount } from './clean-up';
import { versionLabel } from './version';

/** Before anything reads the stored account. The gate and live updates are loaded only by a native app. */
export function startUpdates(): void {
  signOutVenueAccount(storage);
  mount(<small id="qver">{versionLabel(window.PLIX_VERSION)}</small>);
  if (!isNative()) return;
  const facility = liveUpdateFacility();
  if (facility) void import('./live').then(({ startLiveUpdates }) => startLiveUpdates(facility));
  if (isOwnDevice()) void import('./gate').then(({ startGate }) => startGate());
}
