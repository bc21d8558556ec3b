/*
 * Switches the page in and out of full screen and keeps its state in a signal. toggleFs only makes
 * the request; the signal follows the browser's change events, so leaving with the Escape key
 * updates the button too.
 */
import { signal } from '@preact/signals';
import { Maximize, Minimize } from 'lucide';
import { isNative } from '../../native/platform';
import { Icon } from '../../ui/icon';
import { inGame } from '../session';
import { toast } from '../toast';

/** Older Safari has only the prefixed forms, and they answer nothing. */
const page: Document & { webkitFullscreenElement?: Element; webkitExitFullscreen?(): void } = document;
const root: HTMLElement & { webkitRequestFullscreen?(): void } = document.documentElement;

export const fullScreen = signal(false);
for (const type of ['fullscreenchange', 'webkitfullscreenchange']) {
  page.addEventListener(type, () => (fullScreen.value = !!(page.fullscreenElement ?? page.webkitFullscreenElement)));
}

export const fsAvail = (): boolean => !isNative() && !!(root.requestFullscreen ?? root.webkitRequestFullscreen);

export async function toggleFs(): Promise<void> {
  try {
    // A method picked this way loses its object, hence the call with page or root. Where both
    // forms are missing, calling undefined throws too and ends in the toast.
    if (fullScreen.value) await (page.exitFullscreen ?? page.webkitExitFullscreen).call(page);
    else await (root.requestFullscreen ?? root.webkitRequestFullscreen).call(root, { navigationUI: 'hide' });
  } catch {
    toast('Press F11 for full screen');
  }
}

/** For the menus' rail. In a game the menu sheet has a row for it. */
export function FullScreenButton() {
  if (!fsAvail() || inGame()) return null;
  return (
    <button type="button" id="qfs" aria-label="Full screen" aria-pressed={fullScreen.value} onClick={toggleFs}>
      <Icon of={fullScreen.value ? Minimize : Maximize} />
    </button>
  );
}
