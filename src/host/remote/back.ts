import { leaveGame } from '../chrome/questions';
import { gameCovered } from '../covers';
import { askGame } from '../frame';
import { padShown, setManual } from '../pad/state';
import { fixBusy, fixOpen, inGame } from '../session';
import { isDoubled } from '../taps';
import { isDrawn, isWithinReach } from './elements';
import { clearHighlight, highlight, navigating } from './navigation';

const reachable = (selector: string): HTMLElement[] =>
  [...document.querySelectorAll<HTMLElement>(selector)].filter(isWithinReach);

function backInGame(): void {
  const sheetCloser = askGame((game) =>
    [...game.document.querySelectorAll<HTMLElement>('[data-close]')].findLast(isDrawn),
  );
  if (padShown.value) setManual(false);
  else if (sheetCloser) sheetCloser.click();
  else leaveGame();
}

let backMs = Number.NEGATIVE_INFINITY;

/**
 * Closes whatever is on top, else leaves the game, else goes Home. False when there is nowhere to go back to. Of a doubled
 * press, made at `atMs`, only the first counts, however often it is repeated.
 */
export function back(atMs: number): boolean {
  const done = isDoubled(atMs, backMs) || goBack();
  if (done) backMs = atMs;
  return done;
}

function goBack(): boolean {
  // Leaving in mid-replay would lose the darts that are still to be played again. The panel sees to that itself.
  if (fixBusy.value && !fixOpen.value) return true;
  const closer = reachable('[data-close]').at(-1);
  if (closer) {
    closer.click();
  } else if (gameCovered.value) {
    // As the Update screen, which stays until the app is updated.
    return true;
  } else if (inGame()) {
    backInGame();
  } else {
    const home = reachable('button, [role="button"]').find((button) => button.textContent.trim() === 'Home');
    if (!home) return false;
    home.click();
    // From there the menu beside Home can be reached, whose own lists answer Left and Right themselves.
    if (navigating()) highlight(home);
    else clearHighlight();
  }
  return true;
}
