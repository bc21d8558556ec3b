import { boardScreens, boardSetupOpen } from './board-state';
import { TITLE_KEY } from './game-table';
import { launch } from './launch';
import { inGame } from './session';

/** Whatever handles its own taps: every control, Ziro r3 and the phone app. */
const OWN_TAPS = 'button, a, input, textarea, select, label, [role="button"], [data-own-taps], #qp';

/** The texts of an element and its nearest ancestors, up to the first that is a container rather than a card. */
function textsAround(element: Element, ancestors: number, mostChildren: number): string[] {
  const texts: string[] = [];
  for (let at: Element | null = element; at && texts.length <= ancestors; at = at.parentElement) {
    if (at.childElementCount > mostChildren) break;
    texts.push(at.textContent.trim().toLowerCase());
  }
  return texts;
}

function detectGame(element: Element): string | undefined {
  for (const text of textsAround(element, 5, 10)) {
    const match = text.length <= 60 && [...TITLE_KEY].find(([title]) => text.includes(title));
    if (match) return match[1];
  }
  return undefined;
}

const isBoardChip = (element: Element): boolean =>
  textsAround(element, 4, 6).some((text) => text.length < 40 && /\bdoza\b/.test(text));

function takeTap(event: MouseEvent): void {
  const { target } = event;
  if (!(target instanceof Element) || target.closest(OWN_TAPS)) return;
  if (inGame() || boardSetupOpen.value || window.plixScreen?.() === 'players') return;
  const chip = isBoardChip(target);
  const key = chip ? undefined : detectGame(target);
  if (!chip && !key) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  if (!key) boardScreens.open();
  else if (!window.plixOpenPicker?.(key)) launch(key);
}

/** Lets any text of the menus that names a game or the board lead to it. */
export function startCardTaps(stage: HTMLElement): void {
  stage.addEventListener('click', takeTap, true);
}
