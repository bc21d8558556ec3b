// The focus ring: where it is, and how it moves and presses.
import './remote.css';
import { attempt } from '../../common/guard';
import { appBox, candidates, hasOwnArrows, isTextField, isVisible, isWithinReach, scrollOn, tap } from './elements';
import { type Box, type Direction, firstPick, nearest } from './geometry';

const RING_GAP_PX = 5;
const AFTER_SCROLL_MS = 60;
const AFTER_PRESS_MS = 250;
/** Of a game's setup, results or sheet, where a ring that was on something else begins anew. */
const MAIN_BUTTON = '[data-main], .pl-actions > .pl-btn:not(.ghost)';

const ring = Object.assign(document.createElement('div'), { id: 'tv-ring', hidden: true });
let current: Element | null = null;
let on = false;

export const navigating = (): boolean => on;

/** Null once the element has gone, or something has come to lie over it. */
const highlighted = (): Element | null => (current && isVisible(current) ? current : null);

export function placeRing(): void {
  const element = on ? highlighted() : null;
  ring.hidden = !element;
  if (!element) return;
  if (!ring.isConnected) document.documentElement.append(ring);
  const { left, top, width, height } = appBox(element);
  Object.assign(ring.style, {
    left: `${left - RING_GAP_PX}px`,
    top: `${top - RING_GAP_PX}px`,
    width: `${width + 2 * RING_GAP_PX}px`,
    height: `${height + 2 * RING_GAP_PX}px`,
  });
}

export function highlight(element: Element): void {
  on = true;
  current = element;
  // Whatever a click left focused would act on the same keys.
  const focused = element.ownerDocument.activeElement as HTMLElement | null;
  if (focused !== element) focused?.blur();
  if (hasOwnArrows(element)) element.focus({ preventScroll: true });
  else element.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'instant' });
  placeRing();
  setTimeout(placeRing, AFTER_SCROLL_MS);
}

export function clearHighlight(): void {
  current = null;
  placeRing();
}

/** The ring keeps its place, for the next arrow key to move on from. */
export function stopNavigating(): void {
  on = false;
  placeRing();
}

/** Few and far between, as buttons in panels are, they would be passed by on the way to the next full row. */
function rowOf(element: Element): Box | undefined {
  const row = element.closest('[data-row]');
  return row ? appBox(row) : undefined;
}

const regionOf = (element: Element) => element.closest('nav, main, aside, dialog, [role="dialog"]');

export function move(direction: Direction): void {
  on = true;
  const upright = direction === 'up' || direction === 'down';
  const from = highlighted();
  // A long text or table is being read, and the ring has stayed behind at its start.
  if (!from && upright && current && isWithinReach(current) && scrollOn(current, direction)) {
    placeRing();
    return;
  }
  const all = candidates(from).map((element) => ({ element, box: appBox(element), row: rowOf(element) }));
  // Up and Down go through a screen from end to end before they change over to the menu beside it.
  const beside = from && upright ? all.filter(({ element }) => regionOf(element) === regionOf(from)) : [];
  const next = from
    ? (nearest(appBox(from), direction, beside) ?? nearest(appBox(from), direction, all))
    : (all.find(({ element }) => element.matches(MAIN_BUTTON)) ?? firstPick(all));
  if (next) highlight(next.element);
  else {
    if (from && upright) scrollOn(from, direction);
    placeRing();
  }
}

function press(element: Element): void {
  if (isTextField(element) || element.matches('select')) {
    const field = element as HTMLSelectElement;
    field.focus();
    if (field.matches('select')) attempt(() => field.showPicker());
  } else {
    tap(element);
  }
  // What it was on may only be covered for a while, as the pad is by the computer's visit.
  setTimeout(placeRing, AFTER_PRESS_MS);
}

/** Never presses what the player has not seen the ring on. */
export function select(): void {
  const element = on ? highlighted() : null;
  if (element) press(element);
  else move('down');
}
