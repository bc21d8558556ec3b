// What the remote can reach. Elements may belong to the game's window, so nothing here relies on `instanceof`.
import { clamp } from '../../common/numbers';
import { askGame } from '../frame';
import { type Box, centreOf } from './geometry';

const CONTROL = 'button, a, input, select, textarea, [role="button"], [onclick]';
const TEXT_FIELD =
  'textarea, input:not([type="checkbox"], [type="radio"], [type="button"], [type="submit"], [type="range"])';
/** Where the ring begins: sooner on the score pad than on a game's button that ends the visit. */
const MAIN = ['[data-main]:not([data-main="last"])', '[data-main="last"]'];
const LEAST_SIZE_PX = 6;
/** Of a list's height, so that some of what was read stays in view. */
const PAGE = 0.7;

export function isTextField(target: EventTarget | null): target is HTMLElement {
  const element = target as Partial<HTMLElement> | null;
  return !!(element?.isContentEditable || element?.matches?.(TEXT_FIELD));
}

/** Inside a list that answers Left and Right itself, by moving the focus. The ring follows that focus. */
export function hasOwnArrows(target: EventTarget | null): target is HTMLElement {
  return !!(target as Partial<Element> | null)?.closest?.('[data-own-arrows]');
}

/**
 * WebKit and older web views report an element's box on the stage in its own pixels, as if nothing were zoomed. Rounding
 * may cost it a pixel.
 */
function missingZoom(element: Element): number {
  const stage = element.closest<HTMLElement>('#qstage');
  if (!stage || Math.abs(stage.getBoundingClientRect().width - stage.offsetWidth) >= 2) return 1;
  let zoom = 1;
  for (let outer: Element | null = element; outer; outer = outer.parentElement)
    zoom *= Number(getComputedStyle(outer).zoom) || 1;
  return zoom;
}

/** In the pixels of the element's own window. */
function ownBox(element: Element): Box {
  const { left, top, width, height } = element.getBoundingClientRect();
  const zoom = missingZoom(element);
  return { left: left * zoom, top: top * zoom, width: width * zoom, height: height * zoom };
}

export function appBox(element: Element): Box {
  const box = ownBox(element);
  const frame = element.ownerDocument === document ? null : element.ownerDocument.defaultView?.frameElement;
  const offset = frame?.getBoundingClientRect() ?? { left: 0, top: 0 };
  return { ...box, left: box.left + offset.left, top: box.top + offset.top };
}

function isTappable(element: Element): boolean {
  if (element.matches(':disabled, [aria-hidden="true"], [data-own-arrows] [tabindex="-1"]')) return false;
  if (element.matches(CONTROL)) return true;
  const { cursor } = getComputedStyle(element);
  if (cursor !== 'pointer' && cursor !== 'crosshair') return false;
  const parent = element.parentElement;
  return !parent || parent.matches('body') || getComputedStyle(parent).cursor !== cursor;
}

export function isDrawn(element: Element): boolean {
  const { width, height } = ownBox(element);
  if (width < LEAST_SIZE_PX || height < LEAST_SIZE_PX) return false;
  return getComputedStyle(element).visibility === 'visible' && !element.closest('[inert]');
}

/** Nothing lies over the middle of the box, which is given in the pixels of the element's window. */
function isOnTop(element: Element, box: Box): boolean {
  const view = element.ownerDocument.defaultView;
  if (!view) return false;
  const { innerWidth, innerHeight } = view;
  if (box.left >= innerWidth || box.top >= innerHeight || box.left + box.width <= 0 || box.top + box.height <= 0)
    return false;
  const { x, y } = centreOf(box);
  const top = view.document.elementFromPoint(clamp(x, 0, innerWidth - 1), clamp(y, 0, innerHeight - 1));
  return !!top && (element.contains(top) || top.contains(element));
}

export function isVisible(element: Element): boolean {
  if (!element.isConnected || !isDrawn(element) || !isOnTop(element, ownBox(element))) return false;
  // The game's own window knows nothing of the app's panels over it.
  const frame = element.ownerDocument === document ? null : element.ownerDocument.defaultView?.frameElement;
  return !frame || isOnTop(frame, appBox(element));
}

function scrollers(element: Element): Element[] {
  const parent = element.parentElement;
  if (!parent) return [];
  const scrolls = /auto|scroll/.test(getComputedStyle(parent).overflow);
  return scrolls ? [parent, ...scrollers(parent)] : scrollers(parent);
}

export const scrollsSideways = (list: Element): boolean =>
  list.scrollWidth > list.clientWidth && /auto|scroll/.test(getComputedStyle(list).overflowX);

/** With the least scrolling, except that a row which snaps its items to its start puts them there. */
export function bringIntoView(element: HTMLElement): void {
  element.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'instant' });
  const first = element.parentElement?.firstElementChild as HTMLElement | null | undefined;
  if (!first || getComputedStyle(element).scrollSnapAlign !== 'start') return;
  // Not by `inline: 'start'`, which would push the whole screen aside as well.
  element.parentElement?.scrollTo({ left: element.offsetLeft - first.offsetLeft, behavior: 'instant' });
}

/** The outermost list that has scrolled the element out of view. */
function scrolledOutOf(element: Element): Element | undefined {
  const { x, y } = centreOf(ownBox(element));
  return scrollers(element).findLast((scroller) => {
    const { left, top, width, height } = ownBox(scroller);
    return x < left || x > left + width || y < top || y > top + height;
  });
}

/** Turns a page of the list that the element is in. False where there is no more of it. */
export function scrollOn(element: Element, direction: 'up' | 'down'): boolean {
  const list = scrollers(element).find(({ scrollTop, scrollHeight, clientHeight }) =>
    direction === 'up' ? scrollTop > 0 : scrollTop + clientHeight < scrollHeight - 1,
  );
  const page = PAGE * (list?.clientHeight ?? 0);
  list?.scrollBy({ top: direction === 'up' ? -page : page, behavior: 'instant' });
  return list !== undefined;
}

/** In view, or only a scroll away. */
export const isWithinReach = (element: Element): boolean =>
  isDrawn(element) && isVisible(scrolledOutOf(element) ?? element);

/** The game's, which comes first while it asks for something, and then the app's. */
const matching = (selector: string): Element[] => [
  ...(askGame((game) => [...game.document.body.querySelectorAll(selector)]) ?? []),
  ...document.body.querySelectorAll(selector),
];

const firstShown = (selectors: string[]): Element | undefined =>
  selectors.flatMap(matching).find((element) => isTappable(element) && isVisible(element));

export const mainControl = (): Element | undefined => firstShown(MAIN);

/** While a game asks a question that the score pad's keys answer as well. */
export const answerControl = (): Element | undefined => firstShown(['[data-main="now"]']);

/** The tappable things in view. A remote cannot scroll, so the rest of any list that the ring is in counts as well. */
export function candidates(current: Element | null): Element[] {
  return matching('*').filter((element) => {
    if (!isTappable(element)) return false;
    const list = scrolledOutOf(element);
    return list ? list.contains(current) && isDrawn(element) : isVisible(element);
  });
}

/** As a finger would: the score pad acts on the pointer going down, everything else on the click. */
export function tap(element: Element): void {
  // Events that a script makes would reach it all the same.
  if (element.matches(':disabled')) return;
  const { x, y } = centreOf(ownBox(element));
  const view = element.ownerDocument.defaultView ?? window;
  const touch = {
    bubbles: true,
    cancelable: true,
    view,
    clientX: x,
    clientY: y,
    pointerType: 'touch',
    isPrimary: true,
  };
  for (const type of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click']) {
    const Kind = type.startsWith('pointer') ? view.PointerEvent : view.MouseEvent;
    element.dispatchEvent(new Kind(type, touch));
  }
}
