import { madeMs } from '../taps';
import { back } from './back';
import { hasOwnArrows } from './elements';
import type { Direction } from './geometry';
import { highlight, navigating, select, steer } from './navigation';

type Command = Direction | 'select' | 'back';

/** Each command's key names, and its codes for remotes whose keys have no name. */
const KEYS: [Command, ...(string | number)[]][] = [
  ['left', 'ArrowLeft', 'Left', 37],
  ['up', 'ArrowUp', 'Up', 38],
  ['right', 'ArrowRight', 'Right', 39],
  ['down', 'ArrowDown', 'Down', 40],
  ['select', 'Enter', ' ', 13, 23],
  ['back', 'Escape', 'GoBack', 'BrowserBack', 'Backspace', 4],
];

/** Code 66 is Enter on Android, and the letter B on a keyboard that names its keys. */
const isEnter = ({ key, keyCode }: KeyboardEvent): boolean =>
  key === 'Enter' || keyCode === 13 || (keyCode === 66 && key.length !== 1);

export function navigateKey(event: KeyboardEvent): void {
  const [command] = KEYS.find(([, ...keys]) => keys.includes(event.key) || keys.includes(event.keyCode)) ?? [];
  if (!command) return;
  if (['ArrowLeft', 'ArrowRight'].includes(event.key) && hasOwnArrows(event.target)) {
    highlight(event.target);
    return;
  }
  event.preventDefault();
  // A page may have a use of its own for Enter, which must not come on top of a press.
  if (command === 'select' && navigating()) event.stopPropagation();
  if (command !== 'select' && command !== 'back') steer(command);
  // Held a moment too long, Select would enter a dart again and again, and Back close the pad and then the game.
  else if (!event.repeat) (command === 'select' ? select : back)(madeMs(event, event.view ?? window));
}

/** The button that submits a field: the one it names, else the first that follows it. */
function goButton(field: HTMLElement): HTMLElement | null {
  const named = field.dataset.go && field.ownerDocument.getElementById(field.dataset.go);
  if (named) return named;
  let sibling = field.nextElementSibling;
  while (sibling && !sibling.matches('button')) sibling = sibling.nextElementSibling;
  return sibling as HTMLElement | null;
}

function caretAtEnd(field: HTMLElement): boolean {
  const { selectionStart, value } = field as HTMLInputElement;
  return !field.isContentEditable && (selectionStart === null || selectionStart === value.length);
}

/** In a text field most keys are typing; a few lead out of it. */
export function navigateFromField(event: KeyboardEvent, field: HTMLElement): void {
  const go = field.matches('input') && isEnter(event) && goButton(field);
  const leaves = event.key === 'ArrowRight' ? caretAtEnd(field) : ['ArrowUp', 'ArrowDown'].includes(event.key);
  if (go) {
    event.preventDefault();
    field.blur();
    // Whoever types without a remote has no use for the ring, which would take the focus from the next field.
    if (navigating()) highlight(go);
    go.click();
  } else if (leaves) {
    field.blur();
    highlight(field);
    navigateKey(event);
  } else if (event.key === 'Escape') {
    navigateKey(event);
  }
}
