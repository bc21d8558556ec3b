// Profile's switch for web mode, where the app carries it.
import { signal } from '@preact/signals';
import { recordOf, textOf } from '../../../common/fields';
import { setting } from '../../../common/settings';
import type { WebStatus } from '../../../contract/hooks';
import { QrCode } from '../../../ui/qr-code';
import { refreshed } from '../../refreshed';
import { SwitchRow } from './device-rows';

/**
 * The text of the last failed start or stop, empty when there was none. It lives outside the
 * component, so it outlasts a redraw or removal of the row, until the switch is next used.
 */
const webErr = signal('');

/**
 * Nothing here marks the switch as on: the row reads the state from `window.plixWeb.status` on its
 * next draw. Without `plixWeb` the optional call gives undefined and the await simply ends.
 */
async function setSharing(on: boolean): Promise<void> {
  webErr.value = '';
  try {
    await (on ? window.plixWeb?.start() : window.plixWeb?.stop());
  } catch (error) {
    webErr.value = textOf(recordOf(error).message) || 'Could not start web mode';
  }
}

/**
 * Running without a `url` is a case of its own: sharing was switched on, but there is no address
 * to hand out.
 */
function statusLine({ running, url }: WebStatus): string {
  if (!running) return 'Play in a PC browser on this Wi-Fi';
  return url ? 'Sharing · screen stays on' : 'Not on Wi-Fi · connect this tablet to Wi-Fi';
}

/**
 * Without the page setting neither the sentence nor the code appears, only the QR code and the raw
 * address. A missing count and 0 both read as waiting, 1 as a PC, and 3 as "3 devices connected".
 */
function Invitation({ url, code, clients }: WebStatus & { url: string }) {
  const page = setting('PLIX_WEB_PAGE');
  return (
    <div class="h-web">
      <span>
        <QrCode text={url} />
      </span>
      <p class="h-text">
        {page && `On a PC go to ${page.replace(/^https?:\/\//, '')}`}
        {page && <b>{code || '····'}</b>}
        <code>{url}</code>
        {clients ? (
          <span data-tone="green">● {clients === 1 ? 'A PC is connected' : `${clients} devices connected`}</span>
        ) : (
          'Waiting for a PC…'
        )}
      </p>
    </div>
  );
}

export function WebModeRow() {
  // Reading the signal subscribes the row to it. `plixWebChanged` and `plixRefresh` raise the
  // counter, and the status below is then read afresh.
  void refreshed.value;
  const status = window.plixWeb?.status ?? { running: false };
  if (!window.plixWeb?.available) return null;
  return (
    <>
      <SwitchRow title="Web mode" on={status.running} toggle={() => void setSharing(!status.running)}>
        {webErr.value || statusLine(status)}
      </SwitchRow>
      {status.running && status.url && <Invitation {...status} url={status.url} />}
    </>
  );
}
