// How the host and the board's screens reach the menus.
import { loadProfile } from '../../service/profile';
import { CLOCK, X01 } from '../catalogue/catalogue';
import { refreshed } from '../refreshed';
import { boardReport } from './board-status';
import { openCareer } from './home';
import { plixHome3 } from './home-actions';
import { isScreen, openPick, pickGame, plixScreen, show } from './navigation';
import { keyboardUp } from './sign-in/email';
import { plixAuthGate } from './sign-in/gate';
import { plixOpenPicker } from './start-game';

/**
 * Raising the counter redraws whatever has read it straight away. The profile is loaded alongside
 * and not waited for.
 */
export function plixRefresh(): void {
  refreshed.value++;
  void loadProfile();
}

/**
 * `to` is decided first, and `key` counts only when `to` is none of the three names. So an empty
 * `to` with the key "clock" opens the Add players window for `CLOCK`. A key that `plixOpenPicker`
 * turns down ends on the games screen, so there is somewhere to land in each case.
 */
function plixAfterGame(to: string, key: string): void {
  if (to === 'games') show('games');
  else if (to === 'career') openCareer();
  else if (to === 'practice') plixHome3.act('practice');
  else if (key === 'x01') openPick(X01);
  else if (key === 'clock') openPick(CLOCK);
  else if (!plixOpenPicker(key)) show('games');
}

function plixKeyboard(on: boolean): void {
  keyboardUp.value = on;
  // The stage has only now shrunk, after the browser made its own attempt to show the field.
  if (on) requestAnimationFrame(() => document.activeElement?.scrollIntoView({ block: 'nearest' }));
}

/**
 * The host finds these functions on `window` only once this has run. `satisfies` checks their
 * names and signatures against the declared `Window` without changing their types.
 */
export function publishMenuHooks(): void {
  Object.assign(window, {
    plixScreen,
    plixRefresh,
    plixAfterGame,
    plixAuthGate,
    plixOpenPicker,
    plixHome3,
    plixKeyboard,
    plixSettings: { open: () => void import('./settings/panel').then(({ openSettings }) => openSettings()) },
    // Still names the last game after the window has closed, since closing leaves `pickGame` as it
    // was. Null means that none was picked yet.
    plixPickKey: () => pickGame.value?.key ?? null,
    // A name that this edition does not have goes to home. `show` closes the Add players window
    // without its exit and does not emit `homeAsked`, as `go` would.
    plixGo: (name) => show(isScreen(name) ? name : 'home'),
    plixWebChanged: () => refreshed.value++,
    plixBoardChanged: (state) => (boardReport.value = state),
  } satisfies Partial<Window>);
}
