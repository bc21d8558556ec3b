import { askGame } from '../frame';
import { closeGame } from '../launch';
import { padOpen, setManual } from '../pad/state';
import { inDrill, inGame } from '../session';
import { isVisible } from './elements';
import { clearHighlight } from './navigation';

const inView = (selector: string): HTMLElement[] =>
  [...document.querySelectorAll<HTMLElement>(selector)].filter(isVisible);

function backInGame(): void {
  const sheetCloser = askGame((game) => game.document.querySelector<HTMLElement>('.sheet:not(.hidden) [data-close]'));
  if (padOpen.value && !inDrill.value) setManual(false);
  else if (sheetCloser) sheetCloser.click();
  else closeGame();
}

/** Closes whatever is on top, else leaves the game, else goes Home. False when there is nowhere to go back to. */
export function back(): boolean {
  const closer = inView('[data-close]').at(-1);
  if (closer) {
    closer.click();
  } else if (inGame()) {
    backInGame();
  } else {
    const home = inView('button, [role="button"]').find((button) => button.textContent.trim() === 'Home');
    if (!home) return false;
    home.click();
    clearHighlight();
  }
  return true;
}
