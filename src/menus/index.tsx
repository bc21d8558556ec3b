/*
 * Starts the menus in one of two ways. The phone app is loaded on demand and started on its own,
 * while the tablet app gets its services started in order and is drawn into the given element. A
 * timer then keeps what the tablet shows up to date.
 */
import { render } from 'preact';
import { loadProfile } from '../service/profile';
import { recordAccepted } from '../service/record-queue';
import { isPhoneApp } from './front-end';
import { startCustomers } from './players/customers';
import { refreshed } from './refreshed';
import { TabletApp } from './tablet/frame';
import { startHome } from './tablet/home';
import { plixRefresh, publishMenuHooks } from './tablet/hooks';
import { screen } from './tablet/navigation';
import { startJoining } from './tablet/players/join';
import { startEmailSignIn } from './tablet/sign-in/email';
import { startAccount } from './tablet/sign-in/gate';
import { startPhoneSignIn } from './tablet/sign-in/link';
import { startVenueSignIn } from './tablet/sign-in/venue';
import { openVenue } from './tablet/venue/door';

const CLOCK_TICK_MS = 15_000;

function startTabletApp(stage: HTMLElement): void {
  startAccount();
  startCustomers();
  startVenueSignIn();
  startPhoneSignIn();
  startEmailSignIn();
  startJoining();
  setInterval(() => {
    refreshed.value++;
    if (screen.value === 'profile') void loadProfile();
  }, CLOCK_TICK_MS);
  recordAccepted.on(plixRefresh);
  startHome();
  publishMenuHooks();
  // The first draw waits until the venue call has settled, and `finally` makes it happen after a
  // failure as well as a success.
  void openVenue().finally(() => render(<TabletApp />, stage));
}

export function startMenus(stage: HTMLElement): void {
  if (isPhoneApp()) void import('./phone').then(({ startPhoneApp }) => startPhoneApp());
  else startTabletApp(stage);
}
