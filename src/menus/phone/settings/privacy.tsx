import { setting } from '../../../common/settings';
import { isNative } from '../../../native/platform';
import { Row } from '../../settings/device-rows';

/** Opens outside the app, so that nothing on this page is lost. */
const openOutside = (address: string): void => void window.open(address, isNative() ? '_system' : '_blank', 'noopener');

export function PrivacyRow({ line }: { line?: string }) {
  const address = setting('PLIX_PRIVACY_URL');
  return address ? <Row title="Privacy" line={line} press={() => openOutside(address)} /> : null;
}
