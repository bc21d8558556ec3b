// What the wizard and the connection panel both show.
import { type Signal, useSignal } from '@preact/signals';
import { toast } from '../../host/toast';
import { openAppSettings } from '../../native/app-settings';
import { platform } from '../../native/platform';
import { classes } from '../../ui/classes';
import { isAddress } from '../protocol';

/**
 * How long the search step waits for a connection before it reports that the address didn't
 * answer.
 */
export const CONNECT_PATIENCE_MS = 10_000;
const LONGEST_ADDRESS = 15;

/**
 * Without onClick the button is disabled. The type "button" matters inside the form of AddressRow,
 * where a pressed key must not submit the address. For a ghost, data-main is undefined rather than
 * false, which leaves the attribute out.
 */
export function Button({ label, ghost, onClick }: { label: string; ghost?: boolean; onClick?(): void }) {
  return (
    <button
      type="button"
      class={classes('pl-btn', ghost && 'ghost')}
      data-main={!ghost || undefined}
      disabled={!onClick}
      onClick={onClick}
    >
      {label}
    </button>
  );
}

export function Link({ label, onClick }: { label: string; onClick(): void }) {
  return (
    <button type="button" class="bs-link" onClick={onClick}>
      {label}
    </button>
  );
}

export function NotFoundHelp() {
  // The user agent catches iPhone browsers too, where platform() is not 'ios'. They get the same
  // advice without the settings button.
  if (platform() !== 'ios' && !/iPhone|iPad|iPod/.test(navigator.userAgent)) {
    return (
      <p class="bs-help">
        Check the board is <b>switched on</b> (ring light), on the <b>same Wi-Fi</b> as this device, and{' '}
        <b>not connected in another app</b>. Then search again.
      </p>
    );
  }
  // If the settings don't open, the toast gives the path to follow by hand.
  const openSettings = () => openAppSettings().catch(() => toast('Open Settings → PLIX → Local Network'));
  return (
    <div class="bs-help">
      <h2>iPhone needs Local Network access</h2>
      <p>
        Open <b>Settings → PLIX → Local Network</b> and switch it <b>On</b>, then come back and search again. iPhone
        hides the board from apps until you allow this — it only asks once.
      </p>
      {platform() === 'ios' && <Button ghost label="Open iPhone Settings" onClick={openSettings} />}
      <small>
        Also check: same Wi-Fi as the board, board switched on, and closed in any other app (it talks to one device at a
        time).
      </small>
    </div>
  );
}

interface AddressRowProps {
  example: string;
  /** Outlives the row. */
  typed?: Signal<string>;
  /** A TV has no keyboard worth using: given a text to start from, the row brings its own keys. */
  withKeys?: string;
  connect(address: string): void;
  complain(message: string): void;
}

export function AddressRow({ example, withKeys, connect, complain, ...kept }: AddressRowProps) {
  const own = useSignal(withKeys ?? '');
  // A signal from the caller wins, and withKeys then only switches the keys on. The own signal is
  // made either way, as hooks must run in the same order on each render.
  const typed = kept.typed ?? own;
  const submit = (event: Event) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    const address = typed.value.trim();
    if (isAddress(address)) connect(address);
    else complain(`Enter an IP like ${example}`);
  };
  const press = (key: string) => {
    // At 15 characters a further digit is cut off again, and ⌫ on an empty text leaves it empty.
    typed.value = key === '⌫' ? typed.value.slice(0, -1) : (typed.value + key).slice(0, LONGEST_ADDRESS);
  };
  return (
    <form class="bs-address" onSubmit={submit}>
      <input
        value={typed.value}
        placeholder={`Board IP, e.g. ${example}`}
        autocomplete="off"
        onInput={(event) => (typed.value = event.currentTarget.value)}
      />
      <button type="submit" class="pl-btn">
        Connect
      </button>
      {withKeys && (
        <div class="bs-keys">
          {[...'1234567890.⌫'].map((key) => (
            <Button key={key} ghost label={key} onClick={() => press(key)} />
          ))}
        </div>
      )}
    </form>
  );
}
