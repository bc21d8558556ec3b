// On a venue's tablet the line-up belongs to whoever stands there, and goes once they have gone.
import { MINUTE_MS } from '../../common/calendar';
import { isOwnDevice } from '../../common/edition';
import { history } from '../../host/fix/keeper';
import { inGame, running } from '../../host/session';
import { refreshed } from '../refreshed';
import { clearLineup, storedLineup } from './lineup';

const GONE_MS = 10 * MINUTE_MS;

/** When somebody last played, or changed who does. */
let seenMs = 0;

/** By the clock: a timer stands still while the tablet sleeps. */
function look(): void {
  if (!inGame()) {
    if (Date.now() - seenMs >= GONE_MS) clearLineup();
  } else if (!history.value.over) seenMs = Date.now();
}

export function startCustomers(): void {
  if (isOwnDevice()) return;
  clearLineup();
  storedLineup.subscribe(() => void (seenMs = Date.now()));
  running.subscribe(look);
  refreshed.subscribe(look);
  document.addEventListener('visibilitychange', look);
}
