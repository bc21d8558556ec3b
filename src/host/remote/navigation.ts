// The focus ring: where it is, and how it moves and presses.
import './remote.css';
import { attempt } from '../../common/guard';
import { gameCovered } from '../covers';
import { inGame } from '../session';
import { isDoubled, mayPress } from '../taps';
import {
  appBox,
  candidates,
  hasOwnArrows,
  isDrawn,
  isTextField,
  isVisible,
  isWithinReach,
  mainControl,
  scrollOn,
  tap,
} from './elements';
import { type Box, type Direction, firstPick, nearest } from './geometry';

const RING_GAP_PX = 5;
const AFTER_SCROLL_MS = 60;
const AFTER_PRESS_MS = 250;
/** Long enough to see where the ring has gone by itself. A quick Select still means what was there before. */
const SEEN_MS = 800;
/** Who presses on sooner than this hasn't looked. */
const HASTE_MS = 300;

const ring = Object.assign(document.createElement('div'), { id: 'tv-ring', hidden: true });
let current: Element | null = null;
let on = false;
let pressedMs = Number.NEGATIVE_INFINITY;
/** Select has found the ring a place where nothing was asked for yet, and nobody has steered it since. */
let makeshift = false;
/** Until then, Select presses nothing. */
let unseenUntilMs = Number.NEGATIVE_INFINITY;
/** When a Select has only brought the ring up. The other half of a doubled one doesn't press either. */
let shownMs = Number.NEGATIVE_INFINITY;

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
  makeshift = false;
  current = element;
  // Whatever a click left focused would act on the same keys.
  const focused = element.ownerDocument.activeElement as HTMLElement | null;
  if (focused !== element) focused?.blur();
  if (hasOwnArrows(element)) element.focus({ preventScroll: true });
  else element.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'instant' });
  placeRing();
  setTimeout(placeRing, AFTER_SCROLL_MS);
}

const beginning = (): Element | undefined =>
  mainControl() ?? firstPick(candidates(null).map((element) => ({ element, box: appBox(element) })))?.element;

/**
 * Where the screen that the ring was on has given way to another, it goes to where that one begins. A running game has
 * such a place only while it asks for something, and a screen that still flies in has none yet: a Select too many finds
 * the ring another, until that one is there.
 */
export function keepUp(): void {
  const arriving = document.querySelector('[data-arriving]') || (inGame() && !gameCovered.value);
  const gone = on && current && !isWithinReach(current) && !(arriving && padWaits());
  const next = gone ? (arriving ? mainControl() : beginning()) : on && makeshift && mainControl();
  if (next) {
    highlight(next);
    unseenUntilMs = performance.now() + SEEN_MS;
  } else {
    placeRing();
  }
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

function neighbour(from: Element, direction: Direction): Element | undefined {
  const all = candidates(from).map((element) => ({ element, box: appBox(element), row: rowOf(element) }));
  // Up and Down go through a screen from end to end before they change over to the menu beside it.
  const upright = direction === 'up' || direction === 'down';
  const beside = upright ? all.filter(({ element }) => regionOf(element) === regionOf(from)) : [];
  return (nearest(appBox(from), direction, beside) ?? nearest(appBox(from), direction, all))?.element;
}

export function move(direction: Direction): void {
  on = true;
  unseenUntilMs = Number.NEGATIVE_INFINITY;
  shownMs = Number.NEGATIVE_INFINITY;
  const upright = direction === 'up' || direction === 'down';
  const from = highlighted();
  // A long text or table is being read, and the ring has stayed behind at its start.
  if (!from && upright && current && isWithinReach(current) && scrollOn(current, direction)) {
    placeRing();
    return;
  }
  const next = from ? neighbour(from, direction) : beginning();
  if (next) highlight(next);
  else {
    if (from && upright) scrollOn(from, direction);
    placeRing();
  }
}

function press(element: Element): void {
  makeshift = false;
  pressedMs = performance.now();
  if (isTextField(element) || element.matches('select')) {
    const field = element as HTMLSelectElement;
    field.focus();
    if (field.matches('select')) attempt(() => field.showPicker());
  } else {
    tap(element);
  }
  setTimeout(keepUp, AFTER_PRESS_MS);
}

/** The computer's board lies over the pad, which will be back. */
const padWaits = (): boolean => on && !!current?.closest('#qmanual') && isDrawn(current);

/** Never presses what the player has not seen the ring on. `atMs` is when the key went down. */
export function select(atMs: number): void {
  const element = on ? highlighted() : null;
  if (!element && padWaits()) {
    unseenUntilMs = performance.now() + SEEN_MS;
  } else if (!element) {
    move('down');
    makeshift = !mainControl();
    unseenUntilMs = pressedMs + SEEN_MS;
    shownMs = atMs;
  } else if (performance.now() <= unseenUntilMs) {
    unseenUntilMs = Math.max(unseenUntilMs, performance.now() + HASTE_MS);
  } else if (!isDoubled(atMs, shownMs) && mayPress(atMs)) {
    press(element);
  }
}
