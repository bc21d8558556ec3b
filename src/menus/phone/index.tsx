// The menus of a phone held upright.
import { render } from 'preact';
import { loadProfile } from '../../service/profile';
import { recordAccepted } from '../../service/record-queue';
import { startPlayer } from '../../service/sign-in';
import { refreshed } from '../refreshed';
import { game, openGame } from './actions';
import { PhoneApp } from './frame';
import { chooseMode, setup } from './match';
import { go, plixScreen, screen } from './navigation';
import { startOrientation, TurnCover } from './orientation';
import { watchTaps } from './players/flight';
import { chooseFirstScreen } from './sign-in/flow';
import { ziro } from './ziro';

/**
 * How often the settings screen is drawn again while it is showing.
 */
const LOOK_AGAIN_MS = 5000;

/**
 * Raising the counter redraws what reads it at once; the profile follows when its request is done,
 * and nobody waits for it.
 */
function plixRefresh(): void {
  refreshed.value++;
  void loadProfile();
}

/**
 * Picks the screen after a game. The named destinations come first; then X01 and the clock return
 * to Match, and other keys to their own page, or to Games if `openGame` reports that there is
 * none. The mode is changed only when it disagrees with the game just played: a 301 also has the
 * key "x01", so it stays a 301 and keeps its double in.
 */
function plixAfterGame(to: string, key: string): void {
  if (to === 'career') void ziro.openCareer();
  else if (to === 'practice') go('practice');
  else if (to !== 'games' && (key === 'x01' || key === 'clock')) {
    // A match may have been resumed while the clock was set.
    if ((setup.value.mode === 'Clock') !== (key === 'clock')) chooseMode(key === 'clock' ? 'Clock' : '501');
    go('match');
  } else if (to === 'games' || !openGame(key)) {
    go('games');
  }
}

export function startPhoneApp(): void {
  document.documentElement.classList.add('plix-portrait');
  startPlayer();
  chooseFirstScreen();
  watchTaps();
  startOrientation();
  // The rest of the app reaches the phone's menus through these globals. `satisfies` checks them
  // against the declared `Window`.
  Object.assign(window, {
    plixPhoneOn: true,
    plixScreen,
    plixRefresh,
    plixAfterGame,
    plixOpenPicker: openGame,
    // A key is given only while Who's playing is showing; on other screens it is null, even if a
    // game is still selected.
    plixPickKey: () => (screen.value === 'players' ? (game.value?.key ?? null) : null),
    plixWebChanged: () => refreshed.value++,
    plixOnlineChanged: () => refreshed.value++,
  } satisfies Partial<Window>);
  recordAccepted.on(plixRefresh);
  // Only coming back into view refreshes; being hidden does not.
  document.addEventListener('visibilitychange', () => document.hidden || plixRefresh());
  // The web server's clients and the practice log change without a word.
  setInterval(() => screen.value === 'settings' && refreshed.value++, LOOK_AGAIN_MS);
  render(
    <>
      <PhoneApp />
      <TurnCover />
    </>,
    document.body.appendChild(document.createElement('div')),
  );
}
